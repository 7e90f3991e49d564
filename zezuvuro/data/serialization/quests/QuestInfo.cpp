#include "zezuvuro/data/serialization/quests/QuestInfo.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/quests/QuestChainInfo.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

QuestInfo::QuestInfo(Ref<QuestData> questData, bool generated) : _questData(std::move(questData)), _generated(generated)
{
}

void QuestInfo::onDispose()
{
    if (_currentStepInfo)
        _currentStepInfo->dispose();
    _displaySteps.clear();
    _parentChain = nullptr;
    Object::onDispose();
}

std::string QuestInfo::questName() const
{
    return Localization::translate(_questData->nameTextId());
}

std::string QuestInfo::currentStepName() const
{
    if (const Ref<QuestChainInfo> chain = _parentChain.lock())
        return concat({"ltq_", _questData->key(), "_", _currentStepNum, "_", chain->questChainData()->key()});
    return concat({"quest_", _questData->key(), "_", _currentStepNum});
}

std::string_view QuestInfo::getRewardSource() const
{
    if (_questData->character == WorkerData::raccoonId)
        return "raccoonQuestReward";
    return _questData->character == WorkerData::dezoId ? "dezoReward" : "questReward";
}

void QuestInfo::setParentChain(const Ref<QuestChainInfo>& chain)
{
    _parentChain = chain;
}

// Steps

void QuestInfo::activate()
{
    buildDisplaySteps();
    _currentStepNum = 0;
    openCurrentStep();
}

/// All at once, so that a fault in a later step shows before anything has been paid.
void QuestInfo::buildDisplaySteps()
{
    if (numSteps() == 0)
        throw Error("Quest ", _questData->key(), " has no steps.");
    for (auto number = static_cast<int>(_displaySteps.size()); number < numSteps(); ++number)
        _displaySteps.push_back(make<QuestStepInfo>(nullptr, _questData->getStep(number), number));
}

void QuestInfo::openCurrentStep()
{
    _currentStepInfo = make<QuestStepInfo>(this, _questData->getStep(_currentStepNum), _currentStepNum);
    sendAnalytic(make<QuentaQuestBeginEvent>(currentStepName(), _questData->key(), _currentStepNum, numSteps()));
    _currentStepInfo->activate();
    announceStep();
}

void QuestInfo::announceStep()
{
    globalEvents()->dispatch(
        Events::QUEST_UPDATED, Value::record({{"questInfo", this}, {"questStepInfo", _currentStepInfo}}));
}

Ref<QuestStepInfo> QuestInfo::getStep(int stepNumber)
{
    if (stepNumber == _currentStepNum)
        return _currentStepInfo;
    buildDisplaySteps();
    return _displaySteps.at(static_cast<std::size_t>(stepNumber));
}

double QuestInfo::getPercentage() const
{
    return std::clamp((_currentStepNum + (isReadyToClaim() ? 1.0 : 0.0)) / numSteps(), 0.0, 1.0);
}

// Completing a step

void QuestInfo::checkCompletion()
{
    if (_currentStepInfo)
        _currentStepInfo->checkCompletion();
}

void QuestInfo::refreshCompletionStatus()
{
    if (!_questData->isJobQuest())
        return;
    _currentStepNeedsFinishing = false;
    checkCompletion();
}

void QuestInfo::onStepComplete(QuestStepInfo& step)
{
    if (_currentStepNeedsFinishing || _isBeingClaimed)
        return;
    if (_currentStepInfo != &step)
        throw Error("Step completed is not current!");
    _currentStepNeedsFinishing = true;
    AnalyticsManager::instance()->sendSimple("questStep",
        Value::record({{"quest_id", _questData->id}, {"quest_name", questName()}, {"step_num", _currentStepNum},
            {"step_name", currentStepName()}}));
    globalEvents()->dispatch(Events::QUEST_STEP_COMPLETE,
        Value::record({{"questInfo", this}, {"questStepInfo", &step}, {"chainComplete", onLastStep()}}));
    flagForSave();
}

void QuestInfo::onGoodsLacking()
{
    if (_isBeingClaimed || !std::exchange(_currentStepNeedsFinishing, false))
        return;
    flagForSave();
    announceStep();
}

bool QuestInfo::isReadyToClaim() const
{
    return _currentStepNeedsFinishing || (_currentStepInfo && _currentStepInfo->completionCostsPaid());
}

bool QuestInfo::finishCurrentStep()
{
    if (isDisposed() || _isBeingClaimed || !isReadyToClaim() || isFinished())
        return false;
    const Ref<QuestInfo> self = this;
    const SaveManager::Operation operation;
    {
        _isBeingClaimed = true;
        const Hold claiming({this, [this] { _isBeingClaimed = false; }});
        _currentStepInfo->payCompletionCosts();
        if (!isAwardAlreadyPaid())
            _currentStepInfo->giveAward();
    }
    _stepNumPastTheEnd.reset();
    _currentStepNeedsFinishing = false;
    sendAnalytic(make<QuentaQuestEndEvent>(currentStepName(), _questData->key(), _currentStepNum, numSteps()));
    _currentStepInfo->dispose();
    ++_currentStepNum;
    flagForSave();

    if (isFinished()) {
        AnalyticsManager::instance()->sendSimple(
            "questComplete", Value::record({{"quest_id", _questData->id}, {"quest_name", questName()}}));
        globalEvents()->dispatch(Events::QUEST_COMPLETE, Value::record({{"questInfo", this}}));
    } else if (!isDisposed()) {
        openCurrentStep();
        checkCompletion();
    }
    return true;
}

void QuestInfo::reset()
{
    if (!_currentStepInfo)
        return;
    _currentStepInfo->reset();
    refreshCompletionStatus();
    _currentStepNeedsFinishing = false;
}

void QuestInfo::failQuest() const
{
    const double progress = _currentStepInfo ? roundHalfUp(_currentStepInfo->getPercentage() * 1000) / 1000 : 0;
    sendAnalytic(
        make<QuentaQuestFailEvent>(currentStepName(), _questData->key(), _currentStepNum, numSteps(), progress));
}

// The saved record

Value QuestInfo::serialize() const
{
    Value saved = Value::record({{"generated", _generated}, {"currentStepInfo", _currentStepInfo->serialize()},
        {"currentStepNum", _stepNumPastTheEnd.value_or(_currentStepNum)},
        {"currentStepNeedsFinishing", _currentStepNeedsFinishing},
        {"dataKey", _generated ? _questData->key() : _questData->id}});
    if (_generated)
        saved.set("data", _questData->data().copy());
    return saved;
}

void QuestInfo::deserialize(const Value& saved)
{
    const std::string dataKey = toText(saved["dataKey"]);
    _generated = flagOr(saved, "generated", false);
    if (_generated)
        _questData = make<QuestData>(dataKey, saved["data"]);
    else if (!dataKey.empty())
        _questData = findDefinition<QuestData>(dataKey);
    if (!_questData)
        throw Error("Quest ", dataKey, " has no definition.");
    buildDisplaySteps();

    const int savedStepNum = toInt(saved["currentStepNum"]);
    _currentStepNum = std::clamp(savedStepNum, 0, numSteps() - 1);
    const auto step = make<QuestStepInfo>(this, _questData->getStep(_currentStepNum), _currentStepNum);
    step->deserialize(saved["currentStepInfo"]);
    if (savedStepNum >= numSteps()) {
        _stepNumPastTheEnd = savedStepNum;
        step->setCostsPaid();
    }
    _currentStepNeedsFinishing = flagOr(saved, "currentStepNeedsFinishing", false) && !step->isLackingGoods();
    _currentStepInfo = step;
    step->activate();
}

} // namespace zezuvuro
