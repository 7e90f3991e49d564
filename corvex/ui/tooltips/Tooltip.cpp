#include "corvex/ui/tooltips/Tooltip.h"

#include "corvex/Corvex.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "stage/Display.h"
#include "stage/FrameClock.h"
#include "stage/Tween.h"

namespace corvex {

void Tooltip::setupFromLayout(const Value& itemDescriptor)
{
    _maxTooltipWidth = LayoutUtil::getNumberValue(itemDescriptor, "maxTooltipWidth", 0);
    _maxTooltipHeight = LayoutUtil::getNumberValue(itemDescriptor, "maxTooltipHeight", 0);
    _padding = LayoutUtil::getNumberValue(itemDescriptor, "padding", 0);
    NineSliceBorder::setupFromLayout(itemDescriptor);
}

void Tooltip::init()
{
    _tooltipText = requireLayoutItem<TextField>("tooltipText");
    _tooltipText->setPosition({_padding, _padding});
    NineSliceBorder::init();
}

void Tooltip::onDispose()
{
    if (_fadeTween)
        Corvex::current()->display()->frameClock()->remove(std::exchange(_fadeTween, nullptr));
    _tooltipText = nullptr;
    _tooltipData = {};
    NineSliceBorder::onDispose();
}

void Tooltip::setup(const TooltipData& tooltipData, double fadeTime, double fadeDelay)
{
    _tooltipData = tooltipData;
    if (fadeTime <= 0)
        return;
    setAlpha(0);
    _fadeTween = make<Tween>(this, fadeTime, "easeOut");
    _fadeTween->setDelay(fadeDelay);
    _fadeTween->fadeTo(1);
    Corvex::current()->display()->frameClock()->add(_fadeTween);
}

void Tooltip::updateText(const std::string& tooltip)
{
    setVisible(!tooltip.empty());
    if (tooltip.empty() || tooltip == _tooltipText->text())
        return;
    _tooltipText->setAutoScale(false);
    _tooltipText->setWidth(_maxTooltipWidth);
    _tooltipText->setHeight(_maxTooltipHeight);
    _tooltipText->setText(tooltip);
    const Rectangle measured = _tooltipText->textBounds();
    double width = measured.width + _padding / 2;
    double height = measured.height + _padding / 2;
    if (measured.width > _maxTooltipWidth / 2) { // A long text is folded.
        width = measured.width / 2;
        height = measured.height * 2;
    }
    _tooltipText->setWidth(width);
    _tooltipText->setHeight(height);
    _tooltipText->setAutoScale(true);
    setWidth(width + 2 * _padding);
    setHeight(height + 2 * _padding);
}

} // namespace corvex
