#include "device/Image.h"
#include "stage/Display.h"
#include "stage/Mesh.h"
#include "stage/text/BitmapFont.h"
#include "stage/text/Label.h"
#include "stage/text/OutlineFont.h"

#include "base/Error.h"
#include "base/Text.h"

#include "tests/support/TestDevice.h"

#include <gtest/gtest.h>

using namespace stage;

namespace {

Ref<Texture> pixels(int width, int height, double scale)
{
    device::Image image{.width = width, .height = height, .pixels = {}};
    image.pixels.resize(std::size_t(width) * std::size_t(height) * 4);
    return make<Texture>(std::move(image), Texture::Options{.scale = scale});
}

constexpr const char* description = R"(<font>
  <info face="Title" size="20"/>
  <common lineHeight="24" base="18"/>
  <pages><page id="0" file="titlePage"/></pages>
  <chars>
    <char id="65" x="0" y="0" width="16" height="20" xoffset="-2" yoffset="2" xadvance="12"/>
    <char id="86" x="16" y="0" width="14" height="20" xoffset="0" yoffset="2" xadvance="14"/>
    <char id="32" x="0" y="0" width="0" height="0" xoffset="0" yoffset="0" xadvance="6"/>
  </chars>
  <kernings><kerning first="65" second="86" amount="-4"/></kernings>
</font>)";

/// The smallest rectangle around the pixels that are not empty.
Rectangle inkOf(const device::Image& image)
{
    int left = image.width, top = image.height, right = 0, bottom = 0;
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x)
            if (image.pixels[std::size_t((y * image.width + x) * 4 + 3)] > 30) {
                left = std::min(left, x);
                top = std::min(top, y);
                right = std::max(right, x + 1);
                bottom = std::max(bottom, y + 1);
            }
    return {double(left), double(top), double(right - left), double(bottom - top)};
}

} // namespace

TEST(BitmapFont, fillsAMeshWithItsLetters)
{
    auto font = make<BitmapFont>(pixels(32, 32, 1), description);
    EXPECT_EQ(font->name(), "Title");
    EXPECT_EQ(font->textureName(), "titlePage");

    auto mesh = make<Mesh>();
    TextLayout layout = font->fill(*mesh, "AV A", TextFormat{.size = 40});
    EXPECT_EQ(mesh->texture(), font->texture());
    EXPECT_EQ(layout.bounds, (Rectangle{0, 0, 80, 48}));
    // The first letter begins 4 points before its place, and so does the last one at 56.
    EXPECT_EQ(mesh->getBounds(mesh), (Rectangle{-4, 4, 88, 40}));
}

TEST(BitmapFont, measuresInThePointsOfItsTexture)
{
    auto font = make<BitmapFont>(pixels(32, 32, 2), description);
    EXPECT_EQ(font->size(), 10);
    auto mesh = make<Mesh>();
    font->fill(*mesh, "A", TextFormat{.size = 10});
    EXPECT_EQ(mesh->getBounds(mesh), (Rectangle{-1, 1, 8, 10}));
}

TEST(BitmapFont, refusesADescriptionThatIsNone)
{
    EXPECT_THROW(make<BitmapFont>(pixels(1, 1, 1), "<font><info"), Error);
    EXPECT_THROW(make<BitmapFont>(pixels(1, 1, 1), "<atlas/>"), Error);
}

TEST(BitmapFont, hasABuiltInOneWithAllOfAscii)
{
    Ref<BitmapFont> mini = BitmapFont::mini();
    for (char32_t character = ' '; character <= '~'; ++character)
        EXPECT_GT(mini->advance(character), 0) << int(character);
}

TEST(OutlineFont, drawsWhereTheLayoutSays)
{
    Ref<OutlineFont> font = OutlineFont::bundled();
    TextFormat format{.size = 40, .color = 0xFF0000};
    TextLayout layout = layOutText(*font, U"HH", format);
    device::Image image = font->draw(layout, format, 200, 120, 2, {10, 0});
    Rectangle ink = inkOf(image);
    EXPECT_NEAR(ink.bottom(), layout.baseline * 2, 1.5) << "the letters stand on the baseline";
    EXPECT_GT(ink.x, 20);
    EXPECT_LT(ink.right(), 20 + layout.bounds.width * 2);
    std::size_t middle = std::size_t((int(ink.center().y) * image.width + int(ink.x) + 4) * 4);
    EXPECT_EQ(
        std::vector(image.pixels.begin() + std::ptrdiff_t(middle), image.pixels.begin() + std::ptrdiff_t(middle) + 4),
        (std::vector<std::uint8_t>{255, 0, 0, 255}));
}

TEST(OutlineFont, movesSlantedLettersTogether)
{
    Ref<OutlineFont> font = OutlineFont::bundled();
    EXPECT_LT(font->kerning('A', 'V'), -0.1 * font->size());
    EXPECT_EQ(font->kerning('H', 'H'), 0);
}

TEST(OutlineFont, refusesAFileThatIsNoFont)
{
    EXPECT_THROW(make<OutlineFont>("GIF89a"), Error);
    EXPECT_THROW(make<OutlineFont>(""), Error);
}

TEST(Label, isDrawnForThePixelsThatItGets)
{
    device::TestDevice machine(device::TestDevice::Graphics::real);
    auto display = make<Display>(machine.window);
    auto label = make<Label>(100, 40, "H", OutlineFont::bundled(), 30, white);
    label->setX(0.3); // Between two pixels it would be blurred.
    Rectangle small = inkOf(display->takePicture(*label, 100, 40));
    Rectangle large = inkOf(display->takePicture(*label, 100, 40, 3));
    EXPECT_NEAR(small.center().x, 50, 1);
    EXPECT_NEAR(large.height, small.height * 3, 3);

    device::Image image = display->takePicture(*label, 100, 40);
    int grey = 0;
    for (std::size_t i = 3; i < image.pixels.size(); i += 4)
        grey += image.pixels[i] > 10 && image.pixels[i] < 245;
    EXPECT_LT(grey, small.width * small.height / 3);
}

TEST(Label, keepsItsBoxWhateverItsText)
{
    auto label = make<Label>(100, 40, "AV", make<BitmapFont>(pixels(32, 32, 1), description), 20);
    EXPECT_EQ(label->textBounds(), (Rectangle{39, 8, 22, 24}));
    label->setText("AV AV AV AV");
    EXPECT_EQ(label->width(), 100);
    label->setWidth(60);
    EXPECT_EQ(label->width(), 60);
    EXPECT_EQ(label->scaleX(), 1);
    EXPECT_FALSE(label->hitTest({5, 5}));
}
