#include "corvex/ui/widget/AnimatedNumber.h"
#include "corvex/ui/widget/TextInput.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/Corvex.h"
#include "corvex/data/LocalizationData.h"
#include "corvex/ui/FontRegistry.h"
#include "corvex/utils/Localization.h"
#include "stage/text/BitmapFont.h"
#include "stage/text/InputField.h"
#include "stage/Texture.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct TextTest : UiTest {
    template <class T> Ref<T> show(std::string_view keys)
    {
        auto shown = as<T>(build(concat({R"({"id": "text", )", keys, "}"})));
        stage->addChild(shown);
        return shown;
    }
    /// Ten letters of 20 × 40 at size 40, each 22 wide.
    static void registerFont(const std::string& name)
    {
        std::string xml =
            concat({R"(<font><info face=")", name, R"(" size="40"/><common lineHeight="50" base="40"/><chars>)"});
        for (int i = 0; i < 10; ++i)
            xml += concat({R"(<char id=")", '0' + i,
                R"(" x="0" y="0" width="20" height="40" xoffset="1" yoffset="5" xadvance="22"/>)"});
        auto texture = make<Texture>(device::Image{64, 64, std::vector<std::uint8_t>(64 * 64 * 4, 255)});
        FontRegistry::instance()->registerBitmapFont(make<BitmapFont>(texture, xml + "</chars></font>"), name);
    }
};

} // namespace

TEST_F(TextTest, usesTheBitmapFontOfItsFamilyAndSize)
{
    registerFont("Digits");
    FontRegistry::instance()->mapBitmapFontSize("Title", "digits", 30, 50);
    auto field = show<TextField>(R"("classType": "TextField", "fontFamily": "TITLE", "fontSize": 40.9, "width": 200)");
    field->setText("123");
    EXPECT_EQ(field->textBounds(), (Rectangle{68, 30, 64, 40})) << "Around the drawn letters.";
    field->setFontSize(20);
    EXPECT_NE(field->textBounds().height, 20) << "The outline font serves this size.";
}

TEST_F(TextTest, growsWithItsText)
{
    registerFont("digits");
    auto field = show<TextField>(
        R"("classType": "TextField", "fontFamily": "digits", "fontSize": 40, "autoSize": "horizontal", "height": 60)");
    field->setText("12");
    EXPECT_EQ(field->width(), 43);
    field->setText("1234");
    EXPECT_EQ(field->width(), 87);
    EXPECT_EQ(field->height(), 60);
    field->setMonospacing(30);
    EXPECT_EQ(field->width(), 120);
    field->setTextString("1");
    field->setAutoSize("none");
    field->setTextString("1");
    EXPECT_EQ(field->width(), 100) << "The layout's size.";

    field->setFontName("Arial");
    field->setAutoSize("bothDirections");
    field->setText("Hello");
    const Rectangle text = field->textBounds();
    EXPECT_EQ(text.x, 2);
    EXPECT_EQ(field->width(), std::ceil(text.width + 5));
}

TEST_F(TextTest, keepsASoundStateWhenItIsToldNonsense)
{
    auto field = show<TextField>(R"("classType": "TextField", "textHAlign": "left")");
    EXPECT_THROW(field->setHAlign("top"), ArgumentError);
    EXPECT_EQ(field->hAlign(), "left");
    EXPECT_THROW(show<TextField>(R"("classType": "TextField", "items": [])"), Error);

    Corvex::properties().addContentScale(0.5, 480, "mobileSD", "sd");
    Corvex::properties().updateContentScale();
    field->setLeading(5);
    EXPECT_EQ(field->leading(), 10);
}

TEST_F(TextTest, isTouchedInItsBoxAndOnlyIfItWantsToBe)
{
    auto field = show<TextField>(R"("classType": "TextField", "width": 200, "height": 50)");
    EXPECT_EQ(stage->hitTest({150, 25}), stage);
    field->setTouchable(true);
    EXPECT_EQ(stage->hitTest({150, 25}), field);
}

TEST_F(TextTest, countsToItsValue)
{
    auto number = show<AnimatedNumber>(R"("classType": "AnimatedNumber")");
    int ends = 0;
    number->listen(AnimatedNumber::complete, unowned([&] { ++ends; }));
    number->setValue(5e9);
    number->update(500);
    EXPECT_EQ(number->text(), "2500000000");
    number->setValue(0); // From where it is.
    number->update(500);
    EXPECT_EQ(number->text(), "1250000000");
    EXPECT_EQ(ends, 0);
    number->update(500);
    EXPECT_EQ(number->text(), "0");
    EXPECT_EQ(ends, 1);

    number->setFormatting(Value::record({{"decimalSeparator", ""}, {"fractionalDigits", 0}}));
    number->setValue(9000);
    number->setInitialValue(12480);
    number->update(1000);
    EXPECT_EQ(number->text(), "12,480");
    EXPECT_EQ(ends, 1);
    number->stop();
    EXPECT_EQ(number->text(), "9,000");
}

TEST_F(TextTest, doesNotKeepACounterAlive)
{
    ObjectWatch watch;
    auto number = make<AnimatedNumber>();
    number->setupFromLayout(Value::record({{"secondsPerChange", 1}}));
    number->setValue(100);
    number->update(50);
    number->dispose();
    number = nullptr;
    EXPECT_EQ(watch.report().find("AnimatedNumber"), std::string::npos);
}

TEST_F(TextTest, showsItsPromptWhileNobodyWrites)
{
    auto input = show<TextInput>(
        R"("classType": "TextInput", "prompt": "Your farm", "maxChars": 5, "width": 300, "height": 60)");
    EXPECT_EQ(input->getText(), "Your farm");
    tap(input);
    EXPECT_EQ(input->getText(), "");
    type("Green Acres");
    EXPECT_EQ(input->getText(), "Green");
    tap(Point{700, 1200});
    EXPECT_EQ(input->getText(), "Green");
    input->setTextString("");
    tap(input);
    tap(Point{700, 1200});
    EXPECT_EQ(input->getText(), "Your farm");
}
