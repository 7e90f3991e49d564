#include "backend/FarmClock.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <utility>

namespace backend {

double FarmClock::uptimeMillis()
{
    timespec uptime{};
    ::clock_gettime(CLOCK_BOOTTIME, &uptime);
    return std::floor(static_cast<double>(uptime.tv_sec) * 1e3 + static_cast<double>(uptime.tv_nsec) / 1e6);
}

FarmClock::FarmClock(Database& database, Services::Clock systemMillis, Services::Clock uptimeMillis)
    : _database(database)
    , _systemMillis(std::move(systemMillis))
    , _uptimeMillis(std::move(uptimeMillis))
    , _latestMillis(database.numberOf("SELECT IFNULL(MAX(playedAt), 0) FROM profiles"))
    , _latestUptimeMillis(_uptimeMillis())
    , _storedAheadMillis(database.numberOf("SELECT aheadMillis FROM clock"))
{
}

double FarmClock::operator()()
{
    // With an empty battery, a machine begins in 1970 or on the day of its system until it has asked the network. How
    // far the farms are ahead of that must not be stored: the next game would add it to the right time.
    constexpr double earliestSetMillis = 1.79e12; // September 2026
    const double system = _systemMillis(), uptime = _uptimeMillis();
    _latestMillis += uptime - std::exchange(_latestUptimeMillis, uptime);
    if (system < earliestSetMillis)
        return _latestMillis = std::max(system, _latestMillis);

    if (!std::exchange(_hasBegun, true) && system < _latestMillis) // Time has also passed since the last game.
        _latestMillis = std::max(_latestMillis, system + _storedAheadMillis);
    _latestMillis = std::max(system, _latestMillis);
    noteAhead(_latestMillis - system);
    return _latestMillis;
}

void FarmClock::noteAhead(double aheadMillis)
{
    constexpr double smallestStoredMillis = 1000; // Clocks that are kept right go back a little all the time.
    if (std::abs(aheadMillis - _storedAheadMillis) < smallestStoredMillis)
        return;
    _database.run("UPDATE clock SET aheadMillis = ?", aheadMillis);
    _storedAheadMillis = aheadMillis;
}

} // namespace backend
