#include "zezuvuro/ui/widget/ListHint.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ScrollingContainer.h"
#include "corvex/ui/widget/TextField.h"

namespace zezuvuro {

void ListHint::setupFromLayout(const Value& itemDescriptor)
{
    _listId = LayoutUtil::getStringValue(itemDescriptor, "list");
    _emptyTextId = LayoutUtil::getStringValue(itemDescriptor, "emptyTextId", "");
    _shortTextId = LayoutUtil::getStringValue(itemDescriptor, "shortTextId", "");
    _leastRoom = LayoutUtil::getNumberValue(itemDescriptor, "leastRoom");
    SpriteBase::setupFromLayout(itemDescriptor);
    setVisible(false);
}

void ListHint::setTexts(std::string_view whenEmpty, std::string_view whenShort, const Value& inserts)
{
    _inserts = inserts;
    _shownTextId.clear();
    _emptyTextId = whenEmpty;
    _shortTextId = whenShort;
    stand();
}

void ListHint::onUpdateBeforeChildren(double millis)
{
    SpriteBase::onUpdateBeforeChildren(millis);
    stand();
}

void ListHint::stand()
{
    if (_listId.empty())
        return;
    const auto list = as<SpriteBase>(parent())->requireLayoutItem<ScrollingContainer>(_listId);
    const std::string& textId = list->isEmpty() ? _emptyTextId : _shortTextId;
    const double room = list->bottomPos();
    setVisible(!textId.empty() && room >= _leastRoom);
    if (!visible())
        return;
    if (_shownTextId != textId)
        requireLayoutItem<TextField>("text")->setTextId(_shownTextId = textId, _inserts);
    const Rectangle shown = getBounds(parent());
    setY(y() + std::round(list->y() + list->height() - room / 2 - (shown.y + shown.height / 2)));
}

} // namespace zezuvuro
