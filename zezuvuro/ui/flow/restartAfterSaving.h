#pragma once

namespace zezuvuro {

/// Restarts the game fully without losing the last seconds of play. The screen is blocked until the save is answered,
/// or for a few seconds at most.
void restartAfterSaving();

} // namespace zezuvuro
