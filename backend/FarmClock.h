#pragma once

#include "backend/Services.h"

#include <optional>

namespace backend {

/// The time by which the farms of this backend live. It follows the system's clock, but does not go back with it: a
/// plant is ripe at a point in time, so after an evening with the clock a year ahead, it would take that year.
class FarmClock {
public:
    explicit FarmClock(Database& database, Services::Clock systemMillis = Services::systemMillis);

    double operator()();

private:
    Database& _database;
    Services::Clock _systemMillis;
    double _latestMillis;
    double _aheadMillis; // Of the system's clock.
    double _storedAheadMillis;
    std::optional<double> _unsetMillis; // What the system's clock has shown last, if it was not set yet.
};

} // namespace backend
