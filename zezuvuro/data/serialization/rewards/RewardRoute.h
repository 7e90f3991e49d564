#pragma once

#include <string_view>

namespace zezuvuro {

struct AwardData;

/// The ways by which rewards reach the player. Each has its own rules for the gift box and for flights.
enum class RewardRoad { chest, levelUp, dailySplash, boxOpening, rewardList, singleAward, spiderMite, letter };

/// Where one reward goes.
struct RewardRoute {
    bool toGiftBox = false;
    /// The stash or storage has no room for it. It goes to the gift box then, but a spider mite's waits on its plot.
    bool overflows = false;
    bool flies = false;

    bool operator==(const RewardRoute&) const = default;
};

/// Decides by the own player's room, and changes nothing. `source` and `listSize` count only for a reward list.
RewardRoute routeReward(const AwardData& award, RewardRoad road, std::string_view source = "", int listSize = 1);

} // namespace zezuvuro
