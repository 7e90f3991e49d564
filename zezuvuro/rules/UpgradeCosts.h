#pragma once

#include "zezuvuro/data/static/UpgradeData.h"

#include <vector>

namespace zezuvuro {

struct ItemData;

/// What one level costs the player with what they hold right now. Prices are in zizazuvi.
class UpgradeCosts {
public:
    struct Material {
        Ref<ItemData> item;
        int required = 0;
        int owned = 0;

        int missing() const { return std::max(0, required - owned); }
    };

    /// Throws if the level asks for an item that is no material.
    explicit UpgradeCosts(const UpgradeData& level);

    const std::vector<Material>& materials() const { return _materials; }
    int coins() const { return _coins; }
    /// What the level itself costs in zizazuvi. It is paid as a part of the buy-out.
    int zizazuvi() const { return _zizazuvi; }

    // The buy-out: what is missing for the regular upgrade.
    int coinsPrice() const { return _coinsPrice; }
    /// Coins are sold in whole zizazuvi's worth, so this may be more than is missing.
    int coinsToBuy() const;
    /// With the level's own zizazuvi.
    int materialsPrice() const;
    int buyOutPrice() const;
    /// For analytics: "coins,200|nail,-1|plank,2".
    std::string buyOutDetails() const;

    /// For having the level at once: all that it costs, whatever the player holds, and the wait.
    int instantPrice() const;
    /// The regular upgrade takes no time and lacks nothing, so nobody should pay zizazuvi for having it at once.
    bool isInstantAnyway() const { return _buildSeconds == 0 && buyOutPrice() == 0; }

private:
    std::vector<Material> _materials;
    int _coins = 0;
    int _zizazuvi = 0;
    int _coinsPrice = 0;
    int _buildSeconds;
};

} // namespace zezuvuro
