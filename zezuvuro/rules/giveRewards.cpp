#include "zezuvuro/rules/giveRewards.h"

#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/HudLink.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"

namespace zezuvuro {

namespace {

/// Shows the reward before the grant, so that its counter waits for the landing, and flies it after the grant.
void give(const Ref<AwardData>& award, const RewardRoute& route, const RewardOrigin& origin, Callback<> onLanded)
{
    const HudLink::RewardShow show{
        .from = origin.from, .toGiftBox = route.toGiftBox, .delaySeconds = origin.delaySeconds, .onLanded = onLanded};
    const Ref<Object> shown = route.flies ? HudLink::instance()->showReward(*award, show) : nullptr;
    logFailure("Rewards", [&] {
        CoreEngine::playerInfo()->award(
            award, {.source = origin.source, .subSource = origin.subSource}, {.sendToGiftBox = route.toGiftBox});
    });
    if (shown)
        shown->dispose();
    else
        onLanded.callOnce();
}

} // namespace

RewardRoute giveReward(const Ref<AwardData>& given, RewardRoad road, const RewardOrigin& origin, Callback<> onLanded)
{
    const Ref<AwardData> award = CoreEngine::playerInfo()->withoutDuplicate(given);
    const RewardRoute route = routeReward(*award, road, origin.source);
    give(award, route, origin, std::move(onLanded));
    return route;
}

void awardAndCreateFloatingRewards(
    const std::vector<Ref<AwardData>>& awards, RewardOrigin origin, const std::vector<stage::Point>& places)
{
    auto place = places.begin();
    for (const Ref<AwardData>& given : awards) {
        if (place != places.end())
            origin.from = *place++;
        const Ref<AwardData> award = CoreEngine::playerInfo()->withoutDuplicate(given);
        const RewardRoute route =
            routeReward(*award, RewardRoad::rewardList, origin.source, static_cast<int>(awards.size()));
        if (route.overflows)
            DialogUtil::instance()->showGiftBoxOverflowDialog(award->type());
        give(award, route, origin, {});
    }
}

} // namespace zezuvuro
