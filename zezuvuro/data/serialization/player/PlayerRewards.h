#pragma once

#include "base/Callback.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"
#include "zezuvuro/data/serialization/rewards/GiftItemInfo.h"

#include <vector>

namespace zezuvuro {

struct AwardData;

/// Every reward comes in through award(): it is granted at once by its type, or waits in the gift box.
class PlayerRewards : protected PlayerPart {
public:
    // What rewards are for. PlayerProgress and PlayerWallet have two more.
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

    /// Told whether the reward was granted. It was not, and all is as before, when the player finds no place for it on
    /// the map. Nothing is told of a reward that goes to the gift box, or of a type that nobody knows.
    using Granted = Callback<void(bool isGranted)>;

    void award(const Ref<AwardData>& award, std::string_view source, std::string_view subSource, Granted callback = {},
        bool sendToGiftBox = false);
    /// Without the gift box and the announcement. The map goes back to the screen after the reward is placed.
    void grantItem(const Ref<AwardData>& award, std::string_view source, std::string_view subSource,
        Granted callback = {}, const Ref<Object>& returnScreen = nullptr);

    // The gift box
    /// Screens sort it in place.
    std::vector<Ref<GiftItemInfo>>& giftItems() { return _giftItems; }
    bool giftAlert = false; ///< There is something that the player has not looked at.
    void addGiftItem(std::string_view type, std::string_view item, int quantity, std::string_view source,
        std::string_view subSource);
    void removeGiftItem(const Ref<GiftItemInfo>& gift);
    void removeExpiredGifts();

protected:
    using PlayerPart::PlayerPart;
    void save(Value& record) const;
    void restore(const Value& saved, const RestoreContext& context);

private:
    // Each gives whether it could be granted; what is wrong is reported.
    bool grantWorker(int workerId);
    bool grantRaccoon();
    bool upgradePot(std::string_view productId);
    void placeItem(
        const Ref<AwardData>& award, std::string_view source, const Ref<Object>& returnScreen, Granted onPlaced);
    Granted whenPlaced(
        const Ref<AwardData>& award, std::string_view source, std::string_view subSource, Granted callback);

    bool hasGiftWithHash(std::string_view hash) const;

    std::vector<Ref<GiftItemInfo>> _giftItems;
};

} // namespace zezuvuro
