#pragma once

#include "base/Events.h"
#include "zezuvuro/rules/tryPay.h"

// Paying for a seed and planting it.

namespace zezuvuro {

using namespace base;

struct PlantData;
class PlotInfo;

/// What keeps a seed out of a plot.
enum class SowingObstacle {
    none,
    plant,
    upgrade, ///< Of the plot's light or pump.
};
SowingObstacle sowingObstacle(const PlotInfo& plot);

/// At the player's mastery of the plant.
Price priceOfSeed(const PlantData& seed);
/// Pays for the seed and plants it. Returns false if there is an obstacle, or if the player cannot pay; then a
/// "not enough" dialog opens.
bool sow(const PlantData& seed, const Ref<PlotInfo>& plot);

/// The coins that the player lacks for a seed. They are sold for whole zizazuvi.
struct MissingCoins {
    static MissingCoins forSeed(const PlantData& seed);

    int missing = 0;
    int zizazuvi = 0;
    int bought = 0; ///< For this price: as many as are missing, or more.
};
/// Returns as sow() does.
bool buyCoinsAndSow(const PlantData& seed, const Ref<PlotInfo>& plot);

/// Zizazuvi for the next one. A seed from the player's stock takes the place of the price.
int mysterySeedPrice();
/// Takes one from the player's stock, unless the next one is free, or else pays. Returns as sow() does.
bool sowMysterySeed(const Ref<PlotInfo>& plot);

} // namespace zezuvuro
