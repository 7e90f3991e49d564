#pragma once

namespace zezuvuro {

/// From the next load on, the player has accepted the terms and read the news, so that neither covers the farm. Call
/// it before the game starts.
void skipGreetings();

} // namespace zezuvuro
