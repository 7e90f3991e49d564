#pragma once

#include "device/Clock.h"

#include "base/Callback.h"

#include <optional>
#include <vector>

namespace device {

/// Something that will be called later. dispose() stops it; so does the end of an object that owns it:
///
///     own(timers->after(100, method<&Intro::close>(this)));
class Timer : public Object {
public:
    /// Whether it will still call.
    bool isRunning() const { return !isDisposed(); }
    /// When it will call next.
    SteadyTime due() const { return _due; }
    /// Moves the next call, for who does not want an even period.
    void callAt(SteadyTime time) { _due = time; }

private:
    friend class Timers;

    SteadyTime _due;
    std::optional<double> _period;
    Callback<> _once;
    WeakCallback<> _repeated;
};

/// Calls at given times, between two frames.
class Timers : public Object {
public:
    explicit Timers(Ref<Clock> clock) : _clock(std::move(clock)) {}

    /// Calls once.
    Ref<Timer> after(double millis, Callback<> callback);
    /// Calls again and again while the receiver lives. Periods may have fractions and do not drift. Firings that were
    /// missed are not made up for: who needs the time that passed measures it.
    Ref<Timer> every(double periodMillis, WeakCallback<> callback);

    /// Calls what is due, the earliest first.
    void runDue();
    /// When the next one is due, if any is.
    std::optional<SteadyTime> nextDue() const;

protected:
    void onDispose() override;

private:
    Ref<Timer> add(Ref<Timer> timer, double millis);

    Ref<Clock> _clock;
    std::vector<Ref<Timer>> _timers;
};

} // namespace device
