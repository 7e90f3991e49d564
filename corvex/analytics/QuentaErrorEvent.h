#pragma once

#include "base/Error.h"
#include "corvex/analytics/QuentaEvent.h"

namespace corvex {

/// A failure that is reported to the game's developers.
struct QuentaErrorEvent : QuentaEvent {
    QuentaErrorEvent(std::string_view reason, std::string_view trace, std::string_view source,
        std::string_view subsource = "", std::string_view type = "", std::string_view subtype = "",
        std::string_view functionName = "", std::string_view url = "")
        : QuentaEvent("error",
              {{"source", source}, {"subsource", subsource}, {"type", type}, {"subtype", subtype}, {"reason", reason},
                  {"url", url}, {"function", functionName}, {"trace", trace}})
    {
    }
    /// An Error that was caught in a class and function.
    QuentaErrorEvent(const Error& error, std::string_view source, std::string_view functionName = "")
        : QuentaErrorEvent(error.message(), error.trace(), source, "", error.kind(), "", functionName)
    {
    }
};

} // namespace corvex
