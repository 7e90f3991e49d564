#include "corvex/Corvex.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/data/LayoutData.h"
#include "corvex/data/parser/StaticDataJSONParser.h"
#include "corvex/Engine.h"
#include "corvex/ui/nativeDisplay/BasicDialog.h"
#include "device/Image.h"
#include "stage/Display.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

using namespace corvex;

namespace {

struct Fit {
    std::string name;
    Rectangle safeArea;
    int width, height;
    Rectangle viewport;
};
class StageFit : public testing::TestWithParam<Fit> {};

struct CorvexTest : testing::Test {
    struct Root : Corvex {
        void onUncaughtError(const Error& error) override { failures += error.message(); }
        std::string failures;
    };

    CorvexTest()
    {
        Corvex::properties().addContentScale(1, 800, "mobile", "hd");
        Corvex::properties().addContentScale(0.5, 480, "mobileSD", "sd");
        root = make<Root>();
        runtime.provide<Corvex>(root);
    }
    device::TestWindow& window() { return dynamic_cast<device::TestWindow&>(*device.window); }

    device::TestDevice device;
    Runtime runtime{&device};
    Ref<Root> root;
};

} // namespace

TEST_P(StageFit, takesTheShapeOfTheScreenWithinItsLimits)
{
    const Fit& fit = GetParam();
    const Corvex::StageFit result = Corvex::fitStage(fit.safeArea, CorvexProperties());
    EXPECT_EQ(result.width, fit.width);
    EXPECT_EQ(result.height, fit.height);
    EXPECT_NEAR(result.viewport.x, fit.viewport.x, 1e-9);
    EXPECT_NEAR(result.viewport.y, fit.viewport.y, 1e-9);
    EXPECT_NEAR(result.viewport.width, fit.viewport.width, 1e-9);
    EXPECT_NEAR(result.viewport.height, fit.viewport.height, 1e-9);
}

INSTANTIATE_TEST_SUITE_P(Screens, StageFit,
    testing::Values(Fit{"tall", {0, 0, 1080, 2400}, 800, 1412, {0, 246, 1080, 1906.2}},
        Fit{"tallWithCutout", {0, 80, 1080, 2260}, 800, 1412, {0, 256, 1080, 1906.2}},
        Fit{"tallestWithoutBars", {0, 0, 1000, 1765}, 800, 1412, {0, 0, 1000, 1765}},
        Fit{"usual", {0, 0, 1200, 1920}, 800, 1280, {0, 0, 1200, 1920}},
        Fit{"small", {0, 0, 480, 800}, 800, 1333, {0, 0, 480, 800}},
        Fit{"widestWithoutBars", {0, 0, 800, 1200}, 800, 1200, {0, 0, 800, 1200}},
        Fit{"tablet", {0, 0, 1536, 2048}, 853, 1280, {85, 0, 1364.8, 2048}}),
    [](const auto& each) { return each.param.name; });

TEST_F(CorvexTest, fitsTheStageToEachNewSizeOfTheWindow)
{
    int resizes = 0;
    globalEvents()->listen("resize", unowned([&] { ++resizes; }));
    root->start(make<Engine>());
    device.run(200); // It looks again a little later.
    EXPECT_EQ(resizes, 2);
    EXPECT_EQ(Corvex::properties().assetPlatformPath(), "mobile");

    window().resize(480, 720);
    EXPECT_EQ(root->gpuStage()->stageHeight(), 1200);
    EXPECT_EQ(Corvex::properties().assetPlatformPath(), "mobileSD");
    window().resize(100, 720); // Minimised.
    EXPECT_EQ(root->gpuStage()->stageHeight(), 1200);
    EXPECT_EQ(resizes, 3);

    // Once the assets of one size are on the device, the game keeps to them.
    AssetManager::instance()->cacheManager()->updateCacheItems({});
    window().resize(800, 1280);
    EXPECT_EQ(root->gpuStage()->stageHeight(), 1280);
    EXPECT_EQ(Corvex::properties().assetPlatformPath(), "mobileSD");
}

TEST_F(CorvexTest, getsFailuresAndLetsTheGameGoOn)
{
    root->start(make<Engine>());
    bool hasGoneOn = false;
    GameLoop::instance()->queueForNextRunLoop(unowned([] { throw Error("oops"); }));
    GameLoop::instance()->queueForNextRunLoop(unowned([&] { hasGoneOn = true; }));
    device.run(100);
    EXPECT_EQ(root->failures, "oops");
    EXPECT_TRUE(hasGoneOn);
}

TEST(Corvex, logsWhatTheGraphicsRefuseIfToldTo)
{
    constexpr unsigned invalidEnum = 0x500;
    device::TestDevice device(device::TestDevice::Graphics::real);
    Runtime runtime(&device);
    Corvex::properties().addContentScale(1, 800, "mobile", "hd");
    Corvex::properties().gpuEnableErrorChecking = true;
    Corvex::current()->start(make<Engine>());
    device.run(50);
    LogRecorder log;
    reinterpret_cast<void (*)(unsigned)>(device.window->glFunction("glEnable"))(12345);
    device.run(50);
    EXPECT_TRUE(log.has(concat({"OpenGL reports the error ", invalidEnum, "."})));
}

TEST(Corvex, opensAScreenFromItsFilesAndLeavesNothingOfItBehind)
{
    device::TestDevice device(device::TestDevice::Graphics::real);
    Runtime runtime(&device);
    Corvex::properties().addContentScale(1, 800, "mobile", "hd");
    Corvex::current()->start(make<Engine>());
    const Ref<ScreenManager> screens = ScreenManager::instance();
    device.resources->write("textures/mobile/red.png", device::encodePng({1, 1, {255, 0, 0, 255}}));
    device.resources->write("welcome.layout", R"({"welcome": {
        "layout": {"classType": "com.zezuzudedodoruvazu.corvex.ui.screen.ScreenBase", "id": "welcome",
            "items": [{"classType": "com.zezuzudedodoruvazu.corvex.ui.SpriteBase", "id": "ground",
                "asset": "textures/<platform>/red.atf", "scaleX": 800, "scaleY": 100}]}}})");
    const AssetBundle layouts{
        StaticDataLocation{"welcome.layout", &StaticDataJSONParser::parse, {{"", staticDataClass<LayoutData>}}}};

    auto openAndClose = [&] {
        AssetManager::instance()->initialize();
        AssetManager::instance()->load(nullptr, layouts, {.onLoaded = unowned([&] {
            screens->pushScreen(ScreenManager::SCREEN_LAYER_GAME, LayoutManager::instance()->createScreen("welcome"));
        })});
        device.runUntil([&] { // Until the real one has taken the place of the proxy.
            const Ref<ScreenBase> screen = screens->getCurrentScreen(ScreenManager::SCREEN_LAYER_GAME);
            return screen && screen->name() == "widget_welcome";
        });
        device.run(1000);
        const device::Image picture = Corvex::current()->display()->takePicture();
        EXPECT_EQ(picture.pixels[0], 255);
        EXPECT_EQ(picture.pixels[1], 0);

        screens->popAllScreens();
        device.run(1000);
        EXPECT_FALSE(AssetManager::instance()->isAssetLoaded("textures/mobile/red.png"));
    };
    auto restart = [&] {
        screens->reset();
        runtime.end(Life::untilFullRestart);
        device.run(100);
    };
    openAndClose();
    restart();
    ObjectWatch watch;
    openAndClose();
    restart();
    EXPECT_EQ(watch.report(), "");
}

TEST_F(CorvexTest, restsInTheBackgroundIfToldTo)
{
    root->start(make<Engine>());
    window().deactivated.send();
    EXPECT_TRUE(root->display()->isRunning());

    Corvex::properties().pauseWhenSentToBackground = true;
    window().deactivated.send();
    EXPECT_FALSE(root->display()->isRunning());
    EXPECT_FALSE(GameLoop::instance()->isActive());
    window().activated.send();
    device.run(100);
    EXPECT_TRUE(root->display()->isRunning());
}

TEST_F(CorvexTest, startsAnewWhenNobodyBringsLostTexturesBack)
{
    Corvex::properties().gpuHandleLostContext = false;
    root->start(make<Engine>());
    int reloads = 0;
    Corvex::properties().reloadApplicationFunction = unowned([&] { ++reloads; });
    window().contextCreated.send();
    EXPECT_EQ(reloads, 1);
    Corvex::properties().reloadApplicationFunction = nullptr;
    window().contextCreated.send();
    EXPECT_TRUE(device.shouldQuit());
}

TEST_F(CorvexTest, showsOneMessageAtATime)
{
    auto engine = make<Engine>();
    root->start(engine);
    engine->showMessage("Please wait");
    EXPECT_FALSE(root->gpuStage()->touchable());
    const Ref<BasicDialog> message = engine->showMessage("No connection", false);
    EXPECT_EQ(root->display()->overlay()->numChildren(), 1);
    EXPECT_TRUE(root->gpuStage()->touchable());
    EXPECT_NEAR(message->bounds().center().x, 400, 1);

    window().pointer.send({device::PointerEvent::Kind::down, 1, 400, 640});
    device.run(20);
    window().pointer.send({device::PointerEvent::Kind::up, 1, 400, 640});
    device.run(20);
    EXPECT_EQ(root->display()->overlay()->numChildren(), 0);
    engine->hideMessage();
}
