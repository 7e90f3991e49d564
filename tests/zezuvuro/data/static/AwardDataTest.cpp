#include "tests/zezuvuro/data/static/DefinitionsFixture.h"
#include "zezuvuro/data/static/InputResourceData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/MysterySeedData.h"

using namespace zezuvuro;

using AwardDataTest = DefinitionsTest;

TEST_F(AwardDataTest, takesItsTypeFromTheItem)
{
    add<ItemData>("wood", R"({"type": "storage"})");
    add<ItemData>("bread", R"({"type": "stash"})");
    for (auto [item, type] : std::map<std::string, std::string>{{"coins", "currency"}, {"xp", "experience"},
             {"card", "card"}, {"wood", "storage"}, {"bread", "stash"}, {"unicorn", ""}})
        EXPECT_EQ(make<AwardData>(item, 1)->type(), type) << item;
    EXPECT_TRUE(make<AwardData>(RewardType("worker"), "bread", 1)->type() == "worker");
}

TEST_F(AwardDataTest, missingThingsAreBoughtForWholeZizazuvi)
{
    add<ItemData>("wood", R"({"type": "storage", "potbuckPurchaseValue": 2})");
    add<MysterySeedSettingsData>("settings", R"({"costs": [1, 9, 4]})");
    struct Case {
        InputResourceData cost;
        int zizazuvi;
    };
    for (const Case& test : {Case{{"", "coins", 101}, 2}, Case{{"", "coins", 0}, 0}, Case{{"", "zizazuvi", 1.5}, 2},
             Case{{"", "mysterySeed", 2}, 18}, Case{{"", "guano", 2}, 6}, Case{{"", "wood", 3}, 6},
             Case{{"", "unicorn", 3}, 0}})
        EXPECT_EQ(test.cost.speedBuyPotbuckCost(), test.zizazuvi) << test.cost.item;
}
