#include "corvex/core/ScreenManager.h"

#include "base/Random.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/Corvex.h"
#include "corvex/data/LayoutData.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/Engine.h"
#include "corvex/ui/screen/ProxyScreen.h"
#include "corvex/ui/screen/ScreenLayer.h"
#include "corvex/ui/transition/Transitions.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "stage/Quad.h"
#include "tests/support/FailureRecorder.h"
#include "tests/support/UiTest.h"

#include <gmock/gmock.h>

using namespace corvex;

namespace {

constexpr auto GAME = ScreenManager::SCREEN_LAYER_GAME;
constexpr auto DIALOG = ScreenManager::SCREEN_LAYER_DIALOG;

/// Tells what happens to it: "A+" when it begins to enter, "A!" when it is there, "A-" when it begins to leave, "A."
/// when it has left, "A~" when it is disposed.
class Told : public ScreenBase {
public:
    explicit Told(const std::string& l = "T") : label(l) {}

    void onStartIn(const Ref<Container>& newParent) override
    {
        tell("+");
        ScreenBase::onStartIn(newParent);
    }
    void onInComplete() override
    {
        tell("!");
        ScreenBase::onInComplete();
        if (onThere)
            std::exchange(onThere, nullptr)();
    }
    void onStartOut() override
    {
        tell("-");
        ScreenBase::onStartOut();
    }
    void onOutComplete(Then then) override
    {
        tell(".");
        ScreenBase::onOutComplete(then);
    }
    /// Seconds that it takes to come and to go.
    Ref<Told> withFades(double in, double out)
    {
        _inTransition = make<TransitionFade>(this, in, true);
        _outTransition = make<TransitionFade>(this, out, false);
        return this;
    }
    using ScreenBase::_isModal;
    using ScreenBase::_occludedLayers;

    static inline std::string story;
    std::string label;
    std::string ownStory;
    std::function<void()> onThere;

protected:
    void onDispose() override
    {
        tell("~");
        ScreenBase::onDispose();
    }

private:
    void tell(const char* what)
    {
        story += label + what + " ";
        ownStory += what;
    }
};

struct ScreenManagerTest : UiTest {
    ScreenManagerTest() { Told::story.clear(); }
    static std::string story() { return std::exchange(Told::story, ""); }
    Ref<Told> push(const char* name, std::string_view layer = GAME, double in = 0, double out = 0)
    {
        auto screen = make<Told>(name);
        if (in > 0)
            screen->withFades(in, out);
        screens->pushScreen(layer, screen);
        return screen;
    }
    bool isShown(const Ref<ScreenBase>& screen) const { return screen->stage() != nullptr; }
};

} // namespace

TEST_F(ScreenManagerTest, coversScreensAndBringsThemBack)
{
    Ref<Told> a = push("A");
    Ref<Told> b = push("B");
    EXPECT_EQ(story(), "A+ A! A- A. B+ B! ");
    EXPECT_FALSE(isShown(a));
    screens->popScreen(GAME);
    EXPECT_EQ(story(), "B- B. B~ A+ A! ");
    EXPECT_TRUE(isShown(a));
    screens->popScreen(GAME, a, Then::keep);
    EXPECT_EQ(story(), "A- A. ");
    EXPECT_FALSE(screens->getCurrentScreen(GAME));
}

TEST_F(ScreenManagerTest, bringsAChangeToItsEndBeforeTheNextOfTheSameScreens)
{
    Ref<Told> a = push("A", GAME, 0.2, 0.2);
    tickFor(0.3);
    story();
    push("B", GAME, 0.2, 0.2); // A fades for a while before B comes.
    tickFor(0.1);
    EXPECT_EQ(story(), "A- ");
    screens->popScreen(GAME);
    EXPECT_EQ(story(), "A. B+ B! B- ");
    tickFor(0.5);
    EXPECT_EQ(story(), "B. B~ A+ A! ");
    EXPECT_TRUE(isShown(a));
    EXPECT_EQ(a->alpha(), 1);
    EXPECT_EQ(a->numChildren(), 0) << "No shield against touches is left.";
}

TEST_F(ScreenManagerTest, takesWhatIsPressedOutOfThePlayersHandWhenADialogCoversIt)
{
    addTexture("up", 200, 100);
    const auto button = as<ButtonBase>(build(R"({"classType": "ButtonBase", "id": "button", "upAsset": "up"})"));
    int taps = 0;
    button->listen(ButtonBase::triggered, unowned([&] { ++taps; }));
    push("A")->addChild(button);
    const auto pressWhileOpening = [&](bool isModal) {
        const auto screen = make<Told>("B");
        screen->_isModal = isModal;
        press(Point{100, 50});
        screens->pushScreen(DIALOG, screen);
        release();
        screens->popScreen(DIALOG);
        tickFor(0.3);
        return std::exchange(taps, 0);
    };
    EXPECT_EQ(pressWhileOpening(true), 0);
    EXPECT_EQ(pressWhileOpening(false), 1) << "It covers nothing.";
}

/// Many dialogs open the next one and then close.
TEST_F(ScreenManagerTest, showsTheWholeExitOfAScreenThatIsCoveredAndThenClosed)
{
    const Ref<Told> a = push("A", GAME, 0.2, 0.2);
    tickFor(0.3);
    story();
    const Ref<Told> b = push("B", GAME, 0.2, 0.2);
    screens->popScreen(GAME, a);
    tickFor(0.1);
    EXPECT_EQ(story(), "A- ");
    tickFor(0.2);
    EXPECT_EQ(story(), "A. A~ B+ ");
    tickFor(0.2);
    EXPECT_EQ(story(), "B! ");

    push("C", GAME, 0.2, 0.2);
    tickFor(0.3);
    story();
    screens->popScreen(GAME, b);
    EXPECT_EQ(story(), "B~ ") << "C still fades in.";
}

TEST_F(ScreenManagerTest, slidesAScreenBackToItsPlaceAfterTheStageHasGrown)
{
    const Ref<SpriteBase> screen = build(R"({"classType": "com.zezuzudedodoruvazu.corvex.ui.screen.ScreenBase",
        "id": "screen", "useScreenSpace": true, "percentX": 50, "transitionIn": {
        "classType": "com.zezuzudedodoruvazu.corvex.ui.transition.TransitionSlide",
        "args": ["<this>", 0.1, "linear", "NaN", "NaN", 1300, 0]}})");
    screens->pushScreen(GAME, as<ScreenBase>(screen));
    tickFor(0.2);
    EXPECT_EQ(screen->position(), (Point{400, 0}));
    push("B");
    resize(900, 1280);
    screens->popScreen(GAME);
    tickFor(0.05);
    resize(1000, 1280);
    tickFor(0.2);
    EXPECT_EQ(screen->position(), (Point{500, 0}));
}

TEST_F(ScreenManagerTest, letsAHookFinishBeforeTheChangeThatItAskedFor)
{
    auto a = make<Told>("A");
    a->onThere = [&] {
        push("B");
        Told::story += "(hook ends) ";
    };
    screens->pushScreen(GAME, a);
    EXPECT_EQ(story(), "A+ A! (hook ends) A- A. B+ B! ");
}

TEST_F(ScreenManagerTest, keepsAScreenThatIsPushedAgainWhileItLeaves)
{
    Ref<Told> a = push("A", GAME, 0.2, 0.2);
    tickFor(0.3);
    story();
    screens->popScreen(GAME);
    screens->pushScreen(GAME, a);
    tickFor(0.5);
    EXPECT_EQ(story(), "A- A. A+ A! ");
    EXPECT_TRUE(isShown(a));
}

TEST_F(ScreenManagerTest, goesOnWhenAHookFailsOrAScreenIsDisposedOnItsWay)
{
    struct Reporter : FailureReporter {
        void onFailure(const Error&) override { ++failures; }
        int failures = 0;
    } reporter;
    Ref<Told> a = push("A");
    auto b = make<Told>("B");
    b->onThere = [] { throw Error("no data"); };
    screens->pushScreen(GAME, b);
    EXPECT_EQ(reporter.failures, 1);
    screens->popScreen(GAME);
    EXPECT_TRUE(isShown(a));

    Ref<Told> c = push("C", GAME, 0.2, 0.2);
    tickFor(0.1);
    screens->popScreen(GAME);
    c->dispose();
    tickFor(0.5);
    EXPECT_TRUE(isShown(a));
}

TEST_F(ScreenManagerTest, swapsOnlyAScreenThatIsThere)
{
    LogRecorder log;
    std::string heard;
    auto swap = [&](const Ref<ScreenBase>& from) {
        return screens->swapWithScreen(GAME, from, make<Told>("B"),
            {.onAvailable = unowned([&](const Ref<ScreenBase>&) { heard += "available "; }),
                .onUnavailable = unowned([&] { heard += "unavailable "; })});
    };
    Ref<Told> a = push("A");
    EXPECT_FALSE(swap(make<Told>("other")));
    EXPECT_EQ(screens->getCurrentScreen(GAME), a);
    EXPECT_TRUE(swap(a));
    EXPECT_EQ(heard, "unavailable available ");
    EXPECT_TRUE(a->isDisposed());
}

TEST_F(ScreenManagerTest, updatesTheOthersWhenOneFails)
{
    struct Broken : ScreenBase {
        void update(double) override { throw Error("I will not."); }
    };
    struct Ticking : ScreenBase {
        void update(double) override { ++ticks; }
        int ticks = 0;
    };
    FailureRecorder failures;
    const auto ticking = make<Ticking>();
    for (const auto& [layer, screen] : {std::pair<std::string_view, Ref<ScreenBase>>{GAME, ticking},
             {DIALOG, make<Broken>()}, {ScreenManager::SCREEN_LAYER_SYSTEM, make<Broken>()}})
        screens->pushScreen(layer, screen);
    tick();
    EXPECT_EQ(ticking->ticks, 1);
    EXPECT_EQ(failures.messages.size(), 2u);
}

TEST_F(ScreenManagerTest, tellsWhatIsOnTop)
{
    std::string events;
    for (const char* type : {"SCREEN_LAYER_REVEALED", "SCREEN_LAYER_OBSCURED", "SCREEN_ADDED", "SCREEN_REMOVED"})
        globalEvents()->listen(type, unowned([&](Event& event) {
            auto screen = event.data()["screen"].as<Told>();
            events += concat({event.type().text().substr(7), ":", screen ? screen->label : "none", " "});
        }));
    Ref<Told> game = push("G");
    Ref<Told> dialog = push("D", DIALOG);
    EXPECT_EQ(events, "LAYER_REVEALED:G ADDED:G LAYER_REVEALED:D LAYER_OBSCURED:G ADDED:D ");
    EXPECT_EQ(screens->getTopLayerName(), DIALOG);
    EXPECT_FALSE(game->revealed());
    events.clear();
    screens->popScreen(DIALOG);
    EXPECT_EQ(events, "LAYER_REVEALED:G REMOVED:D ");
    EXPECT_TRUE(game->revealed());
}

TEST_F(ScreenManagerTest, tellsADialogThatOpensForARevealedMapNothingOfTheOneBeforeIt)
{
    Ref<Told> map = push("M"), dialog;
    push("D", DIALOG, 0.2, 0.2);
    tickFor(0.3);
    map->listen(ScreenBase::EVENT_REVEALED, unowned([&] { dialog = push("N", DIALOG); }));
    screens->popScreen(DIALOG);
    tickFor(0.5);
    ASSERT_TRUE(dialog);
    EXPECT_TRUE(dialog->revealed());
    EXPECT_FALSE(map->revealed());
}

TEST_F(ScreenManagerTest, revealsNothingThatComesBackUnderADialog)
{
    Ref<Told> map = push("M", GAME, 0.2, 0.2);
    tickFor(0.3);
    screens->pushScreen(GAME, make<Told>("R"));
    push("D", DIALOG); // While the map still leaves.
    tickFor(0.3);
    EXPECT_FALSE(map->revealed());
    screens->popScreen(GAME);
    tickFor(0.3);
    EXPECT_TRUE(isShown(map));
    EXPECT_FALSE(map->revealed());
    screens->popScreen(DIALOG);
    EXPECT_TRUE(map->revealed());
}

TEST_F(ScreenManagerTest, showsOneDialogAtATimeOfAllLayers)
{
    constexpr auto MENU = ScreenManager::SCREEN_LAYER_MENU, TUTORIAL = ScreenManager::SCREEN_LAYER_TUTORIAL;
    const auto open = [&](std::string_view layer, const char* isDialog) {
        screens->pushScreen(layer,
            as<ScreenBase>(build(concat({R"({"classType": "com.zezuzudedodoruvazu.corvex.ui.screen.ScreenBase",
                "id": "screen", "isDialog": )",
                isDialog, "}"}))));
        tickFor(0.3);
    };
    const auto shown = [&] {
        std::string layers;
        for (const auto name : {GAME, MENU, DIALOG, TUTORIAL})
            layers += screens->getLayer(name)->alpha() == 1 ? '+' : '-';
        return layers;
    };
    open(GAME, "false");
    open(MENU, "true");
    EXPECT_EQ(shown(), "++++");
    open(DIALOG, "true");
    open(TUTORIAL, "false");
    EXPECT_EQ(shown(), "+-++") << "Speech hides no dialog.";
    open(TUTORIAL, "true");
    EXPECT_EQ(shown(), "+--+");
    screens->popScreen(TUTORIAL);
    screens->popScreen(DIALOG);
    tickFor(0.3);
    EXPECT_EQ(shown(), "++++");
}

TEST_F(ScreenManagerTest, hasOneBackdropUnderTheHighestLayerThatAsks)
{
    auto backdropOf = [this](std::string_view layer) {
        Ref<ScreenLayer> container = screens->getLayer(layer);
        return container->numChildren() ? as<Quad>(container->getChildAt(0)) : nullptr;
    };
    auto modal = make<Told>("M");
    modal->_isModal = true;
    push("A", DIALOG);
    screens->queueScreen(DIALOG, modal);
    EXPECT_FALSE(isShown(modal));
    tickFor(0.3); // It fades.
    EXPECT_EQ(backdropOf(DIALOG)->alpha(), 0.5);

    screens->enableTouchLock(false);
    EXPECT_FALSE(backdropOf(DIALOG)->touchable());
    tickFor(0.3);
    resize(900, 1400);
    EXPECT_FALSE(backdropOf(DIALOG));
    EXPECT_EQ(backdropOf(ScreenManager::SCREEN_LAYER_BLOCKER)->alpha(), 0);
    EXPECT_EQ(backdropOf(ScreenManager::SCREEN_LAYER_BLOCKER)->width(), 900);
    EXPECT_EQ(stage->hitTest({450, 700}), backdropOf(ScreenManager::SCREEN_LAYER_BLOCKER));
    screens->disableTouchLock();
    screens->popScreen(DIALOG);
    EXPECT_TRUE(isShown(modal));
}

TEST_F(ScreenManagerTest, takesNoMoreTapsForADialogThatLeaves)
{
    Ref<Told> dialog = push("D", DIALOG, 0.1, 0.3);
    dialog->addChild(make<Quad>(200, 100));
    tickFor(0.2);
    dialog->outTransition()->blocksInput = false;
    EXPECT_EQ(stage->hitTest({50, 50}), dialog->getChildAt(0));
    screens->popScreen(DIALOG);
    EXPECT_EQ(stage->hitTest({50, 50}), dialog) << "They do not reach what lies behind either.";
}

TEST_F(ScreenManagerTest, keepsTheSecondClickOfADoubleClickFromAScreenThatStillComesIn)
{
    addTexture("button", 800, 1280);
    for (const char* transition : {R"(TransitionSlide", "args": ["<this>", 0.3, "easeOut", "NaN", "NaN", 1420, 0])",
             R"(TransitionScale", "args": ["<this>", 0.3, 1, 0], "properties": {"blocksScreenInput": true})"}) {
        const Ref<SpriteBase> screen = build(
            concat({R"({"classType": "com.zezuzudedodoruvazu.corvex.ui.screen.ScreenBase", "id": "screen", "items": [
            {"classType": "Sprite", "id": "button", "asset": "button"}], "transitionIn": {"classType": "com.zezuzudedodoruvazu.corvex.ui.transition.)",
                transition, "}}"}));
        screens->pushScreen(GAME, as<ScreenBase>(screen));
        const Ref<SpriteBase> button = screen->findLayoutItem<SpriteBase>("button");
        const auto isTouched = [&] { return button->contains(*stage->hitTest({10, 600})); };
        tickFor(0.25);
        EXPECT_FALSE(isTouched()) << transition;
        tickFor(0.1);
        EXPECT_TRUE(isTouched()) << transition;
    }
}

TEST_F(ScreenManagerTest, hidesLayersUnderAScreenThatCoversThem)
{
    push("G");
    auto full = make<Told>("F")->withFades(0.1, 0.1);
    full->_occludedLayers = {std::string(GAME)};
    screens->pushScreen(DIALOG, full);
    EXPECT_TRUE(screens->getLayer(GAME)->visible());
    tickFor(0.2);
    EXPECT_FALSE(screens->getLayer(GAME)->visible());
    full->dispose();
    EXPECT_TRUE(screens->getLayer(GAME)->visible());
}

/// Whatever is opened and closed how quickly: each screen lives through one ordered story, and in the end the current
/// screen of the layer stands on the stage, alone.
TEST_F(ScreenManagerTest, staysInOrderWhateverThePlayerDoes)
{
    for (std::uint32_t seed = 1; seed <= 150; ++seed) {
        SCOPED_TRACE(seed);
        SeededRandom random(seed);
        auto choose = [&](int count) { return static_cast<int>(random.next() * count); };
        std::vector<Ref<Told>> all;
        auto any = [&]() -> Ref<Told> {
            return all.empty() ? nullptr : all[static_cast<std::size_t>(choose(static_cast<int>(all.size())))];
        };
        auto act = [&](const auto& self) -> void {
            auto fresh = make<Told>(std::string(1, static_cast<char>('A' + all.size() % 26)));
            if (choose(3) > 0)
                fresh->withFades(0.1, 0.1)->outTransition()->blocksOthers = choose(2) == 0;
            if (choose(6) == 0)
                fresh->onThere = [&self] { self(self); };
            const Ref<Told> old = any();
            switch (choose(7)) {
            case 0:
            case 1: all.push_back(fresh); return screens->pushScreen(GAME, fresh);
            case 2: all.push_back(fresh); return screens->queueScreen(GAME, fresh);
            case 3: return screens->popScreen(GAME);
            case 4: return screens->popScreen(GAME, old, choose(2) ? Then::dispose : Then::keep);
            case 5:
                if (old && !old->isDisposed())
                    screens->pushScreen(GAME, old);
                return;
            default: all.push_back(fresh); return screens->swapScreen(GAME, fresh);
            }
        };
        for (int i = 0; i < 25; ++i) {
            act(act);
            if (choose(2))
                tick(choose(120));
        }
        tickFor(1);

        for (const Ref<Told>& screen : all) {
            EXPECT_EQ(isShown(screen), screen == screens->getCurrentScreen(GAME)) << screen->label;
            EXPECT_FALSE(isShown(screen) && (screen->isDisposed() || screen->alpha() < 1)) << screen->label;
            EXPECT_THAT(screen->ownStory, testing::MatchesRegex("(\\+!-\\.)*(\\+!)?~?")) << screen->label;
        }
        screens->popAllScreens(GAME);
        tickFor(1);
        EXPECT_EQ(screens->getLayer(GAME)->numChildren(), 0);
        for (const Ref<Told>& screen : all)
            screen->onThere = nullptr;
    }
}

TEST(ScreenManager, takesAPictureOfOneObjectAndPutsItBack)
{
    device::TestDevice device(device::TestDevice::Graphics::real);
    Runtime runtime(&device);
    Corvex::properties().addContentScale(1, 800, "mobile", "hd");
    auto engine = make<Engine>();
    Corvex::current()->start(engine);
    auto around = make<SpriteBase>();
    auto red = make<Quad>(100, 100, 0xFF0000);
    around->addChild(red);
    around->addChild(make<Quad>(800, 1280, 0x00FF00));
    engine->addChild(around);

    device::Image picture = ScreenManager::instance()->getScreenshotBitmapData(red, Rectangle{90, 50, 20, 10});
    EXPECT_EQ(picture.width, 20);
    EXPECT_EQ(picture.height, 10);
    EXPECT_EQ(picture.pixels[0], 255) << "The object itself.";
    EXPECT_EQ(picture.pixels[19 * 4], 0) << "Black beside it.";
    EXPECT_EQ(picture.pixels[19 * 4 + 1], 0);
    EXPECT_EQ(around->getChildIndex(*red), 0);
}

namespace {

struct ProxyScreenTest : ScreenManagerTest {
    ProxyScreenTest()
    {
        ObjectConstructor::instance()->add<Told, ScreenBase>("game::Told");
        addLayouts(R"({"screen": {"layout": {"classType": "game.Told", "id": "screen"}},
            "other": {"layout": {"classType": "game.Told", "id": "other"}},
            "noScreen": {"layout": {"classType": "com.zezuzudedodoruvazu.corvex.ui.SpriteBase", "id": "plain"}}})");
    }
    void open(const char* layout)
    {
        proxy = LayoutManager::instance()->createScreen(layout);
        screens->pushScreen(DIALOG, proxy,
            {.onAvailable = unowned([this](const Ref<ScreenBase>& screen) { heard += "available:" + screen->name(); }),
                .onUnavailable = unowned([this] { heard += "unavailable"; })});
    }
    static int holdersOf(const char* layout)
    {
        return StaticDataManager::instance()->getStaticData<LayoutData>(layout)->referenceCount();
    }

    Ref<ScreenBase> proxy;
    std::string heard;
};

} // namespace

TEST_F(ProxyScreenTest, putsTheRealScreenInItsPlace)
{
    open("screen");
    EXPECT_TRUE(as<ProxyScreen>(proxy));
    EXPECT_EQ(heard, "");
    tick();
    tick();
    EXPECT_EQ(heard, "available:widget_screen");
    EXPECT_TRUE(screens->screenClassIsEnqueued<Told>());
    EXPECT_TRUE(isShown(screens->getCurrentScreen(DIALOG)));
    EXPECT_EQ(holdersOf("screen"), 1);
    screens->popScreen(DIALOG);
    EXPECT_EQ(holdersOf("screen"), 0);
    EXPECT_FALSE(LayoutManager::instance()->isLayoutPreloaded("screen"));
}

TEST_F(ProxyScreenTest, endsWithTheGameWithoutAWord)
{
    open("screen");
    screens->dispose();
    EXPECT_EQ(heard, "");
}

TEST_F(ProxyScreenTest, keepsTheFullScreenBeforeItInSightUntilItHasLoaded)
{
    const Ref<Told> before = push("A", DIALOG);
    before->addChild(make<Quad>(100, 100, 0));
    story();
    open("screen");
    EXPECT_EQ(story(), "");
    EXPECT_EQ(before->hitTest({50, 50}), before) << "Nothing in it can be tapped any more.";
    screens->popScreen(DIALOG);
    tickFor(0.1);
    EXPECT_EQ(story(), "");
    EXPECT_NE(before->hitTest({50, 50}), before);

    open("screen");
    tickFor(0.1);
    EXPECT_EQ(story(), "A- A. T+ T! ");
    screens->popScreen(DIALOG);
    EXPECT_EQ(story(), "T- T. T~ A+ A! ");

    open("screen");
    screens->popScreen(DIALOG, before);
    EXPECT_EQ(story(), "A- A. A~ ") << "What was closed does not wait.";
    screens->popScreen(DIALOG);
}

TEST_F(ProxyScreenTest, leavesTheScreenBeforeItOnTopIfItNeverLoads)
{
    const Ref<Told> before = push("A", DIALOG);
    push("B", ScreenManager::SCREEN_LAYER_TUTORIAL);
    open("screen");
    screens->popScreen(ScreenManager::SCREEN_LAYER_TUTORIAL);
    EXPECT_FALSE(before->revealed());
    screens->popScreen(DIALOG);
    EXPECT_TRUE(before->revealed());
}

TEST_F(ProxyScreenTest, letsTheDialogBeforeItLeaveInItsOwnTime)
{
    push("A", DIALOG, 0.1, 0.2)->setupFromLayout(Value::record({{"isDialog", true}}));
    tickFor(0.2);
    story();
    open("screen");
    tickFor(0.1);
    EXPECT_EQ(heard, "available:widget_screen");
    EXPECT_EQ(story(), "A- ");
    tickFor(0.2);
    EXPECT_EQ(story(), "A. T+ T! ");
    EXPECT_TRUE(proxy->isDisposed());
}

TEST_F(ProxyScreenTest, leavesWhenThereIsNothingToShow)
{
    struct Reporter : FailureReporter {
        void onFailure(const Error& error) override { message = error.message(); }
        std::string message;
    } reporter;
    LogRecorder log;
    open("noScreen");
    tick();
    tick();
    EXPECT_EQ(heard, "unavailable");
    EXPECT_FALSE(screens->getCurrentScreen(DIALOG));
    tickFor(0.3);
    EXPECT_EQ(screens->getLayer(DIALOG)->numChildren(), 0) << "No backdrop stays, which would take all touches.";
    EXPECT_EQ(reporter.message, "The layout \"noScreen\" gives no screen.");
    EXPECT_EQ(holdersOf("noScreen"), 0);
}

TEST_F(ProxyScreenTest, buildsNothingOnceItIsClosed)
{
    open("screen");
    screens->popScreen(DIALOG);
    tickFor(0.1);
    EXPECT_EQ(heard, "unavailable");
    EXPECT_EQ(story(), "");
    EXPECT_EQ(holdersOf("screen"), 0);

    heard.clear();
    open("other");
    screens->popScreen(DIALOG, proxy, Then::keep);
    tickFor(0.1);
    EXPECT_EQ(story(), "");
    screens->pushScreen(DIALOG, proxy);
    tickFor(0.1);
    EXPECT_EQ(story(), "T+ T! ");
    EXPECT_EQ(heard, "unavailable");
}

TEST_F(ProxyScreenTest, leavesNothingBehindHoweverOftenAScreenIsOpened)
{
    auto openAndClose = [this] {
        open("screen");
        tickFor(0.1);
        screens->popScreen(DIALOG);
        tickFor(0.3);
        proxy = nullptr;
    };
    openAndClose();
    ObjectWatch watch;
    for (int i = 0; i < 100; ++i)
        openAndClose();
    EXPECT_EQ(watch.report(), "");
}

TEST_F(ScreenManagerTest, endsInTheMiddleOfAnEntryWithoutItsArrival)
{
    const Ref<Told> screen = push("A", GAME, 0.5, 0.5);
    tickFor(0.1);
    screens->getLayer(GAME)->dispose();
    EXPECT_EQ(screen->ownStory, "+-.~");
}

TEST_F(ScreenManagerTest, revealsNoScreenWhenTheGameEnds)
{
    const Ref<Told> game = push("Game");
    push("Dialog", DIALOG, 0.2, 0.2);
    tickFor(0.3);
    int reveals = 0;
    game->listen(ScreenBase::EVENT_REVEALED, unowned([&] { ++reveals; }));
    screens->dispose();
    EXPECT_EQ(reveals, 0);
    EXPECT_TRUE(game->isDisposed());
}

TEST_F(ScreenManagerTest, popsAScreenThatIsDisposedOnItsLayer)
{
    const Ref<Told> game = push("Game");
    for (const double secondsShown : {0.1, 0.5}) { // While it fades in, and when it is there.
        const Ref<Told> dialog = make<Told>("Dialog")->withFades(0.2, 0.2);
        dialog->_isModal = true;
        screens->pushScreen(DIALOG, dialog);
        tickFor(secondsShown);
        dialog->dispose();
        EXPECT_FALSE(screens->getCurrentScreen(DIALOG));
        tickFor(0.3);
        EXPECT_EQ(screens->getLayer(DIALOG)->numChildren(), 0) << "The backdrop is gone.";
        EXPECT_TRUE(game->revealed());
    }
}
