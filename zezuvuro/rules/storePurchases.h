#pragma once

#include "base/Callback.h"

// What the store sells for coins and zizazuvi. Price and goods change hands in one step for the saved game. Each of
// these fails when the player has too little, and says so.

namespace zezuvuro {

using namespace base;

class RewardDelivery;
struct Price;
struct PurchasableItemData;

struct StorePurchase {
    bool isPaid = false;
    /// Of several goods at once, which are shown before they are given. Null if the player has them already.
    Ref<RewardDelivery> goods = {};
};
/// `onGranted` is called with the grant of goods that are shown first.
StorePurchase buyForGameCurrency(const Ref<PurchasableItemData>& item, Callback<> onGranted);

/// False once the item was bought, or the limited-time sale has drawn new offers.
bool isInSale(const PurchasableItemData& item);
/// Also fails if the item is not in the sale.
bool buyFromSale(const PurchasableItemData& item, const Price& price);
/// Draws new offers. `element` is the sale's place in the store's contents. The price is in zizazuvi; the player pays
/// less than was shown if it has fallen meanwhile. Also fails if there is nothing else to offer.
bool refreshSale(const Value& element, int shownPrice);

} // namespace zezuvuro
