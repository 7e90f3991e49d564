#include "tests/support/MapWorld.h"

#include "corvex/utils/IsometricUtils.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/Vehicle.h"

namespace zezuvuro {

Ref<ZeIsometricTile> MapWorld::tile(std::string_view key) const
{
    if (Ref<ZeIsometricTile> found = grid()->getTileByKey(key))
        return found;
    throw Error("The map has no \"", key, "\".");
}

Ref<ZeIsometricTile> MapWorld::tile(int row, int column) const
{
    if (auto found = as<ZeIsometricTile>(grid()->getTile(row, column)))
        return found;
    throw Error("Nothing stands on ", row, ", ", column, ".");
}

Point MapWorld::lookAt(const Ref<ZeIsometricTile>& tile)
{
    const Point cells{tile->isoBounds().width, tile->isoBounds().height};
    const Point middle = IsometricUtils::isoToScreen(cells * 0.5, grid()->tileWidth(), grid()->tileHeight());
    scroller()->stopScrolling();
    scroller()->centerOnPoint(middle, tile, false);
    pass(0.1);
    for (double height = 10; height < 200; height += 10) {
        const Point point = tile->localToGlobal(middle - Point{0, height});
        if (tile->contains(*stage()->hitTest(point)))
            return point;
    }
    return tile->localToGlobal(middle);
}

void MapWorld::tapVan()
{
    lookAt(tile("jobBoard"));
    const Ref<Vehicle> van = HomeScreen::current()->vehicle();
    Point point;
    for (double height = 20; height < 80; height += 10) { // A gizmo's bubble may cover a part of it.
        point = van->localToGlobal({0, -height});
        if (van->contains(*stage()->hitTest(point)))
            break;
    }
    tap(point);
}

void MapWorld::holdTile(const Ref<ZeIsometricTile>& tile)
{
    hand().press(lookAt(tile));
    pass(1.4);
    hand().release();
    pass(settleSeconds);
}

void MapWorld::dragTile(const Ref<ZeIsometricTile>& tile, int row, int column)
{
    const Point from = lookAt(tile);
    const Point target =
        IsometricUtils::isoToScreen({double(row), double(column)}, grid()->tileWidth(), grid()->tileHeight());
    drag(from, from + target - tile->position());
}

void MapWorld::visit(Value record)
{
    const auto farm = make<PlayerInfo>();
    farm->deserialize(record.isRecord() ? record.copy() : player()->serialize());
    visitFriend(farm);
    waitForMap();
}

void MapWorld::goHome()
{
    returnHome();
    waitForMap();
}

void MapWorld::waitForMap()
{
    waitUntil([this] {
        return HomeScreen::current() && grid()->showsCurrentFarm() && grid()->isComplete()
            && !Hud::isScreenTransitionInProgress();
    });
}

} // namespace zezuvuro
