#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct SavedBuildings : PlayerBuildings {
    explicit SavedBuildings(PlayerInfo& player) : PlayerBuildings(player) {}
    ~SavedBuildings() { release(); }
    using PlayerBuildings::addMissingContraptions;
    using PlayerBuildings::restoreContraptions;
    using PlayerBuildings::save;
};

} // namespace

TEST(PlayerBuildings, eachKindIsThereAndTheRaccoonWorks)
{
    SmallWorld world;
    SavedBuildings buildings(*world.player);
    buildings.addMissingContraptions();
    buildings.addMissingContraptions();
    EXPECT_EQ(buildings.getAllContraptions("mill").size(), 1U);
    EXPECT_EQ(buildings.getContraption("mill")->level(), 0);
    EXPECT_EQ(buildings.getContraption("raccoon")->level(), 1);
    EXPECT_FALSE(buildings.addNewContraption("castle"));
    EXPECT_TRUE(buildings.getAllContraptions("castle").empty());
}

TEST(PlayerBuildings, aKindThatWasWithdrawnIsSavedBack)
{
    SmallWorld world;
    SavedBuildings buildings(*world.player), restored(*world.player);
    buildings.addNewContraption("mill")->upgrade();
    buildings.addNewContraption("mill");
    buildings.getContraption("mill")->setWorkerForProductSlot(SlotId{0}, make<WorkerInfo>("2", 40));
    Value saved = Value::record();
    buildings.save(saved);
    saved["contraptions"].set("castle", Value::list({Value::record({{"dataKey", "castle"}, {"level", 7}})}));
    saved["contraptions"].set("broken", 5);

    RestoreContext context;
    restored.restoreContraptions(saved, context);
    EXPECT_EQ(restored.getAllContraptions("mill").size(), 2U);
    EXPECT_EQ(restored.addNewContraption("mill")->id(), 2);
    EXPECT_GT(world.player->nextWorkerId(), 40) << "ids of workers in buildings are not given again";

    Value again = Value::record();
    restored.save(again);
    EXPECT_EQ(again["contraptions"]["castle"][0]["level"], Value(7));
    EXPECT_EQ(again["contraptions"].size(), 2U);
}
