#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/Vehicle.h"

#include "corvex/ui/widget/TextField.h"
#include "stage/Tween.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/servingLevel.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"
#include "zezuvuro/ui/widget/PuppetView.h"
#include "zezuvuro/ui/widget/VehicleMultipliers.h"

#include <numbers>

namespace zezuvuro {

namespace {

struct HopStep {
    double seconds;
    const char* easing;
    double scaleX, scaleY, y, degrees;
    double delay = 0;
};

constexpr HopStep hopSteps[] = {
    {0.1, "easeOut", 1.06, 0.93, 5, 0},           // Crouches,
    {0.1, "easeOut", 0.94, 1.03, -100, 0, 0.066}, // jumps,
    {0.1, "easeIn", 1, 0.98, -92, 16},            // tips over,
    {0.1, "easeIn", 1.03, 0.93, 0, 0},            // lands,
    {0.166, "easeOut", 0.98, 1.02, 0, 0},         // and settles.
    {0.066, "easeIn", 0.99, 1.01, 0, 0},
    {0.033, "easeOut", 1, 1, 0, 0},
};

constexpr double secondsToReadReward = 1.1;
constexpr double secondsBetweenLabels = 1;
constexpr double rewardRise = 60;

Ref<JobList> jobs()
{
    return CoreEngine::playerInfo()->jobList();
}

Ref<VehicleInfo> vehicles()
{
    return CoreEngine::playerInfo()->vehicles();
}

} // namespace

void Vehicle::init()
{
    _vehicleContainer = requireLayoutItem<SpriteBase>("vehicleContainer");
    _body = requireLayoutItem<PuppetView>("vehicleContainer.body");
    _effects = requireLayoutItem<SpriteBase>("effects");
    _coinMultiplier = _effects->requireLayoutItem<SpriteBase>("coinMultiplier");
    _expMultiplier = _effects->requireLayoutItem<SpriteBase>("expMultiplier");
    globalEvents()->listen(Events::JOB_STARTED, method<&Vehicle::onJobStarted>(this));
    globalEvents()->listen(Events::JOB_COMPLETED, method<&Vehicle::onJobCompleted>(this));
    globalEvents()->listen(Events::VEHICLE_CHANGED, method<&Vehicle::onVehicleChanged>(this));
    ButtonBase::init();
}

// What it shows

void Vehicle::render(Painter& painter)
{
    const Ref<DisplayObject> view = _driveView.lock();
    _vehicleContainer->setHasVisibleArea(!isDriving() || !view || !view->parent());
    ButtonBase::render(painter);
    _vehicleContainer->setHasVisibleArea(true);
}

void Vehicle::showFarm(const Ref<PlayerInfo>& farm)
{
    const bool isNewFarm = _farm.lock() != farm;
    _farm = farm;
    loadPuppet();
    if (!isNewFarm)
        return;
    if (isOwnAndShown()) {
        jobs()->listen(JobList::JOB_TIMER_COMPLETE, method<&Vehicle::onJobTimerComplete>(this));
        resumeJob();
    } else {
        setPhase(Phase::parked);
    }
}

bool Vehicle::isOwnAndShown() const
{
    return !CoreEngine::isVisiting() && _farm.lock() && _farm.lock() == CoreEngine::playerInfo();
}

/// The van has a look for each of its levels.
void Vehicle::loadPuppet()
{
    const Ref<PlayerInfo> farm = _farm.lock();
    if (!farm)
        return;
    const Ref<VehicleData> vehicle = farm->vehicles()->currentVehicle();
    const int level = servingLevel("vehicle", farm->vehicles()->vehicleLevel())->level;
    _body->load(vehicle->isRental() ? vehicle->assetName : concat({vehicle->assetName, level}));
    if (!_body->isReady())
        _body->whenReady(method<&Vehicle::onPuppetReady>(this));
}

bool Vehicle::isReady() const
{
    return _body->isReady();
}

void Vehicle::onPuppetReady()
{
    globalEvents()->dispatch(Events::VEHICLE_READY);
}

void Vehicle::setPhase(Phase phase)
{
    _phase = phase;
    _effects->getLayoutItem("rewardBubble")->setVisible(phase == Phase::ready);
    getLayoutItem("hitbox.reward")->setVisible(phase == Phase::ready);
    switch (phase) {
    case Phase::parked: _body->show("Parked"); break;
    case Phase::leaving: _body->playOnce("Leaving", method<&Vehicle::onLeft>(this)); break;
    case Phase::gone: _body->show("Gone"); break;
    case Phase::returning: _body->playOnce("Returning", method<&Vehicle::onReturned>(this)); break;
    case Phase::ready: _body->show("Ready"); break;
    }
    dispatch(PHASE_CHANGED);
}

void Vehicle::resumeJob()
{
    const Ref<JobInfo> job = jobs()->currentlyDoingJob();
    if (!job) {
        setPhase(Phase::parked);
    } else if (job->jobStatus() == JobInfo::JOB_STATUS_COLLECT || !(jobs()->currentJobTime()->timeLeftInMillis() > 0)) {
        setPhase(Phase::ready);
        jobs()->arrive();
    } else {
        setPhase(Phase::gone);
        jobs()->drive();
    }
    // The farm may have been left during the hop, at whose end a queued vehicle comes.
    if (vehicles()->queuedVehicleId() != VehicleInfo::noVehicle)
        delayCall(0, method<&Vehicle::applyQueuedVehicle>(this));
}

void Vehicle::onVehicleChanged()
{
    if (!isOwnAndShown())
        return;
    loadPuppet();
    resumeJob();
    if (vehicles()->currentVehicle()->isRental())
        sparkle();
}

// A job

void Vehicle::onJobStarted()
{
    if (!isOwnAndShown())
        return;
    playEffect(ZeZuvuroSounds::vanLeave);
    setPhase(Phase::leaving);
}

void Vehicle::onLeft()
{
    setPhase(Phase::gone);
}

void Vehicle::onJobTimerComplete()
{
    if (!isOwnAndShown() || isParked())
        return;
    if (!stage()) // The player is in the grow room.
        return onReturned();
    playEffect(ZeZuvuroSounds::vanArrive);
    setPhase(Phase::returning);
}

void Vehicle::onReturned()
{
    if (!isOwnAndShown())
        return;
    setPhase(Phase::ready);
    jobs()->arrive();
    playEffect(ZeZuvuroSounds::vanReady);
}

void Vehicle::onJobCompleted(Event& event)
{
    const Ref<JobInfo> job = event.data().as<JobInfo>();
    if (!isOwnAndShown() || !job)
        return;
    const bool isOwnJob = job == jobs()->currentlyDoingJob(); // A script may complete one that the vehicle never had.
    const bool makesWay = isOwnJob && _phase != Phase::ready; // A rented vehicle takes over the reward.
    if (isOwnJob)
        setPhase(Phase::parked);
    hop();
    if (!makesWay)
        floatRewards(*job);
    playEffect(makesWay ? ZeZuvuroSounds::vanReady : ZeZuvuroSounds::collect);
}

// The reward

void Vehicle::hop()
{
    if (std::exchange(_isHopping, true))
        return;
    Ref<Tween> last;
    for (const HopStep& step : hopSteps) {
        const auto tween = make<Tween>(_vehicleContainer, step.seconds, step.easing);
        tween->setDelay(step.delay);
        tween->moveTo(0, step.y);
        tween->turnTo(step.degrees * std::numbers::pi / 180);
        tween->animate<&DisplayObject::scaleX, &DisplayObject::setScaleX>(step.scaleX);
        tween->animate<&DisplayObject::scaleY, &DisplayObject::setScaleY>(step.scaleY);
        if (last)
            last->setNextTween(tween);
        else
            addAnimatable(tween);
        last = tween;
    }
    own(last)->setOnComplete(method<&Vehicle::onHopEnded>(this));
    sparkle();
}

void Vehicle::onHopEnded()
{
    _isHopping = false;
    applyQueuedVehicle();
}

void Vehicle::applyQueuedVehicle()
{
    if (isOwnAndShown())
        vehicles()->updateVehicle();
}

void Vehicle::sparkle()
{
    playSparkle(
        *_effects->requireLayoutItem<SpriteBase>("sparkleContainer"), {.animation = "CollectSparkle", .place = {}});
}

void Vehicle::floatRewards(const JobInfo& job)
{
    const Ref<VehicleData> vehicle = vehicles()->currentVehicle();
    const auto show = [&](const Ref<SpriteBase>& label, const char* item, int reward, double multiplier, double delay) {
        if (multiplier > 1)
            raiseLabel(label, multiplier, delay);
        if (reward > 0)
            raiseReward(
                showReward(
                    {.from = label->localToGlobal({}), .type = typeOfItem(item), .item = item, .amount = reward}),
                secondsToReadReward + delay);
    };
    const bool hasTwoLabels = vehicle->coinMultiplier > 1 && vehicle->expMultiplier > 1;
    show(_coinMultiplier, "coins", job.coinsRewardWith(*vehicle), vehicle->coinMultiplier, 0);
    show(_expMultiplier, "xp", job.expRewardWith(*vehicle), vehicle->expMultiplier,
        hasTwoLabels ? secondsBetweenLabels : 0);
}

/// So that it can be read before it flies.
void Vehicle::raiseReward(const Ref<WaitingReward>& reward, double secondsBeforeFlight)
{
    const Ref<SpriteBase> sprite = reward->sprite();
    if (!sprite)
        return reward->fly();
    const auto rise = make<Tween>(sprite, secondsBeforeFlight, "easeOut");
    rise->moveTo(sprite->x(), sprite->y() - rewardRise);
    own(rise)->setOnComplete({own(reward), [reward = reward.get()] { reward->fly(); }});
    sprite->addAnimatable(rise);
}

void Vehicle::raiseLabel(const Ref<SpriteBase>& label, double multiplier, double delaySeconds)
{
    const auto text = label->requireLayoutItem<TextField>("text");
    text->setText(multiplierText(multiplier));
    text->setY(0);
    const auto rise = make<Tween>(text, 0.7, "easeOut");
    rise->setDelay(delaySeconds);
    rise->moveTo(text->x(), -55);
    rise->fadeTo(1);
    const auto fade = make<Tween>(text, 0.7, "easeIn");
    fade->setDelay(0.4);
    fade->moveTo(text->x(), -100);
    fade->fadeTo(0);
    rise->setNextTween(fade);
    addAnimatable(rise);
}

} // namespace zezuvuro
