#include "tests/support/SmallWorld.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct PlayerRewardsTest : testing::Test {
    void award(std::string type, std::string item, int quantity, std::string_view source = "job",
        PlayerRewards::Granted callback = {}, bool sendToGiftBox = false)
    {
        player.award(make<AwardData>(type, item, quantity), {.source = source, .subSource = "test"},
            {.onGranted = callback, .sendToGiftBox = sendToGiftBox});
    }
    void awardToGiftBox(std::string type, std::string item, int quantity, std::string_view source = "job")
    {
        award(type, item, quantity, source, {}, true);
    }
    /// "3 wood" for each gift.
    std::vector<std::string> gifts()
    {
        std::vector<std::string> all;
        for (const Ref<GiftItemInfo>& gift : player.giftItems())
            all.push_back(concat({gift->quantity(), " ", gift->item()}));
        return all;
    }

    SmallWorld world;
    PlayerInfo& player = *world.player;
};

struct SavedRewards : PlayerRewards {
    explicit SavedRewards(PlayerInfo& player) : PlayerRewards(player) {}
    using PlayerRewards::restore;
    using PlayerRewards::save;
};

} // namespace

TEST_F(PlayerRewardsTest, arrivesByItsType)
{
    world.count(Events::RECEIVED_REWARD);
    int granted = 0;
    for (const auto& [type, item] : std::vector<std::pair<std::string, std::string>>{{"currency", "coins"},
             {"", "zizazuvi"}, {"guano", "guano"}, {"mysterySeed", ""}, {"experience", "xp"}, {"stash", "mint"},
             {"", "wood"}, {"card", "sprinkler"}, {"SpeedUp", "water"}})
        award(type, item, 3, "job", unowned([&](bool isGranted) { granted += isGranted; }));

    EXPECT_EQ(player.coins(), 3);
    EXPECT_EQ(player.zizazuvi(), 3);
    EXPECT_EQ(player.guano(), 3);
    EXPECT_EQ(player.mysterySeedCount(), 3);
    EXPECT_EQ(player.experience(), 3);
    EXPECT_EQ(player.getNumOfStashItem("mint"), 3);
    EXPECT_EQ(player.getNumOfStorageItem("wood"), 3);
    EXPECT_TRUE(player.hasCards("sprinkler", 3));
    EXPECT_EQ(granted, 9);
    EXPECT_EQ(world.count(Events::RECEIVED_REWARD), 9);
    EXPECT_EQ(world.sent("award").size(), 9U);
}

TEST_F(PlayerRewardsTest, whatSpiderMitesAndQuestsGiveIsNotReportedTwice)
{
    world.count(Events::RECEIVED_REWARD);
    award("currency", "coins", 3, "questReward");
    award("currency", "coins", 3, PlayerInfo::SOURCE_SPIDER_MITE_REWARD);
    EXPECT_THAT(world.sent("award"), IsEmpty());
    EXPECT_EQ(world.count(Events::RECEIVED_REWARD), 2);
}

TEST_F(PlayerRewardsTest, whatOnlyNewerGamesKnowWaitsInTheGiftBox)
{
    award("unicorn", "pink", 1, "job", unowned([](bool) { ADD_FAILURE(); }));
    award("", "new_fruit", 4);
    world.pass(31 * 86400);
    player.removeExpiredGifts();
    EXPECT_THAT(gifts(), ElementsAre("1 pink", "4 new_fruit"));

    world.define(R"({"Item": {"new_fruit": {"type": "stash"}}})");
    world.restart();
    world.player->removeExpiredGifts();
    ASSERT_EQ(world.player->giftItems().size(), 2);
    EXPECT_EQ(world.player->giftItems()[1]->type().word(), "stash");
}

TEST_F(PlayerRewardsTest, whatTakesAPlaceOfItsOwnComesOneByOneIntoTheGiftBox)
{
    awardToGiftBox("gizmo", "sprinkler", 3);
    awardToGiftBox("currency", "coins", 500);
    EXPECT_THAT(gifts(), ElementsAre("1 sprinkler", "1 sprinkler", "1 sprinkler", "500 coins"));
    EXPECT_EQ(player.coins(), 0);
    EXPECT_TRUE(player.giftAlert());

    const double now = CoreEngine::currentTime().millis;
    for (int i = 0; i < 4; ++i)
        EXPECT_EQ(player.giftItems()[static_cast<std::size_t>(i)]->created(), now + i);
    EXPECT_EQ(world.sent("giftbox").size(), 4U);
}

TEST_F(PlayerRewardsTest, noTwoGiftsHaveTheSameSignature)
{
    awardToGiftBox("currency", "coins", 1);
    awardToGiftBox("currency", "coins", 2);
    player.removeGiftItem(player.giftItems().front());
    awardToGiftBox("currency", "coins", 2);
    EXPECT_NE(player.giftItems()[0]->hash(), player.giftItems()[1]->hash());
}

TEST_F(PlayerRewardsTest, giftsExpireUnlessTheyWereBought)
{
    awardToGiftBox("currency", "coins", 1);
    for (const char* source : {"purchase", "storeScreen", "limitedTimeSale", "gachaChest", "mysteryBox"})
        awardToGiftBox("currency", "coins", 2, source);
    world.forget();
    player.removeExpiredGifts();
    EXPECT_EQ(gifts().size(), 6U);
    ASSERT_EQ(world.updates.size(), 1U);
    EXPECT_FALSE(world.updates[0]->giftBoxRefreshRequired);

    world.pass(30 * 86400);
    player.removeExpiredGifts();
    EXPECT_THAT(gifts(), ElementsAre("2 coins", "2 coins", "2 coins", "2 coins", "2 coins"));
    EXPECT_TRUE(world.updates.back()->giftBoxRefreshRequired);
    EXPECT_EQ(world.sent("giftbox").at(0)["currencyOut"][0]["status"], Value("expired"));
}

TEST_F(PlayerRewardsTest, whatWasPaidForInAnOlderGameStaysToo)
{
    const double expiry = CoreEngine::currentTime().millis + 1000;
    Value saved = Value::list();
    for (const char* source : {"purchase", "credit"}) {
        const auto gift = make<GiftItemInfo>(); // Everything expired then.
        gift->setupGiftItem("currency", "coins", 2, source, 1, expiry);
        saved.push(gift->serialize());
    }
    SavedRewards loaded(player);
    loaded.restore(Value::record({{"giftItems", saved}}), {});
    world.pass(2);
    loaded.removeExpiredGifts();
    ASSERT_EQ(loaded.giftItems().size(), 1U);
    EXPECT_EQ(loaded.giftItems()[0]->source(), "purchase");
    EXPECT_TRUE(loaded.giftItems()[0]->verifyGift());
}

TEST_F(PlayerRewardsTest, savedGiftsAreOnlyTakenOnceAndAsTheyWereSigned)
{
    SavedRewards rewards(player);
    rewards.addGiftItem("storage", "wood", 3, {.source = "purchase"});
    rewards.addGiftItem("storage", "nail", 3, {.source = "purchase"});
    Value saved = Value::record();
    rewards.save(saved);
    saved["giftItems"].push(saved["giftItems"][0].copy());
    saved["giftItems"][1].set("quantity", 30);

    SavedRewards loaded(player);
    loaded.restore(saved, {});
    ASSERT_EQ(loaded.giftItems().size(), 1U);
    EXPECT_EQ(loaded.giftItems()[0]->item(), "wood");
    EXPECT_TRUE(loaded.giftAlert());
    ASSERT_EQ(world.sent("falseEarnings").size(), 2U);
    EXPECT_EQ(world.sent("falseEarnings")[0]["type"], Value("giftBox_storage_nail"));
    EXPECT_EQ(world.sent("falseEarnings")[0]["amount"], Value(30));
}
