#include "corvex/ui/nativeDisplay/NativeProgressBar.h"

#include "corvex/Corvex.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Display.h"
#include "stage/Mesh.h"
#include "stage/Quad.h"

#include <algorithm>

namespace corvex {

void NativeProgressBar::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    SpriteBase::getRequiredProps(requiredProps);
    for (const char* key : {"width", "height", "backgroundColor", "barColor", "padding", "cornerRadius"})
        requiredProps.emplace_back(key);
}

void NativeProgressBar::setupFromLayout(const Value& itemDescriptor)
{
    auto number = [&](std::string_view key) { return LayoutUtil::getNumberValue(itemDescriptor, key, 0); };
    const double width = number("width");
    const double height = number("height");
    const double padding = number("padding");

    auto background = make<Mesh>();
    background->addRoundedRectangle({0, 0, width, height}, number("cornerRadius"),
        {LayoutUtil::getColorValue(itemDescriptor, "backgroundColor", 0), 0.6});
    _bar = make<Quad>(
        width - 2 * padding, height - 2 * padding, LayoutUtil::getColorValue(itemDescriptor, "barColor", white));
    _bar->setX(padding);
    _bar->setY(padding);
    _bar->setScaleX(0);
    _shown = make<Container>();
    _shown->setTouchable(false);
    _shown->addChild(background);
    _shown->addChild(_bar);
    Corvex::current()->display()->overlay()->addChild(_shown);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void NativeProgressBar::onDispose()
{
    if (_shown)
        _shown->removeFromParent(Then::dispose);
    SpriteBase::onDispose();
}

double NativeProgressBar::progress() const
{
    return _bar ? _bar->scaleX() : 0;
}

void NativeProgressBar::setProgress(double progress)
{
    _bar->setScaleX(std::clamp(progress, 0.0, 1.0));
}

void NativeProgressBar::setX(double x)
{
    SpriteBase::setX(x);
    if (_shown)
        _shown->setX(this->x());
}

void NativeProgressBar::setY(double y)
{
    SpriteBase::setY(y);
    if (_shown)
        _shown->setY(this->y());
}

void NativeProgressBar::setVisible(bool isVisible)
{
    SpriteBase::setVisible(isVisible);
    if (_shown)
        _shown->setVisible(isVisible);
}

} // namespace corvex
