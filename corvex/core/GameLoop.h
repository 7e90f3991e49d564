#pragma once

#include "corvex/core/IUpdateable.h"
#include "corvex/core/Runtime.h"
#include "device/Timers.h"
#include "stage/AnimatableList.h"

#include <array>
#include <concepts>
#include <deque>
#include <vector>

namespace corvex {

/// The one timer that drives the game. Each tick runs what was deferred, then updates everyone who registered, then
/// moves the tweens and delayed calls on. It is independent of drawing.
///
/// What fails is reported, and the others have their tick all the same.
class GameLoop final : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<GameLoop> instance() { return Runtime::current().service<GameLoop>(); }

    /// No tick passes on more time than this, however long the game was in the background.
    static constexpr double MAX_FRAME_TIME = 300000;
    static constexpr double BAD_FRAMERATE_SAMPLE_SECONDS = 35;
    static constexpr double BAD_FRAMERATE = 20;

    /// Calls it at the start of the next tick, or of the second one when this comes from outside a tick: from a touch,
    /// a transfer, a timer. Never inside this call, and in the order in which it was asked for.
    void queueForNextRunLoop(Callback<> function);
    /// Cancels every queued call of this function.
    void clearQueuedMethod(const Callback<>& function);

    /// Does nothing if it is registered already. If added during a tick, it is updated in that tick.
    template <std::derived_from<IUpdateable> T> void addUpdateable(const Ref<T>& updateable)
    {
        add({updateable, updateable.get()});
    }
    template <std::derived_from<IUpdateable> T> void addUpdateable(T* updateable) { addUpdateable(Ref<T>(updateable)); }
    /// Takes effect with the next tick. Disposing it has the same effect, at once.
    void removeUpdateable(const IUpdateable* updateable);
    template <std::derived_from<IUpdateable> T> void removeUpdateable(const Ref<T>& updateable)
    {
        removeUpdateable(updateable.get());
    }

    /// Additions and removals take effect with the next tick, but a removed animatable stops at once.
    void addAnimatable(const Ref<stage::Animatable>& animatable) { _animatables->add(animatable); }
    void removeAnimatable(const Ref<stage::Animatable>& animatable) { _animatables->remove(animatable); }

    /// An inactive loop does nothing, and all that waits for it goes on waiting.
    void activate() { _isActive = true; }
    void deactivate() { _isActive = false; }
    bool isActive() const { return _isActive; }

    /// When the latest tick began.
    device::SteadyTime currentTime() const { return _currentTime; }
    /// How far the time between two ticks has passed, from 0 to 1: frames that come in between may show what moves on
    /// its way.
    double tickProgress() const;

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    struct Entry {
        Ref<Object> object;
        IUpdateable* updateable;
        bool isLeaving = false;
    };

    void add(Entry entry);
    void tick();
    void runDeferred();
    void onFrame(double seconds);

    Ref<device::Clock> _clock;
    Ref<device::Timer> _timer;
    device::SteadyTime _currentTime;
    bool _isActive = true;

    std::deque<Callback<>> _deferred; // For the next tick.
    std::deque<Callback<>> _queued;   // For the one after it.
    std::vector<Entry> _updateables;
    Ref<stage::AnimatableList> _animatables = make<stage::AnimatableList>();

    // How long the last frames took. Whether the machine is too slow is judged only once.
    std::array<double, 100> _frameSeconds{};
    std::size_t _frame = 0;
    double _frameSecondsSum = 0;
    bool _isFramerateSampled = false;
};

} // namespace corvex
