#include "zezuvuro/data/serialization/rewards/RewardRoute.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/AwardData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

using Types = std::vector<RewardType>;

enum class WhenFull { toGiftBox, grantedAnyway, waits };

struct RoadRules {
    Types alwaysToGiftBox;
    WhenFull whenFull;
    Types flying;
};

/// The types that count up somewhere on the HUD, and others.
Types countedTypesAnd(Types others)
{
    others.insert(others.end(), {"currency", "guano", "experience", "mysterySeed", "stash", "storage"});
    return others;
}

/// The rows differ on purpose.
RoadRules rulesOf(RewardRoad road)
{
    const Types placed = {"mysteryBox", "slacker", "decoration"};
    const Types placedOrGizmo = {"mysteryBox", "slacker", "decoration", "gizmo"};
    const Types allWithPicture = countedTypesAnd({"mysteryBox", "slacker", "decoration", "gizmo", "card", "vehicle"});
    switch (road) {
    case RewardRoad::chest: return {placed, WhenFull::toGiftBox, {}};
    case RewardRoad::levelUp: return {placedOrGizmo, WhenFull::toGiftBox, {}};
    case RewardRoad::dailySplash: return {placed, WhenFull::toGiftBox, countedTypesAnd(placed)};
    case RewardRoad::boxOpening:
    case RewardRoad::rewardList: return {placedOrGizmo, WhenFull::toGiftBox, allWithPicture};
    case RewardRoad::singleAward: return {{"mysteryBox"}, WhenFull::grantedAnyway, allWithPicture};
    case RewardRoad::spiderMite: return {{}, WhenFull::waits, allWithPicture};
    case RewardRoad::letter: return {placed, WhenFull::toGiftBox, countedTypesAnd({"mysteryBox", "gizmo", "card"})};
    }
    throw Error("There is no reward road ", static_cast<int>(road), ".");
}

bool contains(const Types& types, RewardType type)
{
    return std::ranges::find(types, type) != types.end();
}

/// Presents from us are collected from the gift box, and so are chests, unless there is one alone to open at once.
bool listSendsToGiftBox(const AwardData& award, std::string_view source, int listSize)
{
    return source == "credit" || source == "global"
        || (award.type() == "gachaChest" && (listSize > 1 || award.quantity() > 1));
}

/// Of several rewards only currencies, vehicles and chests fly.
bool fliesInList(const AwardData& award, const RewardRoute& route, int listSize)
{
    if (award.type() == "currency")
        return true;
    if (award.type() == "vehicle" && !route.toGiftBox)
        return !CoreEngine::playerInfo()->vehicles()->wasHardCurrencyGaragePurchase;
    if (award.type() == "gachaChest")
        return route.toGiftBox;
    return listSize == 1 && (route.flies || route.toGiftBox);
}

} // namespace

RewardRoute routeReward(const AwardData& award, RewardRoad road, std::string_view source, int listSize)
{
    const RoadRules rules = rulesOf(road);
    const bool isList = road == RewardRoad::rewardList;
    RewardRoute route{.flies = contains(rules.flying, award.type())};
    route.toGiftBox = award.sendToGiftBox || contains(rules.alwaysToGiftBox, award.type())
        || (isList && listSendsToGiftBox(award, source, listSize));
    route.overflows = !route.toGiftBox && rules.whenFull != WhenFull::grantedAnyway && !hasRoomFor(award);
    route.toGiftBox |= route.overflows && rules.whenFull == WhenFull::toGiftBox;
    if (isList)
        route.flies = fliesInList(award, route, listSize);
    return route;
}

} // namespace zezuvuro
