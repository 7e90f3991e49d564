#pragma once

#include "base/Callback.h"

#include <optional>
#include <string>

namespace corvex {
class SpriteBase;
}

// The farm's population grows by one with every worker whose job is done. It decides how many may slack on the map.

namespace zezuvuro {

using namespace base;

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

/// Zizazuvi for the people that are missing until the next slacker slot; 0 if there is none left.
int populationPrice();
/// Invites them for this price. Empty if nobody is missing, or if the player cannot pay, who is then told so.
std::optional<PopulationGrowth> buyPopulation(int price);
/// Opens the dialog that sells them. The purchase is made even if the receiver of `onBought` has gone meanwhile.
void offerPopulation(WeakCallback<void(PopulationGrowth)> onBought);
/// Makes the button that leads to that offer glow.
void addPurchaseGlow(corvex::SpriteBase& button);

/// Without banned words, and on two lines if it is one long word.
std::string farmNameForSign(const std::string& farmName);

} // namespace zezuvuro
