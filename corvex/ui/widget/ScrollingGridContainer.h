#pragma once

#include "corvex/ui/widget/ScrollingContainer.h"

namespace corvex {

/// The game's standard list: a view that scrolls up and down, with its items in columns of one width. Rows are as high
/// as "rowHeight" says, or as their highest item. Each item lies in its cell as its own "hAlign" and "vAlign" want it.
///
///     list->clear(Then::dispose);
///     for (const Ref<JobInfo>& job : jobs)
///         list->addChild(makeRow(job));
///     list->invalidate();
///     list->scrollTo(ScrollingContainer::unchanged, list->paddingTop(), false);
class ScrollingGridContainer : public ScrollingContainer {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    double columnWidth() const { return _columnWidth; }
    void setColumnWidth(double columnWidth);
    /// Not-a-number while the rows are measured.
    double rowHeight() const { return _rowHeight; }
    void setRowHeight(double rowHeight);

    /// Puts the items to their places. The list stays where it was scrolled to.
    void invalidate() override;
    /// Leaves out the items that are far from the view.
    void render(Painter& painter) override;

protected:
    /// "left", "center", "right", or empty. The columns begin at the left in any case.
    const std::string& contentHAlignment() const { return _contentHAlignment; }
    void setContentHAlignment(std::string_view alignment);
    /// Whole points from the first row's top to this one's end; 0 for the row before the first.
    virtual int getHeightAfterRow(int row) const;
    virtual int getRowHeight(int row) const;
    virtual void positionItemInCell(int column, int row, DisplayObject& item);

    double _columnWidth = 0;
    double _rowHeight = notANumber;
    double _rowSpacing = 0;
    std::string _contentHAlignment;

private:
    int columnCount() const;
    void measureRows();
    void cullItems();

    std::vector<int> _measuredRows; // Their heights.
    double _highestItem = 0;
};

} // namespace corvex
