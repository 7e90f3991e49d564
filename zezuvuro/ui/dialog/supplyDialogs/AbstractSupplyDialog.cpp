#include "zezuvuro/ui/dialog/supplyDialogs/AbstractSupplyDialog.h"

#include "corvex/utils/NumberUtils.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/rules/tryPay.h"
#include "zezuvuro/ui/dialog/speedBuy/costCells.h"
#include "zezuvuro/ui/dialog/speedBuy/DynamicSpeedBuyDialog.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyMeter.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"
#include "zezuvuro/ui/widget/CellInset.h"
#include "zezuvuro/ui/widget/FlowGroup.h"

namespace zezuvuro {

void AbstractSupplyDialog::init()
{
    Dialog::init();
    _rows = DialogRows(*this, {"head", "materialGrid", "currencyGrid"});
    onTap("buttons.maintenanceButton", method<&AbstractSupplyDialog::onMaintenanceButtonPressed>(this));
    onTap("buttons.instantButton", method<&AbstractSupplyDialog::onInstantButtonPressed>(this));
}

void AbstractSupplyDialog::onDispose()
{
    _resupply = {};
    Dialog::onDispose();
}

void AbstractSupplyDialog::show(const std::string& name, Resupply resupply, Instant instant)
{
    _resupply = std::move(resupply);
    requireLayoutItem<TextField>("title")->setText(name);
    requireLayoutItem<SupplyMeter>("head.supplyMeter")->show(_resupply.runsUsed, _resupply.runsTotal);
    showCostCells(*this, _resupply.inputs, {"inputResourceMaterialDisplay", "inputResourceCurrencyDisplay"});

    const bool takesTime = _resupply.seconds > 0;
    if (takesTime) {
        const auto amounts = requireLayoutItem<CellInset>("currencyGrid");
        amounts->addCell<SpriteBase>("resupplyTime")
            ->requireLayoutItem<TextField>("text")
            ->setText(TimeUtils::durationText(_resupply.seconds));
        amounts->arrange();
    }

    const auto instantButton = requireLayoutItem<PriceButton>("buttons.instantButton");
    instantButton->setPrice(_resupply.instantPrice(), PlayerWallet::CURRENCY_ZIZAZUVI);
    instantButton->setVisible(takesTime || instant != Instant::ifItTakesTime);
    requireLayoutItem<FlowGroup>("buttons")->arrange();
    _rows.fit();
}

void AbstractSupplyDialog::onMaintenanceButtonPressed()
{
    DynamicSpeedBuyDialog::open({.costs = _resupply.inputs,
        .source = std::string(ContraptionInfo::SOURCE_MAINTENANCE_MATERIAL_BUYOUT),
        .subSource = _resupply.subSource,
        .onBought = method<&AbstractSupplyDialog::doMaintenance>(this),
        .isStillWanted = _resupply.isDue});
}

void AbstractSupplyDialog::doMaintenance()
{
    answer(unowned([resupply = _resupply] { resupply.start(); }));
}

void AbstractSupplyDialog::onInstantButtonPressed()
{
    DialogUtil::instance()->twoButtonConfirmation({.title = "DIALOG_UPGRADE_SPEED_UP_TITLE",
        .message = "DIALOG_CONFIRM_INSTANT_RESUPPLY",
        .inserts = Value::record({{"amount", _resupply.instantPrice()}}),
        .accept = NumberUtils::formatNumber(_resupply.instantPrice()),
        .accepting = Accepting::spendsZizazuvi,
        .onAccept = method<&AbstractSupplyDialog::onInstantConfirmed>(this),
        .options = {.picture = "dialog_sweeper"}});
}

void AbstractSupplyDialog::onInstantConfirmed()
{
    answer(unowned([resupply = _resupply] {
        if (checkFunds(Price::zizazuvi(resupply.instantPrice())))
            resupply.finishInstantly();
    }));
}

} // namespace zezuvuro
