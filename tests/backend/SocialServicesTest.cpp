#include "backend/PlayerStore.h"
#include "backend/social/Profiles.h"
#include "base/Convert.h"
#include "base/Json.h"
#include "tests/support/OtherPlayer.h"
#include "tests/support/ServedContent.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::HasSubstr;

namespace {

constexpr double hourMillis = 3'600'000;
constexpr const char* twoPlants =
    R"({"growOpFloors": [{"plotList": [{"plantId": "mint"}, {"plantId": "mint"}, {"plantId": null}]}]})";

struct SocialServices : testing::Test {
    static Value help(const OtherPlayer& helper, const Value& farmId, int plot)
    {
        const Value request = Value::record({{"floorIndex", 0}, {"plotIndex", plot}});
        return helper.ask("setPendingAction",
            {{"friendPlatform", "player"}, {"friendPlatformId", farmId},
                {"pendingAction", Value::record({{"type", "helpPlant"}, {"requestIdentifier", request}})}});
    }
    static Value pendingOf(const OtherPlayer& owner) { return owner.ask("getPendingActions")["pendingActions"]; }
    static Value advertsFor(const OtherPlayer& reader) { return reader.ask("getDeruvaDaze")["list"]; }
    /// Saves as a game would that has taken the running contest.
    static Value earnKarma(OtherPlayer& player, int karma)
    {
        if (const Value contest = player.save()["contestData"]["contest"]; contest.isRecord())
            player.record.set("karmaInfo", Value::record({{"contest", contest}}));
        player.record.set("karma", karma);
        return player.save()["contestData"];
    }

    const Ref<InProcessBackend> backend = make<InProcessBackend>();
    OtherPlayer anna{backend, "anna", R"({"level": 12})"};
    OtherPlayer bert{backend, "bert", R"({"level": 12})"};
    OtherPlayer cleo{backend, "cleo", R"({"level": 12})"};
};

TEST_F(SocialServices, aNameIsClaimedOnceAndOutlastsTheRecord)
{
    OtherPlayer dora(backend, "");
    const std::pair<const char*, bool> claims[] = {{"abc", false}, {"twenty one letters yo", false}, {" dora", false},
        {"dora!", false}, {"Anna", false}, {"zodav", false}, {"Dora 2", true}, {"dora 2", true}, {"dora 3", false}};
    for (const auto& [name, isAdded] : claims)
        EXPECT_EQ(dora.ask("addProfileName", {{"profileName", name}})["profileNameAdded"], Value(isAdded)) << name;
    dora.ask("addFollower", {{"followingId", anna.uid}});
    dora.save(R"({"profileName": "anna", "followingIds": [99]})");

    const Value farm = bert.ask("getFriendData", {{"friendPlatform", "player"}, {"friendPlatformId", dora.uid}});
    EXPECT_EQ(farm["friendData"]["userData"]["profileName"], Value("dora 2"));
    EXPECT_EQ(bert.ask("getUserByName", {{"profileName", "ANNA"}})["user"]["followerCount"], Value(1));
    EXPECT_FALSE(bert.ask("getUserByName", {{"profileName", "ann"}}).has("user"));
    dora.load();
    EXPECT_EQ(dora.record["profileName"], Value("dora 2"));
    EXPECT_EQ(toJson(dora.record["followingIds"]), toJson(Value::list({anna.uid})));
    for (const int nobody : {dora.uid, 0, 99})
        EXPECT_TRUE(dora.ask("addFollower", {{"followingId", nobody}}).has("error")) << nobody;
}

TEST_F(SocialServices, ofTwoBuyersOneWinsAndTheSellerHearsOfItUntilTheySave)
{
    const Value sale = anna.sell("bread", 3, 50, true);
    EXPECT_EQ(advertsFor(anna).size(), 0U);
    ASSERT_EQ(advertsFor(bert).size(), 1U);
    EXPECT_EQ(advertsFor(bert)[0]["cost"], Value(50));

    const Value id = bert.buy(anna.uid, sale)["pendingAction"]["actionId"];
    ASSERT_TRUE(id.isNumber());
    const Value lost = cleo.buy(anna.uid, sale)["pendingAction"];
    EXPECT_TRUE(lost["actionId"].isNull());
    EXPECT_EQ(lost["actionIdentifier"]["buyerName"], Value("Bert"));
    EXPECT_EQ(advertsFor(cleo).size(), 0U);
    EXPECT_EQ(anna.ask("getPendingActions", {{"withdraw", sale}})["pendingActions"].size(), 1U) << "Too late.";

    bert.save("{}", Value::list({id}));
    EXPECT_EQ(anna.load()["pendingActions"].size(), 1U) << "Only the owner closes it.";
    EXPECT_EQ(anna.save("{}", Value::list({toText(id)}))["pendingActions"].size(), 0U);
    EXPECT_EQ(bert.buy(anna.uid, sale)["pendingAction"]["actionId"], id) << "The first reply may have been lost.";
    EXPECT_TRUE(cleo.buy(anna.uid, sale)["pendingAction"]["actionId"].isNull());
    EXPECT_EQ(pendingOf(anna).size(), 0U);
}

TEST_F(SocialServices, aBatchThatIsGoneIsNotSold)
{
    const std::pair<const char*, std::function<void(Value sale)>> cases[] = {
        {"taken back", [&](Value sale) { anna.ask("getPendingActions", {{"withdraw", sale}}); }},
        {"filled again with the same goods",
            [&](Value) {
                backend->nowMillis += 1000;
                anna.sell("bread", 3, 50);
            }},
        {"past its end", [&](Value) { backend->nowMillis += 600'000; }},
        {"at the buyer's own price", [&](Value sale) { sale.set("price", 1); }},
        {"in another slot", [&](Value sale) { sale.set("slot", -1); }},
    };
    for (const auto& [name, change] : cases) {
        backend->nowMillis += 1000;
        const Value sale = anna.sell("bread", 3, 50);
        change(sale);
        EXPECT_EQ(bert.buy(anna.uid, sale)["notAvailable"], Value("notAvailable")) << name;
        EXPECT_EQ(pendingOf(anna).size(), 0U) << name;
    }
}

TEST_F(SocialServices, helpIsLimitedForEachPlantFarmAndDay)
{
    anna.save(twoPlants);
    anna.save(R"({"socialActions": {"helpRequests": [{"floorIndex": 0, "plotIndex": 0}]}})");
    const auto needsHelp = [&] { return cleo.ask("getUserByName", {{"profileName", "anna"}})["user"]["needsHelp"]; };
    EXPECT_EQ(needsHelp(), Value(true));
    EXPECT_TRUE(help(bert, anna.uid, 2).has("error")) << "No plant.";
    EXPECT_TRUE(help(anna, anna.uid, 0).has("error"));

    const Value id = help(bert, anna.uid, 0)["pendingAction"]["actionId"];
    EXPECT_EQ(help(bert, anna.uid, 0)["pendingAction"]["actionId"], id);
    EXPECT_EQ(needsHelp(), Value(false));
    EXPECT_TRUE(help(cleo, anna.uid, 0).has("error"));
    anna.save("{}", Value::list({id}));
    EXPECT_EQ(help(bert, anna.uid, 1)["pendingAction"]["actionId"], id) << "Bert may have missed the thanks.";
    bert.save("{}", Value::list({id}));
    EXPECT_TRUE(help(bert, anna.uid, 1).has("error")) << "One a day for each farm.";
    EXPECT_FALSE(help(bert, "zodav", 0).has("error"));
    EXPECT_TRUE(help(bert, "zodav", 1).has("error"));
    EXPECT_FALSE(help(cleo, "zodav", 0).has("error"));

    backend->nowMillis += 12 * hourMillis;
    EXPECT_FALSE(help(bert, anna.uid, 1).has("error"));
    EXPECT_FALSE(help(bert, "zodav", 1).has("error"));
}

TEST_F(SocialServices, friendsAreCalledOnlyWhileAPlantWithoutHelpGrows)
{
    const double now = backend->nowMillis / 1000, minute = now + 60, day = now + 86400;
    anna.save(concat({R"({"growOpFloors": [{"plotList": [{"plantId": "mint", "growCountdown": )", minute,
        R"(}, {"plantId": "sage", "growCountdown": )", day, R"(}]}], "socialActions": {"helpRequests": )",
        R"([{"floorIndex": 0, "plotIndex": 0}, {"floorIndex": 0, "plotIndex": 1}]}})"}));
    const auto helpUntil = [&] { return cleo.ask("getUserByName", {{"profileName", "anna"}})["user"]["helpUntil"]; };
    EXPECT_EQ(helpUntil(), Value(day));
    help(bert, anna.uid, 1);
    EXPECT_EQ(helpUntil(), Value(minute));
}

TEST_F(SocialServices, mailIsRefusedForEachReasonThatClosesIt)
{
    using Change = std::function<void(OtherPlayer & from, OtherPlayer & to)>;
    const auto block = [](OtherPlayer& who, OtherPlayer& whom) {
        who.ask("blockReason", {{"block", 1}, {"target", whom.uid}});
    };
    const auto befriend = [](OtherPlayer& who, OtherPlayer& whom) {
        whom.ask("checkAccount", {{"checkPlatform", "facebook"}, {"checkPlatformId", whom.deviceId}});
        who.ask("getFriendsData", {{"friends", Value::list({Value::record({{"platform_id", whom.deviceId}})})}});
    };
    const std::tuple<const char*, bool, Change> cases[] = {
        {"followed", true, [](auto&, auto&) {}},
        {"not followed", false, [](auto& from, auto& to) { to.ask("removeFollower", {{"followingId", from.uid}}); }},
        {"friend", true,
            [&](auto& from, auto& to) {
                to.ask("removeFollower", {{"followingId", from.uid}});
                befriend(to, from);
            }},
        {"claimed friend", false,
            [&](auto& from, auto& to) {
                to.ask("removeFollower", {{"followingId", from.uid}});
                befriend(from, to);
            }},
        {"open to all", true,
            [](auto& from, auto& to) {
                to.ask("removeFollower", {{"followingId", from.uid}});
                to.save(R"({"messagingPermission": 1})");
            }},
        {"recipient out", false, [](auto&, auto& to) { to.save(R"({"messagingPermission": 0})"); }},
        {"sender out", false, [](auto& from, auto&) { from.save(R"({"messagingPermission": 0})"); }},
        {"blocked", false, [&](auto& from, auto& to) { block(to, from); }},
        {"blocking", false, [&](auto& from, auto& to) { block(from, to); }},
        {"saved block", false, [](auto& from, auto& to) { to.save(concat({"{\"blockedUsers\":[", from.uid, "]}"})); }},
    };
    for (const auto& [name, arrives, change] : cases) {
        OtherPlayer from(backend, concat({"from ", name})), to(backend, concat({"to ", name}));
        to.ask("addFollower", {{"followingId", from.uid}});
        change(from, to);
        const Value refused = from.write(to.uid, "hi")["conversations"]["refusedMessages"];
        EXPECT_EQ(refused.size(), arrives ? 0U : 1U) << name;
        EXPECT_EQ(to.mailWith(from.uid), arrives ? "hi" : "") << name;
    }
}

TEST_F(SocialServices, mailArrivesOnceAndIsTrashedForOneSide)
{
    anna.save(R"({"messagingPermission": 1})");
    bert.write(anna.uid, "one", 1);
    bert.write(anna.uid, "one", 1);
    bert.write(anna.uid, " \n", 2);
    bert.write(anna.uid, std::string(1001, 'x'), 3);
    bert.write(anna.uid, "one", 4);
    EXPECT_EQ(anna.mailWith(bert.uid), "one|one");
    EXPECT_EQ(cleo.mailWith(bert.uid), "");

    const Value deletion = Value::record({{"conversationId", bert.uid}, {"timestamp", backend->nowMillis}});
    const Value reply = anna.ask(
        "updateConversations", {{"conversations", Value::record({{"deleteConversations", Value::list({deletion})}})}});
    EXPECT_EQ(reply["conversations"]["unreadCount"], Value(1));
    EXPECT_EQ(anna.mailWith(bert.uid), "one");
    EXPECT_EQ(bert.mailWith(anna.uid), "one|one");
    for (int i = 0; i < 101; ++i)
        bert.write(anna.uid, concat({i}), 10 + i);
    EXPECT_THAT(anna.mailWith(bert.uid), testing::StartsWith("1|2|"));
}

TEST_F(SocialServices, aContestRanksItsGroupAndRepeatsTheResultUntilASaveHasIt)
{
    EXPECT_TRUE(OtherPlayer(backend, "", R"({"level": 12})").save()["contestData"].has("signupAvailable"));
    EXPECT_EQ(toJson(OtherPlayer(backend, "young").save()["contestData"]), "{}");
    EXPECT_FALSE(earnKarma(bert, 2500).has("contest"));
    backend->nowMillis += 1000;
    const Value running = earnKarma(anna, 2500);
    std::string ranks;
    for (const Value& line : cleo.ask("retrieveLeaderboard", {{"contestId", 0}})["leaderboard"].items())
        ranks += concat({toText(line["name"]), " ", toText(line["tier"]), ", "});
    EXPECT_EQ(ranks, "Bert emerald, Anna silver, Cleo none, ");

    backend->nowMillis = running["currentContestEndDate"].number() * 1000;
    const Value ended = anna.save(R"({"karma": 9000})")["contestData"];
    EXPECT_TRUE(ended.has("resetContest") && ended.has("nextContestStartDate") && !ended.has("contest"));
    EXPECT_EQ(ended["result"]["rank"], Value(1)) << "Karma after the end does not count.";
    EXPECT_FALSE(cleo.save()["contestData"].has("result"));

    backend->nowMillis += 30 * 24 * hourMillis + 5 * hourMillis;
    const Value later = anna.load()["contestData"];
    EXPECT_EQ(later["contest"]["contestId"], Value(11));
    EXPECT_EQ(later["result"]["tier"], Value("silver"));
    EXPECT_FALSE(anna.save(R"({"karmaInfo": {"contestRewardClaimDates": {"0": 5}}})")["contestData"].has("result"));
    EXPECT_FALSE(anna.save(R"({"karmaInfo": null})")["contestData"].has("result"));
}

TEST_F(SocialServices, aContestBeginsAnotherGroupWhenOneIsFull)
{
    const ServedContent content;
    content.change([](const ServedContent::Files& files) { Value(files.contests).set("groupSize", 2); });
    const auto ownBackend = make<InProcessBackend>(content.folder());
    std::string sizes;
    for (const char* name : {"dora", "emil", "fred"}) {
        OtherPlayer player(ownBackend, name, R"({"level": 12})");
        earnKarma(player, 2500);
        sizes += concat({player.ask("retrieveLeaderboard", {{"contestId", 0}})["leaderboard"].size(), " "});
    }
    EXPECT_EQ(sizes, "1 2 1 ");
}

TEST_F(SocialServices, aContestKeepsTheRulesThatItBeganWith)
{
    const ServedContent content;
    const auto ownBackend = make<InProcessBackend>(content.folder());
    OtherPlayer dora(ownBackend, "dora", R"({"level": 12})");
    const Value running = earnKarma(dora, 2500);
    content.change([](const ServedContent::Files& files) {
        Value contests = files.contests["contests"];
        contests.insert(0, contests[1]);
        contests[1].set("tiers", Value::record());
    });
    EXPECT_EQ(toJson(dora.save()["contestData"]["rewards"]), toJson(running["rewards"]));
    ownBackend->nowMillis = running["currentContestEndDate"].number() * 1000;
    const Value result = dora.save()["contestData"]["result"];
    EXPECT_EQ(toJson(result["rewards"]), toJson(running["rewards"][toText(result["tier"])]));
}

TEST_F(SocialServices, aContestGoesOnWhenItsCalendarIsBack)
{
    const std::pair<const char*, void (*)(const Value& calendar)> faults[] = {
        {"no contests", [](const Value& calendar) { Value(calendar).set("contests", Value::list()); }},
        {"a misspelt period", [](const Value& calendar) { Value(calendar).remove("periodHours"); }},
        {"a misspelt length", [](const Value& calendar) { Value(calendar).set("lengthHours", "68 h"); }}};
    const ServedContent content;
    const auto ownBackend = make<InProcessBackend>(content.folder());
    OtherPlayer dora(ownBackend, "dora", R"({"level": 12})");
    earnKarma(dora, 2500);
    for (const auto& [name, misspell] : faults) {
        content.change([&](const ServedContent::Files& files) { misspell(files.contests); });
        EXPECT_EQ(toJson(dora.save()["contestData"]), "{}") << name;
        content.restore();
        EXPECT_FALSE(dora.save()["contestData"].has("resetContest")) << name;
    }
}

TEST_F(SocialServices, aMisspeltTierOfAContestShutsNobodyOut)
{
    const std::tuple<const char*, std::function<void(Value contest)>, const char*> slips[] = {
        {"percent", [](Value contest) { contest["tiers"]["emerald"].remove("percent"); }, "gold"},
        {"tiers", [](Value contest) { contest.remove("tiers"); }, "none"}};
    for (const auto& [name, misspell, tier] : slips) {
        SCOPED_TRACE(name);
        const ServedContent content;
        const auto ownBackend = make<InProcessBackend>(content.folder());
        content.change([&](const ServedContent::Files& files) {
            for (const Value& contest : files.contests["contests"].items())
                misspell(contest);
        });
        OtherPlayer dora(ownBackend, "dora", R"({"level": 12})");
        const Value running = earnKarma(dora, 2500);
        content.restore();
        ownBackend->nowMillis = running["currentContestEndDate"].number() * 1000;
        EXPECT_EQ(dora.load()["contestData"]["result"]["tier"], Value(tier));
    }
}

TEST_F(SocialServices, noReplyHasAnothersSecretsAndADeletionLeavesOnlyTheSale)
{
    bert.save(R"({"coins": 31337, "messagingPermission": 1, "blockedUsers": [3]})");
    anna.save(twoPlants);
    anna.ask("addFollower", {{"followingId", bert.uid}});
    bert.ask("addFollower", {{"followingId", anna.uid}});
    bert.write(anna.uid, "hello");
    bert.sell("bread", 1, 5, true);
    Value sale = anna.sell("flour", 1, 5);
    sale.set("buyerPlatformId", bert.deviceId);
    bert.buy(anna.uid, sale);
    help(bert, anna.uid, 0);

    const auto allReplies = [&] {
        std::string all = toJson(anna.load()) + toJson(anna.save());
        for (const char* service : {"getFriendData", "getFriendsData", "getFollowers", "getFollowing", "getUserByName",
                 "getUserSummaries", "updateConversations", "getDeruvaDaze", "retrieveLeaderboard"})
            all += toJson(anna.ask(service,
                {{"friendPlatform", "player"}, {"friendPlatformId", bert.uid}, {"profileName", "bert"},
                    {"uids", Value::list({bert.uid})}, {"contestId", 0},
                    {"conversations", Value::record({{"getConversations", "all"}})}}));
        return all;
    };
    const std::string before = allReplies();
    EXPECT_THAT(before, Not(HasSubstr("\"error\"")));
    for (const char* secret : {"device of bert", "31337", "\"blockedUsers\":[3]"})
        EXPECT_THAT(before, Not(HasSubstr(secret)));

    bert.ask("deleteUser", {{"platform", "android"}, {"platformId", bert.deviceId}});
    const std::string after = allReplies();
    for (const char* trace : {"bert", "Bert", "hello", "\"cost\""}) {
        EXPECT_THAT(before, HasSubstr(trace));
        EXPECT_THAT(after, Not(HasSubstr(trace)));
    }
    EXPECT_EQ(pendingOf(anna).size(), 2U);
}

TEST_F(SocialServices, aSocialIdFindsAFarmButNeverOpensIt)
{
    anna.ask("checkAccount", {{"checkPlatform", "facebook"}, {"checkPlatformId", "42"}});
    const Value friends =
        parseJson(R"([{"platform_id": "42"}, {"platform_id": "device of cleo", "platform": "android"}])");
    const Value installed = bert.ask("getFriendsData", {{"friends", friends}})["installedFriends"];
    EXPECT_EQ(installed.size(), 1U);
    EXPECT_EQ(installed["facebook::42"]["uid"], Value(anna.uid));
    EXPECT_TRUE(
        bert.ask("getUserData", {{"platform", "facebook"}, {"platformId", "42"}, {"multiplePromos", 1}}).has("error"));
    EXPECT_TRUE(
        bert.ask("checkAccount", {{"checkPlatform", "android"}, {"checkPlatformId", anna.deviceId}}).has("error"));

    backend->trustStore();
    anna.ask("saveUserData", {{"userData", anna.record}, {"potbuckPipeActions", R"(["resupplyGizmo"])"}});
    const auto balanceOf = [&](const char* platform, std::string_view id) {
        return toInt(bert.ask(
            "getGameSettings", {{"platform", platform}, {"platformId", id}})["potbuckPipeUser"]["potbuckBalance"]);
    };
    EXPECT_EQ(balanceOf("android", anna.deviceId), 1);
    EXPECT_EQ(balanceOf("facebook", "42"), 0);
}

TEST_F(SocialServices, eachDeviceOfADeletedFarmSaysSo)
{
    anna.ask("checkAccount", {{"checkPlatform", "facebook"}, {"checkPlatformId", "42"}});
    bert.ask(
        "switchAccount", {{"socialPlatform", "facebook"}, {"socialPlatformId", "42"}, {"usePlatform", "facebook"}});
    const auto statusOf = [&](const OtherPlayer& player) {
        return toText(
            cleo.ask("getUserDeletionStatus", {{"platform", "android"}, {"platformId", player.deviceId}})["status"]);
    };
    EXPECT_EQ(bert.load()["user"]["uid"], Value(anna.uid));
    bert.ask("deleteUser", {{"platform", "android"}, {"platformId", bert.deviceId}});
    EXPECT_EQ(statusOf(anna), "STATUS_DONE");
    EXPECT_EQ(statusOf(bert), "STATUS_DONE");
    anna.load();
    EXPECT_EQ(statusOf(anna), "STATUS_UNKNOWN");
    EXPECT_EQ(statusOf(bert), "STATUS_DONE");
}

TEST(Schema, takesOverThePlayersOfAnOlderDatabase)
{
    device::TestDevice device;
    const std::string file = device.folder + "/players.db";
    {
        backend::Database old(file);
        for (const char* statement :
            {"CREATE TABLE secrets (backend TEXT, giftBox TEXT)", "INSERT INTO secrets VALUES ('a', 'b')",
                "CREATE TABLE players (uid INTEGER PRIMARY KEY AUTOINCREMENT, platform, platformId, userData)",
                "CREATE TABLE sessions (uid INTEGER PRIMARY KEY REFERENCES players, sessionKey, savedAt)",
                "CREATE TABLE deleted (platform, platformId)",
                R"(INSERT INTO players VALUES (4, 'android', 'me', '{"level":7}'), (5, 'android', 'odd', '{'),
                     (9, 'android', 'gone', '{}'))",
                "DELETE FROM players WHERE uid = 9", "INSERT INTO sessions VALUES (4, 'key', 0)",
                "PRAGMA user_version = 3"})
            old.run(statement);
    }
    backend::PlayerStore players(file);
    EXPECT_EQ(players.secrets().giftBox, "b");
    EXPECT_EQ(players.findOrAdd("android", "me", "{}").uid, 4);
    EXPECT_EQ(players.userData(4), R"({"level":7})");
    EXPECT_EQ(backend::Profiles(players.database()).find(4, 0)->card["level"], Value(7));
    EXPECT_EQ(players.findOrAdd("android", "new", "{}").uid, 10);
}

} // namespace
