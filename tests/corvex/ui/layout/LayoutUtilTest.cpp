#include "corvex/ui/layout/LayoutUtil.h"

#include "base/Json.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct LayoutUtilTest : UiTest {
    const Value item =
        parseJson(R"({"null": null, "three": 3.7, "typed": " 12.5 ", "hex": "0x1F", "no": "false", "": "",
        "color": "#0080fF", "misspelt": "lackng", "point": {"x": "5"}, "list": [1], "text": "words",
        "half": {"x": 7, "percentWidth": 50, "width": 30}, "sized": {"width": 10, "height": 5}})");
};

} // namespace

TEST_F(LayoutUtilTest, readsValuesAsTheyAreMeant)
{
    EXPECT_EQ(LayoutUtil::getIntValue(item, "three"), 3);
    EXPECT_EQ(LayoutUtil::getIntValue(item, "typed"), 12);
    EXPECT_EQ(LayoutUtil::getNumberValue(item, "typed"), 12.5);
    EXPECT_EQ(LayoutUtil::getNumberValue(item, "hex"), 31);
    EXPECT_TRUE(std::isnan(LayoutUtil::getNumberValue(item, "text")));
    EXPECT_EQ(LayoutUtil::getIntValue(item, "text", 9), 0);
    EXPECT_TRUE(LayoutUtil::getBooleanValue(item, "no"));
    EXPECT_EQ(LayoutUtil::getStringValue(item, "three"), "3.7");
    EXPECT_EQ(LayoutUtil::getColorValue(item, "color"), 0x0080FFu);
    EXPECT_THROW(LayoutUtil::getColorValue(item, "three"), Error);
    EXPECT_THROW(LayoutUtil::getColorValue(item, "misspelt"), Error);
    EXPECT_EQ(LayoutUtil::getPointValue(item, "point"), (Point{5, 0}));
    EXPECT_EQ(LayoutUtil::getArrayValue(item, "text", Value(4)), Value(4));
}

TEST_F(LayoutUtilTest, givesTheDefaultOnlyForAKeyThatIsNotThere)
{
    EXPECT_EQ(LayoutUtil::getNumberValue(item, "absent", 5), 5);
    EXPECT_EQ(LayoutUtil::getNumberValue(item, "null", 5), 0);
    EXPECT_FALSE(LayoutUtil::getBooleanValue(item, "null", true));
    EXPECT_EQ(LayoutUtil::getStringValue(item, "null", "x"), "");
    EXPECT_FALSE(LayoutUtil::getRectValue(item, "absent"));
}

TEST_F(LayoutUtilTest, takesBothSizesOfARectangleFromTheStageWhenOneIsMissing)
{
    EXPECT_EQ(LayoutUtil::getRectValue(item, "sized"), (Rectangle{0, 0, 10, 5}));
    EXPECT_EQ(LayoutUtil::getRectValue(item, "half"), (Rectangle{7, 0, 400, 0}));
}

TEST_F(LayoutUtilTest, followsPathsThroughTheTree)
{
    Ref<SpriteBase> root = build(R"({"classType": "Sprite", "id": "root", "items": [
        {"classType": "Sprite", "id": "panel", "items": [{"classType": "stage.Quad", "args": [5, 5], "id": "icon"}]}]})");
    Ref<DisplayObject> icon = root->getLayoutItem("panel.icon");
    EXPECT_EQ(LayoutUtil::parseTargetString("<this>", root), root);
    EXPECT_EQ(LayoutUtil::parseTargetString("<this>.panel.icon", root), icon);
    EXPECT_EQ(LayoutUtil::parseTargetString("<parent>.<parent>", icon), root);

    LogRecorder log;
    EXPECT_FALSE(LayoutUtil::parseTargetString("panel.text", root));
    EXPECT_TRUE(log.has("Child [text] does not exist in targetString [panel.text]"));
    EXPECT_FALSE(LayoutUtil::parseTargetString("panel.icon.x", root));
    EXPECT_TRUE(log.has("is not a container in targetString [panel.icon.x]"));
}
