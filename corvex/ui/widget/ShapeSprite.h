#pragma once

#include "corvex/ui/SpriteBase.h"

namespace corvex {

/// A filled polygon. With "fillAlpha" 0 it is an invisible area of any form that takes touches: a button's "hitbox".
class ShapeSprite : public SpriteBase {
public:
    /// The outline as in layouts: [{"x": 0, "y": 0}, …], in either direction.
    explicit ShapeSprite(const Value& points = {}, Color fillColor = 0, double fillAlpha = 1);

    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;
    /// Gives the shape where the polygon is, even while this sprite is invisible.
    Ref<DisplayObject> hitTest(Point local) override;

protected:
    /// An outline that crosses itself gives the rectangle around it.
    void createShape(const Value& points, Color fillColor, double fillAlpha);

    Ref<DisplayObject> _shape;
};

} // namespace corvex
