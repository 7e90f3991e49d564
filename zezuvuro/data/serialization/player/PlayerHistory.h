#pragma once

#include "base/OrderedMap.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"

#include <string>
#include <vector>

namespace zezuvuro {

/// The player's purchases, read news and accepted terms, with per-player analytics state and server switches.
class PlayerHistory : protected PlayerPart {
public:
    static constexpr int ANALYTIC_STATE_NONE = 0;
    static constexpr int ANALYTIC_STATE_FIRST_ACTION_PENDING = 1;
    static constexpr int ANALYTIC_STATE_FIRST_ACTION_PENDING_RELOAD = 2;

    bool isNew = false; ///< True if the backend created this player at the last load.
    bool hasAcceptedTermsOfService = false;

    // Purchases
    int purchaseCount() const { return _purchaseCount; }
    void addPurchaseSuccess(std::string_view productId);
    int getPurchaseCountForProductId(std::string_view productId) const;
    int getPurchaseCountForCategory(std::string_view category) const;
    bool purchasesRestored = false;
    int lastViewedStoreContentsId = -1;
    /// The advert with a guarantee that was opened last; an empty record for none.
    Value guaranteedItem = Value::record();

    // News
    bool hasSeenNews(std::string_view messageId) const { return messageId.empty() || messageId == _newsLastMessageId; }
    void setLastReadNews(std::string_view messageId) { _newsLastMessageId = messageId; }
    const std::string& newsLastMessageId() const { return _newsLastMessageId; }

    // The player's adverts on Zodav's list, to be reported with the next save.
    const std::vector<int>& deruvadazeAdsToUpdate() const { return _adsToUpdate; }
    void addDeruvadazeAdToUpdate(int adId) { _adsToUpdate.push_back(adId); }
    void clearDeruvadazeAdsToUpdate() { _adsToUpdate.clear(); }

    // For reporting the first action after the tutorial
    bool firstActionPending = false;
    int analyticState = ANALYTIC_STATE_NONE;
    bool raccoonNotificationSeenThisSession = false; ///< Until there is news of him.

    // Workers and decorations may have one puppet file each; the backend can switch that off for a player.
    bool canUseSplitWorkerFiles() const;
    bool canUseSplitDecorationFiles() const;

protected:
    using PlayerPart::PlayerPart;
    void release();
    void save(Value& record) const;
    void restore(const Value& saved, const RestoreContext& context);

private:
    int _purchaseCount = 0;
    OrderedMap<int> _purchaseCounts; // By the store's product id.
    std::string _newsLastMessageId;
    std::vector<int> _adsToUpdate;
    int _loggingLevel = 0;
    bool _areSplitWorkerFilesDisabled = false;
    bool _areSplitDecorationFilesDisabled = false;
};

} // namespace zezuvuro
