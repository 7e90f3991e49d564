#pragma once

#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"

namespace zezuvuro {

class PastureTile;

/// The pasture has no inside. While its dialog is up the map stands still, zoomed onto the pasture, and the worker
/// slots stand where the tile shows its workers. The rest of the map would be blurred, so a meadow covers it.
///
/// Layouts "pastureContraptionDialog", and "pastureYard" for the meadow. Item "scenery.window": the part of the screen
/// that the pasture is fitted into.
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
    Ref<SpriteBase> _yard; // A child of the pasture.
};

} // namespace zezuvuro
