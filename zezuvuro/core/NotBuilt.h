#pragma once

#include "base/Error.h"
#include "corvex/utils/Debugger.h"

#include <source_location>

namespace zezuvuro {

/// An operation that is still to be written was asked for.
struct NotBuiltError : base::Error {
    explicit NotBuiltError(std::source_location place) : Error("Not built yet: ", place.function_name()) {}
};

/// Stands where an operation is still to be written: void PlotInfo::setPlant(std::string_view) { notBuilt(); }
[[noreturn]] inline void notBuilt(std::source_location place = std::source_location::current())
{
    throw NotBuiltError(place);
}

/// Stands for a call to a screen or feature that is still to be written. Logs a warning, and the game goes on.
inline void notBuiltYet(std::string_view name)
{
    corvex::Debugger::logWarning("Game", "Not built yet: ", name);
}

/// Leaves out what is still to be written, which the log tells. False when that was so. For a start that can do
/// without.
template <class Step> bool unlessNotBuilt(Step&& step)
{
    try {
        step();
        return true;
    } catch (const NotBuiltError& error) {
        corvex::Debugger::logWarning("Start", error.message());
        return false;
    }
}

} // namespace zezuvuro
