#include "backend/Database.h"
#include "backend/NewFarms.h"
#include "device/Crypto.h"
#include "tests/support/TestDevice.h"
#include "zezuvuro/core/backend/LocalBackend.h"

// The library was built with these, and its classes differ by them.
#define CPPHTTPLIB_OPENSSL_SUPPORT
#define CPPHTTPLIB_ZLIB_SUPPORT
#define CPPHTTPLIB_BROTLI_SUPPORT
#include <gmock/gmock.h>
#include <httplib.h>

#include <csignal>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <future>
#include <optional>
#include <sys/stat.h>
#include <unistd.h>

namespace {

/// A backend, and somebody who has found its port but does not know the secret.
struct BackendServer : testing::Test {
    /// The reply to a game's start.
    std::string begin(const std::string& id, const httplib::Headers& headers)
    {
        const std::string secret = backend->access().backendSecret;
        const std::string text = "multiplePromos=1&platform=android&platformId=" + id + secret;
        const httplib::Params form = {{"multiplePromos", "1"}, {"platform", "android"}, {"platformId", id},
            {"signature", device::toBase64(device::hmacSha1(secret, text))}};
        const httplib::Result reply = connect().Post("/service/getUserData", headers, form);
        return reply ? reply->body : "no reply";
    }
    std::string content()
    {
        device::writeFile(device.folder + "/content/assets/tap.mp3", "tap");
        device::writeFile(device.folder + "/content/newPlayer.json", "{}");
        return device.folder + "/content";
    }
    int megabytes()
    {
        int size = 0, resident = 0; // In pages.
        std::ifstream("/proc/" + std::to_string(backend->processId()) + "/statm") >> size >> resident;
        return resident / 256;
    }
    httplib::Client connect()
    {
        std::signal(SIGPIPE, SIG_IGN); // The backend hangs up on a body that it does not want.
        const std::string& address = backend->access().address;
        return httplib::Client(address.substr(0, address.size() - 1));
    }

    device::TestDevice device;
    std::optional<zezuvuro::LocalBackend> backend{std::in_place, device.folder + "/players", content()};
};

TEST_F(BackendServer, neverSendsMoreThanTheReplyWhateverRangeIsAskedFor)
{
    const std::pair<const char*, const char*> replies[] = {
        {"/assets/tap.mp3", "tap"}, {"/x", R"({"error":"The signature is wrong."})"}};
    for (const auto& [path, whole] : replies)
        for (const char* range : {"0-60000", "2-60000", "60000-", "50000-60000", "-60000", "0-1,100-60000"}) {
            const httplib::Result reply = connect().Get(path, {{"Range", std::string("bytes=") + range}});
            ASSERT_TRUE(reply) << path << " " << range;
            EXPECT_EQ(reply->status, 200) << path << " " << range;
            EXPECT_TRUE(reply->body == whole) << path << " " << range << ": " << reply->body.size() << " bytes";
        }
}

TEST_F(BackendServer, namesItsFilesByTheAddressThatTheGameHasCalled)
{
    device::writeFile(device.folder + "/content/settings-en.json", "{}");
    const std::string secret = backend->access().backendSecret;
    const httplib::Params form = {
        {"language", "en"}, {"signature", device::toBase64(device::hmacSha1(secret, "language=en" + secret))}};
    for (const char* protocol : {"http", "https"}) {
        const httplib::Result reply = connect().Post(
            "/service/getGameSettings", {{"Host", "farm.example"}, {"X-Forwarded-Proto", protocol}}, form);
        ASSERT_TRUE(reply);
        EXPECT_THAT(reply->body, testing::HasSubstr(std::string(protocol) + "://farm.example/"));
    }
}

TEST_F(BackendServer, packsItsRepliesForOtherMachines)
{
    httplib::Headers headers{{"Accept-Encoding", "gzip"}};
    const httplib::Result own = connect().Get("/x", headers);
    headers.emplace("X-Forwarded-For", "203.0.113.5");
    const httplib::Result far = connect().Get("/x", headers);
    ASSERT_TRUE(own && far);
    EXPECT_EQ(own->get_header_value("Content-Encoding"), "");
    EXPECT_EQ(far->get_header_value("Content-Encoding"), "gzip");
    EXPECT_EQ(far->body, own->body);
}

TEST_F(BackendServer, countsNewFarmsForEachNetworkBehindAProxy)
{
    int farm = 0;
    const auto isRefused = [&](const httplib::Headers& clients) {
        const std::string reply = begin(std::to_string(++farm), clients);
        EXPECT_NE(reply, "no reply");
        return reply.find("TOO_MANY_NEW_FARMS") != std::string::npos;
    };
    constexpr const char* header = "X-Forwarded-For";
    for (std::size_t i = 0; i < backend::NewFarms::mostPerHour; ++i) {
        ASSERT_FALSE(isRefused({{header, "made up, 203.0.113.5"}})) << i;
        ASSERT_FALSE(isRefused({{header, "2001:db8::" + std::to_string(i)}})) << i;
        ASSERT_FALSE(isRefused({{header, "203.0.113." + std::to_string(i)}, {header, "198.51.100.7"}})) << i;
    }
    EXPECT_TRUE(isRefused({{header, "203.0.113.6, 203.0.113.5"}}));
    EXPECT_TRUE(isRefused({{header, "made up"}, {header, "198.51.100.8"}})) << "Whoever adds lines is nobody new.";
    EXPECT_TRUE(isRefused({{header, "203.0.113.5:4711"}}));
    EXPECT_TRUE(isRefused({{header, "::ffff:203.0.113.5"}}));
    EXPECT_TRUE(isRefused({{header, "[2001:db8::abcd:1]:4711"}})) << "A household has many of these.";
    EXPECT_FALSE(isRefused({{header, "203.0.113.6"}}));
    EXPECT_FALSE(isRefused({{header, "2001:db8:0:1::1"}}));
    EXPECT_FALSE(isRefused({})) << "This machine may begin as many as it likes.";
}

TEST_F(BackendServer, tellsOnlyItsOwnMachineWhichFileIsInTheWay)
{
    backend->access();
    backend::Database other(device.folder + "/players/players.db");
    other.run("BEGIN IMMEDIATE");
    EXPECT_THAT(begin("me", {}), testing::HasSubstr("players.db"));
    const std::string reply = begin("me", {{"X-Forwarded-For", "203.0.113.5"}});
    EXPECT_THAT(reply, testing::HasSubstr("storageFailure"));
    EXPECT_THAT(reply, testing::Not(testing::HasSubstr("players.db")));
}

TEST_F(BackendServer, readsNoHugeBodyHoweverItIsSent)
{
    const std::string body(5 << 20, 'x');
    const char* form = "application/octet-stream";
    const auto inChunks = [&](std::size_t, httplib::DataSink& sink) {
        sink.write(body.data(), body.size());
        sink.done();
        return true;
    };
    const auto packing = [&] {
        httplib::Client client = connect();
        client.set_compress(true);
        return client;
    };
    const auto expectRefused = [](const char* how, const httplib::Result& reply, int status) {
        if (reply) // Else the backend has hung up while the body was still being sent.
            EXPECT_EQ(reply->status, status) << how;
    };
    expectRefused("plain", connect().Post("/x", body, form), 413);
    expectRefused("in chunks", connect().Post("/x", inChunks, form), 413);
    expectRefused("packed", packing().Post("/x", body, form), 413);
    expectRefused("packed, with a line break in the path", packing().Post("/x%0A", body, form), 413);
    expectRefused("packed, by another method", packing().Put("/x", body, form), 405);

    const httplib::Result small = packing().Post("/x", body.substr(0, 512 << 10), form);
    ASSERT_TRUE(small);
    EXPECT_THAT(small->body, testing::HasSubstr("signature"));
}

TEST_F(BackendServer, spendsNeitherTimeNorMemoryOnStrangers)
{
    std::string form = "--x\r\nContent-Disposition: form-data; name=\"";
    for (int i = 0; i < 320; ++i)
        form += "\";filename=\"\";filename*=";
    const httplib::Result inParts = connect().Post("/x", form + " x\r\n\r\n", "multipart/form-data; boundary=x");
    ASSERT_TRUE(inParts) << "It must not try all ways to read this line.";
    EXPECT_THAT(inParts->body, testing::HasSubstr("signature"));

    const int most = megabytes() + 60;
    std::filesystem::resize_file(device.folder + "/content/assets/tap.mp3", 200 << 20);
    const httplib::Result download = connect().Get("/assets/tap.mp3", [&](const char*, std::size_t) {
        EXPECT_LT(megabytes(), most) << "while a large file is sent";
        return false;
    });
    EXPECT_EQ(download.error(), httplib::Error::Canceled) << "It was not sent.";
}

TEST_F(BackendServer, endsSoonAfterItsGameAlsoIfARequestNeverDoes)
{
    const std::string file = device.folder + "/content/newPlayer.json";
    std::filesystem::remove(file);
    ASSERT_EQ(::mkfifo(file.c_str(), 0600), 0);
    const auto request = std::async(std::launch::async, [&] { begin("me", {}); });
    const int writer = ::open(file.c_str(), O_WRONLY); // From here on the backend waits for what is written.
    const auto end = std::async(std::launch::async, [&] { backend.reset(); });
    EXPECT_EQ(end.wait_for(std::chrono::seconds(5)), std::future_status::ready) << "So long the next start waits.";
    ::close(writer);
}

} // namespace
