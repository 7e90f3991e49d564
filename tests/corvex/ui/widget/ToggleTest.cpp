#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/widget/ButtonGroup.h"
#include "corvex/ui/widget/CompositeToggleButton.h"
#include "corvex/ui/widget/LayoutStateButton.h"
#include "corvex/ui/widget/ThreeSliceButton.h"
#include "corvex/ui/widget/ThreeSliceSprite.h"
#include "corvex/ui/widget/ToggleContainer.h"
#include "stage/Image.h"
#include "stage/text/Label.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct ToggleTest : UiTest {
    ToggleTest()
    {
        for (auto [name, width] : {std::pair{"wide", 200}, {"narrow", 100}})
            addTexture(name, width, 100);
        for (const char* name : {"wide", "narrow"}) // As a screen's layout does.
            held.push_back(AssetManager::instance()->getAssetReference(name));
    }
    template <class T> Ref<T> show(std::string_view item)
    {
        auto shown = as<T>(build(item));
        stage->addChild(shown);
        return shown;
    }
    std::vector<Ref<AssetReference>> held;
};

} // namespace

TEST_F(ToggleTest, flipsWithEachTap)
{
    auto toggle = show<ToggleButton>(
        R"({"classType": "ToggleButton", "id": "toggle", "upAsset": "wide", "downAsset": "narrow"})");
    std::string values;
    toggle->listen(ButtonBase::triggered, unowned([&] { values += toggle->isOn() ? "on " : "off "; }));
    tap(toggle);
    EXPECT_EQ(toggle->width(), 100);
    tap(toggle);
    drag(toggle, Point{700, 700});
    drag({10, 50}, {190, 50});
    EXPECT_EQ(values, "on off on ") << "A finger may come back, but not leave.";

    toggle->toggle(false);
    press(Point{50, 50});
    toggle->setX(60); // Its list scrolls.
    moveTo(Point{110, 50});
    release();
    EXPECT_FALSE(toggle->isOn());

    press(Point{110, 50});
    moveTo(Point{170, 50});
    toggle->setX(120); // The list follows a quick flick only after its one movement.
    release();
    EXPECT_FALSE(toggle->isOn());
}

TEST_F(ToggleTest, letsGoWhenADialogOpensOverIt)
{
    auto toggle = show<ToggleButton>(
        R"({"classType": "ToggleButton", "id": "toggle", "upAsset": "wide", "downAsset": "narrow"})");
    for (const bool wasOn : {false, true}) {
        toggle->toggle(wasOn);
        press(toggle);
        cancelButtonPresses(*stage);
        release();
        EXPECT_EQ(toggle->isOn(), wasOn);
        EXPECT_EQ(toggle->width(), wasOn ? 100 : 200);
    }
}

TEST_F(ToggleTest, staysGreyWhateverOpensOverIt)
{
    auto toggle = show<ToggleButton>(
        R"({"classType": "ToggleButton", "id": "toggle", "upAsset": "wide", "disabledAsset": "narrow"})");
    tap(toggle);
    toggle->setEnabled(false);
    cancelButtonPresses(*stage);
    EXPECT_EQ(toggle->width(), 100);
}

TEST_F(ToggleTest, oneOfAContainerIsOn)
{
    auto tabs = show<ToggleContainer>(R"({"classType": "ToggleContainer", "id": "tabs", "items": [
        {"classType": "ToggleButton", "id": "news", "upAsset": "wide"},
        {"classType": "ToggleButton", "id": "mail", "upAsset": "wide", "y": 200}]})");
    std::string chosen;
    for (const char* id : {"news", "mail", "nobody"})
        tabs->addCallback(id, unowned([&chosen, id] { chosen += concat({id, " "}); }));
    tabs->selectButton("news");
    EXPECT_EQ(chosen, "");
    tap("news");
    tap("mail");
    tap("mail");
    EXPECT_EQ(chosen, "mail ");
    EXPECT_FALSE(tabs->requireLayoutItem<ToggleButton>("news")->isOn());
    tabs->selectButtonByReference(tabs->requireLayoutItem<ToggleButton>("news"));
    EXPECT_EQ(chosen, "mail news ");
}

TEST_F(ToggleTest, aSlicedButtonShowsTheSliceOfItsState)
{
    auto button = show<ThreeSliceButton>(R"({"classType": "ThreeSliceButton", "id": "button", "locId": "Go",
        "downAssetWidth": 300, "fontColor": "#FFFFFF", "fontDisabledColor": "#808080", "items": [
        {"classType": "ThreeSliceSprite", "id": "upSlice", "sliceAsset": "wide", "sliceStart": 10},
        {"classType": "ThreeSliceSprite", "id": "downSlice", "sliceAsset": "wide", "sliceStart": 10}]})");
    const Ref<DisplayObject> up = button->getLayoutItem("upSlice");
    const Ref<DisplayObject> down = button->getLayoutItem("downSlice");
    auto label = as<Label>(button->getChildAt(button->numChildren() - 1));
    press(up);
    EXPECT_FALSE(up->visible());
    EXPECT_TRUE(down->visible());
    EXPECT_EQ(down->width(), 300);
    release();
    EXPECT_TRUE(up->visible());
    button->setEnabled(false);
    EXPECT_TRUE(up->visible()) << "There is no slice for this state.";
    EXPECT_EQ(label->format().color, 0x808080u);
    EXPECT_EQ(button->getText(), "Go");
    EXPECT_THROW(show<ThreeSliceButton>(R"({"classType": "ThreeSliceButton", "id": "button"})"), Error);
}

TEST_F(ToggleTest, aCompositeToggleTellsItsValueWithItsIcon)
{
    auto toggle = show<CompositeToggleButton>(R"({"classType": "CompositeToggleButton", "id": "toggle",
        "upAsset": "wide", "downAsset": "narrow", "items": [{"classType": "Sprite", "id": "upSlice", "asset": "wide",
        "items": [{"classType": "Sprite", "id": "btnIcon", "hAlign": "right"}]}]})");
    auto icon = toggle->requireLayoutItem<SpriteBase>("upSlice.btnIcon");
    EXPECT_EQ(icon->width(), 200);
    tap(toggle);
    EXPECT_EQ(icon->bounds(), (Rectangle{100, 0, 100, 100}));
}

TEST_F(ToggleTest, aLayoutButtonBuildsItsStateUnderTheFinger)
{
    auto button = show<LayoutStateButton>(R"({"classType": "LayoutStateButton", "id": "button",
        "upStateLayout": {"layout": {"classType": "Sprite", "id": "up", "asset": "wide"}},
        "downStateLayout": {"layout": {"classType": "Sprite", "id": "down", "asset": "narrow"}}})");
    int taps = 0;
    button->listen(ButtonBase::triggered, unowned([&] { ++taps; }));
    press(Point{150, 50});
    EXPECT_EQ(button->width(), 100);
    release();
    EXPECT_EQ(button->width(), 200);
    EXPECT_EQ(button->numChildren(), 1);
    EXPECT_EQ(taps, 1);
}
