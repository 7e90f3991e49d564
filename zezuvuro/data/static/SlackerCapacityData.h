#pragma once

#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// How many idle workers a farm of some population may have on its map.
struct SlackerCapacityData : Definition {
    using Definition::Definition;

    const int minPopulationNum = intOrThrow("minPopulationNum");
    const int maxPopulationNum = intOrThrow("maxPopulationNum");
    const int capacity = intOrThrow("capacity");
    /// Zizazuvi that buy this capacity before the population is reached.
    const int cost = intOr("cost", 0);

    static int getSlackerCapacityForPopulation(int population);
    /// The capacity before the last step up; 0 on the first step.
    static int getPreviousCapacity(int population);
    // 0 at the highest capacity.
    static int getNumPopulationUntilNextSlacker(int population);
    static int getCostForNextCapacity(int population);
};

} // namespace zezuvuro
