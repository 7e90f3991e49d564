#pragma once

#include "base/Value.h"

namespace corvex {

using namespace base;

struct StaticDataJSONParser {
    /// What cannot be read goes to the log with all of its text, and an Error names the file.
    static Value parse(std::string_view text, std::string_view assetName);
};

} // namespace corvex
