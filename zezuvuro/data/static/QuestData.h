#pragma once

#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// A quest as written in the content, sent for a limited time, or made up for a worker's job chain.
struct QuestData : Definition {
    using Definition::Definition;

    const std::string id = textOr("id", key());
    /// "job" for job chains, "limitedTime", or "" for regular quests.
    const std::string type = textOr("type", "");
    /// Order among the quests of one level.
    const int priority = intOr("priority", 0);
    const int playerLevel = intOr("playerLevel", 0);
    /// -1 for no limit.
    const int playerMaxLevel = intOr("playerMaxLevel", 0) == 0 ? -1 : intOrThrow("playerMaxLevel");
    /// Who gives the quest.
    const std::string character = textOr("character", "");
    /// Records of conditions. They do not decide when the quest starts: only the level does.
    const std::vector<Value> activateConditions = listOf<Value>("activateConditions");

    bool isJobQuest() const { return type == "job"; }
    bool isLimitedTime() const { return type == "limitedTime"; }
    std::string nameTextId() const { return concat({"QUEST", id, "_NAME"}); }
    bool isAvalibleAtLevel(int level) const
    {
        return level >= playerLevel && (playerMaxLevel <= 0 || level <= playerMaxLevel);
    }

    int numSteps() const { return static_cast<int>(_steps.size()); }
    /// The step's record, for QuestStepInfo.
    const Value& getStep(int number) const { return _steps.at(static_cast<std::size_t>(number)); }

private:
    const std::vector<Value> _steps = listOf<Value>("steps");
};

/// Quests that are played one after the other within a limited time.
struct QuestChainData : Definition {
    using Definition::Definition;

    const std::string titleLocId = textOr("title", "");
    const std::vector<std::string> questIdList = listOf<std::string>("questIdList");
    const int priority = intOr("priority", 0);
    const bool active = flagOr("active", true);
    // Seconds since 1970; -1 for no limit.
    const double startTime = numberOr("startTime", -1);
    const double endTime = numberOr("endTime", -1);
    /// Jobs ask more often for what the quests want.
    const bool applyWeightingMultiplier = flagOr("applyWeightingMultiplier", false);
    const bool useJobBoardEventSlot = flagOr("eventSlotActive", false);
    const int mysterySeedJobsAmount = intOr("mysterySeedJobsAmount", 0);

    int questCount() const { return static_cast<int>(questIdList.size()); }
};

} // namespace zezuvuro
