#pragma once

#include "corvex/core/Runtime.h"
#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/core/save/KeptState.h"

#include <string_view>

namespace zezuvuro {

using namespace corvex;

/// The player's part in karma contests.
class KarmaManager : public KeptState {
public:
    static constexpr Life life = Life::process;
    static Ref<KarmaManager> instance() { return Runtime::current().service<KarmaManager>(); }

    /// A new contest has come, or the player is missing in its leaderboard.
    bool isNewContest = false;

    void grantTrophy(std::string_view /*tier*/, int /*amount*/ = 1) { notBuilt(); }
    /// With a reply's "contestData".
    void updateContest(const Value& /*contestData*/) { notBuilt(); }
};

} // namespace zezuvuro
