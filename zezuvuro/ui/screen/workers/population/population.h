#pragma once

#include "zezuvuro/rules/askToPay.h"
#include "zezuvuro/rules/populationGrowth.h"

#include <string>

namespace corvex {
class SpriteBase;
}

namespace zezuvuro {

class PlayerInfo;

/// The people up to the next slacker slot. `buy` calls buyPopulation().
Deal populationDeal(Callback<> buy);
/// Opens the dialog that sells them. The purchase is made even if the receiver of `onBought` has gone meanwhile.
void offerPopulation(WeakCallback<void(PopulationGrowth)> onBought);
/// Makes the button that opens the offer glow.
void addPurchaseGlow(corvex::SpriteBase& button);

/// The name without banned words, and on two lines if it is one long word.
std::string farmNameForSign(const std::string& farmName);
/// That of Zodav's farm is in the player's language.
std::string farmNameForSign(const PlayerInfo& farm);

} // namespace zezuvuro
