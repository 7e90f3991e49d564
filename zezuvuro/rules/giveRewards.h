#pragma once

#include "base/Callback.h"
#include "stage/Geometry.h"
#include "zezuvuro/data/serialization/rewards/RewardRoute.h"

#include <optional>
#include <vector>

namespace zezuvuro {

using namespace base;

/// What rewards are for, and where and when their flights start.
struct RewardOrigin {
    std::string_view source;
    std::string_view subSource = {};
    std::optional<stage::Point> from = {}; ///< On the stage; its centre if not given.
    double delaySeconds = 0;
};

/// Between two rewards that fly from the same place, so that both numbers can be read.
constexpr double secondsBetweenRewards = 1;

/// Grants an award by the rules of its road, and flies it if they say so. `onLanded` runs exactly once, after the
/// grant. Shows no overflow notice: the caller does, by the route. A spider mite that overflows must not come here.
RewardRoute giveReward(
    const Ref<AwardData>& award, RewardRoad road, const RewardOrigin& origin, Callback<> onLanded = {});

/// Gives all rewards of a list, and then shows each overflow notice once. A reward that fails is logged, and the others
/// are given all the same. `places` says where each of them starts to fly, if they do not share one.
void awardAndCreateFloatingRewards(
    const std::vector<Ref<AwardData>>& awards, RewardOrigin origin, const std::vector<stage::Point>& places = {});

} // namespace zezuvuro
