/*
 * Sends requests to a local server and checks which handler hears of the outcome, how often and
 * with what text. The handlers from note() write into the shared list calls, and the tests run the
 * device until that list has grown. Where silence or a single call is expected, settle() sends one
 * more request first, so that a late extra call would still be seen. The last test sends through
 * BackendBase to a server that checks signatures itself.
 */
#include "corvex/remote/http/Request.h"

#include "corvex/core/BackendBase.h"
#include "corvex/Corvex.h"
#include "tests/support/LocalServer.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/SentForm.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

using namespace corvex;
using device::LocalServer;
using testing::ElementsAre;

namespace {

const std::string secret = "not a secret";

struct RequestTest : testing::Test {
    LocalServer server;
    device::TestDevice device;
    Runtime runtime{&device};
    std::vector<std::string> calls; // "success" or "error", each with the error text.

    // The error text is added whenever an error is present, even an empty one, so "success: " and
    // "success" are different outcomes. The handler keeps a pointer to the fixture.
    Request::Handler note(std::string name)
    {
        return unowned([this, name](const Response& response) {
            calls.push_back(name + (response.error() ? ": " + *response.error() : ""));
        });
    }
    // Sets both handlers but does not send, so a test can still replace or clear one. Without a
    // checker, replies need no signature.
    Ref<Request> newRequest(const std::string& url, Ref<Authenticator> checker = nullptr)
    {
        auto request = make<Request>(url, Value(), make<JSONResponse>(checker));
        request->setOnSuccess(note("success"));
        request->setOnError(note("error"));
        return request;
    }
    /// Waits for one more request, so that whatever the earlier ones still had to say is said.
    void settle()
    {
        server.answer("/settled", {.body = "{}"});
        bool isSettled = false;
        auto last = make<Request>(server.url("/settled"), Value(), make<JSONResponse>());
        // Sets a local flag instead of adding to calls, so that waiting does not change what the
        // tests count.
        last->setOnSuccess(unowned([&](const Response&) { isSettled = true; }));
        last->send();
        device.runUntil([&] { return isSettled; });
    }
};

// The name becomes part of the test's name, so it must be unique and hold only letters, digits and
// underscores. The outcome is a regular expression that has to match the whole recorded text.
struct AnswerCase {
    std::string name;
    LocalServer::Reply reply;
    std::string outcome;

    friend void PrintTo(const AnswerCase& one, std::ostream* out) { *out << one.reply.body; }
};
struct RequestAnswer : RequestTest, testing::WithParamInterface<AnswerCase> {};

TEST_P(RequestAnswer, isReportedOnceAndToTheRightOne)
{
    server.answer("/service", GetParam().reply);
    const auto request = newRequest(server.url("/service"));
    // Only the case "silence" has a delay: its reply takes 30 s, so the limit of 0.2 s runs out
    // first.
    if (GetParam().reply.delaySeconds > 0) // The others may take their time on a busy machine.
        request->setSilenceLimit(0.2);
    request->send();
    device.runUntil([&] { return !calls.empty(); });
    // Must come before the count, or a second report of the same request could arrive unnoticed.
    settle();
    ASSERT_EQ(calls.size(), 1);
    EXPECT_THAT(calls[0], testing::MatchesRegex(GetParam().outcome));
    EXPECT_TRUE(request->isDisposed());
}

// Any body that parses as JSON goes to the success handler, even when it names an error: "" and
// false count as errors there, null does not. A body that does not parse goes to the error handler
// together with its text. A short reply, a status of 500 and silence are stream errors. In the
// last case the reported text stops before the word sessionKey, so the key's value stays out of
// the message.
INSTANTIATE_TEST_SUITE_P(Servers, RequestAnswer,
    testing::Values(AnswerCase{"record", {.body = R"({"a": 1})"}, "success"},
        AnswerCase{"emptyList", {.body = "[]"}, "success"}, AnswerCase{"null", {.body = "null"}, "success"},
        AnswerCase{"errorOfTheService", {.body = R"({"error": "x", "a": 1})"}, "success: x"},
        AnswerCase{"emptyError", {.body = R"({"error": ""})"}, "success: "},
        AnswerCase{"errorThatIsNone", {.body = R"({"error": null})"}, "success"},
        AnswerCase{"flagAsError", {.body = R"({"error": false})"}, "success: false"},
        AnswerCase{"errorPage", {.body = "<html>Sorry</html>"}, "error: .+ : <html>Sorry</html>"},
        AnswerCase{"nothingAtAll", {.body = ""}, "error: .+ : "},
        AnswerCase{"halfAReply", {.body = R"({"a": 1})", .missingBytes = 3}, "error: streamError: .+"},
        AnswerCase{"brokenServer", {.body = "{}", .status = 500}, "error: streamError: .+status 500"},
        AnswerCase{"silence", {.body = "{}", .delaySeconds = 30}, "error: streamError: .+said nothing.+"},
        AnswerCase{"sessionKeyInAWrongPlace", {.body = R"(Notice: x {"uid": 1, "sessionKey": "hidden"})"},
            "error: .+ : Notice: x .\"uid\": 1, \""}),
    [](const auto& test) { return test.param.name; });

TEST_F(RequestTest, aReplyWithTheWrongSignatureIsRefused)
{
    server.answer("/service", {.body = R"({"a": 1, "api_signature": "AAAA"})"});
    // The test keeps no reference to this request, and its answer must come all the same.
    newRequest(server.url("/service"), make<HMACAuthenticator>(secret))->send();
    device.runUntil([&] { return !calls.empty(); });
    EXPECT_THAT(calls, ElementsAre("error: authError"));
}

TEST_F(RequestTest, nobodyHearsWhatNobodyAskedFor)
{
    server.answer("/good", {.body = "{}"});
    server.answer("/bad", {.body = "no JSON"});
    // Without a success handler a request stays silent even for "no JSON", although its error
    // handler is still set.
    for (const std::string path : {"/good", "/bad"}) {
        const auto onlyForErrors = newRequest(server.url(path));
        onlyForErrors->setOnSuccess(nullptr);
        onlyForErrors->send();
    }
    const auto onlyForSuccess = newRequest(server.url("/bad"));
    onlyForSuccess->setOnError(nullptr);
    onlyForSuccess->send();
    const auto cancelled = newRequest(server.url("/good"));
    cancelled->send();
    // Disposed after sending, so the reply that is still to come must reach neither handler.
    cancelled->dispose();
    settle();
    EXPECT_TRUE(calls.empty());
}

TEST_F(RequestTest, withoutAnAddressLeavesALine)
{
    LogRecorder log;
    // Nothing is waited for here: the log line has to be written by the time send() returns.
    newRequest("")->send();
    EXPECT_TRUE(log.has("No url supplied to request"));
    EXPECT_TRUE(calls.empty());
}

TEST_F(RequestTest, aCallbackThatFailsEndsTheRequestAllTheSame)
{
    // The reporter is not handed to anything, so being alive must be enough for it to receive the
    // error.
    struct Failures : FailureReporter {
        void onFailure(const Error&) override { ++count; }
        int count = 0;
    } failures;
    server.answer("/service", {.body = "{}"});
    const auto request = newRequest(server.url("/service"));
    request->setOnSuccess(unowned([](const Response&) { throw Error("A fault of the caller."); }));
    request->send();
    device.runUntil([&] { return failures.count > 0; });
    EXPECT_TRUE(request->isDisposed());
    // Gives a second report time to show up. The error thrown by the success handler must not
    // reach the error handler as well.
    settle();
    EXPECT_EQ(failures.count, 1);
    EXPECT_TRUE(calls.empty());
}

/// A server that only answers those who know the secret.
LocalServer::Reply answerSigned(const LocalServer::Request& request)
{
    // A GET request carries its parameters in the address, the others in the body.
    const SentForm form(request.method == "GET" ? request.query : request.body);
    // A refusal is still valid JSON, so it reaches the success handler with an error text.
    return {.body = form.isSignedWith(secret) ? R"({"ok": true})" : R"({"error": "Who are you?"})"};
}

TEST_F(RequestTest, theBackendAcceptsWhatIsSigned)
{
    for (const std::string path : {"/service/saveUserData", "/purchases/verify"})
        server.answer(path, answerSigned);
    Corvex::properties().backendBaseUrl = server.url();
    const auto backend = make<BackendBase>();
    const Value params = Value::record({{"userData", R"({"name": "Zoë & Co"})"}, {"ids", Value::list({1, 2})}});

    backend->setRequestAuthenticator(make<HMACAuthenticator>("another secret"));
    backend->request("saveUserData", params, note("unknown"));
    // Each request is awaited before the next one is sent, which fixes the order of calls.
    device.runUntil([&] { return calls.size() == 1; });
    backend->setRequestAuthenticator(make<HMACAuthenticator>(secret));
    const Ref<Request> request = backend->request("saveUserData", params, note("saved"));
    device.runUntil([&] { return calls.size() == 2; });
    // This call takes a whole address, while request() takes a name and puts it behind the base
    // address and "/service/".
    backend->requestVerify(server.url("/purchases/verify?"), params, note("verified"));
    device.runUntil([&] { return calls.size() == 3; });
    EXPECT_THAT(calls, ElementsAre("unknown: Who are you?", "saved", "verified"));
    // Signing writes the timestamp into the record that was passed in, so params holds it too
    // although it is const.
    EXPECT_EQ(request->getParam("timestamp"), numberToText(params["timestamp"].number()));

    // The version is appended to the name: "saveUserData" and "2" lead to /service/saveUserData2.
    Corvex::properties().backendVersion = "2";
    server.answer("/service/saveUserData2", answerSigned);
    backend->request("saveUserData", params, note("saved"));
    device.runUntil([&] { return calls.size() == 4; });
    EXPECT_EQ(calls.back(), "saved");
}

} // namespace
