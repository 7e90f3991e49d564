#pragma once

#include "base/Value.h"

#include <string>
#include <vector>

namespace backend {

using base::Value;

/// The chance to find a prize in one chest or box, whatever its quantity.
struct PrizeOdds {
    std::string type;
    std::string item;
    double chance = 0; ///< From 0 to 1.
};

/// From a chest's slots as Chests draws from them. Each slot gives a prize, so the chances add up to more than 1.
std::vector<PrizeOdds> chestOdds(const Value& slots);

/// From the game's definitions, by which the game draws: first one of the box's pools, then a prize of that pool. Of
/// the entries' conditions only those about the level are known here; all others count as met. Throws for an unknown
/// box.
std::vector<PrizeOdds> boxOdds(const Value& definitions, std::string_view boxId, int level);

/// The list of {"name", "type", "odds"} for the reply, the likeliest first, with the odds as a text in percent.
Value listOdds(std::vector<PrizeOdds> odds);

} // namespace backend
