#include "corvex/ui/layout/LayoutConstraints.h"

#include "base/Text.h"
#include "corvex/Corvex.h"
#include "corvex/ui/SpriteBase.h"

#include <algorithm>

namespace corvex {

namespace {

double get(const SpriteBase& item, SpriteProperty property)
{
    switch (property) {
    case SpriteProperty::x: return item.x();
    case SpriteProperty::y: return item.y();
    case SpriteProperty::width: return item.width();
    default: return item.height();
    }
}

void set(SpriteBase& item, SpriteProperty property, double value)
{
    switch (property) {
    case SpriteProperty::x: return item.setX(value);
    case SpriteProperty::y: return item.setY(value);
    case SpriteProperty::width: return item.setWidth(value);
    default: return item.setHeight(value);
    }
}

void add(SpriteBase& item, SpriteProperty property, double amount)
{
    set(item, property, get(item, property) + amount);
}

} // namespace

void FixedConstraint::apply(SpriteBase& item)
{
    set(item, _property, _value);
}

OffsetConstraint::OffsetConstraint(SpriteProperty property, double offset)
    : _property(property), _offset(toInt32(offset))
{
}

void OffsetConstraint::apply(SpriteBase& item)
{
    add(item, _property, _offset);
}

void PercentConstraint::apply(SpriteBase& item)
{
    const double part = toInt32(_fraction * measure(item));
    if (_property == SpriteProperty::width || _property == SpriteProperty::height)
        set(item, _property, part);
    else
        add(item, _property, part);
}

double PercentConstraint::measure(const SpriteBase& item) const
{
    if (_measure == Of::stageWidth)
        return Corvex::properties().stageWidth();
    if (_measure == Of::stageHeight)
        return Corvex::properties().stageHeight();

    Ref<Container> parent = item.parent();
    if (!parent)
        return 0;
    Ref<SpriteBase> sprite = as<SpriteBase>(parent);
    Rectangle bounds = sprite ? sprite->fixedBounds() : parent->bounds();
    switch (_measure) {
    case Of::parentX: return bounds.x;
    case Of::parentY: return bounds.y;
    case Of::parentWidth: return bounds.width;
    default: return bounds.height;
    }
}

void PivotPercentOffsetConstraint::apply(SpriteBase& item)
{
    const bool isHorizontal = _property == SpriteProperty::x;
    add(item, _property, isHorizontal ? item.pivotX() * item.scaleX() : item.pivotY() * item.scaleY());
    double size = _size == Size::fixed ? (isHorizontal ? item.fixedWidth() : item.fixedHeight())
                                       : (isHorizontal ? item.width() : item.height());
    add(item, _property, size * _fraction);
}

void ShrinkingConstraint::apply(SpriteBase& item)
{
    const CorvexProperties& properties = Corvex::properties();
    item.setScale(1 - std::max(0, properties.gameSize.height - properties.stageHeight()) / _height);
}

} // namespace corvex
