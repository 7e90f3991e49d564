#include "tests/support/MapWorld.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/screen/homeScreen/dialog/LandUnlockDialog.h"
#include "zezuvuro/ui/widget/ProductReward.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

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
    const Ref<ZeIsometricTile> rock = world.tile(-22, 43);
    world.tapTile(rock);
    EXPECT_TRUE(world.showsText("clear this at level 5"));

    TutorialManager::instance()->setTutorialFlag(TUTORIAL_FLAG_HIDE_OBSTACLES, true);
    globalEvents()->dispatch(Events::TUTORIAL_COMPLETE);
    EXPECT_FALSE(rock->visible());
}

TEST(Obstacle, aRemovalThatEndsDuringAVisitIsCountedOnceAndKeepsItsReward)
{
    MapWorld world("level 5");
    world.log.allow("_COMPLETE_DIALOG_"); // The notices have no texts yet.
    int removals = 0;
    globalEvents()->listen(Events::OBSTACLE_REMOVED, unowned([&] { ++removals; }));
    const auto rock = make<RemoveObstacleIdentifier>(-22, 43, "rock1");
    world.player()->upgradeInfo()->upgrade(*rock->nextLevelData(), rock);
    world.visit(); // The friend has the same rock.
    world.skip(300);
    world.pass(world.settleSeconds);
    world.tap("btnYes");
    EXPECT_EQ(removals, 1);
    EXPECT_FALSE(world.shown<ProductReward>());

    world.goHome();
    world.lookAt(world.tile(-22, 43));
    EXPECT_EQ(world.allShown<ProductReward>().size(), 1);
    world.picture("map_obstacle_reward");
    EXPECT_EQ(removals, 1);
}
