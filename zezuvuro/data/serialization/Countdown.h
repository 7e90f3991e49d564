#pragma once

#include "base/Events.h"
#include "corvex/core/IUpdateable.h"

#include <limits>

namespace zezuvuro {

using namespace base;
using namespace corvex;

/// Waits for a moment on the game clock: a plant to grow, a building to finish, a worker to return. It keeps the moment
/// itself and not the time left, so it goes on while the app is closed, and ends on the first tick after loading.
///
/// When it ends it stops, dispatches COUNTDOWN_FINISHED and calls its owner, who may set a new end right there. A
/// running one is in the game loop, so its owner has to own() or dispose it.
class Countdown : public EventDispatcher, public IUpdateable {
public:
    static constexpr std::string_view COUNTDOWN_FINISHED = "COUNTDOWN_FINISHED";
    /// For moments and durations that are not set.
    static constexpr double unset = std::numeric_limits<double>::quiet_NaN();
    /// What a restored countdown does. One that waits stands still until activate().
    enum class AfterLoad { runs, waits };

    explicit Countdown(WeakCallback<> finishCallback = {}, AfterLoad afterLoad = AfterLoad::runs);

    // Each starts it, releases a pause and gives back the countdown itself.
    Ref<Countdown> setEndTimeInMillis(double millis);
    Ref<Countdown> setEndTimeInSeconds(double seconds) { return setEndTimeInMillis(seconds * 1000); }
    /// From now on.
    Ref<Countdown> setCountdownInMillis(double millis);
    Ref<Countdown> setCountdownInSeconds(double seconds) { return setCountdownInMillis(seconds * 1000); }

    /// Ends it on the next tick.
    void fastForward();
    void partialFastForwardInMillis(double millis);
    /// Shortens the wait by a fraction of its whole length, cut to full seconds and kept between minimum and maximum. A
    /// maximum of -1 is none. Nothing for one that does not run.
    void reduceInSeconds(int wholeLength, double fraction, int minimum, int maximum = -1);
    /// Without telling anybody.
    void stop();
    /// Starts one that waited since it was loaded. Nothing for one without an end.
    void activate();

    /// Not running, or past its end.
    bool finished() const { return _isFinished; }
    /// While paused, the time left stays as it is.
    bool paused() const;
    void setPaused(bool isPaused);
    /// While held, it may pass its end but does not tell so.
    bool onHold() const { return _isOnHold; }
    void setOnHold(bool isOnHold) { _isOnHold = isOnHold; }
    void setFinishCallback(WeakCallback<> callback) { _finishCallback = std::move(callback); }

    // Not a number where there is none.
    double endTimeInMillis() const;
    double endTimeInSeconds() const { return endTimeInMillis() / 1000; }
    /// Negative once the end has passed.
    double timeLeftInMillis() const;
    double timeLeftInSeconds() const { return timeLeftInMillis() / 1000; }
    double pauseTime() const { return _pauseMillis; }
    /// The end that it had when it stopped.
    double timeEndedAtInMillis() const;
    double timeEndedAtInSeconds() const { return timeEndedAtInMillis() / 1000; }
    /// 0 while it runs.
    double timeSinceEndedInMillis() const;
    double timeSinceEndedInSeconds() const { return timeSinceEndedInMillis() / 1000; }

    /// The end in seconds, -1 for none, or {"endTime", "pauseTime"} while paused.
    Value serialize() const;
    void deserialize(const Value& saved);

    void update(double milliseconds) override;

protected:
    void onDispose() override;

private:
    void start();

    double _endMillis = unset;
    double _endedAtMillis = unset;
    double _pauseMillis = unset;
    WeakCallback<> _finishCallback;
    AfterLoad _afterLoad;
    bool _isFinished = true;
    bool _isOnHold = false;
};

} // namespace zezuvuro
