#include "zezuvuro/ui/widget/timers/ProgressTimer.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/TimeUtils.h"

#include <cmath>

namespace zezuvuro {

template <class Bar> void BarTimer<Bar>::setupFromLayout(const Value& itemDescriptor)
{
    _fixedWidth = LayoutUtil::getIntValue(itemDescriptor, "width");
    CountdownTimer::setupFromLayout(itemDescriptor);
}

template <class Bar> void BarTimer<Bar>::init()
{
    SpriteBase::init(); // Not the base's, which insists on a text.
    _timerText = findLayoutItem<TextField>("timerText");
    _progressBar = requireLayoutItem<Bar>("progressBar");
    _progressBarBack = requireLayoutItem<SpriteBase>("progressBarBacking");
    if (_fixedWidth > 0) {
        const double width = _fixedWidth - _progressBarBack->x();
        if (_timerText)
            _timerText->setWidth(_timerText->width() + width - _progressBarBack->width());
        _progressBarBack->setWidth(width);
        _progressBar->setWidth(width - 2 * (_progressBar->x() - _progressBarBack->x()));
        _progressBar->invalidate();
    }
    _progressBar->setProgress(0);
}

template <class Bar> void BarTimer<Bar>::setSecondsRemaining(double seconds, double totalSeconds)
{
    showBar(std::trunc(seconds), std::trunc(totalSeconds));
    showTime(seconds);
}

template <class Bar> void BarTimer<Bar>::setMilliSecondsRemaining(double milliSeconds, double totalMilliSeconds)
{
    showBar(milliSeconds, totalMilliSeconds);
    showTime(roundHalfUp(milliSeconds / 1000));
}

template <class Bar> void BarTimer<Bar>::showBar(double remaining, double total)
{
    const double progress = reverse ? remaining / total : 1 - remaining / total;
    _progressBar->setProgress(std::isnan(progress) ? 0 : progress);
    if (reverse)
        _progressBar->setVisible(_progressBar->progress() > 0);
}

template <class Bar> void BarTimer<Bar>::showDuration(double seconds)
{
    showBar(seconds, seconds);
    if (_timerText)
        _timerText->setText(TimeUtils::durationText(seconds));
}

template <class Bar> void BarTimer<Bar>::complete(std::string_view locId)
{
    _progressBar->setProgress(1);
    if (_timerText)
        _timerText->setTextId(locId);
}

template <class Bar> void BarTimer<Bar>::setColor(Color color)
{
    if (std::exchange(_currentColor, color) == color)
        return;
    _progressBar->setColor(color);
    _progressBarBack->setColor(color);
}

template class BarTimer<ThreeSliceProgressBar>;
template class BarTimer<NineSliceProgressBar>;

} // namespace zezuvuro
