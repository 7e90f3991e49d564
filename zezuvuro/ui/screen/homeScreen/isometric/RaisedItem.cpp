#include "zezuvuro/ui/screen/homeScreen/isometric/RaisedItem.h"

#include "stage/Painter.h"

namespace zezuvuro {

RaisedItem::RaisedItem(const Ref<DisplayObject>& item, DisplayObject& tile) : _item(item), _tile(tile) {}

void RaisedItem::follow(bool isDrawnAbove)
{
    _item->setHasVisibleArea(!isDrawnAbove);
    if (isDrawnAbove)
        setTransformationMatrix(_item->parent()->getTransformationMatrix(&_tile));
}

void RaisedItem::render(Painter& painter)
{
    if (_item->hasVisibleArea()) // The tile has drawn it.
        return;
    _item->setHasVisibleArea(true);
    painter.draw(*_item);
    _item->setHasVisibleArea(false);
}

Ref<DisplayObject> RaisedItem::hitTest(Point local)
{
    if (!takesTouchesAt(local))
        return nullptr;
    for (Ref<DisplayObject> around = _item->parent(); around; around = around->parent())
        if (!around->visible() || !around->touchable())
            return nullptr;
    const std::optional<Matrix> inward = _item->transformationMatrix().inverse();
    return inward ? _item->hitTest(inward->transform(local)) : nullptr;
}

void RaisedItem::onDispose()
{
    _item = nullptr;
    SpriteBase::onDispose();
}

} // namespace zezuvuro
