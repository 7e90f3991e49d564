#include "zezuvuro/ui/screen/homeScreen/moveMode/Placement.h"

#include "corvex/core/ScreenManager.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/HomeScreenIsometricGrid.h"

namespace zezuvuro {

Placement::Placement(Ref<QueuedMapItemEventData> item, Ref<ZeIsometricTile> tile, Ref<HomeScreenIsometricGrid> grid)
    : _item(std::move(item)), _tile(std::move(tile)), _grid(std::move(grid))
{
}

void Placement::onConstruct()
{
    Object::onConstruct();
    _tile->isBeingPlaced = true;
    _tile->listen(ZeIsometricTile::TILE_MOVE_COMPLETE, method<&Placement::onConfirmed>(this));
}

void Placement::onConfirmed()
{
    CoreEngine::playerInfo()->homeIsometricGridInfo()->tileList().push_back(_item->tileInfo);
    _tile->isBeingPlaced = false;
    _tile->isNew = true;
    _isKept = true;
}

bool Placement::isOfPurchase() const
{
    return PlayerInfo::isFromStore(_item->source);
}

bool Placement::isStillInStorage() const
{
    const auto tile = as<SlackerTileInfo>(_item->tileInfo);
    const Ref<WorkerInfo> worker = tile ? CoreEngine::playerInfo()->getWorkerInfo(tile->workerId()) : nullptr;
    return worker ? worker->state() == WorkerInfo::WS_IN_STORAGE : _item->source == "storage";
}

void Placement::end()
{
    dispose();
    if (!_isKept) {
        _grid->removeTile(_item->tileInfo);
        return refuse(*_item);
    }
    if (const Ref<Object> screen = std::exchange(_item->returnScreen, nullptr))
        screen->dispose();
    _item->callback.callOnce(true);
}

void Placement::refuse(QueuedMapItemEventData& item)
{
    const auto screen = as<ScreenBase>(std::exchange(item.returnScreen, nullptr));
    if (screen && (!CoreEngine::isPlaying() || item.state() == QueuedMapItemEventData::State::isGone))
        screen->dispose();
    else if (screen && !screen->isDisposed())
        ScreenManager::instance()->pushScreen(SCREEN_LAYER_SCREENS, screen);
    item.callback.callOnce(false);
}

void Placement::explain(const QueuedMapItemEventData& item, QueuedMapItemEventData::State state)
{
    const bool isGone = state == QueuedMapItemEventData::State::isGone;
    DialogUtil::instance()->oneButtonConfirmation({.title = "PLACEMENT_REFUSED_TITLE",
        .message = isGone ? "PLACEMENT_REFUSED_GONE" : "SLACKER_UNAVAILABLE_NO_ROOM",
        .inserts = Value::record({{"name", item.name}})});
}

} // namespace zezuvuro
