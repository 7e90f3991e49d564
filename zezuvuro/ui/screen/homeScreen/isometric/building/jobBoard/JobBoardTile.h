#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/Vehicle.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/JobTimerTile.h"

namespace zezuvuro {

class VehicleOnRoad;

/// A note on the map's job board. Its item "check" says that the job can be delivered.
class JobBoardPostIt : public SpriteBase {
public:
    void setJobAvailable(bool isAvailable) { requireLayoutItem<DisplayObject>("check")->setVisible(isAvailable); }
};

/// The notice board with the orders, and the vehicle beside it. A tap on either collects a finished job, offers to
/// speed up the vehicle's upgrade, or opens the jobs screen. Once the dispensary is built only the vehicle stays.
///
/// Layout "jobBoard". Items: the Vehicle "vehicle", "building.unbuiltBoard", and "building.board" with the
/// JobBoardPostIts "jobSlot1" to "jobSlot9", of which the last is the event slot's.
class JobBoardTile : public JobTimerTile {
public:
    void init() override;
    void refresh(bool needsDataReset) override;

    const Ref<Vehicle>& vehicle() const { return _vehicle; }
    /// False while a tutorial shows only the site. It follows the tutorial's flag in each tick.
    bool built() const { return _isBuilt; }
    void setBuilt(bool isBuilt);

    void onStartMoveMode() override;
    void onStopMoveMode() override;
    void onUpdateAfterChildren(double millis) override;

protected:
    void reloadExtraInfo() override;
    bool isBuildingVisible() const override { return _board->visible(); }
    bool canShowJobCountContainer() const override { return isBuildingVisible() && _vehicle->isParked(); }
    bool shouldShowUpgradeIcon() const override;
    void showJobs() override;
    void onButtonTouch() override { onTap("VehicleCollect"); }

private:
    void showPostIts();
    void showEventPostIt();
    void onVehicleTouch();
    void onTap(std::string_view collectAction);

    Ref<SpriteBase> _board;
    Ref<SpriteBase> _unbuiltBoard;
    std::vector<Ref<JobBoardPostIt>> _postIts;
    Ref<Vehicle> _vehicle;
    WeakRef<VehicleOnRoad> _vehicleOnRoad; // The grid disposes it with the farm.
    bool _isBuilt = true;
};

} // namespace zezuvuro
