#include "zezuvuro/rules/RentalOffer.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"

#include <algorithm>

namespace zezuvuro {

namespace {

Ref<PurchasableItemData> productOf(const VehicleData& vehicle)
{
    for (const Ref<PurchasableItemData>& item : PurchasableItemManager::instance()->getCategoryItems("vehicle"))
        if (item->clientData->itemId == vehicle.key()
            && (item->vendorData || as<PurchasableSoftCurrencyData>(item->clientData)))
            return item;
    return nullptr;
}

} // namespace

std::vector<RentalOffer> RentalOffer::all()
{
    std::vector<RentalOffer> offers;
    for (const Ref<VehicleData>& vehicle : allDefinitions<VehicleData>())
        if (vehicle->isRental() && vehicle->available)
            offers.push_back({vehicle, productOf(*vehicle)});
    std::ranges::sort(offers, {}, [](const RentalOffer& offer) { return offer.vehicle->id; });
    return offers;
}

RentalOffer::Way RentalOffer::way() const
{
    if (CoreEngine::playerInfo()->vehicles()->hasStock(vehicle->id))
        return Way::fromStock;
    if (!product)
        return Way::none;
    if (!product->clientData->isUnlockLevelMet())
        return Way::levelTooLow;
    if (product->vendorData)
        return Way::realMoney;
    return price().currency == PlayerInfo::CURRENCY_ZIZAZUVI ? Way::zizazuvi : Way::coins;
}

Price RentalOffer::price() const
{
    if (const auto soft = as<PurchasableSoftCurrencyData>(product->clientData))
        return {soft->currency, static_cast<double>(soft->cost)};
    return {product->vendorData->currencyCode(), product->vendorData->price()};
}

bool RentalOffer::rent() const
{
    const Ref<VehicleInfo> vehicles = CoreEngine::playerInfo()->vehicles();
    if (!vehicles->isVanFree())
        return false;
    SaveManager::Operation operation;
    if (way() == Way::fromStock)
        vehicles->decrementStock(vehicle->id);
    else if (way() != Way::coins && way() != Way::zizazuvi)
        throw Error("The vehicle ", vehicle->id, " is neither in stock nor to be had for coins or zizazuvi.");
    else if (!tryPay(price(), {.source = "vehicleRental", .subSource = vehicle->assetName}))
        return false;
    vehicles->rentVehicle(vehicle->id);
    return true;
}

} // namespace zezuvuro
