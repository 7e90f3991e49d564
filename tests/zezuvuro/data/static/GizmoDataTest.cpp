#include "zezuvuro/data/static/GizmoData.h"
#include "tests/zezuvuro/data/static/DefinitionsFixture.h"

using namespace zezuvuro;

TEST_F(DefinitionsTest, gizmosRiseWithCardsAndThenMoney)
{
    Ref<GizmoData> gizmo =
        add<GizmoData>("brochizmo", R"({"rarity": 1, "unlockLevel": 2, "art": "brochizmo", "levels": [
        {"collectDelay": 60, "output": {"item": "coins", "quantity": 5}, "inputs": {"guano": 1}},
        {"collectDelay": 50, "output": {"item": "coins", "quantity": 6}},
        {"collectDelay": 40, "output": {"item": "coins", "quantity": 7}}]})");
    add<GizmoRarityData>("1", R"({"steps": [{"cards": 1}, {"cards": 3, "coins": 40, "zizazuvi": 2}]})");

    EXPECT_EQ(gizmo->getPuppetName(), "gizmos");
    EXPECT_EQ(gizmo->getMaxLevel(), 2);
    EXPECT_EQ(gizmo->getLevelData(0), gizmo->getLevelData(1));
    EXPECT_EQ(gizmo->getLevelData(1)->inputs.front().source, "feed");
    EXPECT_FALSE(gizmo->getLevelData(4));

    player->cards["brochizmo"] = 3;
    EXPECT_FALSE(gizmo->canUnlock()) << "The player's level comes first.";
    player->playerLevel = 2;
    EXPECT_TRUE(gizmo->canUnlock());
    EXPECT_TRUE(gizmo->canUpgrade(1));
    EXPECT_FALSE(gizmo->canUpgrade(2)) << "There is no such step.";

    EXPECT_TRUE(gizmo->hasCurrencyToUnlock());
    EXPECT_FALSE(gizmo->hasCurrencyToUpgrade(1));
    player->owned["coins"] = 40;
    EXPECT_TRUE(gizmo->hasCurrencyToUpgrade(1)) << "A step with two prices takes the coins.";
}
