#pragma once

#include "zezuvuro/data/static/ContraptionProductSlotData.h"
#include "zezuvuro/data/static/InputResourceData.h"
#include "zezuvuro/data/static/IUnlockData.h"

#include <optional>

namespace zezuvuro {

struct UpgradeData;
class PlayerView;

/// The plots that one level of a generator gives power to, numbered from 1 on each floor.
struct GeneratorUpgradeData : DataReader {
    using DataReader::DataReader;

    int plotStart = intOrThrow("plotStart");
    int plotEnd = intOrThrow("plotEnd");

    /// What buying a plot takes; empty for one that need not be bought.
    Ref<UpgradeData> plot(int number) const;

private:
    Value _plots = recordOrNothing("plots");
};

/// One level of something that can be upgraded: "stash3" is the stash at level 3.
///
/// Types are "stash", "storage", "workerStorage", "decorationStorage", "dispensary", "busStop", "vehicle", "generator",
/// "plot", "growLight", "waterPump" and the keys of the production buildings.
///
/// Floors of the grow room count from 1 for generators, and from 0 for lights and pumps. Those of the first floor have
/// the plain key of type and level.
struct UpgradeData : IUnlockData {
    UpgradeData(std::string key, const Value& data);

    const std::string type = textOrThrow("type");
    const int level = intOrThrow("level");
    const int floor = intOr("floor", 0);
    /// Seconds of building.
    const int upgradeTime = intOr("buildUpgradeTime", 0);
    /// The price in coins or zizazuvi, and materials.
    const std::vector<InputResourceData> requirements = read("requirements", readPrice);
    /// Levels with the same one look the same.
    const int artState = intOr("artState", 0);

    // What the level brings. Each type has its own; the others read 0, "" or nothing.
    /// Stash and storages: how much fits in.
    const int capacity = typeData().intOr("capacity", 0);
    /// Storage and dispensary.
    const std::string layout = typeData().textOr("layout", "");
    /// Dispensary: factor on the coins for what it sells.
    const double sellMultiplier = typeData().numberOr("sellMultiplier", 0);
    /// Vehicle: places on the job board.
    const int jobSlot = typeData().intOr("jobSlot", 0);
    const std::optional<GeneratorUpgradeData> generator = typeDataWith<GeneratorUpgradeData>("plotStart");
    /// Production buildings: what the level makes. Level 0 makes nothing.
    const std::optional<ContraptionProductSlotData> product = typeDataWith<ContraptionProductSlotData>("output");

    /// "coins" or "zizazuvi", whichever is the price; "" when it costs neither.
    std::string getUpgradeCurrency() const;
    int getUpgradeCost() const;
    /// Whether the player's level allows it and, if that is to be checked too, they hold what it takes.
    bool canUpgrade(const PlayerView& player, bool resourceCheck = true) const;

    virtual std::string translatedName() const { return Localization::translate(untranslatedName()); }
    std::string translatedUnlockName() const override;
    std::string untranslatedName() const;
    /// For analytics.
    std::string untranslatedUnlockName() const;

    /// The level without a floor, or the one of that floor.
    static Ref<UpgradeData> getData(std::string_view type, int level);
    static Ref<UpgradeData> getData(std::string_view type, int level, int floor);
    /// All that match; -1 matches everything. A type that has nothing for a floor is there what it is without one.
    static std::vector<Ref<UpgradeData>> getAllData(std::string_view type, int level = -1, int floor = -1);
    static int getTypeCount(std::string_view type);
    /// The highest level that the player's own level allows; -1 when it allows none.
    static int getMaxLevelForPlayer(std::string_view type, int floor);

private:
    DataReader typeData() const;
    template <class T> std::optional<T> typeDataWith(std::string_view key) const
    {
        Value typeData = recordOrNothing("typeData");
        if (typeData.isAbsent() || !typeData.has(key))
            return {};
        return inside("typeData", [&] { return T(typeData); });
    }
};

} // namespace zezuvuro
