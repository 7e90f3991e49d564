#pragma once

#include "corvex/core/Runtime.h"
#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/core/save/KeptState.h"

#include <string_view>

namespace zezuvuro {

using namespace corvex;

class Countdown;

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

    /// Dispatched on the manager itself.
    static constexpr std::string_view KARMA_CONTEST_UPDATED = "KARMA_CONTEST_UPDATED";

    bool playAttract = false; ///< A contest or a result has come that the player has not looked at.
    bool isFTUE = true;       ///< The introduction has not been shown.

    // No contest is joined yet.
    /// -1 while none runs.
    int contestId() const { return -1; }
    bool leaderboardValid() const { return false; }
    bool signupAvailable() const { return false; }
    bool hasContestResults() const { return false; }
    /// Runs to the end of the contest. May be null.
    Ref<Countdown> contestTimer() const { return nullptr; }
    /// A contest has ended and its result has not come yet.
    bool isBusy() const { return _isBusy; }
    void setBusy(bool isBusy) { _isBusy = isBusy; }

private:
    bool _isBusy = false;
};

} // namespace zezuvuro
