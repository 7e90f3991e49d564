#pragma once

#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"

namespace zezuvuro {

/// The pasture has no inside. While its dialog is up the map stands still, zoomed onto the pasture, and the worker
/// slots stand where the tile shows its workers.
///
/// Layout "pastureContraptionDialog". Item "scenery.window": the part of the screen that the pasture is fitted into.
class PastureContraptionDialog : public ContraptionDialog {
public:
    void onInComplete() override;
    void onStartOut() override;

protected:
    void onDispose() override;

private:
    void zoomOntoPasture();
    void releaseMap();

    std::vector<Ref<Hold>> _mapHolds;
};

} // namespace zezuvuro
