#pragma once

#include "zezuvuro/ui/screen/FullScreen.h"

namespace corvex {
class ScrollingGridContainer;
}

namespace zezuvuro {

class IUpgradeIdentifier;

/// One list of everything that can be upgraded next, below the upgrade that is running.
///
/// Layout "workshopScreen". Item: "list".
class WorkshopScreen : public FullScreen {
public:
    static ScreenHandle open();

    void init() override;
    void onUpdateBeforeChildren(double millis) override;

private:
    void fill();
    void markStale() { _isStale = true; }
    void onUpgradeStarted();
    void onPlayerInfoUpdated(Event& event);
    void onUpgradeChosen(const Ref<IUpgradeIdentifier>& identifier);

    Ref<ScrollingGridContainer> _list;
    bool _isStale = false;
};

} // namespace zezuvuro
