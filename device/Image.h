#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace device {

/// A picture in memory: rows from the top, four bytes a pixel (red, green, blue, alpha), colours multiplied by alpha.
struct Image {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels;
    /// Only for textures: two bytes a pixel in place of the four, with five bits of red, six of green, five of blue.
    bool isCompact = false;
};

/// Reads PNG and JPEG, on any thread. Throws an Error with the given name when the picture is damaged or far too large.
Image decodeImage(std::string_view bytes, std::string_view name);
/// The same for a texture. A JPEG comes compact: it is a large background as a rule, has no transparency, and has lost
/// its finest shades already.
Image decodeTexture(std::string_view bytes, std::string_view name);
/// Without alpha. Neighbours are rounded differently, so that together they keep their colour.
Image compact(const Image& image);
/// As a PNG file.
std::string encodePng(const Image& image);

} // namespace device
