#include "corvex/ui/widget/ScrollingContainer.h"

#include "corvex/Corvex.h"
#include "corvex/events/GameScrollEvent.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/ScrollBar.h"
#include "stage/Quad.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

constexpr double tickMillis = 1000.0 / 48;

/// Shows what keeps it moving.
struct Probe : ScrollingContainer {
    bool isMoving() const { return isHeld() || _tweeningX || _tweeningY; }
};

struct ScrollingTest : UiTest {
    /// A view of 400 × 400 with content of this height in it.
    Ref<ScrollingContainer> show(double contentHeight, const char* keys = "", double contentWidth = 400)
    {
        auto made = as<ScrollingContainer>(build(
            concat({R"({"classType": "ScrollingContainer", "id": "list", "width": 400, "height": 400)", keys, "}"})));
        made->listen(GameScrollEvent::SCROLL_COMPLETE, unowned([this] { ++completions; }));
        made->addChild(make<Quad>(contentWidth, contentHeight));
        made->invalidate();
        stage->addChild(made);
        completions = 0;
        return list = made;
    }
    void step(int ticks = 1)
    {
        for (int i = 0; i < ticks; ++i)
            list->update(tickMillis);
    }
    double y() const { return list->panel()->y(); }
    void turnWheel(double x, double y, double notches) { device.window->wheel.send({x, y, notches}); }

    Ref<ScrollingContainer> list;
    int completions = 0;
};

} // namespace

TEST_F(ScrollingTest, followsTheFingerAndGlidesOn)
{
    show(5000);
    press({100, 300});
    moveTo({100, 270});
    EXPECT_EQ(y(), -30) << "In the same frame.";
    step();
    release();
    step();
    EXPECT_EQ(y(), -60);
    step(14);
    EXPECT_EQ(y(), -270) << "30, 28, … 2 points.";
    step(5);
    EXPECT_EQ(y(), -270);
}

TEST(ScrollingFrames, showAGlideOnItsWayToTheNextTick)
{
    TestUi ui(HeadlessGame::Graphics::real);
    auto list = as<ScrollingContainer>(
        ui.build(R"({"classType": "ScrollingContainer", "id": "list", "width": 400, "height": 400})"));
    list->addChild(make<Quad>(400, 5000, 0xFF0000));
    auto band = make<Quad>(400, 1000, 0x00FF00);
    band->setY(300);
    list->addChild(band);
    list->invalidate();
    ui.stage->addChild(list);
    ui.press({100, 300});
    ui.moveTo({100, 260});
    list->update(tickMillis);
    ui.release();
    list->update(tickMillis);
    const double y = list->panel()->y();
    for (const double progress : {0.2, 0.45, 0.65}) {
        while (std::abs(GameLoop::instance()->tickProgress() - progress) > 0.05)
            ui.tick(1);
        const double edge = 300 + y - 38 * GameLoop::instance()->tickProgress();
        EXPECT_EQ(ui.colorAt(100, edge - 2), 0xFF0000u);
        EXPECT_EQ(ui.colorAt(100, edge + 2), 0x00FF00u);
    }
    EXPECT_EQ(list->panel()->y(), y);
}

TEST(ScrollingFrames, giveALittleAtTheEndsAndComeBack)
{
    TestUi ui(HeadlessGame::Graphics::real);
    auto list = as<ScrollingContainer>(
        ui.build(R"({"classType": "ScrollingContainer", "id": "list", "width": 400, "height": 400})"));
    list->addChild(make<Quad>(400, 1000, 0xFF0000));
    list->invalidate();
    ui.stage->addChild(list);
    const auto gap = [&] { // Above the content.
        int height = 0;
        while (ui.colorAt(100, height) != 0xFF0000u)
            ++height;
        EXPECT_EQ(list->panel()->y(), 0);
        return height;
    };
    ui.press({100, 100});
    ui.moveTo({100, 200});
    const int pulled = gap();
    EXPECT_GT(pulled, 20);
    EXPECT_LT(pulled, 50);
    ui.moveTo({100, 390});
    EXPECT_LT(gap(), 90) << "It resists.";
    list->update(100);
    EXPECT_GT(gap(), pulled) << "The finger rests.";
    ui.release();
    list->update(50);
    EXPECT_GT(gap(), 0);
    list->update(500);
    EXPECT_EQ(gap(), 0);

    list->scrollTo(ScrollingContainer::unchanged, -60, false);
    ui.press({100, 100});
    ui.moveTo({100, 140});
    list->update(tickMillis);
    ui.release();
    int highest = 0;
    for (int i = 0; i < 30; ++i) {
        list->update(tickMillis);
        highest = std::max(highest, list->panel()->y() == 0 ? gap() : 0);
    }
    EXPECT_GT(highest, 10) << "A glide runs into the edge.";
    EXPECT_EQ(gap(), 0);
}

TEST_F(ScrollingTest, followsTheNewestFinger)
{
    show(5000);
    press({100, 300}, 1);
    moveTo({100, 250}, 1);
    press({300, 300}, 2);
    moveTo({300, 200}, 2);
    moveTo({100, 260}, 1); // Still rests there, more or less.
    step();
    EXPECT_EQ(y(), -150);
    release(1);
    moveTo({300, 150}, 2);
    step();
    EXPECT_EQ(y(), -200);
    press({100, 300}, 1); // Hand over hand.
    release(2);
    moveTo({100, 200}, 1);
    step();
    EXPECT_EQ(y(), -300);
}

TEST_F(ScrollingTest, goesBackToTheFingerThatStillMoves)
{
    show(5000);
    press({100, 300}, 1);
    moveTo({100, 250}, 1);
    press({300, 300}, 2);
    release(2); // It has only brushed the list.
    moveTo({100, 200}, 1);
    EXPECT_EQ(y(), -100);
    release(1);
    step(5);
    EXPECT_EQ(y(), -100) << "No finger is left.";
}

TEST_F(ScrollingTest, glidesOnWhileAnotherFingerRests)
{
    show(5000);
    press({390, 200}, 2);
    press({100, 300}, 1);
    moveTo({100, 270}, 1);
    step();
    release(1);
    step(3);
    moveTo({392, 203}, 2); // It trembles.
    step(12);
    EXPECT_EQ(y(), -270);
    moveTo({390, 190}, 2); // It takes the list where that is.
    moveTo({390, 160}, 2);
    EXPECT_EQ(y(), -300);
    release(2);
    press({390, 200}, 2);
    press({100, 300}, 1);
    moveTo({100, 270}, 1);
    step();
    release(1);
    release(2); // The glide is not this one's.
    step(15);
    EXPECT_EQ(y(), -570);
}

TEST_F(ScrollingTest, fillsAViewThatGrows)
{
    show(1000);
    list->scrollTo(ScrollingContainer::unchanged, -600, false);
    list->setHeight(900); // A layout may set its size in several steps.
    list->setHeight(500);
    step();
    EXPECT_EQ(y(), -500);
}

TEST_F(ScrollingTest, glidesNoFasterThanItMay)
{
    show(9000);
    press({100, 390});
    moveTo({100, 240});
    step();
    EXPECT_EQ(y(), -150);
    release();
    step();
    EXPECT_EQ(y(), -250);
}

TEST_F(ScrollingTest, aSlowDeviceFlingsNoFurther)
{
    show(9000);
    press({100, 390});
    moveTo({100, 330});
    list->update(3 * tickMillis);
    release();
    step(30);
    EXPECT_EQ(y(), -60 - 110) << "20, 18, … 2 points.";
}

TEST_F(ScrollingTest, aFlingGoesAsFarOnEveryScreen)
{
    for (const auto& [ticksPerSecond, framesPerTick] : {std::pair{48, 1}, {60, 1}, {60, 2}, {72, 2}, {80, 3}}) {
        show(9000);
        press({100, 390});
        for (int i = 1; i <= framesPerTick; ++i) // 40 points in a 48th of a second.
            moveTo({100, 390 - 40 * 48.0 / ticksPerSecond * i / framesPerTick});
        list->update(1000.0 / ticksPerSecond);
        release();
        const double start = y();
        for (int i = 0; i < 2 * ticksPerSecond; ++i)
            list->update(1000.0 / ticksPerSecond);
        EXPECT_NEAR(y() - start, -420, 12) << ticksPerSecond * framesPerTick << " Hz";
        list->removeFromParent();
    }
}

TEST_F(ScrollingTest, eachDirectionRestsByItself)
{
    show(5000, "", 5000);
    press({300, 300});
    moveTo({295, 250});
    step();
    release();
    step(4);
    const double x = list->panel()->x();
    const double before = y();
    step();
    EXPECT_LT(y(), before);
    step(4);
    EXPECT_EQ(list->panel()->x(), x);

    list->scrollTo(ScrollingContainer::unchanged, 0, false);
    step();
    EXPECT_EQ(y(), 0) << "A glide does not carry the next page away.";
}

TEST_F(ScrollingTest, staysUnderAFingerThatRests)
{
    show(5000);
    press({100, 300});
    moveTo({100, 250});
    step(10);
    release();
    step(10);
    EXPECT_EQ(y(), -50);
}

TEST_F(ScrollingTest, movesWithTheFingerAlsoInAScaledDialog)
{
    show(5000)->setScale(0.5);
    press({100, 190});
    moveTo({100, 150});
    EXPECT_EQ(y(), -80);
}

struct EdgeCase {
    const char* name;
    double contentHeight;
    double scrollTo;
    double y;
};
class ScrollEdges : public ScrollingTest, public testing::WithParamInterface<EdgeCase> {};

TEST_P(ScrollEdges, holdTheContent)
{
    show(GetParam().contentHeight, R"(, "paddingTop": 20, "paddingBottom": 20)");
    list->scrollTo(ScrollingContainer::unchanged, GetParam().scrollTo, false);
    EXPECT_EQ(y(), GetParam().y);
    list->scrollTo(ScrollingContainer::unchanged, 0, false);
    press({100, 200});
    moveTo({100, 200 + GetParam().scrollTo});
    EXPECT_EQ(y(), GetParam().y) << "However it is moved.";
}

INSTANTIATE_TEST_SUITE_P(Contents, ScrollEdges,
    testing::Values(                                  //
        EdgeCase{"topOfALongOne", 1000, 500, 20},     //
        EdgeCase{"endOfALongOne", 1000, -5000, -620}, //
        EdgeCase{"shortOne", 300, -50, 20},           //
        EdgeCase{"emptyOne", 0, -50, 20}),
    [](const auto& test) { return test.param.name; });

TEST_F(ScrollingTest, endsItsDragWhoeverTookTheTouch)
{
    addTexture("up", 100, 100);
    show(5000);
    auto button = as<ButtonBase>(
        build(R"({"classType": "ButtonBase", "id": "button", "upAsset": "up", "stopTouchPropogation": true})"));
    list->addChild(button);
    press(button);
    moveTo({50, 45});
    release();
    step(20);
    list->scrollTo(ScrollingContainer::unchanged, -1000, false);
    step();
    EXPECT_EQ(y(), -1000);

    press({200, 300});
    moveTo({200, 250});
    step();
    list->enabled = false;
    release();
    step();
    list->enabled = true;
    step(5);
    EXPECT_EQ(y(), -1050) << "Lifted while disabled: no glide.";
}

TEST_F(ScrollingTest, leavesTapsToTheButtonsInIt)
{
    addTexture("up", 100, 100);
    show(5000);
    auto button = as<ButtonBase>(build(R"({"classType": "ButtonBase", "id": "button", "upAsset": "up"})"));
    list->addChild(button);
    int taps = 0;
    button->listen(ButtonBase::triggered, unowned([&] { ++taps; }));
    drag({50, 90}, {60, 60});
    EXPECT_EQ(taps, 1) << "A wobble.";
    list->scrollTo(ScrollingContainer::unchanged, 0, false);
    drag({50, 90}, {50, 20});
    EXPECT_EQ(taps, 1);
}

TEST_F(ScrollingTest, restsInTheEndWhenTheContentJustFits)
{
    auto probe = make<Probe>();
    list = probe;
    probe->setWidth(400);
    probe->setHeight(400);
    probe->init();
    probe->addChild(make<Quad>(400, 400));
    probe->invalidate();
    stage->addChild(probe);
    drag({100, 300}, {100, 200});
    EXPECT_TRUE(probe->isMoving());
    step();
    EXPECT_FALSE(probe->isMoving());
}

TEST_F(ScrollingTest, scrollsByCode)
{
    show(5000);
    int ends = 0;
    const Callback<> onEnd = unowned([&] { ++ends; });
    list->scrollTo(ScrollingContainer::unchanged, -250, true, true, 0.1, onEnd);
    step(4);
    EXPECT_EQ(y(), 0) << "It waits.";
    step(120);
    EXPECT_EQ(ends, 0);
    step(2);
    EXPECT_EQ(y(), -250);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(completions, 1);

    list->scrollTo(ScrollingContainer::unchanged, -250, true, true, 0, onEnd);
    EXPECT_EQ(ends, 2) << "Nothing to move: at once.";

    list->scrollTo(ScrollingContainer::unchanged, 0, true, true, 0, onEnd);
    step(10);
    press({100, 300});
    release();
    const double stoppedAt = y();
    EXPECT_GT(stoppedAt, -250);
    list->scrollBy(ScrollingContainer::unchanged, -10, true);
    step(20);
    EXPECT_EQ(y(), stoppedAt - 10);
    EXPECT_EQ(ends, 2) << "An interrupted scroll takes its callback along.";
}

TEST_F(ScrollingTest, jumpsWhereNoSpeedIsGiven)
{
    show(5000, R"(, "animatePixelsPerSecond": 0)");
    bool isOver = false;
    list->scrollTo(ScrollingContainer::unchanged, -250, true, true, 0, unowned([&] { isOver = true; }));
    EXPECT_EQ(y(), -250);
    EXPECT_TRUE(isOver);
}

TEST_F(ScrollingTest, centersAnItemAsFarAsTheEdgesAllow)
{
    show(5000);
    auto item = make<Quad>(10, 10);
    list->addChild(item);
    item->setY(1000);
    list->centerOn(item, false);
    EXPECT_EQ(y(), -800);
    EXPECT_EQ(list->panel()->x(), 0);
    item->setY(4990);
    list->centerOn(item, false);
    EXPECT_EQ(y(), -4600);
    list->centerOnPoint({0, 0}, list->panel(), false, false, true);
    EXPECT_EQ(y(), -4600) << "The axis is locked.";
}

TEST_F(ScrollingTest, theWheelTurnsTheListUnderTheMouse)
{
    const Ref<ScrollingContainer> below = show(5000);
    const Ref<ScrollingContainer> above = show(5000);
    above->setX(200);
    for (const bool isMobile : {true, false}) {
        Corvex::properties().isMobile = isMobile;
        const double before = y();
        turnWheel(300, 100, -1);
        EXPECT_EQ(y(), before - 60);
        step(20);
        EXPECT_EQ(y(), before - 90);
    }
    EXPECT_EQ(below->panel()->y(), 0);
    press({100, 100});
    turnWheel(100, 100, -1);
    step(20);
    EXPECT_EQ(below->panel()->y(), 0) << "A finger or button holds it.";
    release();
    turnWheel(100, 100, -1);
    EXPECT_EQ(below->panel()->y(), -60);
    turnWheel(700, 1000, -1);
    below->enabled = false;
    turnWheel(100, 100, -1);
    EXPECT_EQ(below->panel()->y(), -60) << "Disabled.";
}

TEST_F(ScrollingTest, holdsItsContentInItsPanel)
{
    show(1000);
    auto item = make<SpriteBase>();
    item->setName("widget_item");
    list->addChild(item);
    EXPECT_EQ(list->numChildren(), 3) << "With the ground.";
    EXPECT_EQ(list->getLayoutItem("item"), item);
    EXPECT_EQ(list->getChildIndex(*item), 2);
    EXPECT_EQ(list->bounds(), (Rectangle{0, 0, 400, 400}));
    list->scrollTo(ScrollingContainer::unchanged, -100, false);
    EXPECT_EQ(list->globalToLocal({5, 5}), (Point{5, 105}));

    list->clear(Then::dispose);
    EXPECT_TRUE(list->isEmpty());
    EXPECT_TRUE(item->isDisposed());
    EXPECT_EQ(y(), 0);

    auto last = make<SpriteBase>();
    list->addChild(last);
    list->dispose();
    EXPECT_TRUE(last->isDisposed());
    list->scrollTo(0, 0, true);
    list->invalidate();
    list->stopScrolling();
}

TEST_F(ScrollingTest, mayEndAsSoonAsItReportsItsEnd)
{
    show(1000);
    list->listen(GameScrollEvent::SCROLL_COMPLETE, unowned([&] { list->dispose(); }));
    press({100, 200});
    moveTo({100, 300});
    EXPECT_TRUE(list->isDisposed());
    release();
    step();
}

// Scroll bars

struct ScrollBarTest : ScrollingTest {
    ScrollBarTest()
    {
        addTexture("track", 20, 300);
        addTexture("button", 20, 60);
        bar = as<ScrollBar>(build(R"({"classType": "ScrollBar", "id": "bar", "x": 500, "items": [
            {"classType": "Sprite", "id": "track", "asset": "track"},
            {"classType": "ButtonBase", "id": "button", "upAsset": "button"}]})"));
        bar->listen(ScrollBar::scrolled, unowned([this](Event& event) { heard.push_back(toNumber(event.data())); }));
        stage->addChild(bar);
    }
    double buttonY() const { return bar->getLayoutItem("button")->y(); }

    Ref<ScrollBar> bar;
    std::vector<double> heard;
};

TEST_F(ScrollBarTest, goesWhereTheTrackIsTapped)
{
    for (auto [tapped, button] : {std::pair{100, 70}, {10, 0}, {299, 240}}) {
        bar->scrollTo(tapped == 100 ? 1 : 0.5);
        heard.clear();
        tap({510, double(tapped)});
        EXPECT_EQ(buttonY(), button);
        EXPECT_EQ(heard, std::vector{button / 240.0});
    }
    bar->setEnabled(false);
    tap({510, 100});
    EXPECT_EQ(buttonY(), 240);
    bar->scrollTo(0.5);
    EXPECT_EQ(buttonY(), 120);
    EXPECT_EQ(heard.size(), 1u);
    bar->scrollTo(0.5, true);
    EXPECT_EQ(heard.back(), 0.5);
}

TEST_F(ScrollBarTest, andItsListMoveEachOther)
{
    show(1000)->setVerticalScrollBar(bar);
    list->scrollTo(ScrollingContainer::unchanged, -300, false);
    EXPECT_EQ(buttonY(), 120) << "Half the way.";

    press({510, 150});
    moveTo({510, 210});
    bar->update(20);
    EXPECT_EQ(y(), -450);
    EXPECT_EQ(buttonY(), 180);
    release();

    list->clear(Then::dispose);
    list->invalidate();
    EXPECT_FALSE(bar->enabled()) << "There is nothing to scroll.";
}

TEST_F(ScrollingTest, announcesThatAFingerHasStoppedAnAnimatedScroll)
{
    int interruptions = 0;
    show(5000)->listen(GameScrollEvent::SCROLL_INTERRUPTED, unowned([&] { ++interruptions; }));
    list->scrollTo(ScrollingContainer::unchanged, -1000, true);
    step(3);
    for (int touch = 0; touch < 2; ++touch) {
        press({100, 300});
        release();
    }
    EXPECT_EQ(interruptions, 1);
    EXPECT_EQ(completions, 0);
}
