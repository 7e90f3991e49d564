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
/// the latter also for the time); "maintenanceButton", "instantButton", "closeButton".
/// Key: "singleButtonOffset", how far the resupply button moves left when there is no instant one.
class AbstractSupplyDialog : public Dialog {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

protected:
    /// Whether a resupply that takes no time can be paid with zizazuvi as well.
    enum class Instant { ifItTakesTime, always };

    void onDispose() override;
    void show(const std::string& name, Resupply resupply, Instant instant = Instant::ifItTakesTime);

private:
    void onMaintenanceButtonPressed();
    void doMaintenance();
    void onInstantButtonPressed();
    void onInstantConfirmed();

    double _singleButtonOffset = 0;
    DialogRows _rows;
    Resupply _resupply;
};

} // namespace zezuvuro
