#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"

namespace zezuvuro {

/// One product on a shelf of the store. Layout "storeCard": "title", "stage", "icon", "amount", "infoButton", "badge",
/// and in the place of the price one of "buyButton", "premiumButton", "freeButton" and "status". A bundle is as wide as
/// the shelf and shows its things side by side: layouts "storeBundle" and "storeThing". So is the pipe: layout
/// "storePipe".
class StoreCard : public SpriteBase {
public:
    enum class Place { shelf, sale, saleSoldOut };

    static Ref<StoreCard> create(const Ref<PurchasableItemData>& item, Color stageColor, Place place = Place::shelf);
    /// The card that leads to the offers for free zizazuvi.
    static Ref<StoreCard> createFreeZizazuvi(Color stageColor);

    void onUpdateBeforeChildren(double millis) override;

private:
    static Ref<StoreCard> build(std::string_view layout, const std::string& title, Color stageColor);

    void showGoods();
    void showThings();
    void showPrice();
    void showStatus(const std::string& text);
    void showFreeChest();

    Ref<PurchasableItemData> _item;
    Place _place = Place::shelf;
    bool _isFreeChest = false;
    bool _isPipe = false;
};

} // namespace zezuvuro
