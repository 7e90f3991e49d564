#include "zezuvuro/ui/screen/dispensaryScreen/CreateSaleDialog.h"

#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/rules/askToPay.h"
#include "zezuvuro/rules/dispensaryFees.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/MarkedText.h"
#include "zezuvuro/ui/widget/ValueSelector.h"

namespace zezuvuro {

void CreateSaleDialog::open(int slotIndex)
{
    openScreen<CreateSaleDialog>("createSaleDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [slotIndex](CreateSaleDialog& dialog) { dialog._slotIndex = slotIndex; });
}

void CreateSaleDialog::init()
{
    Dialog::init();
    bindConfirmButton("createButton");
    _amount = requireLayoutItem<ValueSelector>("amountSelector");
    _amount->listen(ValueSelector::VALUE_CHANGED, method<&CreateSaleDialog::onAmountChanged>(this));
    _price = requireLayoutItem<ValueSelector>("priceSelector");
    const auto advertButton = onTap("advertButton", method<&CreateSaleDialog::onAdvertClick>(this));
    const auto price = advertButton->requireLayoutItem<MarkedText>("advertPrice");
    price->setPrice(advertPrice(), PlayerInfo::CURRENCY_ZIZAZUVI);
    _advertPrice = price;
    setAdvertised(false);

    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    for (const Ref<ItemData>& product : ItemData::getAllProductData())
        addCell(product, player->getNumOfStashItem(product->key()));
    for (const Ref<ItemData>& material : ItemData::getAllMaterialData())
        addCell(material, player->getNumOfStorageItem(material->key()));
    const auto list = requireLayoutItem<ScrollingGridContainer>("itemList");
    list->invalidate();
    list->scrollTo(ScrollingContainer::unchanged, list->paddingTop(), false);

    const bool hasGoods = _item != nullptr;
    _amount->setEnabled(hasGoods);
    _price->setEnabled(hasGoods);
    advertButton->setEnabled(hasGoods);
    _confirmButton->setEnabled(hasGoods);
}

// The goods and their price

void CreateSaleDialog::addCell(const Ref<ItemData>& item, int held)
{
    if (held <= 0)
        return;
    const auto cell = buildLayout<SpriteBase>("saleItemCell");
    cell->setName(item->key());
    const auto button = cell->requireLayoutItem<ButtonBase>("button");
    button->requireLayoutItem<AwardIcon>("icon")->show(item->type, item->key());
    button->requireLayoutItem<TextField>("quantity")->setText(numberToText(held));
    const auto mark = button->requireLayoutItem<SpriteBase>("selected");
    onTap(*button, {this, [=, this] { choose(item, held, mark); }});
    requireLayoutItem<ScrollingGridContainer>("itemList")->addChild(cell);
    if (!_item)
        choose(item, held, mark);
}

void CreateSaleDialog::choose(const Ref<ItemData>& item, int held, const Ref<SpriteBase>& selectionMark)
{
    if (_selectionMark)
        _selectionMark->setVisible(false);
    _selectionMark = selectionMark;
    _selectionMark->setVisible(true);
    _item = item;
    requireLayoutItem<TextField>("amountLabel")
        ->setTextId("DISPENSARY_AMOUNT_OF", Value::record({{"item", item->getTranslatedName(false)}}));
    requireLayoutItem<MarkedText>("priceLabel")
        ->setTextId(item->tax > 0 ? "DISPENSARY_PRICE_TAXED" : "DISPENSARY_PRICE", Value::record({{"tax", item->tax}}));
    _amount->setMaxValue(held);
    _amount->setMinValue(1);
    _amount->setValue(1);
    showPrice(Trade::maxPrice(*item, 1));
}

void CreateSaleDialog::onAmountChanged(Event& event)
{
    const bool wasHighest = _price->value() == _price->maxValue();
    const double sameForEach = roundHalfUp(_price->value() / toNumber(event.data()["initial"]) * _amount->value());
    showPrice(wasHighest ? Trade::maxPrice(*_item, _amount->value()) : sameForEach);
}

void CreateSaleDialog::showPrice(double wanted)
{
    const int maxPrice = Trade::maxPrice(*_item, _amount->value());
    _price->setMaxValue(maxPrice);
    _price->setMinValue(1);
    _price->setValue(toInt32(wanted));
    _price->mediumStep = std::max(1, maxPrice / 100);
    _price->bigStep = std::max(2, maxPrice / 25);
}

// The advert

void CreateSaleDialog::onUpdateBeforeChildren(double millis)
{
    Dialog::onUpdateBeforeChildren(millis);
    _advertPrice->setVisible(advertPrice() > 0);
}

void CreateSaleDialog::onAdvertClick()
{
    if (_isAdvertised)
        return setAdvertised(false);
    const auto advertise = [this] {
        if (endAdvertCooldown())
            setAdvertised(true);
    };
    askToPay({.isOpen = [this] { return isOpen(); },
                 .price = [] { return Price::zizazuvi(advertPrice()); },
                 .close = {this, advertise}},
        {.title = "DISPENSARY_AD_RESET_TITLE", .message = "DISPENSARY_AD_RESET_CONTENT"});
}

void CreateSaleDialog::setAdvertised(bool isAdvertised)
{
    _isAdvertised = isAdvertised;
    requireLayoutItem<SpriteBase>("advertButton.tick")->setVisible(isAdvertised);
}

void CreateSaleDialog::onConfirmClick()
{
    const Trade::NewSale sale{
        .item = _item, .quantity = _amount->value(), .price = _price->value(), .isAdvertised = _isAdvertised};
    answer({this, [this, sale] { Trade::putOnSale(_slotIndex, sale); }});
}

} // namespace zezuvuro
