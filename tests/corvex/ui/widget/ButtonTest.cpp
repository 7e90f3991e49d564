#include "corvex/ui/widget/ButtonBase.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/Corvex.h"
#include "corvex/ui/widget/ButtonGroup.h"
#include "stage/Image.h"
#include "stage/Quad.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct ButtonTest : UiTest {
    ButtonTest()
    {
        for (const char* name : {"up", "down", "selected"})
            addTexture(name, 200, 100);
        addTexture("small", 200, 60);
    }
    /// At 100, 100 on the stage, 200 × 100.
    Ref<ButtonBase> show(std::string_view keys = "", double x = 100)
    {
        auto button = as<ButtonBase>(build(concat({R"({"classType": "ButtonBase", "id": "button", "x": )", x,
            R"(, "y": 100, "upAsset": "up")", keys.empty() ? "" : ", ", keys, "}"})));
        for (const char* type : {ButtonBase::triggered, ButtonBase::triggeredDisabled})
            button->listen(type, unowned([this, type] { heard += concat({type, " "}); }));
        stage->addChild(button);
        return button;
    }
    std::string heardAfter(const std::function<void()>& action)
    {
        heard.clear();
        action();
        return heard;
    }
    std::string heard;
};

struct DragCase {
    const char* name;
    const char* keys;
    Point from, to;
    const char* heard;
};
class DraggedButton : public ButtonTest, public testing::WithParamInterface<DragCase> {};

} // namespace

TEST_P(DraggedButton, triggersWhenThePlayerMeansIt)
{
    const DragCase& test = GetParam();
    show(test.keys);
    EXPECT_EQ(heardAfter([&] { drag(test.from, test.to); }), test.heard);
}

INSTANTIATE_TEST_SUITE_P(Drags, DraggedButton,
    testing::Values( //
        DragCase{"wobble", "", {200, 150}, {249, 199}, "triggered "},
        DragCase{"tooFar", "", {200, 150}, {250, 150}, ""}, //
        DragCase{"farWithoutScrolling", R"("useScrollingBehaviour": false)", {110, 150}, {290, 150}, "triggered "},
        DragCase{"wobbleOverTheEdge", "", {299, 150}, {310, 150}, "triggered "},
        DragCase{"outOfTheButton", "", {290, 150}, {320, 150}, ""},
        DragCase{"outIgnored", R"("ignoreReleasePos": true)", {290, 150}, {320, 150}, "triggered "},
        DragCase{"onPress", R"("triggerPhase": "began")", {200, 150}, {400, 150}, "triggered "},
        DragCase{"unknownPhase", R"("triggerPhase": "later")", {200, 150}, {200, 150}, ""}),
    [](const auto& test) { return test.param.name; });

TEST_F(ButtonTest, answersWithinTheFrameAndShowsEachState)
{
    Ref<ButtonBase> button = show(R"("downAsset": "small", "selectedAsset": "selected", "selectedAssetWidth": 300)");
    press(button);
    EXPECT_TRUE(button->isDown());
    EXPECT_EQ(button->height(), 60);
    release();
    EXPECT_EQ(button->height(), 100);

    button->setSelected(true);
    EXPECT_EQ(button->width(), 300);
    EXPECT_EQ(heardAfter([&] { tap(button); }), "");
    button->setSelected(false);
    button->setUpAsset("small");
    EXPECT_EQ(button->height(), 60);
    EXPECT_EQ(button->numChildren(), 1);
}

TEST_F(ButtonTest, canBeTappedAtAnEdgeThatMovesAwayUnderTheFinger)
{
    Ref<ButtonBase> button = show(R"("downAsset": "small")");
    EXPECT_EQ(heardAfter([&] { tap(Point{200, 195}); }), "triggered ");
}

TEST_F(ButtonTest, keepsItsPressWhenItsScreenShowsItsStateAgain)
{
    Ref<ButtonBase> button = show();
    press(button);
    button->setSelected(false);
    button->setEnabled(true);
    release();
    EXPECT_EQ(heard, "triggered ");
    press(button);
    button->setSelected(true);
    button->setSelected(false);
    release();
    EXPECT_EQ(heard, "triggered ") << "It could not be tapped in between.";
}

TEST_F(ButtonTest, explainsItselfWhileDisabled)
{
    Ref<ButtonBase> button = show(R"("desaturateOnDisabled": true)");
    drag({200, 150}, {260, 150});
    button->setEnabled(false);
    EXPECT_TRUE(button->desaturated());
    EXPECT_EQ(heardAfter([&] { tap(button); }), "triggeredDisabled ") << "An earlier drag does not count.";
    EXPECT_EQ(heardAfter([&] { drag({200, 150}, {260, 150}); }), "");
    EXPECT_EQ(heardAfter([&] { button->simulateTap(); }), "triggered ");

    button->setEnabled(true);
    EXPECT_FALSE(button->desaturated());
    EXPECT_EQ(heardAfter([&] { tap(button); }), "triggered ");
}

TEST_F(ButtonTest, doesNotRefuseThePressThatHasGreyedIt)
{
    Ref<ButtonBase> button = show();
    press(button);
    button->setEnabled(false); // "Plus" has reached the last value.
    EXPECT_EQ(heardAfter([&] { release(); }), "");
    EXPECT_EQ(heardAfter([&] { tap(button); }), "triggeredDisabled ");
}

TEST_F(ButtonTest, isTouchedOnItsHitboxAlone)
{
    Ref<ButtonBase> button = show();
    auto hitbox = make<Quad>(20, 20);
    button->setHitbox(hitbox);
    EXPECT_EQ(heardAfter([&] { tap(Point{200, 150}); }), "");
    EXPECT_EQ(heardAfter([&] { tap(Point{110, 110}); }), "triggered ");
    button->setEnabled(false);
    button->setEnabled(true);
    EXPECT_EQ(heardAfter([&] { tap(Point{110, 110}); }), "triggered ");
    button->setHitbox(nullptr);
    EXPECT_TRUE(hitbox->isDisposed());
    EXPECT_EQ(heardAfter([&] { tap(Point{200, 150}); }), "triggered ");
}

TEST_F(ButtonTest, answersAFingerWhileAnotherOneRestsAnywhere)
{
    Ref<ButtonBase> first = show();
    Ref<ButtonBase> second = show("", 400);
    for (const Point palm : {Point{790, 1270}, Point{200, 150}, Point{500, 150}}) { // Beside, on another, on the same.
        press(palm, 2);
        EXPECT_EQ(heardAfter([&] { tap(second); }), "triggered ") << palm.x;
        second->setEnabled(false);
        EXPECT_EQ(heardAfter([&] { tap(second); }), "triggeredDisabled ") << palm.x;
        second->setEnabled(true);
        cancelButtonPresses(*stage); // As when the two fingers pinch.
        EXPECT_EQ(heardAfter([&] { release(2); }), "") << palm.x;
    }
}

TEST_F(ButtonTest, mayEndTheScreenItStandsOn)
{
    auto screen = make<SpriteBase>();
    stage->addChild(screen);
    Ref<ButtonBase> button = show();
    screen->addChild(button);
    auto group = make<ButtonGroup>();
    group->addButton(button);
    button->listen(ButtonBase::triggered, {screen, [raw = screen.get()] { raw->removeFromParent(Then::dispose); }});
    const Ref<AssetReference> picture = AssetManager::instance()->getAssetReference("up");
    tap(std::exchange(button, nullptr));
    EXPECT_EQ(heard, "triggered ");
    EXPECT_EQ(stage->numChildren(), static_cast<int>(Corvex::properties().screenLayers.size()));
    EXPECT_EQ(picture->count(), 1);
}

namespace {

struct ButtonGroupTest : ButtonTest {
    ButtonGroupTest()
    {
        for (const Ref<ButtonBase>& button : {first, second})
            group->addButton(button);
    }
    void waitForFrames(int count) { run(count * 1000.0 / 60); }

    Ref<ButtonGroup> group = make<ButtonGroup>();
    Ref<ButtonBase> first = show();
    Ref<ButtonBase> second = show("", 400);
};

struct LostPress {
    const char* name;
    void (*lose)(ButtonBase& button);
};
class LostPressInAGroup : public ButtonGroupTest, public testing::WithParamInterface<LostPress> {};

} // namespace

TEST_F(ButtonGroupTest, blocksForThreeFramesAfterATap)
{
    press(first);
    EXPECT_TRUE(group->isBlockingInput(second));
    EXPECT_FALSE(group->isBlockingInput(first));
    stage->addInput({.kind = TouchInput::Kind::up, .id = 1, .position = {200, 150}});
    stage->deliverTouches();
    for (int frame = 0; frame < ButtonGroup::NUM_FRAMES_TO_BLOCK; ++frame) {
        EXPECT_TRUE(group->isBlockingInput(first)) << frame;
        waitForFrames(1);
    }
    EXPECT_FALSE(group->isBlockingInput(first));
    EXPECT_EQ(heard, "triggered ");
}

TEST_F(ButtonGroupTest, prefersTheNewestFinger)
{
    press(first, 2);
    EXPECT_EQ(heardAfter([&] { tap(second); }), "triggered ");
    EXPECT_EQ(heardAfter([&] { release(2); }), "");
}

TEST_F(ButtonGroupTest, staysLockedUntilTheNamedLockIsGone)
{
    group->addLock("opening");
    group->addLock("opening");
    EXPECT_EQ(heardAfter([&] { tap(first); }), "");
    EXPECT_FALSE(first->isDown());
    group->removeAllButtons();
    EXPECT_TRUE(group->isBlockingInput(first));
    group->removeLock("opening");
    EXPECT_FALSE(group->isBlockingInput(first));
}

TEST_P(LostPressInAGroup, leavesTheOthersFree)
{
    press(first);
    GetParam().lose(*first);
    first = nullptr;
    group->isBlockingInput(second);
    waitForFrames(ButtonGroup::NUM_FRAMES_TO_BLOCK + 1);
    release();
    EXPECT_EQ(heardAfter([&] {
        waitForFrames(ButtonGroup::NUM_FRAMES_TO_BLOCK);
        tap(second);
    }),
        "triggered ");
}

INSTANTIATE_TEST_SUITE_P(Ways, LostPressInAGroup,
    testing::Values( //
        LostPress{"disabled", [](ButtonBase& button) { button.setEnabled(false); }},
        LostPress{"selected", [](ButtonBase& button) { button.setSelected(true); }},
        LostPress{"removed", [](ButtonBase& button) { button.removeFromParent(); }},
        LostPress{"disposed", [](ButtonBase& button) { button.removeFromParent(Then::dispose); }}),
    [](const auto& test) { return test.param.name; });
