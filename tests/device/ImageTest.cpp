#include "device/Image.h"

#include "base/Error.h"
#include "device/Crypto.h"
#include "device/pictureSize.h"

#include <gmock/gmock.h>

#include <random>

namespace device {
namespace {

using base::Error;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

TEST(Image, aPngKeepsItsColoursMultipliedByAlpha)
{
    const Image image{2, 1, {100, 50, 0, 128, 255, 0, 0, 255}};
    const Image again = decodeImage(encodePng(image), "icon.png");
    EXPECT_EQ(again.width, 2);
    EXPECT_EQ(again.height, 1);
    EXPECT_EQ(again.pixels, image.pixels);
}

/// Flat areas, slopes in each direction and noise are stored in different ways.
TEST(Image, aPngOfAnyContentIsReadExactly)
{
    constexpr int side = 64;
    std::minstd_rand noise;
    Image image{side, side * 6, {}};
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < side; ++x) {
            const int kinds[] = {90, x * 3, y * 3, x * 2 + y, x * y / 8, static_cast<int>(noise() >> 8)};
            for (const int channel : {0, 40, 80})
                image.pixels.push_back(static_cast<std::uint8_t>(kinds[y / side] + channel));
            image.pixels.push_back(255);
        }
    EXPECT_EQ(decodeImage(encodePng(image), "icon.png").pixels, image.pixels);
}

/// 8 by 8 pixels of one orange.
const std::string jpeg =
    *fromBase64("/9j/4AAQSkZJRgABAQAAAQABAAD/2wBDAA0JCgsKCA0LCgsODg0PEyAVExISEyccHhcgLikxMC4pLSwzOko+MzZGNywtQFdBRkxO"
                "UlNSMj5aYVpQYEpRUk//2wBDAQ4ODhMREyYVFSZPNS01T09PT09PT09PT09PT09PT09PT09PT09PT09PT09PT09PT09PT09PT09P"
                "T09PT09PT0//wAARCAAIAAgDASIAAhEBAxEB/8QAFQABAQAAAAAAAAAAAAAAAAAAAAT/xAAUEAEAAAAAAAAAAAAAAAAAAAAA/8QA"
                "FAEBAAAAAAAAAAAAAAAAAAAABv/EABQRAQAAAAAAAAAAAAAAAAAAAAD/2gAMAwEAAhEDEQA/ALgBUlf/2Q==");

TEST(Image, aJpegIsReadToo)
{
    const Image image = decodeImage(jpeg, "photo.jpg");
    EXPECT_EQ(image.width, 8);
    EXPECT_EQ(image.height, 8);
    EXPECT_NEAR(image.pixels[0], 240, 4);
    EXPECT_NEAR(image.pixels[1], 130, 4);
    EXPECT_NEAR(image.pixels[2], 20, 4);
    EXPECT_EQ(image.pixels[3], 255);
}

TEST(Image, damagedPicturesFailWithTheirName)
{
    const std::string png = encodePng({64, 64, std::vector<std::uint8_t>(64 * 64 * 4, 7)});
    const std::string emptyText("\0\0\0\0tEXt\0\0\0\0", 12);
    for (const std::string& bytes : {std::string(), std::string("<svg/>"), png.substr(0, 20),
             png.substr(0, png.size() / 2), png.substr(0, 33) + emptyText, jpeg.substr(0, 100)})
        EXPECT_THAT([&] { decodeImage(bytes, "icon.png"); }, ThrowsMessage<Error>(HasSubstr("icon.png")));
}

TEST(Image, aHugePictureIsRefusedBeforeItTakesMemory)
{
    std::string png = encodePng({1, 1, {0, 0, 0, 0}});
    png.replace(16, 4, "\x00\x10\x00\x00", 4);
    EXPECT_THAT([&] { decodeImage(png, "huge.png"); }, ThrowsMessage<Error>(HasSubstr("side of 1048576 pixels")));
}

TEST(Image, aJpegCannotHideItsSize)
{
    const std::string start = jpeg.substr(0, 2), rest = jpeg.substr(2);
    EXPECT_EQ(longerSide(jpeg), 8u);
    EXPECT_EQ(longerSide(start + "\xFF\xFF" + rest), 8u);
    for (const char* skipped : {"x", "\xFF\x01", "\xFF\xD0"}) // Decoders do not mind them.
        EXPECT_EQ(longerSide(start + skipped + rest), 0u);
}

} // namespace
} // namespace device
