#pragma once

#include "base/Events.h"
#include "zezuvuro/data/rewards/RewardType.h"

#include <array>
#include <string>

namespace zezuvuro {

using namespace base;

/// The numbers in the stash button's pill. The player's record changes when a reward is granted; these follow landing
/// by landing.
class StashButtonCountData : public Object {
public:
    /// Catches up with the player's record.
    void updateValues();
    /// A reward has landed. Counts at most what was granted and has not landed yet.
    void add(RewardType type, int amount);
    /// "12/50", the text for a full store, or the count alone for a kind without a capacity. Empty for other types.
    std::string getText(RewardType type) const;

protected:
    void onConstruct() override;

private:
    struct Count {
        int shown = 0;
        int pending = 0;
    };

    void onPlayerInfoUpdated(Event& event);

    std::array<Count, 6> _counts;
};

} // namespace zezuvuro
