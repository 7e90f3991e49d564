#pragma once

#include "zezuvuro/data/rewards/Currency.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

/// Something that the store sells.
struct PurchasableData : Definition {
    PurchasableData(std::string key, const Value& data) : Definition(std::move(key), data)
    {
        contents(); // A record without readable ones is at fault.
    }

    /// "goldenPot", "gachaChest", "promoPack", "starterPack" and their like.
    const std::string category = textOr("category", "");
    /// Where a single thing is sold.
    const std::string itemId = textOr("itemId", "");
    const int quantity = intOr("quantity", 1);
    const int unlockLevel = intOr("unlockLevel", 0);
    const Value additionalData = recordOrNothing("additionalData");

    /// New awards at each call, to be granted.
    std::vector<Ref<AwardData>> contents() const { return listOf<AwardData>("contents"); }
    std::string title() const { return translated({key()}); }
    std::string description() const { return translated({key(), "_DESCRIPTION"}); }
    /// By the player's level.
    bool isUnlockLevelMet() const;
    /// The player has passed its last level.
    bool isOutgrown() const;
};

/// For real money. Golden pots have the keys "plantpot.gold" for the first plot and "plantpot.gold.1" and so on.
struct PurchasableHardCurrencyData : PurchasableData {
    using PurchasableData::PurchasableData;

    /// Its id in the platform's store.
    const std::string productId = textOr("productId", key());

    static Ref<PurchasableHardCurrencyData> getProductDataById(std::string_view id)
    {
        return findDefinition<PurchasableHardCurrencyData>(id);
    }
};

/// For coins or zizazuvi.
struct PurchasableSoftCurrencyData : PurchasableData {
    using PurchasableData::PurchasableData;

    const int cost = intOrThrow("cost");
    const std::string currency = needCurrency(textOrThrow("currency"));
};

/// What a coin costs, wherever the game sells missing ones: as much as in the store's pack for the player's level. At
/// least 1. Where the store has no such pack, the tunable "coinsPerPotbuck" holds.
int coinsPerZizazuvi();

} // namespace zezuvuro
