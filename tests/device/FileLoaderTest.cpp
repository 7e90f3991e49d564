#include "device/FileLoader.h"

#include "tests/support/LocalServer.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

namespace device {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

struct FileLoaderTest : testing::Test {
    FileLoaderTest()
    {
        loader->fileLoaded.listen({receiver, [this](const std::string& id) { loaded.push_back(id); }});
        loader->progressed.listen({receiver, [this](double done) { progress.push_back(done); }});
        loader->completed.listen({receiver, [this] { ++completedCount; }});
        loader->failed.listen({receiver, [this](const std::vector<FailedFile>& files) { failed = files; }});
    }
    void runToEnd()
    {
        loader->start();
        device.runUntil([this] { return loaded.size() + failed.size() == loader->size(); });
        device.run(50);
    }

    LocalServer server;
    TestDevice device;
    Ref<FileLoader> loader = make<FileLoader>(device, 2);
    struct Receiver : Object {};
    Ref<Receiver> receiver = make<Receiver>();
    std::vector<std::string> loaded;
    std::vector<double> progress;
    std::vector<FailedFile> failed;
    int completedCount = 0;
};

TEST_F(FileLoaderTest, loadsFromTheWebAndFromTheDiskAndDecodesOnTheWay)
{
    const std::string png = encodePng({1, 1, {1, 2, 3, 255}});
    server.answer("/icon.png", {.body = png});
    device.resources->write("sounds/tap.mp3", readFile(projectFile("tests/device/files/tap.mp3")));
    device.storage->write("portrait", png);
    loader->add({.address = server.url("/icon.png?cb=1"), .id = "icon"});
    loader->add({.address = "sounds/tap.mp3", .weight = 2});
    loader->add({.address = device.storage->address("portrait"), .id = "portrait", .kind = FileKind::image});
    runToEnd();

    EXPECT_EQ(completedCount, 1);
    EXPECT_THAT(loaded, UnorderedElementsAre("icon", "sounds/tap.mp3", "portrait"));
    EXPECT_TRUE(std::is_sorted(progress.begin(), progress.end()));
    EXPECT_EQ(progress.back(), 1);
    EXPECT_EQ(loader->image("icon")->pixels, (std::vector<std::uint8_t>{1, 2, 3, 255}));
    EXPECT_TRUE(loader->image("portrait"));
    EXPECT_FALSE(loader->image("sounds/tap.mp3"));
    EXPECT_GT(loader->sound("sounds/tap.mp3")->lengthMillis(), 0);
    EXPECT_EQ(loader->bytes("icon"), png);
    loader->release("icon");
    EXPECT_FALSE(loader->isLoaded("icon"));
}

TEST_F(FileLoaderTest, aFailedFileIsToldAndTheOthersGoOn)
{
    server.answer("/good", {.body = "good"});
    server.answerInTurn("/second try", {{.body = "late", .missingBytes = 2}, {.body = "late"}});
    server.answer("/damaged.png", {.body = "no picture"});
    for (const std::string id : {"/missing", "/damaged.png", "/good", "/second%20try"})
        loader->add({.address = server.url(id), .id = id});
    loader->add({.address = "../outside", .tries = 1});
    runToEnd();

    EXPECT_THAT(loaded, UnorderedElementsAre("/good", "/second%20try"));
    EXPECT_EQ(completedCount, 0);
    EXPECT_THAT(failed,
        UnorderedElementsAre(testing::Field(&FailedFile::error, HasSubstr("/missing: status 404")),
            testing::Field(&FailedFile::error, HasSubstr("/damaged.png\" cannot be read")),
            testing::Field(&FailedFile::error, HasSubstr("\"../outside\" is no name"))));
    EXPECT_EQ(server.requests().size(), 3 + 3 + 1 + 2);
    EXPECT_THROW(loader->bytes("/missing"), Error);
}

TEST_F(FileLoaderTest, savesWhatIsNotNeededInMemory)
{
    server.answer("/a", {.body = "content"});
    server.answer("/b", {.body = "content"});
    device.cache->write("file", "");
    loader->add({.address = server.url("/a"), .id = "a", .saveTo = device.cache->address("new/a")});
    loader->add({.address = server.url("/b"), .id = "b", .saveTo = device.cache->address("file/b")});
    runToEnd();
    EXPECT_EQ(device.cache->read("new/a"), "content");
    EXPECT_EQ(loader->bytes("a"), "");
    EXPECT_THAT(failed, ElementsAre(testing::Field(&FailedFile::error, HasSubstr("cache/file/b"))));
}

TEST_F(FileLoaderTest, keepsToItsConnections)
{
    for (int i = 0; i < 10; ++i) {
        // The first ones take long enough to meet, on a busy machine too.
        server.answer("/" + std::to_string(i), {.body = "x", .delaySeconds = i < 2 ? 0.5 : 0.01});
        loader->add({.address = server.url("/" + std::to_string(i))});
    }
    runToEnd();
    EXPECT_EQ(completedCount, 1);
    EXPECT_EQ(server.mostAtOnce(), 2);
}

TEST_F(FileLoaderTest, clearedByTheFirstFileItIsSilentAndReadyForMore)
{
    for (const std::string path : {"/a", "/b", "/c"}) {
        server.answer(path, {.body = path});
        loader->add({.address = server.url(path), .id = path});
    }
    WeakCallback<void(const std::string&)> clear{receiver, [this] { loader->clear(); }};
    loader->fileLoaded.listen(clear);
    loader->start();
    device.runUntil([this] { return !loaded.empty(); });
    device.run(100);
    EXPECT_EQ(loaded.size(), 1);
    EXPECT_EQ(completedCount, 0);

    loader->fileLoaded.unlisten(clear);
    loaded.clear();
    loader->add({.address = server.url("/c"), .id = "/c"});
    runToEnd();
    EXPECT_THAT(loaded, ElementsAre("/c"));
    EXPECT_EQ(completedCount, 1);
}

} // namespace
} // namespace device
