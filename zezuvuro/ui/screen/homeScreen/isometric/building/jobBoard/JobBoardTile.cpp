#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/JobBoardTile.h"

#include "corvex/ui/widget/ButtonGroup.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/VehicleOnRoad.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/HomeScreenIsometricGrid.h"

namespace zezuvuro {

void JobBoardTile::init()
{
    _board = requireLayoutItem<SpriteBase>("building.board");
    _board->setDoUpdate(false);
    _unbuiltBoard = requireLayoutItem<SpriteBase>("building.unbuiltBoard");
    for (int number = 1; number <= JobList::MAX_NORMAL_JOBS + 1; ++number)
        _postIts.push_back(_board->requireLayoutItem<JobBoardPostIt>(concat({"jobSlot", number})));

    _vehicle = requireLayoutItem<Vehicle>("vehicle");
    _vehicle->listen(ButtonBase::triggered, method<&JobBoardTile::onVehicleTouch>(this));
    _vehicle->listen(Vehicle::PHASE_CHANGED, method<&JobBoardTile::refreshIfShown>(this));
    Hud::mainButtonGroup()->addButton(_vehicle);
    liftAboveMap(_vehicle->effects());
    _drawsFarAway = true;
    JobTimerTile::init();
}

void JobBoardTile::reloadExtraInfo()
{
    _vehicle->showFarm(shownFarm());
    if (const Ref<VehicleOnRoad> old = _vehicleOnRoad.lock(); old && old->parent())
        return;
    const auto view = make<VehicleOnRoad>(_vehicle, grid()->tileWidth(), grid()->tileHeight());
    _vehicleOnRoad = view;
    _vehicle->setDriveView(view);
    grid()->addChild(view);
}

void JobBoardTile::refresh(bool needsDataReset)
{
    const bool isReplaced = player()->dispensary()->upgradeLevel() > 0;
    _board->setVisible(_isBuilt && !isReplaced);
    _unbuiltBoard->setVisible(!_isBuilt && !isReplaced);
    _vehicle->setVisible(_isBuilt || isReplaced);
    if (isReplaced) // Only the van is left to speak of.
        requireLayoutItem<SpriteBase>("speechBubbleContainer")
            ->setPosition(requireLayoutItem<SpriteBase>("bubbleOverVehicle")->position());
    if (!isVisiting() && !TutorialManager::instance()->hasActiveTutorials())
        player()->jobList()->fillUpJobList();
    JobTimerTile::refresh(needsDataReset);
}

void JobBoardTile::setBuilt(bool isBuilt)
{
    if (std::exchange(_isBuilt, isBuilt) != isBuilt)
        refreshIfShown();
}

void JobBoardTile::onUpdateAfterChildren(double millis)
{
    setBuilt(!isTutorialFlagSet(TUTORIAL_FLAG_UNBUILT_JOBS_BOARD));
    JobTimerTile::onUpdateAfterChildren(millis);
}

/// The arrow stands over the van.
bool JobBoardTile::shouldShowUpgradeIcon() const
{
    return _vehicle->visible() && _vehicle->phase() == Vehicle::Phase::parked
        && !shownFarm()->vehicles()->currentVehicle()->isRental() && JobTimerTile::shouldShowUpgradeIcon();
}

void JobBoardTile::showJobs()
{
    JobTimerTile::showJobs();
    if (!isBuildingVisible())
        return;
    showPostIts();
    if (JobList::isEventSlotShown())
        showEventPostIt();
}

/// A visited farm's jobs are not known, only how many it has.
void JobBoardTile::showPostIts()
{
    std::vector<Ref<JobInfo>> jobs = player()->jobList()->list();
    std::erase_if(jobs, [](const Ref<JobInfo>& job) { return job->isTrashed(); });
    const std::size_t count = isVisiting()
        ? static_cast<std::size_t>(JobList::jobSlotsAt(shownFarm()->vehicles()->vehicleLevel()))
        : jobs.size();
    for (std::size_t index = 0; index < _postIts.size(); ++index) {
        _postIts[index]->setVisible(index < count);
        _postIts[index]->setJobAvailable(index < count && !isVisiting() && jobs[index]->canComplete(*player()));
    }
}

void JobBoardTile::showEventPostIt()
{
    const Ref<JobInfo>& job = player()->jobList()->eventJob();
    const Ref<JobBoardPostIt>& postIt = _postIts.back();
    postIt->setVisible(!job || !job->isTrashed());
    postIt->setImage(job ? "JobBoardEventPostIt" : "JobBoardEventPostItInactive");
    postIt->setJobAvailable(job && job->canComplete(*player()));
}

void JobBoardTile::onStartMoveMode()
{
    _vehicle->setTouchable(false);
    _vehicle->setAlpha(0.5);
    JobTimerTile::onStartMoveMode();
}

void JobBoardTile::onStopMoveMode()
{
    _vehicle->setTouchable(true);
    _vehicle->setAlpha(1);
    JobTimerTile::onStopMoveMode();
}

void JobBoardTile::onVehicleTouch()
{
    if (isVisiting())
        simulateTap();
    else if (takesTaps() && !speechBubbleIsActive())
        onTap("VehicleCollectViaVehicle");
}

void JobBoardTile::onTap(std::string_view collectAction)
{
    if (isTutorialFlagSet(TUTORIAL_FLAG_UNBUILT_JOBS_BOARD))
        return;
    const int unlockLevel = as<MapItemData>(_tileData)->unlockLevel;
    const Ref<VehicleInfo> vehicles = player()->vehicles();
    if (collectFinishedJob())
        CoreEngine::logFirstActionAfterTutorial(collectAction, false);
    else if (vehicles->isUpgradingVan() && !vehicles->currentVehicle()->isRental())
        SpeedUpOffer::open(SpeedUp::ofRunningUpgrade());
    else if (unlockLevel <= player()->level())
        openJobScreen();
    else
        DialogUtil::instance()->oneButtonConfirmation({.title = "DIALOG_BUILDING_LOCKED_TITLE",
            .message = "BUILDING_UNLOCK_LEVEL",
            .inserts = Value::record({{"level", unlockLevel}})});
}

} // namespace zezuvuro
