#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/GridOutline.h"

namespace zezuvuro {

/// The ground of a land segment that is for sale: a veil over it, and a dotted outline that shows while the player
/// deals with it. It lies under all tiles, so it gets the touches that none of them takes.
class LockedLand : public SpriteBase {
public:
    /// Dispatched for a touch that has not scrolled the map.
    static constexpr const char* TAPPED = "TAPPED";

    LockedLand(std::span<const Rectangle> cells, double tileWidth, double tileHeight);

    const Ref<GridOutline>& outline() const { return _landOutline; }
    /// The outline stays for a few seconds, and then fades.
    void fadeOutline();

private:
    void onTouch(Event& event);

    Ref<GridOutline> _landArea;
    Ref<GridOutline> _landOutline;
    std::optional<Point> _tapStart; // On the stage. Gone once the touch cannot be a tap.
};

} // namespace zezuvuro
