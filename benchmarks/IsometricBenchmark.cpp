#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/ui/isometric/IsometricGrid.h"
#include "tests/support/UiTest.h"

#include <benchmark/benchmark.h>

using namespace corvex;

namespace {

struct Grid : IsometricGrid {
    using IsometricGrid::depthSortTiles;
};

struct Kinds : IIsometricDataRetriever {
    Ref<IsometricTileData> getStaticDataForTile(std::string_view key) const override
    {
        return key == "garage" ? garage : tree;
    }
    static Ref<IsometricTileData> kind(int columns, int rows)
    {
        return make<IsometricTileData>(
            "", Value::record({{"layout", "tile"}, {"rowWidth", rows}, {"columnWidth", columns}}));
    }
    Ref<IsometricTileData> tree = kind(1, 1);
    Ref<IsometricTileData> garage = kind(4, 3);
};

/// A farm of 1,500 things: a garage at every sixteenth place, trees elsewhere.
struct Farm : TestUi {
    Farm()
    {
        addTexture("picture", 100, 150);
        AssetManager::instance()->getAssetReference("picture"); // Stays loaded.
        ObjectConstructor::instance()->add<Grid, IsometricGrid>("test::Grid");
        addLayouts(R"({"tile": {"layout": {"classType": "com.zezuzudedodoruvazu.corvex.ui.isometric.IsometricTile",
            "id": "tile", "items": [{"classType": "com.zezuzudedodoruvazu.corvex.ui.SpriteBase", "id": "picture",
            "asset": "picture", "x": -18, "y": -120}]}}})");
        grid = as<Grid>(build(R"({"classType": "test.Grid", "id": "grid", "tileWidth": 100, "tileHeight": 50,
            "allowTileOverlap": false})"));
        auto screen = make<ScreenBase>();
        screen->addChild(grid);
        screens->pushScreen(ScreenManager::SCREEN_LAYER_GAME, screen);
        for (int i = 0; i < 1500; ++i) {
            auto info = make<IsometricTileInfo>();
            const bool isGarage = i / 40 % 4 == 0 && i % 4 == 0;
            info->setup(isGarage ? "garage" : "tree", i / 40, i % 40);
            map->tileList().push_back(info);
        }
    }
    Ref<IsometricGridInfo> map = make<IsometricGridInfo>();
    Ref<Grid> grid;
};

void map_sort(benchmark::State& state)
{
    Farm farm;
    farm.grid->setup(farm.map, make<Kinds>());
    while (farm.grid->numChildren() < 1500)
        farm.tick();
    farm.tick();
    const Ref<IsometricTile> walker = farm.grid->getTile(20, 20);
    for (auto _ : state) {
        walker->tileInfo()->setColumn((walker->tileInfo()->column() + 1) % 40);
        walker->updatePosition();
        farm.grid->depthSortTiles();
    }
}
BENCHMARK(map_sort)->Unit(benchmark::kMicrosecond);

/// The longest of the ticks that build the whole map, with all else that a tick does.
void map_build_tick(benchmark::State& state)
{
    using Clock = std::chrono::steady_clock;
    for (auto _ : state) {
        Farm farm;
        std::chrono::duration<double> longest{};
        const auto measure = [&](auto&& work) {
            const auto start = Clock::now();
            work();
            longest = std::max<std::chrono::duration<double>>(longest, Clock::now() - start);
        };
        measure([&] { farm.grid->setup(farm.map, make<Kinds>()); });
        while (farm.grid->numChildren() < 1500)
            measure([&] { farm.tick(); });
        state.SetIterationTime(longest.count());
    }
}
BENCHMARK(map_build_tick)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

} // namespace
