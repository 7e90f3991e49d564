#pragma once

#include "corvex/core/Runtime.h"
#include "zezuvuro/data/serialization/Countdown.h"

namespace zezuvuro {

/// Offers the daily reward when a new day begins while the game runs. The start offers the first one itself;
/// before a new player's lessons have given that, it offers none.
class DailyRewardReminder : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<DailyRewardReminder> instance() { return Runtime::current().service<DailyRewardReminder>(); }

    DailyRewardReminder();
    void start();

private:
    void look();
    void offer();

    Ref<Countdown> _nextLook;
};

} // namespace zezuvuro
