#include "tests/support/RunningGame.h"
#include "zezuvuro/core/CoreEngine.h"

#include <benchmark/benchmark.h>

using namespace zezuvuro;

namespace {

/// From the start of the game to the farm that can be played, without the logo and without drawing.
void start(benchmark::State& state, bool hasFiles)
{
    RunningGame game;
    const auto startOnce = [&] {
        game.start();
        game.waitUntil([] { return !CoreEngine::startupInProgress(); });
    };
    if (hasFiles)
        startOnce();
    for (auto _ : state) {
        startOnce();
        state.PauseTiming();
        game.stop();
        if (!hasFiles) {
            game.device.storage->remove("downloads");
            game.device.cache->remove("cachecat.dat");
        }
        state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(start, cached, true)->Name("start_cached")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(start, first, false)->Name("start_first")->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
