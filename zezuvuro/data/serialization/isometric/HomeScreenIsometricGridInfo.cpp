#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/rewards/Currency.h"
#include "zezuvuro/data/serialization/contraption/ContraptionWorkerSource.h"
#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/ContraptionData.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/data/static/QuestData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

/// True for things of which a map has at most one.
bool isSingle(std::string_view staticDataKey)
{
    static constexpr std::string_view keys[] = {"busStop", "dispensary", "garage", "growOp", "jobBoard", "workshop"};
    return ContraptionData::isBuilding(staticDataKey) || std::ranges::count(keys, staticDataKey) > 0;
}

/// Old records may have a building before its land is unlocked.
bool isBuilding(std::string_view staticDataKey)
{
    const Ref<MapItemData> data = MapItemData::getMapItemByKey(staticDataKey);
    return data && data->type == "building";
}

/// An obstacle needs its removal, and an inhabitant a job.
bool isDefined(std::string_view staticDataKey)
{
    const Ref<MapItemData> item = MapItemData::getMapItemByKey(staticDataKey);
    if (!item)
        return false;
    if (item->type == "worker") {
        const auto isTheirs = [&](const QuestData& quest) { return quest.character == staticDataKey; };
        return WorkerData::getWorkerById(staticDataKey) && !allDefinitions<QuestData>(isTheirs).empty();
    }
    return item->type != "obstacle" || ObstacleData::getObstacleDataById(staticDataKey);
}

void pay(InputResourceData price, const std::string& landName)
{
    price.source = "landUnlock";
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (findCurrency(price.item))
        player->removeCurrency(price.item, price.quantity,
            {.source = price.source, .subSource = landName, .itemName = landName, .itemAmount = 1});
    else
        player->removeInputResource(price);
}

using State = QueuedMapItemEventData::State;

/// Whether the worker still is where they were in this state, and another slacker fits on the farm.
State checkSlacker(const Ref<WorkerInfo>& worker, std::string_view state)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (player->getWorkerInfo(worker->id()) != worker || worker->state() != state)
        return State::isGone;
    return player->slackerCapacityReached() ? State::noRoom : State::ready;
}

} // namespace

// Land

std::vector<LandSegmentData::Area> HomeScreenIsometricGridInfo::unlockedBounds() const
{
    std::vector<LandSegmentData::Area> bounds;
    for (const Ref<LandSegmentData>& segment : unlockedLandSegments())
        bounds.insert(bounds.end(), segment->coordinates.begin(), segment->coordinates.end());
    return bounds;
}

std::vector<Ref<LandSegmentData>> HomeScreenIsometricGridInfo::lockedLandSegments() const
{
    return allDefinitions<LandSegmentData>(
        [&](const LandSegmentData& segment) { return !std::ranges::count(_unlockedLand, segment.key()); });
}

std::vector<Ref<LandSegmentData>> HomeScreenIsometricGridInfo::unlockedLandSegments() const
{
    return allDefinitions<LandSegmentData>(
        [&](const LandSegmentData& segment) { return std::ranges::count(_unlockedLand, segment.key()) > 0; });
}

bool HomeScreenIsometricGridInfo::canUnlockLand(const LandSegmentData& segment, bool checkCurrency) const
{
    auto isUnlocked = [&](const std::string& key) { return std::ranges::count(_unlockedLand, key) > 0; };
    return !isUnlocked(segment.key()) && isForSale(segment) && CoreEngine::playerInfo()->level() >= segment.unlockLevel
        && std::ranges::all_of(segment.unlockLandSegments, isUnlocked)
        && (!checkCurrency || CoreEngine::playerInfo()->hasInputResources(segment.prices()));
}

bool HomeScreenIsometricGridInfo::isForSale(const LandSegmentData& segment)
{
    return std::ranges::all_of(segment.mapItems, isDefined, &LandSegmentData::Item::staticDataKey);
}

void HomeScreenIsometricGridInfo::unlockLand(const Ref<LandSegmentData>& segment)
{
    if (std::ranges::count(_unlockedLand, segment->key()))
        return;
    const SaveManager::Operation operation;
    CoreEngine::logFirstActionAfterTutorial(concat({"UnlockLand_", segment->name}));
    for (const InputResourceData& price : segment->prices())
        pay(price, segment->name);
    for (const LandSegmentData::Item& item : segment->mapItems)
        if (!isBuilding(item.staticDataKey) || getTileCountByKey(item.staticDataKey) == 0)
            addMapItem(item.staticDataKey, item.row, item.column);
    _unlockedLand.push_back(segment->key());
    flagForSave();
    sendAnalytic(make<QuentaActionEvent>("landUnlock"));
    auto update = make<PlayerInfoUpdateEventData>();
    update->landUnlocked = true;
    update->landUnlockedSegment = segment;
    announce(update);
    if (Ref<PlayerInfo> player = CoreEngine::playerInfo(); !player->busStopAvailableForUser())
        player->updateBusStopWorkerStatus();
}

void HomeScreenIsometricGridInfo::addMissingBuildings()
{
    for (const Ref<LandSegmentData>& segment : unlockedLandSegments())
        for (const LandSegmentData::Item& item : segment->mapItems)
            if (isBuilding(item.staticDataKey) && getTileCountByKey(item.staticDataKey) == 0)
                addMapItem(item.staticDataKey, item.row, item.column);
}

std::optional<LandSegmentData::Item> HomeScreenIsometricGridInfo::getOrigMapItem(std::string_view staticDataKey) const
{
    for (const Ref<LandSegmentData>& segment : allDefinitions<LandSegmentData>())
        for (const LandSegmentData::Item& item : segment->mapItems)
            if (item.staticDataKey == staticDataKey)
                return item;
    return {};
}

// New things for the player to place

Ref<QueuedMapItemEventData> HomeScreenIsometricGridInfo::makeItem(
    std::string_view source, const Ref<Object>& returnScreen, std::optional<Cell> position, Placed callback)
{
    auto item = make<QueuedMapItemEventData>();
    item->source = source;
    item->returnScreen = returnScreen;
    item->position = position;
    item->callback = std::move(callback);
    return item;
}

void HomeScreenIsometricGridInfo::placeMapItem(
    std::string_view staticDataKey, std::string_view source, const Ref<Object>& returnScreen, Placed callback)
{
    const Ref<QueuedMapItemEventData> item = makeItem(source, returnScreen, {}, std::move(callback));
    if (const Ref<DecorationData> decoration = DecorationData::getData(staticDataKey))
        item->name = decoration->translatedName();
    if (source == "storage")
        item->check = unowned([id = std::string(staticDataKey)] {
            return CoreEngine::playerInfo()->decorationStorage().count(id) > 0 ? State::ready : State::isGone;
        });
    askForPlace(staticDataKey, makeTileInfoFor(staticDataKey), item);
}

void HomeScreenIsometricGridInfo::placeSlacker(const Ref<WorkerInfo>& worker, std::string_view source,
    const Ref<Object>& returnScreen, std::optional<Cell> position, Placed callback)
{
    const Ref<QueuedMapItemEventData> item = makeItem(source, returnScreen, position, std::move(callback));
    item->check = unowned([worker, state = worker->state()] { return checkSlacker(worker, state); });
    askForSlackerPlace(worker, item);
}

void HomeScreenIsometricGridInfo::placeSlackerFromSlot(
    const Ref<ContraptionWorkerSource>& slot, const Ref<Object>& returnScreen, Callback<> onTurn, Placed callback)
{
    const Ref<QueuedMapItemEventData> item =
        makeItem(WorkerInfo::SUBSOURCE_SLACKER, returnScreen, {}, std::move(callback));
    item->onTurn = std::move(onTurn);
    item->check = unowned([slot, worker = slot->worker()] {
        if (slot->worker() != worker)
            return State::isGone;
        return CoreEngine::playerInfo()->slackerCapacityReached() ? State::noRoom : State::ready;
    });
    askForSlackerPlace(slot->worker(), item);
}

void HomeScreenIsometricGridInfo::askForSlackerPlace(
    const Ref<WorkerInfo>& worker, const Ref<QueuedMapItemEventData>& item)
{
    std::string key = concat({"worker_", worker->data()->workerId()});
    if (!MapItemData::getMapItemByKey(key))
        key = "slacker";
    auto tile = make<SlackerTileInfo>();
    tile->setWorkerId(worker->id());
    item->name = worker->data()->translatedName();
    askForPlace(key, tile, item);
}

void HomeScreenIsometricGridInfo::placeGizmo(const Ref<GizmoInfo>& gizmo, std::string_view source,
    const Ref<Object>& returnScreen, std::optional<Cell> position, Placed callback)
{
    const Ref<QueuedMapItemEventData> item = makeItem(source, returnScreen, position, std::move(callback));
    item->name = gizmo->data()->translatedName();
    item->check = unowned([gizmo] { return gizmo->getIsPlaced() ? State::isGone : State::ready; });
    auto tile = make<GizmoTileInfo>();
    tile->setInstanceId(gizmo->instanceId());
    askForPlace(gizmo->data()->gizmoId(), tile, item);
}

void HomeScreenIsometricGridInfo::askForPlace(
    std::string_view staticDataKey, const Ref<ZeIsometricTileInfo>& tile, const Ref<QueuedMapItemEventData>& item)
{
    tile->setup(staticDataKey, 0, 0);
    tile->onAddedToMap();
    item->tileInfo = tile;
    auto update = make<PlayerInfoUpdateEventData>();
    update->queuedMapItemData = item;
    announce(update);
    if (!item->isTaken) // Without the cache of screens there is no map while another screen is open.
        item->callback.callOnce(false);
}

// Records

Ref<ZeIsometricTileInfo> HomeScreenIsometricGridInfo::addMapItem(std::string_view staticDataKey, int row, int column)
{
    Ref<ZeIsometricTileInfo> tile = makeTileInfoFor(staticDataKey);
    tile->setup(staticDataKey, row, column);
    tile->onAddedToMap();
    tileList().push_back(tile);
    return tile;
}

Ref<IsometricTileInfo> HomeScreenIsometricGridInfo::getMapItem(
    std::string_view staticDataKey, int row, int column) const
{
    return findTile<IsometricTileInfo>([&](const IsometricTileInfo& tile) {
        return tile.row() == row && tile.column() == column && tile.staticDataKey() == staticDataKey;
    });
}

void HomeScreenIsometricGridInfo::removeMapItem(std::string_view staticDataKey, int row, int column)
{
    removeMapItemByInfo(getMapItem(staticDataKey, row, column));
}

void HomeScreenIsometricGridInfo::removeMapItemByInfo(const Ref<IsometricTileInfo>& tile)
{
    Ref<IsometricTileInfo> removed = tile; // `tile` may be a reference into the list.
    if (std::erase(tileList(), removed) == 0)
        return;
    flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    update->landTileRemoved = removed;
    announce(update);
}

template <class Tile, class Test> Ref<Tile> HomeScreenIsometricGridInfo::findTile(Test&& isWanted) const
{
    for (const Ref<IsometricTileInfo>& any : tileList())
        if (Ref<Tile> tile = as<Tile>(any); tile && isWanted(*tile))
            return tile;
    return nullptr;
}

int HomeScreenIsometricGridInfo::getTileCountByKey(std::string_view staticDataKey, bool includeLocked) const
{
    auto count = std::ranges::count(tileList(), staticDataKey,
        [](const Ref<IsometricTileInfo>& tile) -> std::string_view { return tile->staticDataKey(); });
    if (includeLocked)
        for (const Ref<LandSegmentData>& segment : lockedLandSegments())
            count += std::ranges::count(segment->mapItems, staticDataKey, &LandSegmentData::Item::staticDataKey);
    return static_cast<int>(count);
}

namespace {

auto shows(const GizmoInfo& gizmo)
{
    return [id = gizmo.instanceId()](const GizmoTileInfo& tile) { return tile.instanceId() == id; };
}

auto shows(const WorkerInfo& worker)
{
    return [id = worker.id()](const CharacterTileInfo& tile) { return tile.workerId() == id; };
}

} // namespace

void HomeScreenIsometricGridInfo::removeGizmo(const Ref<GizmoInfo>& gizmo)
{
    Ref<GizmoTileInfo> tile = findTile<GizmoTileInfo>(shows(*gizmo));
    if (!tile)
        return;
    gizmo->gizmoTime()->setPaused(true);
    removeMapItemByInfo(tile);
}

bool HomeScreenIsometricGridInfo::isGizmoPlaced(const GizmoInfo& gizmo) const
{
    return !!findTile<GizmoTileInfo>(shows(gizmo));
}

bool HomeScreenIsometricGridInfo::jobChainWorkerMapItemExists(const WorkerInfo& worker) const
{
    return !!findTile<JobChainCharacterTileInfo>(shows(worker));
}

void HomeScreenIsometricGridInfo::removeJobChainWorkerMapItem(const WorkerInfo& worker)
{
    removeMapItemByInfo(findTile<JobChainCharacterTileInfo>(shows(worker)));
}

Ref<SlackerTileInfo> HomeScreenIsometricGridInfo::getSlackerTileInfo(const WorkerInfo& worker) const
{
    return findTile<SlackerTileInfo>(shows(worker));
}

void HomeScreenIsometricGridInfo::removeSlackerWorkerMapItem(const WorkerInfo& worker)
{
    removeMapItemByInfo(getSlackerTileInfo(worker));
}

void HomeScreenIsometricGridInfo::replaceSlackerWorkerMapItem(
    const WorkerInfo& oldWorker, const Ref<WorkerInfo>& newWorker)
{
    Ref<SlackerTileInfo> tile = getSlackerTileInfo(oldWorker);
    if (!tile)
        return;
    removeMapItemByInfo(tile);
    placeSlacker(newWorker, "contraptionSwap", nullptr, Cell{tile->row(), tile->column()});
}

// The saved record

Value HomeScreenIsometricGridInfo::serialize() const
{
    Value tiles = IsometricGridInfo::serialize();
    _unread.addTo(tiles);
    return Value::record({{"tileList", tiles}, {"unlockedLand", toValue(_unlockedLand)}});
}

void HomeScreenIsometricGridInfo::deserialize(const Value& saved, RestoreContext& context)
{
    readValue(saved["unlockedLand"], _unlockedLand);
    _unread.restoreEach(saved["tileList"], [&](const Value& record) {
        Ref<IsometricTileInfo> tile = readTileInfo(record);
        Ref<ObstacleTileInfo> obstacle = as<ObstacleTileInfo>(tile);
        const bool isSpent =
            obstacle && obstacle->state() == ObstacleTileInfo::STATE_DESTROYED && obstacle->rewardQuantity() == 0;
        if (!context.isOwn || !isSpent)
            tileList().push_back(tile);
    });
    removeDuplicates();
}

/// Maps that were filled twice by mistake have two grow rooms. Of single things the last one is kept.
void HomeScreenIsometricGridInfo::removeDuplicates()
{
    if (getTileCountByKey("growOp") < 2)
        return;
    auto& tiles = tileList();
    for (std::size_t i = 0; i < tiles.size();) {
        const IsometricTileInfo& tile = *tiles[i];
        auto other = std::ranges::find_if(tiles, [&](const Ref<IsometricTileInfo>& each) {
            return each != &tile && each->staticDataKey() == tile.staticDataKey();
        });
        if (other == tiles.end()
            || (!isSingle(tile.staticDataKey())
                && ((*other)->row() != tile.row() || (*other)->column() != tile.column()))) {
            ++i;
            continue;
        }
        Debugger::log(this, "Removing duplicate mapitem: ", tile.staticDataKey());
        tiles.erase(tiles.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

} // namespace zezuvuro
