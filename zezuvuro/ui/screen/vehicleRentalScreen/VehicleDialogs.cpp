#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleDialogs.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/MarkedText.h"
#include "zezuvuro/ui/widget/VehicleMultipliers.h"

namespace zezuvuro {

namespace {

void showVehicle(SpriteBase& dialog, const VehicleData& vehicle, std::string_view descriptionId)
{
    dialog.requireLayoutItem<AwardIcon>("vehicleIcon")->show("vehicle", vehicle.key());
    dialog.requireLayoutItem<TextField>("description")
        ->setText(Localization::parse(descriptionId, Value::record({{"vehicleName", vehicle.translatedName()}})));
}

} // namespace

void VehicleExpiryDialog::open(Request request)
{
    openScreen<VehicleExpiryDialog>("vehicleExpiryDialog", SCREEN_LAYER_CONFIRMATION,
        [request](VehicleExpiryDialog& dialog) { dialog.setup(request); });
}

void VehicleExpiryDialog::setupFromLayout(const Value& itemDescriptor)
{
    _tallySpacing = LayoutUtil::getNumberValue(itemDescriptor, "tallySpacing");
    Dialog::setupFromLayout(itemDescriptor);
}

void VehicleExpiryDialog::init()
{
    Dialog::init();
    bindConfirmButton("btnYes");
}

void VehicleExpiryDialog::setup(const Request& request)
{
    showVehicle(*this, *request.vehicle, "VEHICLE_EXPIRY_CONTENT");
    const bool hasCoins = request.vehicle->coinMultiplier != 1 && request.coinTally;
    const bool hasExperience = request.vehicle->expMultiplier != 1 && request.expTally;
    const double shift = hasCoins && hasExperience ? _tallySpacing : 0;
    const auto showTally = [this](std::string_view id, bool isShown, int tally, double offset) {
        const auto row = requireLayoutItem<MarkedText>(id);
        row->setVisible(isShown);
        row->setText(NumberUtils::formatNumber(tally));
        row->setY(row->y() + offset);
    };
    showTally("tallyContainer.coins", hasCoins, request.coinTally, -shift);
    showTally("tallyContainer.experience", hasExperience, request.expTally, shift);
    requireLayoutItem<DisplayObject>("tallyContainer.noTally")->setVisible(!hasCoins && !hasExperience);
}

void VehicleFTUEDialog::open(RentalOffer offer, Callback<> onAccept)
{
    openScreen<VehicleFTUEDialog>(
        "vehicleFTUEDialog", SCREEN_LAYER_CONFIRMATION, [offer, onAccept](VehicleFTUEDialog& dialog) {
            dialog.setup(offer);
            dialog._confirmCallback = onAccept;
        });
}

void VehicleFTUEDialog::init()
{
    Dialog::init();
    bindConfirmButton("btnYes");
}

void VehicleFTUEDialog::setup(const RentalOffer& offer)
{
    showVehicle(*this, *offer.vehicle, "VEHICLE_FTUE_CONTENT");
    requireLayoutItem<VehicleMultipliers>("multipliers")->show(*offer.vehicle);
    requireLayoutItem<MarkedText>("time")->setText(TimeUtils::durationText(offer.vehicle->rentalTime));
    const auto cost = requireLayoutItem<MarkedText>("cost");
    cost->setPrice(*offer.product);
    cost->setWords(Localization::translate("VEHICLE_FTUE_USUAL_PRICE"));
}

} // namespace zezuvuro
