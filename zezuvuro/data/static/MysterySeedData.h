#pragma once

#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// One plant that a mystery seed can turn into, for players of some levels.
struct MysterySeedData : Definition {
    using Definition::Definition;

    const std::string plant = textOrThrow("plant");
    const int weight = intOrThrow("weight");
    const int minLevel = intOrThrow("minLevel");
    const int maxLevel = intOrThrow("maxLevel");

    static std::vector<Ref<MysterySeedData>> getAvailableMysterySeeds(int playerLevel);
    /// A roll by weight; empty when no outcome is available.
    static Ref<MysterySeedData> getRandomMysterySeed(int playerLevel);
    /// Those whose plant exists.
    static std::vector<Ref<MysterySeedData>> getAllOutcomes();
};

/// What mystery seeds cost: each one bought on a day has its price in zizazuvi, the last price holds for all further.
struct MysterySeedSettingsData : Definition {
    MysterySeedSettingsData(std::string key, const Value& data);

    const std::vector<int> costs = listOf<int>("costs");

    /// Without prices there is no offer.
    static bool hasPrices() { return !allDefinitions<MysterySeedSettingsData>().empty(); }
    static int getCostForNextSeed(int boughtToday);
    static int getMaxCost();
};

} // namespace zezuvuro
