#pragma once

#include "base/Hold.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/ui/flow/openScreen.h"

namespace zezuvuro {

/// One purchase of a store product, from its price to its goods. Only one runs at a time. A restart drops it without a
/// call back. Start it with PurchasableItemManager::startPurchaseFlow().
///
/// Goods for real money do not come from here: the backend sends them as a message, whatever becomes of the flow.
class PurchaseFlow : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;

    /// Calls `onEnd` exactly once.
    static void start(const Ref<PurchasableItemData>& item, Callback<void(bool isBought)> onEnd);

private:
    void buyForGameCurrency();
    void onGoodsDelivered();

    void buyForRealMoney();
    void askStore();
    bool isOfThisPurchase(Event& event) const;
    void onFailed(Event& event);
    void offerRetry(Callback<> retry);
    void watchStore();

    void finish(bool isBought);
    void fail(std::string_view message);

    Ref<PurchasableItemData> _item;
    Callback<void(bool)> _onEnd;
    ScreenHandle _waitingScreen;
    bool _isAskingPlayer = false;
    int _secondsWaited = 0;
    int _secondsIdle = 0;
};

} // namespace zezuvuro
