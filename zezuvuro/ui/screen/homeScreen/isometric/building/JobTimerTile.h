#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/RentalTimer.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/JobCountBadge.h"

namespace zezuvuro {

/// The base of the two buildings at which jobs are collected: the job board, and later the dispensary. It adds the job
/// badge, whose tap opens the jobs screen, and the timer of a rented vehicle, which gives way to
/// that of an upgrade. Both are the own player's, and are hidden on a visited farm.
///
/// Items: the JobCountBadge "jobCountContainer" and the RentalTimer "rentalTimer".
class JobTimerTile : public BuildingTile {
public:
    void init() override;
    void refresh(bool needsDataReset) override;
    void onStartMoveMode() override;
    void onStopMoveMode() override;

protected:
    /// Badge and timer show only on a visible building.
    virtual bool isBuildingVisible() const = 0;
    virtual bool canShowJobCountContainer() const { return isBuildingVisible(); }
    void onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change) override;

    bool showsJobCount() const { return _badge->visible(); }
    /// Shows what depends on the jobs and the stash. An override calls the base's.
    virtual void showJobs();
    /// Pays the job whose reward waits. Returns false if there is none, and on a visited farm.
    bool collectFinishedJob();
    void openJobScreen();

private:
    void onJobContainerTouch();
    void setPulsing(bool isPulsing);

    Ref<JobCountBadge> _badge;
    Ref<RentalTimer> _rentalTimer;
    Ref<Tween> _pulse;
};

} // namespace zezuvuro
