#include "zezuvuro/ui/screen/homeScreen/isometric/building/JobTimerTile.h"

#include "corvex/ui/widget/ButtonGroup.h"
#include "stage/Tween.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/flow/ignoreDoubleTap.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/jobsScreen/JobsScreen.h"

namespace zezuvuro {

void JobTimerTile::init()
{
    _badge = requireLayoutItem<JobCountBadge>("jobCountContainer");
    _badge->listen(ButtonBase::triggered, method<&JobTimerTile::onJobContainerTouch>(this));
    Hud::mainButtonGroup()->addButton(_badge);
    _rentalTimer = requireLayoutItem<RentalTimer>("rentalTimer");
    liftAboveMap(_rentalTimer);
    BuildingTile::init();
}

void JobTimerTile::refresh(bool needsDataReset)
{
    BuildingTile::refresh(needsDataReset);
    _rentalTimer->setWanted(isBuildingVisible() && !isVisiting() && !_upgradeTimer);
    showJobs();
}

void JobTimerTile::onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change)
{
    BuildingTile::onPlayerInfoUpdated(change);
    if (change.jobListChanged || change.dispensaryLevelChanged)
        refresh(false);
    else if (change.stashChanged)
        showJobs();
}

void JobTimerTile::showJobs()
{
    const bool isShown = !isVisiting() && canShowJobCountContainer();
    const JobCountBadge::Count count = isShown ? JobCountBadge::countJobs() : JobCountBadge::Count();
    _badge->show(count);
    setPulsing(count.waiting != JobCountBadge::Waiting::nothing);
    updateSigns();
}

void JobTimerTile::setPulsing(bool isPulsing)
{
    if (isPulsing && !_pulse) {
        _pulse = make<Tween>(_button, 0.9, "easeInOut");
        _pulse->addColorTo(80);
        _pulse->setRepeat(Tween::Repeat::backAndForth);
        addAnimatable(_pulse);
    } else if (!isPulsing && _pulse) {
        std::exchange(_pulse, nullptr)->dispose();
        _button->setAddColor(0);
    }
}

void JobTimerTile::onStartMoveMode()
{
    _badge->setTouchable(false);
    BuildingTile::onStartMoveMode();
}

void JobTimerTile::onStopMoveMode()
{
    _badge->setTouchable(true);
    BuildingTile::onStopMoveMode();
}

void JobTimerTile::onJobContainerTouch()
{
    if (!takesTaps())
        return;
    if (isTutorialFlagSet(TUTORIAL_FLAG_JOBS_OVERRIDE) || player()->jobList()->getCollectJob())
        onButtonTouch();
    else
        openJobScreen();
}

bool JobTimerTile::collectFinishedJob()
{
    if (isVisiting() || !player()->jobList()->collectFinishedJob())
        return false;
    ignoreDoubleTap(*this); // It would open the orders or the shop.
    return true;
}

void JobTimerTile::openJobScreen()
{
    CoreEngine::logFirstActionAfterTutorial("JobScreen");
    JobsScreen::open();
}

} // namespace zezuvuro
