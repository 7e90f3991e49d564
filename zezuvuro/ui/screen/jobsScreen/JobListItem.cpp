#include "zezuvuro/ui/screen/jobsScreen/JobListItem.h"

#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/NumberUtils.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CheatToggles.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/ui/widget/VehicleMultipliers.h"

#include <numbers>

namespace zezuvuro {

void JobListItem::init()
{
    _note = requireLayoutItem<SpriteBase>("note");
    AnimatedButton::init();
}

void JobListItem::setup(const Ref<JobInfo>& job)
{
    _job = job;
    if (job)
        job->listen(JobInfo::REPLACED_WITH, method<&JobListItem::onReplaced>(this));
    else
        setEnabled(false);
    showOrder();
}

void JobListItem::onReplaced(Event& event)
{
    setup(event.data().as<JobInfo>());
    dispatch(ORDER_REPLACED);
}

void JobListItem::setSelected(bool isSelected)
{
    AnimatedButton::setSelected(isSelected);
    if (_job)
        showOrder();
}

void JobListItem::setTilt(double degrees)
{
    _note->setRotation(degrees * std::numbers::pi / 180);
}

void JobListItem::showOrder()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const bool isOpen = hasOpenOrder();
    const auto showIf = [this](bool isShown, std::string_view id) {
        if (const Ref<DisplayObject> item = _note->getLayoutItem(id))
            item->setVisible(isShown);
    };
    showIf(isOpen && !selected(), "postIt");
    showIf(isOpen && selected(), "selectedPostIt");
    showIf(!_job, "disabledPostIt");
    showIf(isOpen, "glowOutline");
    showIf(isOpen, "coinContainer");
    showIf(isOpen, "expContainer");
    showIf(isOpen && _job->canComplete(*player), "checkmark");
    showIf(_job && !isOpen, "timerContainer");
    if (isOpen) {
        const Ref<VehicleData> vehicle = player->vehicles()->currentVehicle();
        showReward("coinContainer", _job->coinsReward(), vehicle->isRental() ? vehicle->coinMultiplier : 1);
        showReward("expContainer", _job->expReward(), vehicle->isRental() ? vehicle->expMultiplier : 1);
    }
    showTimeLeft();
    if (CheatToggles::instance()->jobBoardDebugEnabled)
        _note->requireLayoutItem<TextField>("debugText")->setText(debugText());
}

void JobListItem::showReward(std::string_view id, int reward, double multiplier)
{
    const auto box = _note->requireLayoutItem<SpriteBase>(id);
    box->requireLayoutItem<TextField>("rewardText")->setText(NumberUtils::formatNumber(reward));
    box->requireLayoutItem<TextField>("multiplierText")->setText(multiplier > 1 ? multiplierText(multiplier) : "");
}

void JobListItem::showTimeLeft()
{
    if (_job && _job->isTrashed())
        _note->requireLayoutItem<TextField>("timerContainer.timerText")
            ->setText(TimeUtils::countdownText(secondsLeft(_job->disposalTime())));
}

void JobListItem::onUpdateAfterChildren(double millis)
{
    showTimeLeft();
    AnimatedButton::onUpdateAfterChildren(millis);
}

std::string JobListItem::debugText() const
{
    if (!hasOpenOrder())
        return _job ? "Trashed" : "Inactive";
    if (_job->isHotJob)
        return "Hot Job" + _job->debugString();
    if (_job->isMysterySeedJob)
        return "Mystery Job" + _job->debugString();
    return (_job->isEventJob() ? "Event Job" : "Normal Job") + _job->debugString();
}

void EventJobListItem::init()
{
    JobListItem::init();
    const auto pulse = make<Tween>(_note->requireLayoutItem<DisplayObject>("glowOutline"), GLOW_TIME, "easeInOut");
    pulse->fadeTo(0.1);
    pulse->setRepeat(Tween::Repeat::backAndForth);
    addAnimatable(pulse);
}

} // namespace zezuvuro
