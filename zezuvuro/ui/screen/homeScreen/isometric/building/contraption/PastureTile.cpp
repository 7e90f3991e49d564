#include "zezuvuro/ui/screen/homeScreen/isometric/building/contraption/PastureTile.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/ui/widget/figures/WorkerSprite.h"

namespace zezuvuro {

void PastureTile::setupFromLayout(const Value& itemDescriptor)
{
    for (const Value& point : LayoutUtil::getArrayValue(itemDescriptor, "zoomPoints").items())
        _zoomPoints.push_back(LayoutUtil::readPoint(point));
    ContraptionTile::setupFromLayout(itemDescriptor);
}

void PastureTile::init()
{
    _workerSpots = requireLayoutItem<SpriteBase>("building.workerSpots");
    ContraptionTile::init();
}

void PastureTile::refresh(bool needsDataReset)
{
    ContraptionTile::refresh(needsDataReset);
    displayWorkers();
}

Ref<SpriteBase> PastureTile::getContainerComponentForWorkerAtIndex(int index) const
{
    return _workerSpots->findLayoutItem<SpriteBase>(concat({index}));
}

void PastureTile::displayWorkers()
{
    const std::string_view animation =
        contraptionInfo()->isRunning() ? WorkerSprite::ANIM_ACTIVE : WorkerSprite::ANIM_IDLE;
    for (int slot = 0; const Ref<SpriteBase> spot = getContainerComponentForWorkerAtIndex(slot); ++slot) {
        const Ref<WorkerInfo> worker = contraptionInfo()->getWorkerInProductSlot(SlotId{slot});
        const std::string wanted = worker ? concat({worker->data()->key(), " ", animation}) : "";
        if (std::exchange(_shownFigures[slot], wanted) == wanted)
            continue;
        if (spot->numChildren() > 0)
            spot->removeChildAt(0, Then::dispose);
        if (worker) {
            const auto figure = make<WorkerSprite>();
            spot->addChild(figure);
            figure->setupWithWorker(worker->data(), {.animation = animation});
        }
    }
}

Ref<Hold> PastureTile::makeRoomForDialog()
{
    showOwnFigures(false);
    return make<Hold>(WeakCallback<>{this, [this] { showOwnFigures(true); }});
}

void PastureTile::showOwnFigures(bool isShown)
{
    _workerSpots->setVisible(isShown);
    requireLayoutItem<SpriteBase>("building.levelBadge")->setAlpha(isShown ? 1 : 0);
    setHideUpgradeIcon(!isShown);
}

} // namespace zezuvuro
