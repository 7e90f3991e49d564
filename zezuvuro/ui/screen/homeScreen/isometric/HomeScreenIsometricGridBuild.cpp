// How the grid builds a farm.

#include "base/Convert.h"
#include "corvex/core/GameLoop.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/data/LayoutData.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/analytics/FirebaseTraces.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/CoroutineScheduler.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/data/static/MapSceneryData.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/HomeScreenIsometricGrid.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/land/UnlockLandSignTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/MapPlaces.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/StaticTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/Walker.h"

namespace zezuvuro {

namespace {

constexpr const char* trace = "grid_tile_trace";
constexpr int defaultGrowOpColumn = 38;

Ref<IsometricTileInfo> plainRecord(std::string_view key, int row, int column)
{
    const auto record = make<ZeIsometricTileInfo>();
    record->setup(key, row, column);
    return record;
}

/// Records for the land tiles. Buildings whose layout depends on the farm are left to its own records.
std::deque<Ref<IsometricTileInfo>> defaultRecords()
{
    std::deque<Ref<IsometricTileInfo>> records;
    for (const Ref<LandSegmentData>& segment : allDefinitions<LandSegmentData>())
        for (const LandSegmentData::Item& item : segment->mapItems)
            if (const std::string& key = item.staticDataKey;
                key != "dispensary" && key != "storage" && key != "jobBoard")
                records.push_back(plainRecord(key, item.row, item.column));
    return records;
}

bool belongsTo(const IsometricTileInfo& record, const LandSegmentData& segment)
{
    return std::ranges::any_of(segment.mapItems, [&](const LandSegmentData::Item& item) {
        return item.row == record.row() && item.column == record.column()
            && item.staticDataKey == record.staticDataKey();
    });
}

Ref<IsometricTileData> dataOf(const Ref<IsometricTileInfo>& record)
{
    const auto own = as<ZeIsometricTileInfo>(record);
    if (own && own->staticData())
        return as<IsometricTileData>(own->staticData());
    return MapItemData::getMapItemByKey(record->staticDataKey());
}

bool isFixedBuilding(const ZeIsometricTile& tile, const IsometricTileData& data)
{
    return dynamic_cast<const BuildingTile*>(&tile) && !data.movable();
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
    _isComplete = false;
    removeTiles();
    _farm = CoreEngine::currentFarmPlayerInfo();
    if (++_buildNumber == 1) {
        buildScenery();
        _waitingLandTiles = defaultRecords();
    }
    for (const Ref<ZeIsometricTile>& tile : _staticTiles)
        tryAdd(tile);
    schedule(&HomeScreenIsometricGrid::buildNextLandTile, &HomeScreenIsometricGrid::placeLandTiles);
}

bool HomeScreenIsometricGrid::showsCurrentFarm() const
{
    return _farm && _farm == CoreEngine::currentFarmPlayerInfo();
}

void HomeScreenIsometricGrid::removeTiles()
{
    for (const Ref<ZeIsometricTile>& tile : _staticTiles)
        tile->removeFromParent();
    for (const LandTile& land : _variableTiles)
        land.tile->removeFromParent();
    removeChildren(0, -1, Then::dispose);
    _unlockLandSignTiles.clear();
    _intersectingTiles.clear();
    _tiles = make<IsometricGridInfo>();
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
        if (const auto tile = as<ZeIsometricTile>(buildTile(record)))
            _staticTiles.push_back(tile);
    }
    for (const Value& walk : MapSceneryData::get("walks").items())
        _staticTiles.push_back(make<Walker>(walk, tileWidth(), tileHeight()));
    FirebaseTraces::instance()->increment(trace, "static_tiles", static_cast<int>(_staticTiles.size()));
}

/// Neither is called any more once another build has begun, or another farm has come on screen.
void HomeScreenIsometricGrid::schedule(bool (HomeScreenIsometricGrid::*step)(), void (HomeScreenIsometricGrid::*then)())
{
    const auto isOutdated = [this, build = _buildNumber] { return build != _buildNumber || !showsCurrentFarm(); };
    const auto takeStep = [this, step, isOutdated] { return isOutdated() || (this->*step)(); };
    const auto finish = [this, then, isOutdated] {
        if (!isOutdated())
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
    if (const auto tile = as<ZeIsometricTile>(buildTile(record))) {
        FirebaseTraces::instance()->increment(trace, "variable_tiles");
        _variableTiles.push_back({tile, record});
    }
    reportProgress(0, _waitingLandTiles.size(), _variableTiles.size() + _waitingLandTiles.size());
    return false;
}

void HomeScreenIsometricGrid::placeLandTiles()
{
    const std::vector<Ref<LandSegmentData>> lockedLand = map()->lockedLandSegments();
    Records records(map()->tileList().begin(), map()->tileList().end());
    for (const LandTile& land : _variableTiles) {
        setUp(*land.tile, land.defaultRecord); // Drops the record of the last farm, also if this one has none.
        const bool isLocked = std::ranges::any_of(
            lockedLand, [&](const Ref<LandSegmentData>& segment) { return belongsTo(*land.defaultRecord, *segment); });
        if (!isLocked) {
            const auto own = std::ranges::find(records, land.tile->key(), &IsometricTileInfo::staticDataKey);
            if (own == records.end())
                continue;
            setUp(*land.tile, *own);
            records.erase(own);
        }
        land.tile->setLandLocked(isLocked);
        if (land.tile->belongsOnMap())
            tryAdd(land.tile);
    }
    _waitingOwnedTiles = std::move(records);
    schedule(&HomeScreenIsometricGrid::buildNextOwnedTile, &HomeScreenIsometricGrid::onTilesBuilt);
}

bool HomeScreenIsometricGrid::buildNextOwnedTile()
{
    if (_waitingOwnedTiles.empty())
        return true;
    const Ref<IsometricTileInfo> record = _waitingOwnedTiles.front();
    _waitingOwnedTiles.pop_front();
    if (const auto tile = as<ZeIsometricTile>(buildTile(record)); tile && tryAdd(tile))
        FirebaseTraces::instance()->increment(trace, "owned_tiles");
    reportProgress(0.5, _waitingOwnedTiles.size(), map()->tileList().size());
    return false;
}

/// The land's tiles are the first half, and the farm's own the second.
void HomeScreenIsometricGrid::reportProgress(double before, std::size_t waiting, std::size_t all)
{
    const double part = 1 - static_cast<double>(waiting) / static_cast<double>(std::max<std::size_t>(all, 1));
    globalEvents()->dispatch(ADD_TILES_PROGRESS, Value::record({{"progress", before + part / 2}}));
}

void HomeScreenIsometricGrid::onTilesBuilt()
{
    FirebaseTraces::instance()->stop(trace);
    Debugger::log(this, "HomeScreenIsometricGrid build complete");
    readBounds();
    const auto complete = [this, build = _buildNumber] {
        if (build == _buildNumber && showsCurrentFarm())
            onAddTilesComplete();
    };
    GameLoop::instance()->queueForNextRunLoop({this, complete});
}

void HomeScreenIsometricGrid::readBounds()
{
    _bounds = rectanglesOf(map()->unlockedBounds());
    logFailure(this, [this] { validateBounds(); });
}

void HomeScreenIsometricGrid::onAddTilesComplete()
{
    buildLandSigns();
    _isComplete = true;
    IsometricGrid::onAddTilesComplete();
}

// Land

void HomeScreenIsometricGrid::buildLandSigns()
{
    for (const Ref<ZeIsometricTile>& sign : std::exchange(_unlockLandSignTiles, {}))
        sign->removeFromParent(Then::dispose);
    if (CoreEngine::isVisiting())
        return;
    const auto growOp = map()->getOrigMapItem("growOp");
    const int growOpColumn = growOp ? growOp->column : defaultGrowOpColumn;
    for (const Ref<LandSegmentData>& segment : map()->lockedLandSegments()) {
        if (!segment->unlockLandSignCoords)
            continue;
        const auto [row, column] = *segment->unlockLandSignCoords;
        const char* key = growOpColumn < column ? "unlockLandSign" : "unlockLandSignRight";
        if (const auto sign = as<UnlockLandSignTile>(buildTile(plainRecord(key, row, column)))) {
            sign->initialize(segment, _groundLayer);
            if (tryAdd(sign))
                _unlockLandSignTiles.push_back(sign);
        }
    }
}

void HomeScreenIsometricGrid::onLandUnlocked(const LandSegmentData& segment)
{
    if (!_isComplete)
        return build();
    readBounds();
    for (const auto& [tile, defaultRecord] : _variableTiles) {
        if (!tile->landLocked() || !belongsTo(*defaultRecord, segment))
            continue;
        tile->removeFromParent();
        tile->setLandLocked(false);
        if (const auto record = map()->getMapItem(tile->key(), defaultRecord->row(), defaultRecord->column())) {
            setUp(*tile, record);
            tryAdd(tile);
        }
    }
    for (const Ref<ZeIsometricTile>& tile : _unlockLandSignTiles)
        if (const auto sign = as<UnlockLandSignTile>(tile); sign->landSegmentData()->key() == segment.key())
            sign->giveWay();
    onAddTilesComplete();
}

// One tile

Ref<IsometricTile> HomeScreenIsometricGrid::buildTile(const Ref<IsometricTileInfo>& tileInfo)
{
    const Ref<IsometricTileData> data = dataOf(tileInfo);
    if (!data)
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
        if (!tile->isDisposed() && (!isFixedBuilding(*tile, *data) || map()->getOrigMapItem(data->key()))) {
            setUp(*tile, tileInfo);
            tile->setShowDebug(showDebug());
            if (tile->belongsOnMap())
                return tile;
        }
    } catch (const Error& error) {
        Debugger::logWarning(this, "The map is shown without \"", data->key(), "\": ", error.message());
    }
    if (built)
        built->dispose();
    return nullptr;
}

/// A tile reads its farm when it comes onto the map, and can fail at that.
bool HomeScreenIsometricGrid::tryAdd(const Ref<ZeIsometricTile>& tile)
{
    try {
        addChild(tile);
        return true;
    } catch (const Error& error) {
        Debugger::logWarning(this, "The map is shown without \"", tile->key(), "\": ", error.message());
        tile->removeFromParent(isCached(*tile) ? Then::keep : Then::dispose);
        return false;
    }
}

Ref<HomeScreenIsometricGridInfo> HomeScreenIsometricGrid::map() const
{
    return _farm->homeIsometricGridInfo();
}

void HomeScreenIsometricGrid::setUp(ZeIsometricTile& tile, const Ref<IsometricTileInfo>& record) const
{
    const Ref<IsometricTileData> data = dataOf(record);
    if (const auto place = isFixedBuilding(tile, *data) ? map()->getOrigMapItem(data->key()) : std::nullopt) {
        record->setRow(place->row);
        record->setColumn(place->column);
    }
    tile.setup(record, data, tileWidth(), tileHeight());
}

void HomeScreenIsometricGrid::onDispose()
{
    if (std::exchange(_farm, nullptr) && FirebaseTraces::instance()->isRunning(trace))
        FirebaseTraces::instance()->stop(trace);
    ++_buildNumber;
    _isComplete = false;
    _waitingLandTiles.clear();
    _waitingOwnedTiles.clear();
    _staticTiles.clear();
    _unlockLandSignTiles.clear();
    _tilesOnMap.clear();
    for (const LandTile& land : std::exchange(_variableTiles, {}))
        land.tile->dispose(); // Without a place on the farm, they have no parent that would do it.
    IsometricGrid::onDispose();
}

} // namespace zezuvuro
