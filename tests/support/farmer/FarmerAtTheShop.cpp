// How the Farmer sells what is left over, and takes what is given away: gifts, chests, achievements, cards.

#include "tests/support/farmer/Choices.h"
#include "tests/support/farmer/Farmer.h"
#include "zezuvuro/core/quests/AchievementManager.h"
#include "zezuvuro/data/serialization/cards/CardCollectionInfo.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/rewards/hasRoomFor.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/rules/CardStep.h"
#include "zezuvuro/ui/dialog/cardCollection/CardInfoDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestPurchaseInfoDialog.h"
#include "zezuvuro/ui/hud/element/SliderButton.h"
#include "zezuvuro/ui/screen/achievementScreen/AchievementScreen.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CardCollectionScreen.h"
#include "zezuvuro/ui/screen/dispensaryScreen/CreateSaleDialog.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/giftBox/GiftBoxScreen.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"

namespace zezuvuro {

// The dispensary

bool Farmer::tradeInShop()
{
    const Ref<DispensaryInfo> shop = player()->dispensary();
    if (shop->upgradeLevel() < 1 || player()->jobList()->getCollectJob())
        return false;
    const std::string item = surplus();
    const std::vector<Ref<DispensarySlotInfo>>& slots = shop->slots();
    // A sold slot is there to be cashed in, and an empty one is of use only if there is something
    // to sell. The first match wins, so a sold slot behind an empty one has to wait for a later
    // step.
    const auto slot = std::ranges::find_if(slots,
        [&](const Ref<DispensarySlotInfo>& each) { return each->sold() || (each->itemId().empty() && !item.empty()); });
    if (slot == slots.end() && !(slots.empty() && !item.empty())) // They come with the first visit.
        return false;
    goToMap();
    reach<DispensaryScreen>([this] { tapBuilding("dispensary"); });
    const std::string place = concat({"slot", slot - slots.begin()});
    if (slot != slots.end() && (*slot)->sold()) {
        _world.tap(place.c_str());
        return true;
    }
    reach<CreateSaleDialog>([&] { _world.tap(place.c_str()); });
    tapInList(item + "/button");
    // What is only in the stash is offered in the largest amount. Of goods in storage about a
    // third goes: with 12 stored, 12 / 3 is 4 and plus is tapped three times. Below 6 it is not
    // tapped at all, since the division rounds down to 1 or 0.
    if (player()->getNumOfStorageItem(item) == 0)
        _world.tap("amountSelector/maximum");
    else
        for (int amount = 1; amount < player()->getNumOfStorageItem(item) / 3; ++amount)
            _world.tap("amountSelector/plus");
    // The advert is used only while a goal asks for it and its cooldown is over. It has to be set
    // before createButton ends the dialog.
    for (const Goal& goal : openGoals())
        if (goal.is("DeruvadazePostCondition") && secondsLeft(shop->adCooldown()) == 0)
            _world.tap("advertButton");
    _world.tap("createButton");
    return true;
}

// Gifts and rewards

bool Farmer::claimGift()
{
    for (const Ref<GiftItemInfo>& gift : player()->giftItems()) {
        // Only slackers need a free place of their own. With all places taken the gift is still
        // tried if the farmer wants to see the dialog about more capacity.
        const bool hasPlace = gift->type() != "slacker" || !player()->slackerCapacityReached()
            || isCuriousAbout("PurchaseSlackerCapacityDialog");
        // A gift without room is passed over and does not end the search, so a later one that fits
        // can still be claimed.
        if (!hasPlace || !hasRoomFor(gift->type(), gift->quantity()))
            continue;
        goToMap();
        reach<GiftBoxScreen>([this] { _world.tap("giftBoxButton"); });
        tapInList(gift->item() + "/claimButton");
        return true;
    }
    return false;
}

bool Farmer::claimAchievement()
{
    const Ref<SliderButton> slider = _world.shown<SliderButton>();
    // A pending reward is not enough: the slider is the way in, and it has to offer the
    // achievement button at this moment. Otherwise a later step tries again.
    if (!AchievementManager::instance()->hasPendingRewards() || !slider
        || slider->currentButtonId() != SliderButton::ACHIEVEMENT_BUTTON)
        return false;
    reach<AchievementScreen>([&] { _world.tap(slider->localToGlobal({0, 0})); });
    _world.tap("claimButton");
    return true;
}

bool Farmer::openFreeChest()
{
    if (!player()->gachaChest()->isAnyFreeChestAvailable())
        return false;
    goToMap();
    reach<CornerStore>([this] { _world.tap("cornerStoreButton"); });
    // The skill ends with the dialog still open. The next step begins with answerScreens(), which
    // deals with what lies over the farm.
    reach<GachaChestPurchaseInfoDialog>([this] { tapInList("freeButton"); });
    return true;
}

/// Unlocks gizmos and raises their level, and puts them on the map.
bool Farmer::improveCards()
{
    for (const Ref<GizmoData>& gizmo : GizmoData::getAvailableGizmos()) {
        const CardStep step(gizmo);
        const bool canImprove = step.isPossible() && step.isAffordable();
        // Owned, but not yet on the map. If the same gizmo can be improved too, that comes first,
        // and placing it is left to a later step.
        const bool canPlace = step.owned() && !step.owned()->getIsPlaced();
        if (!canImprove && !canPlace)
            continue;
        goToMap();
        reach<CardCollectionScreen>([this] { _world.tap("collectionButton"); });
        reach<CardInfoDialog>([&] { _world.tap(concat({gizmo->gizmoId(), "/infoButton"}).c_str()); });
        if (canImprove) {
            // Without an owned card the step is the first one, which unlocks the gizmo instead of
            // raising its level.
            _world.tap(step.owned() ? "upgradeButton" : "unlockButton");
        } else {
            _world.tap("placeButton");
            // placeButton only starts the placing, and the gizmo still needs its place confirmed
            // on the map.
            confirmPlace();
        }
        return true;
    }
    return false;
}

} // namespace zezuvuro
