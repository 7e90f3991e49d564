#pragma once

#include "base/OrderedMap.h"
#include "zezuvuro/data/serialization/Countdown.h"

#include <vector>

namespace corvex {
class Response;
}

namespace zezuvuro {

struct AwardData;
struct PurchasableItemData;

/// Chests that are not opened yet, and the countdowns of free chests. Chests are opened one at a time, while a suitable
/// screen is on top; the backend draws their rewards. One that cannot be opened stays. The saved list is signed.
class GachaChestInfo : public EventDispatcher {
public:
    // Dispatched on the record, around each opening.
    static constexpr std::string_view EVENT_GACHA_CLAIM_STARTED = "GACHA_CLAIM_STARTED";
    static constexpr std::string_view EVENT_GACHA_CLAIM_COMPLETE = "GACHA_CLAIM_COMPLETE"; ///< {success}

    void addPendingGachaChestFromStore(const Ref<PurchasableItemData>& item);
    void addPendingGachaChests(std::string_view chestId, int quantity, std::string_view productId = "");
    /// Opens the next chest, if that is possible now.
    void claimPendingGachaChests();
    /// Shows a notice if rewards of a chest went to the gift box for lack of room.
    void showInventoryFullDialog();

    // Free chests. Some share a countdown.
    bool isFreeGachaChest(const Ref<PurchasableItemData>& item) const;
    bool canClaimFreeGachaChest(const Ref<PurchasableItemData>& item) const;
    /// Starts the countdown to the next one.
    void claimFreeGachaChest(const Ref<PurchasableItemData>& item);
    /// Claims the chest, if that is possible now, and adds it to those to be opened. Returns whether it did.
    bool takeFreeGachaChest(const Ref<PurchasableItemData>& item);
    Ref<Countdown> getGachaChestCountdown(const Ref<PurchasableItemData>& item);
    bool isAnyFreeChestAvailable() const;
    void reduceGachaChestCountdownTime(
        const Ref<PurchasableItemData>& item, double fraction, int minimumSeconds, int maximumSeconds = -1);
    void resetFreeChestIntervals();

    Value serialize() const;
    void deserialize(const Value& saved);

protected:
    void onConstruct() override;

private:
    struct PendingChest {
        std::string chestId;
        std::string productId; // "" if it was not bought.
        std::string hash;
        bool isRefused = false; // By the backend, in this session.
    };

    std::string createSignature(const PendingChest& chest) const;
    void signPendingChests();
    bool bringNextChestToFront();
    void onChestOpened(const Response& response);
    void onChestFailed(const Response& response);
    void grant(const Ref<AwardData>& award, std::string_view chestId);
    void completeClaim(bool isSuccess);
    void buyAgain(std::string_view productKey);

    Ref<Countdown> makeCountdown();
    Ref<Countdown> findCountdown(const PurchasableItemData& item) const;

    OrderedMap<Ref<Countdown>> _claimTimes;
    std::vector<PendingChest> _pendingChests;
    bool _isClaimInProgress = false;
    bool _isNextClaimSkipped = false; // Closing the error dialog must not try again at once.
    bool _wasFailureTold = false;     // Since the player got a chest: further attempts fail in silence.
    std::string _fullInventory;       // "stash" or "storage", when a chest did not fit.
};

} // namespace zezuvuro
