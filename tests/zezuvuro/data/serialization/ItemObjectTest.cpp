#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(ItemObject, knowsWhereItsItemIsKept)
{
    SmallWorld world;
    world.player->addBudToStash("mint", 18);
    world.player->addItemToStorage("wood", 2, {.source = "test"});
    EXPECT_EQ(ItemObject::getOwnedQuantity("mint"), 18);
    EXPECT_EQ(ItemObject::getOwnedQuantity("wood"), 2);
    EXPECT_EQ(ItemObject::getOwnedQuantity("surprise"), 0);
    EXPECT_TRUE(make<ItemObject>("mint", 2)->hasRoomForItem());
    EXPECT_FALSE(make<ItemObject>("mint", 3)->hasRoomForItem());
    EXPECT_TRUE(make<ItemObject>("surprise", 99)->hasRoomForItem());
    EXPECT_FALSE(make<ItemObject>("unicorn")->hasRoomForItem());

    make<ItemObject>("wood", 2)->removeOwned("feed");
    EXPECT_EQ(ItemObject::getOwnedQuantity("wood"), 0);
}
