#pragma once

#include "base/Value.h"

namespace zezuvuro {

/// What the device keeps for the next start: {"language", "contentQuality", "tweakables", "supportId"}, and as
/// "chosenLanguage" what the player has chosen, or "". Who changes one member writes the others back as they were.
struct CachedGameSettings {
    static constexpr const char* FILE_NAME = "gameSettings.dat";

    /// An empty record when there is none. One that cannot be read is deleted.
    static base::Value read();
    /// A device without room only loses the cache.
    static void write(const base::Value& settings);
    static void change(base::Name member, const base::Value& value);
};

} // namespace zezuvuro
