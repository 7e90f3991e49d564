#pragma once

#include "zezuvuro/rules/RentalOffer.h"
#include "zezuvuro/ui/screen/FullScreen.h"

namespace zezuvuro {

/// Rents out vehicles for the job board, and offers a new player the free one. It closes after a rental.
///
/// Layout "vehicleRentalScreen". Items: "screenSelectorBar", "tabSpeechBubble", the text "status", and "list" with a
/// "vehicleRentalListItem" for each vehicle. Those have "icon", "name", "description", "multipliers", "time", "stock",
/// "locked" with "level", and the PriceButtons "rentButton" and "premiumRentButton".
class VehicleRentalScreen : public FullScreen {
public:
    static void open();

    void init() override;
    void onPushed() override;

private:
    void onPricesLoaded();
    void showOffers();
    Ref<SpriteBase> buildPanel(const RentalOffer& offer);
    void offerFreeVehicle();
    void onRentClick(const RentalOffer& offer);
    void rent(const RentalOffer& offer);
    void buyForMoney(const RentalOffer& offer);

    int _freeVehicleId = 0; // While it is on offer, the others cannot be rented.
};

} // namespace zezuvuro
