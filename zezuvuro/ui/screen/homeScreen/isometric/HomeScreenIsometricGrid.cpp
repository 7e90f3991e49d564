#include "zezuvuro/ui/screen/homeScreen/isometric/HomeScreenIsometricGrid.h"

#include "base/Convert.h"
#include "corvex/core/GameLoop.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/CoroutineScheduler.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/data/static/MapSceneryData.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/Walker.h"

namespace zezuvuro {

namespace {

/// Scenery is no map item: its layout has its name, and most of it covers one cell.
struct HomeScreenIsometricDataRetriever : IIsometricDataRetriever {
    Ref<IsometricTileData> getStaticDataForTile(std::string_view key) const override
    {
        const auto item = MapItemData::getMapItemByKey(key);
        if (item && item->type != "decoration") {
            const std::string layout = item->layout(dispensaryLevel, storageLevel);
            if (layout == item->layout())
                return item;
            return make<IsometricTileData>(item->key(),
                Value::record(
                    {{"layout", layout}, {"rowWidth", item->rowWidth()}, {"columnWidth", item->columnWidth()}}));
        }
        const Value kind = kinds.isRecord() ? kinds[key] : Value();
        return make<IsometricTileData>(std::string(key),
            kind.isRecord() ? kind : Value::record({{"layout", key}, {"rowWidth", 1}, {"columnWidth", 1}}));
    }

    const Value kinds = MapSceneryData::get("kinds");
    int dispensaryLevel = 1;
    int storageLevel = 1;
};

using Placements = std::deque<Ref<IsometricTileInfo>>;

void add(Placements& placements, std::string_view key, int row, int column)
{
    auto placement = make<IsometricTileInfo>();
    placement->setup(key, row, column);
    placements.push_back(placement);
}

void addItemsOf(const LandSegmentData& land, Placements& placements)
{
    for (const LandSegmentData::Item& item : land.mapItems)
        add(placements, item.staticDataKey, item.row, item.column);
}

/// What stands on the farm: on land that is still locked it is what the land's definition says.
Placements placementsOf(const Ref<PlayerInfo>& farm)
{
    Placements placements;
    if (!farm)
        return placements;
    const Ref<HomeScreenIsometricGridInfo>& map = farm->homeIsometricGridInfo();
    for (const Ref<LandSegmentData>& locked : map->lockedLandSegments())
        addItemsOf(*locked, placements);
    const auto& tiles = map->tileList();
    placements.insert(placements.end(), tiles.begin(), tiles.end());
    return placements;
}

} // namespace

void HomeScreenIsometricGrid::build()
{
    Debugger::log(this, "HomeScreenIsometricGrid build start");
    removeChildren(0, -1, Then::dispose);
    const auto retriever = make<HomeScreenIsometricDataRetriever>();
    const Ref<PlayerInfo> farm = CoreEngine::currentFarmPlayerInfo();
    if (farm) {
        retriever->dispensaryLevel = farm->dispensary()->upgradeLevel();
        retriever->storageLevel = farm->storageLevel();
    }
    _staticDataDelegate = retriever;
    _tiles = make<IsometricGridInfo>();
    _waiting = placementsOf(farm);
    for (const char* list : {"scenery", "decorations"})
        for (const Value& thing : MapSceneryData::get(list).items())
            add(_waiting, toText(thing[0]), toInt(thing[1]), toInt(thing[2]));
    const int build = ++_build;
    CoroutineScheduler::defaultScheduler()->schedule(
        {this, [this, build] { return build != _build || buildNextTile(); }}, {this, [this, build] {
                                                                                   if (build == _build)
                                                                                       onTilesBuilt();
                                                                               }});
}

bool HomeScreenIsometricGrid::buildNextTile()
{
    if (_waiting.empty())
        return true;
    const Ref<IsometricTileInfo> placement = _waiting.front();
    _waiting.pop_front();
    if (const Ref<IsometricTile> tile = buildTile(placement)) {
        addChild(tile);
        _tiles->tileList().push_back(placement);
    }
    return false;
}

void HomeScreenIsometricGrid::onTilesBuilt()
{
    Debugger::log(this, "HomeScreenIsometricGrid build complete");
    for (const Value& walk : MapSceneryData::get("walks").items())
        addChild(make<Walker>(walk, tileWidth(), tileHeight()));
    GameLoop::instance()->queueForNextRunLoop({this, [this] {
                                                   if (!isDisposed())
                                                       onAddTilesComplete();
                                               }});
}

void HomeScreenIsometricGrid::onUpdateAfterChildren(double millis)
{
    IsometricGrid::onUpdateAfterChildren(millis);
    if (_waiting.empty())
        depthSortTiles(); // Somebody always walks.
}

void HomeScreenIsometricGrid::onDispose()
{
    ++_build;
    _waiting.clear();
    IsometricGrid::onDispose();
}

} // namespace zezuvuro
