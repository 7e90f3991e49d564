#include "zezuvuro/data/serialization/rewards/RewardRoute.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/AwardData.h"

namespace zezuvuro {

namespace {

enum class WhenFull { toGiftBox, grantedAnyway, waits };

struct RoadRules {
    bool (*alwaysToGiftBox)(RewardType type);
    WhenFull whenFull;
    bool (*flies)(RewardType type);
};

bool none(RewardType)
{
    return false;
}

bool isBox(RewardType type)
{
    return type == "mysteryBox";
}

bool isGift(RewardType type)
{
    return type->isGift;
}

/// Gizmos need no place on the map: the collection keeps them.
bool isGiftButNoGizmo(RewardType type)
{
    return type->isGift && type != "gizmo";
}

bool isCounted(RewardType type)
{
    return type->owned;
}

bool hasPicture(RewardType type)
{
    return isCounted(type) || isGift(type) || type == "card" || type == "vehicle";
}

/// The rows differ on purpose.
RoadRules rulesOf(RewardRoad road)
{
    switch (road) {
    case RewardRoad::chest: return {isGiftButNoGizmo, WhenFull::toGiftBox, none};
    case RewardRoad::dailySplash:
        return {isGiftButNoGizmo, WhenFull::toGiftBox,
            [](RewardType type) { return isCounted(type) || isGiftButNoGizmo(type); }};
    case RewardRoad::levelUp:
    case RewardRoad::boxOpening:
    case RewardRoad::rewardList: return {isGift, WhenFull::toGiftBox, hasPicture};
    case RewardRoad::singleAward: return {isBox, WhenFull::grantedAnyway, hasPicture};
    case RewardRoad::spiderMite: return {none, WhenFull::waits, hasPicture};
    case RewardRoad::letter:
        return {isGiftButNoGizmo, WhenFull::toGiftBox,
            [](RewardType type) { return isCounted(type) || isBox(type) || type == "gizmo" || type == "card"; }};
    }
    throw Error("There is no reward road ", static_cast<int>(road), ".");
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
    RewardRoute route{.flies = rules.flies(award.type())};
    route.toGiftBox = award.sendToGiftBox || rules.alwaysToGiftBox(award.type())
        || (isList && listSendsToGiftBox(award, source, listSize));
    route.overflows = !route.toGiftBox && rules.whenFull != WhenFull::grantedAnyway && !hasRoomFor(award);
    route.toGiftBox |= route.overflows && rules.whenFull == WhenFull::toGiftBox;
    if (isList)
        route.flies = fliesInList(award, route, listSize);
    return route;
}

} // namespace zezuvuro
