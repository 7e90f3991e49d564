#include "zezuvuro/ui/hud/element/TimerPill.h"

#include "corvex/utils/TimeUtils.h"

namespace zezuvuro {

void TimerPill::init()
{
    ThreeSliceSprite::init();
    _text = requireLayoutItem<TextField>("timerText");
}

void TimerPill::setSeconds(int seconds)
{
    if (std::exchange(_shownSeconds, seconds) == seconds)
        return;
    _text->setText(TimeUtils::countdownText(seconds));
}

} // namespace zezuvuro
