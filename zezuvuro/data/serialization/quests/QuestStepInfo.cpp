#include "zezuvuro/data/serialization/quests/QuestStepInfo.h"

#include "corvex/core/ObjectConstructor.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/condition/quest/PossessionConditions.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr std::string_view defaultSource = "questReward";

std::vector<Ref<AwardData>> readAwards(const Value& records)
{
    std::vector<Ref<AwardData>> awards;
    for (const Value& record : records.items()) {
        const auto award = make<AwardData>(record);
        award->sendToGiftBox = !award->type()->owned && !award->isAnyOfType({"card", "worker"});
        awards.push_back(award);
    }
    return awards;
}

/// The form that job chains in older saves have: Dezo brings a material, and every other character joins the farm.
std::vector<Ref<AwardData>> readOldRewards(const Value& records, const std::string& character)
{
    std::vector<Ref<AwardData>> awards;
    for (const Value& record : records.items()) {
        if (character == WorkerData::dezoId)
            awards.push_back(
                make<AwardData>(RewardType("storage"), toText(record["args"][0]), toInt(record["args"][1])));
        else
            awards.push_back(make<AwardData>(RewardType("worker"), character, 1));
    }
    return awards;
}

} // namespace

QuestStepInfo::QuestStepInfo(QuestInfo* parentQuest, const Value& stepRecord, int stepNumber)
    : _parentQuest(parentQuest), _stepNumber(stepNumber), _awards(readAwards(stepRecord["awards"]))
{
    for (const Value& record : stepRecord["completeConditions"].items()) {
        _conditions.push_back(ObjectConstructor::instance()->create<ZeZuvuroCondition>(record));
        if (as<HasItemCondition>(_conditions.back()))
            _hasCompletionCosts = true;
    }
    if (_awards.empty() && parentQuest)
        _awards = readOldRewards(stepRecord["rewards"], parentQuest->questData()->character);
    for (const Ref<AwardData>& award : _awards)
        award->source = parentQuest ? parentQuest->getRewardSource() : defaultSource;
}

void QuestStepInfo::onConstruct()
{
    for (const Ref<ZeZuvuroCondition>& condition : _conditions)
        condition->setOnChangeHandler(method<&QuestStepInfo::onConditionChanged>(this));
}

void QuestStepInfo::onDispose()
{
    _parentQuest = nullptr;
    _awards.clear();
    for (const Ref<ZeZuvuroCondition>& condition : std::exchange(_conditions, {}))
        condition->deactivate();
    Object::onDispose();
}

Ref<QuestInfo> QuestStepInfo::parentQuest() const
{
    return _parentQuest.lock();
}

std::string QuestStepInfo::getDescriptionTextId(std::string_view questId) const
{
    return concat({"QUEST", questId, "_STEP", _stepNumber, "_DESCRIPTION"});
}

void QuestStepInfo::markViewed()
{
    if (!std::exchange(_viewed, true))
        flagForSave();
}

// Counting

void QuestStepInfo::activate()
{
    for (const Ref<ZeZuvuroCondition>& condition : _conditions)
        condition->activate();
}

void QuestStepInfo::checkCompletion()
{
    const Ref<QuestInfo> quest = parentQuest();
    if (quest && isLackingGoods())
        quest->onGoodsLacking();
    else if (quest && isComplete())
        quest->onStepComplete(*this);
}

void QuestStepInfo::onConditionChanged(Condition& condition)
{
    // A listener may claim the step, which drops its conditions.
    const Ref<Condition> changed = &condition;
    const auto index =
        std::ranges::find_if(_conditions, [&](const auto& each) { return each == changed; }) - _conditions.begin();
    checkCompletion();
    if (isDisposed())
        return;

    const std::uint32_t bit = 1u << (index % 32);
    if (changed->isSatisfied() == ((_conditionsSatisfied & bit) != 0))
        return;
    _conditionsSatisfied ^= bit;
    globalEvents()->dispatch(Events::QUEST_PROGRESS, Value::record({{"questStepInfo", this}, {"condition", changed}}));
}

bool QuestStepInfo::isComplete() const
{
    return std::ranges::all_of(_conditions, [](const auto& condition) { return condition->isSatisfied(); });
}

double QuestStepInfo::getPercentage() const
{
    if (_completionCostsPaid)
        return 1;
    double sum = 0;
    for (const Ref<ZeZuvuroCondition>& condition : _conditions)
        sum += condition->percentComplete();
    return _conditions.empty() ? 0 : sum / static_cast<double>(_conditions.size());
}

void QuestStepInfo::reset()
{
    _completionCostsPaid = false;
    _conditionsSatisfied = 0;
    _progress.clear();
    for (const Ref<ZeZuvuroCondition>& condition : _conditions)
        condition->reset();
}

// The claim

bool QuestStepInfo::isLackingGoods() const
{
    return _hasCompletionCosts && !_completionCostsPaid && std::ranges::any_of(_conditions, [](const auto& condition) {
        return as<HasItemCondition>(condition) && !condition->isSatisfied();
    });
}

void QuestStepInfo::payCompletionCosts()
{
    if (std::exchange(_completionCostsPaid, true))
        return;
    const SaveManager::Operation operation;
    const Ref<QuestInfo> quest = parentQuest();
    const std::string source = quest ? quest->currentStepName() : std::string(defaultSource);
    for (const Ref<ZeZuvuroCondition>& condition : std::vector(_conditions))
        if (const Ref<HasItemCondition> cost = as<HasItemCondition>(condition))
            cost->itemObject()->removeOwned(source);
    flagForSave();
}

void QuestStepInfo::giveAward(Callback<void(bool isGranted)> onAwardComplete)
{
    const Ref<AwardData> award = getFirstAward();
    if (!award)
        return;
    const std::string stepName = parentQuest()->currentStepName();
    CoreEngine::playerInfo()->award(award, {.source = parentQuest()->getRewardSource(), .subSource = stepName},
        {.onGranted = std::move(onAwardComplete), .sendToGiftBox = goesToGiftBox(*award)});
}

// The saved record

Value QuestStepInfo::serialize() const
{
    return Value::record({{"viewed", _viewed}, {"conditionsSatisfied", _conditionsSatisfied},
        {"completionCostsPaid", _completionCostsPaid}, {"conditions", _progress.serialize(_conditions)}});
}

void QuestStepInfo::deserialize(const Value& saved)
{
    readValue(saved["viewed"], _viewed);
    readValue(saved["conditionsSatisfied"], _conditionsSatisfied);
    readValue(saved["completionCostsPaid"], _completionCostsPaid);
    _progress.deserialize(saved["conditions"], _conditions);
}

} // namespace zezuvuro
