#include "tests/support/MapWorld.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(UpgradeStory, aFullFarmMakesRoom)
{
    MapWorld world(R"(
        level 9
        give currency zizazuvi 40
        give stash giggle_mint 14
        give stash bossy_basil 12
        give stash bragflower 9
        give stash bread 5
        give stash milk 4
        give stash butter 3
        give stash mint_croissant 2
        give stash flour 1
        place gnome -14 55
        give storage plank 6
        give storage nail 1)");
    const auto zizazuvi = [&] { return world.player()->zizazuvi(); };
    ASSERT_EQ(zizazuvi(), 50);
    const int gnomes = world.map()->getTileCountByKey("gnome");

    // The stash is full. Two loaves go on the compost heap, and all of the basil.
    world.pass(1); // The HUD slides in.
    world.tap("stashButton/stashIcon");
    EXPECT_EQ(world.text("progressContainer/amount"), "50/50");
    world.picture("story_1_full_stash");
    world.tap("bread/trashButton");
    world.tap("plus");
    world.picture("story_2_trash");
    world.tap("btnYes");
    EXPECT_EQ(world.text("bread/itemQuantity"), "*3");
    world.tap("bossy_basil/trashButton");
    world.tap("maximum");
    world.tap("btnYes");
    EXPECT_FALSE(world.isShown("bossy_basil"));
    EXPECT_EQ(world.text("progressContainer/amount"), "36/50");

    // The next level costs 50 coins, and the player has 20. The store has more.
    world.tap("upgradeButton");
    world.tap("confirmButton");
    world.tap("btnYes");
    world.tap("coins_bucket/premiumButton");
    world.tap("btnYes");
    world.tap("closeButton");
    EXPECT_EQ(zizazuvi(), 40);
    world.tap("upgradeButton");
    world.tap("confirmButton");
    EXPECT_EQ(world.player()->coins(), 570);
    world.picture("story_3_making_room");

    world.tap("speedUpButton");
    world.picture("story_4_speed_up");
    world.tap("speedBuyButton");
    EXPECT_EQ(world.text("progressContainer/amount"), "36/75");
    world.tap("closeButton"); // The news of it waits for the map.
    EXPECT_TRUE(world.showsText("Stash, Level 2: ready"));
    world.tap("btnYes");

    // The attic takes 4 planks, 4 nails and 600 coins.
    world.open<StorageScreen>();
    world.tap("decorationsTabButton");
    world.tap("upgradeButton");
    world.picture("story_5_upgrade");
    world.tap("confirmButton");
    EXPECT_EQ(world.text("itemContainer"), "*3");
    world.picture("story_6_missing");
    world.tap("speedBuyButton");
    EXPECT_EQ(zizazuvi(), 39 - 3 * 2 - 1);
    world.tap("materialsTabButton");
    EXPECT_EQ(world.text("scroller"), "Plank *2");

    // Vodi goes on while the game is closed.
    world.restart(300);
    world.pass(1);
    EXPECT_TRUE(world.showsText("Attic, Level 2: ready"));
    world.tap("btnYes");
    EXPECT_EQ(world.player()->getDecorationStorageCapacity(), 20);
    EXPECT_EQ(zizazuvi(), 32);

    // The gnome goes into the new attic, and comes out again at the second try.
    world.pass(4); // The map shows the finished building first.
    world.holdTile(world.tile(-14, 55));
    world.tap("moveHud/storageButton");
    world.tap("btnYes");
    for (const char* answer : {"moveHud/cancelButton", "moveHud/confirmButton"}) {
        world.open<StorageScreen>();
        world.tap("decorationsTabButton");
        EXPECT_EQ(world.text("progressContainer/amount"), "1/20");
        world.tap("gnome/placeButton");
        world.pass(1);
        world.tap(answer);
    }
    EXPECT_EQ(world.player()->getNumDecorationsInStorage(), 0);
    EXPECT_EQ(world.map()->getTileCountByKey("gnome"), gnomes);
}

TEST(UpgradeStory, aBuildingThatWorksMeanwhileShowsBothTimes)
{
    for (const char* building : {"mill", "pasture"}) {
        MapWorld world(
            concat({"level 12\nbuild mill\nbuild pasture\ngive currency coins 50000\ngive stash wheatever 20\n"
                    "give storage plank 9\ngive storage nail 9\ngive storage duct_tape 9\nstart ",
                building, " 0"}));
        world.pass(4);
        UpgradeDialog::showDialog(building); // As the workshop's list does.
        world.waitFor<UpgradeDialog>();
        world.tap("confirmButton");
        world.lookAt(world.tile(building));
        world.pass(1);
        const auto timers = world.allShown<ProgressTimer>();
        ASSERT_EQ(timers.size(), 2u) << building;
        EXPECT_FALSE(timers[0]->getBounds(world.stage()).intersects(timers[1]->getBounds(world.stage()))) << building;
    }
}

TEST(UpgradeStory, theBarnsTimerIsReadBesideTheGoodsOfTheMill)
{
    MapWorld world("level 12\nbuild mill\ngive currency coins 50000\ngive stash wheatever 20\nstart mill 0\nwait 1h");
    world.pass(1);
    UpgradeDialog::showDialog("storage");
    world.waitFor<UpgradeDialog>();
    world.tap("confirmButton");
    world.lookAt(world.tile("storage"));
    world.pass(1);
    world.picture("story_barn_and_mill");
    const Rectangle timer = world.shown<ProgressTimer>()->getBounds(world.stage());
    EXPECT_FALSE(timer.intersects(world.find("productReward/bubble")->getBounds(world.stage())));
}
