#include "zezuvuro/ui/screen/homeScreen/isometric/HomeScreenIsometricGrid.h"

#include "base/Convert.h"
#include "corvex/core/GameLoop.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/data/LayoutData.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/analytics/FirebaseTraces.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/CoroutineScheduler.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/data/static/MapSceneryData.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/character/CharacterTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/StaticTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/Walker.h"

namespace zezuvuro {

namespace {

constexpr const char* trace = "grid_tile_trace";

struct HomeScreenIsometricDataRetriever : IIsometricDataRetriever {
    Ref<IsometricTileData> getStaticDataForTile(std::string_view key) const override
    {
        return MapItemData::getMapItemByKey(key);
    }
};

/// Records for the land tiles. Buildings whose layout depends on the farm are left to its own records.
std::deque<Ref<IsometricTileInfo>> defaultRecords()
{
    std::deque<Ref<IsometricTileInfo>> records;
    for (const Ref<LandSegmentData>& segment : allDefinitions<LandSegmentData>())
        for (const LandSegmentData::Item& item : segment->mapItems) {
            const std::string& key = item.staticDataKey;
            if (key == "dispensary" || key == "storage" || key == "jobBoard")
                continue;
            records.push_back(make<ZeIsometricTileInfo>()); // Nothing happens to it, so it needs no state.
            records.back()->setup(key, item.row, item.column);
        }
    return records;
}

bool isOnLockedLand(const IsometricTileInfo& record, const std::vector<Ref<LandSegmentData>>& lockedLand)
{
    return std::ranges::any_of(lockedLand, [&](const Ref<LandSegmentData>& segment) {
        return std::ranges::any_of(segment->mapItems, [&](const LandSegmentData::Item& item) {
            return item.row == record.row() && item.column == record.column()
                && item.staticDataKey == record.staticDataKey();
        });
    });
}

bool isFixedBuilding(const Ref<IsometricTileData>& data)
{
    const auto item = as<MapItemData>(data);
    return item && item->type == "building" && !item->movable();
}

} // namespace

// The build, step by step

void HomeScreenIsometricGrid::build()
{
    if (!CoreEngine::currentFarmPlayerInfo())
        return;
    Debugger::log(this, "HomeScreenIsometricGrid build start");
    if (!FirebaseTraces::instance()->isRunning(trace))
        FirebaseTraces::instance()->add(trace);
    removeTiles();
    _farm = CoreEngine::currentFarmPlayerInfo();
    if (++_build == 1) {
        buildScenery();
        _waitingLandTiles = defaultRecords();
    }
    for (const Ref<IsometricTile>& tile : _staticTiles)
        addChild(tile);
    schedule(&HomeScreenIsometricGrid::buildNextLandTile, &HomeScreenIsometricGrid::placeLandTiles);
}

void HomeScreenIsometricGrid::removeTiles()
{
    for (const Ref<IsometricTile>& tile : _staticTiles)
        tile->removeFromParent();
    for (const LandTile& land : _variableTiles)
        land.tile->removeFromParent();
    removeChildren(0, -1, Then::dispose);
}

void HomeScreenIsometricGrid::buildScenery()
{
    for (const Value& piece : MapSceneryData::get("scenery").items()) {
        const std::string layout = toText(piece[0]);
        if (!StaticDataManager::instance()->hasStaticData<LayoutData>(layout)) {
            Debugger::logWarning(this, "The map is shown without \"", layout, "\": there is no such layout.");
            continue;
        }
        const auto record = make<ZeIsometricTileInfo>();
        record->setStaticData(StaticTile::dataOf(layout));
        record->setup(layout, toInt(piece[1]), toInt(piece[2]));
        if (const Ref<IsometricTile> tile = buildTile(record))
            _staticTiles.push_back(tile);
    }
    for (const Value& walk : MapSceneryData::get("walks").items())
        _staticTiles.push_back(make<Walker>(walk, tileWidth(), tileHeight()));
    FirebaseTraces::instance()->increment(trace, "static_tiles", static_cast<int>(_staticTiles.size()));
}

/// Neither is called any more once another build has begun.
void HomeScreenIsometricGrid::schedule(bool (HomeScreenIsometricGrid::*step)(), void (HomeScreenIsometricGrid::*then)())
{
    const auto takeStep = [this, step, build = _build] { return build != _build || (this->*step)(); };
    const auto finish = [this, then, build = _build] {
        if (build == _build)
            (this->*then)();
    };
    CoroutineScheduler::defaultScheduler()->schedule({this, takeStep}, {this, finish});
}

bool HomeScreenIsometricGrid::buildNextLandTile()
{
    if (_waitingLandTiles.empty())
        return true;
    const Ref<IsometricTileInfo> record = _waitingLandTiles.front();
    _waitingLandTiles.pop_front();
    if (const Ref<IsometricTile> tile = buildTile(record)) {
        FirebaseTraces::instance()->increment(trace, "variable_tiles");
        _variableTiles.push_back({tile, record});
    }
    return false;
}

void HomeScreenIsometricGrid::placeLandTiles()
{
    const std::vector<Ref<LandSegmentData>> lockedLand = map()->lockedLandSegments();
    Records records(map()->tileList().begin(), map()->tileList().end());
    for (const auto& [tile, defaultRecord] : _variableTiles) {
        setUp(*tile, defaultRecord); // It lets go of the last farm, whether this one has it or not.
        if (!isOnLockedLand(*defaultRecord, lockedLand)) {
            const auto own =
                std::ranges::find(records, defaultRecord->staticDataKey(), &IsometricTileInfo::staticDataKey);
            if (own == records.end())
                continue;
            setUp(*tile, *own);
            records.erase(own);
        }
        addChild(tile);
    }
    _tiles = make<IsometricGridInfo>();
    _waitingOwnedTiles = std::move(records);
    schedule(&HomeScreenIsometricGrid::buildNextOwnedTile, &HomeScreenIsometricGrid::onTilesBuilt);
}

bool HomeScreenIsometricGrid::buildNextOwnedTile()
{
    if (_waitingOwnedTiles.empty())
        return true;
    const Ref<IsometricTileInfo> record = _waitingOwnedTiles.front();
    _waitingOwnedTiles.pop_front();
    if (const Ref<IsometricTile> tile = buildTile(record)) {
        FirebaseTraces::instance()->increment(trace, "owned_tiles");
        addChild(tile);
        _tiles->tileList().push_back(record);
    }
    return false;
}

void HomeScreenIsometricGrid::onTilesBuilt()
{
    FirebaseTraces::instance()->stop(trace);
    Debugger::log(this, "HomeScreenIsometricGrid build complete");
    _staticDataDelegate = make<HomeScreenIsometricDataRetriever>();
    _bounds.clear();
    for (const LandSegmentData::Area& area : map()->unlockedBounds())
        _bounds.push_back({double(area.row), double(area.column), double(area.rows), double(area.columns)});
    validateBounds();
    const auto complete = [this, build = _build] {
        if (build == _build)
            onAddTilesComplete();
    };
    GameLoop::instance()->queueForNextRunLoop({this, complete});
}

void HomeScreenIsometricGrid::onAddTilesComplete()
{
    updateLockedTiles();
    IsometricGrid::onAddTilesComplete();
}

void HomeScreenIsometricGrid::updateLockedTiles()
{
    for (const auto& [tile, defaultRecord] : _variableTiles) {
        const bool isLocked = tile->tileInfo() == defaultRecord;
        tile->setTouchable(!isLocked);
        if (const auto own = as<ZeIsometricTile>(tile))
            own->setLandLocked(isLocked);
    }
}

// One tile

Ref<IsometricTile> HomeScreenIsometricGrid::buildTile(const Ref<IsometricTileInfo>& tileInfo)
{
    const Ref<IsometricTileData> data = dataOf(tileInfo);
    if (!data || (isFixedBuilding(data) && !map()->getOrigMapItem(data->key())))
        return nullptr;
    const auto item = as<MapItemData>(data);
    const std::string layout =
        item ? item->layout(_farm->dispensary()->upgradeLevel(), _farm->storageLevel()) : data->layout();
    if (layout.empty())
        return nullptr;

    Ref<DisplayObject> built;
    try {
        built = LayoutManager::instance()->createLayout(layout);
        const auto tile = as<ZeIsometricTile>(built);
        if (!tile)
            throw Error("The layout \"", layout, "\" is no ZeIsometricTile.");
        setUp(*tile, tileInfo);
        tile->setShowDebug(showDebug());
        if (const auto character = as<CharacterTile>(tile); !character || character->hasValidWorkerData())
            return tile;
    } catch (const Error& error) {
        Debugger::logWarning(this, "The map is shown without \"", data->key(), "\": ", error.message());
    }
    if (built)
        built->dispose();
    return nullptr;
}

Ref<HomeScreenIsometricGridInfo> HomeScreenIsometricGrid::map() const
{
    return _farm->homeIsometricGridInfo();
}

Ref<IsometricTileData> HomeScreenIsometricGrid::dataOf(const Ref<IsometricTileInfo>& record) const
{
    const auto own = as<ZeIsometricTileInfo>(record);
    if (own && own->staticData())
        return as<IsometricTileData>(own->staticData());
    return MapItemData::getMapItemByKey(record->staticDataKey());
}

void HomeScreenIsometricGrid::setUp(IsometricTile& tile, const Ref<IsometricTileInfo>& record) const
{
    const Ref<IsometricTileData> data = dataOf(record);
    if (const auto place = isFixedBuilding(data) ? map()->getOrigMapItem(data->key()) : std::nullopt) {
        record->setRow(place->row);
        record->setColumn(place->column);
    }
    tile.setup(record, data, tileWidth(), tileHeight());
}

void HomeScreenIsometricGrid::onUpdateAfterChildren(double millis)
{
    IsometricGrid::onUpdateAfterChildren(millis);
    depthSortTiles(); // Somebody always walks.
}

void HomeScreenIsometricGrid::onDispose()
{
    if (std::exchange(_farm, nullptr) && FirebaseTraces::instance()->isRunning(trace))
        FirebaseTraces::instance()->stop(trace);
    ++_build;
    _waitingLandTiles.clear();
    _waitingOwnedTiles.clear();
    _staticTiles.clear();
    for (const LandTile& land : std::exchange(_variableTiles, {}))
        land.tile->dispose(); // Those that the farm does not have are no children.
    IsometricGrid::onDispose();
}

} // namespace zezuvuro
