#include "zezuvuro/core/backend/Backend.h"

#include "corvex/Corvex.h"
#include "tests/support/LocalServer.h"
#include "tests/support/SentForm.h"
#include "tests/support/SmallWorld.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using device::LocalServer;

namespace {

struct GameBackendTest : testing::Test {
    GameBackendTest()
    {
        runtime.provide<DialogUtil>(dialogs);
        Corvex::properties().backendBaseUrl = server.url("/");
        Corvex::platformProperties().backendSecret = "not a secret";
        Corvex::platformProperties().clientVersion = "1.2";
    }
    /// "success" or "failure", and the dialogs that opened.
    std::string ask(const std::string& service)
    {
        std::string outcome;
        const auto note = [&](const char* name) { return unowned([&, name](const Response&) { outcome += name; }); };
        Backend::instance()->request(service, params, note("success"), note("failure"), 500);
        device.runUntil([&] { return !outcome.empty(); });
        for (const RecordedDialogs::Dialog& dialog : std::exchange(dialogs->dialogs, {}))
            outcome += ", " + dialog.text;
        return outcome;
    }

    LocalServer server;
    device::TestDevice device;
    Runtime runtime{&device};
    const Ref<RecordedDialogs> dialogs = make<RecordedDialogs>();
    const Value params = Value::record({{"id", 7}});
};

struct ReplyCase {
    std::string name, reply, outcome;

    friend void PrintTo(const ReplyCase& one, std::ostream* out) { *out << one.reply; }
};
struct GameBackendReply : GameBackendTest, testing::WithParamInterface<ReplyCase> {};

TEST_P(GameBackendReply, isScreenedForWhoeverAsked)
{
    server.answer("/service/x", {.body = GetParam().reply});
    EXPECT_EQ(ask("service/x"), GetParam().outcome);
}

INSTANTIATE_TEST_SUITE_P(Replies, GameBackendReply,
    testing::Values(ReplyCase{"record", R"({"a": 1})", "success"}, ReplyCase{"emptyList", "[]", "success"},
        ReplyCase{"flagsWithoutError", R"({"maintenance": true})", "success"},
        ReplyCase{"null", "null", "failure, BACKEND_ERROR_EMPTY_PARAMS"}, ReplyCase{"noJson", "<html>", "failure"},
        ReplyCase{"error", R"({"error": "x"})", "failure"},
        ReplyCase{"newVersion", R"({"error": "x", "newVersion": true, "maintenance": true})", "failure, newVersion"},
        ReplyCase{"maintenance", R"({"error": "x", "maintenance": true})", "failure, maintenance"},
        ReplyCase{"lostSession", R"({"error": "Sorry", "needRefresh": true})", "failure, Sorry"},
        ReplyCase{"lostSessionWithoutText", R"({"error": "", "needRefresh": true})", "failure, BACKEND_ERROR"}),
    [](const auto& test) { return test.param.name; });

TEST_F(GameBackendTest, everyRequestCarriesSessionVersionAndSignature)
{
    server.answer("/service/x", {.body = "{}"});
    Backend::instance()->setSessionKey("my session");
    EXPECT_EQ(ask("service/x"), "success");
    const SentForm form(server.requests()[0].body);
    EXPECT_TRUE(form.isSignedWith("not a secret"));
    EXPECT_THAT(form.params,
        testing::IsSupersetOf({testing::Pair("clientVersion", "1.2"), testing::Pair("id", "7"),
            testing::Pair("sessionKey", "my session"), testing::Pair("timestamp", "500")}));
    EXPECT_EQ(params.size(), 1) << "The caller may send the same parameters again.";
}

TEST_F(GameBackendTest, aFriendsFullDiskIsNotThePlayersOwn)
{
    server.answer("/service/x", {.body = R"({"error": "The disk is full.", "storageFailure": true})"});
    EXPECT_EQ(ask("service/x"), "failure");
    EXPECT_EQ(Backend::instance()->storageFailure(), "The disk is full.");
    Backend::instance()->setFriendsHost("http://10.0.0.7:8080/");
    EXPECT_EQ(ask("service/x"), "failure");
    EXPECT_EQ(Backend::instance()->storageFailure(), "");
}

TEST_F(GameBackendTest, afterAResetOnlyNewRequestsAreHeardOf)
{
    server.answer("/service/old", {.body = "{}"});
    server.answer("/service/new", {.body = "{}", .delaySeconds = 0.1});
    const auto fail = unowned([](const Response&) { ADD_FAILURE(); });
    Backend::instance()->request("service/old", {}, fail, fail);
    Backend::instance()->reset();
    EXPECT_EQ(ask("service/new"), "success");
}

} // namespace
