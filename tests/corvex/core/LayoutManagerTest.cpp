#include "corvex/core/LayoutManager.h"

#include "corvex/data/LayoutData.h"
#include "corvex/data/StaticDataManager.h"
#include "device/FileLoader.h"
#include "tests/support/FailureRecorder.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct LayoutManagerTest : UiTest {
    LayoutManagerTest()
    {
        addLayouts(R"({
            "plain": {"layout": {"classType": "com.zezuzudedodoruvazu.corvex.ui.screen.ScreenBase", "id": "plain"}},
            "broken": {"assetArray": ["ui/missing.png"], "layoutArray": ["plain"], "layout": {
                "classType": "com.zezuzudedodoruvazu.corvex.ui.screen.ScreenBase", "id": "broken"}}})");
    }
    static int holdersOf(const char* layout)
    {
        return StaticDataManager::instance()->getStaticData<LayoutData>(layout)->referenceCount();
    }

    Ref<LayoutManager> layouts = LayoutManager::instance();
    LogRecorder log; // A missing file is an error line.
};

} // namespace

TEST_F(LayoutManagerTest, letsGoOfEverythingWhenAPreloadFails)
{
    std::string outcome;
    layouts->preload({"broken", "plain"},
        {.onLoaded = unowned([&] { outcome = "loaded"; }),
            .onError = unowned([&](const auto& failed) { outcome += failed.front().id; })});
    EXPECT_EQ(holdersOf("plain"), 2);
    device.runUntil([&] { return !outcome.empty(); });
    EXPECT_EQ(outcome, "ui/missing.png");
    EXPECT_EQ(holdersOf("broken"), 0);
    EXPECT_EQ(holdersOf("plain"), 0);

    layouts->preload({"plain"}, {.onLoaded = unowned([&] { outcome += " plain"; })});
    EXPECT_EQ(outcome, "ui/missing.png plain") << "The failed one does not come back with others.";
}

TEST_F(LayoutManagerTest, keepsWhatIsLoadedUntilTheRestIsThere)
{
    addLayouts(R"({
        "hint": {"assetArray": ["shared.png"], "layout": {
            "classType": "com.zezuzudedodoruvazu.corvex.ui.screen.ScreenBase", "id": "hint"}},
        "part": {"assetArray": ["shared.png"], "layout": {
            "classType": "com.zezuzudedodoruvazu.corvex.ui.screen.ScreenBase", "id": "part"}},
        "dialog": {"assetArray": ["late.png"], "layoutArray": ["part"], "layout": {
            "classType": "com.zezuzudedodoruvazu.corvex.ui.screen.ScreenBase", "id": "dialog"}}})");
    device.resources->write("late.png", device::encodePng({1, 1, {0, 0, 0, 0}}));
    addTexture("shared.png", 8, 8);
    const Ref<DisplayObject> hint = layouts->createLayout("hint");
    bool isLoaded = false;
    layouts->preload({"dialog"}, {.onLoaded = unowned([&] { isLoaded = true; })});
    EXPECT_FALSE(isLoaded);
    hint->dispose();
    device.runUntil([&] { return isLoaded; });
    EXPECT_TRUE(layouts->createLayout("dialog"));
}

TEST_F(LayoutManagerTest, loadsAPartAgainThatHasLeftWithItsLastUser)
{
    addLayouts(R"({
        "part": {"assetArray": ["part.png"], "layout": {
            "classType": "com.zezuzudedodoruvazu.corvex.ui.screen.ScreenBase", "id": "part"}},
        "dialog": {"layoutArray": ["part"], "layout": {
            "classType": "com.zezuzudedodoruvazu.corvex.ui.screen.ScreenBase", "id": "dialog", "asset": "part.png"}}})");
    device.resources->write("part.png", device::encodePng({1, 1, {0, 0, 0, 0}}));
    const auto open = [&](const char* layout) {
        screens->pushScreen(ScreenManager::SCREEN_LAYER_DIALOG, layouts->createScreen(layout));
    };
    const auto close = [&] { screens->popScreen(ScreenManager::SCREEN_LAYER_DIALOG); };
    open("dialog");
    close(); // While it loads.
    device.runUntil([&] { return layouts->isLayoutPreloaded("dialog"); });
    open("part");
    close();
    EXPECT_FALSE(layouts->isLayoutPreloaded("dialog"));
    open("dialog");
    device.runUntil([&] {
        const Ref<ScreenBase> screen = screens->getCurrentScreen(ScreenManager::SCREEN_LAYER_DIALOG);
        return screen && screen->name() == "widget_dialog";
    });
}

TEST_F(LayoutManagerTest, reportsProgressWhileItLoadsAndAtOnceWhenNothingIsMissing)
{
    std::string story;
    auto preload = [&] {
        layouts->preload({"plain"},
            {.onLoaded = unowned([&] { story += "loaded "; }),
                .onProgress = unowned([&](double progress) { story += concat({progress, " "}); })});
    };
    preload();
    preload();
    EXPECT_EQ(story, "loaded 1 1 loaded ");
}

TEST_F(LayoutManagerTest, tellsWhoOpensAScreenThatItCannotBeLoaded)
{
    FailureRecorder failures;
    bool isUnavailable = false;
    screens->pushScreen(ScreenManager::SCREEN_LAYER_DIALOG, layouts->createScreen("broken"),
        {.onUnavailable = unowned([&] { isUnavailable = true; })});
    device.runUntil([&] { return isUnavailable; });
    EXPECT_FALSE(screens->getCurrentScreen(ScreenManager::SCREEN_LAYER_DIALOG));
    EXPECT_EQ(failures.messages, std::vector<std::string>{"Layout \"broken\": failed to load item: ui/missing.png"});
}

TEST_F(LayoutManagerTest, isNotCalledByLoadsThatOutliveIt)
{
    bool isCalled = false;
    layouts->preload({"broken"},
        {.onLoaded = unowned([&] { isCalled = true; }), .onError = unowned([&](const auto&) { isCalled = true; })});
    layouts->dispose();
    device.run(500);
    EXPECT_FALSE(isCalled);
    EXPECT_NE(LayoutManager::instance(), layouts);
}
