#include "corvex/Corvex.h"
#include "corvex/ui/widget/NineSliceBorder.h"
#include "corvex/ui/widget/NineSliceProgressBar.h"
#include "corvex/ui/widget/ProgressBar.h"
#include "corvex/ui/widget/ThreeSliceProgressBar.h"
#include "stage/Display.h"
#include "stage/Image.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct SlicesTest : UiTest {
    SlicesTest()
    {
        for (auto [name, width, height] : {std::tuple{"strip", 100, 40}, {"corner", 20, 20}, {"edge", 10, 20}})
            addTexture(name, width, height);
    }
    template <class T> Ref<T> buildAs(std::string_view classType, std::string_view keys)
    {
        return as<T>(build(concat({R"({"classType": ")", classType, R"(", "id": "slices", )", keys, "}"})));
    }
};

/// Eight pieces around what the keys say.
std::string piecesAround(std::string_view keys)
{
    std::string items;
    for (const char* id : {"borderTopLeft", "borderTop", "borderTopRight", "borderLeft", "borderRight",
             "borderBottomLeft", "borderBottom", "borderBottomRight"})
        items +=
            concat({items.empty() ? "" : ", ", R"({"classType": "Sprite", "id": ")", id, R"(", "asset": "corner"})"});
    return concat({keys, R"(, "items": [)", items, "]"});
}

} // namespace

TEST_F(SlicesTest, aBorderOfPiecesPutsThemAroundItsContent)
{
    auto border = buildAs<NineSliceBorder>("NineSliceBorder", piecesAround(R"("width": 100, "height": 60)"));
    EXPECT_EQ(border->innerBounds(), (Rectangle{20, 20, 60, 20}));
    EXPECT_EQ(border->getLayoutItem("borderTop")->bounds(), (Rectangle{20, 0, 60, 20}));
    EXPECT_EQ(border->getLayoutItem("borderRight")->bounds(), (Rectangle{80, 20, 20, 20}));

    border->setWidth(200);
    EXPECT_EQ(border->bounds(), (Rectangle{0, 0, 200, 60}));
    border->setImage("strip");
    EXPECT_EQ(border->image()->bounds(), border->innerBounds());
    border->setHeight(140);
    EXPECT_EQ(border->image()->bounds(), (Rectangle{20, 20, 160, 100}));
}

TEST_F(SlicesTest, aSlicedBorderTakesAnySizeAndKeepsItsInnerBounds)
{
    auto border = buildAs<NineSliceBorder>("NineSliceBorder",
        R"("sliceAsset": "strip", "slices": {"x": 10, "y": 5, "width": 70, "height": 30}, "height": 90.7)");
    EXPECT_EQ(border->bounds(), (Rectangle{0, 0, 100, 90}));
    border->setWidth(300);
    EXPECT_EQ(border->width(), 300);
    EXPECT_EQ(border->innerBounds(), (Rectangle{10, 5, 70, 30}));
}

TEST_F(SlicesTest, aStripIsNeverShorterThanItsEnds)
{
    auto strip = buildAs<ThreeSliceSprite>("ThreeSliceSprite", R"("sliceAsset": "strip", "sliceStart": 20)");
    for (auto [width, shown] : {std::pair{10, 40}, {300, 300}}) {
        strip->setWidth(width);
        EXPECT_EQ(strip->width(), shown);
    }
    strip->setScale(2);
    strip->setWidth(200);
    EXPECT_EQ(strip->width(), 200);
    strip->setScale(0); // It pops in.
    strip->setWidth(300);
    strip->setScale(1);
    EXPECT_EQ(strip->width(), 300);
}

TEST_F(SlicesTest, aStripTakesItsPartOfTheParent)
{
    addTexture("ground", 400, 60);
    Ref<SpriteBase> parent = build(R"({"classType": "Sprite", "id": "parent", "asset": "ground", "items": [
        {"classType": "ThreeSliceSprite", "id": "strip", "sliceAsset": "strip", "sliceStart": 20, "percentWidth": 50}]})");
    stage->addChild(parent);
    EXPECT_EQ(parent->getLayoutItem("strip")->width(), 200);
}

TEST_F(SlicesTest, aStripOfPiecesFillsTheRoomBetweenItsEnds)
{
    auto strip =
        buildAs<ThreeSliceSprite>("ThreeSliceSprite", R"("asset": "strip", "width": 200, "height": 20, "items": [
        {"classType": "Sprite", "id": "borderLeft", "asset": "edge"},
        {"classType": "Sprite", "id": "borderRight", "asset": "edge"}])");
    EXPECT_EQ(strip->bounds(), (Rectangle{0, 0, 200, 20}));
    EXPECT_EQ(strip->image()->bounds(), (Rectangle{9, 0, 182, 20}));
    strip->setWidth(5);
    EXPECT_EQ(strip->getLayoutItem("borderRight")->x(), 10);
}

namespace {

struct BarCase {
    const char* name;
    const char* classType;
    const char* direction;
    Rectangle half;   // Of a bar of 100 × 40 that stands at 50, 50.
    Rectangle scaled; // The same at scale 2.
};
class ResizedBar : public SlicesTest, public testing::WithParamInterface<BarCase> {};

} // namespace

TEST_P(ResizedBar, growsFromItsFixedEndHoweverOftenItIsSet)
{
    const BarCase& test = GetParam();
    Ref<SpriteBase> bar = build(concat({R"({"classType": ")", test.classType,
        R"(", "id": "bar", "x": 50, "y": 50, "sliceAsset": "strip", "sliceStart": 10, "sliceEnd": 90, "direction": ")",
        test.direction, R"(", "slices": {"x": 10, "y": 10, "width": 80, "height": 20}})"}));
    auto& progress = dynamic_cast<IProgressBar&>(*bar);
    for (double part : {0.5, 0.05, 0.05, 1.5, 0.01, 0.5})
        progress.setProgress(part);
    EXPECT_EQ(bar->bounds(), test.half);
    progress.setProgress(1);
    EXPECT_EQ(bar->bounds(), (Rectangle{50, 50, 100, 40}));
    progress.setProgress(-1);
    EXPECT_FALSE(bar->visible());

    progress.setProgress(1);
    bar->setScale(2);
    progress.setProgress(0.5);
    EXPECT_EQ(bar->bounds(), test.scaled);
}

INSTANTIATE_TEST_SUITE_P(Directions, ResizedBar,
    testing::Values( //
        BarCase{"nineRight", "NineSliceProgressBar", "", {50, 50, 50, 40}, {50, 50, 100, 80}},
        BarCase{"nineLeft", "NineSliceProgressBar", "Left", {100, 50, 50, 40}, {150, 50, 100, 80}},
        BarCase{"nineUp", "NineSliceProgressBar", "up", {50, 70, 100, 20}, {50, 90, 200, 40}},
        BarCase{"threeRight", "ThreeSliceProgressBar", "sideways", {50, 50, 50, 40}, {50, 50, 100, 80}},
        BarCase{"threeLeft", "ThreeSliceProgressBar", "left", {100, 50, 50, 40}, {150, 50, 100, 80}}),
    [](const auto& test) { return test.param.name; });

TEST_F(SlicesTest, aResizedBarLearnsItsNewFullSize)
{
    auto bar = buildAs<ThreeSliceProgressBar>(
        "ThreeSliceProgressBar", R"("sliceAsset": "strip", "sliceStart": 10, "initialProgress": 0.5)");
    EXPECT_EQ(bar->width(), 50);
    bar->setWidth(300);
    bar->invalidate();
    EXPECT_EQ(bar->width(), 150);
    bar->setProgress(1);
    EXPECT_EQ(bar->width(), 300);
}

TEST_F(SlicesTest, aMaskedBarUncoversItsPicture)
{
    auto bar = buildAs<ProgressBar>("ProgressBar", R"("asset": "strip", "direction": "up", "initialProgress": 0.25)");
    EXPECT_EQ(bar->mask()->bounds(), (Rectangle{0, 30, 100, 10}));
    bar->setProgress(0);
    EXPECT_FALSE(bar->visible());
    bar->setProgressDirection("left");
    bar->setProgress(0.5);
    EXPECT_TRUE(bar->visible());
    EXPECT_EQ(bar->mask()->bounds(), (Rectangle{50, 0, 50, 40}));
}

TEST_F(SlicesTest, aNativeBarLiesOverTheStageUntilItIsDisposed)
{
    Ref<SpriteBase> bar = build(R"({"classType": "com.zezuzudedodoruvazu.corvex.ui.nativeDisplay.NativeProgressBar",
        "id": "bar", "x": 30, "y": 40, "width": 200, "height": 30, "padding": 5, "cornerRadius": 8,
        "backgroundColor": "#000000", "barColor": "#FFCB45"})");
    const Ref<Stage> overlay = Corvex::current()->display()->overlay();
    ASSERT_EQ(overlay->numChildren(), 1);
    auto shown = as<Container>(overlay->getChildAt(0));
    EXPECT_EQ(shown->x(), 30);
    dynamic_cast<IProgressBar&>(*bar).setProgress(0.5);
    EXPECT_EQ(shown->getChildAt(1)->bounds(), (Rectangle{5, 5, 95, 20}));
    bar->dispose();
    EXPECT_EQ(overlay->numChildren(), 0);
}
