#include "tests/support/RoomWorld.h"

#include "corvex/core/ScreenManager.h"

#include <benchmark/benchmark.h>

using namespace zezuvuro;

namespace {

constexpr double millisPerTick = 1000.0 / 48;

std::string fifteenRipePlants()
{
    std::string farm = "level 20\ngenerator\ngenerator\ngenerator\ngenerator\ngenerator\n";
    for (int plot = 0; plot < 15; ++plot)
        farm += concat({plot > 0 ? "plot\n" : "", "plant bragflower ", plot, "\n"});
    return farm + "wait 1d";
}

/// One tick of all screens in a room of 15 ripe plants: standing (0), and while the shears pick a bud in every tick
/// (1). The goals are 400 µs and 1000 µs.
void room_frame(benchmark::State& state)
{
    RoomWorld world(fifteenRipePlants());
    const Ref<PlotInfo> plot = world.player()->getPlotInfo(FloorIndex(0), 0);
    plot->setCurrentYield(1'000'000);
    world.enter();
    world.pass(3);
    if (state.range(0) == 1) {
        world.passSummary();
        world.grabTool();
        world.hand().moveTo(world.panel()->localToGlobal({400, 680}));
    }
    for (auto _ : state) {
        ScreenManager::instance()->update(millisPerTick);
        if (!world.player()->hasRoomInStash())
            world.player()->clearStash();
    }
    state.counters["buds"] = plot->harvestedAmount();
}
BENCHMARK(room_frame)->Arg(0)->Arg(1)->Iterations(300)->Unit(benchmark::kMicrosecond);

} // namespace
