#pragma once

#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/ItemData.h"

namespace zezuvuro {

/// A quantity of one item that the own player receives or pays.
struct ItemObject : Object {
    explicit ItemObject(std::string_view itemId, int itemQuantity = 1) : id(itemId), quantity(itemQuantity) {}

    const std::string id;
    int quantity;

    /// Null if the item has no definition.
    Ref<ItemData> itemData() const { return ItemData::getItemData(id); }
    /// "stash", "storage" or "mysteryBox"; "" for what cannot be owned.
    RewardType type() const;
    bool isStashItem() const { return type() == "stash"; }
    bool isStorageItem() const { return type() == "storage"; }
    /// Name of an image; "" for none.
    std::string icon() const;
    std::string name() const;

    int getOwnedQuantity() const { return getOwnedQuantity(id); }
    static int getOwnedQuantity(std::string_view itemId);
    bool hasRoomForItem() const;
    void removeOwned(std::string_view source, std::string_view subSource = "");
    /// Grants the items, and returns what the player received. A mystery box is opened.
    Ref<AwardData> award(std::string_view source, std::string_view subSource);
};

} // namespace zezuvuro
