#include "tests/support/ScreenWorld.h"
#include "zezuvuro/ui/hud/FloatingRewardManager.h"
#include "zezuvuro/ui/hud/Hud.h"

#include "corvex/core/ScreenManager.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"

#include <benchmark/benchmark.h>

using namespace zezuvuro;

namespace {

constexpr double millisPerTick = 1000.0 / 48;

/// One tick of the HUD on the home map. The goal is 30 µs.
void hud_idle(benchmark::State& state)
{
    ScreenWorld world("level 20");
    world.pass(2);
    const Ref<Hud> hud = Hud::current();
    for (auto _ : state)
        hud->update(millisPerTick);
}
BENCHMARK(hud_idle)->Unit(benchmark::kMicrosecond);

/// One tick with 100 rewards in the air, their starts and landings included. The goal is 300 µs.
void rewards_flying(benchmark::State& state)
{
    ScreenWorld world("level 20");
    const Ref<Hud> hud = Hud::current();
    const Ref<ScreenBase> effects = ScreenManager::instance()->getCurrentScreen(SCREEN_LAYER_EFFECTS);
    const RewardFlight flights[] = {{.from = {}, .type = "currency", .item = "coins"},
        {.from = {}, .type = "experience"}, {.from = {}, .type = "stash", .item = "giggle_mint"}};
    int started = 0;
    for (auto _ : state) {
        for (; hud->floatingRewardManager()->numRewardsInUse() < 100; ++started) {
            RewardFlight flight = flights[started % 3];
            flight.from = {started % 800 * 1.0, 900};
            flight.amount = 1 + started % 2;
            flyReward(flight);
        }
        hud->update(millisPerTick);
        effects->update(millisPerTick);
    }
}
BENCHMARK(rewards_flying)->Unit(benchmark::kMicrosecond);

} // namespace
