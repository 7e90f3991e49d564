#pragma once

#include "zezuvuro/data/serialization/ItemCounts.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"
#include "zezuvuro/data/serialization/player/Reason.h"
#include "zezuvuro/data/static/InputResourceData.h"
#include "zezuvuro/data/static/ItemData.h"

#include <vector>

namespace zezuvuro {

/// The player's goods: products in the stash, materials in the storage, and stored decorations. Also pays costs, which
/// may ask for any of these or for currencies.
///
/// Adding does not check for room: the caller does, and sends what does not fit to the gift box. Removing more than
/// there is leaves 0, but the update event carries the requested amount. What the content no longer has stays, in case
/// it comes back, but takes up no room: nobody could see it or throw it away.
class PlayerInventory : protected PlayerPart {
public:
    struct Sale {
        std::string_view itemId;
        int amount = 1;
        int price = 0;             ///< Coins for the whole amount.
        bool removesItems = false; ///< False if the items were taken earlier, as in the dispensary.
    };

    // Stash
    const ItemCounts& stash() const { return _stash; }
    int stashLevel() const { return _stashLevel; }
    void setStashLevel(int level);
    void addBudToStash(std::string_view itemId, int quantity);
    void removeItemFromStash(std::string_view itemId, int amount);
    void clearStash();
    int getNumItemsInStash() const;
    int getNumOfStashItem(std::string_view itemId) const { return _stash.count(itemId); }
    int getStashCapacity() const;
    bool hasRoomInStash(int amount = 1) const;
    void sellStashItem(const Sale& sale, const Reason& reason);

    // Storage
    const ItemCounts& storage() const { return _storage; }
    int storageLevel() const { return _storageLevel; }
    void setStorageLevel(int level);
    void addItemToStorage(std::string_view materialId, int amount, const Reason& reason);
    void removeItemFromStorage(std::string_view materialId, int amount, const Reason& reason);
    int getNumItemsInStorage() const;
    int getNumOfStorageItem(std::string_view materialId) const { return _storage.count(materialId); }
    int getStorageCapacity() const;
    bool hasRoomInStorage(int amount = 1) const;
    void sellStorageItem(const Sale& sale, const Reason& reason);

    // Decorations
    const ItemCounts& decorationStorage() const { return _decorationStorage; }
    int decorationStorageLevel() const { return _decorationStorageLevel; }
    void setDecorationStorageLevel(int level);
    void addDecorationToStorage(std::string_view decorationId, int amount);
    void removeDecorationFromStorage(std::string_view decorationId, int amount);
    int getNumDecorationsInStorage() const;
    int getDecorationStorageCapacity() const;
    bool hasRoomInDecorationStorage(int amount = 1) const;

    /// Adds a product to the stash or a material to the storage. Ignores other items.
    void addItem(const Ref<ItemData>& item, int quantity, const Reason& reason);
    /// The level shown on the storage building: the highest of material, decoration and worker storage.
    int getStorageLevelToDisplay() const;

    // Costs
    bool hasInputResource(const InputResourceData& cost) const;
    /// True if all can be paid together: two entries for the same item add up.
    bool hasInputResources(const std::vector<InputResourceData>& costs) const;
    void removeInputResource(const InputResourceData& cost);
    void removeInputResources(const std::vector<InputResourceData>& costs);
    int getMissingInputResourceQuantity(const InputResourceData& cost) const;
    /// What the player lacks to pay all of them together.
    std::vector<InputResourceData> getMissingInputResources(const std::vector<InputResourceData>& costs) const;
    /// Grants exactly what is missing, after it has been bought.
    void giveMissingInputResource(const InputResourceData& cost, std::string_view source = "");

protected:
    using PlayerPart::PlayerPart;
    void release();
    void save(Value& record) const;
    void restore(const Value& saved, const RestoreContext& context);

private:
    void announceMaterial(std::string_view materialId, int change, const Reason& reason);
    void announceDecoration(std::string_view decorationId, int change);
    double ownedAmountOf(const InputResourceData& cost) const;
    /// Merges the entries for the same item.
    static std::vector<InputResourceData> addUp(const std::vector<InputResourceData>& costs);

    ItemCounts _stash;
    ItemCounts _storage;
    ItemCounts _decorationStorage;
    int _stashLevel = 1;
    int _storageLevel = 1;
    int _decorationStorageLevel = 1;
};

} // namespace zezuvuro
