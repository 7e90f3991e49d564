#pragma once

#include "corvex/ui/widget/UntexturedSprite.h"

namespace corvex {

/// A rectangle with a colour for each corner, which flow into each other. Corners: 0 top left, 1 top right, 2 bottom
/// left, 3 bottom right; in layouts "cornerColors": ["#FF000000", …], alpha first.
class GradientSprite : public UntexturedSprite {
public:
    GradientSprite() : UntexturedSprite(100, 100) {}

    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;

    void setCornerColor(int cornerId, Color color, double alpha = 1);
    void setVerticalColors(Color topColor, Color bottomColor, double topAlpha = 1, double bottomAlpha = 1);
    void setHorizontalColors(Color leftColor, Color rightColor, double leftAlpha = 1, double rightAlpha = 1);
};

} // namespace corvex
