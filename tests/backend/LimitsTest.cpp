#include "backend/PlayerStore.h"
#include "backend/Queue.h"
#include "backend/social/Profiles.h"
#include "base/Convert.h"
#include "base/Json.h"
#include "tests/support/OtherPlayer.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

#include <atomic>
#include <fcntl.h>
#include <functional>
#include <thread>
#include <unistd.h>

// One player must not be able to keep the backend from all others.

using namespace zezuvuro;

namespace {

std::string repeat(std::string_view text, int times)
{
    std::string all;
    for (int i = 0; i < times; ++i)
        all += text;
    return all;
}

std::string listOf(std::string_view item, int count)
{
    return concat({"[", item, repeat(concat({",", item}), count - 1), "]"});
}

std::string farmWithKeys(int count)
{
    std::string farm = "{\"level\":1";
    for (int i = 0; i < count; ++i)
        farm += concat({",\"a key that nobody has used ", i, "\":0"});
    return farm + "}";
}

std::string farmOfDepth(int depth)
{
    return concat({"{\"a\":", repeat("[", depth), repeat("]", depth), "}"});
}

struct Limits : testing::Test {
    Value saveFarm(const std::string& farm) { return anna.ask("saveUserData", {{"userData", farm}}); }
    Value openFarm(const std::string& id)
    {
        return anna.ask("getUserData", {{"platform", "android"}, {"platformId", id}, {"multiplePromos", 1}});
    }
    Value send(std::string_view what, const std::string& list)
    {
        return anna.ask("updateConversations", {{"conversations", concat({"{\"", what, "\":", list, "}"})}});
    }

    const Ref<InProcessBackend> backend = make<InProcessBackend>();
    OtherPlayer anna{backend, "anna"};
};

TEST_F(Limits, whatNoGameEverSendsIsRefusedAndNothingElse)
{
    const std::tuple<const char*, bool, std::function<Value()>> requests[] = {
        {"many new keys", false, [&] { return saveFarm(farmWithKeys(5000)); }},
        {"one endless key", false, [&] { return saveFarm(concat({"{\"", repeat("k", 200'000), "\":0}"})); }},
        {"new keys instead of chests", false,
            [&] { return anna.ask("getGachaChestSummaries", {{"gachaChestIds", farmWithKeys(5000)}}); }},
        {"the keys of a large farm", true, [&] { return saveFarm(farmWithKeys(500)); }},
        {"a farm that no reply has room for", false, [&] { return saveFarm(farmOfDepth(498)); }},
        {"a deep farm", true, [&] { return saveFarm(farmOfDepth(480)); }},
        {"an endless id", false, [&] { return openFarm(repeat("x", 300)); }},
        {"an id that is no text", false, [&] { return openFarm("\xff\xfe"); }},
        {"too many letters at once", false, [&] { return send("sendMessages", listOf("{}", 101)); }},
        {"too many conversations at once", false, [&] { return send("markConversationsRead", listOf("7", 30'000)); }},
        {"all conversations that one can have read", true,
            [&] { return send("markConversationsRead", listOf("7", 900)); }},
    };
    for (const auto& [name, isAnswered, ask] : requests)
        EXPECT_EQ(ask().has("error"), !isAnswered) << name;
    EXPECT_FALSE(anna.load().has("error")) << "What was saved can be loaded.";
    EXPECT_FALSE(Name::find("a key that nobody has used 7")) << "Nothing is left of a request's keys.";
}

TEST_F(Limits, aFloodOfLettersHidesNoNewOneAndHoldsNobodyUp)
{
    anna.save(R"({"messagingPermission": 1})");
    const std::string longest = repeat("\x01", 1000); // Six bytes each in JSON.
    for (int writer = 0; writer < 12; ++writer) {
        Value letters = Value::list();
        for (int i = 0; i < 100; ++i)
            letters.push(Value::record({{"recipientId", anna.uid}, {"message", longest}, {"timestamp", i}}));
        const OtherPlayer one(backend, concat({"writer ", writer}));
        one.ask("updateConversations", {{"conversations", Value::record({{"sendMessages", letters}})}});
        backend->nowMillis += 1000;
    }
    const OtherPlayer bert(backend, "bert");
    bert.write(anna.uid, "Hello!");
    const Value mail = anna.ask("updateConversations", {{"conversations", R"({"getConversations": "all"})"}});
    EXPECT_LT(toJson(mail).size(), 5'000'000U);
    EXPECT_EQ(mail["conversations"]["conversationIds"].size(), 13U);
    EXPECT_TRUE(mail["conversations"]["retrievedConversations"].has(toText(bert.uid)));
}

TEST_F(Limits, whoNeverReadsWhatTheyHaveBoughtCannotBuyForEver)
{
    OtherPlayer bert(backend, "bert"), cleo(backend, "cleo");
    const auto buyShop = [&](int price) {
        Value slots = Value::list();
        for (int i = 0; i < 100; ++i)
            slots.push(Value::record({{"itemId", "bread"}, {"quantity", 1}, {"price", price}, {"saleEndTime", 9e9}}));
        cleo.record.set("dispensary", Value::record({{"slots", slots}}));
        cleo.save("{}", Value::list());
        int bought = 0;
        for (int i = 0; i < 100; ++i) {
            Value sale = slots[i].copy();
            sale.set("type", "sale");
            sale.set("slot", i);
            bought += !bert.buy(cleo.uid, sale).has("notAvailable");
        }
        return bought;
    };
    const auto saveAll = [](OtherPlayer& player) {
        Value read = Value::list();
        for (const auto& [id, action] : player.ask("getPendingActions")["pendingActions"].entries())
            read.push(toNumber(id.text()));
        player.save("{}", read);
    };
    int bought = 0;
    for (int price = 1; price <= 6; ++price)
        bought += buyShop(price);
    EXPECT_EQ(bought, 500);
    saveAll(bert);
    EXPECT_EQ(buyShop(7), 0) << "The seller has not read of it.";
    saveAll(cleo);
    EXPECT_EQ(buyShop(8), 100);
}

TEST_F(Limits, whoTakesBackWhatWasNeverForSaleFillsNoDisk)
{
    const auto takeBack = [&](int quantity) {
        const Value batch =
            Value::record({{"slot", 1}, {"itemId", "bread"}, {"quantity", quantity}, {"saleEndTime", 9e9}});
        return !anna.ask("getPendingActions", {{"withdraw", batch}}).has("error");
    };
    int taken = 0;
    while (taken < 1000 && takeBack(taken))
        ++taken;
    EXPECT_EQ(taken, 500);
    backend->nowMillis += 4 * 24 * 3'600'000.0;
    EXPECT_TRUE(takeBack(1000));
}

TEST(Profiles, listAndCountOnlySoManyFollowers)
{
    backend::PlayerStore players(":memory:");
    backend::Database& database = players.database();
    database.run("INSERT INTO players WITH RECURSIVE many (uid) AS "
                 "(VALUES (1) UNION ALL SELECT uid + 1 FROM many WHERE uid < 6000) SELECT uid, '{}' FROM many");
    database.run("INSERT INTO profiles (uid) SELECT uid FROM players");
    database.run("INSERT INTO follows SELECT uid, 1 FROM players WHERE uid > 1 ORDER BY uid");
    backend::Profiles profiles(database);
    const std::vector<int> newest = profiles.followersOf(1);
    EXPECT_EQ(newest.size(), 5000U);
    EXPECT_EQ(newest.back(), 6000);
    EXPECT_EQ(profiles.find(1, 1)->followerCount, 5000);
}

TEST_F(Limits, aStrangersFormIsNotTakenApart)
{
    const std::string reply = backend->answerNow("service/saveUserData", repeat("a=%41&", 100'000));
    EXPECT_THAT(reply, testing::HasSubstr("too many fields"));
}

TEST_F(Limits, aSellerHasOneAdvertOnTheListWhichEndsWithinDays)
{
    OtherPlayer bert(backend, "bert", R"({"level": 9})"), cleo(backend, "cleo", R"({"level": 9})");
    Value slots = Value::list();
    for (int i = 0; i < 15; ++i) {
        const Value id = cleo.ask("createAd", {{"level", 1}, {"expiry", 9e9}})["adId"];
        slots.push(Value::record(
            {{"itemId", "bread"}, {"quantity", i + 1}, {"price", 5}, {"saleEndTime", 9e9}, {"adId", id}}));
    }
    anna.sell("flour", 1, 5, true);
    cleo.record.set("dispensary", Value::record({{"slots", slots}}));
    cleo.save();
    const auto goods = [&] {
        std::string all;
        for (const Value& advert : bert.ask("getDeruvaDaze")["list"].items())
            all += concat({advert["item"].text(), " ", toText(advert["quantity"]), " "});
        return all;
    };
    EXPECT_EQ(goods(), "flour 1 bread 15 ");
    backend->nowMillis += 4 * 24 * 3'600'000.0;
    EXPECT_EQ(goods(), "");
}

TEST_F(Limits, nobodyPassesForSomebodyElse)
{
    OtherPlayer nameless(backend, "");
    for (const char* name : {"ann  a", "zodav", "anna"})
        EXPECT_EQ(nameless.ask("addProfileName", {{"profileName", name}})["profileNameAdded"], Value(false)) << name;
    const std::pair<const char*, const char*> farms[] = {
        {"Turnip Hollow", "Turnip Hollow"}, {"Anna", "Grandma's Old Farm"}, {" ZODAV ", "Grandma's Old Farm"}};
    for (const auto& [farm, shown] : farms) {
        nameless.record.set("farmName", farm);
        nameless.save();
        const Value users = anna.ask("getUserSummaries", {{"uids", Value::list({nameless.uid})}})["users"];
        EXPECT_EQ(users[0]["name"], Value(shown)) << farm;
    }
}

TEST_F(Limits, oneNetworkBeginsOnlySoManyFarmsInAnHour)
{
    const auto begin = [&](int number) { return openFarm(concat({"device", number})).has("user"); };
    backend->client = "192.0.2.7";
    int begun = 0;
    while (begun < 1000 && begin(begun))
        ++begun;
    EXPECT_EQ(begun, 100);
    const Value refusal = openFarm("device100");
    EXPECT_EQ(refusal["error"], Value("TOO_MANY_NEW_FARMS"));
    EXPECT_EQ(refusal["needRefresh"], Value(true)) << "So the player reads it.";
    EXPECT_TRUE(begin(0)) << "It is there already.";
    backend->client = "192.0.2.8";
    EXPECT_TRUE(begin(100));
    backend->client = "192.0.2.7";
    backend->nowMillis += 3'600'000;
    EXPECT_TRUE(begin(101));
}

TEST_F(Limits, strangersNeitherFillTheLogNorCrowdOutWhatPlayersRunInto)
{
    testing::internal::CaptureStderr();
    for (int i = 0; i < 1000; ++i)
        backend->answerNow("service/saveUserData", "userData=guessed");
    anna.ask("teleport");
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_THAT(log, testing::HasSubstr("service/saveUserData: The signature is wrong."));
    EXPECT_THAT(log, testing::HasSubstr("service/teleport: "));
    EXPECT_LT(log.size(), 3000U);
}

TEST_F(Limits, aTerminalThatStandsStillHoldsNobodyUp)
{
    int ends[2];
    ASSERT_EQ(::pipe2(ends, O_NONBLOCK), 0);
    const std::string filling(1 << 16, 'x');
    while (::write(ends[1], filling.data(), filling.size()) > 0)
        ;
    ::fcntl(ends[1], F_SETFL, 0);
    const int ownLog = ::dup(STDERR_FILENO);
    ::dup2(ends[1], STDERR_FILENO);
    ::alarm(30); // Ends the test if it waits.
    anna.ask("teleport");
    ::alarm(0);
    ::dup2(ownLog, STDERR_FILENO);
    for (const int file : {ownLog, ends[0], ends[1]})
        ::close(file);
}

TEST(Queue, goesRoundThePlayersAndRefusesWhoeverAsksForFarTooMuch)
{
    using backend::Queue;
    Queue queue;
    std::string order;
    std::vector<std::thread> comers;
    std::atomic<int> refused = 0;
    {
        const Queue::Turn turn(queue, "host");
        const auto come = [&](const char* player) {
            const std::size_t waiting = queue.waiting();
            comers.emplace_back([&, player] {
                try {
                    const Queue::Turn own(queue, player);
                    order += player;
                } catch (const Queue::Overrun&) {
                    ++refused;
                }
            });
            while (queue.waiting() == waiting && refused == 0)
                std::this_thread::yield();
        };
        for (const char* player : {"a", "a", "a", "b", "c", "b"})
            come(player);
        for (int i = 0; i < 48; ++i)
            come("a");
    }
    for (std::thread& comer : comers)
        comer.join();
    EXPECT_TRUE(order.starts_with("abcabaaa")) << order;
    EXPECT_EQ(refused, 1) << "50 of one player may wait.";
}

TEST(PlayerStore, saysWhenAnotherProgramHoldsTheFileAndGoesOnReading)
{
    device::TestDevice device;
    const std::string file = device.folder + "/players.db";
    backend::PlayerStore players(file);
    const int uid = players.findOrAdd("android", "me", "{}").uid;
    backend::Database other(file);
    other.run("BEGIN IMMEDIATE");
    EXPECT_THROW(players.save(uid, 1, "{}"), backend::StorageError);
    EXPECT_EQ(players.userData(uid), "{}");
    other.run("COMMIT");
    players.save(uid, 1, "{\"coins\":5}");
    EXPECT_EQ(players.userData(uid), "{\"coins\":5}");
}

TEST(PlayerStore, waitsAtItsStartForAnotherBackendThatWrites)
{
    device::TestDevice device;
    const std::string file = device.folder + "/players.db";
    const backend::PlayerStore first(file);
    backend::Database other(file);
    other.run("BEGIN IMMEDIATE");
    std::thread end([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(600));
        other.run("COMMIT");
    });
    EXPECT_NO_THROW(backend::PlayerStore{file});
    end.join();
}

TEST(PlayerStore, doesNotTakeAFileThatHasLostEverythingForANewOne)
{
    device::TestDevice device;
    const std::string file = device.folder + "/players.db";
    backend::PlayerStore(file).findOrAdd("android", "me", "{}");
    EXPECT_TRUE(backend::PlayerStore(file).uidOfLogin("android", "me"));
    device::writeFile(file, "");
    EXPECT_THROW(backend::PlayerStore{file}, backend::StorageError);
}

} // namespace
