#pragma once

#include "base/Value.h"
#include "corvex/core/assets/cache/CacheItem.h"

#include <vector>

namespace zezuvuro {

using namespace base;

/// The game's settings, which the backend sends at each full start: what exists in the game, tunables, texts, and the
/// list of files. What the next start needs of them is kept on the device.
struct GameSettings {
    static constexpr const char* TEXTS_FILE_NAME = "localization.dat";

    /// The parameters of the request for settings: the player's choices, or those of the device.
    static Value request();
    /// Makes the reply the settings of the running game. Throws when something indispensable is missing.
    static void use(const Value& reply);
    /// The files that the game needs on the device.
    static std::vector<corvex::CacheItem> files(const Value& reply);

    /// Passes the tunables to the recovery of damaged downloads; before there are any, the ones that were kept.
    static void setUpRecovery(const Value& keptTunables = {});
};

} // namespace zezuvuro
