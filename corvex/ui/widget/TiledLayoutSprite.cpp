#include "corvex/ui/widget/TiledLayoutSprite.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/Debugger.h"
#include "stage/Quad.h"

namespace corvex {

namespace {

/// Takes the last ones away, or adds new ones, until there are so many.
template <class Item, class Make, class Drop>
void changeCount(std::vector<Item>& items, int count, const Make& makeItem, const Drop& drop)
{
    while (static_cast<int>(items.size()) > std::max(count, 0)) {
        drop(items.back());
        items.pop_back();
    }
    while (static_cast<int>(items.size()) < count)
        items.push_back(makeItem(static_cast<int>(items.size())));
}

} // namespace

void TiledLayoutSprite::setupFromLayout(const Value& itemDescriptor)
{
    const auto number = [&](std::string_view key, int otherwise) {
        return LayoutUtil::getIntValue(itemDescriptor, key, otherwise);
    };
    _tiledLayout = LayoutUtil::getStringValue(itemDescriptor, "tiledLayout");
    _fillWidth = number("fillWidth", 0);
    _fillHeight = number("fillHeight", 0);
    _repeatX = number("repeatX", 1);
    _repeatY = number("repeatY", 1);
    _overlapX = number("overlapX", 0);
    _overlapY = number("overlapY", 0);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void TiledLayoutSprite::init()
{
    const Ref<DisplayObject> sample = makeCopy();
    _layoutWidth = toInt32(sample->width());
    _layoutHeight = toInt32(sample->height());
    sample->dispose();
    fill();
    SpriteBase::init();
}

void TiledLayoutSprite::onDispose()
{
    _layouts.clear();
    SpriteBase::onDispose();
}

Ref<DisplayObject> TiledLayoutSprite::makeCopy() const
{
    Ref<DisplayObject> copy = LayoutManager::instance()->createLayout(_tiledLayout);
    if (!copy)
        throw Error("The layout \"", _tiledLayout, "\" that should be tiled cannot be built.");
    return copy;
}

int TiledLayoutSprite::countCopies(int fill, int size, int overlap) const
{
    const int step = size - overlap;
    if (step >= 1)
        return (fill + step - 1) / step;
    Debugger::logError(this, "Copies of \"", _tiledLayout, "\" of ", size, " points cannot overlap by ", overlap, ".");
    return 1;
}

void TiledLayoutSprite::fill()
{
    if (_fillWidth == 0)
        _fillWidth = _repeatX * _layoutWidth - (_repeatX - 1) * _overlapX;
    if (_fillHeight == 0)
        _fillHeight = _repeatY * _layoutHeight - (_repeatY - 1) * _overlapY;
    _repeatX = countCopies(_fillWidth, _layoutWidth, _overlapX);
    _repeatY = countCopies(_fillHeight, _layoutHeight, _overlapY);

    const auto dropCopy = [](const Ref<DisplayObject>& copy) { copy->removeFromParent(Then::dispose); };
    const auto dropRow = [&](const std::vector<Ref<DisplayObject>>& row) {
        for (const Ref<DisplayObject>& copy : row)
            dropCopy(copy);
    };
    changeCount(_layouts, _repeatY, [](int) { return std::vector<Ref<DisplayObject>>(); }, dropRow);
    for (int row = 0; row < static_cast<int>(_layouts.size()); ++row) {
        const auto addCopy = [&](int column) {
            const Ref<DisplayObject> copy = makeCopy();
            addChild(copy);
            copy->setX(column * (_layoutWidth - _overlapX));
            copy->setY(row * (_layoutHeight - _overlapY));
            return copy;
        };
        changeCount(_layouts[static_cast<std::size_t>(row)], _repeatX, addCopy, dropCopy);
    }
    setMask(make<Quad>(_fillWidth, _fillHeight));
}

void TiledLayoutSprite::setFillWidth(int fillWidth)
{
    if (std::exchange(_fillWidth, fillWidth) != fillWidth)
        fill();
}

void TiledLayoutSprite::setFillHeight(int fillHeight)
{
    if (std::exchange(_fillHeight, fillHeight) != fillHeight)
        fill();
}

void TiledLayoutSprite::setRepeatX(int repeatX)
{
    _repeatX = repeatX;
    _fillWidth = 0;
    fill();
}

void TiledLayoutSprite::setRepeatY(int repeatY)
{
    _repeatY = repeatY;
    _fillHeight = 0;
    fill();
}

} // namespace corvex
