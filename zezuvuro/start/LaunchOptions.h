#pragma once

#include "corvex/core/Runtime.h"

namespace zezuvuro {

using namespace corvex;

/// How this program was started.
struct LaunchOptions : Object {
    static constexpr Life life = Life::process;
    static Ref<LaunchOptions> instance() { return Runtime::current().service<LaunchOptions>(); }

    /// Not when the files come from this very machine.
    bool asksBeforeDownload = true;
    double logoSeconds = 2;
    /// Off for runs without a player, who would turn its pages.
    bool showsIntro = true;
};

} // namespace zezuvuro
