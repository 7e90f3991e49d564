#pragma once

#include "base/Error.h"

#include <string_view>

namespace base {

/// Says in an Error of the call where it happened: inside("animation walk", [&] { … })
template <class Call> auto inside(std::string_view place, Call&& call)
{
    try {
        return call();
    } catch (Error& error) {
        error.prepend(place);
        throw;
    }
}

} // namespace base
