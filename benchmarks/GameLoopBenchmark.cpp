#include "corvex/core/GameLoop.h"

#include "device/Device.h"

#include <benchmark/benchmark.h>

using namespace corvex;

namespace {

struct TickingClock : device::Clock {
    device::SteadyTime steadyTime() const override { return now; }
    device::WallTime wallTime() const override { return {now.millis}; }
    int utcOffsetMinutes(device::WallTime) const override { return 0; }
    std::string timeZone() const override { return "UTC"; }
    device::SteadyTime now;
};

struct Machine : device::Device {
    Machine()
    {
        clock = tickingClock;
        timers = make<device::Timers>(clock);
    }
    Ref<TickingClock> tickingClock = make<TickingClock>();
};

struct Countdown : Object, IUpdateable {
    void update(double milliseconds) override { millisLeft -= milliseconds; }
    double millisLeft = 1e12;
};

/// A tick with 200 countdowns and nothing else to do.
void idle_tick(benchmark::State& state)
{
    Machine machine;
    Runtime runtime(&machine);
    for (int i = 0; i < 200; ++i)
        GameLoop::instance()->addUpdateable(make<Countdown>());
    for (auto _ : state) {
        machine.tickingClock->now = machine.tickingClock->now + 21;
        machine.timers->runDue();
    }
}
BENCHMARK(idle_tick);

} // namespace
