#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/GridOutline.h"

namespace stage {
class Mesh;
}

namespace zezuvuro {

/// The ground of a land segment that is for sale: tall pale grass under mist, with a rope around it that is open at the
/// sign, and a dotted outline that shows while the player deals with it. It lies under all tiles, so it gets the
/// touches that none of them takes.
class LockedLand : public SpriteBase {
public:
    /// Dispatched for a touch that has not scrolled the map.
    static constexpr const char* TAPPED = "TAPPED";

    /// A part of the picture "wildLand", and the point of it that stands on the ground.
    struct Piece {
        Rectangle place;
        Point foot;
    };

    /// The sign stands on the cell `sign`: x is its row, y its column.
    LockedLand(std::span<const Rectangle> cells, Point sign, double tileWidth, double tileHeight);

    const Ref<GridOutline>& outline() const { return _landOutline; }
    /// The outline stays for a few seconds, and then fades.
    void fadeOutline();
    /// Lets the lawn come through, and removes itself.
    void giveWay();

private:
    void growMeadow(const Rectangle& cells);
    void growBorder(const Rectangle& cells);
    void stretchRope(const Rectangle& cells, Point sign);
    /// Draws the piece with its foot on this point of the grid.
    void add(const Piece& piece, Point cell, Point scale);
    void onTouch(Event& event);
    void forgetTap() { _tapStart.reset(); }

    const double _tileWidth;
    const double _tileHeight;
    Ref<Mesh> _meadow; // It takes the touches.
    Ref<Mesh> _border; // Tufts and rope.
    Ref<GridOutline> _landOutline;
    std::optional<Point> _tapStart; // On the stage. Gone once the touch cannot be a tap.
};

} // namespace zezuvuro
