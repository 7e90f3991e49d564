#include "tests/support/FarmScript.h"
#include "tests/support/GameContent.h"

#include <benchmark/benchmark.h>
#include <fstream>
#include <sstream>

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

/// A player of level 40 with everything, on the game's real content.
struct RichFarm {
    RichFarm()
    {
        world.load(GameContent::read().newPlayer.copy());
        std::stringstream script;
        script << std::ifstream("tools/farms/everything.farm").rdbuf();
        FarmScript::run(world, script.str());
        record = toJson(world.player->serialize());
    }

    SmallWorld world{GameContent::read().settings};
    std::string record;
};

/// From the text of the reply to the player that can be played.
void player_load(benchmark::State& state)
{
    RichFarm farm;
    for (auto _ : state)
        farm.world.load(parseJson(farm.record));
    state.counters["KB"] = static_cast<double>(farm.record.size()) / 1024;
}
BENCHMARK(player_load)->Unit(benchmark::kMillisecond);

/// From the player to the text that a save sends.
void player_write(benchmark::State& state)
{
    RichFarm farm;
    for (auto _ : state)
        benchmark::DoNotOptimize(toJson(farm.world.player->serialize()));
}
BENCHMARK(player_write)->Unit(benchmark::kMillisecond);

/// The first tick after a month in which everything has ended.
void month_of_absence(benchmark::State& state)
{
    RichFarm farm;
    for (auto _ : state) {
        state.PauseTiming();
        farm.world.load(parseJson(farm.record));
        state.ResumeTiming();
        farm.world.pass(30 * 86400);
    }
}
BENCHMARK(month_of_absence)->Unit(benchmark::kMillisecond)->Iterations(50);

} // namespace
