#include "tests/corvex/core/assets/AssetsFixture.h"

#include "corvex/core/assets/AssetKinds.h"
#include "corvex/core/assets/AssetLoader.h"
#include "corvex/core/assets/cache/updater/VersionBasedCacher.h"
#include "corvex/core/GameLoop.h"
#include "corvex/data/parser/StaticDataJSONParser.h"
#include "corvex/events/Events.h"
#include "corvex/ui/FontRegistry.h"
#include "device/Crypto.h"
#include "stage/Image.h"
#include "stage/text/BitmapFont.h"
#include "stage/TextureAtlas.h"
#include "tests/support/HeadlessGame.h"
#include "tests/support/LocalServer.h"

#include <chrono>
#include <future>

using namespace corvex;
using device::LocalServer;

namespace {

struct Puppet : StaticData {
    Puppet(std::string_view bytes, const std::string&) : StaticData(std::string(bytes), {}) {}
};

struct AssetManagerTest : AssetsFixture {
    /// Paths of pictures on the server, "0.png" and so on.
    AssetBundle pictures(int count)
    {
        AssetBundle bundle;
        for (int i = 0; i < count; ++i) {
            const std::string path = concat({"/", i, ".png"});
            server.answer(path, {.body = device::encodePng({1, 1, {0, 0, 0, 0}})});
            bundle.push_back(server.url(path));
        }
        return bundle;
    }
    int loadedOf(const AssetBundle& bundle)
    {
        return static_cast<int>(std::ranges::count_if(
            bundle, [this](const AssetBundleItem& item) { return assets->isAssetLoaded(item.path); }));
    }
    int requestsFor(const std::string& path)
    {
        const auto requests = server.requests();
        return static_cast<int>(std::ranges::count(requests, path, &LocalServer::Request::path));
    }

    LocalServer server;
};

} // namespace

TEST_F(AssetManagerTest, makesOfEachFileWhatTheGameNeeds)
{
    AssetKinds::instance()->add<Puppet>("pup");
    writeAtlas("fonts/letters", {"Round"});
    write("fonts/round.fnt",
        "<font><info face='Round' size='8'/><common lineHeight='9' base='7' scaleW='64' scaleH='32'/>"
        "<pages><page id='0' file='other.png'/></pages><chars/></font>");
    write("frog.pup", "frog");
    write("vehicles.json", R"({"vehicles": {"van": 1}})");
    // Only the archive's text file is of no use.
    write("pack/bees.zip",
        *device::fromBase64(
            "UEsDBBQAAAAIAAAAIVCDFtyMAwAAAAEAAAAIAAAAY29pbi50eHSrAABQSwMEFAAAAAgAAAAhUDtW8S8GAAAABAAAAAwAAABzdWIv"
            "YmVlcy5wdXBLSk0tBgBQSwECFAMUAAAACAAAACFQgxbcjAMAAAABAAAACAAAAAAAAAAAAAAAgAEAAAAAY29pbi50eHRQSwECFAMU"
            "AAAACAAAACFQO1bxLwYAAAAEAAAADAAAAAAAAAAAAAAAgAEpAAAAc3ViL2JlZXMucHVwUEsFBgAAAAACAAIAcAAAAFkAAAAAAA=="));
    LogRecorder log;
    const StaticDataLocation vehicles{
        "vehicles.json", &StaticDataJSONParser::parse, {{"vehicles", staticDataClass<StaticData>}}};
    EXPECT_EQ(
        loadNow({"fonts/round.fnt", "fonts/letters.xml", "fonts/letters.png", "frog.pup", "pack/bees.zip", vehicles}),
        "loaded ");

    const Ref<stage::BitmapFont> font = FontRegistry::instance()->getBitmapFont("round");
    ASSERT_TRUE(font);
    EXPECT_EQ(font->texture(), assets->getTexture("Round")); // The font came before the atlas that has its picture.
    EXPECT_EQ(assets->getAsset<Puppet>("frog.pup")->key(), "frog");
    EXPECT_TRUE(StaticDataManager::instance()->hasStaticData<Puppet>("bees"));
    EXPECT_TRUE(assets->isAssetLoaded("pack/sub/bees.pup"));
    EXPECT_TRUE(StaticDataManager::instance()->hasStaticData<StaticData>("van"));
    EXPECT_TRUE(log.has("Skipping unsupported asset: coin.txt"));

    assets->unloadAssets({"frog.pup"});
    EXPECT_FALSE(StaticDataManager::instance()->hasStaticData<Puppet>("frog"));
}

TEST_F(AssetManagerTest, endsEachLoadOnceWithAllThatFailed)
{
    writePicture("good.png");
    write("damaged.png", "no picture");
    write("odd.xml", "<ParticleEmitter/>");
    write("broken.json", "{");
    write("old.atf", "ATF");
    LogRecorder log;
    std::string events;
    globalEvents()->listen(Events::ALL_ASSETS_LOADED, unowned([&] { events += "all "; }));
    EXPECT_EQ(loadNow({"missing.png", "damaged.png", "odd.xml",
                  StaticDataLocation{"broken.json", &StaticDataJSONParser::parse, {}}, "good.png"}),
        "missing.png damaged.png odd.xml broken.json ");
    EXPECT_EQ(events, "all ");
    EXPECT_TRUE(assets->isAssetLoaded("good.png"));
    for (const char* name : {"missing.png", "damaged.png", "odd.xml", "broken.json"})
        EXPECT_FALSE(assets->isAssetLoaded(name)) << name;

    writePicture("missing.png"); // Nothing of the failure is left over.
    EXPECT_EQ(loadNow({"missing.png"}), "loaded ");

    assets->load(nullptr, {"nowhere.png"});
    device.runUntil([&] { return log.has("Could not load nowhere.png"); });

    Corvex::properties().disableATFTextures = false;
    assets->load(nullptr, {"old.atf"});
    device.runUntil([&] { return log.has("old.atf: compressed textures are not supported"); });
}

TEST_F(AssetManagerTest, callsBackAtOnceWhenEverythingIsThere)
{
    writePicture("a.png");
    EXPECT_EQ(load({})->text, "loaded ");
    loadNow({"a.png"});
    EXPECT_EQ(load({"a.png", ""})->text, "loaded ");
}

TEST_F(AssetManagerTest, fetchesAFileOnceForOverlappingLoads)
{
    AssetBundle bundle = pictures(3);
    Ref<Outcome> first = load({bundle[0], bundle[1]});
    Ref<Outcome> second = load({bundle[1], bundle[2]});
    device.runUntil([&] { return !second->text.empty(); });
    EXPECT_EQ(first->text + second->text, "loaded loaded ");
    EXPECT_EQ(loadedOf(bundle), 3);
    EXPECT_EQ(requestsFor("/1.png"), 1);
}

TEST_F(AssetManagerTest, givesEachOfTwoLoadsTheFileThatTheyShareAlsoWhenItIsUnloadedAtOnce)
{
    writePicture("a.png");
    writePicture("b.png");
    std::string story;
    const auto loadAndUse = [&](const AssetBundle& bundle) {
        return assets->load(assets, bundle, {.onLoaded = unowned([&] {
            story += assets->isAssetLoaded("a.png") ? "found " : "missed ";
            assets->getAssetReference("a.png")->decrementReference();
        })});
    };
    loadAndUse({"a.png"});
    loadAndUse({"a.png"});
    device.runUntil([&] { return story.size() > 7; });
    EXPECT_EQ(story, "found found ");

    // What has arrived for a load that is given up serves both that waited for it.
    story.clear();
    device.waitsForWorkers = true;
    server.answer("/never.png", {.delaySeconds = 1});
    const Ref<AssetLoader> givenUp = loadAndUse({"a.png", server.url("/never.png")});
    loadAndUse({"a.png"});
    loadAndUse({"a.png"});
    device.run(50);
    givenUp->dispose();
    device.runUntil([&] { return story.size() > 7; });
    EXPECT_EQ(story, "found found ");
}

TEST_F(AssetManagerTest, fetchesAFileItselfWhenTheLoadThatItWaitsForFails)
{
    server.answerInTurn("/a.png",
        {{.status = 500}, {.status = 500}, {.status = 500}, {.body = device::encodePng({1, 1, {0, 0, 0, 0}})}});
    Ref<Outcome> first = load({server.url("/a.png")});
    Ref<Outcome> second = load({server.url("/a.png")});
    device.runUntil([&] { return !second->text.empty(); });
    EXPECT_EQ(first->text, server.url("/a.png "));
    EXPECT_EQ(second->text, "loaded ");
}

TEST_F(AssetManagerTest, handsOnTheFilesOfACancelledLoad)
{
    AssetBundle bundle = pictures(2);
    std::promise<void> isCancelled; // The second file waits for that, however slow the machine is.
    server.answer("/1.png", [cancelled = isCancelled.get_future().share()](const LocalServer::Request&) {
        cancelled.wait();
        return LocalServer::Reply{.body = device::encodePng({1, 1, {0, 0, 0, 0}})};
    });
    Ref<Outcome> cancelled = load(bundle);
    Ref<Outcome> waiting = load(bundle);
    device.runUntil([&] { return requestsFor("/0.png") && requestsFor("/1.png"); });
    const auto firstIsHere = std::chrono::steady_clock::now() + std::chrono::milliseconds(1500);
    device.runUntil([&] { return std::chrono::steady_clock::now() > firstIsHere; });
    assets->unRegisterLoad(cancelled);
    isCancelled.set_value();
    device.runUntil([&] { return !waiting->text.empty(); });
    EXPECT_EQ(cancelled->text, "");
    EXPECT_EQ(waiting->text, "loaded ");
    EXPECT_EQ(requestsFor("/0.png"), 1);
    EXPECT_EQ(loadedOf(bundle), 2);
}

TEST_F(AssetManagerTest, handlesManyFilesOverSeveralTicks)
{
    AssetBundle bundle = pictures(60);
    Ref<Outcome> cancelled = load(bundle);
    Ref<Outcome> waiting = load({bundle.back()});
    device.runUntil([&] { return loadedOf(bundle) > 0; });
    EXPECT_EQ(loadedOf(bundle), AssetManager::ASSETS_TO_PROCESS_PER_PASS);
    EXPECT_EQ(waiting->text, ""); // Fetched is not loaded.

    assets->unRegisterLoad(cancelled);
    EXPECT_EQ(waiting->text, "loaded ");
    device.run(200);
    EXPECT_EQ(cancelled->text, "");
    EXPECT_EQ(loadedOf(bundle), AssetManager::ASSETS_TO_PROCESS_PER_PASS + 1);
}

TEST_F(AssetManagerTest, loadsAgainWhatWasUnloadedMeanwhile)
{
    writePicture("a.png");
    writePicture("b.png");
    loadNow({"a.png"});
    Ref<Outcome> outcome = load({"a.png", "b.png"});
    assets->getAssetReference("a.png")->decrementReference();
    device.runUntil([&] { return !outcome->text.empty(); });
    EXPECT_TRUE(assets->isAssetLoaded("a.png") && assets->isAssetLoaded("b.png"));
}

TEST_F(AssetManagerTest, loadsDownloadedCopiesAndForgetsThoseThatVanished)
{
    server.answer("/a.png", {.body = device::encodePng({1, 1, {0, 0, 0, 0}})});
    Corvex::properties().assetCacher = make<VersionBasedCacher>();
    assets->dispose();
    assets = AssetManager::instance();
    assets->initialize();
    const std::vector<CacheItem> listed{{.path = "a.png", .baseUrl = server.url("/"), .size = 1, .version = "1"}};
    assets->cacheManager()->updateCacheItems(listed);
    device.runUntil([&] { return !assets->cacheManager()->getAssetPathByName("a.png").empty(); });
    EXPECT_EQ(loadNow({"a.png"}), "loaded ");

    device.storage->remove("downloads");
    assets->unloadAssets({"a.png"});
    EXPECT_EQ(loadNow({"a.png"}), "a.png ");
    EXPECT_EQ(assets->cacheManager()->getNewCacheItemsSize(listed), 1);
}

TEST(AssetManager, bringsLostTexturesBackFromTheirFiles)
{
    HeadlessGame game(HeadlessGame::Graphics::real);
    Runtime runtime(&game.device);
    const Ref<AssetManager> assets = AssetManager::instance();
    assets->initialize();
    game.device.resources->write("red.png", device::encodePng({1, 1, {255, 0, 0, 255}}));
    assets->load(nullptr, {"red.png"});
    game.device.runUntil([&] { return assets->isAssetLoaded("red.png"); });
    auto image = make<stage::Image>(assets->getTexture("red.png"));
    image->setScale(100);
    game.stage->addChild(image);
    EXPECT_EQ(game.colorAt(50, 50), 0xFF0000u);
    game.device.window->renewContext();
    EXPECT_EQ(game.colorAt(50, 50), 0xFF0000u);
}

TEST_F(AssetManagerTest, reloadsLostTexturesWhileTheGameLoopRests)
{
    Corvex::properties().gpuHandleLostContext = false;
    Corvex::properties().reloadTexturesAfterContextLost = true;
    assets->initialize();
    const AssetBundle bundle = pictures(30);
    loadNow(bundle);
    const Ref<stage::Texture> stillDrawn = assets->getTexture(bundle[0].path);
    assets->unloadAssets({bundle[0].path});
    loadNow({bundle[0]});

    std::string events;
    globalEvents()->listen(Events::CONTEXT_RELOADING_STARTED, unowned([&] {
        events += "started ";
        GameLoop::instance()->deactivate();
    }));
    globalEvents()->listen(Events::CONTEXT_RELOADING_FINISHED, unowned([&] { events += "finished "; }));
    device.window->contextCreated.send();
    device.runUntil([&] { return events == "started finished "; });
    EXPECT_EQ(requestsFor("/29.png"), 2);
}

TEST_F(AssetManagerTest, leavesNothingBehind)
{
    writeAtlas("a", {"coin"});
    loadNow({"a.png", "a.xml"});
    ObjectWatch watch;
    loadNow({"a.png", "a.xml"});
    Ref<AssetLoader> cancelled = assets->load(nullptr, {"b.png"});
    cancelled->dispose();
    cancelled = nullptr;
    device.runUntil([&] { return watch.report().empty(); }); // A worker may still be busy with the cancelled file.
}
