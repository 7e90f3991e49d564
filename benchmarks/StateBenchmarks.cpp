#include "tests/support/SmallWorld.h"

#include <benchmark/benchmark.h>

using namespace zezuvuro;

namespace {

/// One tick of a farm where everything waits for something.
void timers_tick(benchmark::State& state)
{
    SmallWorld world;
    std::vector<Ref<Countdown>> countdowns;
    for (int i = 0; i < 2000; ++i)
        countdowns.push_back(make<Countdown>()->setCountdownInSeconds(1e6 + i));
    world.tick();
    for (auto _ : state)
        world.tick();
    for (const Ref<Countdown>& countdown : countdowns)
        countdown->dispose();
}
BENCHMARK(timers_tick)->Unit(benchmark::kMicrosecond);

} // namespace
