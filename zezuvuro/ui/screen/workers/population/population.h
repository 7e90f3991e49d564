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

class PlayerInfo;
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

/// Zizazuvi for as many people as the next slacker slot takes; 0 if all slots are open.
int populationPrice();
/// Buys these people for the price. Returns nothing if all slots are open, or if the player cannot pay; then a dialog
/// says so.
std::optional<PopulationGrowth> buyPopulation(int price);
/// Opens the dialog that sells the people up to the next slacker slot. The purchase is made even if the receiver of
/// `onBought` has gone meanwhile.
void offerPopulation(WeakCallback<void(PopulationGrowth)> onBought);
/// Makes the button that opens the offer glow.
void addPurchaseGlow(corvex::SpriteBase& button);

/// The name without banned words, and on two lines if it is one long word.
std::string farmNameForSign(const std::string& farmName);
/// That of Zodav's farm is in the player's language.
std::string farmNameForSign(const PlayerInfo& farm);

} // namespace zezuvuro
