#include "zezuvuro/ui/screen/growOpScreen/GoldenPotButton.h"

#include "corvex/purchases/ProductData.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/rules/GoldenPotOffer.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PurchasePotUpgradeDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/TapBubble.h"

namespace zezuvuro {

void GoldenPotButton::setupFromLayout(const Value& itemDescriptor)
{
    _bubbleSettings = LayoutUtil::getValue(itemDescriptor, "bubbleSettings").copy();
    SpriteBase::setupFromLayout(itemDescriptor);
}

void GoldenPotButton::init()
{
    SpriteBase::init();
    _panel = requireLayoutItem<SpriteBase>("animationPanel");
    _panel->setVisible(false);
    _bubble = own(make<TapBubble>());
    onTap(*_panel, "button", method<&GoldenPotButton::onClick>(this));
}

void GoldenPotButton::setWanted(bool isWanted)
{
    if (std::exchange(_isWanted, isWanted) == isWanted)
        return;
    _isOffering = false;
    refresh();
}

void GoldenPotButton::refresh()
{
    const GoldenPotOffer offer =
        _plot && _isWanted && !_isOffering ? GoldenPotOffer::forPlot(*_plot) : GoldenPotOffer();
    if (offer.product)
        _panel->setDesaturated(!offer.obstacle.empty());
    setShown(offer.product != nullptr);
}

void GoldenPotButton::setShown(bool isShown)
{
    if (std::exchange(_isShown, isShown) == isShown)
        return;
    _panel->setTouchable(isShown);
    if (isShown) {
        _panel->setVisible(true);
        _panel->setScale(0);
        _pop.play(_panel, {{0.5, "easeOutBack", {.scale = 1}}});
    } else {
        _pop.play(_panel, {{0.25, "easeInBack", {.scale = 0}}}, {this, [this] { _panel->setVisible(false); }});
    }
}

void GoldenPotButton::explain(std::string_view textId, const Value& inserts)
{
    _bubbleSettings.set("locId", textId);
    _bubble->show(this, _bubbleSettings, inserts);
}

void GoldenPotButton::onClick()
{
    const Ref<PurchasableItemManager> store = PurchasableItemManager::instance();
    const GoldenPotOffer offer = GoldenPotOffer::forPlot(*_plot);
    if (!offer.product) // A tutorial has begun meanwhile.
        return refresh();
    if (offer.isAwaited)
        store->verifyInterruptedPurchases();
    if (!offer.obstacle.empty())
        return explain(offer.obstacle, offer.inserts);
    _isOffering = true;
    refresh();
    store->listen(PurchasableItemManager::storeInitComplete, method<&GoldenPotButton::onStorePurchasableReady>(this));
    store->loadItems();
}

void GoldenPotButton::onStorePurchasableReady()
{
    PurchasableItemManager::instance()->unlisten(
        PurchasableItemManager::storeInitComplete, method<&GoldenPotButton::onStorePurchasableReady>(this));
    if (!_isOffering || !stage()) // The player has moved on while the prices loaded.
        return onOfferEnded();
    const Ref<PurchasableItemData> product = GoldenPotOffer::forPlot(*_plot).product;
    if (product && product->vendorData)
        return PurchasePotUpgradeDialog::open(product, method<&GoldenPotButton::onOfferEnded>(this));
    onOfferEnded();
    explain("GOLDEN_POT_NO_PRICE");
}

void GoldenPotButton::onOfferEnded()
{
    _isOffering = false;
    refresh();
}

} // namespace zezuvuro
