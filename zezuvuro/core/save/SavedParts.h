#pragma once

#include "base/Value.h"

namespace zezuvuro {

using namespace base;

/// The managers that keep a part of the player's record under a key of their own. A new one is one line in the table
/// in SavedParts.cpp: it needs serialize() and deserialize(), and its reset(), if it has one, is called at each
/// restart.
struct SavedParts {
    /// Gives each manager its part, or null, in the order of the table. If this throws, the player must not be saved.
    static void restore(const Value& record);
    static void save(Value& record);
    /// Copies the parts unread, for a save that is sent before the managers are restored.
    static void copy(const Value& loadedRecord, Value& record);
    /// In reverse order. A manager that fails does not keep the others from ending.
    static void end();
};

} // namespace zezuvuro
