#pragma once

#include "base/Value.h"

#include <vector>

namespace zezuvuro {

/// What a player has written and no backend has taken yet: {"timestamp", "recipientId", "message"}. The device keeps
/// it, since the game may be closed while there is no connection.
struct UnsentMessages {
    static constexpr const char* FILE_NAME = "letters.dat";

    static std::vector<base::Value> read(int uid);
    /// A device without room only warns in the log: the game still has them.
    static void write(int uid, const std::vector<base::Value>& messages);
};

} // namespace zezuvuro
