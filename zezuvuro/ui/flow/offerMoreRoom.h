#pragma once

#include "base/Callback.h"

#include <string_view>

namespace zezuvuro {

// For the "stash", "storage", "decorationStorage" and "workerStorage".

/// Says that the store is full. If its next level is open to the player, or being built, the dialog's button leads
/// there, or calls `onAccept` if that is given.
void offerMoreRoom(std::string_view store, base::Callback<> onAccept = {});
/// The same for players who have just asked for more room: the upgrade opens at once, or the dialog says why it cannot.
void makeMoreRoom(std::string_view store);

} // namespace zezuvuro
