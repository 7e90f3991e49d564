#pragma once

#include "corvex/ui/screen/ScreenBase.h"
#include "corvex/ui/social/friends/FriendData.h"

namespace corvex {

class ButtonBase;
class PaginatedTileGroup;
class TextField;
class TextInput;
class ToggleButton;

/// Lets the player pick some friends: page by page, by a search, or as many as are allowed at once. The picks are in
/// the caller's own records.
///
/// Layout keys: "showSearch", "showCheckMax" and "doCheckMax" say which of the items "searchText" and "selectMaxButton"
/// are there and whether that one is on; "friendItemLayout" makes a FriendSelectorItem; "maxSelectable",
/// "numSelectedLocId". Items: "tileGroup" shows the friends; "previousButton", "nextButton" and "numSelectedText" may
/// be missing.
class FriendSelector : public ScreenBase {
public:
    /// Announced when the player wants more friends than are allowed.
    static constexpr std::string_view MAX_SELECTED = "maxSelected";

    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void setup(const std::vector<Ref<FriendData>>& friendList);
    /// In the order of the list, whatever is searched for.
    std::vector<Ref<FriendData>> selectedFriends() const;
    void clear(Then then = Then::keep);

protected:
    Ref<DisplayObject> generateFriendSelectorItem(const Value& friendData);
    void onItemSelected(Event& event);
    void onTextInput();
    void onCheckMaxClick();
    void updateArrowDisplay();
    void updateNumSelectedText();
    /// Brings the items on the page in line with the friends' records.
    void updateVisibleItems();
    bool canSelect() const;

    std::vector<Ref<FriendData>> _friendList;
    bool _showSearch = true;
    bool _showCheckMax = true;
    bool _doCheckMax = true;
    std::string _friendItemLayout;
    int _maxSelectable = 0;
    std::string _numSelectedLocId;
    Ref<PaginatedTileGroup> _tileGroup;
    Ref<ButtonBase> _previousButton;
    Ref<ButtonBase> _nextButton;
    Ref<TextInput> _searchText;
    Ref<ToggleButton> _selectMaxButton;
    Ref<TextField> _numSelectedText;
};

} // namespace corvex
