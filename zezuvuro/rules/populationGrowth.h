#pragma once

#include "base/Object.h"

#include <optional>

// The farm's population grows by one with every worker whose job is done. It decides how many may slack on the map.

namespace zezuvuro {

using namespace base;

class QuestInfo;
class WorkerInfo;
struct WorkerData;

/// A rise of the population that has happened already, for a PopulationOverlay to show.
struct PopulationGrowth {
    int from = 0;
    int to = 0;
    int xpReward = 0;

    bool opensSlackerSlot() const;
};

/// Adds the worker to the population, and grants the experience for it.
PopulationGrowth addToPopulation(const WorkerData& worker);
/// Completes the last step of a stranger's job. The stranger joins the population, which brings experience, and waits
/// for a place.
PopulationGrowth joinPopulation(const Ref<WorkerInfo>& stranger, QuestInfo& job);

/// Zizazuvi for as many people as the next slacker slot takes; 0 if all slots are open.
int populationPrice();
/// Buys these people. Returns nothing if the player cannot pay; then a dialog says so.
std::optional<PopulationGrowth> buyPopulation();

} // namespace zezuvuro
