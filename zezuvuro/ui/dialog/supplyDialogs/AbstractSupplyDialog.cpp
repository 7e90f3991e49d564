#include "zezuvuro/ui/dialog/supplyDialogs/AbstractSupplyDialog.h"

#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/rules/askToPay.h"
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
    const auto start = [this, resupply = _resupply] {
        dismiss();
        resupply.start();
    };
    DynamicSpeedBuyDialog::open({.costs = _resupply.inputs,
        .isOpen = _resupply.isDue,
        .source = std::string(ContraptionInfo::SOURCE_MAINTENANCE_MATERIAL_BUYOUT),
        .subSource = _resupply.subSource,
        .onBought = {this, start}});
}

void AbstractSupplyDialog::onInstantButtonPressed()
{
    const auto finish = [this, resupply = _resupply] {
        dismiss();
        resupply.finishInstantly();
    };
    askToPay({.isOpen = _resupply.isDue,
                 .price = [resupply = _resupply] { return Price::zizazuvi(resupply.instantPrice()); },
                 .close = {this, finish}},
        {.title = "DIALOG_UPGRADE_SPEED_UP_TITLE",
            .message = "DIALOG_CONFIRM_INSTANT_RESUPPLY",
            .options = {.picture = "dialog_sweeper"}});
}

} // namespace zezuvuro
