#include "corvex/core/GameLoop.h"

#include "corvex/Corvex.h"
#include "corvex/events/Events.h"
#include "device/Device.h"

namespace corvex {

namespace {

/// The loop keeps step with the screen, so that what moves does so evenly. The timers are looked at once a frame, and a
/// tick is due a little before the frame that it belongs to: if it was due with it, two clocks that drift apart would
/// leave one frame without a tick and give the next one two.
double millisToNextTick()
{
    constexpr double share = 0.63; // Of the time between two ticks. It suits all screens from 50 to 240 Hz.
    return share * 1000 / Corvex::properties().frameRate;
}

} // namespace

void GameLoop::onConstruct()
{
    device::Device& device = Runtime::current().device();
    _clock = device.clock;
    _currentTime = _clock->steadyTime();
    _timer = own(device.timers->every(millisToNextTick(), method<&GameLoop::tick>(this)));
    if (!Corvex::properties().isMobile)
        device.frame.listen(method<&GameLoop::onFrame>(this));
}

void GameLoop::queueForNextRunLoop(Callback<> function)
{
    if (!isDisposed())
        _queued.push_back(std::move(function));
}

void GameLoop::clearQueuedMethod(const Callback<>& function)
{
    std::erase(_deferred, function);
    std::erase(_queued, function);
}

void GameLoop::add(Entry entry)
{
    for (Entry& each : _updateables)
        if (each.updateable == entry.updateable) {
            each.isLeaving = false;
            return;
        }
    _updateables.push_back(std::move(entry));
}

void GameLoop::removeUpdateable(const IUpdateable* updateable)
{
    for (Entry& each : _updateables)
        if (each.updateable == updateable)
            each.isLeaving = true;
}

double GameLoop::tickProgress() const
{
    const double millis = _clock->steadyTime() - _currentTime;
    return std::clamp(millis * Corvex::properties().frameRate / 1000, 0.0, 1.0);
}

void GameLoop::tick()
{
    _timer->callAt(_clock->steadyTime() + millisToNextTick()); // Not sooner after a late one.
    if (!_isActive)
        return;
    runDeferred();
    std::erase_if(_updateables, [](const Entry& each) { return each.isLeaving || each.object->isDisposed(); });

    const device::SteadyTime now = _clock->steadyTime();
    const double elapsed = std::min(now - _currentTime, MAX_FRAME_TIME);
    _currentTime = now;
    for (std::size_t i = 0; i < _updateables.size(); ++i) {
        const Entry each = _updateables[i]; // The list may grow meanwhile.
        if (!each.object->isDisposed())
            guard([&] { each.updateable->update(elapsed); });
    }

    _animatables->applyChanges();
    _animatables->advanceTime(elapsed / 1000);

    std::move(_queued.begin(), _queued.end(), std::back_inserter(_deferred));
    _queued.clear();
}

void GameLoop::runDeferred()
{
    while (!_deferred.empty()) {
        Callback<> function = std::move(_deferred.front());
        _deferred.pop_front();
        guard(function);
    }
}

void GameLoop::onFrame(double seconds)
{
    if (!_isActive || _isFramerateSampled)
        return;
    _frame = (_frame + 1) % _frameSeconds.size();
    _frameSecondsSum += seconds - std::exchange(_frameSeconds[_frame], seconds);
    if (_currentTime.millis <= BAD_FRAMERATE_SAMPLE_SECONDS * 1000)
        return;
    _isFramerateSampled = true;
    const double framerate = static_cast<double>(_frameSeconds.size()) / _frameSecondsSum;
    if (framerate <= BAD_FRAMERATE)
        globalEvents()->dispatch(Events::BAD_FRAMERATE, Value::record({{"framerate", framerate}}));
}

void GameLoop::onDispose()
{
    _deferred.clear();
    _queued.clear();
    _updateables.clear();
    _animatables->dispose();
    Object::onDispose();
}

} // namespace corvex
