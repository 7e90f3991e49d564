#pragma once

#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/UpgradeData.h"

namespace zezuvuro {

/// A production building, like "mill" or "pasture", and "raccoon", who works like one.
/// Its levels are the upgrades of that type. Level 0 stands for the building before its first; product slot n is made
/// by level n + 1.
struct ContraptionData : Definition {
    using Definition::Definition;

    /// The worker who comes with it; "" for none.
    const std::string initialWorkerId = textOr("initialWorkerId", "");

    std::string translatedName() const { return translated({key()}); }

    /// Empty past the last level.
    Ref<UpgradeData> getUpgradeDataForLevel(int level) const;
    Ref<UpgradeData> getProductSlot(int slot) const { return getUpgradeDataForLevel(slot + 1); }
    /// Number of levels, with level 0.
    int getTotalSlotCount() const { return UpgradeData::getTypeCount(key()) + 1; }
    /// Zizazuvi for each second left.
    double getSpeedUp(int slot) const;
    /// "" past the last level.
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
    Ref<ItemData> productOf(int slot) const;
};

} // namespace zezuvuro
