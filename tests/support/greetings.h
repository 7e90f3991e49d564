#pragma once

namespace zezuvuro {

/// From the next load on, the player has accepted the terms, read the news and had the daily reward, so that none of
/// them covers the farm. Call it before the game starts.
void skipGreetings();
/// Likewise, the game finds no tutorials.
void skipTutorials();

} // namespace zezuvuro
