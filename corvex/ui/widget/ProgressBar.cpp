#include "corvex/ui/widget/ProgressBar.h"

#include "base/Text.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Quad.h"

#include <algorithm>

namespace corvex {

void ProgressBar::setupFromLayout(const Value& itemDescriptor)
{
    _progress = LayoutUtil::getNumberValue(itemDescriptor, "initialProgress", 1);
    setProgressDirection(LayoutUtil::getStringValue(itemDescriptor, "direction"));
    SpriteBase::setupFromLayout(itemDescriptor);
    updateProgressView();
}

void ProgressBar::setProgress(double progress)
{
    _progress = std::clamp(progress, 0.0, 1.0);
    updateProgressView();
}

void ProgressBar::setProgressDirection(const std::string& direction)
{
    _progressDirection = LayoutUtil::isValidDirection(direction) ? toLowerCase(direction) : "";
    updateProgressView();
}

void ProgressBar::updateProgressView()
{
    setVisible(_progress > 0);
    if (_progress <= 0)
        return;
    Rectangle shown = getBounds(this);
    const double width = shown.width * _progress;
    const double height = shown.height * _progress;
    if (_progressDirection == LayoutUtil::DIR_DOWN)
        shown.height = height;
    else if (_progressDirection == LayoutUtil::DIR_UP)
        shown = {shown.x, shown.bottom() - height, shown.width, height};
    else if (_progressDirection == LayoutUtil::DIR_LEFT)
        shown = {shown.right() - width, shown.y, width, shown.height};
    else
        shown.width = width;
    auto window = make<Quad>(shown.width, shown.height);
    window->setX(shown.x);
    window->setY(shown.y);
    setMask(window);
}

} // namespace corvex
