#include "corvex/ui/widget/TextField.h"
#include "tests/support/MapWorld.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/dialog/sell/RemoveMapItemDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/hud/FloatingReward.h"
#include "zezuvuro/ui/screen/homeScreen/dialog/LandUnlockDialog.h"
#include "zezuvuro/ui/screen/homeScreen/dialog/NewLandDialog.h"
#include "zezuvuro/ui/screen/stashScreen/StashScreen.h"
#include "zezuvuro/ui/widget/ProductReward.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(HomeMapStory, aPlayerClearsBuysAndDecoratesTheLand)
{
    MapWorld world("level 8\ngive currency coins 3000\ngive storage plank 3");
    const auto coins = [&] { return world.player()->coins(); };
    const auto planks = [&] { return world.player()->getNumOfStorageItem("plank"); };

    // A stump goes while the game is closed, and leaves planks.
    const int planksBefore = planks();
    world.tapTile(world.tile(-20, 54));
    world.waitFor<UpgradeDialog>();
    world.tap("confirmButton");
    EXPECT_TRUE(world.shown<ProgressTimer>());
    world.tapTile(world.tile(-20, 54));
    world.waitFor<SpeedBuyDialog>();
    world.pressBack();
    world.restart(120);
    world.pass(1);
    world.tap("btnYes");
    world.lookAt(world.tile(-20, 54));
    world.tap(world.shown<ProductReward>());
    world.waitUntil([&] { return !world.grid()->getTile(-20, 54); });
    EXPECT_GT(planks(), planksBefore);

    // The quiet corner is bought, and its obstacles answer.
    const double coinsBeforeLand = coins();
    world.tapTile(world.tile(-20, 36));
    world.waitFor<LandUnlockDialog>();
    world.tap("confirmButton");
    world.picture("map_new_land");
    EXPECT_EQ(coins(), coinsBeforeLand - 1000);
    EXPECT_FALSE(world.grid()->getTile(-20, 36)) << "The sign is still there.";
    world.waitFor<NewLandDialog>();
    world.tap("confirmButton");
    world.tapTile(world.tile(-19, 34));
    world.waitFor<UpgradeDialog>();
    world.pressBack();

    // Two gifts are placed on it, and one is moved and flipped.
    for (const char* gift : {"gnome", "bench"}) {
        world.player()->award(make<AwardData>(RewardType("decoration"), gift, 1), {.source = "test"});
        world.pass(1.5);
        world.tap("moveHud/confirmButton");
    }
    world.holdTile(world.tile("bench"));
    world.dragTile(world.tile("bench"), -20, 36);
    world.tap("moveHud/flipButton");
    world.tap("moveHud/confirmButton");
    world.restart();
    EXPECT_EQ(world.tile(-20, 36)->key(), "bench");
    EXPECT_TRUE(world.tile("bench")->isFlipped());
    EXPECT_FALSE(world.grid()->getTile(-20, 54));

    // After a visit the gnome goes into storage and the bench is sold.
    world.visit();
    world.pressBack();
    world.waitUntil([&] { return world.grid()->showsCurrentFarm() && world.grid()->isComplete(); });
    world.pass(3);
    world.holdTile(world.tile("gnome"));
    world.tap("moveHud/storageButton");
    world.tap("btnYes");
    const double coinsBeforeSale = coins();
    world.holdTile(world.tile("bench"));
    world.tap("moveHud/sellButton");
    world.waitFor<RemoveMapItemDialog>();
    world.tap("removeMapItemDialog/sellButton");
    world.restart();
    EXPECT_EQ(coins(), coinsBeforeSale + 60);
    EXPECT_EQ(world.player()->decorationStorage().count("gnome"), 1);
    EXPECT_FALSE(world.grid()->getTileByKey("gnome") || world.grid()->getTileByKey("bench"));
}

TEST(HomeMapStory, bothNumbersOfASaleCanBeRead)
{
    MapWorld world("level 20\nplace ferris_wheel -16 55");
    world.holdTile(world.tile("ferris_wheel"));
    world.tap("moveHud/sellButton");
    world.hand().tap(world.pointOf("removeMapItemDialog/sellButton"));
    std::map<std::string, double> secondsAlone;
    for (int step = 0; step < 30; ++step) {
        world.pass(0.1);
        const std::vector<Ref<FloatingReward>> flying = world.allShown<FloatingReward>();
        if (flying.size() == 1)
            secondsAlone[flying[0]->requireLayoutItem<TextField>("body.messageText")->text()] += 0.1;
    }
    EXPECT_GT(secondsAlone["+500"], 0.8);
    EXPECT_GT(secondsAlone["+500,000"], 0.8);
    EXPECT_EQ(world.text("coins/currencyCount"), "500,020");
}

TEST(HomeMapStory, newLandIsCelebratedOnceNothingCoversTheMap)
{
    MapWorld world("level 9\ngive currency coins 2000\ngive storage plank 5");
    world.tapTile(world.tile(-20, 36));
    world.waitFor<LandUnlockDialog>();
    world.tap("confirmButton");
    EXPECT_FALSE(world.grid()->getTile(-20, 36)) << "The sign is still there.";
    world.open<StashScreen>();
    world.pass(3);
    EXPECT_FALSE(world.shown<NewLandDialog>());
    world.pressBack();
    world.waitFor<NewLandDialog>();
    world.pass(1);
    world.picture("new_land_finds");
    EXPECT_EQ(world.text("rewardsList").find('+'), std::string::npos) << "It only lies there, and that is an estimate.";
}
