#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"

namespace zezuvuro {

/// The shop. A tap builds it, and later opens the dispensary screen of the farm on screen.
///
/// Item "building.notification": shown while sold goods wait to be cashed, or on a visited farm while goods are for
/// sale.
class DispensaryTile : public BuildingTile {
public:
    void init() override;
    void refresh(bool needsDataReset) override;

protected:
    void onButtonTouch() override;
    void onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change) override;

private:
    void updateNotification();

    Ref<SpriteBase> _notification;
};

} // namespace zezuvuro
