#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"

#include "zezuvuro/data/static/GameDefinitions.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

namespace {

bool canRun(const Ref<QuestChainData>& definition)
{
    return definition && definition->active && !definition->questIdList.empty();
}

} // namespace

void LimitedTimeQuestManager::onConstruct()
{
    listen(QUEST_CHAIN_EXPIRED, method<&LimitedTimeQuestManager::onQuestChainExpired>(this));
    listen(QUEST_CHAIN_COMPLETE, method<&LimitedTimeQuestManager::updateWeights>(this));
    for (const auto type : {Events::QUEST_PROGRESS, Events::QUEST_STEP_COMPLETE, Events::QUEST_UPDATED})
        globalEvents()->listen(type, method<&LimitedTimeQuestManager::updateWeights>(this));
}

void LimitedTimeQuestManager::updateQuestChains(const Value& chains, const Value& quests)
{
    GameDefinitions::addRecords({"limitedTimeQuests", staticDataClass<QuestData>}, quests);
    GameDefinitions::addRecords({"limitedTimeQuestChains", staticDataClass<QuestChainData>}, chains);
}

// Queries

std::vector<Ref<QuestChainInfo>> LimitedTimeQuestManager::activeQuestChainList() const
{
    std::vector<Ref<QuestChainInfo>> chains;
    for (const auto& [key, chain] : _chains.entries())
        chains.push_back(chain);
    return chains;
}

bool LimitedTimeQuestManager::hasCurrentlyRunningQuestChain() const
{
    return std::ranges::any_of(activeQuestChainList(),
        [](const Ref<QuestChainInfo>& chain) { return chain->isCurrentlyRunning() && chain->activeQuest(); });
}

bool LimitedTimeQuestManager::hasQuestPendingCompletion() const
{
    return std::ranges::any_of(
        activeQuestChainList(), [](const Ref<QuestChainInfo>& chain) { return chain->hasQuestPendingCompletion(); });
}

double LimitedTimeQuestManager::getNextQuestChainStart() const
{
    double next = -1;
    for (const Ref<QuestChainInfo>& chain : activeQuestChainList()) {
        const double start = chain->questChainData()->startTime;
        if (chain->isStartInFuture() && chain->hasQuestAvailableToPlayer() && (next < 0 || start < next))
            next = start;
    }
    return next;
}

Ref<QuestChainInfo> LimitedTimeQuestManager::getNextQuestToEnd() const
{
    Ref<QuestChainInfo> next;
    for (const Ref<QuestChainInfo>& chain : activeQuestChainList()) {
        if (!chain->isCurrentlyRunning() || chain->isChainComplete() || !chain->hasQuestAvailableToPlayer()
            || !chain->countdownEnd())
            continue;
        if (!next || chain->questChainData()->endTime < next->questChainData()->endTime)
            next = chain;
    }
    return next;
}

Ref<Countdown> LimitedTimeQuestManager::countdownOfNextChainToEnd() const
{
    const Ref<QuestChainInfo> chain = getNextQuestToEnd();
    return chain ? chain->countdownEnd() : nullptr;
}

IJobBoardEffector::Items LimitedTimeQuestManager::getJobBoardEffectorData() const
{
    Items items;
    for (const Ref<QuestChainInfo>& chain : activeQuestChainList()) {
        if (!chain->isCurrentlyRunning() || !chain->activeQuest())
            continue;
        const QuestChainData& settings = *chain->questChainData();
        for (const Ref<ZeZuvuroCondition>& condition : chain->activeQuest()->currentStepInfo()->completeConditions()) {
            if (condition->itemName().empty() || condition->isSatisfied())
                continue;
            JobBoardEffectorData& item = items[condition->itemName()];
            item.isWeighted |= settings.applyWeightingMultiplier;
            item.usesEventSlot |= settings.useJobBoardEventSlot;
            item.mysterySeedJobs = std::max(item.mysterySeedJobs, settings.mysterySeedJobsAmount);
        }
    }
    return items;
}

// Starting and ending chains

void LimitedTimeQuestManager::activateQuestChains()
{
    for (const Ref<QuestChainData>& definition : allDefinitions<QuestChainData>()) {
        if (!canRun(definition) || _chains.find(definition->key()) || _unreadChains.has(definition->key()))
            continue;
        const auto chain = make<QuestChainInfo>(definition);
        if (chain->isExpired()) {
            chain->dispose();
            continue;
        }
        _chains.set(definition->key(), chain);
        chain->setChainIndex(0);
        if (chain->isCurrentlyRunning()) {
            shouldForceClaimExpiredQuests = true;
            dispatch(QUEST_CHAIN_NEW_ACTIVATION, Value::record({{"questChainInfo", chain}}));
        }
    }
    updateWeights();
}

void LimitedTimeQuestManager::onQuestChainExpired()
{
    removeExpiredQuests();
    updateWeights();
}

void LimitedTimeQuestManager::removeExpiredQuests()
{
    for (const Ref<QuestChainInfo>& chain : activeQuestChainList()) {
        if (!chain->isExpired() || chain->unclaimedReward() || chain->isKept())
            continue;
        chain->failQuestChain();
        _chains.remove(chain->questChainData()->key());
        chain->dispose();
    }
}

void LimitedTimeQuestManager::completeActiveQuests()
{
    for (const Ref<QuestChainInfo>& chain : activeQuestChainList())
        if (const Ref<QuestInfo> quest = chain->activeQuest())
            quest->currentStepInfo()->payCompletionCosts();
}

void LimitedTimeQuestManager::resetActiveQuests()
{
    for (const Ref<QuestChainInfo>& chain : activeQuestChainList())
        if (const Ref<QuestInfo> quest = chain->activeQuest(); quest && chain->isCurrentlyRunning())
            quest->reset();
}

// The saved record

Value LimitedTimeQuestManager::serialize() const
{
    Value saved = _unreadChains.serialize();
    for (const auto& [key, chain] : _chains.entries())
        saved.set(key, chain->serialize());
    return saved;
}

void LimitedTimeQuestManager::deserialize(const Value& saved)
{
    reset();
    _unreadChains.restoreEach(saved, [&](std::string_view key, const Value& chain) { restoreChain(key, chain); });
    activateQuestChains();
}

void LimitedTimeQuestManager::restoreChain(std::string_view key, const Value& saved)
{
    const Ref<QuestChainData> definition = findDefinition<QuestChainData>(key);
    if (!canRun(definition))
        throw Error("There is no such chain of quests.");
    const auto chain = make<QuestChainInfo>(definition);
    try {
        chain->deserialize(saved);
    } catch (const Error&) {
        chain->dispose();
        throw;
    }
    _chains.set(key, chain);
}

void LimitedTimeQuestManager::reset()
{
    for (const Ref<QuestChainInfo>& chain : activeQuestChainList())
        chain->dispose();
    _chains = {};
    _unreadChains = {};
}

} // namespace zezuvuro
