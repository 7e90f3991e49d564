#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/VehicleOnRoad.h"

#include "corvex/core/GameLoop.h"
#include "corvex/ui/isometric/IsometricGrid.h"
#include "stage/Painter.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/Vehicle.h"

namespace zezuvuro {

VehicleOnRoad::VehicleOnRoad(const Ref<Vehicle>& vehicle, double tileWidth, double tileHeight) : _vehicle(vehicle)
{
    setSnapToPixels(false);
    setTouchable(false);
    _tileWidth = tileWidth;
    _tileHeight = tileHeight;
    vehicle->listen(Vehicle::PHASE_CHANGED, method<&VehicleOnRoad::onPhaseChanged>(this));
}

/// It comes back from another place than the one where it has left, and the barn has to hide it there at once.
void VehicleOnRoad::onPhaseChanged()
{
    const Ref<Vehicle> vehicle = _vehicle.lock();
    if (!vehicle || !vehicle->isDriving() || !vehicle->stage())
        return;
    follow(*vehicle);
    sortMap();
}

/// By itself the map sorts its tiles for those who walk: too seldom for a vehicle.
void VehicleOnRoad::sortMap()
{
    _sortedCell = _isoBounds.center();
    if (const auto grid = as<IsometricGrid>(parent()))
        grid->depthSortTiles();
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
    constexpr double cellsBetweenSorts = 0.05;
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
    if (cell.distanceTo(_sortedCell) > cellsBetweenSorts) // Not at once: the map is updating its tiles.
        GameLoop::instance()->queueForNextRunLoop(method<&VehicleOnRoad::sortMap>(this));
}

void VehicleOnRoad::render(Painter& painter)
{
    if (const Ref<Vehicle> vehicle = _vehicle.lock(); vehicle && vehicle->visible() && vehicle->isDriving())
        painter.draw(*vehicle->body());
}

} // namespace zezuvuro
