#pragma once

#include "tests/support/ScreenWorld.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/homeScreen/moveMode/MoveMode.h"

namespace zezuvuro {

/// A ScreenWorld with what a player does on the home map. Tiles are scrolled into view before they are touched.
class MapWorld : public ScreenWorld {
public:
    using ScreenWorld::ScreenWorld;

    Ref<HomeScreenIsometricGrid> grid() const { return HomeScreen::current()->grid(); }
    Ref<HomeScreenScrollingContainer> scroller() const { return HomeScreen::current()->scroller(); }
    Ref<MoveMode> moveMode() const { return HomeScreen::current()->moveMode(); }
    Ref<HomeScreenIsometricGridInfo> map() const { return player()->homeIsometricGridInfo(); }

    /// The first tile with this key, or the one on this cell. Both throw if there is none.
    Ref<ZeIsometricTile> tile(std::string_view key) const;
    Ref<ZeIsometricTile> tile(int row, int column) const;
    /// Brings the tile to the middle of the screen, and returns a point of the stage where it takes touches.
    Point lookAt(const Ref<ZeIsometricTile>& tile);

    void tapTile(const Ref<ZeIsometricTile>& tile) { tap(lookAt(tile)); }
    /// Where nothing covers it.
    void tapVan();
    /// A long press, and then the release: a movable tile stays lifted.
    void holdTile(const Ref<ZeIsometricTile>& tile);
    /// Drags a lifted tile to a cell near enough to be on screen with it.
    void dragTile(const Ref<ZeIsometricTile>& tile, int row, int column);

    /// Both return when the map is complete and uncovered. A visit is to a copy of the own farm if no record is given.
    void visit(Value record = {});
    void goHome();

private:
    void waitForMap();
};

} // namespace zezuvuro
