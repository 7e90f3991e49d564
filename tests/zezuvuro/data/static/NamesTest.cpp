#include "tests/zezuvuro/data/static/DefinitionsFixture.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/GameDefinitions.h"
#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/data/static/WorkerData.h"

using namespace zezuvuro;

using NamesTest = DefinitionsTest;

TEST_F(NamesTest, rewardsAreCalledByAmountAndKind)
{
    GameDefinitions::addSettings(parseJson(R"({"staticData": {
            "Item": {"bread": {"type": "stash", "icon": "breadIcon"}},
            "Gizmo": {"lamp": {"rarity": 2, "levels": [{"collectDelay": 60, "output": {"item": "coins", "quantity": 1}}]}}},
        "localization": {"localization": {"dictionary": {"bread": "Bread", "bread_PLURAL": "Breads",
            "COIN": "Coin", "COINS": "Coins", "mystery_seed": "Seed", "mystery_seed_PLURAL": "Seeds",
            "GIZMO_lamp_NAME": "Lamp", "CARD_NAME": "{name} Card", "CARD_NAME_PLURAL": "{name} Cards",
            "CATEGORY_CARD": "{rarity} Card", "RARITY_2": "Rare"}}}})"));

    struct Case {
        std::string type;
        std::string item;
        int quantity;
        std::string name;
        std::string noun;
        std::string icon;
    };
    for (const Case& test : {Case{"stash", "bread", 1, "Bread", "Bread", "breadIcon"},
             Case{"stash", "bread", 3, "3 Breads", "Breads", "breadIcon"},
             Case{"currency", "coins", 1, "Coins", "Coin", "RewardCoins"},
             Case{"currency", "coins", 1500, "1,500 Coins", "Coins", "RewardCoins"},
             Case{"mysterySeed", "mysterySeed", 2, "2 Seeds", "Seeds", "mystery_seed"},
             Case{"card", "lamp", 2, "2 Lamp Cards", "Lamp Cards", "lamp"}, Case{"stash", "unicorn", 2, "", "", ""}}) {
        EXPECT_EQ(AwardableData::getNameForAward(test.type, test.item, test.quantity), test.name);
        EXPECT_EQ(AwardableData::getNounForAward(test.type, test.item, test.quantity), test.noun);
        EXPECT_EQ(make<AwardData>(RewardType(test.type), test.item, test.quantity)->simpleName(), test.noun);
        EXPECT_EQ(AwardableData::getIconForReward(test.type, test.item), test.icon);
    }
    EXPECT_EQ(make<AwardData>(RewardType("card"), "lamp", 1)->category(), "Rare Card");
}

TEST_F(NamesTest, upgradesNameTheirBuildingAndLevel)
{
    GameDefinitions::addSettings(parseJson(R"({"localization": {"localization": {"dictionary": {
        "GENERIC_BUILDING_UNLOCK_NAME": "{building}, Level {level}", "UPGRADE_TYPE_MILL": "Mill",
        "UPGRADE_TYPE_BUSSTOP": "Bus Stop"}}}})"));
    EXPECT_EQ(add<UpgradeData>("mill2", R"({"type": "mill", "level": 2})")->translatedUnlockName(), "Mill, Level 2");
    EXPECT_EQ(add<UpgradeData>("busStop1", R"({"type": "busStop", "level": 1})")->translatedUnlockName(), "Bus Stop");
}

TEST_F(NamesTest, lettersArePutTogetherFromWords)
{
    GameDefinitions::addSettings(parseJson(R"({"localization": {"localization": {"dictionary": {
        "LETTER_TEMPLATES": ["Dear {WHO}, I leave {UNKNOWN}."], "LETTERWORD_WHO_LIST": ["boss"]}}}})"));
    EXPECT_EQ(WorkerData::constructLetter(), "Dear boss, I leave {UNKNOWN}.");
}
