#include "zezuvuro/ui/dialog/sell/SellDecorationDialog.h"

#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/rules/farmSales.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"
#include "zezuvuro/ui/widget/MarkedText.h"
#include "zezuvuro/ui/widget/ValueSelector.h"

namespace zezuvuro {

void SellDecorationDialog::open(Request request)
{
    openScreen<SellDecorationDialog>("sellDecorationDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [request = std::move(request)](SellDecorationDialog& dialog) { dialog.setup(request); });
}

void SellDecorationDialog::init()
{
    Dialog::init();
    bindConfirmButton("sellButton");
    _amount = requireLayoutItem<ValueSelector>("trashItemValueSelector");
    _amount->listen(ValueSelector::VALUE_CHANGED, method<&SellDecorationDialog::showRewards>(this));
}

void SellDecorationDialog::setup(const Request& request)
{
    _decoration = request.decoration;
    _confirmCallback = {this, [this, onSold = request.onSold] { sell(onSold); }};
    requireLayoutItem<TextField>("title")->setText(_decoration->translatedName());
    requireLayoutItem<MapItemFigure>("stage.figure")->show(*_decoration);
    _amount->setMinValue(1);
    _amount->setMaxValue(request.totalQuantity);
    showRewards();
}

void SellDecorationDialog::showRewards()
{
    const int amount = _amount->value();
    requireLayoutItem<MarkedText>("rewardsBackground.sellValueText")
        ->setText(NumberUtils::formatNumber(_decoration->sellValue * amount));
    requireLayoutItem<MarkedText>("rewardsBackground.expRewardText")
        ->setText(NumberUtils::formatNumber(_decoration->sellExperience * amount));
}

void SellDecorationDialog::sell(const Callback<>& onSold)
{
    sellStoredDecorations(*_decoration, _amount->value());
    if (onSold)
        onSold();
}

} // namespace zezuvuro
