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

/// Also fails if the limited-time sale does not offer the item any more.
bool buyFromSale(const PurchasableItemData& item, const Price& price);
/// Draws new offers. `element` is the sale's place in the store's contents.
bool refreshSale(const Value& element, const Price& price);

} // namespace zezuvuro
