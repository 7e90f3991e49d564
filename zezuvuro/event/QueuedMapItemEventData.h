#pragma once

#include "base/Callback.h"

#include <optional>
#include <string>

namespace corvex {
class IsometricTileInfo;
}

namespace zezuvuro {

using namespace base;

/// Something new for the home map, on its way to a place there: part of "PLAYER_INFO_UPDATED".
struct QueuedMapItemEventData : Object {
    struct Cell {
        int row;
        int column;
    };

    Ref<corvex::IsometricTileInfo> tileInfo;
    std::string source;       ///< Where the item came from.
    Ref<Object> returnScreen; ///< The screen that the map gives way to again, if any.
    /// Whether the item was placed. Not called for one that comes with its position.
    Callback<void(bool isPlaced)> callback;
    /// Without one, the player chooses.
    std::optional<Cell> position;
    bool isTaken = false; ///< Set by the map that will answer.
};

} // namespace zezuvuro
