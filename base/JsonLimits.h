#pragma once

#include "base/Json.h"

#include <cstddef>

namespace base {

/// For texts from outside.
struct JsonLimits {
    int depth = maxJsonDepth;
    /// Keys become names, which outlive the text. So much memory it may take for new ones, in bytes.
    std::size_t newNames = static_cast<std::size_t>(-1);
};

Value parseJson(std::string_view text, const JsonLimits& limits);

} // namespace base
