#pragma once

#include "base/OrderedMap.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/core/jobs/IJobBoardEffector.h"
#include "zezuvuro/data/serialization/quests/QuestChainInfo.h"
#include "zezuvuro/data/serialization/UnreadEntries.h"

namespace zezuvuro {

/// The chains of quests that the backend sends with the settings, each for some days only.
///
/// A chain stays in the list, also when it is complete, until its time is up and no reward of it waits.
class LimitedTimeQuestManager : public EventDispatcher, public IJobBoardEffector {
public:
    static constexpr Life life = Life::process;
    static Ref<LimitedTimeQuestManager> instance() { return Runtime::current().service<LimitedTimeQuestManager>(); }

    // Dispatched on the manager itself. The data is the QuestChainInfo.
    static constexpr std::string_view QUEST_CHAIN_STARTED = "QUEST_CHAIN_STARTED";
    static constexpr std::string_view QUEST_CHAIN_COMPLETE = "QUEST_CHAIN_COMPLETE"; ///< Again at every start.
    static constexpr std::string_view QUEST_CHAIN_EXPIRED = "QUEST_CHAIN_EXPIRED";
    static constexpr std::string_view QUEST_CHAIN_NEW_ACTIVATION = "QUEST_CHAIN_NEW_ACTIVATION"; ///< {questChainInfo}

    /// Registers the definitions that come with the settings: two records, by key.
    void updateQuestChains(const Value& chains, const Value& quests);

    /// Upcoming, running, complete and expired ones.
    std::vector<Ref<QuestChainInfo>> activeQuestChainList() const;
    /// True if a running chain has an active quest.
    bool hasCurrentlyRunningQuestChain() const;
    bool hasQuestPendingCompletion() const;
    /// Unix time in seconds; -1 if no chain that is open to the player is to come.
    double getNextQuestChainStart() const;
    /// Of the running, incomplete chains that are open to the player, the one with the least time left. May be null.
    Ref<QuestChainInfo> getNextQuestToEnd() const;
    Ref<Countdown> countdownOfNextChainToEnd() const;
    /// The items that running chains still want delivered through the job board.
    Items getJobBoardEffectorData() const override;

    /// True if a chain has started since the quest list last handed out the rewards of expired chains.
    bool shouldForceClaimExpiredQuests = false;
    /// Drops the expired chains that hold no reward.
    void removeExpiredQuests();

    // Cheats
    void completeActiveQuests();
    void resetActiveQuests();

    Value serialize() const;
    /// Starts the manager anew from its saved record, which may be null, and activates the chains that are new.
    void deserialize(const Value& saved);
    /// Disposes all chains.
    void reset();

protected:
    void onConstruct() override;
    bool outlivesFailures() const override { return true; }

private:
    void restoreChain(std::string_view key, const Value& saved);
    void activateQuestChains();
    void onQuestChainExpired();
    void updateWeights() { dispatch(EVENT_UPDATE_WEIGHTS); }

    OrderedMap<Ref<QuestChainInfo>> _chains;
    UnreadEntries _unreadChains;
};

} // namespace zezuvuro
