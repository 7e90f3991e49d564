/*
 * Lets the user pick friends from a paged, searchable list up to a maximum. The selection lives
 * only in the flags of the FriendData; taps, the search and the button for the maximum change
 * those flags, then refresh the visible items and the count from them. init() has to come before
 * setup(), which needs the tile group found there. The search narrows what the tile group shows,
 * while the selection is still counted over the whole list.
 */
#include "corvex/ui/social/friends/FriendSelector.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/social/friends/FriendSelectorItem.h"
#include "corvex/ui/widget/PaginatedTileGroup.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/TextInput.h"
#include "corvex/utils/Localization.h"
#include "stage/text/InputField.h"

namespace corvex {

void FriendSelector::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    ScreenBase::getRequiredProps(requiredProps);
    for (const char* key : {"showSearch", "showCheckMax", "doCheckMax", "friendItemLayout"})
        requiredProps.emplace_back(key);
}

void FriendSelector::setupFromLayout(const Value& itemDescriptor)
{
    _showSearch = LayoutUtil::getBooleanValue(itemDescriptor, "showSearch", true);
    _showCheckMax = LayoutUtil::getBooleanValue(itemDescriptor, "showCheckMax", true);
    _doCheckMax = LayoutUtil::getBooleanValue(itemDescriptor, "doCheckMax", true);
    _friendItemLayout = LayoutUtil::getStringValue(itemDescriptor, "friendItemLayout");
    _maxSelectable = LayoutUtil::getIntValue(itemDescriptor, "maxSelectable", 0);
    _numSelectedLocId = LayoutUtil::getStringValue(itemDescriptor, "numSelectedLocId", "FRIEND_SELECTOR_NUM_SELECTED");
    ScreenBase::setupFromLayout(itemDescriptor);
}

void FriendSelector::init()
{
    _tileGroup = findLayoutItem<PaginatedTileGroup>("tileGroup");
    if (!_tileGroup)
        throw Error("A PaginatedTileGroup with id: 'tileGroup' is required.");
    _tileGroup->setItemGenerator(method<&FriendSelector::generateFriendSelectorItem>(this));
    _tileGroup->listen(PaginatedTileGroup::PAGE_CHANGED, method<&FriendSelector::updateVisibleItems>(this));
    // Both paging buttons may be absent from the layout, unlike the tile group.
    _previousButton = findLayoutItem<ButtonBase>("previousButton");
    _nextButton = findLayoutItem<ButtonBase>("nextButton");
    ScreenBase::init();
}

void FriendSelector::setup(const std::vector<Ref<FriendData>>& friendList)
{
    clear(Then::dispose);
    _friendList = friendList;
    if (_showSearch) {
        _searchText = findLayoutItem<TextInput>("searchText");
        if (!_searchText)
            throw Error("A TextInput with id: 'searchText' is required.");
        _searchText->textInput()->listen(InputField::textChanged, method<&FriendSelector::onTextInput>(this));
    }
    if (_showCheckMax) {
        _selectMaxButton = findLayoutItem<ToggleButton>("selectMaxButton");
        if (!_selectMaxButton)
            throw Error("A ToggleButton with id: 'selectMaxButton' is required.");
        _selectMaxButton->listen(ButtonBase::triggered, method<&FriendSelector::onCheckMaxClick>(this));
        if (_doCheckMax)
            _selectMaxButton->toggle(true);
    }
    _numSelectedText = findLayoutItem<TextField>("numSelectedText");
    if (_previousButton)
        _tileGroup->setPreviousButton(_previousButton);
    if (_nextButton)
        _tileGroup->setNextButton(_nextButton);

    Value friends = Value::list();
    for (const Ref<FriendData>& each : _friendList)
        friends.push(each);
    _tileGroup->setItems(friends);
    // This comes after setItems() because onCheckMaxClick() asks the tile group which friends
    // match. It overwrites the flags that the friends came with; if the button is off or absent,
    // those flags stand.
    if (_selectMaxButton && _selectMaxButton->isOn())
        onCheckMaxClick();
    updateVisibleItems();
    updateArrowDisplay();
    updateNumSelectedText();
}

void FriendSelector::clear(Then then)
{
    _tileGroup->clear(then);
}

// Gathered anew from the flags, in the order of the list and not of the picking. The FriendData
// are shared with the caller of setup(), who sees each change to them.
std::vector<Ref<FriendData>> FriendSelector::selectedFriends() const
{
    std::vector<Ref<FriendData>> selected;
    for (const Ref<FriendData>& each : _friendList)
        if (each->selected)
            selected.push_back(each);
    return selected;
}

bool FriendSelector::canSelect() const
{
    return static_cast<int>(selectedFriends().size()) < _maxSelectable;
}

Ref<DisplayObject> FriendSelector::generateFriendSelectorItem(const Value& friendData)
{
    const auto item = as<FriendSelectorItem>(LayoutManager::instance()->createLayout(_friendItemLayout));
    if (!item)
        throw Error("The layout \"", _friendItemLayout, "\" has to be a FriendSelectorItem.");
    item->listen(ButtonBase::triggered, method<&FriendSelector::onItemSelected>(this));
    item->setup(this, friendData.as<FriendData>());
    return item;
}

void FriendSelector::onItemSelected(Event& event)
{
    const Ref<FriendData> picked = as<FriendSelectorItem>(event.currentTarget())->friendData();
    // Deselecting is always possible; only one more pick can be refused. With a maximum of 3 and 3
    // selected, a fourth friend stays unselected and MAX_SELECTED is sent. The items are set from
    // the flags afterwards, also after a refusal.
    const bool isRefused = !picked->selected && !canSelect();
    picked->selected = !picked->selected && !isRefused;
    if (isRefused)
        dispatch(MAX_SELECTED);
    updateVisibleItems();
    updateNumSelectedText();
}

void FriendSelector::onTextInput()
{
    const std::string wanted = _searchText->getText();
    Value filter;
    // The filter stays unset when the field is empty or holds just its translated prompt, as
    // opposed to the empty list of a search without a match. Case does not count and the text may
    // be anywhere in the name: "AR" finds "Archer" and "Star".
    if (!wanted.empty() && wanted != Localization::translate(_searchText->prompt())) {
        filter = Value::list();
        for (const Ref<FriendData>& each : _friendList)
            if (toLowerCase(each->name).find(toLowerCase(wanted)) != std::string::npos)
                filter.push(each);
    }
    _tileGroup->filterItems(filter);

    std::vector<Ref<FriendData>> selected = selectedFriends();
    // Friends can arrive with more flags set than the maximum allows. The surplus goes from the
    // end of the list: with a maximum of 3 and 5 selected, the last two in list order lose their
    // flag.
    while (_maxSelectable > 0 && static_cast<int>(selected.size()) > _maxSelectable) {
        selected.back()->selected = false;
        selected.pop_back();
    }
    updateVisibleItems();
    updateArrowDisplay();
    updateNumSelectedText();
}

void FriendSelector::onCheckMaxClick()
{
    // Each flag is written anew, so earlier picks do not count. With a maximum of 2 and friends A,
    // B and C, of whom B does not match the search, A takes left to 1, B is deselected and C takes
    // it to 0. When the button is off, left starts at 0 and all are deselected, also those the
    // search hides.
    int left = _selectMaxButton->isOn() ? _maxSelectable : 0;
    for (const Ref<FriendData>& each : _friendList) {
        each->selected = left > 0 && _tileGroup->doesMatchFilter(each);
        left -= each->selected;
    }
    updateVisibleItems();
    updateNumSelectedText();
}

void FriendSelector::updateArrowDisplay()
{
    for (const Ref<ButtonBase>& button : {_previousButton, _nextButton})
        if (button)
            button->setVisible(_tileGroup->totalPages() > 1);
}

void FriendSelector::updateNumSelectedText()
{
    if (_numSelectedText)
        _numSelectedText->setTextId(
            _numSelectedLocId, Value::record({{"selected", selectedFriends().size()}, {"max", _maxSelectable}}));
}

void FriendSelector::updateVisibleItems()
{
    // Only visible items are toggled; friends on other pages change by flag alone. That is why
    // PAGE_CHANGED leads here too, for the items that have just come into view.
    for (const Ref<DisplayObject>& shown : _tileGroup->visibleItems())
        if (const auto item = as<FriendSelectorItem>(shown))
            item->toggle(item->friendData()->selected);
}

} // namespace corvex
