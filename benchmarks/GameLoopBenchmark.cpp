#include "corvex/core/GameLoop.h"
#include "tests/support/TestDevice.h"

#include <benchmark/benchmark.h>

using namespace corvex;

namespace {

struct Countdown : Object, IUpdateable {
    void update(double milliseconds) override { millisLeft -= milliseconds; }
    double millisLeft = 1e12;
};

/// A tick with 200 countdowns and nothing else to do.
void idle_tick(benchmark::State& state)
{
    device::TestDevice device;
    Runtime runtime(&device);
    for (int i = 0; i < 200; ++i)
        GameLoop::instance()->addUpdateable(make<Countdown>());
    for (auto _ : state) {
        device.manualClock->advance(21);
        device.timers->runDue();
    }
}
BENCHMARK(idle_tick);

} // namespace
