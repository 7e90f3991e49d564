#pragma once

#include "base/Callback.h"
#include "base/Hold.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"
#include "zezuvuro/data/serialization/player/Reason.h"
#include "zezuvuro/data/serialization/rewards/GiftItemInfo.h"

#include <map>
#include <vector>

namespace zezuvuro {

struct AwardData;

/// Every reward comes in through award(): it is granted at once by its type, or waits in the gift box. What is shown
/// first and granted later is promised meanwhile.
class PlayerRewards : protected PlayerPart {
public:
    // Values for Reason::source. PlayerProgress and PlayerWallet have two more.
    static constexpr std::string_view SOURCE_PLANT_HARVEST = "plantHarvest";
    static constexpr std::string_view SOURCE_JOB = "job";
    static constexpr std::string_view SOURCE_PLANT_XP_BONUS = "plantXpBonus";
    static constexpr std::string_view SOURCE_POPULATION_INCREASE = "populationIncrease";
    static constexpr std::string_view SOURCE_COLLECT_OBSTACLE_REWARD = "collectObstacleReward";
    static constexpr std::string_view SOURCE_SPIDER_MITE_REWARD = "spiderMiteReward";
    static constexpr std::string_view SOURCE_MYSTERY_BOX = "mysteryBox";
    static constexpr std::string_view SOURCE_HELPED_FRIEND = "helpedFriend";
    static constexpr std::string_view SOURCE_REMOVE_MAP_ITEM = "removeMapItem";
    static constexpr std::string_view SOURCE_SELL_STORAGE_DECORATION = "sellStorageDecoration";
    static constexpr std::string_view SOURCE_BOOT_STORAGE_WORKER = "bootStorageWorker";
    static constexpr std::string_view SOURCE_LETTER = "letter";
    static constexpr std::string_view SOURCE_DISPENSARY = "dispensaryScreen";
    static constexpr std::string_view SOURCE_LIMITED_TIME_STORE = "limitedTimeSale";
    static constexpr std::string_view SOURCE_TENDING_TOOL = "tendingTool";
    static constexpr std::string_view SOURCE_TUTORIAL = "tutorial";
    static constexpr std::string_view SOURCE_FREE_DAILY = "freeDaily";
    static constexpr std::string_view SOURCE_GACHA_CHEST = "gachaChest";

    /// Whether rewards with this source were bought.
    static bool isFromStore(std::string_view source);

    /// Receives false if the reward was not granted, as when the player cancels its placement on the map. Not called
    /// for a reward that goes to the gift box or has an unknown type.
    using Granted = Callback<void(bool isGranted)>;

    struct AwardOptions {
        Granted onGranted = {};
        bool sendToGiftBox = false;
    };
    /// Grants the reward or puts it into the gift box, then dispatches RECEIVED_REWARD. What the content no longer has
    /// waits in the gift box, in case it comes back.
    void award(const Ref<AwardData>& award, const Reason& reason, AwardOptions options);
    void award(const Ref<AwardData>& data, const Reason& reason) { award(data, reason, {}); }

    struct GrantOptions {
        Granted onGranted = {};
        Ref<Object> returnScreen = {}; ///< Shown again after the reward has been placed on the map.
    };
    /// Grants the reward at once, without RECEIVED_REWARD.
    void grantItem(const Ref<AwardData>& award, const Reason& reason, GrantOptions options);
    void grantItem(const Ref<AwardData>& award, const Reason& reason) { grantItem(award, reason, {}); }
    /// The award itself, or for a gizmo that the player has already: a card of it.
    Ref<AwardData> withoutDuplicate(const Ref<AwardData>& award) const;

    /// For a show between what earned the rewards and their grant. While the hold lasts, they are saved in the gift
    /// box, so that a game that ends in between owes the player nothing. End it in one SaveManager::Operation with the
    /// grant.
    [[nodiscard]] Ref<Hold> promise(const std::vector<Ref<AwardData>>& awards, const Reason& reason);

    // The gift box
    /// Screens sort it in place.
    std::vector<Ref<GiftItemInfo>>& giftItems() { return _giftItems; }
    /// True while there is a gift that the player has not seen.
    bool giftAlert() const { return _giftAlert; }
    void markGiftsSeen();
    void addGiftItem(RewardType type, std::string_view item, int quantity, const Reason& reason);
    void removeGiftItem(const Ref<GiftItemInfo>& gift);
    /// Removes it, and reports it to analytics as "claimed" or "trashed".
    void takeOutGift(const Ref<GiftItemInfo>& gift, std::string_view status);
    void removeExpiredGifts();

protected:
    using PlayerPart::PlayerPart;
    void save(Value& record) const;
    void restore(const Value& saved, const RestoreContext& context);

private:
    Granted whenPlaced(const Ref<AwardData>& award, const Reason& reason, Granted callback);

    using Gifts = std::vector<Ref<GiftItemInfo>>;
    Gifts makeGifts(RewardType type, std::string_view item, int quantity, std::string_view source) const;
    bool hasGiftWithHash(std::string_view hash) const;

    Gifts _giftItems;
    bool _giftAlert = false;
    std::map<int, Gifts> _promised; // By the number of their promise.
    int _lastPromise = 0;
};

} // namespace zezuvuro
