#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/building/JobTimerTile.h"

namespace zezuvuro {

/// The shop. A tap builds it, and later opens the dispensary screen of the farm on screen. Once it is built, it takes
/// the place of the job board: it has the badge, and a tap collects a finished job first.
///
/// Item "building.notification": its "body.icon" shows while sold goods wait to be cashed, and "body.goods" on a
/// visited farm while goods are for sale.
class DispensaryTile : public JobTimerTile {
public:
    void refresh(bool needsDataReset) override;

protected:
    bool isBuildingVisible() const override { return level() > 0; }
    bool answersVisitors() const override { return isBuildingVisible(); }
    void onButtonTouch() override;
    void onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change) override;
    bool hasUrgentSign() const override { return JobTimerTile::hasUrgentSign() || showsJobCount(); }

private:
    void updateNotification();
};

} // namespace zezuvuro
