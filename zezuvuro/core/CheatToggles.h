#pragma once

#include "corvex/core/Runtime.h"

namespace zezuvuro {

/// What the developers' cheat dialog has switched on. Never saved, and off again after every restart.
struct CheatToggles : base::Object {
    static constexpr corvex::Life life = corvex::Life::untilAnyRestart;
    static base::Ref<CheatToggles> instance() { return corvex::Runtime::current().service<CheatToggles>(); }

    bool mysterySeedCheatEnabled = false; ///< Planting a mystery seed asks what it shall become.
    bool fastSpiderMitesEnabled = false;  ///< No wait between two mites.
    bool jobBoardDebugEnabled = false;    ///< Orders show how they were drawn.
};

} // namespace zezuvuro
