#include "zezuvuro/ui/screen/homeScreen/moveMode/MoveMode.h"

#include "corvex/utils/IsometricUtils.h"
#include "stage/Stage.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/Turns.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/rules/farmSales.h"
#include "zezuvuro/ui/dialog/sell/RemoveMapItemDialog.h"
#include "zezuvuro/ui/flow/ignoreDoubleTap.h"
#include "zezuvuro/ui/flow/offerMoreRoom.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/MapItemInterfaces.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

namespace zezuvuro {

namespace {

constexpr SoundClass pickUpSound{"embedded/sounds/sfx_pick_up.mp3"};
constexpr SoundClass putDownSound{"embedded/sounds/sfx_put_down.mp3"};

/// A tile that hangs over the edge of the view scrolls the map by so many times its overhang in a second.
constexpr double edgeScrollRate = 6;
constexpr double maxEdgeScrollPerSecond = 700;

Ref<HomeScreenIsometricGridInfo> ownMap()
{
    return CoreEngine::playerInfo()->homeIsometricGridInfo();
}

ISellableMapItem* asSellable(const Ref<ZeIsometricTile>& tile)
{
    const auto item = tile ? as<MapItemData>(tile->tileData()) : nullptr;
    return item && item->destroyable ? dynamic_cast<ISellableMapItem*>(tile.get()) : nullptr;
}

IStorableMapItem* asStorable(const Ref<ZeIsometricTile>& tile)
{
    return dynamic_cast<IStorableMapItem*>(tile.get());
}

bool isWorker(const IStorableMapItem& item)
{
    return item.storage() == IStorableMapItem::Storage::workers;
}

double overhang(double start, double end, double viewSize)
{
    return start < 0 ? start : std::max(0.0, end - viewSize);
}

} // namespace

MoveMode::MoveMode(Ref<HomeScreenIsometricGrid> grid, Ref<HomeScreenScrollingContainer> scroller)
    : _grid(std::move(grid)), _scroller(std::move(scroller))
{
}

void MoveMode::onConstruct()
{
    Object::onConstruct();
    _grid->listen(ZeIsometricTile::TILE_MOVE_START, method<&MoveMode::onMoveStart>(this));
    _grid->listen(ZeIsometricTile::TILE_DRAG_START, method<&MoveMode::onDragStart>(this));
    _grid->listen(ZeIsometricTile::TILE_DRAG_END, method<&MoveMode::onDragEnd>(this));
    _grid->listen(ZeIsometricTile::TILE_MOVE_ISO_POS_UPDATED, method<&MoveMode::checkPlaces>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&MoveMode::onPlayerInfoUpdated>(this));
}

void MoveMode::onDispose()
{
    _session.reset();
    _stillWhileDragging = nullptr;
    if (const Ref<Placement> placement = std::exchange(_placement, nullptr))
        placement->dispose();
    Object::onDispose();
}

void MoveMode::update(double millis)
{
    if (_session && !_session->tileInHand->isOnMap())
        cancelMove(); // Something else took it away.
    if (_session)
        scrollAtEdges(millis);
}

// Moving

void MoveMode::onMoveStart(Event& event)
{
    const auto tile = event.data().as<ZeIsometricTile>();
    if (_session)
        return takeInHand(tile);
    CoreEngine::logFirstActionAfterTutorial("TileMoveStart");
    playEffect(pickUpSound);
    const HudState moveBar = _placement && _placement->isOfPurchase() ? HudState::moveModePurchase : HudState::moveMode;
    _session = Session{.holds = {Hud::holdState(moveBar), _scroller->holdZoom(), _scroller->hideEffects()}};
    if (const std::optional<Point> finger = tile->dragPosition(); finger && _scroller->zoom() != 1)
        _scroller->zoomToScale(1, *finger);
    for (const Ref<ZeIsometricTile>& other : _grid->tiles())
        if (other != tile && !other->landLocked())
            other->onStartMoveMode();
    listenToMoveBar();
    takeInHand(tile);
}

/// A long press sends this before move mode begins.
void MoveMode::onDragStart(Event& event)
{
    CoreEngine::logFirstActionAfterTutorial("TileDragStart");
    _stillWhileDragging = _scroller->holdScrolling();
    if (_session)
        takeInHand(event.data().as<ZeIsometricTile>());
}

void MoveMode::takeInHand(const Ref<ZeIsometricTile>& tile)
{
    if (const Ref<ZeIsometricTile> last = std::exchange(_session->tileInHand, tile); last && last->isOnMap())
        last->setHighlight(false);
    tile->setHighlight(true);
    if (!std::ranges::count(_session->movedTiles, tile))
        _session->movedTiles.push_back(tile);
    checkPlaces();
}

void MoveMode::checkPlaces()
{
    if (!_session)
        return;
    std::erase_if(_session->movedTiles, [](const Ref<ZeIsometricTile>& tile) { return !tile->isOnMap(); });
    _session->allFit = _grid->checkPlaces(_session->movedTiles);
    _grid->depthSortTiles();
    updateMoveBar();
}

void MoveMode::scrollAtEdges(double millis)
{
    const Ref<ZeIsometricTile> tile = _session->tileInHand;
    if (!tile->dragPosition())
        return;
    const Rectangle seen = tile->boundsInHand(_scroller);
    const auto step = [&](double beyond) {
        return -std::clamp(beyond * edgeScrollRate, -maxEdgeScrollPerSecond, maxEdgeScrollPerSecond) * millis / 1000;
    };
    const Point way{step(overhang(seen.x, seen.right(), _scroller->width())),
        step(overhang(seen.y, seen.bottom(), _scroller->height()))};
    if (way != Point())
        _scroller->scrollBy(way.x, way.y, false, false);
}

void MoveMode::cancelMove()
{
    end(&ZeIsometricTile::onMoveCancel);
}

/// Tiles and callbacks may add and remove tiles on the way.
void MoveMode::end(void (ZeIsometricTile::*finish)())
{
    if (!_session)
        return;
    const SaveManager::Operation operation;
    const Ref<Placement> placement = std::exchange(_placement, nullptr);
    _session.reset();
    for (const Ref<ZeIsometricTile>& tile : _grid->tiles())
        if (tile->isOnMap())
            guard([&] { (*tile.*finish)(); });
    if (placement)
        placement->end();
    _stillWhileDragging = nullptr;
    _grid->depthSortTiles();
    ignoreDoubleTap(*_grid); // The next new item may have its turn.
    flagForSave();           // Also after a cancel: a save on the way may have caught a flip.
}

// The move bar

void MoveMode::listenToMoveBar()
{
    const Ref<Hud> hud = Hud::current();
    hud->moveModeConfirmButton()->listen(ButtonBase::triggered, method<&MoveMode::confirm>(this));
    hud->moveModePurchaseButton()->listen(ButtonBase::triggered, method<&MoveMode::purchase>(this));
    hud->moveModeCancelButton()->listen(ButtonBase::triggered, method<&MoveMode::cancelMove>(this));
    hud->moveModeFlipButton()->listen(ButtonBase::triggered, method<&MoveMode::flip>(this));
    hud->moveModeSellButton()->listen(ButtonBase::triggered, method<&MoveMode::askToSell>(this));
    hud->moveModeStorageButton()->listen(ButtonBase::triggered, method<&MoveMode::askToStore>(this));
}

void MoveMode::updateMoveBar() const
{
    const Ref<Hud> hud = Hud::current();
    const Ref<ZeIsometricTile>& tile = _session->tileInHand;
    hud->moveModeConfirmButton()->setEnabled(_session->allFit);
    hud->moveModePurchaseButton()->setEnabled(_session->allFit);
    hud->moveModeFlipButton()->setEnabled(tile->isFlippable());
    hud->moveModeSellButton()->setEnabled(asSellable(tile) && !_placement);
    hud->moveModeSellButton()->setVisible(!_placement);

    const IStorableMapItem* storable = asStorable(tile);
    const Ref<ButtonBase>& store = hud->moveModeStorageButton();
    store->setVisible(storable);
    store->setEnabled(storable && storable->storageRefusal().empty());
    if (!storable)
        return;
    store->requireLayoutItem<SpriteBase>("animationPanel.icon")
        ->setImage(isWorker(*storable) ? "mark_friends" : "mark_gnome");
    store->requireLayoutItem<TooltipOrigin>("tooltipOrigin")
        ->setupDataSource(
            make<TooltipDataSourceLocalizationIds>(storable->storageRefusal(), "HUD_MOVE_STORAGE_TOOLTIP_TITLE"));
}

void MoveMode::confirm()
{
    checkPlaces(); // Something may have come onto the map since the last drag.
    if (!_session || !_session->allFit)
        return;
    if (!checkNewItem())
        return;
    playEffect(putDownSound);
    end(&ZeIsometricTile::onMoveConfirm);
}

void MoveMode::purchase()
{
    const Ref<ZeIsometricTile> tile = movingTile();
    confirm();
    if (tile && !_session)
        globalEvents()->dispatch(Events::TILE_PURCHASED, tile);
}

void MoveMode::flip()
{
    if (const Ref<ZeIsometricTile> tile = movingTile(); tile && tile->isFlippable())
        tile->flip();
}

void MoveMode::askToSell()
{
    const Ref<ZeIsometricTile> tile = movingTile();
    const ISellableMapItem* item = asSellable(tile);
    if (!item || _placement)
        return;
    RemoveMapItemDialog::open({.key = item->getSourceKey(),
        .coins = item->getCoinSaleReward(),
        .experience = item->getExpSaleReward(),
        .onConfirm = {this, [this, tile] { sell(tile); }}});
}

void MoveMode::sell(const Ref<ZeIsometricTile>& tile)
{
    const ISellableMapItem* item = asSellable(tile);
    if (!item || !tile->isOnMap())
        return;
    sellMapItem(tile->tileInfo(), item->getSourceKey(), item->getExpSaleReward(), item->getCoinSaleReward());
    cancelMove();
}

std::string_view MoveMode::fullStore() const
{
    const IStorableMapItem* item = asStorable(movingTile());
    const bool hasItsOldPlace = _placement && _placement->tile() == movingTile() && _placement->isStillInStorage();
    if (!item || hasItsOldPlace)
        return "";
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (isWorker(*item))
        return player->hasRoomInWorkerStorage() ? "" : "workerStorage";
    return player->hasRoomInDecorationStorage() ? "" : "decorationStorage";
}

void MoveMode::askToStore()
{
    const IStorableMapItem* item = asStorable(movingTile());
    if (!item)
        return;
    if (const std::string_view store = fullStore(); !store.empty()) {
        const auto enlarge = [this, store] {
            cancelMove();
            makeMoreRoom(store);
        };
        return offerMoreRoom(store, {this, enlarge});
    }
    DialogUtil::instance()->twoButtonConfirmation(
        {.title = isWorker(*item) ? "STORE_WORKER_TITLE" : "STORE_DECORATION_TITLE",
            .message = isWorker(*item) ? "STORE_WORKER_CONTENT" : "STORE_DECORATION_CONTENT",
            .accept = "YES",
            .cancel = "NO",
            .onAccept = method<&MoveMode::store>(this)});
}

void MoveMode::store()
{
    const Ref<ZeIsometricTile> tile = movingTile();
    IStorableMapItem* item = asStorable(tile);
    if (!item || !item->storageRefusal().empty() || !checkNewItem() || !item->acceptStorage())
        return;
    if (const std::string_view store = fullStore(); !store.empty()) { // Something else came in during the question.
        cancelMove();
        return offerMoreRoom(store);
    }
    const bool isNew = _placement && _placement->tile() == tile;
    const auto endMove = [this, isNew, record = tile->tileInfo()] {
        if (isNew)
            _placement->markStored();
        _grid->removeTile(record); // A new item's record is not in the saved list.
        cancelMove();
    };
    item->store({this, endMove});
}

// New items

void MoveMode::onPlayerInfoUpdated(Event& event)
{
    const auto change = event.data().as<PlayerInfoUpdateEventData>();
    const Ref<QueuedMapItemEventData> item = change ? change->queuedMapItemData : nullptr;
    if (!item)
        return;
    item->isTaken = true;
    if (item->position)
        placeAtOnce(*item);
    else if (CoreEngine::isVisiting())
        Placement::refuse(*item);
    else
        Turns::instance()->add(
            Turns::newItem, unowned([item] { HomeScreen::current()->moveMode()->beginPlacement(item); }));
}

bool MoveMode::showsOwnCompleteMap() const
{
    return !CoreEngine::isVisiting() && _grid->showsCurrentFarm() && _grid->isComplete();
}

void MoveMode::placeAtOnce(const QueuedMapItemEventData& item)
{
    item.tileInfo->setRow(item.position->row);
    item.tileInfo->setColumn(item.position->column);
    ownMap()->tileList().push_back(item.tileInfo);
    flagForSave();
    if (showsOwnCompleteMap())
        _grid->addTile(item.tileInfo);
    else if (!CoreEngine::isVisiting() && _grid->showsCurrentFarm())
        _grid->build(); // The running build may have read the saved list already.
}

bool MoveMode::checkNewItem()
{
    const Ref<QueuedMapItemEventData> item = _placement ? _placement->item() : nullptr;
    const auto state = item ? item->state() : QueuedMapItemEventData::State::ready;
    if (state == QueuedMapItemEventData::State::ready)
        return true;
    cancelMove();
    Placement::explain(*item, state);
    return false;
}

void MoveMode::beginPlacement(const Ref<QueuedMapItemEventData>& item)
{
    if (const auto state = item->state(); state != QueuedMapItemEventData::State::ready) {
        Placement::refuse(*item);
        return Placement::explain(*item, state);
    }
    item->onTurn.callOnce();
    const auto tile = as<ZeIsometricTile>(_grid->addTile(item->tileInfo));
    if (!tile || !tile->button()) {
        _grid->removeTile(item->tileInfo);
        return Placement::refuse(*item);
    }
    _scroller->stopScrolling();
    _scroller->resetZoom();
    _grid->moveToFreePlace(tile,
        IsometricUtils::screenToIso(_grid->globalToLocal(stageCenter()), _grid->tileWidth(), _grid->tileHeight()));
    _placement = make<Placement>(item, tile, _grid);
    tile->startMoving();
    tile->bubble(ZeIsometricTile::CENTER_ON_TILE, tile);
}

} // namespace zezuvuro
