#pragma once

#include "base/Value.h"

#include <map>
#include <string>

namespace zezuvuro {

using namespace base;

struct GachaChestData;

/// How many prizes of one kind a chest may hold. Each slot of the chest gives one prize, so within a slot the widest
/// range counts, and the slots add up.
class GachaChestItemData {
public:
    /// By kind: "coins", "zizazuvi" or an award's type. Cards count twice: as "card", and as "card_0" to "card_4".
    using ByType = std::map<std::string, GachaChestItemData, std::less<>>;

    /// From the backend's {"slots": [[[{"type", "item", "minQuantity", "maxQuantity"}]]]}: slots of groups of prizes.
    static ByType fromSummary(const GachaChestData& chest, const Value& summary);

    std::string chestId;
    std::string itemType;
    std::string headerLocId; ///< Empty if the chest does not advertise this kind.

    /// "2-8 uncommon cards", as the chest advertises it.
    std::string amountText() const;

    void adjust(int slotIndex, int minQuantity, int maxQuantity);

    // Of all slots together.
    int minQuantity() const;
    int maxQuantity() const;
    // Of any one slot.
    int minQuantityAbsolute() const;
    int maxQuantityAbsolute() const;

private:
    struct SlotQuantity {
        int minQuantity;
        int maxQuantity;
    };

    std::map<int, SlotQuantity> _slots;
};

} // namespace zezuvuro
