#pragma once

#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// What drives out with the jobs: the player's van, which is vehicle 1, and what can be rented in its place.
struct VehicleData : Definition {
    using Definition::Definition;

    const int id = toInt(key());
    /// "van" or "rental".
    const std::string type = textOrThrow("type");
    /// Offered for rent.
    const bool available = flagOr("available", true);
    /// Start of the names of its art; the icon is this and "Icon".
    const std::string assetName = textOrThrow("assetName");
    // Seconds.
    const int rentalTime = intOr("rentalTime", 0);
    const int warningTime = intOr("warningTime", 0);
    const int jobTime = intOrThrow("jobTime");
    // Factors on what a job pays.
    const double coinMultiplier = numberOr("coinMultiplier", 1);
    const double expMultiplier = numberOr("xpMultiplier", 1);

    bool isRental() const { return type == "rental"; }
    std::string translatedName() const { return translated({"VEHICLE_", key(), "_NAME"}); }
    std::string translatedDescription() const { return translated({"VEHICLE_", key(), "_DESCRIPTION"}); }

    static Ref<VehicleData> getVehicleById(int id) { return findDefinition<VehicleData>(numberToText(id)); }
    /// The one that rides along for free at the moment, if any.
    static Ref<VehicleData> getFreeVehicleData();
};

} // namespace zezuvuro
