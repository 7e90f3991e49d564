#pragma once

#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// What workers give for their tasks, and how rare those are who come. Only the first record counts.
struct WorkerTaskData : Definition {
    WorkerTaskData(std::string key, const Value& data);

    const double baseXp = numberOrThrow("baseXp");
    /// Share of the base that chance may add.
    const double variationMod = numberOr("variationMod", 0);
    const double levelMod = numberOrThrow("levelMod");
    // By rarity, from regular to premium.
    const std::vector<double> xpModifiers = listOf<double>("xpModifiers");
    const std::vector<int> rarityWeights = listOf<int>("rarityWeights");
    // The same for a worker who joins the population.
    const double populationRewardBaseXp = numberOrThrow("populationRewardBaseXp");
    const std::vector<double> populationRewardXpModifiers = listOf<double>("populationRewardXpModifiers");

    /// Throws when the content has none.
    static Ref<WorkerTaskData> getData();
};

} // namespace zezuvuro
