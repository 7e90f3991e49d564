#pragma once

#include "zezuvuro/ui/widget/scrollers/ScrollingSettlingContainer.h"

namespace zezuvuro {

using namespace corvex;

/// A settling strip on which a flick moves a fixed number of items, counted from the item that it last settled on.
///
/// Layout keys, both required: "itemsPerSwipe" (at least 1), and "swipeDistance" (at least 50), the speed from
/// which on a finger's release counts as a flick, in points for each 48th of a second.
class ScrollingSwipeContainer : public ScrollingSettlingContainer {
public:
    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;

    int itemsPerSwipe() const { return _itemsPerSwipe; }
    void settleOnIndex(int panelIndex) override;
    void onUpdateAfterChildren(double millis) override;

protected:
    void updateLastPanelIndex() override;

    int _swipeIndex = 0; ///< Of the last settle.

private:
    int _itemsPerSwipe = 1;
    int _swipeDistance = 50;
};

} // namespace zezuvuro
