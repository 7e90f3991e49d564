#pragma once

#include "base/Value.h"
#include "zezuvuro/core/CoreEngine.h"

namespace zezuvuro {

/// What the player's record and the managers do at each stage of a start, and at a restart. A manager that only
/// saves, restores and resets its part needs no line here, but one in SavedParts.cpp.
struct PlayerSession {
    /// An empty record, and its analytics. Once for each full start.
    static void prepare();
    /// The record is loaded: each manager gets its part of the backend's reply. When this throws, nothing can be saved.
    static void restore(const Value& reply);
    /// The farm is built: time runs on, and what came meanwhile is handed out.
    static void begin();
    /// The loading screen is gone: the dialogs that open by themselves.
    static void greet();
    /// The screens are gone. What fails to end does not keep the rest from it.
    static void end(CoreEngine::Restart restart);
};

} // namespace zezuvuro
