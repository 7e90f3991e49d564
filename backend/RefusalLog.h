#pragma once

#include <chrono>
#include <mutex>
#include <string_view>

namespace backend {

/// Says on the standard error output which requests were refused, and why. Whoever reaches the port can have as many
/// refused as they like: so only some lines a second are written, and nobody waits for a terminal that stands still.
/// What was left out is counted. May be used on any thread.
class RefusalLog {
public:
    /// A request without the right signature comes from a stranger. Strangers cannot crowd out what players run into.
    enum class From { players, strangers };
    void write(From from, std::string_view path, std::string_view problem);

private:
    static constexpr int mostPerSecond = 5;

    std::mutex _door;
    std::chrono::steady_clock::time_point _second; ///< When it began.
    int _lines[2] = {};                            ///< In this second, from players and from strangers.
    int _omitted = 0;
};

} // namespace backend
