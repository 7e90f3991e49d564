#pragma once

#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

class ValueSelector;

/// Puts goods from the stash or the storage into a slot of the own dispensary, with an advert if the player wants one.
///
/// Layout "createSaleDialog". Items: "itemList" (cells of the layout "saleItemCell"), "amountLabel",
/// "amountSelector", "priceLabel", "priceSelector", "advertButton" (with "tick" and "advertPrice"), "createButton".
class CreateSaleDialog : public Dialog {
public:
    static void open(int slotIndex);

    void init() override;
    void onUpdateBeforeChildren(double millis) override;

protected:
    void onConfirmClick() override;

private:
    void addCell(const Ref<ItemData>& item, int held);
    void choose(const Ref<ItemData>& item, int held, const Ref<SpriteBase>& selectionMark);
    void onAmountChanged(Event& event);
    void showPrice(double wanted);

    void onAdvertClick();
    void setAdvertised(bool isAdvertised);

    int _slotIndex = 0;
    Ref<ItemData> _item; // Null if the player has nothing to sell.
    bool _isAdvertised = false;

    Ref<SpriteBase> _selectionMark;
    Ref<ValueSelector> _amount;
    Ref<ValueSelector> _price;
    Ref<SpriteBase> _advertPrice;
};

} // namespace zezuvuro
