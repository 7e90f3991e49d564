#pragma once

#include "stage/Quad.h"
#include "stage/Touch.h"

#include <map>
#include <vector>

namespace zezuvuro {

using namespace stage;

/// An invisible overlay over the whole stage, with which tutorials restrict touches to some items. It lets everything
/// through when all its items have left the stage, and under a system dialog and while tutorials are paused, so that
/// those dialogs can be answered. Without items it blocks everything.
class TapFilterOverlay : public Quad {
public:
    enum class Mode {
        taps,  ///< Takes every touch, and passes it on if it begins over an item, even a covered one.
        drags, ///< Has holes where the items are visible, so drags and drops reach them.
    };
    explicit TapFilterOverlay(const std::vector<Ref<DisplayObject>>& items, Mode mode = Mode::taps);

    /// A tap is dispatched to the item alone, not to its children or parents.
    bool doNotBubble = false;

    Ref<DisplayObject> hitTest(Point local) override;

protected:
    void onConstruct() override;

private:
    void fitToStage();
    void onTouch(Event& event);
    Ref<DisplayObject> receiverAt(Point stagePosition) const;
    bool hasLostItems() const;
    bool isAccepted(Ref<DisplayObject> object) const;

    std::vector<WeakRef<DisplayObject>> _items;
    Mode _mode;
    std::map<int, WeakRef<DisplayObject>> _receivers; // By finger: the item on which the touch began.
};

} // namespace zezuvuro
