#include "base/Convert.h"
#include "base/Json.h"
#include "tests/support/OtherPlayer.h"
#include "tests/support/StoreKeyPair.h"

#include <gtest/gtest.h>

namespace zezuvuro {

namespace {

struct PurchaseTest : testing::Test {
    PurchaseTest() { backend->trustStore(); }

    /// As a game sends it after the player has paid.
    static Value order(std::string_view id, std::string_view productId, std::string_view receiptJson = "")
    {
        const std::string receipt(receiptJson.empty()
                ? toJson(Value::record({{"orderId", id}, {"productId", productId}, {"purchaseState", 0}}))
                : receiptJson);
        return Value::record({{"token", id}, {"sku", productId}, {"transactionId", receipt},
            {"signature", StoreKeyPair::sign(receipt)}});
    }
    /// Returns the reply.
    static std::string verify(const OtherPlayer& player, const Value& order)
    {
        return toJson(player.ask("purchases/verify", {{"orders", Value::record({{toText(order["token"]), order}})}}));
    }
    static Value goods(const OtherPlayer& player) { return player.ask("purchases/claim")["messages"]; }

    const Ref<InProcessBackend> backend = make<InProcessBackend>();
    OtherPlayer player{backend, "buyer"};
};

} // namespace

TEST_F(PurchaseTest, onlyAReceiptThatTheStoreHasSignedForThatProductCounts)
{
    Value forged = order("t1", "zizazuvi_handful"), changed = order("t1", "zizazuvi_handful");
    forged.set("signature", "AAAA");
    changed.set("transactionId", R"({"orderId":"t1","productId":"zizazuvi_bathtub"})");
    changed.set("sku", "zizazuvi_bathtub");
    const std::pair<const char*, Value> cases[] = {{"forged", forged}, {"changed", changed},
        {"for another product", order("t1", "zizazuvi_bathtub", R"({"orderId":"t1","productId":"zizazuvi_handful"})")},
        {"for another transaction",
            order("t1", "zizazuvi_handful", R"({"orderId":"t0","productId":"zizazuvi_handful"})")},
        {"not paid yet",
            order("t1", "zizazuvi_handful", R"({"orderId":"t1","productId":"zizazuvi_handful","purchaseState":4})")},
        {"for an unknown product", order("t1", "moon")}, {"empty", Value::record({{"token", "t1"}})}};
    for (const auto& [name, wrong] : cases)
        EXPECT_EQ(verify(player, wrong), "[]") << name;
    EXPECT_EQ(toJson(goods(player)), "{}");

    EXPECT_EQ(verify(player, order("t1", "zizazuvi_handful")), R"(["t1"])");
    EXPECT_EQ(toJson(goods(player)["1"]["rewards"]), R"([{"item":"zizazuvi","quantity":60}])");
}

TEST_F(PurchaseTest, theGoodsComeWithEveryReplyUntilTheyWereReceived)
{
    const Value bought = order("t1", "starter_pack");
    EXPECT_EQ(verify(player, bought), R"(["t1"])");
    EXPECT_EQ(verify(player, bought), R"(["t1"])") << "The first reply may have been lost.";
    const OtherPlayer stranger(backend, "stranger");
    EXPECT_EQ(verify(stranger, bought), "[]");
    EXPECT_EQ(toJson(goods(stranger)), "{}");

    const std::string message = toJson(goods(player));
    EXPECT_EQ(goods(player).size(), 1U);
    EXPECT_EQ(toJson(player.save()["messages"]), message);
    EXPECT_EQ(toJson(player.load()["messages"]), message);
    EXPECT_EQ(toJson(player.save(R"({"viewedMessageIds": [1]})")["messages"]), "{}");
    EXPECT_EQ(verify(player, bought), R"(["t1"])");
    EXPECT_EQ(toJson(player.load()["messages"]), "{}");
}

TEST_F(PurchaseTest, aDeletedPlayersReceiptIsWorthNothing)
{
    const Value bought = order("t1", "zizazuvi_handful");
    verify(player, bought);
    player.ask("reset");
    player.load();
    EXPECT_EQ(verify(player, bought), "[]");
    EXPECT_EQ(toJson(goods(player)), "{}");
}

TEST_F(PurchaseTest, thePipeFillsWithEachResupplyAndIsEmptiedByItsPayout)
{
    const auto balanceAfter = [&](const Value& actions) {
        const Value reply = player.ask("saveUserData", {{"userData", player.record}, {"potbuckPipeActions", actions}});
        EXPECT_EQ(reply["potbuckPipe"]["version"], Value(1));
        return toInt(reply["potbuckPipeUserData"]["potbuckBalance"]);
    };
    EXPECT_EQ(balanceAfter(Value::list()), 0);
    EXPECT_EQ(balanceAfter(Value::list({"resupplyWorker", "resupplyGizmo", "dance"})), 2);
    EXPECT_EQ(verify(player, order("t1", "potbuck_pipe")), R"(["t1"])");
    EXPECT_EQ(toJson(goods(player)), "{}") << "The game pays it out.";
    const Value settings =
        player.ask("getGameSettings", {{"platform", "android"}, {"platformId", player.deviceId}, {"language", "en"}});
    EXPECT_EQ(settings["potbuckPipeUser"]["potbuckBalance"], Value(2));
    EXPECT_EQ(balanceAfter(Value::list({"resupplyContraption", "purchase", "resupplyWorker"})), 1);
}

TEST_F(PurchaseTest, thePipeCountsAnActionOnceThoughTheReplyToItsSaveWasLost)
{
    const auto balanceAfter = [&](const Value& actions, int lastAction) {
        return toInt(player.ask("saveUserData",
            {{"userData", player.record}, {"potbuckPipeActions", actions},
                {"potbuckPipeLastAction", lastAction}})["potbuckPipeUserData"]["potbuckBalance"]);
    };
    const Value two = Value::list({"resupplyGizmo", "resupplyGizmo"});
    EXPECT_EQ(balanceAfter(two, 2), 2);
    EXPECT_EQ(balanceAfter(two, 2), 2);
    EXPECT_EQ(balanceAfter(Value::list({"resupplyGizmo", "resupplyGizmo", "resupplyGizmo"}), 3), 3);
    EXPECT_EQ(balanceAfter(Value::list(), 3), 3);
    EXPECT_EQ(balanceAfter(two, 5), 5);
    player.load();
    EXPECT_EQ(balanceAfter(two, 2), 7) << "Another game numbers its own.";
}

} // namespace zezuvuro
