#include "tests/support/RoomWorld.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/store/CornerStoreManager.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/ui/dialog/cardCollection/CardUpgradeDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestAwardDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestSummaryDialog.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"
#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxRewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardItem.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardSplash.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/giftBox/gifts.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

constexpr double day = 86400;

template <class T> void tapWhileShown(ScreenWorld& world)
{
    world.waitFor<T>();
    for (int i = 0; i < 10 && world.shown<T>(); ++i)
        world.tap("skipButton");
}

void closeAll(ScreenWorld& world)
{
    for (int i = 0; i < 12 && !ZeScreenManager::isHomeMapBare(); ++i)
        world.pressBack();
}

void readAllUntilTheDailyReward(ScreenWorld& world)
{
    for (int i = 0; i < 30 && !world.shown<DailyRewardDialog>(); ++i)
        if (ZeScreenManager::isHomeMapBare())
            world.pass(1);
        else
            world.pressBack();
    world.waitFor<DailyRewardDialog>();
}

} // namespace

TEST(RewardsStory, theDailyRewardGreetsThePlayerOnceADay)
{
    ScreenWorld world(ScreenWorld::Options{.farm = "level 3", .hasGreetings = true});
    readAllUntilTheDailyReward(world);
    world.tap("rewardButton");
    world.pass(0.8);
    world.picture("daily_splash");
    EXPECT_NE(world.text("prizeName"), "");
    world.waitUntil([] { return !SaveManager::instance()->areSavesBlocked(); });
    world.restart();
    EXPECT_EQ(world.player()->dailyRewardPosition(), 2);
    EXPECT_FALSE(world.player()->checkDailyRewards());
}

TEST(RewardsStory, theNewsOfAFinishedUpgradeComesAfterTheDailyReward)
{
    ScreenWorld world(ScreenWorld::Options{.farm = "level 3", .hasGreetings = true});
    readAllUntilTheDailyReward(world);
    world.tap("rewardButton");
    world.waitUntil(ZeScreenManager::isHomeMapBare);
    world.player()->hasAcceptedTermsOfService = true;
    const auto stash = make<UpgradeBuildingIdentifier>("stash");
    world.player()->upgradeInfo()->upgrade(*stash->nextLevelData(), stash);
    world.restart(day);
    const auto waitFor = [&](const auto& isSo) {
        world.waitUntil([&] {
            EXPECT_FALSE(world.showsText("All Done!"));
            return isSo();
        });
    };
    waitFor([&] { return world.shown<DailyRewardDialog>() != nullptr; });
    world.pass(1);
    world.hand().tap(world.pointOf("rewardButton"));
    waitFor([&] { return world.shown<DailyRewardSplash>() != nullptr; });
    waitFor([&] { return world.shown<DailyRewardSplash>() == nullptr; });
    world.waitUntil([&] { return world.showsText("All Done!"); });
}

TEST(RewardsStory, aMissedDayStartsTheWeekAnewAlsoWhileTheGameRuns)
{
    ScreenWorld world(ScreenWorld::Options{.farm = "level 3", .hasGreetings = true});
    readAllUntilTheDailyReward(world);
    world.player()->hasAcceptedTermsOfService = true;
    world.tap("rewardButton");
    world.waitUntil(ZeScreenManager::isHomeMapBare);
    // The days after the one that was missed make a whole week.
    for (const auto [daysAway, expected] :
        {std::pair{2, 1}, {1, 2}, {2, 1}, {1, 2}, {1, 3}, {1, 4}, {1, 5}, {1, 6}, {1, 7}, {1, 1}}) {
        world.skip(daysAway * day);
        world.waitFor<DailyRewardDialog>();
        if (expected == 3 || expected == 7) {
            world.pass(2);
            world.picture(concat({"daily_rewards_", expected}));
        }
        EXPECT_TRUE(world.allShown<DailyRewardItem>().at(expected - 1)->getLayoutItem("today")->visible());
        world.hand().doubleTap(world.pointOf("rewardButton"));
        world.waitUntil(ZeScreenManager::isHomeMapBare);
        EXPECT_EQ(world.player()->dailyRewardPosition(), expected + 1);
        EXPECT_FALSE(world.player()->checkDailyRewards());
        if (expected == 4)
            world.restart();
    }
}

TEST(RewardsStory, giftsAChestAndAGizmo)
{
    MapWorld world("level 7\ngive currency coins 1000");
    world.player()->addExperience(
        PlayerLevelData::getLevelDataForLevel(8)->xp + PlayerLevelData::getLevelDataForLevel(9)->xp, "test");
    world.waitFor<LevelUpRewardsDialog>();
    closeAll(world);
    ASSERT_EQ(world.player()->level(), 9);

    for (const Ref<GiftItemInfo>& gift : std::vector(world.player()->giftItems()))
        world.player()->removeGiftItem(gift);
    for (const auto& [type, item] :
        {std::pair{"gachaChest", "shoebox"}, {"mysteryBox", "raccoon_sack"}, {"storage", "brick"}, {"guano", "guano"}})
        world.player()->addGiftItem(type, item, 1, {.source = "credit"});
    while (world.player()->hasRoomInStorage(1))
        world.player()->addItemToStorage("nail", 1, {});
    world.restart();

    // One gift is claimed, and one for which there is no room is thrown away.
    const double guano = world.player()->guano();
    world.tap("giftBoxButton");
    world.picture("gift_box");
    world.tap("guano/claimButton");
    EXPECT_EQ(world.player()->guano(), guano + 1);
    world.tap("brick/claimButton");
    EXPECT_EQ(world.player()->giftItems().size(), 3U);
    world.tap("btnYes");
    world.player()->removeCurrency("zizazuvi", world.player()->zizazuvi(), {.source = "test"});
    world.tap("instantUpgradeButton");
    world.tap("btnYes");
    EXPECT_TRUE(as<CornerStore>(topScreen())) << world.describe();
    world.pressBack();
    world.tap("giftBoxButton");
    world.tap("brick/trashButton");
    world.tap("btnYes");
    EXPECT_EQ(world.player()->giftItems().size(), 2U);

    // The planks from the box wait in the gift box.
    for (const char* pool : {"daily_things", "daily_coins"})
        StaticDataManager::instance()->addParsedStaticData(
            make<MysteryBoxRewardPoolData>(pool, parseJson(R"({"entries": [{"id": "planks"}]})")));
    world.tap("raccoon_sack/claimButton");
    tapWhileShown<MysteryBoxRewardDialog>(world);
    world.pressBack();
    world.waitUntil([&] { return world.isShown("btnYes"); });
    world.pass(0.5);
    closeAll(world);
    EXPECT_EQ(world.player()->giftItems().back()->item(), "plank");
    world.restart();

    world.backend->amend("service/openGachaChest", [](Value& reply) {
        reply.set("rewards", parseJson(R"([{"type": "card", "item": "brochizmo", "quantity": 5}])"));
    });
    world.tap("giftBoxButton");
    world.tap("shoebox/claimButton");
    world.picture("chest_claim");
    world.tap("gachaChestClaimInfoDialog/claimButton");
    for (int i = 0; i < 10 && !world.shown<GachaChestSummaryDialog>(); ++i)
        world.tap(Point{400, 640});
    world.pass(0.5);
    world.tap("collectButton");
    closeAll(world);

    // Its cards unlock a gizmo, which is placed, run and upgraded.
    world.tap("collectionButton");
    world.picture("card_collection_first");
    world.tap("brochizmo/infoButton");
    world.tap("unlockButton");
    tapWhileShown<CardUpgradeDialog>(world);
    world.tap("placeButton");
    world.tap("moveHud/confirmButton");
    world.restart();
    ASSERT_TRUE(world.player()->gizmos()->getByDataId("brochizmo")->getIsPlaced());
    const double coins = world.player()->coins();
    world.skip(1800);
    world.lookAt(world.tile("brochizmo"));
    world.tap("readyBubble");
    world.pass(1);
    EXPECT_EQ(world.player()->coins(), coins + 60);

    world.tap("collectionButton");
    world.tap("brochizmo/infoButton");
    world.tap("upgradeButton");
    tapWhileShown<CardUpgradeDialog>(world);
    world.tap("removeButton");
    world.tap("btnYes");
    EXPECT_TRUE(world.isShown("placeButton"));
    world.restart();
    EXPECT_EQ(world.player()->gizmos()->getByDataId("brochizmo")->gizmoLevel(), 2);
    EXPECT_FALSE(SaveManager::instance()->areSavesBlocked());
}

TEST(RewardsStory, aGiftWithoutAPlaceOnTheMapWaitsForOne)
{
    MapWorld world("level 9");
    for (const auto& [type, item] : {std::pair{"slacker", "5"}, {"decoration", "bench"}})
        world.player()->addGiftItem(type, item, 1, {.source = "credit"});
    for (const char* claimButton : {"5/claimButton", "bench/claimButton"}) {
        for (const char* answer : {"moveHud/cancelButton", "moveHud/confirmButton"}) {
            world.tap("giftBoxButton");
            world.tap(claimButton);
            world.waitUntil([&] { return world.moveMode()->isActive(); });
            world.tap(answer);
            world.pass(1);
        }
    }
    EXPECT_EQ(world.player()->getNumWorkersByKey("5"), 1);
    EXPECT_TRUE(world.player()->giftItems().empty());
}

TEST(RewardsStory, giftsThatWereWithdrawnStayInTheBox)
{
    ScreenWorld world("level 9");
    for (const char* type :
        {"gizmo", "decoration", "storage", "vehicle", "card", "gachaChest", "mysteryBox", "slacker"})
        world.player()->award(make<AwardData>(type, concat({"old_", type}), 1), {.source = "questReward"});
    EXPECT_EQ(world.player()->giftItems().size(), 8U);
    world.tap("giftBoxButton");
    world.picture("gift_box_withdrawn");
    world.tap("old_slacker/claimButton");
    world.picture("gift_withdrawn");
    EXPECT_TRUE(world.showsText("Nobody makes this any more"));
    world.tap("btnYes");
    EXPECT_EQ(world.player()->giftItems().size(), 8U);
    world.tap("old_slacker/trashButton");
    world.tap("btnYes");
    EXPECT_EQ(world.player()->giftItems().size(), 7U);
}

TEST(RewardsStory, theBoxInvitesToNoGiftsThatHaveExpired)
{
    MapWorld world("level 8");
    world.player()->award(
        make<AwardData>(RewardType("decoration"), "gnome", 1), {.source = "questReward"}, {.sendToGiftBox = true});
    world.restart();
    world.skip(31 * day);
    world.tap("giftBoxButton");
    EXPECT_TRUE(world.isShown("claimButton")) << "They go at the next start.";
    world.restart();
    EXPECT_FALSE(world.isShown("giftBoxButton"));
}

TEST(RewardsStory, whatWasSeenIsNoNewsAfterAKill)
{
    ScreenWorld world("level 9\ngive card brochizmo 2");
    world.player()->addGiftItem("storage", "brick", 1, {.source = "credit"});
    world.restart();
    EXPECT_TRUE(world.player()->giftAlert());
    EXPECT_TRUE(world.player()->cardCollection()->getCardNewStateById("brochizmo"));
    EXPECT_FALSE(world.player()->cardCollection()->getCardNewStateById("compost_o_matic")) << "The player has none.";

    world.tap("giftBoxButton");
    world.pressBack();
    world.pass(30);
    world.tap("collectionButton");
    world.picture("card_collection_new");
    world.pass(30);
    world.kill();
    EXPECT_FALSE(world.player()->giftAlert());
    EXPECT_FALSE(world.player()->cardCollection()->getCardNewStateById("brochizmo"));
}

TEST(RewardsStory, whatChanceHasShownStaysSoAfterAKill)
{
    RoomWorld world("level 9\nplant mystery_seed 0\ngive mysteryBox raccoon_sack 1");
    const auto seed = [&] { return world.player()->getPlotInfo(FloorIndex(0), 0); };
    const auto deals = [] { return toJson(CornerStoreManager::instance()->sale()->serialize()["items"]); };
    const auto saveNow = [&] { // So that the next save of its own comes five seconds later.
        SaveManager::instance()->save(true);
        world.pass(0.1);
    };
    world.enter();
    world.goTo(2);
    saveNow();
    seed()->finishPlant();
    const std::string plant = seed()->plantId();
    world.pass(2);
    world.tapPot();
    world.kill();
    EXPECT_EQ(seed()->plantId(), plant);

    saveNow();
    claimGift(world.player()->giftItems().front(), {});
    world.waitUntil([&] { return world.player()->giftItems().empty(); });
    world.pass(0.1);
    world.kill();
    EXPECT_TRUE(world.player()->giftItems().empty());

    CornerStore::openStore("STORE_ELEMENT_LIMITED_TIME");
    world.waitFor<CornerStore>();
    saveNow();
    world.tap("refreshButton");
    world.tap("btnYes");
    const std::string shown = deals();
    world.kill();
    EXPECT_EQ(deals(), shown);
}

TEST(RewardsStory, aChestThatWasClaimedOfflineOpensWhenItsDialogCloses)
{
    ScreenWorld world("level 9");
    world.player()->addGiftItem("gachaChest", "shoebox", 1, {.source = "credit"});
    world.player()->addGiftItem("storage", "brick", 1, {.source = "credit"});
    world.tap("giftBoxButton");
    world.tap("shoebox/claimButton");
    world.backend->setTrouble("service/openGachaChest", InProcessBackend::Trouble::noConnection);
    world.tap("gachaChestClaimInfoDialog/claimButton");
    world.pass(1);
    world.tap("btnYes");
    world.backend->setTrouble("service/openGachaChest", InProcessBackend::Trouble::none);
    world.tap("gachaChestClaimInfoDialog/closeButton");
    world.waitFor<GachaChestAwardDialog>();
}

TEST(RewardsStory, aForgedGiftGivesNothingAndRestartsTheGame)
{
    MapWorld world("level 9");
    world.player()->addGiftItem("currency", "zizazuvi", 1, {.source = "credit"});
    const Ref<GiftItemInfo> gift = world.player()->giftItems().front();
    const double zizazuvi = world.player()->zizazuvi();
    Value forged = gift->serialize();
    forged.set("quantity", 5000);
    gift->deserialize(forged);
    claimGift(gift, {});
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi);
    EXPECT_EQ(CoreEngine::requestedRestart(), CoreEngine::Restart::full);
}
