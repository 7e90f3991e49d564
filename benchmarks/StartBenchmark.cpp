#include "tests/support/GameProgram.h"

#include <benchmark/benchmark.h>

using namespace zezuvuro;

namespace {

/// The real program, from the start of its process to the farm, with its backend's start and all drawing. The logo and
/// the intro are left out. "MB" is what it takes when the loading screen has gone.
void start(benchmark::State& state, bool hasFiles)
{
    GameProgram game;
    game.start("--check");
    for (auto _ : state) {
        state.PauseTiming();
        game.waitForEnd();
        if (!hasFiles)
            game.forgetDownloads();
        state.ResumeTiming();

        game.start("--check");
        if (!game.readLine().starts_with("The farm is there"))
            return state.SkipWithError(game.output.c_str());
    }
    double megabytes = 0;
    if (std::sscanf(game.readLine().c_str(), "The game takes %lf", &megabytes) == 1)
        state.counters["MB"] = megabytes;
}
void tenTimes(benchmark::internal::Benchmark* starts)
{
    starts->Iterations(10)->Unit(benchmark::kMillisecond)->UseRealTime();
}
BENCHMARK_CAPTURE(start, cached, true)->Name("start_cached")->Apply(tenTimes);
BENCHMARK_CAPTURE(start, first, false)->Name("start_first")->Apply(tenTimes);

} // namespace
