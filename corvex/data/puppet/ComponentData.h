#pragma once

#include "stage/Geometry.h"

#include "base/Object.h"

namespace corvex {

using namespace base;
using namespace stage;

/// What one component of a puppet is. The last fields belong to some kinds only.
struct ComponentData : Object {
    enum Kind { sprite, slavePuppet, pixel, screenTint, container };

    std::string name;
    Kind kind = container;
    std::string textureName;   ///< Of a sprite.
    Point offset;              ///< The point of its texture that keyframes place, as parts of its width and height.
    std::string puppetFileKey; ///< Of a puppet in the puppet.
    Color color = 0;           ///< Of a pixel, 0xAARRGGBB.
    double scale = 1;          ///< Of a pixel: its side is 1 / scale.
};

} // namespace corvex
