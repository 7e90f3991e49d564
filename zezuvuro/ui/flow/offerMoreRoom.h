#pragma once

#include "base/Callback.h"

#include <string_view>

namespace zezuvuro {

/// Says that the "stash", "storage", "decorationStorage" or "workerStorage" is full. The dialog leads to
/// its upgrade, or calls `onAccept` instead, unless no level is left beyond the one that it has or is getting.
void offerMoreRoom(std::string_view store, base::Callback<> onAccept = {});

} // namespace zezuvuro
