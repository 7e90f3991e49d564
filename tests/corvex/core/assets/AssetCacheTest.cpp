/*
 * Checks how listed files are fetched, stored, replaced and recovered, with a local server in
 * place of the real one and a test device that keeps the files. Each GameStart builds a new
 * runtime, cacher and manager on a device, so a second one on the same device acts as a restart
 * and knows only what was stored. The fixture's update() runs the device until an update ends, and
 * fetchedPaths() tells what the server was asked for since the last look. Some tests leave a
 * GameStart in the middle of its work to see what the next one makes of it.
 */
#include "corvex/core/assets/cache/AssetCacheManager.h"

#include "corvex/core/assets/cache/updater/VersionBasedCacher.h"
#include "corvex/Corvex.h"
#include "tests/support/LocalServer.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>
#include <set>

using namespace corvex;
using device::LocalServer;

namespace {

/// A start of the game with what earlier starts left on the device.
struct GameStart {
    explicit GameStart(device::Device& device) : runtime(&device)
    {
        // Set before the manager is made, so that the cacher is already in place for it.
        Corvex::properties().assetCacher = cacher;
        manager = make<AssetCacheManager>();
    }
    Runtime runtime;
    Ref<VersionBasedCacher> cacher = make<VersionBasedCacher>();
    // Made in the constructor body and not here, since an initializer would run before the cacher
    // is set.
    Ref<AssetCacheManager> manager;
};

struct AssetCacheTest : testing::Test {
    // The listed size is 10 whatever the server really sends, so the sizes expected below are ten
    // times the number of files still to fetch.
    CacheItem listed(const std::string& path, const std::string& version = "1")
    {
        return {.path = path, .baseUrl = server.url("/"), .size = 10, .version = version};
    }
    /// "done", or the paths of those that failed.
    std::string update(GameStart& game, const std::vector<CacheItem>& items)
    {
        // Empty means that the update is still going. The callbacks write to this local, so the
        // device has to run until one of them has been called, and a failed file needs an id that
        // is not empty to end the wait.
        std::string outcome;
        game.manager->updateCacheItems(items,
            {.onComplete = unowned([&] { outcome = "done"; }),
                .onError = unowned([&](const std::vector<device::FailedFile>& failed) {
                    for (const device::FailedFile& file : failed)
                        outcome += file.id;
                })});
        device.runUntil([&] { return !outcome.empty(); });
        return outcome;
    }
    std::string content(GameStart& game, const std::string& path)
    {
        // No address means that the file is not cached; a cached file without content gives the
        // same empty text.
        const std::string address = game.manager->getAssetPathByName(path);
        return address.empty() ? "" : device::readFile(address);
    }
    std::vector<std::string> fetchedPaths()
    {
        std::vector<std::string> paths;
        for (const LocalServer::Request& request : server.requests())
            paths.push_back(request.path + "?" + request.query);
        std::vector<std::string> fresh(paths.begin() + static_cast<std::ptrdiff_t>(seenRequests), paths.end());
        // Moves the mark past what was just returned, so a call can also serve to drop earlier
        // requests.
        seenRequests = paths.size();
        return fresh;
    }

    // Outlives each GameStart made by a test, which is how a later start finds what an earlier one
    // has left.
    device::TestDevice device;
    LocalServer server;
    std::size_t seenRequests = 0;
};

} // namespace

TEST_F(AssetCacheTest, fetchesOnlyWhatChangedSinceTheLastStart)
{
    server.answer("/ui/a b.png", {.body = "first"});
    server.answer("/sounds/coin.mp3", {.body = "coin"});
    {
        GameStart game(device);
        EXPECT_EQ(game.manager->getNewCacheItemsSize({listed("ui/a b.png"), listed("sounds/coin.mp3")}), 20);
        // One path is listed twice but fetched once, so the server sees two requests for three
        // items.
        EXPECT_EQ(update(game, {listed("ui/a b.png"), listed("sounds/coin.mp3"), listed("ui/a b.png")}), "done");
        EXPECT_EQ(content(game, "ui/a b.png"), "first");
        EXPECT_EQ(fetchedPaths().size(), 2u);
    }
    server.answer("/ui/a b.png", {.body = "second"});
    {
        GameStart game(device);
        // The stored file stays in use after a restart until an update has replaced it.
        EXPECT_EQ(content(game, "ui/a b.png"), "first");
        EXPECT_EQ(update(game, {listed("ui/a b.png", "2"), listed("sounds/coin.mp3")}), "done");
        EXPECT_EQ(content(game, "ui/a b.png"), "second");
        // Only the file with a new version is asked for, and the version goes into the query, so
        // the address differs from that of the old file.
        EXPECT_THAT(fetchedPaths(), testing::ElementsAre("/ui/a b.png?cb=2"));
    }
    GameStart game(device);
    // Both versions match the stored ones, so nothing is left to fetch.
    EXPECT_EQ(game.manager->updateCacheItems({listed("ui/a b.png", "2"), listed("sounds/coin.mp3")}), 0);
    EXPECT_EQ(content(game, "sounds/coin.mp3"), "coin");
}

TEST_F(AssetCacheTest, storesManyFilesOverSeveralTicks)
{
    std::vector<CacheItem> items;
    for (int i = 0; i < 60; ++i) {
        items.push_back(listed(concat({"layouts/", i, ".layout"})));
        server.answer("/" + items.back().path, {.body = items.back().path});
    }
    items.push_back(listed("first.tutorial"));
    server.answer("/first.tutorial", {.body = "welcome"});
    GameStart game(device);
    EXPECT_EQ(update(game, items), "done");
    EXPECT_EQ(content(game, "layouts/59.layout"), "layouts/59.layout");

    // Removes the layouts but leaves the tutorial, which has a call of its own.
    game.manager->clearLayouts();
    EXPECT_EQ(content(game, "layouts/59.layout"), "");
    EXPECT_EQ(content(game, "first.tutorial"), "welcome");
    game.manager->clearTutorials();
    // With both kinds cleared, all 61 files count as new again: 61 times 10 is 610.
    EXPECT_EQ(game.manager->getNewCacheItemsSize(items), 610);
}

TEST_F(AssetCacheTest, usesItsConnectionsAndTellsOfItsProgress)
{
    std::vector<CacheItem> items;
    // Twelve files are more than the three connections can take at once, and the first three are
    // slow enough to overlap.
    for (int i = 0; i < 12; ++i) {
        items.push_back(listed(concat({i, ".png"})));
        // The first ones take long enough to meet, on a busy machine too.
        server.answer("/" + items.back().path, {.body = std::string(1000, 'x'), .delaySeconds = i < 3 ? 0.5 : 0.02});
    }
    GameStart game(device);
    std::vector<double> progress;
    bool isDone = false;
    game.manager->updateCacheItems(items,
        {.onComplete = unowned([&] { isDone = true; }),
            .onProgress = unowned([&](double value) { progress.push_back(value); })});
    device.runUntil([&] { return isDone; });
    EXPECT_EQ(server.mostAtOnce(), 3);
    // Progress is told at least once per file, does not go back, and ends at exactly 1.
    EXPECT_GE(progress.size(), 12u);
    EXPECT_TRUE(std::ranges::is_sorted(progress));
    EXPECT_EQ(progress.back(), 1);
}

// A reply that must count as a failure, with the name that its test case gets.
struct BadDownload {
    std::string name;
    LocalServer::Reply reply;
};
class AssetCacheDownload : public AssetCacheTest, public testing::WithParamInterface<BadDownload> {};

TEST_P(AssetCacheDownload, isNeverTakenForAGoodFile)
{
    server.answer("/good.png", {.body = "good"});
    server.answer("/bad.png", {.body = "old"});
    GameStart game(device);
    // Stores a usable version 1 first, so that the failing version 2 has something it could
    // damage.
    EXPECT_EQ(update(game, {listed("bad.png")}), "done");

    LocalServer::Reply reply = GetParam().reply;
    reply.delaySeconds = 0.1; // The good file comes first.
    server.answer("/bad.png", reply);
    // Only the bad file is reported; the good one, finished earlier, is kept for the next start.
    EXPECT_EQ(update(game, {listed("good.png"), listed("bad.png", "2")}), "bad.png");
    EXPECT_EQ(content(game, "bad.png"), "old");
    EXPECT_THROW(game.manager->getNewCacheItemsSize({}), Error); // Until the game has dealt with it.

    server.answer("/bad.png", {.body = "new"});
    GameStart next(device);
    // Called only to drop the requests made so far, so the check below sees those of the second
    // start alone.
    fetchedPaths();
    // The good file survived the failed update, so only the 10 of the bad one are left.
    EXPECT_EQ(next.manager->getNewCacheItemsSize({listed("good.png"), listed("bad.png", "2")}), 10);
    EXPECT_EQ(update(next, {listed("good.png"), listed("bad.png", "2")}), "done");
    EXPECT_EQ(content(next, "bad.png"), "new");
    EXPECT_EQ(content(next, "good.png"), "good");
    EXPECT_THAT(fetchedPaths(), testing::ElementsAre("/bad.png?cb=2")); // It goes on where the first one has stopped.
    EXPECT_FALSE(device.cache->has(VersionBasedCacher::TMP_DIR));
}

// Status 300 is no success but also lies below the error codes from 400 up, and the cut-off reply
// sets no status of its own. A check for error codes alone would let both through.
INSTANTIATE_TEST_SUITE_P(Replies, AssetCacheDownload,
    testing::Values(BadDownload{"errorPage", {.body = "<html>Not found", .status = 404}},
        BadDownload{"noContent", {.body = "<html>Choose one", .status = 300}},
        BadDownload{"cutOff", {.body = "0123456789", .missingBytes = 4}}),
    [](const auto& each) { return each.param.name; });

TEST_F(AssetCacheTest, keepsHostilePathsAwayFromTheGamesOwnFiles)
{
    // Files that belong to the game and not to the cache, one in each folder. Neither the update
    // nor clearing the cache may touch them.
    device.storage->write("install.dat", "the player's id");
    device.cache->write("gameSettings.dat", "settings");
    server.answer("/good.png", {.body = "good"});
    std::vector<CacheItem> items{listed("good.png")};
    // Empty, climbing, absolute and folder paths, and last the plain name of one of the game's own
    // files. The update still ends with "done", so a path that cannot be used is skipped and does
    // not fail the rest.
    for (const char* path :
        {"", "../storage/install.dat", "a/../../install.dat", "/tmp/x", "folder/", ".", "install.dat"}) {
        items.push_back(listed(path));
        server.answer(concat({"/", path}), {.body = "gotcha"});
    }
    LogRecorder log;
    GameStart game(device);
    EXPECT_EQ(update(game, items), "done");
    EXPECT_EQ(content(game, "good.png"), "good");
    game.manager->clearCache();
    EXPECT_EQ(device.storage->read("install.dat"), "the player's id");
    EXPECT_EQ(device.cache->read("gameSettings.dat"), "settings");
    EXPECT_TRUE(log.has("Skipping a listed file with the path \"a/../../install.dat\"."));
}

TEST_F(AssetCacheTest, endsWithAnErrorWhenNothingCanBeWritten)
{
    // Nothing can be created below /dev/null, because it is not a folder, so writes to the cache
    // fail. The real folder is kept to be put back later.
    const Ref<device::Folder> realCache = std::exchange(device.cache, make<device::Folder>("/dev/null"));
    server.answer("/big.png", {.body = "big"});
    GameStart game(device);
    EXPECT_EQ(update(game, {listed("big.png")}), "big.png");

    device.cache = realCache;
    // After a failed update the cacher takes no new work until it is cleared; then the same one
    // can be used again.
    game.cacher->clear();
    EXPECT_EQ(update(game, {listed("big.png")}), "done");
}

TEST_F(AssetCacheTest, savesTheCatalogBeforeItTellsOfTheEnd)
{
    server.answer("/a.png", {.body = "a"});
    GameStart game(device);
    game.manager->updateCacheItems({listed("a.png")}, {.onComplete = unowned([&] {
        // A second start made inside the callback sees only what is on the device by then. A size
        // of 0 means that the catalog already lists the file.
        EXPECT_EQ(GameStart(device).manager->getNewCacheItemsSize({listed("a.png")}), 0);
        throw Error("The game ends here.");
    })});
    // Counts the error thrown in the callback, which shows that the callback was reached and ends
    // the wait below.
    struct Failures : FailureReporter {
        void onFailure(const Error&) override { ++count; }
        int count = 0;
    } failures;
    device.runUntil([&] { return failures.count; });
}

TEST_F(AssetCacheTest, leavesNoFileOfAReleaseThatWasTakenBackWhileItWasStored)
{
    std::vector<CacheItem> before, after;
    // One file more than a single pass handles, so storing takes at least two passes and can be
    // stopped between them.
    for (int i = 0; i < VersionBasedCacher::ITEMS_TO_PROCESS_PER_PASS + 1; ++i) {
        before.push_back(listed(concat({i, ".png"})));
        after.push_back(listed(concat({i, ".png"}), "2"));
        server.answer("/" + before.back().path, {.body = "old"});
    }
    // Gathers the different contents found: one entry means that the files agree, while "old" and
    // "new" together show a half-finished release.
    const auto contents = [&](GameStart& game) {
        std::set<std::string> found;
        for (const CacheItem& item : before)
            found.insert(content(game, item.path));
        return found;
    };
    {
        GameStart game(device);
        EXPECT_EQ(update(game, before), "done");
    }
    for (const CacheItem& item : after)
        server.answer("/" + item.path, {.body = "new"});
    {
        GameStart game(device);
        // Started without callbacks, because this update is meant to be left before its end.
        game.manager->updateCacheItems(after);
        device.runUntil([&] { return contents(game).contains("new"); }); // Killed before the last ones are moved.
    }
    // The server goes back to the old content, and the list below to version 1. If the catalog
    // still gave version 1 for files already replaced, they would not be fetched and "new" would
    // remain.
    for (const CacheItem& item : before)
        server.answer("/" + item.path, {.body = "old"});
    GameStart game(device);
    EXPECT_EQ(update(game, before), "done");
    EXPECT_EQ(contents(game), std::set<std::string>{"old"});
}

TEST_F(AssetCacheTest, startsEmptyWithADamagedCatalog)
{
    // The JSON breaks off inside a text. Such a catalog is deleted and the cache starts without
    // files, instead of failing the start.
    device.cache->write(AssetCacheManager::CATALOG_FILENAME, R"([{"path": "a.png", "cachedPath": "/so)");
    EXPECT_EQ(GameStart(device).manager->getAssetPathByName("a.png"), "");
    EXPECT_FALSE(device.cache->has(AssetCacheManager::CATALOG_FILENAME));
}

TEST_F(AssetCacheTest, fetchesAFileAgainThatCouldNotBeUsed)
{
    server.answer("/a.png", {.body = "a"});
    {
        GameStart game(device);
        update(game, {listed("a.png")});
        game.manager->forget("a.png");
        // Lets the device run on before this start ends, so that the forgetting can reach the
        // stored catalog. The next start then counts the file as new although its version is the
        // same.
        device.run(100);
    }
    EXPECT_EQ(GameStart(device).manager->getNewCacheItemsSize({listed("a.png")}), 10);
}

TEST_F(AssetCacheTest, fetchesDeletedFilesAgainAtTheNextStart)
{
    server.answer("/a.png", {.body = "a"});
    {
        GameStart game(device);
        update(game, {listed("a.png")});
    }
    // The catalog lies in the other folder, device.cache, and stays. Its version still matches the
    // list, so the next start has to notice by itself that the file is gone.
    device.storage->remove(VersionBasedCacher::FILES_DIR);
    GameStart game(device);
    EXPECT_EQ(update(game, {listed("a.png")}), "done");
    EXPECT_EQ(content(game, "a.png"), "a");
}
