#include "tests/support/SmallWorld.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

namespace {

struct PlayerWalletTest : testing::Test {
    SmallWorld world;
    PlayerInfo& player = *world.player;
};

std::string failureOf(const std::function<void()>& call)
{
    try {
        call();
    } catch (const Error& error) {
        return error.message();
    }
    return "";
}

} // namespace

TEST_F(PlayerWalletTest, eachChangeIsToldWithItsSourceAndBalance)
{
    player.addCurrency(
        "coins", 30, {.source = "job", .subSource = "van", .itemType = "product", .itemName = "mint", .itemAmount = 3});
    ASSERT_EQ(world.updates.size(), 1U);
    EXPECT_TRUE(world.updates[0]->coinsChanged);
    EXPECT_EQ(world.updates[0]->coinsChangedAmount, 30);
    EXPECT_EQ(world.updates[0]->currencyBalance, 30);
    EXPECT_EQ(world.updates[0]->currencyChangeSource, "job");
    EXPECT_EQ(world.updates[0]->currencyChangeSubSource, "van");

    Value entry = world.sent("currency").at(0)["currencyIn"][0];
    EXPECT_EQ(toText(entry["itemName"]) + toText(entry["itemType"]) + toText(entry["itemAmount"]), "mintproduct3");
    EXPECT_EQ(entry["currencyBalance"], Value(30));
}

TEST_F(PlayerWalletTest, noBalanceFallsBelowZero)
{
    player.addCurrency("coins", 30, {.source = "test"});
    world.forget();
    player.removeCurrency("coins", 50, {.source = "upgrade", .subSource = "stash"});
    EXPECT_EQ(player.coins(), 0);
    EXPECT_EQ(world.updates.at(0)->coinsChangedAmount, -30);
    EXPECT_EQ(world.sent("error").at(0)["reason"], Value("Failed to remove 50 coins"));
    EXPECT_EQ(world.sent("currency").at(0)["currencyOut"][0]["amount"], Value(30));
}

TEST_F(PlayerWalletTest, whatMakesNoSenseChangesNothing)
{
    for (auto [failure, call] : std::map<std::string, std::function<void()>>{
             {"Cannot add a negative currency value", [&] { player.addCurrency("coins", -1, {}); }},
             {"Invalid currency type: mysterySeed", [&] { player.addCurrency("mysterySeed", 1, {}); }},
             {"Cannot remove a zero or negative currency value", [&] { player.removeCurrency("coins", -1, {}); }},
             {"Invalid currency type", [&] { player.removeCurrency("karma", 1, {}); }},
             {"Cannot check for a negative currency value", [&] { player.hasCurrency("coins", -1); }},
             {"Cannot add negative cards", [&] { player.addCards("press", -1); }},
             {"Cannot remove zero or negative cards", [&] { player.removeCards("press", 0); }}})
        EXPECT_EQ(failureOf(call), failure);
    EXPECT_TRUE(world.updates.empty());
}

TEST_F(PlayerWalletTest, boughtCoinsAreNotEarned)
{
    player.addCurrency("coins", 5, {.source = "job"});
    player.addCurrency("coins", 100, {.source = "storeScreen"});
    EXPECT_EQ(player.deltaCoins(), 5);
}

TEST_F(PlayerWalletTest, cardsComeWithTheLevelOrByTheFirstOne)
{
    player.setLevel(2);
    EXPECT_TRUE(player.cardCollection()->inCollection("sprinkler"));
    EXPECT_FALSE(player.cardCollection()->inCollection("press")) << "It is hidden.";
    player.cardCollection()->markCardViewedById("sprinkler");

    player.addCards("press", 3, {.source = "chest"});
    EXPECT_TRUE(world.updates.back()->collectionChanged);
    player.removeCards("press", 5);
    EXPECT_EQ(player.cardCollection()->getCardQuantityById("press"), 0);
    EXPECT_THAT(player.cardCollection()->getNewAvailableCards(), testing::IsEmpty());
    player.addCards("press", 1, {.source = "chest"});

    auto restored = make<CardCollectionInfo>();
    restored->deserialize(player.cardCollection()->serialize());
    EXPECT_TRUE(restored->inCollection("press"));
    EXPECT_FALSE(restored->getCardNewStateById("sprinkler"));
    EXPECT_THAT(restored->getNewAvailableCards(), testing::Contains("press"));
}

TEST_F(PlayerWalletTest, thePipeCountsWhatTheBackendHasNotSeen)
{
    CoreEngine::instance()->updatePotbuckPipeData(nullptr, Value::record({{"potbuckBalance", 12}}));
    player.addPotbuckPipeAccumulation("resupplyWorker", "1", 1, 1000);
    player.addPotbuckPipeAccumulation("resupplyWorker", "1", 1, 1000);
    player.addPotbuckPipeAccumulation("resupplyWorker", "1", 1, 2000);
    EXPECT_EQ(player.getPotbuckPipeBalance(), 14);

    const Ref<PotbuckPipeAccumulationInfo> pending = player.pendingAccumulations();
    const int firstSave = pending->lastNumber();
    player.addPotbuckPipeAccumulation("purchase", "CornerStore", 14, 2000);
    EXPECT_EQ(player.getPotbuckPipeBalance(), 0) << "It has been paid out.";
    player.addPotbuckPipeAccumulation("resupplyGizmo", "2", 1, 3000);
    EXPECT_EQ(player.getPotbuckPipeBalance(), 1);
    EXPECT_THAT(pending->getAccumulationList(firstSave), testing::ElementsAre("resupplyWorker", "resupplyWorker"));
    pending->confirm(firstSave);
    EXPECT_THAT(pending->getAccumulationList(pending->lastNumber()), testing::ElementsAre("purchase", "resupplyGizmo"));

    pending->confirm(pending->lastNumber());
    CoreEngine::instance()->potbuckPipeBalance.setValue(1000000);
    EXPECT_EQ(player.getPotbuckPipeBalanceText(), "999,999+");
}
