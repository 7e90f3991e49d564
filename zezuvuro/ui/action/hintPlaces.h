#pragma once

#include "stage/Geometry.h"

#include <optional>
#include <vector>

namespace zezuvuro {

using namespace stage;

/// What the arrow and the text of a hint have to share the stage with. All areas are on the stage.
struct HintSurroundings {
    Rectangle stage;
    Rectangle target = {};                ///< What the arrow points at. Empty if there is none.
    Rectangle goal = {};                  ///< Where a drag leads. Empty if there is none.
    std::vector<Rectangle> contents = {}; ///< Texts and buttons, which the player may want to read first.
    std::vector<Rectangle> pictures = {}; ///< They count less.
};

struct ArrowPlace {
    enum Side { above, below, left, right };

    Side side = above;   ///< Where the arrow comes from.
    Point tip = {};      ///< In the target, near its edge.
    double rotation = 0; ///< 0 points down, a quarter turn left.
    Rectangle room = {}; ///< What the arrow covers while it bobs.
};

ArrowPlace arrowFrom(ArrowPlace::Side side, const Rectangle& target);
/// Prefers an arrow from above. It comes from another side if it would leave the stage there, or cover more.
ArrowPlace placeArrow(const HintSurroundings& around);

/// The middle of a text bubble of this size. It lies between `top` and `bottom`, at the first unless it covers
/// something there. What the hint is about counts more than other contents. It stays at the height `last` of the text
/// before, if no place covers less.
Point placeBubble(
    const HintSurroundings& around, Point size, double top, double bottom, std::optional<double> last = {});

} // namespace zezuvuro
