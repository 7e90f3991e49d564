#pragma once

#include "corvex/ui/SpriteBase.h"

namespace corvex {

class ButtonBase;

/// Shows a list of anything page by page, in "rows" and "columns". The caller says what an item looks like:
///
///     friends->setItemGenerator(method<&FriendSelector::makeFriendItem>(this));
///     friends->setItems(records);
///
/// Each page is built when it is shown. The buttons lead from the last page to the first one, and back.
class PaginatedTileGroup : public SpriteBase {
public:
    /// Announced whenever a page is shown.
    static constexpr std::string_view PAGE_CHANGED = "pageChanged";
    using Generator = Callback<Ref<DisplayObject>(const Value&)>;

    PaginatedTileGroup() { _allowChildren = false; }

    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;

    void setItemGenerator(Generator itemGenerator) { _itemGenerator = std::move(itemGenerator); }
    const Value& items() const { return _items; }
    /// Shows the first page of this list. The generator has to be there.
    void setItems(const Value& items);
    /// The items of the current page.
    std::vector<Ref<DisplayObject>> visibleItems() const;
    /// Shows only the items that `filter` contains as well. Null removes the filter.
    void filterItems(const Value& filter);
    bool doesMatchFilter(const Value& item) const;

    /// The first page is 1.
    int currentPage() const { return _page; }
    int totalPages() const;
    /// A page that does not exist changes nothing.
    void gotoPage(int page);
    void setPreviousButton(const Ref<ButtonBase>& button);
    void setNextButton(const Ref<ButtonBase>& button);
    void clear(Then then = Then::keep);

protected:
    void onDispose() override;
    virtual void refresh() { gotoPage(1); }
    virtual void onPreviousClick();
    virtual void onNextClick();

    int _rows = 5;
    int _columns = 2;
    int _itemPadding = 10;
    int _itemWidth = 0; ///< 0 for the items' own.
    int _itemHeight = 0;
    int _page = 0;
    Value _items;
    Value _filteredItems;
    Ref<ButtonBase> _previousButton;
    Ref<ButtonBase> _nextButton;
    Generator _itemGenerator;

private:
    void showItem(const Value& item, int place);
};

} // namespace corvex
