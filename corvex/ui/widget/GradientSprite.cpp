/*
 * Fills a rectangle by handing the quad a colour and an alpha for each corner. The layout and the
 * two helpers for plain gradients all go through setCornerColor().
 */
#include "corvex/ui/widget/GradientSprite.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/Debugger.h"
#include "stage/Quad.h"

namespace corvex {

void GradientSprite::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    UntexturedSprite::getRequiredProps(requiredProps);
    requiredProps.emplace_back("cornerColors");
}

void GradientSprite::setupFromLayout(const Value& itemDescriptor)
{
    UntexturedSprite::setupFromLayout(itemDescriptor);
    const Value colors = LayoutUtil::getArrayValue(itemDescriptor, "cornerColors");
    // A list of any other length is logged and dropped whole; no corner is set from it.
    if (!colors.isList() || colors.size() != 4) {
        Debugger::logError(this, "You need to define color values for all 4 corners.");
        return;
    }
    int corner = 0;
    for (const Value& color : colors.items()) {
        const Color parsed = LayoutUtil::readColor(toText(color));
        // The lower 24 bits are the colour and the top 8 the alpha: "#80FF0000" gives 0xFF0000
        // with 128 / 255, about 0.5.
        setCornerColor(corner++, parsed & white, (parsed >> 24) / 255.0);
    }
}

void GradientSprite::setCornerColor(int cornerId, Color color, double alpha)
{
    _quad->setCornerColor(cornerId, color, alpha);
}

void GradientSprite::setVerticalColors(Color topColor, Color bottomColor, double topAlpha, double bottomAlpha)
{
    // Two equal corners on top and two below leave a change only downwards.
    setCornerColor(0, topColor, topAlpha);
    setCornerColor(1, topColor, topAlpha);
    setCornerColor(2, bottomColor, bottomAlpha);
    setCornerColor(3, bottomColor, bottomAlpha);
}

void GradientSprite::setHorizontalColors(Color leftColor, Color rightColor, double leftAlpha, double rightAlpha)
{
    setCornerColor(0, leftColor, leftAlpha);
    setCornerColor(2, leftColor, leftAlpha);
    setCornerColor(1, rightColor, rightAlpha);
    setCornerColor(3, rightColor, rightAlpha);
}

} // namespace corvex
