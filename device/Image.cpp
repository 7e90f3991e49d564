#include "device/Image.h"

#include "base/Error.h"

#include <SDL_image.h>

#include <cstring>

namespace device {

using base::Error;

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

constexpr int maxSide = 16384;

std::uint32_t bigEndian(std::string_view bytes, std::size_t at, int count)
{
    std::uint32_t number = 0;
    for (int i = 0; i < count; ++i)
        number = number << 8 | static_cast<std::uint8_t>(bytes[at + static_cast<std::size_t>(i)]);
    return number;
}

bool isJpeg(std::string_view bytes)
{
    return bytes.starts_with("\xFF\xD8");
}

/// From the picture's first bytes, before anything of that size is allocated. 0 when they do not tell.
std::uint32_t longerSide(std::string_view bytes)
{
    if (bytes.starts_with("\x89PNG") && bytes.size() >= 24)
        return std::max(bigEndian(bytes, 16, 4), bigEndian(bytes, 20, 4));
    if (!isJpeg(bytes))
        return 0;
    // A JPEG is a row of segments: FF, kind, length, content. The kinds C0 to CF, but for three, hold the size.
    for (std::size_t at = 2; at + 9 <= bytes.size(); at += 2 + bigEndian(bytes, at + 2, 2)) {
        const std::uint32_t kind = bigEndian(bytes, at + 1, 1);
        if (kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC)
            return std::max(bigEndian(bytes, at + 5, 2), bigEndian(bytes, at + 7, 2));
    }
    return 0;
}

std::uint8_t multiplied(int colour, int alpha)
{
    const int product = colour * alpha + 128;
    return static_cast<std::uint8_t>((product + (product >> 8)) >> 8); // Rounds like a division by 255.
}

} // namespace

Image decodeImage(std::string_view bytes, std::string_view name)
{
    if (const std::uint32_t side = longerSide(bytes); side > maxSide)
        throw Error("The picture \"", name, "\" has a side of ", side, " pixels; ", maxSide, " is the most.");
    SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    Surface surface(source ? IMG_Load_RW(source, SDL_TRUE) : nullptr, SDL_FreeSurface);
    if (surface)
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface)
        throw Error("The picture \"", name, "\" cannot be read: ", SDL_GetError(), ".");

    Image image{surface->w, surface->h, {}};
    const std::size_t rowLength = static_cast<std::size_t>(image.width) * 4;
    image.pixels.resize(rowLength * static_cast<std::size_t>(image.height));
    for (int y = 0; y < image.height; ++y) {
        const auto* from = static_cast<const std::uint8_t*>(surface->pixels) + y * surface->pitch;
        std::uint8_t* into = image.pixels.data() + static_cast<std::size_t>(y) * rowLength;
        for (std::size_t x = 0; x < rowLength; x += 4) {
            const int alpha = from[x + 3];
            for (std::size_t channel = 0; channel < 3; ++channel)
                into[x + channel] = multiplied(from[x + channel], alpha);
            into[x + 3] = from[x + 3];
        }
    }
    return image;
}

Image decodeTexture(std::string_view bytes, std::string_view name)
{
    return isJpeg(bytes) ? compact(decodeImage(bytes, name)) : decodeImage(bytes, name);
}

Image compact(const Image& image)
{
    constexpr unsigned roundings[4][4] = {{0, 8, 2, 10}, {12, 4, 14, 6}, {3, 11, 1, 9}, {15, 7, 13, 5}}; // Sixteenths.
    Image result{image.width, image.height, std::vector<std::uint8_t>(image.pixels.size() / 2), true};
    const std::uint8_t* from = image.pixels.data();
    std::uint8_t* into = result.pixels.data();
    for (int y = 0, height = image.height; y < height; ++y)
        for (int x = 0, width = image.width; x < width; ++x, from += 4, into += 2) {
            const unsigned rounding = roundings[y & 3][x & 3] * 16 + 8;
            const auto pixel = static_cast<std::uint16_t>((from[0] * 31u + rounding) / 255 << 11
                | (from[1] * 63u + rounding) / 255 << 5 | (from[2] * 31u + rounding) / 255);
            std::memcpy(into, &pixel, sizeof pixel);
        }
    return result;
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
