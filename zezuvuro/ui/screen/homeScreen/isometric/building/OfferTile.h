#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"

namespace zezuvuro {

/// The offer board. It opens the offer screen, also during a visit.
///
/// Item "building.needsActionSpeechBubble": shown while a rewarded video waits there.
class OfferTile : public BuildingTile {
public:
    void init() override;
    void refresh(bool needsDataReset) override;

protected:
    /// The offers are the visitor's, so the player's own level counts.
    std::optional<int> lockedUntil() const override;
    bool answersVisitors() const override { return true; }
    void onButtonTouch() override;
};

} // namespace zezuvuro
