#include "zezuvuro/ui/widget/timers/CountdownTimer.h"

#include "corvex/utils/TimeUtils.h"

namespace zezuvuro {

void CountdownTimer::init()
{
    SpriteBase::init();
    _timerText = requireLayoutItem<TextField>("timerText");
}

void CountdownTimer::setSecondsRemaining(double seconds, double /*totalSeconds*/)
{
    showTime(seconds);
}

void CountdownTimer::showTime(double seconds)
{
    if (_timerText)
        _timerText->setText(TimeUtils::countdownText(seconds));
}

} // namespace zezuvuro
