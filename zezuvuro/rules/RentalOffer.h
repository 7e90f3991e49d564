#pragma once

#include "zezuvuro/data/static/VehicleData.h"
#include "zezuvuro/rules/tryPay.h"

namespace zezuvuro {

struct PurchasableItemData;

/// A vehicle in the garage, and how the own player can get it now.
struct RentalOffer {
    enum class Way { none, fromStock, levelTooLow, coins, zizazuvi, realMoney };

    /// The available rentals by id, each with the store's product for it.
    static std::vector<RentalOffer> all();

    Way way() const;
    /// Of the product; for real money the currency is its code. Needs a product.
    Price price() const;
    /// From the stock, or for coins or zizazuvi. Returns false if the van is not free, or the player was told that they
    /// have too little.
    bool rent() const;

    Ref<VehicleData> vehicle;
    /// Null if the store does not sell it, or has not told its price.
    Ref<PurchasableItemData> product;
};

} // namespace zezuvuro
