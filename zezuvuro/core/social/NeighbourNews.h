#pragma once

#include "corvex/core/Runtime.h"
#include "zezuvuro/data/serialization/Countdown.h"

namespace zezuvuro {

/// Asks the backend what other players have done meanwhile: written a letter, followed, bought something or helped a
/// plant. The screens that show such things ask when they open, and it asks by itself once a minute.
class NeighbourNews : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<NeighbourNews> instance() { return Runtime::current().service<NeighbourNews>(); }

    NeighbourNews();
    /// Does nothing if it has asked a moment ago.
    void ask();
    /// For screens that ask again a few seconds after each answer, for as long as they are open: starts their
    /// countdown.
    static void askAgain(Countdown& countdown);

private:
    Ref<Countdown> _next;
};

} // namespace zezuvuro
