#pragma once

#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/UpgradeData.h"

namespace zezuvuro {

/// A production building, like "mill" or "pasture", and "raccoon", who works like one.
/// Its levels are the upgrades of that type. Level 0 stands for the building before its first; product slot n is made
/// by level n + 1. Where a level was withdrawn, another one serves in its place: see servingLevel().
struct ContraptionData : Definition {
    using Definition::Definition;

    /// The worker who comes with it; "" for none.
    const std::string initialWorkerId = textOr("initialWorkerId", "");

    std::string translatedName() const { return translated({key()}); }

    /// Empty for a level that cannot be bought: past the last, or withdrawn.
    Ref<UpgradeData> getUpgradeDataForLevel(int level) const;
    /// What a building of this level does; never empty.
    Ref<UpgradeData> getServingLevel(int level) const;
    /// Empty past the last level.
    Ref<UpgradeData> getProductSlot(int slot) const;
    /// Number of levels, with level 0.
    int getTotalSlotCount() const;
    /// Zizazuvi for each second left.
    double getSpeedUp(int slot) const;
    std::string getIconForLevel(int level) const;

    // For a level that makes nothing: 1 and 1, and names that follow from building and slot.
    int getCountForProductSlot(int slot) const;
    int getXpBonusForProductSlot(int slot) const;
    std::string getProductIconIdForProductSlot(int slot) const;
    std::string getProductNameIdForProductSlot(int slot) const;
    std::string getProductTextIdForProductSlot(int slot) const;

    /// The first level that makes the item; -1 when none does.
    int getRequiredLevelForItem(const ItemData& item) const;

    static Ref<ContraptionData> getContraptionDataById(std::string_view key)
    {
        return findDefinition<ContraptionData>(key);
    }
    /// All but the raccoon, who lives in the grow room.
    static std::vector<Ref<ContraptionData>> getBuildings();
    static bool isBuilding(std::string_view key);

private:
    /// Null for a level that makes nothing.
    const ContraptionProductSlotData* findProduct(int slot) const;
    Ref<ItemData> productOf(int slot) const;
};

} // namespace zezuvuro
