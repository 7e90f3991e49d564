#pragma once

#include "base/Callback.h"
#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"
#include "zezuvuro/rules/UpgradeCosts.h"

namespace zezuvuro {

class PlotInfo;

/// An upgrade that the player is asked about, and the two ways to have it. Each is one step for the saved game: it has
/// both the price and the upgrade, or neither.
struct UpgradeOrder {
    Ref<IUpgradeIdentifier> identifier;
    /// The plot of a light or a pump. A plant that grows there is finished by the upgrade, for free.
    Ref<PlotInfo> plot = {};
    /// After the upgrade has started, or has been applied at once.
    Callback<> onConfirm = {};
    /// Before an instant upgrade is applied.
    Callback<> onInstantConfirm = {};

    /// False while the level is being built, and once it was reached or the obstacle cleared. Then the next one has to
    /// be asked about.
    bool isOpen() const;
    bool finishesPlant() const;
    UpgradeCosts costs() const { return UpgradeCosts(*identifier->nextLevelData()); }

    /// Buys what is missing, takes the materials and coins, and starts building.
    void start() const;
    /// Applies the level now. It takes nothing but zizazuvi, and another running upgrade goes on.
    void applyInstantly() const;

private:
    bool buyMissing(const UpgradeCosts& costs) const;
    void take(const UpgradeCosts& costs) const;
    void finishPlant() const;
};

} // namespace zezuvuro
