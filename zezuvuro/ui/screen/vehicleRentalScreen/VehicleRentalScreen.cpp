#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleRentalScreen.h"

#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/askToPay.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleDialogs.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"
#include "zezuvuro/ui/widget/OrdersScreenSelectorPanel.h"
#include "zezuvuro/ui/widget/VehicleMultipliers.h"

namespace zezuvuro {

using Way = RentalOffer::Way;

namespace {

Ref<VehicleInfo> vehicles()
{
    return CoreEngine::playerInfo()->vehicles();
}

std::string_view statusTextId(bool isFreeRideOffered)
{
    if (CoreEngine::isVisiting())
        return "VEHICLE_RENTAL_VISITING";
    if (vehicles()->isVanFree())
        return isFreeRideOffered ? "VEHICLE_RENTAL_FREE_FIRST" : "VEHICLE_RENTAL_INTRO";
    if (vehicles()->isUpgradingVan())
        return "GARAGE_BUSY_UPGRADING";
    return vehicles()->currentRental()->finished() ? "GARAGE_BUSY_COLLECT" : "VEHICLE_RENTAL_RUNNING";
}

} // namespace

void VehicleRentalScreen::open()
{
    openScreen<VehicleRentalScreen>("vehicleRentalScreen", ScreenManager::SCREEN_LAYER_DIALOG);
}

void VehicleRentalScreen::init()
{
    FullScreen::init();
    const auto tabs = requireLayoutItem<OrdersScreenSelectorPanel>("screenSelectorBar");
    tabs->setActiveButton(OrdersScreenSelectorPanel::ACTIVE_BUTTON_BONUSES);
    tabs->setDispensarySpeechBubbleRef(requireLayoutItem<SpeechBubble>("tabSpeechBubble"));
    globalEvents()->listen(Events::VEHICLE_CHANGED, method<&VehicleRentalScreen::showOffers>(this));
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&VehicleRentalScreen::showOffers>(this));
    globalEvents()->listen(Events::CORNER_STORE_OPENED, {this, [this] { dismiss(); }}); // It would lie behind.
}

/// What costs no real money is shown at once, without waiting for the platform's prices.
void VehicleRentalScreen::onPushed()
{
    FullScreen::onPushed();
    showOffers();
    const Ref<PurchasableItemManager> store = PurchasableItemManager::instance();
    store->listen(PurchasableItemManager::storeInitComplete, method<&VehicleRentalScreen::onPricesLoaded>(this));
    store->loadItems();
}

void VehicleRentalScreen::onPricesLoaded()
{
    if (vehicles()->isFreeVehicleAvalible() && !CoreEngine::isVisiting())
        offerFreeVehicle();
    showOffers();
}

void VehicleRentalScreen::offerFreeVehicle()
{
    _freeVehicleId = VehicleData::getFreeVehicleData()->id;
    vehicles()->incrementStock(_freeVehicleId); // This ends the offer, so it is made once.
    for (const RentalOffer& offer : RentalOffer::all())
        if (offer.vehicle->id == _freeVehicleId && offer.product)
            VehicleFTUEDialog::open(offer, {this, [this, offer] { rent(offer); }});
}

// The list

void VehicleRentalScreen::showOffers()
{
    requireLayoutItem<TextField>("status")->setText(Localization::translate(statusTextId(_freeVehicleId != 0)));
    const auto list = requireLayoutItem<ScrollingGridContainer>("list");
    list->clear(Then::dispose);
    for (const RentalOffer& offer : RentalOffer::all())
        list->addChild(buildPanel(offer));
    list->invalidate();
}

Ref<SpriteBase> VehicleRentalScreen::buildPanel(const RentalOffer& offer)
{
    const VehicleData& vehicle = *offer.vehicle;
    const Way way = offer.way();
    const auto panel = buildLayout<SpriteBase>("vehicleRentalListItem");
    panel->setName(vehicle.assetName);
    panel->requireLayoutItem<AwardIcon>("icon")->show("vehicle", vehicle.key());
    panel->requireLayoutItem<TextField>("name")->setText(vehicle.translatedName());
    panel->requireLayoutItem<TextField>("description")->setText(vehicle.translatedDescription());
    panel->requireLayoutItem<VehicleMultipliers>("multipliers")->show(vehicle);
    panel->requireLayoutItem<MarkedText>("time")->setText(TimeUtils::durationText(vehicle.rentalTime));
    if (way == Way::fromStock)
        panel->requireLayoutItem<TextField>("stock")->setText(concat({"*", vehicles()->getStockCount(vehicle.id)}));
    if (way == Way::levelTooLow) {
        panel->requireLayoutItem<DisplayObject>("locked")->setVisible(true);
        panel->requireLayoutItem<MarkedText>("locked.level")
            ->setTextId("VEHICLE_RENTAL_LOCKED", Value::record({{"level", offer.product->clientData->unlockLevel}}));
    }
    if (way == Way::none || way == Way::levelTooLow)
        return panel;

    const auto button =
        panel->requireLayoutItem<PriceButton>(way == Way::zizazuvi ? "premiumRentButton" : "rentButton");
    button->setVisible(true);
    if (way == Way::fromStock)
        button->setTextId("VEHICLE_RENTAL_DRIVE");
    else
        button->setPrice(*offer.product);
    button->setEnabled(
        vehicles()->isVanFree() && !CoreEngine::isVisiting() && (_freeVehicleId == 0 || _freeVehicleId == vehicle.id));
    onTap(*button, {this, [this, offer] { onRentClick(offer); }});
    return panel;
}

// Renting

void VehicleRentalScreen::onRentClick(const RentalOffer& offer)
{
    if (!isOnTop())
        return;
    if (offer.way() == Way::realMoney)
        return buyForMoney(offer);
    if (offer.way() != Way::zizazuvi)
        return rent(offer);
    askToPay({.isOpen = [] { return vehicles()->isVanFree(); },
                 .price = [offer] { return offer.price(); },
                 .close = {this, [this, offer] { rent(offer); }}},
        [vehicle = offer.vehicle](const Price& price, const Callback<>& onYes) {
            SpeedBuyDialog::openVehicleRental({.title = "PREMIUM_RENTAL_CONFIRM_TITLE",
                .content = Localization::parse(
                    "PREMIUM_RENTAL_CONFIRM_CONTENT", Value::record({{"vehicleName", vehicle->translatedName()}})),
                .button = "VEHICLE_RENTAL_RENT",
                .cost = toInt32(price.amount),
                .onAccept = onYes});
        });
}

void VehicleRentalScreen::rent(const RentalOffer& offer)
{
    if (RentalOffer(offer).rent()) // A copy: the rental rebuilds the list, whose button holds the offer.
        dismiss();
}

/// The vehicle comes as a message from the backend, and is then rented at once.
void VehicleRentalScreen::buyForMoney(const RentalOffer& offer)
{
    const auto onEnd = [this](bool isBought) {
        if (!isBought)
            return;
        vehicles()->wasHardCurrencyGaragePurchase = true;
        dismiss();
    };
    PurchasableItemManager::instance()->startPurchaseFlow(offer.product, {this, onEnd});
}

} // namespace zezuvuro
