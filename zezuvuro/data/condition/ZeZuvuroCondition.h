#pragma once

#include "corvex/data/condition/EventCountCondition.h"
#include "zezuvuro/data/tooltips/TooltipDataSource.h"

#include <string>

namespace zezuvuro {

using namespace corvex;

/// A goal of a quest step, an achievement tier or a karma action: a target count, the progress towards it, and what the
/// screens show for it.
///
/// Its holder builds it from a record with ObjectConstructor, sets the change handler, activates it, and saves
/// conditionInfo(), which may be null. Parameters that all have: "count" (1), "repeatable" (false), "hintTextId".
/// A repeatable condition counts on past its target; others stop there.
class ZeZuvuroCondition : public EventCountCondition {
public:
    /// The unlock level of a condition that names no plant or item, or a mystery seed: it sorts last.
    static constexpr int MAX_LEVEL = 51;

    explicit ZeZuvuroCondition(const Value& params);

    // Progress
    int targetCount() const;
    /// The counted events or, for a condition on the player's state, the current value.
    virtual int completeCount() const;
    bool repeatable() const { return _repeatable; }
    /// How many whole targets completeCount() contains, and what is left over.
    int timesComplete() const;
    int remainder() const;
    /// Until the next whole target, so it equals the target when the condition has just been met.
    int remainingCount() const { return targetCount() - remainder(); }
    /// From 0 to 1.
    double percentComplete();
    /// Starts over; a repeatable condition keeps its remainder.
    void reset();

    // What screens show
    virtual std::string iconName() const { return "QuestIcon"; }
    /// Localized; "" for a condition without one.
    virtual std::string actionText() const { return ""; }
    std::string hintTextId() const;
    /// By default the hint.
    virtual Ref<TooltipDataSource> getTooltipDataSource() const;
    /// Of the plant or item that it names; 0 if that has no definition.
    virtual int unlockLevel() const;

    /// The item that has to be delivered through the job board, which then asks for it more often; otherwise "".
    virtual std::string itemName() const { return ""; }

protected:
    /// Calls the change handler if the count changed.
    void incrementCount(int amount);

private:
    bool _repeatable;
};

} // namespace zezuvuro
