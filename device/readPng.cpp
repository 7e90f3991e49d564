#include "device/readPng.h"

#include "device/pictureSize.h"

#include <cstdlib>
#include <cstring>
#include <libdeflate.h>
#include <memory>

namespace device {

std::string compressedRows(std::string_view png)
{
    std::string rows;
    for (std::size_t at = 8; at + 12 <= png.size();) { // At a chunk: length, name, content, checksum.
        const std::size_t length = bigEndian(png, at, 4);
        if (length > png.size() - at - 12)
            return "";
        const std::string_view name = png.substr(at + 4, 4);
        if (name == "IEND")
            return rows;
        if (name == "IDAT")
            rows += png.substr(at + 8, length);
        at += 12 + length;
    }
    return "";
}

namespace {

constexpr std::size_t pixelBytes = 4;

/// Whichever of its neighbours is nearest to left + above - corner.
int nearest(int left, int above, int corner)
{
    const int toLeft = std::abs(above - corner), toAbove = std::abs(left - corner);
    const int toCorner = std::abs(left + above - 2 * corner);
    return toLeft <= toAbove && toLeft <= toCorner ? left : toAbove <= toCorner ? above : corner;
}

/// A row is stored as the differences to what its neighbours foretell, in one of five ways.
bool restoreRow(
    int filter, const std::uint8_t* stored, const std::uint8_t* above, std::uint8_t* row, std::size_t length)
{
    const auto restore = [&](auto prediction) {
        for (std::size_t i = 0; i < pixelBytes; ++i)
            row[i] = static_cast<std::uint8_t>(stored[i] + prediction(0, above[i], 0));
        for (std::size_t i = pixelBytes; i < length; ++i)
            row[i] =
                static_cast<std::uint8_t>(stored[i] + prediction(row[i - pixelBytes], above[i], above[i - pixelBytes]));
    };
    switch (filter) {
    case 0: std::memmove(row, stored, length); return true;
    case 1: restore([](int left, int, int) { return left; }); return true;
    case 2: restore([](int, int over, int) { return over; }); return true;
    case 3: restore([](int left, int over, int) { return (left + over) / 2; }); return true;
    case 4: restore(nearest); return true;
    default: return false;
    }
}

} // namespace

std::optional<Image> readPng(std::string_view bytes)
{
    // Signature, length and name of the first chunk, width, height; then bits, kind of colours, two constants,
    // interlace.
    using namespace std::string_view_literals;
    if (bytes.size() < 33 || !bytes.starts_with("\x89PNG\r\n\x1A\n\0\0\0\rIHDR"sv)
        || bytes.substr(24, 5) != "\x08\x06\0\0\0"sv)
        return {};
    const std::size_t width = bigEndian(bytes, 16, 4), height = bigEndian(bytes, 20, 4), length = width * pixelBytes;

    const std::string compressed = compressedRows(bytes);
    if (width == 0 || height == 0 || length * height / 1100 > compressed.size()) // No file shrinks by more than that.
        return {};
    // Rows are restored where they lie: without its filter, the byte in front, each moves up a little.
    Image image{static_cast<int>(width), static_cast<int>(height), std::vector<std::uint8_t>((length + 1) * height)};
    std::vector<std::uint8_t>& pixels = image.pixels;
    const std::unique_ptr<libdeflate_decompressor, decltype(&libdeflate_free_decompressor)> decompressor(
        libdeflate_alloc_decompressor(), libdeflate_free_decompressor);
    if (libdeflate_zlib_decompress(
            decompressor.get(), compressed.data(), compressed.size(), pixels.data(), pixels.size(), nullptr)
        != LIBDEFLATE_SUCCESS)
        return {};

    const std::vector<std::uint8_t> nothing(length);
    const std::uint8_t* above = nothing.data();
    for (std::size_t y = 0; y < height; ++y) {
        const std::uint8_t* stored = &pixels[y * (length + 1)];
        std::uint8_t* row = &pixels[y * length];
        if (!restoreRow(*stored, stored + 1, above, row, length))
            return {};
        above = row;
    }
    pixels.resize(length * height);
    return image;
}

} // namespace device
