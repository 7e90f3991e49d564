#pragma once

#include "base/Callback.h"

#include <string_view>

namespace zezuvuro {

/// Says that the "stash", "storage", "decorationStorage" or "workerStorage" is full. Unless the store has its highest
/// level or is being upgraded to it, the dialog's button opens the upgrade, or calls `onAccept` if that is given.
void offerMoreRoom(std::string_view store, base::Callback<> onAccept = {});

} // namespace zezuvuro
