#pragma once

#include "device/Image.h"

#include <optional>

namespace device {

/// Reads the kind of PNG that the game's own textures are: eight bits a channel, with alpha, not interlaced. It takes
/// less than half the time of SDL_image. Colours are not multiplied by alpha yet. Nothing for a PNG of another kind, a
/// damaged one, or another picture.
std::optional<Image> readPng(std::string_view bytes);
/// The contents of all "IDAT" chunks of any PNG. Empty if the file ends before its "IEND".
std::string compressedRows(std::string_view png);

} // namespace device
