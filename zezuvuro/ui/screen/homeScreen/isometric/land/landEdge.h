#pragma once

#include "stage/Mesh.h"

#include <span>

namespace zezuvuro {

/// Light on the lawn along the border of the player's land, and shade beyond it. Rectangles are in cells. The border is
/// left open on roads and water, and towards land that is for sale, which has a rope around it.
stage::Ref<stage::Mesh> drawLandEdge(std::span<const stage::Rectangle> ownLand,
    std::span<const stage::Rectangle> landForSale, double tileWidth, double tileHeight);

} // namespace zezuvuro
