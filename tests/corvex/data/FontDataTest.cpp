#include "corvex/data/FontData.h"

#include "base/Error.h"
#include "base/Json.h"
#include "corvex/ui/FontRegistry.h"
#include "stage/text/BitmapFont.h"

#include <gmock/gmock.h>

using namespace corvex;

TEST(FontData, registersItsFamiliesAndListsTheirFiles)
{
    Runtime runtime;
    const FontData fonts("fontData", parseJson(R"({
        "Title": {"charMapping": {"A": "4"}, "capsOnly": true, "sizeMappings": [
            {"name": "Big", "min": 30, "max": 99, "textureAsset": "fonts/a.b.png:big", "fntFile": "fonts/big.fnt"}]},
        "Body": {"small": {"name": "Big", "min": 1, "max": 20, "textureAsset": "shared", "fntFile": "fonts/big.fnt"}},
        "Label": [{"name": "Plain", "min": 1, "max": 20, "textureAsset": "plain.png", "fntFile": "plain.fnt"}]})"));
    EXPECT_THAT(fonts.getAllFontAssetPaths(),
        testing::ElementsAre(
            "fonts/big.fnt", "fonts/a.b.png", "fonts/a.xml", "fonts/big.fnt", "plain.fnt", "plain.png"));

    Ref<FontRegistry> registry = FontRegistry::instance();
    registry->registerBitmapFont(stage::BitmapFont::mini(), "Big");
    EXPECT_TRUE(registry->getBitmapFont("title", 30));
    EXPECT_FALSE(registry->getBitmapFont("title", 29));
    EXPECT_TRUE(registry->getBitmapFont("body", 20));
    EXPECT_EQ(registry->getCharacterMapping("title")->applyMapping("a cat"), "4 C4T");
}

TEST(FontData, saysWhatAMappingLacks)
{
    Runtime runtime;
    auto make = [] { FontData("fontData", parseJson(R"({"Title": [{"name": "Big", "min": 1}]})")); };
    EXPECT_THAT(make, testing::ThrowsMessage<ArgumentError>("FontData mapping requires argument \"max\""));
}
