#pragma once

#include "base/Events.h"
#include "corvex/data/condition/Condition.h"

namespace zezuvuro {

using namespace corvex;

// Tests of the player's current state, without progress, icon or text. Tutorials wait for the first three; the entries
// of reward pools ask any of them at each draw.

/// "minLevel", and "maxLevel" unless that is 0 or missing.
class LevelRangeCondition : public Condition {
public:
    using Condition::Condition;

    int minLevel() const;
    void activate() override;
    void deactivate() override;
    bool isSatisfied() override;

protected:
    virtual void onPlayerInfoUpdated(Event& event);
};

/// Also needs the chest tutorial to be complete, and a gizmo that the player can unlock or place.
class LevelRangeAndGizmoUpgradeCondition : public LevelRangeCondition {
public:
    using LevelRangeCondition::LevelRangeCondition;

    void activate() override;
    void deactivate() override;
    bool isSatisfied() override;

protected:
    void onPlayerInfoUpdated(Event& event) override;

private:
    void notifyAfterChestTutorial();
};

/// "tutorials": a list of {name, isCompleted}, all of which must be true to the player's record.
class TutorialsCompletedCondition : public Condition {
public:
    using Condition::Condition;

    void activate() override;
    void deactivate() override;
    bool isSatisfied() override;
};

/// The player's level has unlocked "item".
class ItemUnlockedCondition : public Condition {
public:
    using Condition::Condition;
    bool isSatisfied() override;
};

/// Despite its name, satisfied while the stash has room.
class StashFullCondition : public Condition {
public:
    explicit StashFullCondition(const Value& params = {}) : Condition(params.isNothing() ? Value::record() : params) {}
    bool isSatisfied() override;
};

/// Despite its name, satisfied while the storage has room.
class StorageFullCondition : public Condition {
public:
    explicit StorageFullCondition(const Value& params = {}) : Condition(params.isNothing() ? Value::record() : params)
    {
    }
    bool isSatisfied() override;
};

/// Spaces out a rare prize: satisfied until the prize "id" has been drawn "intervalMax" times, and after that only when
/// the last draw is more than "intervalSeconds" ago. The pool writes "id".
class MysteryBoxRewardIntervalCondition : public Condition {
public:
    using Condition::Condition;
    bool isSatisfied() override;
};

/// The same for the rewards of spider mites, counted apart for home and for visits.
class SpiderMiteRewardIntervalCondition : public Condition {
public:
    using Condition::Condition;
    bool isSatisfied() override;
};

} // namespace zezuvuro
