#pragma once

#include "corvex/ui/widget/ButtonBase.h"

namespace zezuvuro {

using namespace corvex;

struct PurchasableItemData;

/// False for a product for real money whose price the platform has not told. It cannot be bought then.
bool hasPrice(const PurchasableItemData& product);

/// Shows the product's price in one of the two PriceButtons of the layout "chestPriceButtons": "premium" for zizazuvi,
/// else "plain". Returns that button, which is disabled without a price.
Ref<ButtonBase> showPrice(SpriteBase& buttons, const PurchasableItemData& product);

} // namespace zezuvuro
