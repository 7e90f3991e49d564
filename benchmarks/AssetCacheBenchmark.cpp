#include "base/Json.h"
#include "corvex/core/assets/cache/AssetCacheManager.h"
#include "corvex/core/assets/cache/updater/VersionBasedCacher.h"
#include "corvex/Corvex.h"
#include "tests/support/TestDevice.h"

#include <benchmark/benchmark.h>

using namespace corvex;

namespace {

/// The start of the game with 500 files on the device, none of which has changed.
void cache_check(benchmark::State& state)
{
    device::TestDevice device;
    Runtime runtime(&device);
    Corvex::properties().assetCacher = make<VersionBasedCacher>();

    std::vector<CacheItem> items;
    auto catalog = make<CacheCatalog>();
    for (int i = 0; i < 500; ++i) {
        const std::string path = concat({"assets/textures/mobile/buildings/building", i, ".png"});
        device.storage->write(path, "a picture");
        items.push_back({.path = path,
            .baseUrl = "https://assets.example.com/production/",
            .size = 100000,
            .version = concat({"0123456789abcdef0123456789", i}),
            .cachedPath = device.storage->address(path)});
        catalog->updateCacheItem(items.back());
    }
    device.cache->write(AssetCacheManager::CATALOG_FILENAME, toJson(catalog->serialize()));

    for (auto _ : state) {
        auto manager = make<AssetCacheManager>();
        if (manager->getNewCacheItemsSize(items) != 0 || manager->updateCacheItems(items) != 0)
            state.SkipWithError("Files are missing.");
    }
}
BENCHMARK(cache_check)->Unit(benchmark::kMillisecond);

} // namespace
