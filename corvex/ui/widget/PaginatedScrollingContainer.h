#pragma once

#include "corvex/ui/widget/ScrollingContainer.h"

namespace corvex {

/// One row of items that only code turns over, page by page. A step of the row is "itemWidth" and "itemPadding" long;
/// "itemsShowingPerPage" fit into the view, a page change moves by "itemsPerPageChange" and takes
/// "secondsPerPageChange".
class PaginatedScrollingContainer : public ScrollingContainer {
public:
    /// Announced as soon as the page begins to turn.
    static constexpr std::string_view PAGE_CHANGED = "PAGE_CHANGED";

    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// Lines up the items.
    void invalidate() override;

    /// The first page is 1; 0 before the first change.
    int currentPage() const { return _page; }
    int totalPages() const;
    /// A page that does not exist changes nothing.
    void gotoPage(int page);

protected:
    int _page = 0;
    double _itemWidth = 0;
    double _itemPadding = 0;
    int _itemsShowingPerPage = 1;
    int _itemsPerPageChange = 1;
    double _secondsPerPageChange = 0;

private:
    double step() const { return _itemWidth + _itemPadding; }
};

} // namespace corvex
