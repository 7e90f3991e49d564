#include "corvex/ui/widget/PaginatedTileGroup.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ButtonBase.h"

#include <algorithm>

namespace corvex {

void PaginatedTileGroup::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    SpriteBase::getRequiredProps(requiredProps);
    for (const char* key : {"rows", "columns", "itemPadding"})
        requiredProps.emplace_back(key);
}

void PaginatedTileGroup::setupFromLayout(const Value& itemDescriptor)
{
    _rows = LayoutUtil::getIntValue(itemDescriptor, "rows", 3);
    _columns = LayoutUtil::getIntValue(itemDescriptor, "columns", 3);
    _itemPadding = LayoutUtil::getIntValue(itemDescriptor, "itemPadding", 10);
    _itemWidth = LayoutUtil::getIntValue(itemDescriptor, "itemWidth", 0);
    _itemHeight = LayoutUtil::getIntValue(itemDescriptor, "itemHeight", 0);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void PaginatedTileGroup::onDispose()
{
    _items = {};
    _itemGenerator = nullptr;
    _previousButton = _nextButton = nullptr;
    SpriteBase::onDispose();
}

void PaginatedTileGroup::setItems(const Value& items)
{
    if (!_itemGenerator)
        throw Error("You must set itemGenerator before setting items.");
    _items = items;
    refresh();
}

std::vector<Ref<DisplayObject>> PaginatedTileGroup::visibleItems() const
{
    std::vector<Ref<DisplayObject>> shown;
    for (int i = 0; i < numChildren(); ++i)
        shown.push_back(getChildAt(i));
    return shown;
}

void PaginatedTileGroup::filterItems(const Value& filter)
{
    _filteredItems = filter;
    refresh();
}

bool PaginatedTileGroup::doesMatchFilter(const Value& item) const
{
    if (!_filteredItems.isList())
        return true;
    for (const Value& wanted : _filteredItems.items())
        if (wanted == item)
            return true;
    return false;
}

int PaginatedTileGroup::totalPages() const
{
    const int perPage = _rows * _columns;
    if (perPage <= 0)
        return 0;
    const int count = static_cast<int>(_filteredItems.isList() ? _filteredItems.size() : _items.size());
    return std::max((count + perPage - 1) / perPage, 1);
}

void PaginatedTileGroup::gotoPage(int page)
{
    if (page < 1 || page > totalPages())
        return;
    clear(Then::dispose);
    _page = page;
    const int perPage = _rows * _columns;
    int place = -(page - 1) * perPage;
    for (const Value& item : _items.items()) {
        if (place >= perPage || !_itemGenerator)
            break;
        if (!doesMatchFilter(item))
            continue;
        if (place >= 0)
            showItem(item, place);
        ++place;
    }
    dispatch(PAGE_CHANGED);
}

void PaginatedTileGroup::showItem(const Value& item, int place)
{
    const Ref<DisplayObject> shown = _itemGenerator(item);
    addChild(shown);
    const Rectangle size = shown->getBounds(this);
    const double across = _itemWidth == 0 ? size.width + _itemPadding : _itemWidth;
    const double down = _itemHeight == 0 ? size.height + _itemPadding : _itemHeight;
    shown->setX(place % _columns * (across + _itemPadding));
    shown->setY(place / _columns * (down + _itemPadding));
}

void PaginatedTileGroup::clear(Then then)
{
    while (numChildren() > 0)
        removeChildAt(numChildren() - 1, then);
}

void PaginatedTileGroup::setPreviousButton(const Ref<ButtonBase>& button)
{
    _previousButton = button;
    button->listen(ButtonBase::triggered, method<&PaginatedTileGroup::onPreviousClick>(this));
}

void PaginatedTileGroup::setNextButton(const Ref<ButtonBase>& button)
{
    _nextButton = button;
    button->listen(ButtonBase::triggered, method<&PaginatedTileGroup::onNextClick>(this));
}

void PaginatedTileGroup::onPreviousClick()
{
    if (totalPages() > 1)
        gotoPage(_page > 1 ? _page - 1 : totalPages());
}

void PaginatedTileGroup::onNextClick()
{
    if (totalPages() > 1)
        gotoPage(_page < totalPages() ? _page + 1 : 1);
}

} // namespace corvex
