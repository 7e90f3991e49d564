#include "corvex/core/ObjectConstructor.h"
#include "corvex/ui/screen/ProxyScreen.h"
#include "tests/support/FailureRecorder.h"
#include "tests/support/UiTest.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/dialog/GenericDialog.h"
#include "zezuvuro/ui/flow/NextTouch.h"
#include "zezuvuro/ui/flow/ScreenBlock.h"

using namespace zezuvuro;

namespace {

constexpr std::string_view dialogLayer = ScreenManager::SCREEN_LAYER_DIALOG;

struct PoliteDialog : Dialog {
    void init() override
    {
        Dialog::init();
        onBackKey(method<&PoliteDialog::onCloseClick>(this));
    }
};

struct ScreenKit : UiTest {
    ScreenKit()
    {
        openContent();
        ObjectConstructor::instance()->add<Dialog, ScreenBase>("Plain");
        ObjectConstructor::instance()->add<PoliteDialog, ScreenBase>("Polite");
        addTexture("button", 100, 100);
        addLayouts(R"({
            "plain": {"layout": {"classType": "Plain", "id": "plain",
                "transitionOut": {"classType": "com.zezuzudedodoruvazu.corvex.ui.transition.TransitionScale",
                    "args": ["<this>", 0.25, 0, 1]},
                "items": [
                {"classType": "com.zezuzudedodoruvazu.corvex.ui.widget.ButtonBase", "id": "closeButton", "upAsset": "button"},
                {"classType": "com.zezuzudedodoruvazu.corvex.ui.widget.ButtonBase", "id": "confirmButton", "upAsset": "button", "x": 200}]}},
            "polite": {"layout": {"classType": "Polite", "id": "polite"}}})");
    }

    /// A dialog that notes its answers under its name.
    Ref<Dialog> open(const std::string& layout, const std::string& name, std::string_view layer = dialogLayer,
        const OpenOptions& options = {})
    {
        const auto fill = [&](Dialog& dialog) {
            dialog.setupDialog("", noting(name + ":yes "), noting(name + ":no "));
        };
        const ScreenHandle opened = openScreen<Dialog>(layout, layer, fill, options);
        tickFor(0.5);
        return opened.get<Dialog>();
    }
    Callback<> noting(std::string note)
    {
        return unowned([this, note] { notes += note; });
    }
    static void pressBack() { globalEvents()->dispatch(zezuvuro::Events::BACK_PRESSED); }
    void finishLoading()
    {
        device.runUntil([this] { return !as<ProxyScreen>(screens->getCurrentScreen(dialogLayer)); });
    }

    std::string notes;
};

} // namespace

TEST_F(ScreenKit, aDialogAnswersOnce)
{
    const Ref<Dialog> dialog = open("plain", "a");
    tap("confirmButton");
    pressBack();
    dialog->simulateTap("confirmButton");
    EXPECT_TRUE(dialog->parent()) << "It is still leaving.";
    EXPECT_EQ(notes, "a:yes ");
    tickFor(0.5);
    EXPECT_TRUE(dialog->isDisposed());
}

TEST_F(ScreenKit, aDialogLeavesByIdentityWhateverItsCallbackDoes)
{
    const Ref<Dialog> first = open("plain", "a");
    ScreenHandle second;
    first->setupDialog("", unowned([&] {
        pressBack();
        second = openScreen<Dialog>("plain", dialogLayer);
        throw Error("The callback fails.");
    }),
        noting("closed twice"));
    EXPECT_THROW(first->simulateTap("confirmButton"), Error);
    tickFor(1);
    EXPECT_TRUE(first->isDisposed());
    EXPECT_TRUE(second.get<Dialog>()->isOnTop());
    EXPECT_EQ(notes, "");
}

TEST_F(ScreenKit, theBackKeyClosesOnlyWhatIsOnTop)
{
    open("polite", "under", ScreenManager::SCREEN_LAYER_MENU);
    open("plain", "covered");
    open("polite", "top");
    open("polite", "waiting", dialogLayer, {.placement = OpenOptions::queue});
    for (const char* expected : {"top:no ", "covered:no ", "waiting:no ", "under:no "}) {
        pressBack();
        EXPECT_EQ(std::exchange(notes, ""), expected);
        tickFor(0.5);
    }
}

TEST_F(ScreenKit, tutorialsFindTheCloseButtonOfTheDialogOnTop)
{
    const auto named = [] { return TutorialManager::instance()->getObjectInTutorialScope("closeButton"); };
    const Ref<Dialog> lower = open("plain", "lower");
    const Ref<Dialog> upper = open("plain", "upper");
    EXPECT_EQ(named(), upper->getLayoutItem("closeButton"));
    upper->dismiss();
    tickFor(0.5);
    EXPECT_EQ(named(), lower->getLayoutItem("closeButton"));
}

TEST_F(ScreenKit, aBlockTakesTouchesUntilItsLastHoldEndsAndLeavesTheConnectionDialogsAlone)
{
    const Ref<Dialog> dialog = open("plain", "a");
    Ref<Hold> first = blockScreen();
    open("plain", "connection", ScreenManager::SCREEN_LAYER_BLOCKER);
    Ref<Hold> second = blockScreen();
    first = nullptr;
    tap({250, 50});
    device.run(500);
    tap({250, 50});
    EXPECT_EQ(notes, "connection:yes ");
    EXPECT_FALSE(dialog->isOnTop());

    second = nullptr;
    tap({250, 50});
    EXPECT_EQ(notes, "connection:yes a:yes ");
}

TEST_F(ScreenKit, anOpeningThatFailsReachesTheOpenerAndEndsItsHolds)
{
    const auto openWrongClass = [&] {
        HoldCounter holds;
        openScreen<PoliteDialog>(
            "oneButtonDialog", dialogLayer, [hold = holds.take()](auto&) {}, {.onFailed = noting("failed ")});
        finishLoading();
        EXPECT_FALSE(holds.isHeld());
    };
    FailureRecorder failures;
    openWrongClass();
    EXPECT_EQ(failures.messages.size(), 1U);
    const Ref<DisplayObject> loaded = load("oneButtonDialog");
    EXPECT_THROW(openWrongClass(), Error);
    EXPECT_EQ(notes, "failed failed ");
    EXPECT_FALSE(screens->getCurrentScreen(dialogLayer));
}

TEST_F(ScreenKit, aScreenDoesNotOpenIfItIsDismissedOrItsOwnerGoesWhileItLoads)
{
    const auto fill = [this](GenericDialog&) { notes += "filled "; };
    const ScreenHandle dismissed =
        openScreen<GenericDialog>("oneButtonDialog", dialogLayer, fill, {.onFailed = noting("dismissed ")});
    EXPECT_TRUE(dismissed.isOpen());
    EXPECT_FALSE(dismissed.get());
    dismissed.dismiss();

    const Ref<Object> owner = make<SpriteBase>();
    const ScreenHandle orphan = openScreen<GenericDialog>(
        "twoButtonDialog", dialogLayer, fill, {.owner = owner, .onFailed = noting("orphan ")});
    owner->dispose();
    finishLoading();
    EXPECT_FALSE(dismissed.isOpen() || orphan.isOpen());
    EXPECT_EQ(notes, "dismissed ");
}

TEST_F(ScreenKit, theTouchThatOpensABubbleDoesNotCloseIt)
{
    NextTouch atBeginning, atEnd;
    press({10, 10});
    atBeginning.wait(noting("began "));
    atEnd.wait(noting("ended "), {.moment = NextTouch::Options::ended});
    tick();
    release();
    EXPECT_EQ(notes, "");
    press({10, 10});
    EXPECT_EQ(notes, "began ");
    release();
    tap({10, 10});
    EXPECT_EQ(notes, "began ended ");
}
