#include "corvex/ui/widget/ParallaxSprite.h"

#include "corvex/ui/layout/LayoutUtil.h"

namespace corvex {

void ParallaxSprite::setupFromLayout(const Value& itemDescriptor)
{
    _layers = LayoutUtil::getArrayValue(itemDescriptor, "layers");
    _orientation = LayoutUtil::getStringValue(itemDescriptor, "orientation");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void ParallaxSprite::init()
{
    for (const Value& layer : _layers.items())
        for (const Value& name : layer["items"].items())
            if (const Ref<DisplayObject> item = getLayoutItem(toText(name)))
                _starts.set(Name(toText(name)), {item->x() + offsetX, item->y() + offsetY});
    SpriteBase::init();
}

void ParallaxSprite::onUpdateAfterChildren(double millis)
{
    const bool isHorizontal = _orientation.empty() || _orientation == LayoutUtil::ORIENTATION_HORIZONTAL;
    const bool isVertical = _orientation.empty() || _orientation == LayoutUtil::ORIENTATION_VERTICAL;
    if (const Ref<DisplayObject> leader = target.lock())
        for (const Value& layer : _layers.items()) {
            const double part = 1 - toNumber(layer["ratio"]);
            for (const Value& name : layer["items"].items()) {
                const Ref<DisplayObject> item = getLayoutItem(toText(name));
                const Point* const start = _starts.find(toText(name));
                if (!item || !start)
                    continue;
                if (isHorizontal)
                    item->setX(roundHalfUp(start->x + leader->x() * part));
                if (isVertical)
                    item->setY(roundHalfUp(start->y + leader->y() * part));
            }
        }
    SpriteBase::onUpdateAfterChildren(millis);
}

} // namespace corvex
