#include "tests/support/farmer/Farmer.h"
#include "tests/support/FrameLog.h"
#include "tests/support/RoomWorld.h"
#include "zezuvuro/ui/dialog/GenericDialog.h"

#include <benchmark/benchmark.h>

using namespace zezuvuro;

namespace {

void playFirstLevels(const Ref<FrameLog>& log)
{
    constexpr int lastLevel = 10;
    RoomWorld world(ScreenWorld::Options{.hasTutorials = true, .window = log});
    Farmer(world).playUntil([&] { return world.player()->level() >= lastLevel; });
}

/// Looks at all the land and all the pots of a farm of the last level.
void playLastFarm(const Ref<FrameLog>& log)
{
    RoomWorld world(ScreenWorld::Options{.playedFarm = "level20", .window = log});
    for (int stroke = 0; stroke < 40; ++stroke) {
        const double x = stroke / 10 % 2 ? 300 : -300, y = stroke / 5 % 2 ? 250 : -250;
        world.drag({400 - x / 2, 640 - y / 2}, {400 + x / 2, 640 + y / 2});
    }
    world.skip(86400);
    world.pass(ScreenWorld::settleSeconds);
    while (world.shown<GenericDialog>()) // What was finished meanwhile.
        world.pressBack();
    world.enter();
    for (int panel = 1; panel < 6; ++panel)
        world.goTo(panel);
}

/// What a frame costs the game while somebody plays. The goals are 4 ms for 99 % of them, and 34 ms for each but those
/// that open a screen for the first time.
void playFrames(benchmark::State& state, void (*play)(const Ref<FrameLog>&))
{
    const auto log = make<FrameLog>();
    for (auto _ : state)
        play(log);
    state.counters["p99_ms"] = log->percentile(0.99);
    state.counters["worst_ms"] = log->percentile(1);
}
BENCHMARK_CAPTURE(playFrames, a, playFirstLevels)
    ->Name("play_frames/first_levels")
    ->Iterations(1)
    ->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(playFrames, b, playLastFarm)->Name("play_frames/last_farm")->Iterations(1)->Unit(benchmark::kSecond);

} // namespace
