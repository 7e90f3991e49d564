#pragma once

#include "corvex/ui/widget/ButtonBase.h"
#include "zezuvuro/ui/screen/growOpScreen/equipment/UpgradeTimer.h"

namespace zezuvuro {

using namespace corvex;

struct UpgradeData;

/// Stands in the place of a plot that the player does not have: a padlock, also with the level that opens the plot, its
/// price, or the timer of its purchase. Items: "lock", "costContainer" with "plus" and the MarkedText "costText",
/// "upgradeTimerContainer".
class PlotLock : public ButtonBase {
public:
    /// `plotData` is the purchase, or null for a plot that cannot be bought yet.
    void setup(const Ref<UpgradeData>& plotData, bool isUpgrading);
    void onUpdateAfterChildren(double millis) override;

private:
    UpgradeTimer _timer;
};

} // namespace zezuvuro
