// Conditions on the home map, rewarded videos, the player's name and karma trophies.

#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/condition/quest/RuleCondition.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/data/static/ObstacleData.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

namespace {

using Params = ConditionRule::Params;

// MoveObjectCondition

int objectMoved(Params params, const Value& data)
{
    if (!truthy(data["moved"]) || truthy(data["isNew"]))
        return 0;
    return params.accepts("object", data["key"]) || (params.is("object", "any_building") && data["type"] == "building")
        || (params.is("object", "any_decor") && data["type"] == "decoration");
}

// RemoveObstacleCondition: with land "all", obstacles on land that is still for sale are to be cleared, too. Otherwise
// the quest does not wait for them.

bool acceptsObstacle(Params params, const std::string& key)
{
    const auto isOfFamily = [&](std::string_view family) { return key.find(family) != key.npos; };
    if (params.is("obstacle", "any_tree"))
        return isOfFamily("pine") || isOfFamily("oak");
    const std::string family = params.choose(
        "obstacle", {{"any_bush", "bush"}, {"any_pine", "pine"}, {"any_oak", "oak"}, {"any_rock", "rock"}});
    return family.empty() ? params.accepts("obstacle", key) : isOfFamily(family);
}

int obstacleRemoved(Params params, const Value& tile)
{
    return acceptsObstacle(params, tile.as<IsometricTileInfo>()->staticDataKey());
}

/// Obstacles do not grow back, so the part of the target that the player's farm cannot supply is credited.
int obstaclesMissing(Params params)
{
    const Ref<HomeScreenIsometricGridInfo> map = CoreEngine::playerInfo()->homeIsometricGridInfo();
    auto left = std::ranges::count_if(map->tileList(), [&](const Ref<IsometricTileInfo>& tile) {
        const Ref<ObstacleTileInfo> obstacle = as<ObstacleTileInfo>(tile);
        return obstacle && obstacle->isStanding() && acceptsObstacle(params, obstacle->staticDataKey());
    });
    if (params.is("land", "all"))
        for (const Ref<LandSegmentData>& land : map->lockedLandSegments())
            left += std::ranges::count_if(land->mapItems, [&](const LandSegmentData::Item& item) {
                return findDefinition<ObstacleData>(item.staticDataKey) && acceptsObstacle(params, item.staticDataKey);
            });
    return std::max(0, params.count() - static_cast<int>(left));
}

constexpr ConditionParams::Choice obstacleIcons[] = {{"any", "bush2Icon"}, {"any_bush", "bush2Icon"},
    {"any_pine", "pine2Icon"}, {"any_tree", "pine2Icon"}, {"any_oak", "oak2Icon"}, {"any_rock", "rock2Icon"}};

std::string obstacleIcon(Params params)
{
    return params.choose("obstacle", obstacleIcons, params.text("obstacle") + "Icon");
}

std::string obstacleText(Params params)
{
    const std::string obstacle = params.text("obstacle");
    const std::string nameId = obstacle.starts_with("any")
        ? "QUEST_CONDITION_REMOVE_OBSTACLE_ACTION_" + toUpperCase(obstacle)
        : concat({"OBSTACLE_", obstacle, "_NAME"});
    return params.parse("QUEST_CONDITION_REMOVE_OBSTACLE_ACTION_DEFAULT", {{"item", Localization::translate(nameId)}});
}

// VideoAdCondition

std::string videoText(Params params)
{
    return params.parseCounted("QUEST_CONDITION_VIDEO_AD_ACTION_WATCH");
}

// SetUsernameCondition

bool hasProfileName(Params)
{
    return !CoreEngine::playerInfo()->profileName.empty();
}

std::string usernameText(Params)
{
    return Localization::translate("QUEST_CONDITION_SET_USERNAME_ACTION");
}

// TrophyCondition. Trophies from before count too.

int trophiesHeld(Params params)
{
    const std::map<std::string, int>& trophies = CoreEngine::playerInfo()->karmaTrophies;
    const auto held = trophies.find(params.text("trophyId"));
    return held == trophies.end() ? 0 : held->second;
}

bool isWantedTrophy(Params params, const Value& data)
{
    return params.is("trophyId", toText(data["trophyId"]));
}

constexpr ConditionParams::Choice trophyIcons[] = {{"bronze", "TrophyBronze_Icon"}, {"silver", "TrophySilver_Icon"},
    {"gold", "TrophyGold_Icon"}, {"emerald", "TrophyEmerald_Icon"}};

std::string trophyIcon(Params params)
{
    return params.choose("trophyId", trophyIcons);
}

std::string trophyText(Params params)
{
    return params.parseCounted("QUEST_CONDITION_TROPHY_COLLECT_ACTION_DEFAULT",
        {{"type", Localization::translate("TROPHY_" + toUpperCase(params.text("trophyId")))}});
}

constexpr ConditionRule mapAndSocialRules[] = {
    {.className = "MoveObjectCondition",
        .parameters = {{{.key = "object", .words = "any,any_building,any_decor", .accepts = names<MapItemData>}}},
        .events = {Events::OBJECT_MOVED},
        .amountIn = objectMoved,
        .icon = "mark_place",
        .actionText = [](Params params) { return params.parse("QUEST_CONDITION_MOVE_OBJECT_ACTION"); }},
    {.className = "RemoveObstacleCondition",
        .parameters = {{{.key = "obstacle", .accepts = names<ObstacleData>, .choices = obstacleIcons},
            {.key = "land", .words = "all", .isOptional = true}}},
        .events = {Events::OBSTACLE_REMOVED},
        .amountIn = obstacleRemoved,
        .iconFor = obstacleIcon,
        .actionText = obstacleText,
        .creditedCount = obstaclesMissing},
    {.className = "VideoAdCondition",
        .events = {Events::VIDEO_AD_WATCHED},
        .amountIn = ConditionRule::everyEvent,
        .icon = "televisionIcon",
        .actionText = videoText},
    {.className = "SetUsernameCondition",
        .events = {Events::USERNAME_SET},
        .liveCount = [](Params params) { return hasProfileName(params) ? 1 : 0; },
        .isChangedBy = [](Params, const Value&) { return true; },
        .isSatisfied = hasProfileName,
        .icon = "RedOrovButton",
        .actionText = usernameText},
    {.className = "TrophyCondition",
        .parameters = {{{.key = "trophyId", .choices = trophyIcons}}},
        .events = {Events::TROPHY_COLLECTED},
        .liveCount = trophiesHeld,
        .isChangedBy = isWantedTrophy,
        .iconFor = trophyIcon,
        .actionText = trophyText},
};

} // namespace

void addMapAndSocialConditions(ClassPackage& package)
{
    addRuleConditions<mapAndSocialRules>(package);
}

} // namespace zezuvuro
