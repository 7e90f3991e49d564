#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/ui/widget/Motion.h"

#include <optional>
#include <vector>

namespace base {
class Hold;
}

namespace stage {
class Touch;
}

namespace zezuvuro {

using namespace corvex;

struct PlantData;
class PlotPanel;
class ScrollingSwipeContainer;
class SeedInfoWindow;
class SeedItem;
class SpeechBubble;

/// The seed shelf: a card for each seed that the player may plant, and one for the next to unlock. A press on a card
/// shows its seed's details, and a pull upwards starts a drag, with the seed under "plantData". A drop on the target
/// sows it.
///
/// Items: "shelf", the part that slides, with "swipingSeedContainer" and "seedLockedSpeechBubble"; "seedInfoWindow".
/// Keys: "totalHeight", how far the shelf sinks; "lockedSeedBubbleData", the bubble's settings without its x.
/// Tutorials know it as "seedDragSource", and the target as "seedDropTarget".
class PlantingPanel : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void setup(const Ref<PlotPanel>& plotPanel, const Ref<DisplayObject>& dropTarget);
    void setPlotPanel(const Ref<PlotPanel>& plotPanel);

    // Both cancel a drag. The callback runs at the end of the slide; without `animate` it does not run.
    void open(bool animate, WeakCallback<> onOpened = {});
    void close(bool animate, WeakCallback<> onClosed = {});

    bool isOpen() const { return _isOpen; }
    bool isDragging() const { return _dragAvatar != nullptr; }
    bool isBeingTouched() const { return _isBeingTouched; }

protected:
    void onDispose() override;

private:
    /// A finger on a card.
    struct Press {
        WeakRef<SeedItem> card; // A level-up makes the cards anew.
        Ref<PlantData> seed;
        Point start;
    };

    void populateSeeds();
    void onPlayerInfoUpdated(Event& event);
    void setOpen(bool isOpen);
    void onTouch(Event& event);
    void beginPress(const Touch& touch);
    void followPress(const Ref<Touch>& touch);
    void endPress();
    void startDragging(const Ref<Touch>& touch);
    void cancelDrag();
    void onDragEnter(Event& event);
    void onSeedItemDropped(Event& event);

    Ref<SpriteBase> _shelf;
    Ref<ScrollingSwipeContainer> _seedContainer;
    Ref<SpeechBubble> _lockedBubble;
    Ref<SeedInfoWindow> _infoWindow;
    Value _lockedBubbleData;
    double _totalHeight = 0;
    Motion _slide;

    std::vector<Ref<SeedItem>> _cards;
    WeakRef<PlotPanel> _plotPanel;
    Ref<Hold> _sourceName, _targetName;
    std::optional<Press> _press;
    Ref<SpriteBase> _dragAvatar;
    bool _isOpen = false;
    bool _isBeingTouched = false;
};

} // namespace zezuvuro
