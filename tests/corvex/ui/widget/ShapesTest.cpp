#include "corvex/ui/widget/GradientSprite.h"
#include "corvex/ui/widget/QuadSprite.h"
#include "corvex/ui/widget/ShapeSprite.h"
#include "stage/Quad.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct ShapesTest : UiTest {};

Ref<ShapeSprite> shapeOf(const std::vector<Point>& points)
{
    Value list = Value::list();
    for (Point point : points)
        list.push(Value::record({{"x", point.x}, {"y", point.y}}));
    return make<ShapeSprite>(list, 0xFF0000, 0);
}

} // namespace

TEST_F(ShapesTest, aQuadGivesItsSpriteASizeEvenWhereItIsInvisible)
{
    auto plain = as<QuadSprite>(build(R"({"classType": "QuadSprite", "id": "quad"})"));
    EXPECT_EQ(plain->bounds(), (Rectangle{0, 0, 1, 1}));
    EXPECT_EQ(plain->quad()->color(), white);

    auto quad = as<QuadSprite>(build(R"({"classType": "QuadSprite", "id": "quad", "width": 720, "height": 100.5,
        "color": "#0000FF", "quadAlpha": 0, "hFlip": true})"));
    EXPECT_EQ(quad->bounds(), (Rectangle{0, 0, 720, 100}));
    EXPECT_EQ(quad->scaleX(), 1);
    EXPECT_EQ(quad->quad()->color(), 0x0000FFu);
    EXPECT_EQ(quad->quad()->alpha(), 0);
    try {
        quad->setImage("coin");
        FAIL();
    } catch (const Error& error) {
        EXPECT_EQ(error.message(), "Function [setImage] is invalid for use on QuadSprite");
    }
}

TEST(Gradient, flowsFromCornerToCorner)
{
    TestUi ui(HeadlessGame::Graphics::real);
    auto gradient = as<GradientSprite>(ui.build(R"({"classType": "GradientSprite", "id": "sky", "width": 200,
        "height": 100, "cornerColors": ["#FF000000", "#FF000000", "#FFFFFFFF", "#FFFFFFFF"]})"));
    ui.stage->addChild(gradient);
    EXPECT_LT(ui.colorAt(100, 2) & 255, 10u);
    EXPECT_NEAR(ui.colorAt(100, 50) & 255, 128, 4);
    gradient->setHorizontalColors(0xFF0000, 0x0000FF);
    EXPECT_GT(ui.colorAt(2, 50) >> 16, 240u);
    EXPECT_GT(ui.colorAt(198, 50) & 255, 240u);

    LogRecorder log;
    ui.build(R"({"classType": "GradientSprite", "id": "sky", "cornerColors": ["#FF000000"]})");
    EXPECT_TRUE(log.has("You need to define color values for all 4 corners."));
}

struct ShapeCase {
    const char* name;
    std::vector<Point> outline;
    Point inside, outside;
};
class ShapeHits : public ShapesTest, public testing::WithParamInterface<ShapeCase> {};

TEST_P(ShapeHits, areThoseInTheOutline)
{
    const Ref<ShapeSprite> shape = shapeOf(GetParam().outline);
    EXPECT_TRUE(shape->hitTest(GetParam().inside));
    EXPECT_FALSE(shape->hitTest(GetParam().outside));
}

INSTANTIATE_TEST_SUITE_P(Outlines, ShapeHits,
    testing::Values(                                                                              //
        ShapeCase{"closed", {{0, 0}, {100, 0}, {100, 50}, {0, 50}, {0, 0}}, {25, 10}, {150, 25}}, //
        ShapeCase{"diamond", {{0, 50}, {50, 0}, {100, 50}, {50, 100}}, {50, 50}, {10, 10}},       //
        ShapeCase{"crossing", {{0, 0}, {100, 100}, {100, 0}, {0, 100}}, {50, 10}, {110, 10}},     //
        ShapeCase{"line", {{-60, -60}, {-40, -40}, {-20, -20}}, {-25, -55}, {0, 0}}),
    [](const auto& test) { return test.param.name; });

TEST_F(ShapesTest, aShapeOfTwoPointsIsNone)
{
    LogRecorder log;
    EXPECT_FALSE(shapeOf({{0, 0}, {100, 0}})->hitTest({50, 0}));
    EXPECT_TRUE(log.has("Invalid shape"));
}
