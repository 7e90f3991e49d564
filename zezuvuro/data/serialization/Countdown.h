#pragma once

#include "base/Events.h"
#include "corvex/core/IUpdateable.h"

#include <limits>

namespace zezuvuro {

using namespace base;
using namespace corvex;

/// A timer on the game clock: for a plant to grow, a building to finish or a worker to return. It stores its end and
/// not the time left, so it runs on while the app is closed, and then finishes on the first tick after loading.
///
/// When it finishes, it stops, dispatches COUNTDOWN_FINISHED and calls its finish callback, which may set a new end.
/// The game loop holds a running countdown, so its owner has to own() or dispose it.
class Countdown : public EventDispatcher, public IUpdateable {
public:
    static constexpr std::string_view COUNTDOWN_FINISHED = "COUNTDOWN_FINISHED";
    /// NaN, for times that are not set.
    static constexpr double unset = std::numeric_limits<double>::quiet_NaN();
    /// Whether a restored countdown runs at once or waits for activate().
    enum class AfterLoad { runs, waits };

    explicit Countdown(WeakCallback<> finishCallback = {}, AfterLoad afterLoad = AfterLoad::runs);

    // Each starts the countdown, releases a pause and returns the countdown.
    Ref<Countdown> setEndTimeInMillis(double millis);
    Ref<Countdown> setEndTimeInSeconds(double seconds) { return setEndTimeInMillis(seconds * 1000); }
    /// Counted from now.
    Ref<Countdown> setCountdownInMillis(double millis);
    Ref<Countdown> setCountdownInSeconds(double seconds) { return setCountdownInMillis(seconds * 1000); }

    /// Lets it finish on the next tick.
    void fastForward();
    void partialFastForwardInMillis(double millis);
    /// Shortens a running countdown by a fraction of its whole length, in full seconds and limited by minimum and
    /// maximum. A maximum of -1 means none.
    void reduceInSeconds(int wholeLength, double fraction, int minimum, int maximum = -1);
    /// Dispatches no event and calls no callback.
    void stop();
    /// Starts a countdown that was restored with AfterLoad::waits, if it has an end.
    void activate();

    /// True if it is not running or its end has passed.
    bool finished() const { return _isFinished; }
    /// While paused, the time left does not change.
    bool paused() const;
    void setPaused(bool isPaused);
    /// While on hold it does not finish, even when its end has passed.
    bool onHold() const { return _isOnHold; }
    void setOnHold(bool isOnHold) { _isOnHold = isOnHold; }
    void setFinishCallback(WeakCallback<> callback) { _finishCallback = std::move(callback); }

    // These are NaN if no end is set.
    double endTimeInMillis() const;
    double endTimeInSeconds() const { return endTimeInMillis() / 1000; }
    /// Negative once the end has passed.
    double timeLeftInMillis() const;
    double timeLeftInSeconds() const { return timeLeftInMillis() / 1000; }
    double pauseTime() const { return _pauseMillis; }
    /// The end that was set when it stopped.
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
