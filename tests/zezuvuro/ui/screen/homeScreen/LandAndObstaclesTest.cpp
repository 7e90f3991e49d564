#include "base/Json.h"
#include "corvex/utils/IsometricUtils.h"
#include "tests/support/MapWorld.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/screen/homeScreen/dialog/LandUnlockDialog.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/land/landEdge.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/land/LockedLand.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/MapPlaces.h"
#include "zezuvuro/ui/widget/ProductReward.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(LandEdge, isOpenOnRoadsOnWaterAndTowardsLandForSale)
{
    MapWorld world; // It knows the map's roads and water.
    const std::vector<Rectangle> first = rectanglesOf(world.map()->unlockedBounds());
    std::vector<Rectangle> others;
    for (const Ref<LandSegmentData>& segment : world.map()->lockedLandSegments())
        std::ranges::copy(rectanglesOf(segment->coordinates), std::back_inserter(others));
    std::vector<Rectangle> all = first;
    std::ranges::copy(others, std::back_inserter(all));
    const auto isLit = [](const Ref<Mesh>& edge, Point cell) {
        edge->setTouchable(true);
        return edge->hitTest(IsometricUtils::isoToScreen(cell, 100, 50)) != nullptr;
    };
    const Ref<Mesh> ofFirst = drawLandEdge(first, others, 100, 50), ofAll = drawLandEdge(all, {}, 100, 50);
    const Point meadow{-38.5, 75.7}, road{-9.2, 59}, fence{-20, 38.3}, woods{-20, 24.3}, river{-45.7, 55.3};
    EXPECT_TRUE(isLit(ofFirst, meadow) && isLit(ofAll, meadow) && isLit(ofAll, woods));
    EXPECT_FALSE(isLit(ofFirst, road) || isLit(ofAll, road));
    EXPECT_FALSE(isLit(ofFirst, fence) || isLit(ofAll, fence));
    EXPECT_FALSE(isLit(ofAll, river));
}

TEST(LandSign, tellsWhatThePurchaseWaitsForOrOffersIt)
{
    MapWorld world("level 13\ngive currency coins 2000");
    world.tapTile(world.tile(-24, 68));
    EXPECT_TRUE(world.showsText("from level 16"));
    world.picture("map_locked_land");
    world.tapTile(world.tile(-8, 62));
    EXPECT_TRUE(world.showsText("the land next to it"));

    const Point onLockedLand = world.lookAt(world.tile(-5, 47)); // Its tree takes no touches.
    world.drag(onLockedLand, onLockedLand + Point{40, 0}, 0.5);
    EXPECT_FALSE(world.shown<LandUnlockDialog>());
    world.tapTile(world.tile(-5, 47));
    world.waitFor<LandUnlockDialog>();
    EXPECT_TRUE(world.showsText("Behind the Greenhouse") && world.showsText(" / 4,000") && world.showsText("0 / 4"));
    world.picture("land_dialog");

    const double coins = world.player()->coins();
    world.tap("landUnlockDialog/confirmButton");
    EXPECT_EQ(world.player()->coins(), coins);
    EXPECT_EQ(world.map()->unlockedLandSegments().size(), 1);
}

TEST(LandSign, theBorderFadesAlsoAfterTurningBackFromThePurchase)
{
    for (const char* coins : {"100", "1000"}) { // Too few, or materials are missing.
        MapWorld world(concat({"level 7\ngive currency coins ", coins}));
        const auto hasBorder = [&] {
            return std::ranges::any_of(world.allShown<LockedLand>(),
                [](const Ref<LockedLand>& land) { return land->outline()->visible() && land->outline()->alpha() > 0; });
        };
        world.tapTile(world.tile(-20, 36));
        EXPECT_TRUE(hasBorder());
        world.tap("landUnlockDialog/confirmButton");
        world.pressBack();
        world.pass(6);
        EXPECT_FALSE(hasBorder()) << coins;
    }
}

TEST(LandSign, offersMissingMaterials)
{
    MapWorld world("level 7\ngive currency coins 1000\ngive currency zizazuvi 100");
    const double zizazuvi = world.player()->zizazuvi();
    world.tapTile(world.tile(-20, 36));
    world.picture("land_dialog_materials");
    world.tap("landUnlockDialog/confirmButton");
    EXPECT_EQ(world.map()->unlockedLandSegments().size(), 1);
    world.tap("speedBuyButton");
    EXPECT_EQ(world.map()->unlockedLandSegments().size(), 2);
    EXPECT_LT(world.player()->zizazuvi(), zizazuvi);
    EXPECT_EQ(world.player()->getNumOfStorageItem("plank"), 0);
}

TEST(LandSign, pricesInOneCurrencyAreSummed)
{
    MapWorld world("level 5");
    const auto land = make<LandSegmentData>("9", parseJson(R"({"name": "segment2", "unlockCurrency1": "coins",
        "unlockCost1": 500, "unlockCurrency2": "zizazuvi", "unlockCost2": 0, "unlockCurrency3": "coins", "unlockCost3": 300})"));
    world.player()->addCurrency("coins", 600 - toInt32(world.player()->coins()), {.source = "test"});
    world.open<LandUnlockDialog>(land);
    EXPECT_EQ(world.text("currencyItems"), "600 / 800");
    world.tap("landUnlockDialog/confirmButton");
    EXPECT_EQ(world.player()->coins(), 600);
}

TEST(Obstacle, saysItsLevelAndHidesForTutorials)
{
    MapWorld world("level 2");
    const Ref<ZeIsometricTile> rock = world.tile(-24, 39);
    world.tapTile(rock);
    EXPECT_TRUE(world.showsText("clear this at level 5"));

    TutorialManager::instance()->setTutorialFlag(TUTORIAL_FLAG_HIDE_OBSTACLES, true);
    globalEvents()->dispatch(Events::TUTORIAL_COMPLETE);
    EXPECT_FALSE(rock->visible());
}

TEST(Obstacle, anInstantRemovalIsCountedOnce)
{
    MapWorld world("level 5\ngive currency coins 500\ngive currency zizazuvi 50");
    int removals = 0;
    globalEvents()->listen(Events::OBSTACLE_REMOVED, unowned([&] { ++removals; }));
    world.tapTile(world.tile(-24, 39));
    world.tap("instantUpgradeButton");
    world.tap("btnYes");
    EXPECT_TRUE(world.shown<ProductReward>());
    EXPECT_EQ(removals, 1);
}

TEST(Obstacle, aRemovalThatEndsDuringAVisitIsCountedOnceAndKeepsItsReward)
{
    MapWorld world("level 5");
    int removals = 0;
    globalEvents()->listen(Events::OBSTACLE_REMOVED, unowned([&] { ++removals; }));
    const auto rock = make<RemoveObstacleIdentifier>(-24, 39, "rock1");
    world.player()->upgradeInfo()->upgrade(*rock->nextLevelData(), rock);
    world.visit(); // The friend has the same rock.
    world.skip(300);
    world.pass(world.settleSeconds);
    EXPECT_EQ(removals, 1);
    EXPECT_FALSE(world.shown<ProductReward>());

    world.goHome();
    world.waitUntil([&] { return world.showsText("All Clear!"); });
    world.tap("btnYes");
    world.lookAt(world.tile(-24, 39));
    EXPECT_EQ(world.allShown<ProductReward>().size(), 1);
    world.picture("map_obstacle_reward");
    EXPECT_EQ(removals, 1);
}
