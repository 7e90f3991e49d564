#pragma once

#include "base/Value.h"

namespace zezuvuro {

using namespace base;

/// The game's real content, packed as the backend serves it.
struct GameContent {
    Value settings;  ///< The settings reply, in English.
    Value newPlayer; ///< The record of someone who plays for the first time.

    /// Read at the first call. The records are for reading: copy() what is changed.
    static const GameContent& read();
};

} // namespace zezuvuro
