#pragma once

#include <compare>

namespace zezuvuro {

/// A moment on the game clock: milliseconds since 1970-01-01 in UTC, as the server has it. Everything that grows, runs
/// or waits in the game ends at such a moment, and goes on while the app is closed.
struct GameTime {
    double millis = 0;

    double seconds() const { return millis / 1000; }

    auto operator<=>(const GameTime&) const = default;
    /// Milliseconds between the two.
    friend double operator-(GameTime later, GameTime earlier) { return later.millis - earlier.millis; }
    friend GameTime operator+(GameTime time, double moreMillis) { return {time.millis + moreMillis}; }
};

} // namespace zezuvuro
