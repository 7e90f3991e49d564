#pragma once

#include "base/Callback.h"
#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"
#include "zezuvuro/rules/UpgradeCosts.h"

namespace zezuvuro {

class PlotInfo;

/// An upgrade that the player is asked about, and the three ways to pay for it. Each is one step for the saved game: it
/// has both the price and the upgrade, or neither. Each throws if the level is not open, or the player cannot pay, so
/// ask isOpen() and costs() first.
struct UpgradeOrder {
    Ref<IUpgradeIdentifier> identifier;
    /// The plot of a light or a pump. A plant that grows there is finished by the upgrade, for free.
    Ref<PlotInfo> plot = {};
    /// After the upgrade has started, or has been applied at once.
    Callback<> onConfirm = {};
    /// Before an instant upgrade is applied.
    Callback<> onInstantConfirm = {};

    /// False once the level was reached or the obstacle cleared in another way. Then the next one has to be asked
    /// about.
    bool isOpen() const;
    bool finishesPlant() const;
    UpgradeCosts costs() const { return UpgradeCosts(*identifier->nextLevelData()); }

    /// Takes the materials and coins, and starts building.
    void start() const;
    /// Buys what is missing for this price, and starts.
    void buyMissingAndStart(int zizazuvi) const;
    /// Applies the level now for this price. Materials and coins stay, and another running upgrade goes on.
    void applyInstantly(int zizazuvi) const;

private:
    void requireOpen() const;
    void addMissing(const UpgradeCosts& lacking) const;
    static void takeCosts(const UpgradeData& level);
    void payAndStart() const;
    void finishPlant() const;
};

} // namespace zezuvuro
