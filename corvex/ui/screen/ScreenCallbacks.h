#pragma once

#include "base/Callback.h"

namespace corvex {

using namespace base;

class ScreenBase;

/// The callbacks of opening a screen. Exactly one of the two is called, once.
struct ScreenCallbacks {
    /// The real screen, just before it is shown. At once, unless its layout has to be loaded first.
    Callback<void(const Ref<ScreenBase>&)> onAvailable = {};
    /// Its layout could not be loaded, or it was closed before that.
    Callback<> onUnavailable = {};
};

} // namespace corvex
