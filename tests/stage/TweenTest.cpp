#include "stage/Tween.h"

#include "base/Error.h"
#include "stage/AnimatableList.h"
#include "stage/DelayedCall.h"
#include "stage/FrameClock.h"
#include "stage/Quad.h"

#include <gtest/gtest.h>

using namespace stage;

namespace {

struct EasingCase {
    std::string name;
    double quarter, half, threeQuarters;
};
class Easings : public testing::TestWithParam<EasingCase> {};

/// Writes down what a tween does to it.
struct Card : Object {
    double x() const { return _x; }
    virtual void setX(double x)
    {
        _x = x;
        log += concat({" x=", x});
    }
    Callback<> writing(const char* word)
    {
        return {this, [this, word] { log += concat({" ", word}); }};
    }
    int count = 0;
    std::string log;

private:
    double _x = 0;
};

struct SnappingCard : Card {
    void setX(double x) override { Card::setX(roundHalfUp(x)); }
};

Ref<Tween> moveCard(const Ref<Card>& card, double seconds, double x)
{
    auto tween = make<Tween>(card, seconds);
    tween->animate<&Card::x, &Card::setX>(x);
    return tween;
}

} // namespace

TEST_P(Easings, goThroughTheirCurve)
{
    Easing easing = easingNamed(GetParam().name);
    EXPECT_NEAR(easing(0), 0, 1e-12);
    EXPECT_NEAR(easing(1), 1, 1e-12);
    EXPECT_NEAR(easing(0.25), GetParam().quarter, 1e-5);
    EXPECT_NEAR(easing(0.5), GetParam().half, 1e-5);
    EXPECT_NEAR(easing(0.75), GetParam().threeQuarters, 1e-5);
}

INSTANTIATE_TEST_SUITE_P(Curves, Easings,
    testing::Values(EasingCase{"linear", 0.25, 0.5, 0.75}, EasingCase{"easeIn", 0.015625, 0.125, 0.421875},
        EasingCase{"easeOut", 0.578125, 0.875, 0.984375}, EasingCase{"easeInOut", 0.0625, 0.5, 0.9375},
        EasingCase{"easeInBack", -0.064137, -0.087698, 0.182590},
        EasingCase{"easeOutBack", 0.817410, 1.087698, 1.064137}, EasingCase{"easeInOutBack", -0.043849, 0.5, 1.043849},
        EasingCase{"easeOutElastic", 0.911612, 1.015625, 1.005524},
        EasingCase{"easeOutBounce", 0.472656, 0.765625, 0.972656}),
    [](const auto& test) { return test.param.name; });

TEST(Tween, readsItsStartAfterTheStartFunctionAndCompletesAfterLeavingItsList)
{
    auto card = make<Card>();
    Ref<Tween> tween = moveCard(card, 1, 20);
    tween->setDelay(0.5);
    tween->setOnStart({card, [&] { card->setX(10); }});
    tween->setOnUpdate(card->writing("update"));
    tween->setOnComplete(card->writing("complete"));
    tween->listen(Animatable::removeRequest, {card, [&] { card->log += " remove"; }});

    tween->advanceTime(0.25);
    EXPECT_EQ(card->log, "");
    tween->advanceTime(0.5);
    EXPECT_EQ(card->log, " x=10 x=12.5 update");
    card->log.clear();
    tween->advanceTime(3);
    EXPECT_EQ(card->log, " x=20 update remove complete");
    tween->advanceTime(3);
    EXPECT_EQ(card->log, " x=20 update remove complete");
}

TEST(Tween, goesThroughOverriddenSetters)
{
    auto card = make<SnappingCard>();
    moveCard(card, 1, 10)->advanceTime(0.33);
    EXPECT_EQ(card->x(), 3);
}

TEST(Tween, movesWholeNumbersAndMembersKnownByName)
{
    ClassRegistry classes;
    classes.add<Card>("game::Card").member<&Card::x, &Card::setX>("x").member<&Card::log>("log");
    auto card = make<Card>();
    auto tween = make<Tween>(card, 1);
    tween->animate<&Card::count>(7);
    tween->animate(classes, "x", 4);
    tween->advanceTime(0.5);
    EXPECT_EQ(card->count, 3);
    EXPECT_EQ(card->x(), 2);
    tween->advanceTime(0.5);
    EXPECT_EQ(card->count, 7);

    EXPECT_THROW(tween->animate(classes, "y", 4), ReferenceError);
    EXPECT_THROW(make<Tween>(tween, 1)->animate<&Card::count>(7), TypeError);
    EXPECT_THROW(make<Tween>(card, 1, "easeSideways"), ArgumentError);
}

TEST(Tween, movesDisplayObjects)
{
    auto quad = make<Quad>(10, 10);
    auto tween = make<Tween>(quad, 1);
    tween->moveTo(40, 80);
    tween->scaleTo(3);
    tween->fadeTo(0);
    tween->turnTo(2);
    tween->addColorTo(80);
    tween->advanceTime(0.5);
    EXPECT_EQ(Point({quad->x(), quad->y()}), Point({20, 40}));
    EXPECT_EQ(Point({quad->scaleX(), quad->scaleY()}), Point({2, 2}));
    EXPECT_EQ(quad->alpha(), 0.5);
    EXPECT_EQ(quad->rotation(), 1);
    EXPECT_EQ(quad->addColor(), 0x282828u);
}

struct RepeatCase {
    std::string name;
    Tween::Repeat repeat;
    std::vector<double> positions;
};
class TweenRepeat : public testing::TestWithParam<RepeatCase> {};

TEST_P(TweenRepeat, startsEachRunFromTheSameValue)
{
    auto card = make<Card>();
    card->setX(10);
    Ref<Tween> tween = moveCard(card, 1, 20);
    tween->setRepeat(GetParam().repeat);
    std::vector<double> positions;
    for (int i = 0; i < 6; ++i) {
        tween->advanceTime(0.75);
        positions.push_back(card->x());
    }
    EXPECT_EQ(positions, GetParam().positions);
}

INSTANTIATE_TEST_SUITE_P(Ways, TweenRepeat,
    testing::Values(RepeatCase{"never", Tween::Repeat::never, {17.5, 20, 20, 20, 20, 20}},
        RepeatCase{"endless", Tween::Repeat::endless, {17.5, 15, 12.5, 10, 17.5, 15}},
        RepeatCase{"backAndForth", Tween::Repeat::backAndForth, {17.5, 15, 12.5, 20, 12.5, 15}}),
    [](const auto& test) { return test.param.name; });

TEST(Tween, lastingNoTimeLandsAtTheFirstAdvance)
{
    auto card = make<Card>();
    Ref<Tween> tween = moveCard(card, 0, 20);
    tween->advanceTime(0);
    EXPECT_FALSE(tween->isComplete());
    tween->advanceTime(0.001);
    EXPECT_EQ(card->log, " x=20");
    EXPECT_TRUE(tween->isComplete());
}

TEST(Tween, mayBeSetUpAgainOrDisposedByAnyOfItsFunctions)
{
    auto card = make<Card>();
    Ref<Tween> tween = moveCard(card, 1, 20);
    tween->setOnComplete({card, [&] {
                              tween->reset(card, 1);
                              tween->animate<&Card::x, &Card::setX>(0);
                          }});
    tween->advanceTime(1);
    tween->advanceTime(0.5);
    EXPECT_EQ(card->x(), 10);

    tween->setOnUpdate({card, [&] { tween->dispose(); }});
    tween->setOnComplete(card->writing("complete"));
    card->log.clear();
    tween->advanceTime(0.5);
    tween->advanceTime(0.5);
    EXPECT_EQ(card->log, " x=0");
}

TEST(Tween, letsGoOfItsTargetWhenItIsDisposed)
{
    struct Bar : Card {
        Ref<Tween> filling;
        void setX(double) override { std::exchange(filling, nullptr)->dispose(); }
    };
    const ObjectWatch watch;
    for (const bool isMoving : {false, true}) {
        auto bar = make<Bar>();
        bar->filling = moveCard(bar, 1, 20);
        const Ref<Tween> tween = bar->filling;
        if (!isMoving)
            tween->dispose();
        bar = nullptr;
        tween->advanceTime(0.5);
    }
    EXPECT_EQ(watch.report(), "");
}

TEST(AnimatableList, startsTheNextTweenOneTickAfterItsPredecessorEnded)
{
    auto card = make<Card>();
    AnimatableList list;
    Ref<Tween> first = moveCard(card, 1, 10);
    first->setNextTween(moveCard(card, 1, 20));
    list.add(first);
    auto tick = [&] {
        list.applyChanges();
        list.advanceTime(0.5);
    };
    for (int i = 0; i < 4; ++i)
        tick();
    EXPECT_EQ(card->log, " x=5 x=10 x=15 x=20");
    list.applyChanges();
    EXPECT_TRUE(list.isEmpty());
}

TEST(AnimatableList, leavesAloneWhatWasRemovedInTheSameTick)
{
    auto card = make<Card>();
    AnimatableList list;
    Ref<Tween> removed = moveCard(card, 1, 20);
    Ref<Tween> first = moveCard(card, 0.5, 10);
    first->setOnComplete({card, [&] { list.remove(removed); }});
    list.add(first);
    list.add(removed);
    list.applyChanges();
    list.advanceTime(1);
    EXPECT_EQ(card->log, " x=10");
}

TEST(AnimatableList, settlesRemovalsBeforeAdditions)
{
    auto card = make<Card>();
    AnimatableList list;
    Ref<Tween> tween = moveCard(card, 1, 10);
    list.add(tween);
    list.remove(tween);
    list.applyChanges();
    EXPECT_FALSE(list.contains(tween)) << "an addition can be taken back";

    list.add(tween);
    list.applyChanges();
    list.remove(tween);
    list.add(tween);
    list.applyChanges();
    EXPECT_FALSE(list.contains(tween)) << "what is still listed cannot join again";
}

TEST(AnimatableList, maySeeItsOwnEndFromInsideATween)
{
    auto card = make<Card>();
    AnimatableList list;
    Ref<Tween> tween = moveCard(card, 0.5, 10);
    tween->setOnComplete({card, [&] { list.clear(); }});
    list.add(tween);
    list.add(moveCard(card, 1, 20));
    list.applyChanges();
    list.advanceTime(0.5);
    EXPECT_EQ(card->log, " x=10");
    EXPECT_TRUE(list.isEmpty());
}

TEST(DelayedCall, callsOnceWhenItsTimeHasAddedUp)
{
    auto card = make<Card>();
    FrameClock clock;
    auto call = make<DelayedCall>(card->writing("called"), 1);
    clock.add(call);
    for (int i = 0; i < 47; ++i)
        clock.advanceTime(1.0 / 48);
    EXPECT_EQ(card->log, "");
    clock.remove(call);
    clock.advanceTime(10);
    EXPECT_EQ(card->log, "");
    clock.add(call);
    clock.advanceTime(1.0 / 48);
    clock.advanceTime(10);
    EXPECT_EQ(card->log, " called");
    EXPECT_FALSE(clock.contains(call));
}
