#pragma once

#include "base/Callback.h"

// What the store sells for coins and zizazuvi. Price and goods change hands in one step for the saved game. Each of
// these fails when the player has too little, and says so.

namespace base {
class Value;
}

namespace zezuvuro {

using namespace base;

class RewardDelivery;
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
bool buyFromSale(const PurchasableItemData& item);
/// Draws new offers for zizazuvi. `element` is the sale's place in the store's contents.
bool refreshSale(const Value& element);

} // namespace zezuvuro
