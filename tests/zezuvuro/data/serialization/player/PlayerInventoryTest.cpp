#include "tests/support/SmallWorld.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

namespace {

struct PlayerInventoryTest : testing::Test {
    SmallWorld world;
    PlayerInfo& player = *world.player;
};

struct SavedInventory : PlayerInventory {
    explicit SavedInventory(PlayerInfo& player) : PlayerInventory(player) {}
    using PlayerInventory::restore;
    using PlayerInventory::save;
};

} // namespace

TEST_F(PlayerInventoryTest, takesWhatIsThereAndTellsWhatWasAskedFor)
{
    player.addBudToStash("mint", 5);
    player.removeItemFromStash("mint", 8);
    EXPECT_EQ(player.getNumOfStashItem("mint"), 0);
    EXPECT_TRUE(player.stash().has("mint"));
    EXPECT_EQ(world.updates.back()->stashChangedAmount, -8);

    world.forget();
    player.removeItemFromStash("lotus", 1);
    EXPECT_TRUE(world.updates.empty());
}

TEST_F(PlayerInventoryTest, hasRoomUpToTheLevelsCapacity)
{
    player.addBudToStash("mint", 17);
    EXPECT_TRUE(player.hasRoomInStash(3));
    EXPECT_FALSE(player.hasRoomInStash(4));
    player.setStashLevel(2);
    EXPECT_TRUE(player.hasRoomInStash(13));
}

TEST_F(PlayerInventoryTest, aStoreWithoutAKnownLevelCanBeUsed)
{
    player.setStashLevel(2);
    const int highestCapacity = player.getStashCapacity();
    player.setStashLevel(99);
    EXPECT_EQ(player.getStashCapacity(), highestCapacity) << "The levels above were withdrawn.";

    Value damaged = player.serialize();
    for (const char* key : {"stashLevel", "storageLevel", "decorationStorageLevel", "workerStorageLevel"})
        damaged.remove(key);
    world.load(damaged);
    EXPECT_EQ(world.player->stashLevel(), 1);
    EXPECT_TRUE(world.player->hasRoomInStorage());
    EXPECT_TRUE(world.player->hasRoomInWorkerStorage());
}

TEST_F(PlayerInventoryTest, linesForTheSameItemAddUp)
{
    player.addBudToStash("mint", 3);
    std::vector<InputResourceData> costs{{"", "mint", 3}, {"", "wood", 1}, {"", "mint", 2}};
    EXPECT_FALSE(player.hasInputResources(costs));

    for (const InputResourceData& missing : player.getMissingInputResources(costs))
        player.giveMissingInputResource(
            {missing.type(), missing.item, missing.quantity + player.getNumOfStashItem(missing.item)});
    EXPECT_TRUE(player.hasInputResources(costs));
    player.removeInputResources(costs);
    EXPECT_EQ(player.getNumItemsInStash() + player.getNumItemsInStorage(), 0);
}

TEST_F(PlayerInventoryTest, guanoIsMissingOnlyWhereItIsAskedForAsSuch)
{
    player.addCurrency("guano", 4, {});
    EXPECT_EQ(player.getMissingInputResourceQuantity({"currency", "guano", 10}), 0);
    EXPECT_EQ(player.getMissingInputResourceQuantity({"guano", "guano", 10}), 6);
    EXPECT_FALSE(player.hasInputResource({"currency", "guano", 10}));
    EXPECT_FALSE(player.hasInputResource({"card", "sprinkler", 1}));
}

TEST_F(PlayerInventoryTest, isSavedWithEmptyProductsAndWithoutEmptyMaterials)
{
    SavedInventory inventory(player), loaded(player);
    for (const char* item : {"mint", "lotus"})
        inventory.addBudToStash(item, 2);
    inventory.addItemToStorage("wood", 2, {});
    inventory.removeItemFromStash("mint", 2);
    inventory.removeItemFromStorage("wood", 2, {});
    Value saved = Value::record();
    inventory.save(saved);
    EXPECT_EQ(saved["stash"].size(), 2U);
    EXPECT_EQ(saved["storage"].size(), 0U);

    loaded.restore(saved, {});
    EXPECT_EQ(loaded.getNumOfStashItem("lotus"), 2);
    EXPECT_EQ(loaded.getStashCapacity(), 20);
}
