#include "backend/PlayerStore.h"
#include "base/Json.h"
#include "corvex/Corvex.h"
#include "tests/support/LocalServer.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/backend/LocalBackend.h"

#include <gmock/gmock.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <sys/resource.h>
#include <sys/wait.h>
#include <thread>

using namespace zezuvuro;
using testing::HasSubstr;

namespace {

/// A game and the backend that it started, over the real network.
struct BackendTest : testing::Test {
    BackendTest()
    {
        write("settings-en.json", R"({"language": "en", "staticData": {"tweakables": {"price": 5}}})");
        write("newPlayer.json", R"({"isNew": true, "coins": 20})");
        write("assets/sounds/tap.mp3", "tap");
        runtime.provide<DialogUtil>(dialogs);
        start();
    }
    void write(const std::string& file, const std::string& text) { device::writeFile(content + "/" + file, text); }
    void start()
    {
        backend = nullptr;
        backend = std::make_unique<LocalBackend>(device.folder + "/players", content);
        backend->access().use();
    }

    /// The whole reply, or the text "error: …".
    Value ask(const std::string& service, const Value& params = {}, double timestamp = Backend::now)
    {
        Value reply;
        const auto onFailure = [&](const Response& response) { reply = "error: " + response.error().value_or("none"); };
        Backend::instance()->request(service, params,
            unowned([&](const Response& response) { reply = response.params(); }), unowned(onFailure), timestamp);
        device.runUntil([&] { return !reply.isAbsent(); });
        return reply;
    }
    /// As the game does at its start. Gives the saved record.
    std::string load(const std::string& player = "me")
    {
        const Value reply = ask("service/getUserData",
            Value::record({{"platform", "android"}, {"platformId", player}, {"multiplePromos", true}}));
        if (!reply.isRecord())
            return toText(reply);
        Backend::instance()->setSessionKey(toText(reply["user"]["sessionKey"]));
        publicIds[player] = toText(reply["user"]["uid"]);
        return toJson(reply["user"]["userData"]);
    }
    Value save(const std::string& userData, double timestamp = 1000, const std::string& player = "me")
    {
        return ask("service/saveUserData",
            Value::record({{"platform", "android"}, {"platformId", player}, {"userData", userData}}), timestamp);
    }
    Value visit(const std::string& platform, const std::string& id)
    {
        return ask("service/getFriendData", Value::record({{"friendPlatform", platform}, {"friendPlatformId", id}}));
    }

    std::map<std::string, std::string> publicIds; ///< Of the players who have loaded, by their devices' ids.
    device::TestDevice device;
    const std::string content = device.folder + "/content";
    Runtime runtime{&device};
    const Ref<RecordedDialogs> dialogs = make<RecordedDialogs>();
    std::unique_ptr<LocalBackend> backend;
};

TEST_F(BackendTest, keepsWhatAPlayerHas)
{
    EXPECT_EQ(load(), R"({"isNew":true,"coins":20})");
    const std::string record = R"({"name":"Zoë & Co + 100 %25 🌱","list":[1,0.5,null,{}],"coins":1e+21})";
    EXPECT_TRUE(save(record).isRecord());
    EXPECT_EQ(load("someone else"), R"({"isNew":true,"coins":20})");
    EXPECT_EQ(load(), record);

    const std::string giftBoxSecret = Corvex::platformProperties().giftBoxSecret;
    EXPECT_EQ(giftBoxSecret.size(), 32);
    start();
    EXPECT_EQ(load(), record);
    EXPECT_EQ(Corvex::platformProperties().giftBoxSecret, giftBoxSecret);
    for (const auto& file : std::filesystem::directory_iterator(device.folder + "/players"))
        EXPECT_EQ(file.status().permissions() & std::filesystem::perms(077), std::filesystem::perms::none) << file;
}

TEST_F(BackendTest, deletesAPlayerOnlyForTheirOwnSession)
{
    const Value me = Value::record({{"platform", "android"}, {"platformId", "me"}});
    const auto status = [&] { return toText(ask("service/getUserDeletionStatus", me)["status"]); };
    load();
    const std::string older = Backend::instance()->sessionKey();
    load();
    const std::string own = Backend::instance()->sessionKey();
    save(R"({"farmName":"Turnip Hollow"})");
    load("friend");
    save(R"({"level":7})", 1000, "friend");
    for (const std::string& session : {Backend::instance()->sessionKey(), older, std::string()}) {
        Backend::instance()->setSessionKey(session);
        EXPECT_THAT(toText(ask("service/deleteUser", me)), HasSubstr("error"));
    }
    EXPECT_EQ(status(), "STATUS_UNKNOWN");

    Backend::instance()->setSessionKey(own);
    EXPECT_TRUE(ask("service/deleteUser", me).isRecord());
    EXPECT_TRUE(ask("service/deleteUser", me).isRecord()) << "The first reply may have been lost.";
    for (const auto& file : std::filesystem::directory_iterator(device.folder + "/players"))
        EXPECT_EQ(device::readFile(file.path()).find("Turnip Hollow"), std::string::npos) << file;
    // The game that is still open brings nothing back.
    EXPECT_THAT(toText(save(R"({"coins":9})", 2000)), HasSubstr("FARM_OPENED_ELSEWHERE"));
    EXPECT_THAT(toText(ask("service/getUserData", me)), HasSubstr("FARM_OPENED_ELSEWHERE"));
    start();
    EXPECT_EQ(status(), "STATUS_DONE");

    EXPECT_EQ(load(), R"({"isNew":true,"coins":20})");
    EXPECT_EQ(status(), "STATUS_UNKNOWN");
    EXPECT_EQ(load("friend"), R"({"level":7})");
}

TEST_F(BackendTest, showsAVisitorTheFarmAndNothingPrivate)
{
    load("me");
    load("the friend's device");
    save(concat({R"({"level": 7, "farmName": "Turnip Hollow", "coins": 5, "purchaseCount": 2, "randomSeed": 9,
        "giftItems": [], "aKeyOfTomorrow": 1, "socialActions": {"helpRequests": [], "friendActions": {"8": 1},
        "helpedMeFriendIds": ["8"]}, "blockedUsers": [8, )",
             publicIds["me"], "]}"}),
        1000, "the friend's device");
    const std::string id = publicIds["the friend's device"];

    load("me");
    const Value reply = visit("player", id);
    EXPECT_THAT(toJson(reply), Not(HasSubstr("device")));
    const Value farm = reply["friendData"];
    EXPECT_EQ(toJson(farm["userData"]),
        concat({R"({"farmName":"Turnip Hollow","level":7,"socialActions":{"helpRequests":[]},"blockedUsers":[)",
            publicIds["me"], "]}"}));
    EXPECT_EQ(concat({toText(farm["platform"]), " ", toText(farm["platformId"]), " ", toText(farm["firstName"])}),
        "player " + id + " Turnip Hollow");
    EXPECT_FALSE(farm.has("sessionKey"));

    load("someone who is not blocked");
    EXPECT_EQ(toJson(visit("player", id)["friendData"]["userData"]["blockedUsers"]), "[]");
    const std::pair<std::string, std::string> nobodies[] = {
        {"android", "the friend's device"}, {"android", id}, {"player", id + "x"}, {"player", "99"}, {"player", ""}};
    for (const auto& [platform, nobody] : nobodies)
        EXPECT_THAT(toText(visit(platform, nobody)), HasSubstr("unknown")) << platform << " " << nobody;
}

TEST_F(BackendTest, theIdOfAVisitOpensNoFarm)
{
    load("friend");
    save(R"({"level":7})", 1000, "friend");
    for (const char* platform : {"player", "android"}) {
        Value asFriend = Value::record({{"platform", platform}, {"platformId", publicIds["friend"]},
            {"multiplePromos", true}, {"userData", "{}"}});
        const Value user = ask("service/getUserData", asFriend)["user"];
        EXPECT_TRUE(truthy(user["userData"]["isNew"]));
        Backend::instance()->setSessionKey(toText(user["sessionKey"]));
        ask("service/saveUserData", asFriend);
        ask("service/deleteUser", asFriend);
    }
    EXPECT_EQ(load("friend"), R"({"level":7})");
}

TEST_F(BackendTest, servesOnlyTheNewestSessionOnceThePlayerIsLoaded)
{
    load();
    const std::string older = Backend::instance()->sessionKey();
    load();
    const std::string newest = Backend::instance()->sessionKey();
    const Value params = Value::record({{"platform", "android"}, {"platformId", "me"}, {"userData", "{}"},
        {"friendPlatform", "player"}, {"friendPlatformId", publicIds["me"]}});
    for (const char* service : {"service/getUserData", "service/saveUserData", "service/deleteUser",
             "service/getFriendData", "service/getPendingActions", "service/openGachaChest", "purchases/claim"})
        for (const std::string& session : {older, std::string()}) {
            Backend::instance()->setSessionKey(session);
            EXPECT_THAT(toText(ask(service, params)), HasSubstr("FARM_OPENED_ELSEWHERE")) << service;
        }
    Backend::instance()->setSessionKey(newest);
    EXPECT_TRUE(save("{}").isRecord()) << "An old game's look for news has ended the newest session.";
}

TEST_F(BackendTest, keepsFarmsOfGuestsWhoBringTheContentOfTheirOwnVersion)
{
    write("news.json", R"({"messageId": "the host's"})");
    write("questChains.json",
        R"({"firstStart": 0, "periodSeconds": 1e10, "lengthSeconds": 1, "chains": [{"key": "tea"}]})");
    load();
    save(R"({"coins":9})");

    const std::string ownContent = device.folder + "/ownContent", invitation = device.folder + "/access.json";
    device::writeFile(ownContent + "/settings-en.json", R"({"staticData": {"tweakables": {"price": 7}}})");
    device::writeFile(ownContent + "/assets/sounds/pop.mp3", "pop");
    const BackendAccess& host = backend->access();
    device::writeFile(invitation,
        toJson(Value::record({{"address", host.address.substr(0, host.address.size() - 1)}, // As hosts may write it.
            {"backendSecret", host.backendSecret}, {"giftBoxSecret", host.giftBoxSecret}})));
    std::optional<LocalBackend> relay(std::in_place, "", ownContent, invitation);
    relay->access().use();
    EXPECT_EQ(load(), R"({"coins":9})");
    EXPECT_TRUE(ask("service/getUserData")["messageOfTheDay"].isNothing());
    const Value own = ask("service/getGameSettings", Value::record({{"language", "en"}}));
    EXPECT_EQ(own["staticData"]["tweakables"]["price"], Value(7));
    EXPECT_EQ(own["assets"][0]["path"], Value("assets/sounds/pop.mp3"));
    EXPECT_EQ(own["assetBaseUrl"], Value(relay->access().address));
    EXPECT_TRUE(own["limitedTimeQuestChains"].has("tea_1")) << "They go with the farm.";

    ::kill(backend->processId(), SIGSTOP);
    Backend::instance()->request("service/getGameSettings");
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    const auto end = std::chrono::steady_clock::now();
    relay.reset();
    EXPECT_LT(std::chrono::steady_clock::now() - end, std::chrono::seconds(5)) << "The friend's backend hangs.";
    ::kill(backend->processId(), SIGCONT);
}

TEST_F(BackendTest, aFriendsBackendCannotFillTheMemoryOfItsGuests)
{
    device::LocalServer host;
    host.answer("/service/getFollowers", {.body = "[" + std::string(17 << 20, ' ') + "]"}); // It travels packed.
    const std::string invitation = device.folder + "/access.json";
    device::writeFile(invitation,
        toJson(Value::record({{"address", host.url("/")}, {"backendSecret", "a"}, {"giftBoxSecret", "b"}})));
    LocalBackend relay("", content, invitation);
    relay.access().use();
    EXPECT_THAT(toText(ask("service/getFollowers")), HasSubstr("error"));
}

TEST_F(BackendTest, tellsGamesWithoutARelayToUpdate)
{
    Corvex::platformProperties().clientVersion = "0.1";
    for (const auto& [language, text] :
        {std::pair("en", "update it with git pull"), std::pair("de", "aktualisiere es")})
        EXPECT_THAT(toText(ask("service/getGameSettings", Value::record({{"language", language}}))), HasSubstr(text));
}

TEST_F(BackendTest, servesTheContentAsItIsRightNow)
{
    const Value settings = ask("service/getGameSettings", Value::record({{"language", "en"}}));
    EXPECT_EQ(settings["staticData"]["tweakables"]["price"], Value(5));
    EXPECT_GT(settings["zodavRolloverTime"].number(), settings["serverTime"].number());
    ASSERT_EQ(settings["assets"].size(), 1);
    const Value asset = settings["assets"][0];
    EXPECT_EQ(asset["size"], Value(3));

    std::string file;
    device.http->send({.url = toText(settings["assetBaseUrl"]) + toText(asset["path"])},
        unowned([&](device::HttpReply& reply) { file = reply.isComplete() ? reply.body : reply.error; }));
    device.runUntil([&] { return !file.empty(); });
    EXPECT_EQ(file, "tap");

    write("settings-en.json", R"({"staticData": {"tweakables": {"price": 6}}})");
    write("assets/sounds/tap.mp3", "TAP");
    const Value changed = ask("service/getGameSettings", Value::record({{"language", "fr"}}));
    EXPECT_EQ(changed["staticData"]["tweakables"]["price"], Value(6));
    EXPECT_NE(changed["assets"][0]["checksum"], asset["checksum"]);
    for (const std::string& language : {std::string(400, 'x'), std::string("en/../../newPlayer")})
        EXPECT_EQ(toJson(ask("service/getGameSettings", Value::record({{"language", language}}))["staticData"]),
            toJson(changed["staticData"]));
}

TEST_F(BackendTest, neverSendsFilesFromElsewhere)
{
    for (const std::string path : {"assets/../newPlayer.json", "assets/%2e%2e/newPlayer.json", "newPlayer.json",
             "assets/sounds", "assets/nothing.png"}) {
        device::HttpReply answer;
        bool isThere = false;
        device.http->send({.url = backend->access().address + path}, unowned([&](device::HttpReply& reply) {
            answer = reply;
            isThere = true;
        }));
        device.runUntil([&] { return isThere; });
        EXPECT_THAT(answer.body, Not(HasSubstr("coins"))) << path;
    }
}

TEST_F(BackendTest, asksNobodyToWaitForTheirDeletion)
{
    EXPECT_EQ(
        ask("service/getUserDeletionStatus", Value::record({{"platform", "android"}, {"platformId", "new"}}))["status"],
        Value("STATUS_UNKNOWN"));
}

TEST_F(BackendTest, opensChestsAndTellsWhatCouldBeInThem)
{
    load();
    write("chests.json", R"({"trunk": [[{"type": "card", "item": "mill", "minQuantity": 2, "maxQuantity": 2}]]})");
    EXPECT_EQ(toJson(ask("service/openGachaChest", Value::record({{"gachaChestId", "trunk"}}))["rewards"]),
        R"([{"type":"card","item":"mill","quantity":2}])");
    const Value summary =
        ask("service/getGachaChestSummaries", Value::record({{"gachaChestIds", Value::list({"trunk"})}}));
    EXPECT_EQ(summary["gachaChestSummaries"]["trunk"]["slots"][0][0][0]["maxQuantity"], Value(2));
    EXPECT_THAT(toText(ask("service/openGachaChest", Value::record({{"gachaChestId", "golden"}}))),
        HasSubstr("There is no chest"));
}

TEST_F(BackendTest, sellsNothingForRealMoney)
{
    load();
    EXPECT_EQ(toJson(ask("purchases/claim")), R"({"messages":{}})");
    std::string dealtWith;
    Backend::instance()->requestVerify(Corvex::properties().backendBaseUrl + "purchases/verify?",
        Value::record({{"orders", R"({"t1":{"sku":"pot"}})"}}),
        unowned([&](const Response& response) { dealtWith = toJson(response.params()); }));
    device.runUntil([&] { return !dealtWith.empty(); });
    EXPECT_EQ(dealtWith, "[]");
}

TEST_F(BackendTest, refusesWhatIsWrongAndKeepsTheRecord)
{
    load();
    const std::string record = R"({"coins":300})";
    save(record);
    for (const std::string broken : {"", "no JSON", "[1]", R"({"coins":3)"})
        EXPECT_THAT(toText(save(broken)), HasSubstr("error: ")) << broken;
    EXPECT_THAT(toText(save("{}", 2000, "stranger")), HasSubstr("error: "));
    EXPECT_EQ(toText(save("{}", NAN)), "error: The saved farm has no time.");
    EXPECT_THAT(toText(ask("service/getUserData", Value::record({{"multiplePromos", true}}))), HasSubstr("is missing"));
    EXPECT_THAT(toText(ask("service/teleport")), HasSubstr("teleport"));
    EXPECT_THAT(toText(ask("service/checkAccount")), HasSubstr("cannot check accounts"));

    const std::string secret = std::exchange(Corvex::platformProperties().backendSecret, "guessed");
    EXPECT_THAT(toText(save("{}")), HasSubstr("signature"));
    Corvex::platformProperties().backendSecret = secret;
    EXPECT_EQ(load(), record);
}

TEST_F(BackendTest, savesOnlyForTheLastOneWhoLoaded)
{
    load();
    const std::string session = Backend::instance()->sessionKey();
    const Value player = Value::record({{"platform", "android"}, {"platformId", "me"}});
    EXPECT_EQ(ask("service/getUserData", player)["user"]["sessionKey"], Value(session))
        << "Looking for news is no new start.";
    EXPECT_TRUE(save(R"({"coins":1})").isRecord());

    load(); // On another device.
    Backend::instance()->setSessionKey(session);
    EXPECT_THAT(toText(save(R"({"coins":2})")), HasSubstr("FARM_OPENED_ELSEWHERE"));
    ASSERT_EQ(dialogs->dialogs.size(), 1);
    EXPECT_THAT(dialogs->dialogs[0].text, HasSubstr("FARM_OPENED_ELSEWHERE"));
    EXPECT_EQ(load(), R"({"coins":1})");
}

TEST_F(BackendTest, theSaveThatWasSentLastStays)
{
    load();
    int answers = 0;
    const auto count = unowned([&](const Response&) { ++answers; });
    for (int i = 20; i > 0; --i) // All at once, in the wrong order.
        Backend::instance()->request("service/saveUserData",
            Value::record(
                {{"platform", "android"}, {"platformId", "me"}, {"userData", concat({"{\"save\":", i, "}"})}}),
            count, {}, 1000 + i);
    device.runUntil([&] { return answers == 20; });
    EXPECT_EQ(load(), R"({"save":20})");
}

TEST_F(BackendTest, aFullDiskCostsOnlyTheNewRecord)
{
    load();
    const std::string record = R"({"coins":300})";
    save(record);

    rlimit old{};
    getrlimit(RLIMIT_FSIZE, &old);
    const auto oldHandler = std::signal(SIGXFSZ, SIG_IGN);
    const rlimit small{200'000, old.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    start(); // It inherits the limit.
    setrlimit(RLIMIT_FSIZE, &old);
    std::signal(SIGXFSZ, oldHandler);

    load();
    EXPECT_THAT(toText(save("{\"name\":\"" + std::string(300'000, 'x') + "\"}")), HasSubstr("error: "));
    EXPECT_THAT(Backend::instance()->storageFailure(), HasSubstr("/players/players.db"));
    EXPECT_TRUE(save(record).isRecord()) << "What still fits is still saved.";
    EXPECT_EQ(Backend::instance()->storageFailure(), "");
    start();
    EXPECT_EQ(load(), record);
}

TEST_F(BackendTest, outlastsTheSignalsThatEndItsGame)
{
    load();
    for (const int signal : {SIGINT, SIGTERM, SIGHUP}) {
        ::kill(backend->processId(), signal);
        EXPECT_TRUE(save("{}").isRecord()) << strsignal(signal);
    }
}

TEST_F(BackendTest, endsWhenTheGameCrashes)
{
    int addresses[2];
    ASSERT_EQ(pipe(addresses), 0);
    const int game = fork();
    if (game == 0) {
        LocalBackend own(device.folder + "/players", content);
        const std::string& address = own.access().address;
        [[maybe_unused]] const auto written = ::write(addresses[1], address.data(), address.size());
        ::kill(::getpid(), SIGKILL);
    }
    ::waitpid(game, nullptr, 0);
    char address[100] = {};
    ASSERT_GT(::read(addresses[0], address, sizeof address), 0);

    bool isGone = false;
    for (int tries = 0; !isGone && tries < 1000; ++tries) {
        bool isAnswered = false;
        device.http->send({.url = std::string(address) + "assets/x"}, unowned([&](device::HttpReply& reply) {
            isGone = reply.status == 0;
            isAnswered = true;
        }));
        device.runUntil([&] { return isAnswered; });
    }
    EXPECT_TRUE(isGone);
}

TEST(PlayerStore, anOlderBackendOnTheSameFileStillLetsPlayersIn)
{
    ::backend::PlayerStore players(":memory:");
    const ::backend::Player player = players.findOrAdd("android", "me", "{}");
    // As the first ones start a session.
    players.database().run(
        "INSERT OR REPLACE INTO sessions VALUES (?, ?, 0, ?, ?)", player.uid, "key", "android", "me");
    EXPECT_TRUE(players.findBySession("key"));
}

TEST(PlayerStore, keepsWhatWasSavedWhenTheProgramCrashes)
{
    device::TestDevice device;
    const std::string file = device.folder + "/players.db";
    const int backend = fork();
    if (backend == 0) {
        ::backend::PlayerStore players(file);
        const int uid = players.findOrAdd("android", "me", "{}").uid;
        players.save(uid, 1000, "{\"coins\":5}");
        ::kill(::getpid(), SIGKILL);
    }
    ::waitpid(backend, nullptr, 0);
    ::backend::PlayerStore players(file);
    EXPECT_EQ(players.userData(players.findOrAdd("android", "me", "{}").uid), "{\"coins\":5}");
}

} // namespace
