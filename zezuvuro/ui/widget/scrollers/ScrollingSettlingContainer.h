#pragma once

#include "corvex/ui/widget/ScrollingContainer.h"

namespace zezuvuro {

using namespace corvex;

/// A horizontal strip of evenly spaced items that always comes to rest with one of them at a fixed place. A new one
/// stands still until it is touched or its owner places it.
///
/// Layout keys: those of ScrollingContainer; "itemSpacing" and "settleSeconds" (both required), "settleOffsetX".
class ScrollingSettlingContainer : public ScrollingContainer {
public:
    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// The item nearest to the settling place; -1 before the first tick or scroll.
    int currentPanelIndex() const { return _currentPanelIndex; }
    double itemSpacing() const { return _itemSpacing; }
    double settleOffsetX() const { return _settleOffsetX; }
    void setSettleOffsetX(double offset) { _settleOffsetX = offset; }
    /// Takes about "settleSeconds", however far it is.
    virtual void settleOnIndex(int panelIndex);

    void scrollTo(double toX, double toY, bool animate, bool update = true, double delay = 0,
        Callback<> scrollToCallback = nullptr) override;
    void scrollBy(double byX, double byY, bool animate, bool update = true) override;
    void onUpdateAfterChildren(double millis) override;

protected:
    /// The current index has changed. Overrides end with the base's.
    virtual void updateLastPanelIndex() { _lastPanelIndex = _currentPanelIndex; }
    /// A settle, or the scroll of a drag, has ended.
    virtual void onSettleComplete(Event& event);
    void onTouch(Event& event) override;
    void onScrollStart() override;

    bool _settling = false;
    int _currentPanelIndex = -1;
    int _lastPanelIndex = -1;

private:
    void updateIndex();
    void endSettling();

    int _defaultAnimatePixelsPerSecond = 0;
    double _itemSpacing = 0;
    double _settleSeconds = 1;
    double _settleOffsetX = 0;
};

} // namespace zezuvuro
