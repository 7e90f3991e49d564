#include "zezuvuro/data/serialization/rewards/RewardRoute.h"

#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

/// "giftBox overflows flies", with only the words that hold.
std::string describe(const RewardRoute& route)
{
    std::string words =
        concat({route.toGiftBox ? " giftBox" : "", route.overflows ? " overflows" : "", route.flies ? " flies" : ""});
    return words.erase(0, 1);
}

} // namespace

TEST(RewardRouteTest, EachRoadHasItsOwnRules)
{
    using enum RewardRoad;
    constexpr int tooMany = 100000;
    const struct {
        RewardRoad road;
        const char* type;
        int quantity;
        const char* expected;
        const char* source = "";
        int listSize = 1;
    } cases[] = {
        {chest, "decoration", 1, "giftBox"},
        {chest, "gizmo", 1, ""},
        {chest, "stash", tooMany, "giftBox overflows"},
        {levelUp, "decoration", 1, "giftBox flies"},
        {levelUp, "currency", 1, "flies"},
        {dailySplash, "slacker", 1, "giftBox flies"},
        {dailySplash, "gizmo", 1, ""},
        {boxOpening, "gizmo", 1, "giftBox flies"},
        {boxOpening, "storage", 1, "flies"},
        {boxOpening, "storage", tooMany, "giftBox overflows flies"},
        {singleAward, "storage", tooMany, "flies"},
        {singleAward, "mysteryBox", 1, "giftBox flies"},
        {singleAward, "gachaChest", 1, ""},
        {spiderMite, "storage", tooMany, "overflows flies"},
        {rewardList, "stash", 1, "flies"},
        {rewardList, "stash", 1, "", "purchase", 2},
        {rewardList, "currency", 1, "flies", "purchase", 2},
        {rewardList, "stash", tooMany, "giftBox flies", "credit"},
        {rewardList, "gachaChest", 1, ""},
        {rewardList, "gachaChest", 2, "giftBox flies"},
        {rewardList, "gachaChest", 1, "giftBox flies", "purchase", 2},
        {rewardList, "potUpgrade", 1, ""},
        {rewardList, "potUpgrade", 1, "giftBox flies", "global"},
        {rewardList, "vehicle", 1, "flies", "purchase", 2},
    };
    SmallWorld world;
    for (const auto& each : cases) {
        const AwardData award(each.type, "item", each.quantity);
        EXPECT_EQ(describe(routeReward(award, each.road, each.source, each.listSize)), each.expected)
            << "road " << static_cast<int>(each.road) << ": " << each.quantity << " " << each.type << " "
            << each.source;
    }
}
