#include "zezuvuro/data/static/GizmoData.h"
#include "tests/zezuvuro/data/static/DefinitionsFixture.h"

#include "zezuvuro/data/static/TweakableData.h"

#include <algorithm>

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

TEST_F(DefinitionsTest, theCardCollectionStartsWithWhatThePlayerHas)
{
    auto gizmo = [&](const char* key, int rarity, int unlockLevel, const char* output) {
        add<GizmoData>(key,
            concat({R"({"rarity": )", rarity, R"(, "unlockLevel": )", unlockLevel,
                R"(, "levels": [{"collectDelay": 60, "output": {"item": ")", output, R"(", "quantity": 5}}]})"}));
    };
    gizmo("far", 0, 9, "coins");
    gizmo("near", 0, 3, "coins");
    gizmo("coins", 1, 1, "coins");
    gizmo("guano", 0, 1, "guano");
    gizmo("owned", 4, 1, "coins");
    add<TweakableData>("collectionCardsOutputPriority", R"(["guano", "coins"])");
    player->gizmoOutputs["owned"] = "xp";

    auto sorted = [](auto order) {
        auto all = allDefinitions<GizmoData>();
        std::ranges::stable_sort(all, order);
        std::string keys;
        for (const Ref<GizmoData>& data : all)
            keys += data->key() + " ";
        return keys;
    };
    EXPECT_EQ(sorted(&GizmoData::gizmoSort), "owned guano coins near far ");
    EXPECT_EQ(sorted(&GizmoData::rarityGizmoSort), "guano near far coins owned ");
    EXPECT_EQ(sorted(&GizmoData::outputGizmoSort), "owned guano coins near far ")
        << "An output that is not listed comes first.";
}

TEST_F(DefinitionsTest, aCardLevelTellsWhatTheNextOneChanges)
{
    Ref<GizmoData> printer = add<GizmoData>("printer", R"({"levels": [
        {"collectDelay": 3600, "inputs": {"coins": 1500}, "output": {"item": "coins", "quantity": 5}},
        {"collectDelay": 3600, "output": {"item": "coins", "quantity": 6}}]})");
    add<GizmoRarityData>("0", R"({"steps": [{"cards": 1}, {"cards": 2}]})");
    Ref<GizmoLevelData> first = printer->getLevelData(1);
    std::string lines;
    for (const LevelDataStatChange& change : first->getUpgradeStatChangeList(printer->getLevelData(2)))
        lines += concat({change.title, ": ", change.valueCurrent, " > ", change.valueNext, "\n"});
    EXPECT_EQ(lines, "CARD_UPGRADE_STAT_RUN_ITEM: 1,500 > CARD_UPGRADE_REMOVED_STAT\nCOINS: 5 > 6\n");
    EXPECT_TRUE(first->getUpgradeStatChangeList(first).empty());
    EXPECT_TRUE(first->getUpgradeStatChangeList(nullptr).empty());
}
