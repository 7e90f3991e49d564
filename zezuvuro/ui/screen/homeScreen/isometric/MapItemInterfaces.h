#pragma once

#include "base/Callback.h"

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
    /// Moves the item into the player's storage, which has room: see storeDecoration() and storeSlacker().
    virtual void store(const base::Callback<>& endMove) = 0;

protected:
    ~IStorableMapItem() = default;
};

} // namespace zezuvuro
