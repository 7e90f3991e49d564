#include "corvex/core/ObjectConstructor.h"
#include "corvex/data/condition/Condition.h"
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

/// The events of one harvested bud, without conditions and with 200 active ones.
void conditions_event(benchmark::State& state)
{
    SmallWorld world;
    constexpr const char* kinds[] = {
        "Harvest", "Experience", "EarnCurrency", "HasItem", "Reward", "Sell", "Tool", "Job"};
    std::vector<Ref<Condition>> conditions;
    for (int i = 0; i < state.range(0); ++i) {
        conditions.push_back(ObjectConstructor::instance()->createFromName<Condition>(
            concat({"com.zezuzudedodoruvazu.zezuvuro.data.condition.quest.", kinds[i % std::size(kinds)], "Condition"}),
            parseJson(R"([{"plantId": "any", "source": "any", "currencyType": "coins", "itemIds": ["mint"],
                "itemId": "any", "toolType": "PLANT_WATERED", "repeatable": true}])")));
        conditions.back()->activate();
    }
    const Value bud = Value::record({{"plantData", findDefinition<PlantData>("mint")}});
    for (auto _ : state) {
        world.player->addBudToStash("mint", 1);
        world.player->addExperience(2, PlayerInfo::SOURCE_PLANT_HARVEST);
        globalEvents()->dispatch("BUD_HARVESTED", bud);
        world.forget();
    }
}
BENCHMARK(conditions_event)->Arg(0)->Arg(200)->Unit(benchmark::kMicrosecond);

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
