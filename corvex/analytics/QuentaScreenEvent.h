#pragma once

#include "corvex/analytics/QuentaEvent.h"

namespace corvex {

/// The player sees a screen.
struct QuentaScreenEvent : QuentaEvent {
    /// The class without its package.
    QuentaScreenEvent(std::string_view name, std::string_view className)
        : QuentaEvent("screen_view", {{"screen", name}}, Audience::allButQuenta)
        , screenName(name)
        , screenClass(className)
    {
    }

    std::string screenName;
    std::string screenClass;
};

} // namespace corvex
