#pragma once

#include "corvex/ui/widget/ScrollingContainer.h"

namespace zezuvuro {

using namespace corvex;

/// The view of the farm's map, as large as the stage. It stays on the ground, which is its item "bg", and within
/// the diamond around the land.
///
/// Layout key "customBounds": the diamond's left, top, right and bottom corners, as points {x, y} of the map.
class HomeScreenScrollingContainer : public ScrollingContainer {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// The part of the map that is seen.
    Rectangle view() const;

protected:
    bool checkAndEnforceBounds() override;

private:
    void fillStage();
    /// The shortest way of the view back behind the first edge that it has crossed.
    std::optional<Point> wayBack() const;

    std::vector<Point> _customBounds;
};

} // namespace zezuvuro
