#pragma once

#include "base/Error.h"

#include <source_location>

namespace zezuvuro {

/// Stands where an operation is still to be written: void PlotInfo::setPlant(std::string_view) { notBuilt(); }
[[noreturn]] inline void notBuilt(std::source_location place = std::source_location::current())
{
    throw base::Error("Not built yet: ", place.function_name());
}

} // namespace zezuvuro
