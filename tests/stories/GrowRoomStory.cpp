#include "tests/support/RoomWorld.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/growOp/GrowOpFloorInfo.h"
#include "zezuvuro/data/serialization/growOp/SpiderMiteInfo.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(GrowRoomStory, fromTheFirstSeedToTheRaccoonsErrand)
{
    RoomWorld world(R"(
        level 8
        give currency coins 500
        give raccoonContraption 31 1)");
    const auto mints = [] { return ItemObject::getOwnedQuantity("giggle_mint"); };
    world.lookAt(world.tile("growOp"));
    world.picture("room_story_0_greenhouse");
    world.enter();
    ASSERT_EQ(world.focus(), 2);
    world.picture("room_story_1_empty");

    // A mint is planted, watered when it is thirsty, and finished with guano.
    world.sow("Giggle Mint");
    ASSERT_EQ(world.plot()->plantId(), "giggle_mint");
    EXPECT_EQ(world.tool(), TOOL_GUANO);
    world.picture("room_story_2_seed");
    world.skip(8);
    world.pass(1);
    ASSERT_EQ(world.tool(), TOOL_WATER);
    EXPECT_TRUE(world.showsText("Ready"));
    world.picture("room_story_3_thirsty");
    world.useTool();
    EXPECT_EQ(world.plot()->currentYield(), 1);
    const int guano = world.player()->guano();
    world.useTool();
    EXPECT_EQ(world.player()->guano(), guano - 2);
    ASSERT_TRUE(world.plot()->canHarvestPlant());
    world.pass(2);
    world.picture("room_story_4_ripe");

    // Half of the harvest is in when the game ends. The rest waits, without a second summary.
    const int yield = world.plot()->finalYield();
    world.passSummary();
    world.grabTool();
    world.sweep([&] { return mints() >= 3; });
    world.hand().release();
    const int picked = mints();
    world.restart();
    world.enter();
    EXPECT_EQ(mints(), picked);
    ASSERT_EQ(world.tool(), TOOL_HARVEST);
    world.grabTool();
    world.sweep();
    world.hand().release();
    world.pass(4);
    EXPECT_EQ(mints(), yield);
    EXPECT_FALSE(world.plot()->hasPlant());

    // The arrow leads to the next pot, which is bought and gets a better light.
    world.tap("rightNotification");
    ASSERT_EQ(world.focus(), 3);
    world.picture("room_story_5_for_sale");
    world.tap(world.panel()->plotLock());
    world.tap("confirmButton");
    world.waitUntil([&] { return world.plot() != nullptr; });
    world.pass(1);
    world.tap({400, 270});
    world.tap("confirmButton");
    ASSERT_TRUE(world.player()->upgradeInfo()->hasCurrentUpgrade());
    world.picture("room_story_6_light_upgrade");
    world.tapPot();
    EXPECT_TRUE(world.isShown("speedBuyButton")) << "nothing is planted under a light that is being replaced";
    world.pressBack();
    world.skip(30);
    world.pass(2);
    world.tap("btnYes");
    EXPECT_EQ(world.plot()->growLightLevel(), 2);

    // A mite sits down on the wheat.
    world.sow("Wheatever");
    world.goTo(3);
    world.player()->homeSpiderMites()->nextIntervalTime->fastForward();
    world.waitUntil([&] { return world.tool() == TOOL_SPIDER_MITE; });
    world.restart();
    world.enter();
    world.goTo(3);
    ASSERT_EQ(world.tool(), TOOL_SPIDER_MITE);
    world.picture("room_story_7_mite");
    world.useTool();
    EXPECT_FALSE(world.plot()->spiderMiteSpawned);
    EXPECT_EQ(world.player()->homeSpiderMites()->rewards.entries().size(), 1u);

    // The raccoon takes five mints, and comes back with material.
    world.goTo(1);
    world.picture("room_story_8_generator");
    world.goTo(0);
    world.picture("room_story_9_raccoon");
    world.tap("tapArea");
    world.picture("room_story_10_errand");
    world.tap("startButton");
    EXPECT_EQ(mints(), yield - 5);
    world.restart(60);
    world.enter();
    world.goTo(0);
    EXPECT_TRUE(world.showsText("Back in"));
    world.picture("room_story_11_away");
    const int materials = world.player()->getNumItemsInStorage();
    world.skip(240);
    world.pass(1);
    world.tap("tapArea");
    EXPECT_EQ(world.player()->getNumItemsInStorage(), materials + 3);
    world.tap("tapArea");
    EXPECT_TRUE(world.showsText("Awake in"));
    world.picture("room_story_12_asleep");

    world.pressBack();
    world.waitUntil([&] { return !world.room(); });
}
