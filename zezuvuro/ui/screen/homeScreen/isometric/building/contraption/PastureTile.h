#pragma once

#include "base/Hold.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/contraption/ContraptionTile.h"

namespace zezuvuro {

/// The pasture, whose workers are seen on the map. Its dialog zooms the map onto it and stands its own figures on the
/// same spots.
///
/// Item "building.workerSpots": a container for each product slot, named "0", "1", …, whose place and scale are the
/// figure's. Key "zoomPoints": the points {x, y} of the tile that the dialog brings into view.
class PastureTile : public ContraptionTile {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void refresh(bool needsDataReset) override;

    const std::vector<Point>& getZoomPoints() const { return _zoomPoints; }
    /// Null for a slot without a spot.
    Ref<SpriteBase> getContainerComponentForWorkerAtIndex(int index) const;
    /// Hides the tile's figures and badges for as long as the hold lasts.
    [[nodiscard]] Ref<Hold> makeRoomForDialog();

private:
    void displayWorkers();
    void showOwnFigures(bool isShown);

    std::vector<Point> _zoomPoints;
    Ref<SpriteBase> _workerSpots;
    std::map<int, std::string> _shownFigures; // By slot: worker and animation, so that a refresh restarts none.
};

} // namespace zezuvuro
