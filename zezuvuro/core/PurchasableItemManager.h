#pragma once

#include "base/Callback.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/core/KeptState.h"
#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/static/PurchasableData.h"

#include <string_view>
#include <vector>

namespace zezuvuro {

using namespace corvex;

/// Something on the store's shelf: what the definitions say of it, and for real money what the platform does.
struct PurchasableItemData : Object {
    explicit PurchasableItemData(Ref<PurchasableData> data) : clientData(std::move(data)) {}

    const std::string& getKey() const { return clientData->key(); }
    /// Its id in the platform's store; the key of what is sold for coins or zizazuvi.
    const std::string& productId() const;

    const Ref<PurchasableData> clientData;
};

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

    // What the definitions list. Look-ups give an empty Ref when there is none.
    std::vector<Ref<PurchasableItemData>> getCategoryItems(std::string_view category) const;
    Ref<PurchasableItemData> getItemByProductID(std::string_view productId) const;
    Ref<PurchasableItemData> getItemByProductKey(std::string_view productKey) const;

    int getPurchaseCount(std::string_view /*productKey*/) { notBuilt(); }
    /// Whether the player has bought a promotion as often as it is offered.
    bool isPromoExhausted(std::string_view /*productKey*/) { notBuilt(); }
    bool isStarterPackBought() { notBuilt(); }
    Ref<PurchasableItemData> getStarterPack() { notBuilt(); }

    void startPurchaseFlow(const Ref<PurchasableItemData>& /*item*/, Callback<void(bool isBought)> /*onEnd*/)
    {
        notBuilt();
    }
    void verifyInterruptedPurchases() { notBuilt(); }
};

} // namespace zezuvuro
