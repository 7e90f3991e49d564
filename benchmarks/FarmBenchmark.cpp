#include "tests/support/CpuTime.h"
#include "tests/support/FarmMap.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/UndrawnWindow.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <benchmark/benchmark.h>

using namespace zezuvuro;

namespace {

constexpr double frameMillis = 1000.0 / 60;

enum class Farm { fresh, crowded };

/// The farm with everything, and decorations on its free cells until the map has about 400 tiles.
Value fullFarm()
{
    std::string script = device::readFile(projectFile("tools/farms/everything.farm"));
    const char* const kinds[] = {"gnome", "flower_bed", "street_lamp", "bench", "apple_tree"};
    for (int i = 0; i < 180; ++i)
        script += concat({"\nplace ", kinds[i % 5], " ", -35 + i % 13 * 2, " ", 65 + i / 13});
    return farmAfter(script);
}

/// The farm, a while after it has appeared. All is handed to the GPU, but nothing is drawn.
struct ShownFarm {
    explicit ShownFarm(Farm farm) : record(farm == Farm::crowded ? fullFarm() : farmAfter(""))
    {
        game.device.window = make<UndrawnWindow>();
        game.drawsEveryFrame = true;
        startWithFarm(game, record);
        game.device.run(1000);
    }

    const Value record;
    RunningGame game;
};

/// Two minutes of frames, with a save at each check. A finger that scrolls draws the view to and fro over all the map.
void farmFrame(benchmark::State& state, Farm farm, bool isScrolled)
{
    ShownFarm shown(farm);
    device::TestDevice& device = shown.game.device;
    int frame = 0, saves = 0;
    SaveManager::instance()->listen(SaveManager::GAME_DATA_SAVED, unowned([&] { ++saves; }));
    const auto moveFinger = [&] {
        using Kind = device::PointerEvent::Kind;
        const int stroke = frame / 40, step = frame % 40;
        const Point way{stroke / 9 % 2 ? 30.0 : -30.0, stroke / 4 % 2 ? 25.0 : -25.0};
        const Point place = Point{400, 640} + way * (step - 5);
        if (step <= 10)
            device.window->sendPointer({step == 0 ? Kind::down
                    : step < 10                   ? Kind::move
                                                  : Kind::up,
                1, place.x, place.y});
    };
    double worstMillis = 0;
    for (auto _ : state) {
        flagForSave();
        const double start = CpuTime::ofThread();
        if (isScrolled)
            moveFinger();
        device.run(frameMillis);
        worstMillis = std::max(worstMillis, CpuTime::ofThread() - start);
        ++frame;
    }
    state.counters["worst_ms"] = worstMillis;
    state.counters["saves"] = saves;
    state.counters["tiles"] = homeScreen()->grid()->numChildren();
    state.counters["quads"] = static_cast<double>(shown.game.player->display->lastFrame().quads);
}
void twoMinutes(benchmark::internal::Benchmark* frames)
{
    frames->Iterations(120 * 60)->Unit(benchmark::kMillisecond);
}
BENCHMARK_CAPTURE(farmFrame, a, Farm::fresh, false)->Name("farm_frame/new")->Apply(twoMinutes);
BENCHMARK_CAPTURE(farmFrame, b, Farm::crowded, false)->Name("farm_frame/crowded")->Apply(twoMinutes);
BENCHMARK_CAPTURE(farmFrame, c, Farm::crowded, true)->Name("farm_frame/crowded_scrolled")->Apply(twoMinutes);

/// What the whole game, with the map on screen, does about one harvested bud: it goes into the stash and gives
/// experience.
void mapUpdate(benchmark::State& state)
{
    const ShownFarm shown(Farm::crowded);
    const auto stash = make<PlayerInfoUpdateEventData>(), experience = make<PlayerInfoUpdateEventData>();
    stash->stashChanged = true;
    experience->experienceChanged = true;
    for (auto _ : state) {
        announce(stash);
        announce(experience);
    }
}
BENCHMARK(mapUpdate)->Name("map_update")->Iterations(5000)->Unit(benchmark::kMillisecond);

/// How often the screen is painted on average, with the HUD. The worst of ten minutes in which the view wanders over
/// the map and the clouds pass.
void farmOverdraw(benchmark::State& state, Farm farm)
{
    ShownFarm shown(farm);
    const Ref<HomeScreenScrollingContainer> scroller = homeScreen()->scroller();
    const Ref<Stage> stage = shown.game.player->stage;
    double worst = 0;
    int moment = 0;
    for (auto _ : state) {
        scroller->centerOnPoint({400.0 + moment % 7 * 450, 1200.0 + moment % 5 * 400}, scroller->panel(), false);
        homeScreen()->update(250);
        worst = std::max(worst, averageOverdraw(shown.game.player->display->listQuads(*stage), *stage));
        ++moment;
    }
    state.counters["times"] = worst;
}
void tenMinutes(benchmark::internal::Benchmark* moments)
{
    moments->Iterations(600 * 4)->Unit(benchmark::kMillisecond);
}
BENCHMARK_CAPTURE(farmOverdraw, a, Farm::fresh)->Name("farm_overdraw/new")->Apply(tenMinutes);
BENCHMARK_CAPTURE(farmOverdraw, b, Farm::crowded)->Name("farm_overdraw/crowded")->Apply(tenMinutes);

} // namespace
