#pragma once

#include "base/Callback.h"
#include "corvex/core/IUpdateable.h"
#include "corvex/core/Runtime.h"
#include "device/Clock.h"

#include <deque>

namespace zezuvuro {

using namespace corvex;

/// Long work in small steps, so that the game stays on screen meanwhile:
///
///     CoroutineScheduler::defaultScheduler()->schedule(method<&Map::buildNextTile>(this),
///     method<&Map::onBuilt>(this));
///
/// In each tick of the loop it takes one step of every task in turn, again and again, until the tick's time is up.
class CoroutineScheduler : public Object, public IUpdateable {
public:
    static constexpr Life life = Life::process;
    /// The shared scheduler.
    static Ref<CoroutineScheduler> defaultScheduler() { return Runtime::current().service<CoroutineScheduler>(); }

    /// Returns true when the task is done. A step that throws ends its task without onFinished.
    using Step = Callback<bool()>;
    void schedule(Step step, Callback<> onFinished = {});
    /// Forgets all tasks.
    void clear() { _tasks.clear(); }
    bool isIdle() const { return _tasks.empty(); }

    void update(double millis) override;

protected:
    void onConstruct() override;

private:
    struct Task {
        Step step;
        Callback<> onFinished;
    };

    double millisSinceLastTick() const;

    std::deque<Task> _tasks;
    device::SteadyTime _lastTick;
    int _skippedTicks = 0;
};

} // namespace zezuvuro
