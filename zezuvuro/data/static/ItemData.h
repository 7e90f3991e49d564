#pragma once

#include "zezuvuro/data/rewards/RewardType.h"
#include "zezuvuro/data/static/IUnlockData.h"

namespace zezuvuro {

struct UpgradeData;

/// Something that can be owned by the piece: every harvested plant, crafted product, material and mystery box.
struct ItemData : IUnlockData {
    ItemData(std::string key, const Value& data)
        : IUnlockData(std::move(key), data, DataReader(data).textOr("icon", ""))
    {
    }

    /// "stash" for products, "storage" for materials, "mysteryBox".
    const RewardType type = textOrThrow("type");
    /// 0 for plants, 1 for what is crafted.
    const int subtype = intOr("subtype", 0);
    /// Chance to be asked for on the job board; 0 for never.
    const int jobBoardWeight = intOr("jobBoardWeight", 0);
    /// Key of the customer who asks for it.
    const std::string character = textOr("character", "");
    /// Experience for each unit in a job.
    const int xp = intOr("xp", 0);
    /// Coins for each unit sold.
    const int coinSaleValue = intOr("sellPrice", 0);
    /// Zizazuvi for each missing unit. Several units are added up before they are rounded.
    const double potbuckPurchaseValue = numberOr("potbuckPurchaseValue", 0);
    /// Percent on top of a price that is paid to another player.
    const int tax = intOr("tax", 0);
    /// Factors on the job board's weight while a karma contest or a limited-time quest wants the item; 0 for none.
    const double weightMultiplierKarma = numberOr("weightMultiplierContest", 0);
    const double weightMultiplierLTQ = numberOr("weightMultiplierLTQ", 0);
    const bool showInLevelUpUnlocks = flagOr("showInLevelUpUnlocks", true);

    bool isProduct() const { return type == "stash"; }
    bool isMaterial() const { return type == "storage"; }
    const std::string& nameLocId() const { return key(); }
    std::string translatedUnlockName() const override { return translated({key()}); }
    /// "Breads" or "Bread", where the language distinguishes them.
    std::string getTranslatedName(bool plural) const;

    static Ref<ItemData> getItemData(std::string_view id) { return findDefinition<ItemData>(id); }
    static bool hasProductData(std::string_view id);
    static bool hasMaterialData(std::string_view id);
    /// Throws when the id is none of a product.
    static Ref<ItemData> getProductData(std::string_view id);
    /// Throws when the id is none of a material.
    static Ref<ItemData> getMaterialData(std::string_view id);
    static std::vector<Ref<ItemData>> getAllProductData();
    static std::vector<Ref<ItemData>> getAllMaterialData();

    // What the player's level has unlocked.
    static bool isUnlocked(std::string_view id);
    static std::vector<Ref<ItemData>> getMaterialDataAvailableToPlayer();
    /// Empty when none is unlocked.
    static Ref<ItemData> getRandomMaterialDataAvailableToPlayer();
    /// A material that one of these upgrades lacks; any other when they lack none. Empty when none is unlocked.
    static Ref<ItemData> getRandomNeededMaterialData(const std::vector<Ref<UpgradeData>>& wantedUpgrades);
    /// Not one of the saved rolls. Empty when none is unlocked.
    static Ref<ItemData> getRandomAvailableProduct(bool forJobBoard);
    /// What customers may ask for. Job type 0 is a regular job, 1 one for mystery seeds.
    static std::vector<Ref<ItemData>> getJobItemsAvailableToPlayer(int jobType);
};

} // namespace zezuvuro
