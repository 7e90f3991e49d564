#include "base/Json.h"
#include "tests/support/OrdersWorld.h"
#include "tests/support/ScriptedAds.h"
#include "tests/support/WorkerWorld.h"
#include "zezuvuro/core/ads/VideoAdManager.h"
#include "zezuvuro/core/messages/OneTimeTriggerManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/dispensary/WorkshopInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/contraption/ContraptionTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/character/TutorialCharacterTile.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"
#include "zezuvuro/ui/screen/workshopScreen/WorkshopScreen.h"
#include "zezuvuro/ui/widget/ProductReward.h"
#include "zezuvuro/ui/widget/PuppetView.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(StorageTile, opensTheStorageAgainAndAgainButOnlyAtHome)
{
    MapWorld world;
    for (int time = 0; time < 2; ++time) {
        world.tapTile(world.tile("storage"));
        world.waitFor<StorageScreen>();
        world.pressBack();
    }
    world.visit();
    world.tapTile(world.tile("storage"));
    EXPECT_FALSE(world.shown<StorageScreen>());
}

TEST(JobBoardTile, letsItsVanAnswerAVisitorWhereTheBoardHasGone)
{
    MapWorld world("level 12\nbuild dispensary");
    world.visit();
    world.lookAt(world.tile("jobBoard"));
    const Rectangle van = world.find("jobBoard/vehicle")->getBounds(world.stage());
    world.tap(van.center());
    world.picture("map_visitor_tap_van");
    const Rectangle bubble = world.withText("Hands off! That's not yours.")->getBounds(world.stage());
    EXPECT_LT(std::abs(bubble.center().x - van.center().x), 100);
}

TEST(BuildingTile, answersEachTapOfAVisitor)
{
    MapWorld world("level 12\nbuild busStop");
    world.visit();
    std::set<std::string> answering;
    for (const Ref<BuildingTile>& tile : world.allShown<BuildingTile>())
        answering.emplace(tile->key());
    EXPECT_GT(answering.size(), 10U);
    for (const std::string& key : answering) {
        if (key == "growOp" || key == "karmaTrailer" || key == "offerTile") // Visitors may go in.
            continue;
        world.tapTile(world.tile(key));
        EXPECT_TRUE(world.showsText("Hands off!")) << key;
        if (key == "mill")
            world.picture("map_visitor_tap");
        world.tap(Point{10, 700});
    }
}

TEST(WorkshopTile, isBuiltByItsFirstTapAndWorksWhileAnythingIsUpgraded)
{
    MapWorld world("level 6");
    const auto animation = [&] { return world.find<PuppetView>("picture/workshop")->animation(); };
    const double coins = world.player()->coins();
    world.tapTile(world.tile("workshop"));
    EXPECT_EQ(world.player()->workshop()->upgradeLevel(), 1);
    EXPECT_EQ(world.player()->coins(), coins);
    world.waitUntil([&] { return world.showsText("Everything that can get bigger"); });
    world.tap("continueButton");
    world.waitFor<WorkshopScreen>();
    world.pressBack();
    EXPECT_EQ(animation(), "idle");

    const auto mill = make<UpgradeBuildingIdentifier>("mill");
    world.player()->upgradeInfo()->upgrade(*mill->nextLevelData(), mill);
    EXPECT_EQ(animation(), "working");
    world.pass(0.8);
    world.picture("map_workshop");
    world.tapTile(world.tile("workshop"));
    world.waitFor<WorkshopScreen>();
}

TEST(DispensaryTile, offersItsBuildAndThenASpeedUp)
{
    MapWorld world("level 6\ngive currency coins 500\ngive storage plank 5");
    world.tapTile(world.tile("dispensary"));
    world.waitFor<UpgradeDialog>();
    world.tap("upgradeDialog/confirmButton");
    world.tapTile(world.tile("dispensary"));
    world.waitFor<SpeedBuyDialog>();
}

TEST(DispensaryTile, collectsTheVansRewardBeforeItOpens)
{
    OrdersWorld world("level 12\nbuild dispensary");
    world.pass(4); // The new shop is shown.
    const int reward = world.sendVan()->coinsReward();
    world.bringVanBack();
    const double coins = world.player()->coins();
    const Point shop = world.lookAt(world.tile("dispensary"));
    world.hand().doubleTap(shop);
    world.pass(1);
    EXPECT_EQ(world.player()->coins(), coins + reward);
    EXPECT_EQ(topScreen(), HomeScreen::current());
    world.tap(shop);
    world.waitFor<DispensaryScreen>();
}

TEST(DispensaryTile, leadsVisitorsIntoTheShopAlsoOfAnOwnerWithoutAName)
{
    MapWorld world("level 6\nbuild dispensary");
    world.visit();
    world.tapTile(world.tile("dispensary"));
    world.waitFor<DispensaryScreen>();
    EXPECT_EQ(world.text("title"), "A Neighbour's Shop");
}

TEST(GrowOpTile, callsAsSoonAsTheRaccoonsErrandIsDone)
{
    WorkerWorld world("level 5");
    TutorialManager::instance()->setTutorialFlag(TUTORIAL_FLAG_HIDE_GROWOP_ICON, true); // Nothing about the plots.
    world.lookAt(world.tile("growOp"));
    world.pass(0.1);
    EXPECT_FALSE(world.isShown("growOp/notification"));
    world.giveGoodsFor("31");
    world.pass(0.5);
    EXPECT_TRUE(world.isShown("growOp/notification"));
    world.picture("map_greenhouse_raccoon");
}

TEST(KarmaTile, asksForANameBeforeItTellsWhyItIsClosed)
{
    MapWorld world("level 12");
    const auto tapAndRead = [&](std::string_view text) {
        world.tapTile(world.tile("karmaTrailer"));
        EXPECT_TRUE(world.showsText(text)) << world.describe();
    };
    tapAndRead("needs a name");
    world.pressBack();
    world.player()->profileName = "Olga";
    tapAndRead("Coming soon");
    world.picture("map_karma_trailer");
}

TEST(OfferTile, callsWhileAVideoWaits)
{
    MapWorld world("level 8");
    world.lookAt(world.tile("offerTile"));
    EXPECT_FALSE(world.isShown("offerTile/needsActionSpeechBubble"));
    const auto videos = make<device::ScriptedRewardedVideo>();
    VideoAdManager::instance()->addProvider(videos);
    videos->setReady(true);
    world.pass(0.5);
    EXPECT_TRUE(world.isShown("offerTile/needsActionSpeechBubble"));
    world.picture("map_offer_board");
    videos->setReady(false);
    EXPECT_FALSE(world.isShown("offerTile/needsActionSpeechBubble"));
}

TEST(TutorialCharacterTile, speaksUntilItIsHiddenAndIsNotSaved)
{
    MapWorld world;
    const std::size_t savedTiles = world.map()->tileList().size();
    const Ref<IsometricTileInfo> record = TutorialCharacterTile::makeRecord(
        "builderGuide", "work", parseJson(R"({"text": "COMING_SOON", "x": 50, "y": -130, "height": 140})"));
    record->setRow(-14);
    record->setColumn(56);
    const auto guide = as<TutorialCharacterTile>(world.grid()->addTile(record));
    world.lookAt(world.tile("builderGuide"));
    world.pass(0.5);
    EXPECT_TRUE(world.showsText("Coming soon"));
    EXPECT_EQ(guide->puppet()->puppet()->currentAnimation(), "work");
    world.picture("map_guide");

    guide->setVisibility(false);
    world.pass(0.5);
    guide->setVisibility(true);
    EXPECT_FALSE(world.showsText("Coming soon"));
    EXPECT_EQ(world.map()->tileList().size(), savedTiles);
    world.grid()->removeTile(record);
    EXPECT_TRUE(guide->isDisposed());
}

TEST(ContraptionTile, hidesItsTimerUnderTheBubbleOfANeighbour)
{
    MapWorld world({.playedFarm = "level20"});
    const auto bakery = as<ContraptionTile>(world.tile("bakery")), dairy = as<ContraptionTile>(world.tile("dairy"));
    EXPECT_TRUE(bakery->contraptionInfo()->isRunning());
    EXPECT_EQ(bakery->timers()->alpha(), 1);
    world.waitUntil([&] { return dairy->contraptionInfo()->isCompleted(); });
    world.pass(0.5);
    EXPECT_EQ(bakery->timers()->alpha(), 0);
    EXPECT_EQ(as<ContraptionTile>(world.tile("mill"))->timers()->alpha(), 1) << "It stands beside the bubble.";
    dairy->productReward()->collect();
    world.pass(2);
    EXPECT_EQ(bakery->timers()->alpha(), 1);
}

TEST(ContraptionTile, collectsAtADoubleTapAndLeavesTheBuildingBehindItsBubbleAlone)
{
    MapWorld world({.playedFarm = "level20"});
    const auto dairy = as<ContraptionTile>(world.tile("dairy"));
    world.waitUntil([&] { return dairy->contraptionInfo()->isCompleted(); });
    world.pass(1);
    world.lookAt(dairy);
    const Point bubble = world.pointOf(dairy->productReward());
    world.hand().doubleTap(bubble);
    world.pass(ScreenWorld::settleSeconds);
    EXPECT_FALSE(dairy->contains(*world.stage()->hitTest(bubble)));
    EXPECT_FALSE(dairy->contraptionInfo()->isCompleted());
    EXPECT_EQ(topScreen(), HomeScreen::current());
}

TEST(ContraptionTile, spendsNothingWhenItIsTappedAgainAndAgain)
{
    MapWorld world("level 7\nbuild mill\ngive stash wheatever 8\nstart mill 0");
    world.pass(5); // The building's new level is revealed.
    const double zizazuvi = world.player()->zizazuvi();
    const Point mill = world.lookAt(world.tile("mill"));
    world.tap(mill);
    const Point button = world.pointOf("speedBuyButton");
    world.pressBack();
    world.scroller()->scrollBy(button.x - mill.x, button.y - mill.y, false, false);
    world.pass(1);
    constexpr Point wandering[] = {{0, 0}, {30, 0}, {15, 26}};
    for (int tap = 0; tap < 8; ++tap) {
        world.hand().tap(button + wandering[tap % 3]);
        world.pass(0.2);
    }
    EXPECT_TRUE(world.isShown("speedBuyButton"));
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi);
    world.pass(0.5);
    world.hand().tap(button);
    EXPECT_LT(world.player()->zizazuvi(), zizazuvi);
}

TEST(ContraptionTile, opensHalfASecondAfterItsGoodsWereCollected)
{
    MapWorld world("level 7\nbuild mill\ngive stash wheatever 8\nstart mill 0\nwait 1h");
    world.pass(5);                              // The building's new level is revealed.
    OneTimeTriggerManager::instance()->reset(); // No greeting.
    const Point mill = world.lookAt(world.tile("mill"));
    world.hand().doubleTap(mill);
    EXPECT_FALSE(world.player()->getContraption("mill")->isCompleted());
    world.pass(0.5);
    EXPECT_EQ(topScreen(), HomeScreen::current());
    world.tap(mill);
    world.waitFor<ContraptionDialog>();
}
