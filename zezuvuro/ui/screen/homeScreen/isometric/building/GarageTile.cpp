#include "zezuvuro/ui/screen/homeScreen/isometric/building/GarageTile.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/RentalTimer.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleRentalScreen.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/PuppetView.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"
#include "zezuvuro/ui/widget/VehicleMultipliers.h"

namespace zezuvuro {

void GarageTile::setupFromLayout(const Value& itemDescriptor)
{
    _busyBubbleSettings = LayoutUtil::getValue(itemDescriptor, "busyBubbleSettings");
    BuildingTile::setupFromLayout(itemDescriptor);
}

void GarageTile::init()
{
    _puppet = requireLayoutItem<PuppetView>("building.picture.puppet");
    _rentalTimer = requireLayoutItem<RentalTimer>("rentalTimer");
    _infoBubble = requireLayoutItem<SpeechBubble>("vehicleSpeechBubble");
    liftAboveMap(_rentalTimer);
    liftAboveMap(_infoBubble);
    hideWhileTutorialFlag(TUTORIAL_FLAG_HIDE_CONTRAPTIONS);
    globalEvents()->listen(Events::VEHICLE_CHANGED, method<&GarageTile::attract>(this));
    globalEvents()->listen(Events::VEHICLE_STOCK_ADDED, method<&GarageTile::attract>(this));
    BuildingTile::init();
}

bool GarageTile::isLocked() const
{
    return !TweakableData::getGarageEnabled() || isVisiting() || lockedUntil();
}

void GarageTile::refresh(bool needsDataReset)
{
    BuildingTile::refresh(needsDataReset);
    const Ref<VehicleInfo> vehicles = player()->vehicles();
    const bool isRenting = !isLocked() && vehicles->currentVehicle()->isRental();
    const bool isInviting = !isLocked() && !isRenting && _playAttract;
    if (needsDataReset)
        _puppet->load("garage"); // Again, if it has failed.
    _puppet->show(isRenting ? "GarageActive" : isInviting ? "GarageAttract" : "GarageInactive");
    showBubble(!isLocked() && vehicles->isVanFree() && (vehicles->hasAnyStock() || vehicles->isFreeVehicleAvalible()));
    _rentalTimer->setWanted(!isLocked());
}

void GarageTile::attract()
{
    _playAttract = true;
    refreshIfShown();
}

void GarageTile::onTileTouch(Event& event)
{
    if (static_cast<TouchEvent&>(event).touch(*this, TouchPhase::began))
        _isPressClosingInfo = _touchAfterInfo.isWaiting();
    BuildingTile::onTileTouch(event);
}

void GarageTile::onButtonTouch()
{
    if (std::exchange(_isPressClosingInfo, false))
        return;
    if (!TweakableData::getGarageEnabled())
        return say(_levelBubbleSettings.copy(), "COMING_SOON");
    if (explainLock())
        return;
    const Ref<VehicleInfo> vehicles = player()->vehicles();
    if (vehicles->isVanFree()) {
        VehicleRentalScreen::open();
        _playAttract = false;
        refresh(false);
        return showBubble(false); // Until the next refresh, if the vehicle is still there then.
    }
    if (secondsLeft(vehicles->currentRental()) > 0)
        showInfoBubble();
    else
        say(_busyBubbleSettings.copy(), vehicles->isUpgradingVan() ? "GARAGE_BUSY_UPGRADING" : "GARAGE_BUSY_COLLECT");
    globalEvents()->dispatch(Events::SCROLL_TO_GARAGE);
}

void GarageTile::say(Value settings, std::string_view textId)
{
    settings.set("locId", textId);
    showSpeechBubble(settings);
}

// The running rental

void GarageTile::showInfoBubble()
{
    const Ref<VehicleData> vehicle = player()->vehicles()->currentVehicle();
    const auto content = _infoBubble->requireLayoutItem<SpriteBase>("content");
    content->requireLayoutItem<AwardIcon>("icon")->show("vehicle", vehicle->key());
    content->requireLayoutItem<TextField>("vehicleName")->setText(vehicle->translatedName());
    content->requireLayoutItem<TextField>("vehicleDescription")->setText(vehicle->translatedDescription());
    content->requireLayoutItem<VehicleMultipliers>("multipliers")->show(*vehicle);
    _infoBubble->show();
    bubble(CENTER_ON_TILE, this);
    _touchAfterInfo.wait(method<&GarageTile::hideInfoBubble>(this));
    showTimeLeft();
}

void GarageTile::showTimeLeft()
{
    const int seconds = secondsLeft(player()->vehicles()->currentRental());
    if (seconds == 0)
        return hideInfoBubble();
    _infoBubble->requireLayoutItem<TextField>("content.expiryTime")->setText(TimeUtils::countdownText(seconds));
}

void GarageTile::hideInfoBubble()
{
    _touchAfterInfo.cancel();
    _infoBubble->hide();
}

void GarageTile::onUpdateBeforeChildren(double millis)
{
    if (_touchAfterInfo.isWaiting())
        showTimeLeft();
    BuildingTile::onUpdateBeforeChildren(millis);
}

} // namespace zezuvuro
