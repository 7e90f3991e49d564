#include "backend/FarmClock.h"

#include <cmath>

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
    const double system = _systemMillis();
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
