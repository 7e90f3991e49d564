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
    /// The player may have done something else with the item since they sent it to the map.
    enum class State {
        ready,
        isGone, ///< It is not where it was any more.
        noRoom, ///< For another slacker.
    };

    Ref<corvex::IsometricTileInfo> tileInfo;
    std::string name;         ///< Translated.
    std::string source;       ///< Where the item came from.
    Ref<Object> returnScreen; ///< The screen that the map gives way to again, if any.
    /// Asked when its turn has come, and again when its place is confirmed. Without it, the item is always ready.
    Callback<State()> check;
    /// Called when its turn has come. Until then the item stays what and where it is.
    Callback<> onTurn;
    /// Whether the item was placed. Not called for one that comes with its position.
    Callback<void(bool isPlaced)> callback;
    /// Without one, the player chooses.
    std::optional<Cell> position;
    bool isTaken = false; ///< Set by the map that will answer.

    State state() const { return check ? check() : State::ready; }
};

} // namespace zezuvuro
