#pragma once

#include "zezuvuro/ui/screen/growOpScreen/BasePanel.h"
#include "zezuvuro/ui/widget/scrollers/ScrollingSwipeContainer.h"

#include <vector>

namespace zezuvuro {

/// The strip of the grow room: panels side by side, of which the one in the middle has the focus. Each change of the
/// focus dispatches the global "PLOT_CONTAINER_FOCUS". Panels out of sight are not drawn, and get ticks only while
/// isAnimating().
///
/// The items of its layout lie behind the panels and scroll with them.
class PlotContainer : public ScrollingSwipeContainer {
public:
    /// On the strip, in every tick in which it moves.
    static constexpr const char* PLANT_CONTAINER_SCROLLED = "PLANT_CONTAINER_SCROLLED";

    void init() override;

    int panelCount() const { return static_cast<int>(_panels.size()); }
    /// Null for an index that has no panel.
    Ref<BasePanel> getPanelAtIndex(int index) const;
    /// Gives it the next index and its place. It is drawn behind the panels to its left.
    void addPanel(const Ref<BasePanel>& panel);
    /// Disposes the panels from this index on.
    void removePanels(int firstIndex);
    void refreshItems();

    // Tutorials keep the strip between two panels. -1 frees a side.
    int scrollIndexMin() const { return _scrollIndexMin; }
    int scrollIndexMax() const { return _scrollIndexMax == -1 ? panelCount() - 1 : _scrollIndexMax; }
    void setScrollIndexMin(int index) { _scrollIndexMin = index == -1 ? 0 : index; }
    void setScrollIndexMax(int index) { _scrollIndexMax = index; }

    // Both go there at once, as far as the bounds allow, and take the strip from a finger that holds it.
    void jumpToIndex(int index);
    void scrollToPlot(const Ref<BasePanel>& panel) { jumpToIndex(panel->panelIndex()); }

    /// Also gives the focus anew.
    void invalidate() override;
    bool canScrollHorizontally() const override { return true; }
    void onUpdateBeforeChildren(double millis) override;
    void onUpdateAfterChildren(double millis) override;
    void render(Painter& painter) override;

protected:
    void onDispose() override;
    void updateLastPanelIndex() override;
    bool checkBounds() override;
    bool checkAndEnforceBounds() override;

private:
    double positionOf(int index) const { return index * -itemSpacing() + settleOffsetX(); }
    bool isInSight(const BasePanel& panel) const;

    std::vector<Ref<BasePanel>> _panels;
    int _backdropItems = 0;
    int _scrollIndexMin = 0;
    int _scrollIndexMax = -1;
};

} // namespace zezuvuro
