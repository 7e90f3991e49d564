#pragma once

#include "corvex/core/Runtime.h"

namespace zezuvuro {

using namespace corvex;

class LocalBackend;

/// How this program was started.
struct LaunchOptions : Object {
    static constexpr Life life = Life::process;
    static Ref<LaunchOptions> instance() { return Runtime::current().service<LaunchOptions>(); }

    /// The backend that the game has started, if it plays there. A restart starts it again when it has ended.
    LocalBackend* ownBackend = nullptr;
    /// Not when the files come from this very machine.
    bool asksBeforeDownload = true;
    double logoSeconds = 2;
    /// Not where nobody is there to turn its pages.
    bool showsIntro = true;
};

} // namespace zezuvuro
