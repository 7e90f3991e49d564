#include "zezuvuro/core/quests/QuestManager.h"

#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

// Queries

bool QuestManager::anyQuest(std::string_view key, bool (*test)(const QuestInfo&)) const
{
    return std::ranges::any_of(_activeQuests.entries(),
        [&](const auto& entry) { return (key.empty() || entry.key == key) && test(*entry.value); });
}

bool QuestManager::hasActiveQuests(std::string_view key) const
{
    return anyQuest(key, [](const QuestInfo&) { return true; });
}

bool QuestManager::hasNewQuests(std::string_view key) const
{
    return anyQuest(key, [](const QuestInfo& quest) { return !quest.viewed(); });
}

bool QuestManager::hasQuestsPendingCompletion(std::string_view key) const
{
    return anyQuest(key, [](const QuestInfo& quest) { return quest.currentStepNeedsFinishing(); });
}

Ref<QuestInfo> QuestManager::getActiveQuest(std::string_view key) const
{
    const Ref<QuestInfo>* quest = _activeQuests.find(key);
    return quest ? *quest : nullptr;
}

Ref<QuestInfo> QuestManager::getActiveQuestById(std::string_view questId) const
{
    for (const auto& [key, quest] : _activeQuests.entries())
        if (quest->questData()->id == questId)
            return quest;
    return nullptr;
}

std::vector<Ref<QuestInfo>> QuestManager::getActiveQuests(int count, int page) const
{
    std::vector<Ref<QuestInfo>> quests;
    for (int index = 0; const auto& [key, quest] : _activeQuests.entries())
        if (count > 0 && index++ / count == page)
            quests.push_back(quest);
    return quests;
}

bool QuestManager::hasStaticQuestData(std::string_view questId) const
{
    return std::ranges::any_of(_questDataList, [&](const Ref<QuestData>& quest) { return quest->id == questId; });
}

std::vector<Ref<QuestData>> QuestManager::getQuestsWithMaxLevel(int maxLevel) const
{
    std::vector<Ref<QuestData>> quests;
    for (const Ref<QuestData>& quest : _questDataList)
        if (quest->isAvalibleAtLevel(maxLevel) && !isComplete(quest->key()) && !quest->isJobQuest())
            quests.push_back(quest);
    return quests;
}

int QuestManager::getNextQuestAvalibleLevel(int currentLevel) const
{
    std::optional<int> lowest;
    for (const Ref<QuestData>& quest : _questDataList) {
        const bool isOutgrown = quest->playerMaxLevel > 0 && quest->playerMaxLevel < currentLevel;
        if (!isComplete(quest->key()) && !quest->isLimitedTime() && !isOutgrown)
            lowest = std::min(quest->playerLevel, lowest.value_or(quest->playerLevel));
    }
    return lowest.value_or(0);
}

QuestManager::Progress QuestManager::progressOf(const Value& eventData)
{
    const Ref<QuestInfo> quest = eventData["questStepInfo"].as<QuestStepInfo>()->parentQuest();
    if (!quest || quest->questData()->isJobQuest() || !eventData["condition"].as<Condition>()->isSatisfied())
        return Progress::none;
    return quest->currentStepNeedsFinishing() ? Progress::stepNeedsFinishing : Progress::conditionSatisfied;
}

// Starting and ending quests

void QuestManager::activateAvalibleQuests()
{
    const int level = CoreEngine::playerInfo()->level();
    for (const Ref<QuestData>& definition : std::vector(_questDataList)) {
        if (std::cmp_greater_equal(_activeQuests.size(), _maxActiveQuests))
            break;
        if (!definition->isAvalibleAtLevel(level) || definition->isLimitedTime()
            || !canStart(*definition, keyOf(*definition)))
            continue;
        QuestManager::instance()->hasUnviewedQuests = true;
        logFailure(this, [&] { start(make<QuestInfo>(definition), keyOf(*definition)); });
    }
    checkAllForComplete();
}

bool QuestManager::canStart(const QuestData& definition, std::string_view key) const
{
    return !isComplete(definition.key()) && !getActiveQuestById(definition.id) && !getActiveQuest(key)
        && !_unreadQuests.has(key);
}

void QuestManager::start(const Ref<QuestInfo>& quest, std::string_view key)
{
    file(quest, key);
    try {
        quest->activate();
    } catch (const Error&) {
        remove(key);
        throw;
    }
}

void QuestManager::file(const Ref<QuestInfo>& quest, std::string_view key)
{
    _unreadQuests.remove(key);
    if (const Ref<QuestInfo> replaced = _activeQuests.set(key, quest); replaced && replaced != quest)
        replaced->dispose();
}

void QuestManager::remove(std::string_view key)
{
    _unreadQuests.remove(key);
    if (const Ref<QuestInfo> removed = _activeQuests.remove(key))
        removed->dispose();
}

void QuestManager::checkAllForComplete()
{
    for (const Ref<QuestInfo>& quest : getActiveQuests())
        quest->checkCompletion();
}

void QuestManager::onQuestComplete(Event& event)
{
    const Ref<QuestInfo> quest = event.data()["questInfo"].as<QuestInfo>();
    if (!hasStaticQuestData(quest->questData()->key()))
        return;
    _completed.add(quest->questData()->key());
    for (const auto& [key, filed] : std::vector(_activeQuests.entries()))
        if (filed == quest)
            remove(key.text());
    activateAvalibleQuests();
    flagForSave();
}

void QuestManager::onPlayerInfoUpdated(Event& event)
{
    if (event.data().as<PlayerInfoUpdateEventData>()->levelChanged)
        onLevelChanged();
}

void QuestManager::completeActiveQuests()
{
    for (const Ref<QuestInfo>& quest : getActiveQuests())
        quest->currentStepInfo()->payCompletionCosts();
}

void QuestManager::resetActiveQuests()
{
    for (const Ref<QuestInfo>& quest : getActiveQuests())
        quest->reset();
}

// Life and the saved record

void QuestManager::init()
{
    _maxActiveQuests = TweakableData::getTweakableAsInt("maxActiveQuests");
    _enabled = TweakableData::getTweakableAsBoolean("questSystemEnabled");
    if (!_enabled)
        return;

    _questDataList = allDefinitions<QuestData>([&](const QuestData& quest) { return takesDefinition(quest); });
    // A priority as large as the list moves a quest behind those of the next level.
    const auto count = std::ssize(_questDataList);
    std::ranges::stable_sort(
        _questDataList, {}, [&](const Ref<QuestData>& quest) { return quest->playerLevel * count + quest->priority; });
    globalEvents()->listen(Events::QUEST_COMPLETE, method<&QuestManager::onQuestComplete>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&QuestManager::onPlayerInfoUpdated>(this));
}

void QuestManager::reset()
{
    globalEvents()->unlisten(Events::QUEST_COMPLETE, method<&QuestManager::onQuestComplete>(this));
    globalEvents()->unlisten(Events::PLAYER_INFO_UPDATED, method<&QuestManager::onPlayerInfoUpdated>(this));
    for (const Ref<QuestInfo>& quest : getActiveQuests())
        quest->dispose();
    _activeQuests = {};
    _questDataList.clear();
    _unreadQuests = {};
    _completed = {};
}

Value QuestManager::serialize() const
{
    Value quests = _unreadQuests.serialize();
    for (const auto& [key, quest] : _activeQuests.entries())
        quests.set(key, quest->serialize());
    return Value::record({{"completed", _completed.serialize()}, {"activeChains", quests}});
}

void QuestManager::deserialize(const Value& saved)
{
    reset();
    init();
    const Value record = saved.isRecord() ? saved : Value::record();
    _completed.deserialize(record["completed"]);
    if (!_enabled)
        return _unreadQuests.keepAll(record["activeChains"]);
    _unreadQuests.restoreEach(
        record["activeChains"], [&](std::string_view key, const Value& quest) { restoreQuest(key, quest); });
    onRestored();
}

void QuestManager::restoreQuest(std::string_view key, const Value& saved)
{
    const std::string dataKey = textOr(saved, "dataKey", key);
    if (flagOr(saved, "generated", false))
        return;
    const Ref<QuestData> definition = findDefinition<QuestData>(dataKey);
    if (!definition)
        throw Error("There is no such quest.");
    if (!takesDefinition(*definition))
        throw Error("Its kind has changed.");
    const auto quest = make<QuestInfo>(definition);
    quest->deserialize(saved);
    file(quest, quest->questData()->id);
}

} // namespace zezuvuro
