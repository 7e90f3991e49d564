#include "zezuvuro/ui/screen/karmaScreen/LeaderboardPanel.h"

#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/screen/karmaScreen/TierText.h"
#include "zezuvuro/ui/widget/MarkedText.h"
#include "zezuvuro/ui/widget/Portrait.h"
#include "zezuvuro/ui/widget/typedText.h"

#include <algorithm>

namespace zezuvuro {

namespace {

/// The record of the farm on screen is newer than the backend's entry.
bool hasCrown(const LeaderboardEntryInfo& entry)
{
    const Ref<PlayerInfo> farm = CoreEngine::currentFarmPlayerInfo();
    if (entry.uid != farm->internalId())
        return entry.hasCrown;
    const auto emeralds = farm->karmaTrophies.find(std::string(KarmaManager::TIER_EMERALD));
    return emeralds != farm->karmaTrophies.end() && emeralds->second > 0;
}

/// What a profile can show until it has asked for the rest.
Ref<FriendObject> userOf(const LeaderboardEntryInfo& entry)
{
    return FriendObject::fromSummary(Value::record({{"uid", entry.uid}, {"platform", entry.platform},
        {"platform_id", entry.platformId}, {"profilePic", entry.picture}, {"name", entry.name},
        {"outOfDate", entry.outOfDate}, {"hasCrown", entry.hasCrown}, {"hideRedorovAvatar", entry.hideRedorovAvatar}}));
}

} // namespace

Ref<LeaderboardPanel> LeaderboardPanel::constructPanel(
    const LeaderboardEntryInfo& entry, WeakCallback<void(Point)> onRewardClicked)
{
    const bool isOwn = entry.uid == CoreEngine::playerInfo()->internalId();
    const Ref<LeaderboardPanel> panel = build(entry, isOwn ? "PlayerLeaderboardPanel" : "LeaderboardPanel");
    const auto bag = panel->requireLayoutItem<ButtonBase>("rewardButton");
    bag->setVisible(KarmaManager::instance()->getRewardsForTier(entry.tier).size() > 0);
    const auto onBagTapped = [bag = bag.get(), onRewardClicked] {
        onRewardClicked(bag->localToGlobal({bag->width() / 2, 0}));
    };
    bag->listen(ButtonBase::triggered, {bag.get(), onBagTapped});
    return panel;
}

Ref<LeaderboardPanel> LeaderboardPanel::constructPlacement(const LeaderboardEntryInfo& entry)
{
    return build(entry, "LeaderboardPanel");
}

Ref<LeaderboardPanel> LeaderboardPanel::build(const LeaderboardEntryInfo& entry, std::string_view layoutEnding)
{
    const bool isKnownTier = std::ranges::count(KarmaManager::TIERS, entry.tier) > 0;
    const std::string_view tier = isKnownTier ? std::string_view(entry.tier) : KarmaManager::TIER_NONE;
    const auto panel = buildLayout<LeaderboardPanel>(concat({tier, layoutEnding}));
    panel->requireLayoutItem<TextField>("rank")->setText(numberToText(entry.rank + 1));
    showTypedText(*panel->requireLayoutItem<TextField>("name"), entry.name);
    panel->requireLayoutItem<MarkedText>("karma")->setText(NumberUtils::formatNumber(entry.karma));
    panel->showPortrait(entry);
    return panel;
}

void LeaderboardPanel::showPortrait(const LeaderboardEntryInfo& entry)
{
    const auto portrait = requireLayoutItem<Portrait>("portrait");
    portrait->load(entry.picture,
        {.showCrown = hasCrown(entry),
            .hideRedorovAvatar = entry.hideRedorovAvatar,
            .link = {.opensUserProfile = true, .uid = entry.uid, .user = userOf(entry)}});
    onTap(*this, "openProfileButton", {this, [portrait = portrait.get()] { portrait->simulateTap(); }});
}

void LeaderboardPanel::showGoal(std::string_view tier, double missingKarma)
{
    requireLayoutItem<TextField>("goalText")
        ->setTextId("KARMA_LEADERBOARD_GOAL",
            Value::record({{"goalTier", Localization::translate(tierTextId(tier))},
                {"goalKarma", NumberUtils::formatNumber(missingKarma)}}));
}

} // namespace zezuvuro
