#include "zezuvuro/ui/widget/timers/CountdownTimer.h"

#include "corvex/utils/TimeUtils.h"

namespace zezuvuro {

void CountdownTimer::init()
{
    SpriteBase::init();
    _timerText = requireLayoutItem<TextField>("timerText");
}

void CountdownTimer::setSecondsRemaining(double seconds, double /*totalSeconds*/, int maxCombinedParts)
{
    showTime(seconds, maxCombinedParts);
}

void CountdownTimer::showTime(double seconds, int maxCombinedParts)
{
    if (_timerText)
        _timerText->setText(TimeUtils::timeToMinimalString(toInt32(seconds), true, maxCombinedParts, " ", true));
}

} // namespace zezuvuro
