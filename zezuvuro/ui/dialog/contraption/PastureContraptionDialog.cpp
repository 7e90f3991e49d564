#include "zezuvuro/ui/dialog/contraption/PastureContraptionDialog.h"

#include "zezuvuro/ui/dialog/contraption/WorkerSlot.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/contraption/PastureTile.h"

namespace zezuvuro {

void PastureContraptionDialog::onInComplete()
{
    zoomOntoPasture();
    getLayoutItem("scenery")->setVisible(true);
    ContraptionDialog::onInComplete();
}

void PastureContraptionDialog::zoomOntoPasture()
{
    const Ref<HomeScreen> home = HomeScreen::current();
    const auto pasture = home ? as<PastureTile>(home->grid()->getTileByKey("pasture")) : nullptr;
    if (!pasture || !_mapHolds.empty())
        return; // The slots stay where the layout has them.
    _pasture = pasture;

    const Ref<HomeScreenScrollingContainer> scroller = home->scroller();
    _mapHolds = {scroller->holdScrolling(), scroller->holdZoom(), scroller->hideEffects(), pasture->makeRoomForDialog(),
        home->grid()->showOnly(pasture)};
    _yard = buildLayout<SpriteBase>("pastureYard");
    pasture->addChildAt(_yard, 0);
    home->grid()->toggleIntrusiveTileVisibility(false);
    scroller->zoomToFit(pasture->getZoomPoints(), pasture, getLayoutItem("scenery.window")->getBounds(scroller));
    placeSlots();
}

/// The tile may still be landing after it was tapped or moved, and a resized window moves both the map and the slots.
void PastureContraptionDialog::placeSlots()
{
    const Ref<PastureTile> pasture = _pasture.lock();
    if (!pasture)
        return;
    for (int index = 0; index < MAX_WORKERS; ++index) {
        const Ref<WorkerSlot>& slot = _workerSlots[index];
        if (const Ref<SpriteBase> spot = pasture->getContainerComponentForWorkerAtIndex(index))
            slot->setPosition(slot->parent()->globalToLocal(spot->localToGlobal({})));
    }
}

void PastureContraptionDialog::onUpdateBeforeChildren(double millis)
{
    placeSlots();
    ContraptionDialog::onUpdateBeforeChildren(millis);
}

void PastureContraptionDialog::onStartOut()
{
    getLayoutItem("scenery")->setVisible(false);
    releaseMap();
    ContraptionDialog::onStartOut();
}

void PastureContraptionDialog::onDispose()
{
    releaseMap();
    ContraptionDialog::onDispose();
}

void PastureContraptionDialog::releaseMap()
{
    _pasture = nullptr;
    if (std::exchange(_mapHolds, {}).empty())
        return;
    std::exchange(_yard, nullptr)->removeFromParent(Then::dispose);
    if (const Ref<HomeScreen> home = HomeScreen::current()) {
        home->grid()->toggleIntrusiveTileVisibility(true);
        home->scroller()->resetZoom();
    }
}

} // namespace zezuvuro
