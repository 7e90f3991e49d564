#include "device/Http.h"

#include "tests/support/LocalServer.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

#include <cstdlib>

namespace device {
namespace {

using Outcome = HttpReply::Outcome;
using testing::HasSubstr;

struct HttpTest : testing::Test {
    LocalServer server;
    TestDevice device;
    std::vector<HttpReply> replies;

    Callback<void(HttpReply&)> keep()
    {
        return unowned([this](HttpReply& reply) { replies.push_back(reply); });
    }
    HttpReply fetch(HttpRequest request)
    {
        replies.clear();
        device.http->send(std::move(request), keep());
        device.runUntil([this] { return !replies.empty(); });
        return replies.front();
    }
};

TEST_F(HttpTest, aPostCarriesItsBodyAndComesBackWithStatusAndHeaders)
{
    server.answer("/save", [](const LocalServer::Request& request) {
        return LocalServer::Reply{
            .body = request.method + " " + request.body + " " + request.headers.at("content-type"),
            .contentType = "application/octet-stream"}; // Texts come compressed, with that length.
    });
    const HttpReply reply = fetch({.url = server.url("/save"), .method = "POST", .body = "a=1&b=2"});
    EXPECT_EQ(reply.outcome, Outcome::complete);
    EXPECT_EQ(reply.status, 200);
    EXPECT_EQ(reply.body, "POST a=1&b=2 application/x-www-form-urlencoded");
    EXPECT_EQ(reply.header("content-LENGTH"), std::to_string(reply.body.size()));
}

TEST_F(HttpTest, aRedirectionIsFollowed)
{
    server.answer("/old", {.redirectTo = "/new"});
    server.answer("/new", {.body = "moved"});
    EXPECT_EQ(fetch({.url = server.url("/old")}).body, "moved");
    EXPECT_EQ(fetch({.url = server.url("/old"), .method = "POST", .body = "a=1"}).status, 302) << "Nor where it leads.";
}

TEST_F(HttpTest, aServerOnThisMachineIsNotAskedThroughAProxy)
{
    server.answer("/", {.body = "here"});
    setenv("http_proxy", "http://127.0.0.1:1", 1);
    const HttpReply reply = fetch({.url = server.url("/")});
    unsetenv("http_proxy");
    EXPECT_EQ(reply.body, "here") << reply.error;
}

struct FailureCase {
    std::string name;
    std::string path;
    std::string error;

    friend void PrintTo(const FailureCase& one, std::ostream* out) { *out << one.path; }
};
struct HttpFailure : HttpTest, testing::WithParamInterface<FailureCase> {};

TEST_P(HttpFailure, isReportedOnceWithTheAddressAndTheReason)
{
    server.answer("/broken", {.body = std::string(5000, 'x'), .missingBytes = 1000});
    server.answer("/silent", {.delaySeconds = 30});
    server.answer("/large", {.body = std::string(5000, 'x')});
    const std::string& path = GetParam().path;
    const HttpReply reply = fetch({.url = path.starts_with('/') ? server.url(path) + "?signature=secret" : path,
        .silenceSeconds = path == "/silent" ? 0.1 : 10,
        .maxBytes = path == "/large" ? 4000u : 10000u});
    EXPECT_EQ(reply.outcome, Outcome::failed);
    EXPECT_THAT(reply.error, HasSubstr(path));
    EXPECT_THAT(reply.error, HasSubstr(GetParam().error));
    EXPECT_THAT(reply.error, Not(HasSubstr("secret")));
    device.run(100);
    EXPECT_EQ(replies.size(), 1);
}

INSTANTIATE_TEST_SUITE_P(Servers, HttpFailure,
    testing::Values(FailureCase{"missingFile", "/missing", "status 404"},
        FailureCase{"brokenOff", "/broken", "1000 bytes"},
        FailureCase{"silence", "/silent", "said nothing for 0.1 seconds"},
        FailureCase{"tooLarge", "/large", "more than 4000 bytes"},
        FailureCase{"nobodyThere", "http://127.0.0.1:1/", "connect"}, FailureCase{"noAddress", "http://", "URL"},
        FailureCase{"otherProtocol", "file:///etc/passwd", "rotocol"}),
    [](const auto& test) { return test.param.name; });

TEST_F(HttpTest, aCancelledRequestIsNeverHeardOf)
{
    server.answer("/slow", {.delaySeconds = 0.05});
    server.answer("/slower", {.delaySeconds = 0.15});
    const Ref<HttpTransfer> cancelled = device.http->send({.url = server.url("/slow")}, keep());
    device.http->send({.url = server.url("/slower")}, keep());
    device.run(20);
    cancelled->dispose();
    device.runUntil([this] { return !replies.empty(); });
    EXPECT_EQ(replies.size(), 1);
}

TEST_F(HttpTest, endingTheGameDoesNotWaitForSilentServers)
{
    server.answer("/silent", {.delaySeconds = 30});
    const auto start = std::chrono::steady_clock::now();
    {
        TestDevice other;
        other.http->send({.url = server.url("/silent")}, keep());
        other.run(50);
    }
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
    EXPECT_TRUE(replies.empty());
}

} // namespace
} // namespace device
