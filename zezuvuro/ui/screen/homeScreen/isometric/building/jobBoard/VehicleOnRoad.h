#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

namespace zezuvuro {

class Vehicle;

/// Draws a vehicle that drives away or comes back at its place on the road, so that the map sorts it among what it
/// passes. The vehicle stays an item of the job board, which stands still.
class VehicleOnRoad : public ZeIsometricTile {
public:
    VehicleOnRoad(const Ref<Vehicle>& vehicle, double tileWidth, double tileHeight);

    void onUpdateBeforeChildren(double millis) override;
    void render(Painter& painter) override;

private:
    void onPhaseChanged();
    void sortMap();
    void follow(Vehicle& vehicle);

    WeakRef<Vehicle> _vehicle;
    Point _sortedCell;
};

} // namespace zezuvuro
