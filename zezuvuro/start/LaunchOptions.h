#pragma once

#include "corvex/core/Runtime.h"

namespace zezuvuro {

using namespace corvex;

/// How this program was started.
struct LaunchOptions : Object {
    static constexpr Life life = Life::process;
    static Ref<LaunchOptions> instance() { return Runtime::current().service<LaunchOptions>(); }

    /// The files come from this very machine: nobody has to be asked before they are fetched.
    bool hasOwnBackend = false;
    double logoSeconds = 2;
    /// Not where nobody is there to turn its pages.
    bool showsIntro = true;
};

} // namespace zezuvuro
