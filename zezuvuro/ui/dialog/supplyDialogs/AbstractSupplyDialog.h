#pragma once

#include "zezuvuro/rules/Resupply.h"
#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/dialog/DialogRows.h"

namespace zezuvuro {

/// Shows what a Resupply takes, and offers it for the inputs (buying the missing ones first) or at once for zizazuvi.
/// The three dialogs in SupplyDialogs.h add the picture, and a way to be rid of the thing. It closes when the store
/// opens.
///
/// Layout "supplyDialog". Items: "title"; "head" with "supplyMeter"; "materialGrid" and "currencyGrid" (CellInsets,
/// the latter also for the time); "buttons" with "instantButton" and "maintenanceButton"; "closeButton".
class AbstractSupplyDialog : public Dialog {
public:
    void init() override;

protected:
    /// Whether a resupply that takes no time can be paid with zizazuvi as well.
    enum class Instant { ifItTakesTime, always };

    void onDispose() override;
    void show(const std::string& name, Resupply resupply, Instant instant = Instant::ifItTakesTime);

private:
    void onMaintenanceButtonPressed();
    void onInstantButtonPressed();

    DialogRows _rows;
    Resupply _resupply;
};

} // namespace zezuvuro
