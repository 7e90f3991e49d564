#pragma once

#include "corvex/core/Runtime.h"
#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/core/save/KeptState.h"

#include <string_view>

namespace zezuvuro {

using namespace corvex;

/// The quests of the player.
class QuestManager : public KeptState {
public:
    static constexpr Life life = Life::process;
    static Ref<QuestManager> instance() { return Runtime::current().service<QuestManager>(); }

    /// The quest that runs under this key, the key of the worker who gives it for example.
    Ref<Object> getActiveQuest(std::string_view /*key*/) { notBuilt(); }

    // No quests are started yet, so there are none to show.
    bool hasUnviewedQuests = false;
    bool hasActiveQuests() const { return false; }
    bool hasQuestsPendingCompletion() const { return false; }
    /// The level at which the next quest comes; -1 if none does.
    int getNextQuestAvalibleLevel(int /*playerLevel*/) const { return -1; }

    /// `none` for job quests, and for a condition that is not satisfied.
    enum class Progress { none, conditionSatisfied, stepNeedsFinishing };
    /// What the data of a "QUEST_PROGRESS" event means to the player.
    Progress progressOf(const Value& /*eventData*/) const { notBuilt(); }
};

} // namespace zezuvuro
