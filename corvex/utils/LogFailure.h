#pragma once

#include "base/Error.h"
#include "corvex/utils/Debugger.h"

namespace corvex {

/// Runs a step that the game can do without. If it throws, the failure is logged as an error and false is returned.
/// Unlike with guard(), the player sees no fatal dialog.
template <class Step> bool logFailure(LogCaller caller, Step&& step)
{
    try {
        step();
        return true;
    } catch (const Error& error) {
        Debugger::logError(caller, error.kind(), ": ", error.message(), "\n", error.trace());
    } catch (const std::exception& error) {
        Debugger::logError(caller, error.what());
    }
    return false;
}

} // namespace corvex
