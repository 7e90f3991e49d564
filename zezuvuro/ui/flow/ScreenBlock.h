#pragma once

#include "base/Hold.h"

namespace zezuvuro {

using namespace base;

/// Swallows all touches for as long as the hold lasts, or until a restart. The connection dialogs and fatal errors lie
/// above the block and stay usable.
[[nodiscard]] Ref<Hold> blockScreen();
bool isScreenBlocked();

} // namespace zezuvuro
