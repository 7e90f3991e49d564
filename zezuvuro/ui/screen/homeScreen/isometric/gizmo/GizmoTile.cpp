#include "zezuvuro/ui/screen/homeScreen/isometric/gizmo/GizmoTile.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "zezuvuro/data/serialization/isometric/GizmoTileInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/dialog/gizmoDialogs/GizmoDialogs.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyDialogs.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/producer/ProducerDisplay.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

void GizmoTile::init()
{
    _button = requireLayoutItem<ButtonBase>("button");
    _figure = _button->requireLayoutItem<PuppetView>("figure");
    _display = _button->requireLayoutItem<ProducerDisplay>("display");
    globalEvents()->listen(Events::GIZMO_INFO_UPDATED, method<&GizmoTile::refreshIfShown>(this));
    ZeIsometricTile::init();
    raiseAboveMap(_display);
}

void GizmoTile::setup(
    const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth, double tileHeight)
{
    ZeIsometricTile::setup(tileInfo, tileData, tileWidth, tileHeight);
    _gizmoInfo = findGizmo();
    if (!_gizmoInfo)
        return;
    for (const std::string_view event :
        {GizmoInfo::EVENT_GIZMO_COLLECTION_READY, GizmoInfo::EVENT_GIZMO_CONTRAPTION_STARTED,
            GizmoInfo::EVENT_GIZMO_SUPPLY_REQUIRED, GizmoInfo::EVENT_GIZMO_SUPPLY_COMPLETE})
        _gizmoInfo->listen(event, method<&GizmoTile::refreshIfShown>(this));

    const GizmoData& data = *_gizmoInfo->data();
    _figure->show(data.getAnimationName());
    _figure->load("gizmos" + data.puppetSuffix, PuppetView::Parts::asNeeded);
    _figure->whenReady(method<&GizmoTile::updateComponentPositions>(this));
}

/// A record with a stale instance id takes the farm's gizmo of its kind.
Ref<GizmoInfo> GizmoTile::findGizmo() const
{
    const auto record = as<GizmoTileInfo>(_tileInfo);
    if (!record)
        return nullptr;
    if (const Ref<GizmoInfo> gizmo = shownFarm()->gizmos()->getByInstanceId(record->instanceId()))
        return gizmo;
    const Ref<GizmoInfo> gizmo = shownFarm()->gizmos()->getByDataId(key());
    if (gizmo) {
        sendAnalytic(make<QuentaErrorEvent>(
            concat({"Gizmo Instance ID Mismatch (Tile: ", record->instanceId(), ", Info: ", gizmo->instanceId(), ")"}),
            "", "PlayerInfo", "", "", "", "setup"));
        record->setInstanceId(gizmo->instanceId());
    }
    return gizmo;
}

void GizmoTile::updateComponentPositions()
{
    const auto moveToNode = [&](const Ref<SpriteBase>& item, std::string_view name) {
        if (const Ref<SpriteBase> node = _figure->part(name))
            item->setPosition(node->getTransformationMatrix(_button).transform(Point{}));
    };
    moveToNode(_display, "bubbleNode");
    moveToNode(requireLayoutItem<SpriteBase>("moveArrowContainer"), "arrowPosition");
}

void GizmoTile::refresh(bool needsDataReset)
{
    ZeIsometricTile::refresh(needsDataReset);
    if (_gizmoInfo)
        _display->show(Producer::of(_gizmoInfo));
}

void GizmoTile::onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change)
{
    if (_display->dependsOn(change))
        refresh(false);
}

void GizmoTile::onButtonTouch()
{
    if (_display->isOpeningCrate())
        return;
    using enum Producer::State;
    refresh(false);
    switch (_display->producer().state) {
    case ready: _display->collect(); return refresh(false);
    case resupplying:
    case producing: return SpeedUpOffer::open(SpeedUp::ofGizmo(*_gizmoInfo));
    case needsResupply: return GizmoSupplyDialog::open(_gizmoInfo);
    case waitsForInputs: return GizmoContraptionDialog::open(_gizmoInfo);
    case resting:
        if (_gizmoInfo->data()->gizmoType == "repeater")
            GizmoRepeaterDialog::open(_gizmoInfo);
    }
}

void GizmoTile::onMoveConfirm()
{
    if (isMoving()) {
        globalEvents()->dispatch(Events::GIZMO_ASSIGNED, Value::record({{"gizmo", _gizmoInfo->data()->key()}}));
        _gizmoInfo->startOnMap();
    }
    ZeIsometricTile::onMoveConfirm();
}

} // namespace zezuvuro
