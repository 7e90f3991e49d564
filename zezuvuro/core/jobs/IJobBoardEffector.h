#pragma once

#include <map>
#include <string>
#include <string_view>

namespace zezuvuro {

/// What a feature asks of the job board for one item.
struct JobBoardEffectorData {
    bool isWeighted = false;    ///< The item's weight is multiplied by the item's factor for this feature.
    bool usesEventSlot = false; ///< The item is offered in the event slot.
    int mysterySeedJobs = 0;    ///< Wanted on the board. Counts only if the item is one of the mystery-seed job items.
};

/// A feature that steers the job board towards the items that it asks the player to deliver: the karma contest and the
/// limited-time quest chains. JobBoardEffectorManager merges their answers.
class IJobBoardEffector {
public:
    /// The effector dispatches this on itself whenever its answer may have changed.
    static constexpr std::string_view EVENT_UPDATE_WEIGHTS = "UPDATE_WEIGHTS";
    using Items = std::map<std::string, JobBoardEffectorData, std::less<>>;

    /// By item id: an entry for each running condition whose itemName() is not empty.
    virtual Items getJobBoardEffectorData() const = 0;

protected:
    ~IJobBoardEffector() = default;
};

} // namespace zezuvuro
