#pragma once

#include "base/Callback.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/core/KeptState.h"
#include "zezuvuro/core/NotBuilt.h"

#include <string_view>
#include <vector>

namespace zezuvuro {

using namespace corvex;

class PurchasableItemData;

/// What the store sells, and what the player has bought there.
class PurchasableItemManager : public KeptState {
public:
    static constexpr Life life = Life::process;
    static Ref<PurchasableItemManager> instance() { return Runtime::current().service<PurchasableItemManager>(); }

    /// Dispatched on the manager when loadItems() has ended.
    static constexpr std::string_view storeInitComplete = "storeInitComplete";

    // There is no store yet.
    bool isLoadComplete() const { return false; }
    bool isPurchaseInProgress() const { return false; }
    void loadItems() { notBuilt(); }

    std::vector<Ref<PurchasableItemData>> getCategoryItems(std::string_view /*category*/) { notBuilt(); }
    Ref<PurchasableItemData> getItemByProductID(std::string_view /*productId*/) { notBuilt(); }
    Ref<PurchasableItemData> getItemByProductKey(std::string_view /*productKey*/) { notBuilt(); }
    int getPurchaseCount(std::string_view /*productKey*/) { notBuilt(); }
    bool isStarterPackBought() { notBuilt(); }
    Ref<PurchasableItemData> getStarterPack() { notBuilt(); }

    void startPurchaseFlow(const Ref<PurchasableItemData>& /*item*/, Callback<void(bool isBought)> /*onEnd*/)
    {
        notBuilt();
    }
    void verifyInterruptedPurchases() { notBuilt(); }
};

} // namespace zezuvuro
