#include "backend/Chests.h"
#include "base/Convert.h"
#include "base/Error.h"
#include "base/Json.h"

#include <gmock/gmock.h>

#include <set>

TEST(Chests, eachSlotGivesOneOfItsPrizes)
{
    backend::Chests chests(base::parseJson(R"({"trunk": [
        [{"type": "currency", "item": "coins", "minQuantity": 5, "maxQuantity": 7}],
        [{"type": "card", "item": "press", "minQuantity": 1, "maxQuantity": 1, "weight": 3},
            {"type": "card", "item": "mill", "minQuantity": 1, "maxQuantity": 1},
            {"type": "card", "item": "never", "minQuantity": 1, "maxQuantity": 1, "weight": 0}]]})"));
    std::set<double> quantities;
    std::map<std::string, int> cards;
    for (int i = 0; i < 1000; ++i) {
        const base::Value rewards = chests.open("trunk");
        ASSERT_EQ(rewards.size(), 2U);
        quantities.insert(rewards[0]["quantity"].number());
        ++cards[base::toText(rewards[1]["item"])];
    }
    EXPECT_THAT(quantities, testing::ElementsAre(5, 6, 7));
    EXPECT_EQ(cards.size(), 2U);
    EXPECT_GT(cards["press"], 2 * cards["mill"]);
    EXPECT_THROW(chests.open("golden"), base::Error);
    EXPECT_EQ(toJson(chests.summary("trunk")["slots"][0][0][0]["item"]), "\"coins\"");
}
