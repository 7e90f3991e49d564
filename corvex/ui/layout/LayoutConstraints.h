#pragma once

#include "base/Object.h"

#include <cstdint>

namespace corvex {

using namespace base;

class SpriteBase;

/// What a constraint moves or sizes, always through the sprite's own setters.
enum class SpriteProperty { x, y, width, height };

/// Keeps one property of a sprite where it belongs. A sprite applies its constraints in their order whenever its layout
/// is refreshed; most of them add to what the ones before them have set.
class ILayoutConstraint : public Object {
public:
    virtual void apply(SpriteBase& item) = 0;
};

/// Sets the property.
class FixedConstraint : public ILayoutConstraint {
public:
    FixedConstraint(SpriteProperty property, std::int32_t value) : _property(property), _value(value) {}
    void apply(SpriteBase& item) override;

private:
    SpriteProperty _property;
    std::int32_t _value;
};

/// Adds whole points, each time it is applied.
class OffsetConstraint : public ILayoutConstraint {
public:
    OffsetConstraint(SpriteProperty property, double offset);
    void apply(SpriteBase& item) override;

private:
    SpriteProperty _property;
    std::int32_t _offset;
};

/// Measures a fraction of the fixed bounds of the sprite's parent, or of the stage. It is added to x or y, but replaces
/// the width or height, since a sprite's own size may already include its children.
class PercentConstraint : public ILayoutConstraint {
public:
    enum class Of { parentX, parentY, parentWidth, parentHeight, stageWidth, stageHeight };

    /// A fraction of 0.5 is half.
    PercentConstraint(SpriteProperty property, double fraction, Of measure)
        : _property(property), _measure(measure), _fraction(fraction)
    {
    }
    void apply(SpriteBase& item) override;

private:
    double measure(const SpriteBase& item) const;

    SpriteProperty _property;
    Of _measure;
    double _fraction;
};

/// Adds the scaled pivot and a part of the sprite's own size, so that an alignment places what is seen of the sprite
/// and not its pivot.
class PivotPercentOffsetConstraint : public ILayoutConstraint {
public:
    enum class Size { whole, fixed };

    PivotPercentOffsetConstraint(SpriteProperty property, double fraction, Size size = Size::whole)
        : _property(property), _size(size), _fraction(fraction)
    {
    }
    void apply(SpriteBase& item) override;

private:
    SpriteProperty _property;
    Size _size;
    double _fraction;
};

/// Shrinks a sprite about its pivot while the stage is lower than the game was drawn for, so that `height` points of it
/// lose as much as the stage has lost.
class ShrinkingConstraint : public ILayoutConstraint {
public:
    explicit ShrinkingConstraint(double height) : _height(height) {}
    void apply(SpriteBase& item) override;

private:
    double _height;
};

} // namespace corvex
