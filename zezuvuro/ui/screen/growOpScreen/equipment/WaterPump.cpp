#include "zezuvuro/ui/screen/growOpScreen/equipment/WaterPump.h"

#include "base/Convert.h"
#include "base/Text.h"
#include "corvex/core/Runtime.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/SpriteBase.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/rules/tending.h"
#include "zezuvuro/ui/widget/PuppetView.h"

#include <algorithm>

namespace zezuvuro {

int WaterPump::fillLevel(int secondsLeft, int intervalSeconds)
{
    if (intervalSeconds <= 0)
        return 100;
    return std::max(10, 100 - std::max(0, secondsLeft) * 10 / intervalSeconds * 10);
}

void WaterPump::setupFromLayout(const Value& itemDescriptor)
{
    _timerMonoSpacing = LayoutUtil::getIntValue(itemDescriptor, "timerTextMonoSpacing");
    _readyMonoSpacing = LayoutUtil::getIntValue(itemDescriptor, "readyTextMonoSpacing");
    PlotEquipment::setupFromLayout(itemDescriptor);
    showTime({});
}

int WaterPump::getUpgradeLevel() const
{
    return _plotInfo->waterPumpLevel();
}

void WaterPump::run()
{
    _runningPuppet = _puppet;
    _puppet->playOnce(concat({_look->animationPrefix, "Running"}), {this, [this] {
                                                                        _runningPuppet = nullptr;
                                                                        refresh();
                                                                    }});
}

void WaterPump::showState()
{
    if (_runningPuppet.lock() == _puppet)
        return;
    if (!isGrowing(*_plotInfo))
        return _puppet->show(concat({_look->animationPrefix, "Off"}));
    const int interval = toInt32(secondsBetweenWaterings(*_plotInfo) * _plotInfo->getGrowTimeMultiplier());
    const int level = fillLevel(toInt32(_plotInfo->waterTimeRemainingInSeconds()), interval);
    _puppet->show(concat({_look->animationPrefix, "Fill", level}));
}

std::optional<int> WaterPump::secondsToShow() const
{
    if (!hasRecord() || !isGrowing(*_plotInfo) || isTutorialFlagSet(TUTORIAL_FLAG_HIDE_WATER_TIMER))
        return {};
    if (_plotInfo->nextWaterTime() == 0)
        return 0;
    return std::max(1, _plotInfo->getWaterTimeRemainingForDisplay()); // "Ready" comes with the watering can.
}

void WaterPump::showTime(std::optional<int> seconds)
{
    _shownSeconds = seconds;
    const auto timer = requireLayoutItem<SpriteBase>("timer");
    timer->setVisible(seconds.has_value());
    if (!seconds)
        return;
    const bool isReady = *seconds == 0;
    timer->requireLayoutItem<SpriteBase>("whenReady")->setVisible(isReady);
    timer->requireLayoutItem<SpriteBase>("whenWaiting")->setVisible(!isReady);
    const auto text = timer->requireLayoutItem<TextField>("timerText");
    text->setMonospacing(isReady ? _readyMonoSpacing : _timerMonoSpacing);
    text->setTextString(isReady ? Localization::translate("WATER_PUMP_READY") : TimeUtils::countdownText(*seconds));
    showState();
    if (isReady)
        globalEvents()->dispatch(Events::GROW_OP_NOTIFICATION);
}

void WaterPump::onUpdateAfterChildren(double millis)
{
    if (const std::optional<int> seconds = secondsToShow(); seconds != _shownSeconds)
        showTime(seconds);
    PlotEquipment::onUpdateAfterChildren(millis);
}

} // namespace zezuvuro
