#include "device/Timers.h"

#include "base/Error.h"

#include <algorithm>
#include <cmath>

namespace device {

Ref<Timer> Timers::after(double millis, Callback<> callback)
{
    auto timer = make<Timer>();
    timer->_once = std::move(callback);
    return add(timer, millis);
}

Ref<Timer> Timers::every(double periodMillis, WeakCallback<> callback)
{
    if (!(periodMillis > 0))
        throw ArgumentError("A timer cannot repeat every ", periodMillis, " milliseconds.");
    auto timer = make<Timer>();
    timer->_period = periodMillis;
    timer->_repeated = std::move(callback);
    return add(timer, periodMillis);
}

Ref<Timer> Timers::add(Ref<Timer> timer, double millis)
{
    timer->_due = _clock->steadyTime() + millis;
    _timers.push_back(timer);
    return timer;
}

void Timers::runDue()
{
    const SteadyTime now = _clock->steadyTime();
    std::vector<Ref<Timer>> due;     // Timers that start meanwhile wait for the next round.
    std::vector<Callback<>> stopped; // They go with this call, since each keeps its receiver, who may keep the timer.
    std::erase_if(_timers, [&](const Ref<Timer>& timer) {
        if (timer->isDisposed() && timer->_once)
            stopped.push_back(std::move(timer->_once));
        return timer->isDisposed() || (timer->_period && timer->_repeated.isGone());
    });
    std::copy_if(_timers.begin(), _timers.end(), std::back_inserter(due),
        [now](const Ref<Timer>& timer) { return timer->_due <= now; });
    std::stable_sort(due.begin(), due.end(), [](const auto& a, const auto& b) { return a->_due < b->_due; });

    for (const Ref<Timer>& timer : due) {
        if (timer->isDisposed()) // By one that ran before it.
            continue;
        if (!timer->_period) {
            Callback<> callback = std::move(timer->_once);
            timer->dispose();
            guard(callback);
            continue;
        }
        const double late = now - timer->_due;
        timer->_due = timer->_due + *timer->_period * (std::floor(late / *timer->_period) + 1);
        guard([&] { timer->_repeated(); });
    }
}

std::optional<SteadyTime> Timers::nextDue() const
{
    std::optional<SteadyTime> next;
    for (const Ref<Timer>& timer : _timers)
        if (timer->isRunning() && (!next || timer->_due < *next))
            next = timer->_due;
    return next;
}

void Timers::onDispose()
{
    for (const Ref<Timer>& timer : std::exchange(_timers, {})) {
        timer->dispose();
        timer->_once = nullptr;
    }
    Object::onDispose();
}

} // namespace device
