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
};

/// Reads PNG and JPEG, on any thread. Throws an Error with the given name when the picture is damaged or far too large.
Image decodeImage(std::string_view bytes, std::string_view name);
/// As a PNG file.
std::string encodePng(const Image& image);

} // namespace device
