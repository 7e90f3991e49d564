#include "stage/Quad.h"
#include "stage/Stage.h"

#include "base/Error.h"
#include "tests/support/FailureRecorder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace stage {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Kind = TouchInput::Kind;

/// A stage with two buttons in a panel. What each object hears is noted as "left:began".
class Touching : public testing::Test {
protected:
    Touching()
    {
        stage->addChild(panel);
        panel->addChild(left);
        panel->addChild(right);
        right->setX(200);
        note(left, "left");
        note(right, "right");
        note(panel, "panel");
    }

    void note(const Ref<DisplayObject>& object, const std::string& name)
    {
        object->listen(TouchEvent::touched, unowned([this, name, raw = object.get()](Event& event) {
            const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*raw);
            heard.push_back(name + ":"
                + (!touch                      ? "none"
                        : touch->isCancelled() ? "cancelled"
                                               : phaseName(touch->phase())));
        }));
    }
    void act(std::initializer_list<TouchInput> inputs)
    {
        heard.clear();
        millis += 20;
        for (TouchInput input : inputs) {
            input.millis = millis;
            stage->addInput(input);
        }
        stage->deliverTouches();
    }
    Ref<Touch> current()
    {
        Ref<Touch> found;
        const auto look = unowned([&](Event& event) { found = static_cast<TouchEvent&>(event).touches().front(); });
        stage->listen(TouchEvent::touched, look);
        act({{Kind::move, 1, {51, 50}}});
        stage->unlistenAll(TouchEvent::touched);
        return found;
    }

    const Ref<Stage> stage = make<Stage>();
    const Ref<Container> panel = make<Container>();
    const Ref<Quad> left = make<Quad>(100, 100), right = make<Quad>(100, 100);
    std::vector<std::string> heard;
    double millis = 0;
};

TEST_F(Touching, staysWithTheObjectItBeganOn)
{
    act({{Kind::down, 1, {50, 50}}});
    EXPECT_THAT(heard, ElementsAre("left:began", "panel:began"));
    act({{Kind::move, 1, {250, 50}}});
    EXPECT_THAT(heard, ElementsAre("left:moved", "panel:moved"));
    act({{Kind::up, 1, {700, 50}}});
    EXPECT_THAT(heard, ElementsAre("left:ended", "panel:ended"));
    act({{Kind::move, 1, {50, 50}}});
    EXPECT_THAT(heard, IsEmpty());
}

TEST_F(Touching, bringsTwoFingersInOneEvent)
{
    act({{Kind::down, 1, {50, 50}}, {Kind::down, 2, {250, 50}}});
    EXPECT_THAT(heard, ElementsAre("left:began", "panel:began", "right:began"));
    EXPECT_EQ(stage->numTouches(), 2);
    act({{Kind::move, 2, {260, 50}}, {Kind::up, 2, {260, 50}}});
    EXPECT_THAT(heard, ElementsAre("right:moved", "panel:moved", "right:ended", "panel:ended"));
    stage->setMultitouch(false);
    act({{Kind::down, 2, {250, 50}}});
    EXPECT_THAT(heard, IsEmpty());
}

TEST_F(Touching, reachesTheOldParentsOfWhatIsRemovedMeanwhile)
{
    left->listen(TouchEvent::touched, unowned([&] { left->removeFromParent(Then::dispose); }));
    act({{Kind::down, 1, {50, 50}}});
    EXPECT_THAT(heard, ElementsAre("left:began", "panel:began"));
    act({{Kind::up, 1, {50, 50}}});
    EXPECT_THAT(heard, ElementsAre("panel:ended"));
}

TEST_F(Touching, goesOnPastAListenerThatFails)
{
    FailureRecorder failures;
    left->listen(TouchEvent::touched, unowned([] { throw Error("No."); }));
    act({{Kind::down, 1, {50, 50}}});
    EXPECT_THAT(heard, ElementsAre("left:began", "panel:began"));
    EXPECT_THAT(failures.messages, ElementsAre("No."));
}

TEST_F(Touching, canBeCancelledFromWithin)
{
    right->listen(TouchEvent::touched, unowned([&](Event& event) {
        if (static_cast<TouchEvent&>(event).touch(*right, TouchPhase::began))
            stage->cancelTouches();
    }));
    act({{Kind::down, 1, {50, 50}}});
    act({{Kind::down, 2, {250, 50}}});
    EXPECT_THAT(
        heard, ElementsAre("right:began", "left:cancelled", "panel:cancelled", "right:cancelled", "panel:cancelled"));
    EXPECT_EQ(stage->numTouches(), 0);
    act({{Kind::up, 1, {50, 50}}, {Kind::up, 2, {250, 50}}});
    EXPECT_THAT(heard, IsEmpty()) << "Nothing is stuck, and nobody is told twice.";
}

TEST_F(Touching, goesOverToWhoeverCapturesIt)
{
    act({{Kind::down, 1, {50, 50}}});
    const Ref<Touch> touch = current();
    heard.clear();
    const Ref<Touch> captured = stage->captureTouch(*touch, *right);
    EXPECT_THAT(heard, ElementsAre("left:cancelled", "panel:cancelled"));
    EXPECT_EQ(captured->target(), right);
    act({{Kind::up, 1, {60, 50}}});
    EXPECT_THAT(heard, ElementsAre("right:ended", "panel:ended"));
    EXPECT_FALSE(captured->isCancelled());
    EXPECT_EQ(stage->captureTouch(*captured, *left), nullptr);
}

TEST_F(Touching, endsForThoseItWasPassedToAlsoWithoutThePasser)
{
    auto shield = make<Quad>(800, 1280);
    stage->addChild(shield);
    shield->listen(TouchEvent::touched, unowned([&](Event& event) {
        const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*shield);
        stage->passTouch(*touch, *stage->hitTestWithout(*shield, touch->stagePosition()));
    }));
    act({{Kind::down, 1, {50, 50}}});
    EXPECT_THAT(heard, ElementsAre("left:began", "panel:began"));
    act({{Kind::move, 1, {55, 50}}});
    EXPECT_THAT(heard, ElementsAre("left:moved", "panel:moved"));
    shield->removeFromParent(Then::dispose);
    act({{Kind::up, 1, {50, 50}}});
    EXPECT_THAT(heard, ElementsAre("left:ended", "panel:ended"));
}

TEST_F(Touching, tellsWhenTheMouseComesAndLeaves)
{
    right->setUsesHandCursor(true);
    act({{Kind::hover, 0, {50, 50}}});
    EXPECT_THAT(heard, ElementsAre("left:hover", "panel:hover"));
    EXPECT_FALSE(stage->wantsHandCursor());
    act({{Kind::hover, 0, {250, 50}}});
    EXPECT_THAT(heard, ElementsAre("right:hover", "panel:hover", "left:none"));
    EXPECT_TRUE(stage->wantsHandCursor());
    EXPECT_EQ(stage->numTouches(), 0);
    act({{Kind::down, 0, {250, 50}}});
    EXPECT_THAT(heard, ElementsAre("right:began", "panel:began"));
    act({{Kind::up, 0, {250, 50}}});
    act({{Kind::hover, 0, {250, 50}}});
    act({{Kind::leave, 0}});
    EXPECT_THAT(heard, ElementsAre("right:none", "panel:none"));
    stage->setHovering(false);
    act({{Kind::hover, 0, {50, 50}}});
    EXPECT_THAT(heard, IsEmpty());
}

TEST_F(Touching, ofTheMouseCanBeStoppedLikeThatOfAFinger)
{
    left->listen(TouchEvent::touched, unowned([](Event& event) { event.stopPropagation(); }));
    for (const Kind kind : {Kind::hover, Kind::hover, Kind::down, Kind::move, Kind::up}) {
        act({{kind, 0, {50, 50}}});
        EXPECT_EQ(heard.size(), 1) << "The panel hears of it after " << heard.front();
    }
}

TEST_F(Touching, countsQuickTapsOnOnePlace)
{
    std::vector<int> counts;
    std::vector<bool> repeated;
    left->listen(TouchEvent::touched, unowned([&](Event& event) {
        if (const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*left, TouchPhase::ended)) {
            counts.push_back(touch->tapCount());
            repeated.push_back(touch->isRepeated());
        }
    }));
    const auto tap = [&](double x) {
        act({{Kind::down, 1, {x, 50}}});
        act({{Kind::up, 1, {x, 50}}});
    };
    tap(10);
    tap(20);
    tap(60);
    millis += 600;
    tap(60);
    stage->ignoreDoubleTap();
    for (int i = 0; i < 2; ++i) {
        millis += 300;
        tap(60);
    }
    tap(5);
    EXPECT_THAT(counts, ElementsAre(1, 2, 1, 1, 3, 1)) << "An ignored one counts, too.";
    EXPECT_THAT(repeated, ElementsAre(false, true, true, false, true, false)) << "Also where the finger wandered.";
}

TEST_F(Touching, countsNoDragsAsTaps)
{
    for (int i = 0; i < 3; ++i) { // As when somebody scrolls far.
        act({{Kind::down, 1, {50, 50}}});
        EXPECT_EQ(current()->tapCount(), 1);
        EXPECT_FALSE(current()->isRepeated());
        act({{Kind::move, 1, {50, 90}}});
        act({{Kind::up, 1, {50, 90}}});
    }
}

TEST_F(Touching, ofADoubleTapReachesOnlyWhatHasAnsweredItsFirstTap)
{
    const auto tap = [&](double x) {
        act({{Kind::down, 1, {x, 50}}});
        const std::vector<std::string> began = heard;
        act({{Kind::up, 1, {x, 50}}});
        return began;
    };
    const auto onLeft = ElementsAre("left:began", "panel:began");
    tap(50);
    EXPECT_THAT(tap(50), onLeft);
    left->setUsesHandCursor(true); // As buttons do.
    tap(50);
    EXPECT_THAT(tap(60), onLeft);
    left->setTouchable(false);
    millis += 200;
    EXPECT_THAT(tap(60), IsEmpty());
    left->setTouchable(true);
    EXPECT_THAT(tap(60), onLeft);
    stage->ignoreDoubleTap(); // It means something else now.
    EXPECT_THAT(tap(60), IsEmpty());
    EXPECT_THAT(tap(90), onLeft) << "Elsewhere.";
    millis += 600;
    EXPECT_THAT(tap(60), onLeft) << "Later.";
    right->setX(0); // It covers the other one now.
    right->setUsesHandCursor(true);
    millis += 300;
    EXPECT_THAT(tap(60), IsEmpty());
    millis += 300;
    EXPECT_THAT(tap(60), ElementsAre("right:began", "panel:began")) << "The third in a row.";
}

TEST_F(Touching, beginsLateWhereADragFollowsATapThatWasAnswered)
{
    act({{Kind::down, 1, {50, 50}}});
    act({{Kind::up, 1, {50, 50}}});
    stage->ignoreDoubleTap();
    for (const Kind kind : {Kind::down, Kind::move}) {
        act({{kind, 1, {50, 50}}});
        EXPECT_THAT(heard, IsEmpty());
    }
    act({{Kind::move, 1, {50, 80}}});
    EXPECT_THAT(heard, ElementsAre("left:began", "panel:began"));
    act({{Kind::move, 1, {50, 200}}});
    EXPECT_THAT(heard, ElementsAre("left:moved", "panel:moved"));
    stage->cancelTouches();
    act({{Kind::move, 1, {50, 80}}});
    EXPECT_THAT(heard, IsEmpty());
}

TEST_F(Touching, beginsLateWhereATremblingFingerRestsAfterATapThatWasAnswered)
{
    act({{Kind::down, 1, {50, 50}}});
    act({{Kind::up, 1, {50, 50}}});
    stage->ignoreDoubleTap();
    act({{Kind::down, 1, {50, 50}}});
    for (int i = 0; i < 2; ++i) {
        EXPECT_THAT(heard, IsEmpty());
        millis += 300;
        act({{Kind::move, 1, {51, 50}}});
    }
    EXPECT_THAT(heard, ElementsAre("left:began", "panel:began"));
}

TEST_F(Touching, onNothingIsOnTheStage)
{
    note(stage, "stage");
    act({{Kind::down, 1, {500, 500}}});
    EXPECT_THAT(heard, ElementsAre("stage:began"));
}

TEST_F(Touching, aListenerAddedByATouchWaitsForTheNextOne)
{
    // A bubble that opens on a touch and closes with the next one anywhere must not close at once.
    int closed = 0;
    left->listen(TouchEvent::touched, unowned([&] { stage->listen(TouchEvent::touched, unowned([&] { ++closed; })); }));
    act({{Kind::down, 1, {50, 50}}});
    EXPECT_EQ(closed, 0);
    act({{Kind::up, 1, {50, 50}}});
    EXPECT_EQ(closed, 1);
}

TEST(Stage, announcesFramesToThoseWhoListen)
{
    auto stage = make<Stage>();
    auto panel = make<Container>();
    auto quad = make<Quad>(1, 1);
    double seconds = 0;
    quad->listen(DisplayObject::enterFrame, unowned([&](Event& event) { seconds += event.data().number(); }));
    panel->addChild(quad);
    stage->announceFrame(1);
    stage->addChild(panel);
    stage->announceFrame(2);
    panel->removeFromParent();
    stage->announceFrame(4);
    stage->addChild(panel);
    stage->announceFrame(8);
    EXPECT_EQ(seconds, 10);
}

} // namespace
} // namespace stage
