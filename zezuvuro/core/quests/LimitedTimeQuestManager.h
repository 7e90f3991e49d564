#pragma once

#include "corvex/core/Runtime.h"
#include "zezuvuro/core/save/KeptState.h"

namespace zezuvuro {

using namespace corvex;

class Countdown;

/// Chains of quests that are there for some days only.
class LimitedTimeQuestManager : public KeptState {
public:
    static constexpr Life life = Life::process;
    static Ref<LimitedTimeQuestManager> instance() { return Runtime::current().service<LimitedTimeQuestManager>(); }

    /// Files the definitions that come with the settings: two records, by key.
    void updateQuestChains(const Value& chains, const Value& quests);

    // Dispatched on the manager itself.
    static constexpr std::string_view QUEST_CHAIN_STARTED = "QUEST_CHAIN_STARTED";
    static constexpr std::string_view QUEST_CHAIN_COMPLETE = "QUEST_CHAIN_COMPLETE";
    static constexpr std::string_view QUEST_CHAIN_EXPIRED = "QUEST_CHAIN_EXPIRED";

    // No chains are started yet, so there are none to show.
    bool hasCurrentlyRunningQuestChain() const { return false; }
    bool hasQuestPendingCompletion() const { return false; }
    /// Unix time in seconds; -1 if no chain is to come.
    double getNextQuestChainStart() const { return -1; }
    /// Of the running chains that are open to the player, the one with the least time left. Null if there is none.
    Ref<Countdown> countdownOfNextChainToEnd() const { return nullptr; }
};

} // namespace zezuvuro
