#pragma once

#include "backend/Services.h"

namespace backend {

/// The time by which the farms of this backend live. It follows the system's clock, but does not go back with it: a
/// plant is ripe at a point in time, so after an evening with the clock a year ahead, it would take that year. Where
/// the system's clock is behind, it goes on as time really passes, wherever that clock is set to meanwhile.
class FarmClock {
public:
    /// How long this machine has been on, asleep or not. Nobody can set that.
    static double uptimeMillis();

    explicit FarmClock(Database& database, Services::Clock systemMillis = Services::systemMillis,
        Services::Clock uptimeMillis = FarmClock::uptimeMillis);

    double operator()();

private:
    void noteAhead(double aheadMillis);

    Database& _database;
    Services::Clock _systemMillis, _uptimeMillis;
    double _latestMillis;
    double _latestUptimeMillis;
    double _storedAheadMillis; // Of the system's clock.
    bool _hasBegun = false;    // False until the system's clock is set.
};

} // namespace backend
