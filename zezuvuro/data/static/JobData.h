#pragma once

#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// How the jobs of some player levels are drawn.
struct JobData : Definition {
    using Definition::Definition;

    static constexpr int regularType = 0;
    static constexpr int mysterySeedType = 1;

    const int jobType = intOr("jobType", 0);
    const int minLevel = intOrThrow("minLevel");
    const int maxLevel = intOrThrow("maxLevel");
    // Number of different items.
    const int minJobItems = intOrThrow("minJobItems");
    const int maxJobItems = intOrThrow("maxJobItems");
    /// Added to the quantity of a job for a single item.
    const int singleItemModifier = intOr("singleItemModifier", 0);
    /// Growth of the quantities with the level.
    const double quantityMod = numberOr("quantityMod", 0);
    // Ranges of the factors on what the job pays.
    const double minXpReward = numberOrThrow("minXPReward");
    const double maxXpReward = numberOrThrow("maxXPReward");
    const double minGoldReward = numberOrThrow("minGoldReward");
    const double maxGoldReward = numberOrThrow("maxGoldReward");

    static std::vector<Ref<JobData>> getJobDataForType(int type);
    static bool hasMysterySeedJobDataAvailable();
};

/// How many of one item, whose key the record has, the jobs of each type ask for.
struct JobItemSettingsData : Definition {
    struct Quantity {
        int min = 0;
        int max = 0;
    };

    JobItemSettingsData(std::string key, const Value& data);

    /// Without an own range, a job type takes the first one that there is.
    static Quantity getQuantityDataForJobItem(std::string_view itemId, int type);
    /// Whether jobs of this type ask for the item at all.
    static bool itemAvailable(std::string_view itemId, int type);

private:
    Quantity quantity(int type) const;

    std::vector<std::pair<std::string, Quantity>> _quantities; // By job type.
};

} // namespace zezuvuro
