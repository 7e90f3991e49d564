#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"

namespace zezuvuro {

class PuppetView;
class RentalTimer;
class SpeechBubble;

/// Where vehicles are rented. While the van is free a tap opens the rental screen; otherwise a bubble tells of the
/// running rental, or why the garage is busy.
///
/// Layout "garage". Items: the PuppetView "building.picture.puppet"; "building.notification", for a vehicle that costs
/// nothing; "rentalTimer"; "vehicleSpeechBubble", whose "content" has "icon", "vehicleName", "vehicleDescription",
/// "multipliers" and "expiryTime". Key: "busyBubbleSettings".
class GarageTile : public BuildingTile {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void refresh(bool needsDataReset) override;
    void onUpdateBeforeChildren(double millis) override;

protected:
    void onButtonTouch() override;
    void onTileTouch(Event& event) override;

private:
    bool isLocked() const;
    void attract();
    void say(Value settings, std::string_view textId);
    void showInfoBubble();
    void showTimeLeft();
    void hideInfoBubble();

    Value _busyBubbleSettings;
    Ref<PuppetView> _puppet;
    Ref<RentalTimer> _rentalTimer;
    Ref<SpeechBubble> _infoBubble;
    NextTouch _touchAfterInfo;
    bool _isPressClosingInfo = false;
    bool _playAttract = true; // Until the player has looked in, and again when there is something new.
};

} // namespace zezuvuro
