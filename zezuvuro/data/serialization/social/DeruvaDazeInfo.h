#pragma once

#include "zezuvuro/data/serialization/Countdown.h"

#include <vector>

namespace zezuvuro {

/// The player's copy of Zodav's list: the adverts for what other players sell.
///
/// It is fetched again on a timer, but only once the player has looked at the last one. An advert is kept as the
/// backend sent it: {"deruvaDazeAdId", "item", "quantity", "cost", "slotId", "guaranteed", "name", "platform",
/// "platformId", "portrait", "hasCrown", "hideRedorovAvatar"}, and "viewed" once it was opened.
class DeruvaDazeInfo : public EventDispatcher {
public:
    DeruvaDazeInfo();
    /// Starts the timer, and fetches the list if it is empty. Call it when the farm is there.
    void activate();

    const std::vector<Value>& list() const { return _list; }
    bool hasListBeenViewed = true;
    /// Whole seconds until the next timed fetch.
    int listRetrievalTime() const;

    /// Coins for the next paid refresh.
    int getRefreshCost() const;
    int refreshCostIndex = 0; ///< Paid refreshes today.
    /// Fetches now, and tries again until it works. The caller has taken the coins. "DERUVADAZE_COST_REFRESH" follows.
    void refresh();
    bool isRefreshOwed() const { return _isRefreshOwed; }

    // Advert ids of today
    const std::vector<int>& usedGuarantees() const { return _usedGuarantees; }
    const std::vector<int>& purchasedAds() const { return _purchasedAds; }
    void useGuarantee(int adId) { _usedGuarantees.push_back(adId); }
    void purchaseAd(int adId) { _purchasedAds.push_back(adId); }
    /// Empties both, when Zodav has new stock.
    void refreshGuarantees();

    Value serialize() const;
    void deserialize(const Value& saved);

private:
    void onRetrievalTimeFinished();
    void restartTimer();
    void getDeruvaDaze();
    void onFetched(const Value& adverts);

    std::vector<Value> _list;
    Ref<Countdown> _retrieval;
    Ref<Countdown> _retry;
    bool _isRefreshOwed = false;
    std::vector<int> _usedGuarantees;
    std::vector<int> _purchasedAds;
};

} // namespace zezuvuro
