#pragma once

#include "zezuvuro/data/serialization/ItemCounts.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"
#include "zezuvuro/data/static/InputResourceData.h"
#include "zezuvuro/data/static/ItemData.h"

#include <vector>

namespace zezuvuro {

/// What the player keeps: products in the stash, materials in the storage, decorations in theirs. And paying with it: a
/// cost may ask for any of these, or for currencies.
///
/// Adding does not ask for room: callers do, and send what does not fit to the gift box. Taking away takes what is
/// there, but announces what was asked for.
class PlayerInventory : protected PlayerPart {
public:
    // Stash
    const ItemCounts& stash() const { return _stash; }
    int stashLevel() const { return _stashLevel; }
    void setStashLevel(int level);
    void addBudToStash(std::string_view itemId, int quantity);
    void removeItemFromStash(std::string_view itemId, int amount);
    void clearStash();
    int getNumItemsInStash() const { return _stash.total(); }
    int getNumOfStashItem(std::string_view itemId) const { return _stash.count(itemId); }
    int getStashCapacity() const;
    bool hasRoomInStash(int amount = 1) const;
    /// Pays the price in coins, and takes the items if asked to.
    void sellStashItem(std::string_view itemId, int amount, int price, std::string_view source,
        std::string_view subSource, bool removeFromStash = false);

    // Storage
    const ItemCounts& storage() const { return _storage; }
    int storageLevel() const { return _storageLevel; }
    void setStorageLevel(int level);
    void addItemToStorage(
        std::string_view materialId, int amount, std::string_view source, std::string_view subSource = "");
    void removeItemFromStorage(
        std::string_view materialId, int amount, std::string_view source, std::string_view subSource = "");
    int getNumItemsInStorage() const { return _storage.total(); }
    int getNumOfStorageItem(std::string_view materialId) const { return _storage.count(materialId); }
    int getStorageCapacity() const;
    bool hasRoomInStorage(int amount = 1) const;
    void sellStorageItem(std::string_view materialId, int amount, int price, std::string_view source,
        std::string_view subSource, bool removeFromStorage = false);

    // Decorations
    const ItemCounts& decorationStorage() const { return _decorationStorage; }
    int decorationStorageLevel() const { return _decorationStorageLevel; }
    void setDecorationStorageLevel(int level);
    void addDecorationToStorage(
        std::string_view decorationId, int amount, std::string_view source, std::string_view subSource = "");
    void removeDecorationFromStorage(
        std::string_view decorationId, int amount, std::string_view source, std::string_view subSource = "");
    int getNumDecorationsInStorage() const { return _decorationStorage.total(); }
    int getDecorationStorageCapacity() const;
    bool hasRoomInDecorationStorage(int amount = 1) const;

    /// To stash or storage, as the item's type says. Others are ignored.
    void addItem(const Ref<ItemData>& item, int quantity, std::string_view source, std::string_view subSource = "");
    /// Of the storage building, which holds three stores.
    int getStorageLevelToDisplay() const;

    // Costs
    bool hasInputResource(const InputResourceData& cost) const;
    /// All of them together: two lines for the same item add up.
    bool hasInputResources(const std::vector<InputResourceData>& costs) const;
    void removeInputResource(const InputResourceData& cost);
    void removeInputResources(const std::vector<InputResourceData>& costs);
    int getMissingInputResourceQuantity(const InputResourceData& cost) const;
    /// What has to be bought before all of them together can be paid.
    std::vector<InputResourceData> getMissingInputResources(const std::vector<InputResourceData>& costs) const;
    /// Grants exactly what is missing, after it has been bought.
    void giveMissingInputResource(const InputResourceData& cost, std::string_view source = "");

protected:
    using PlayerPart::PlayerPart;
    void release();
    void save(Value& record) const;
    void restore(const Value& saved, const RestoreContext& context);

private:
    void tellOfMaterial(std::string_view materialId, int change, std::string_view source, std::string_view subSource);
    void tellOfDecoration(std::string_view decorationId, int change);
    double heldOf(const InputResourceData& cost) const;
    /// One line for each item.
    static std::vector<InputResourceData> addUp(const std::vector<InputResourceData>& costs);

    ItemCounts _stash;
    ItemCounts _storage;
    ItemCounts _decorationStorage;
    int _stashLevel = 1;
    int _storageLevel = 1;
    int _decorationStorageLevel = 1;
};

} // namespace zezuvuro
