#include "zezuvuro/ui/hud/element/TimerPill.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/TimeUtils.h"

namespace zezuvuro {

void TimerPill::setupFromLayout(const Value& itemDescriptor)
{
    _isClock = LayoutUtil::getBooleanValue(itemDescriptor, "isClock");
    ThreeSliceSprite::setupFromLayout(itemDescriptor);
}

void TimerPill::init()
{
    ThreeSliceSprite::init();
    _text = requireLayoutItem<TextField>("timerText");
}

void TimerPill::setSeconds(int seconds)
{
    if (std::exchange(_shownSeconds, seconds) == seconds)
        return;
    _text->setText(_isClock ? TimeUtils::timeToClockString(seconds, true, true, true, true)
                            : TimeUtils::timeToMinimalString(seconds, true, 2, " ", true));
}

} // namespace zezuvuro
