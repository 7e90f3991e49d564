#pragma once

#include "base/OrderedMap.h"
#include "zezuvuro/data/serialization/Countdown.h"

#include <vector>

namespace zezuvuro {

struct PurchasableItemData;

/// Chests that are not opened yet, and the countdowns of free chests. The ChestOpener opens them. The saved list is
/// signed.
class GachaChestInfo : public Object {
public:
    struct PendingChest {
        std::string chestId;
        std::string productId; ///< "" if it was not bought.
        std::string hash;
        bool isRefused = false; ///< By the backend, in this session.
    };

    void addPendingGachaChestFromStore(const Ref<PurchasableItemData>& item);
    void addPendingGachaChests(std::string_view chestId, int quantity, std::string_view productId = "");
    bool hasPendingChests() const { return !_pendingChests.empty(); }
    /// A chest that was withdrawn waits, in case it comes back, and one that the backend refuses until the next start.
    /// False if no other is left.
    bool bringNextChestToFront();
    const PendingChest& firstChest() const { return _pendingChests.front(); }
    void removeFirstChest();
    void postponeFirstChest(bool isRefused);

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

private:
    std::string createSignature(const PendingChest& chest) const;
    void signPendingChests();

    Ref<Countdown> makeCountdown();
    Ref<Countdown> findCountdown(const PurchasableItemData& item) const;

    OrderedMap<Ref<Countdown>> _claimTimes;
    std::vector<PendingChest> _pendingChests;
};

} // namespace zezuvuro
