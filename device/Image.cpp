#include "device/Image.h"

#include "base/Error.h"
#include "device/KeptImages.h"
#include "device/pictureSize.h"
#include "device/readPng.h"

#include <SDL_image.h>

#include <cstring>
#include <memory>

namespace device {

using base::Error;

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

constexpr int maxSide = 16384;

bool isJpeg(std::string_view bytes)
{
    return bytes.starts_with("\xFF\xD8");
}

std::uint8_t multiplied(int colour, int alpha)
{
    const int product = colour * alpha + 128;
    return static_cast<std::uint8_t>((product + (product >> 8)) >> 8); // Rounds like a division by 255.
}

void requireSensibleSize(std::string_view bytes, std::string_view name)
{
    if (const std::uint32_t side = longerSide(bytes); side > maxSide)
        throw Error("The picture \"", name, "\" has a side of ", side, " pixels; ", maxSide, " is the most.");
}

/// Most files have the format that is asked for, and are not copied.
Surface decode(std::string_view bytes, std::string_view name, SDL_PixelFormatEnum format)
{
    // SDL_image does not notice the end of a file, and may go on reading the last part of a PNG for ever.
    if (bytes.starts_with("\x89PNG") && compressedRows(bytes).empty())
        throw Error("The picture \"", name, "\" is cut off.");
    SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    Surface surface(source ? IMG_Load_RW(source, SDL_TRUE) : nullptr, SDL_FreeSurface);
    if (surface && surface->format->format != format)
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), format, 0));
    if (!surface)
        throw Error("The picture \"", name, "\" cannot be read: ", SDL_GetError(), ".");
    return surface;
}

/// Of pixels that begin with red, green and blue.
Image compactRows(const void* rows, int width, int height, int rowBytes, int pixelBytes)
{
    static constexpr unsigned roundings[4][4] = {
        {0, 8, 2, 10}, {12, 4, 14, 6}, {3, 11, 1, 9}, {15, 7, 13, 5}}; // Sixteenths.
    Image result{width, height, std::vector<std::uint8_t>(std::size_t(width) * std::size_t(height) * 2), true};
    std::uint8_t* into = result.pixels.data();
    for (int y = 0; y < height; ++y) {
        const auto* from = static_cast<const std::uint8_t*>(rows) + y * rowBytes;
        for (int x = 0; x < width; ++x, from += pixelBytes, into += 2) {
            const unsigned rounding = roundings[y & 3][x & 3] * 16 + 8;
            const auto pixel = static_cast<std::uint16_t>((from[0] * 31u + rounding) / 255 << 11
                | (from[1] * 63u + rounding) / 255 << 5 | (from[2] * 31u + rounding) / 255);
            std::memcpy(into, &pixel, sizeof pixel);
        }
    }
    return result;
}

Image decodeCompact(std::string_view bytes, std::string_view name)
{
    requireSensibleSize(bytes, name);
    const Surface surface = decode(bytes, name, SDL_PIXELFORMAT_RGB24);
    return compactRows(surface->pixels, surface->w, surface->h, surface->pitch, 3);
}

Image imageOf(const SDL_Surface& surface)
{
    Image image{surface.w, surface.h, {}};
    const std::size_t rowLength = static_cast<std::size_t>(image.width) * 4;
    image.pixels.resize(rowLength * static_cast<std::size_t>(image.height));
    for (std::size_t y = 0; y < static_cast<std::size_t>(image.height); ++y)
        std::memcpy(&image.pixels[y * rowLength],
            static_cast<const std::uint8_t*>(surface.pixels) + y * static_cast<std::size_t>(surface.pitch), rowLength);
    return image;
}

Image decodeWhole(std::string_view bytes, std::string_view name)
{
    requireSensibleSize(bytes, name);
    std::optional<Image> own = readPng(bytes);
    Image image = own ? std::move(*own) : imageOf(*decode(bytes, name, SDL_PIXELFORMAT_RGBA32));
    std::uint8_t* pixels = image.pixels.data();
    for (std::size_t at = 0; at < image.pixels.size(); at += 4)
        if (const int alpha = pixels[at + 3]; alpha < 255)
            for (std::size_t channel = 0; channel < 3; ++channel)
                pixels[at + channel] = multiplied(pixels[at + channel], alpha);
    return image;
}

} // namespace

std::uint32_t bigEndian(std::string_view bytes, std::size_t at, int count)
{
    std::uint32_t number = 0;
    for (int i = 0; i < count; ++i)
        number = number << 8 | static_cast<std::uint8_t>(bytes[at + static_cast<std::size_t>(i)]);
    return number;
}

std::uint32_t longerSide(std::string_view bytes)
{
    if (bytes.starts_with("\x89PNG") && bytes.size() >= 24)
        return std::max(bigEndian(bytes, 16, 4), bigEndian(bytes, 20, 4));
    if (!isJpeg(bytes))
        return 0;
    // A JPEG is a row of segments: FF, kind, length, content. The kinds C0 to CF, but for three, hold the size. What
    // else decoders skip between segments counts as unknown: a file could hide its true size from us with it.
    for (std::size_t at = 2; at + 9 <= bytes.size();) {
        const std::uint32_t kind = bigEndian(bytes, at + 1, 1);
        if (bigEndian(bytes, at, 1) != 0xFF || kind < 0xC0 || (kind >= 0xD0 && kind <= 0xD9))
            return 0;
        if (kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC)
            return std::max(bigEndian(bytes, at + 5, 2), bigEndian(bytes, at + 7, 2));
        at += kind == 0xFF ? 1 : 2 + bigEndian(bytes, at + 2, 2); // Any number of FF may stand in front of a segment.
    }
    return 0;
}

Image decodeImage(std::string_view bytes, std::string_view name)
{
    return KeptImages::find(bytes, false, [=] { return decodeWhole(bytes, name); });
}

Image decodeTexture(std::string_view bytes, std::string_view name)
{
    if (!isJpeg(bytes))
        return decodeImage(bytes, name);
    return KeptImages::find(bytes, true, [=] { return decodeCompact(bytes, name); });
}

Image compact(const Image& image)
{
    return compactRows(image.pixels.data(), image.width, image.height, image.width * 4, 4);
}

std::string encodePng(const Image& image)
{
    std::vector<std::uint8_t> pixels = image.pixels;
    for (std::size_t at = 0; at + 3 < pixels.size(); at += 4)
        if (const int alpha = pixels[at + 3]; alpha > 0 && alpha < 255)
            for (std::size_t channel = 0; channel < 3; ++channel)
                pixels[at + channel] =
                    static_cast<std::uint8_t>(std::min(255, (pixels[at + channel] * 255 + alpha / 2) / alpha));

    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(
                              pixels.data(), image.width, image.height, 32, image.width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    std::string png(pixels.size() + 4096, '\0'); // Even noise does not get longer than that.
    SDL_RWops* target = surface ? SDL_RWFromMem(png.data(), static_cast<int>(png.size())) : nullptr;
    if (!target || IMG_SavePNG_RW(surface.get(), target, SDL_FALSE) != 0)
        throw Error("The picture cannot be written as PNG: ", SDL_GetError(), ".");
    png.resize(static_cast<std::size_t>(SDL_RWtell(target)));
    SDL_RWclose(target);
    return png;
}

} // namespace device
