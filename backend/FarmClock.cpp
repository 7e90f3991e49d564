#include "backend/FarmClock.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace backend {

FarmClock::FarmClock(Database& database, Services::Clock systemMillis)
    : _database(database)
    , _systemMillis(std::move(systemMillis))
    , _latestMillis(database.numberOf("SELECT IFNULL(MAX(playedAt), 0) FROM profiles"))
    , _aheadMillis(database.numberOf("SELECT aheadMillis FROM clock"))
    , _storedAheadMillis(_aheadMillis)
{
}

double FarmClock::operator()()
{
    constexpr double smallestStoredMillis = 1000; // Clocks that are kept right go back a little all the time.
    constexpr double earliestSetMillis = 1.79e12; // With an empty battery a machine begins in 1970 or on the day of its
                                                  // system, which is older than this program.
    const double system = _systemMillis();
    if (system < earliestSetMillis) {
        const double passed = system - std::exchange(_unsetMillis, system).value_or(system);
        return _latestMillis = std::max(system, _latestMillis + std::max(0.0, passed));
    }
    _unsetMillis.reset();
    if (system >= _latestMillis)
        _aheadMillis = 0;
    else if (system + _aheadMillis < _latestMillis)
        _aheadMillis = _latestMillis - system;
    _latestMillis = system + _aheadMillis;

    if (std::abs(_aheadMillis - _storedAheadMillis) >= smallestStoredMillis) {
        _database.run("UPDATE clock SET aheadMillis = ?", _aheadMillis);
        _storedAheadMillis = _aheadMillis;
    }
    return _latestMillis;
}

} // namespace backend
