#pragma once

#include "base/Value.h"

namespace corvex {

using namespace base;

/// Reads the one value that a data file in the AMF 3 format holds; the name is for messages. Dates become their Unix
/// time in milliseconds, byte arrays texts. Of classes only the members remain.
Value readAmf3(std::string_view bytes, std::string_view assetName);

} // namespace corvex
