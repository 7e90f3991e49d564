#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/VehicleOnRoad.h"

#include "stage/Painter.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/Vehicle.h"

namespace zezuvuro {

VehicleOnRoad::VehicleOnRoad(const Ref<Vehicle>& vehicle, double tileWidth, double tileHeight) : _vehicle(vehicle)
{
    setSnapToPixels(false);
    setTouchable(false);
    _tileWidth = tileWidth;
    _tileHeight = tileHeight;
}

void VehicleOnRoad::onUpdateBeforeChildren(double millis)
{
    ZeIsometricTile::onUpdateBeforeChildren(millis);
    if (const Ref<Vehicle> vehicle = _vehicle.lock(); vehicle && vehicle->stage() && vehicle->isDriving())
        follow(*vehicle);
}

/// Stands between the wheels. The pivot keeps the vehicle's own space where it is.
void VehicleOnRoad::follow(Vehicle& vehicle)
{
    constexpr double wheelsAboveEdge = 0.3; // Of the picture's height.
    constexpr double length = 1.6, breadth = 0.5;
    const Rectangle picture = vehicle.body()->getBounds(parent());
    const Point wheels{picture.x + picture.width / 2, picture.bottom() - picture.height * wheelsAboveEdge};
    const Point origin = vehicle.getTransformationMatrix(parent()).transform(Point{});
    setPosition(wheels);
    setPivotX(wheels.x - origin.x);
    setPivotY(wheels.y - origin.y);
    const Point cell{wheels.x / _tileWidth - wheels.y / _tileHeight, wheels.x / _tileWidth + wheels.y / _tileHeight};
    const Point way = cell - _isoBounds.center();
    if (std::abs(way.x) != std::abs(way.y)) { // It moves.
        const bool isAlongRows = std::abs(way.x) > std::abs(way.y);
        _isoBounds.width = isAlongRows ? length : breadth;
        _isoBounds.height = isAlongRows ? breadth : length;
    }
    _isoBounds.x = cell.x - _isoBounds.width / 2;
    _isoBounds.y = cell.y - _isoBounds.height / 2;
}

void VehicleOnRoad::render(Painter& painter)
{
    if (const Ref<Vehicle> vehicle = _vehicle.lock(); vehicle && vehicle->visible() && vehicle->isDriving())
        painter.draw(*vehicle->body());
}

} // namespace zezuvuro
