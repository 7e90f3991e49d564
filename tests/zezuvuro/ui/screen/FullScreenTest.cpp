#include "zezuvuro/ui/screen/FullScreen.h"
#include "corvex/core/ObjectConstructor.h"
#include "tests/support/ScreenWorld.h"
#include "tests/support/UiTest.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/ui/flow/ScreenBlock.h"
#include "zezuvuro/ui/hud/Hud.h"

using namespace zezuvuro;

namespace {

struct BareScreen : FullScreen {
    BareScreen() : FullScreen(HudState::slidersOnly) {}

    static void open() { openScreen<BareScreen>("bareScreen", SCREEN_LAYER_SCREENS); }
};

struct FullScreenTest : testing::Test {
    FullScreenTest()
    {
        ObjectConstructor::instance()->add<BareScreen, ScreenBase>("BareScreen");
        TestUi::addLayouts(
            R"({"bareScreen": {"layout": {"classType": "BareScreen", "id": "bareScreen", "layout": "kitScreen"}}})");
    }

    ScreenWorld world;
};

} // namespace

TEST_F(FullScreenTest, holdsItsHudStateUntilTheLastOneHasLeft)
{
    BareScreen::open();
    EXPECT_TRUE(isScreenBlocked()) << "The HUD must not open a second screen while this one loads.";
    world.waitFor<BareScreen>();
    world.open<BareScreen>();
    world.tap("closeButton");
    EXPECT_EQ(Hud::state(), HudState::slidersOnly);
    world.pressBack();
    EXPECT_EQ(Hud::state(), HudState::homeScreen);
}

TEST_F(FullScreenTest, movesWithoutTheHudWhichComesBackHoweverItEnds)
{
    const auto screen = world.open<BareScreen>();
    const Ref<Hud> hud = Hud::current();
    EXPECT_EQ(hud->alpha(), 1);
    screen->requestClose();
    world.pass(0.15);
    EXPECT_EQ(hud->alpha(), 0);
    EXPECT_EQ(Hud::state(), HudState::slidersOnly) << "It changes out of sight.";
    world.pass(0.5);
    EXPECT_EQ(hud->alpha(), 1);

    BareScreen::open();
    world.pass(0.15);
    EXPECT_EQ(hud->alpha(), 0);
    ScreenManager::instance()->getCurrentScreen(SCREEN_LAYER_SCREENS)->dispose();
    world.pass(0.5);
    EXPECT_EQ(hud->alpha(), 1);
}

TEST_F(FullScreenTest, underADialogItIgnoresThePlayerButObeysCode)
{
    const auto screen = world.open<BareScreen>();
    DialogUtil::instance()->oneButtonDialog({.message = "Hm?"});
    world.pass(1);
    screen->requestClose();
    world.pressBack();
    EXPECT_TRUE(screen->isOnTop());

    DialogUtil::instance()->oneButtonDialog({.message = "Hm?", .onDone = method<&BareScreen::dismiss>(screen)});
    world.pass(1);
    world.tap("btnYes");
    EXPECT_TRUE(screen->isDisposed());
}
