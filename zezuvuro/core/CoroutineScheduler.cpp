#include "zezuvuro/core/CoroutineScheduler.h"

#include "corvex/core/GameLoop.h"
#include "corvex/Corvex.h"
#include "device/Device.h"

namespace zezuvuro {

namespace {

constexpr double minMillisForTasks = 50;
constexpr int maxSkippedTicks = 4;

} // namespace

void CoroutineScheduler::onConstruct()
{
    _lastTick = Runtime::current().device().clock->steadyTime();
    GameLoop::instance()->addUpdateable(this);
}

void CoroutineScheduler::schedule(Step step, Callback<> onFinished)
{
    _tasks.push_back({std::move(step), std::move(onFinished)});
}

double CoroutineScheduler::millisSinceLastTick() const
{
    return Runtime::current().device().clock->steadyTime() - _lastTick;
}

void CoroutineScheduler::update(double)
{
    const double frameMillis = 1000.0 / Corvex::properties().frameRate;
    const double limit = frameMillis + std::max(2 * frameMillis, minMillisForTasks);
    const device::SteadyTime now = Runtime::current().device().clock->steadyTime();
    // A slow device gets its frames first, but not for ever. Its turn is as long as any other: with a single step, a
    // farm of a hundred tiles would take minutes.
    const bool isLate = millisSinceLastTick() > limit;
    const bool isSkipped = isLate && _skippedTicks < maxSkippedTicks;
    _skippedTicks = isSkipped ? _skippedTicks + 1 : 0;
    const double millisLeft = isLate ? minMillisForTasks : limit - millisSinceLastTick();
    while (!isSkipped && !_tasks.empty()) {
        const Task task = std::move(_tasks.front());
        _tasks.pop_front();
        if (!task.step()) {
            _tasks.push_back(task);
        } else if (task.onFinished) {
            task.onFinished();
        }
        if (Runtime::current().device().clock->steadyTime() - now >= millisLeft)
            break;
    }
    _lastTick = now;
}

} // namespace zezuvuro
