#pragma once

#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"

namespace zezuvuro {

class PastureTile;

/// The pasture has no inside. While its dialog is up the map stands still, zoomed onto the pasture, and the worker
/// slots stand where the tile shows its workers.
///
/// Layout "pastureContraptionDialog". Item "scenery.window": the part of the screen that the pasture is fitted into.
class PastureContraptionDialog : public ContraptionDialog {
public:
    void onInComplete() override;
    void onStartOut() override;
    void onUpdateBeforeChildren(double millis) override;

protected:
    void onDispose() override;

private:
    void zoomOntoPasture();
    void placeSlots();
    void releaseMap();

    WeakRef<PastureTile> _pasture; // While the map is zoomed onto it.
    std::vector<Ref<Hold>> _mapHolds;
};

} // namespace zezuvuro
