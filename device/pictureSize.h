#pragma once

#include <cstdint>
#include <string_view>

namespace device {

/// The longer side of a PNG or JPEG in pixels, read from its first bytes without decoding it. 0 for an unknown format.
std::uint32_t longerSide(std::string_view bytes);
/// The number that these bytes of a file hold, the highest first.
std::uint32_t bigEndian(std::string_view bytes, std::size_t at, int count);

} // namespace device
