#pragma once

#include "base/Value.h"

namespace zezuvuro {

using namespace base;

// The replies to a load and to a save carry news for several managers. A new reader is one line in the table in
// ReplyReaders.cpp. A reader that fails is logged; the others still run, and the load or save still counts.

/// Call once the player and all saved parts are restored.
void readLoadReply(const Value& reply);
void readSaveReply(const Value& reply);

} // namespace zezuvuro
