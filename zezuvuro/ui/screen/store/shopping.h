#pragma once

#include "zezuvuro/core/store/PurchasableItemManager.h"

/// The rules of the store's shelves: which products show, and what their buttons do.
namespace zezuvuro {

/// False for products without a price, for promotions outside their time, for starter packs that were bought, and for
/// products whose "maxLevel" the player has passed.
bool isOnShelf(const PurchasableItemData& item);

/// The contents are new to the player, and something on the first tab is unlocked and not too dear.
bool hasNewContents();

/// What the button of a card does. A purchase for game currency asks first.
void buyFromShelf(const Ref<PurchasableItemData>& item);
/// The same for an offer of the limited-time sale.
void buyFromSale(const Ref<PurchasableItemData>& item);
/// Asks, takes the price, and draws new offers.
void offerNewSale(const Value& element);

bool hasProductInfo(const PurchasableItemData& item);
void openProductInfo(const Ref<PurchasableItemData>& item);

} // namespace zezuvuro
