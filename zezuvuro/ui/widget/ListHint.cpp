#include "zezuvuro/ui/widget/ListHint.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ScrollingContainer.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"

namespace zezuvuro {

void ListHint::setupFromLayout(const Value& itemDescriptor)
{
    _listId = LayoutUtil::getStringValue(itemDescriptor, "list");
    _emptyTextId = LayoutUtil::getStringValue(itemDescriptor, "emptyTextId", "");
    _shortTextId = LayoutUtil::getStringValue(itemDescriptor, "shortTextId", "");
    _leastRoom = LayoutUtil::getNumberValue(itemDescriptor, "leastRoom");
    _pageId = LayoutUtil::getStringValue(itemDescriptor, "page", "page");
    _coveredPage = LayoutUtil::getNumberValue(itemDescriptor, "coveredPage", 0);
    _largestHost = LayoutUtil::getNumberValue(itemDescriptor, "largestHost", 0);
    SpriteBase::setupFromLayout(itemDescriptor);
    setVisible(false);
    listen(enterFrame, method<&ListHint::stand>(this)); // After the touches and replies that change the list.
}

void ListHint::setTexts(std::string_view whenEmpty, std::string_view whenShort, const Value& inserts)
{
    _inserts = inserts;
    _shownTextId.clear();
    _emptyTextId = whenEmpty;
    _shortTextId = whenShort;
}

void ListHint::stand()
{
    if (_listId.empty())
        return;
    const auto screen = as<SpriteBase>(parent());
    const auto rows = screen->requireLayoutItem<SpriteBase>(_listId);
    const auto list = as<ScrollingContainer>(rows);
    const std::string& textId = list && list->isEmpty() ? _emptyTextId : _shortTextId;
    const double bottom = list ? list->y() + list->height()
                               : screen->requireLayoutItem<SpriteBase>(_pageId)->bounds().bottom() - _coveredPage;
    const double room = list ? list->bottomPos() : bottom - rows->getBounds(screen).bottom();
    setVisible(!textId.empty() && room >= _leastRoom && !TutorialManager::instance()->hasActiveTutorials());
    if (!visible())
        return;
    if (_shownTextId != textId)
        requireLayoutItem<TextField>("text")->setTextId(_shownTextId = textId, _inserts);
    if (_largestHost > 0)
        requireLayoutItem<SpriteBase>("host")->setScale(std::clamp(room / _leastRoom, 1.0, _largestHost));
    const Rectangle shown = getBounds(parent());
    setY(y() + std::round(bottom - room / 2 - (shown.y + shown.height / 2)));
}

} // namespace zezuvuro
