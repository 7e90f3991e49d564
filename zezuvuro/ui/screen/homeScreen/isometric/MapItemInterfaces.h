#pragma once

#include <string>
#include <string_view>

namespace zezuvuro {

/// A tile that can be sold in move mode, if its map item is also "destroyable".
class ISellableMapItem {
public:
    /// The key of its definition: the sub-source of the sale.
    virtual std::string getSourceKey() const = 0;
    virtual int getCoinSaleReward() const = 0;
    virtual int getExpSaleReward() const = 0;

protected:
    ~ISellableMapItem() = default;
};

/// A tile that can be put into a storage in move mode.
class IStorableMapItem {
public:
    enum class Storage { decorations, workers };

    virtual Storage storage() const = 0;
    /// The id of a text that says why it cannot be stored now; "" if it can.
    virtual std::string_view storageRefusal() const { return ""; }
    /// Called when the player has agreed to store it. False keeps it in hand; the tile may offer something else then.
    virtual bool acceptStorage() { return true; }
    /// Adds the item to the player's storage, which has room. The caller takes it off the map.
    virtual void addToStorage() = 0;
    /// Follows addToStorage() for an item that was being placed and never stood on the map.
    virtual void onStoredWhilePlacing() {}

protected:
    ~IStorableMapItem() = default;
};

} // namespace zezuvuro
