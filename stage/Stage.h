#pragma once

#include "stage/Container.h"
#include "stage/Touch.h"

#include <memory>

namespace stage {

class DragDrop;
class Keyboard;
class TouchDelivery;

/// The top of the display tree.
class Stage final : public Container {
public:
    explicit Stage(int width = 800, int height = 1280);
    ~Stage() override;

    /// In whole points.
    int stageWidth() const { return _stageWidth; }
    int stageHeight() const { return _stageHeight; }
    void setStageSize(int width, int height);
    /// What shows behind everything.
    Color color() const { return _color; }
    void setColor(Color color) { _color = color; }

    /// The stage itself where nothing else takes touches.
    Ref<DisplayObject> hitTest(Point local) override;

    /// Without it only the first finger counts.
    void setMultitouch(bool isOn);
    /// Without it the mouse is just another finger, without events until it is down.
    void setHovering(bool isOn);
    /// Whether the mouse is over something that shows a hand then.
    bool wantsHandCursor() const;
    /// Fingers that are down.
    int numTouches() const;
    /// Ends every touch as cancelled.
    void cancelTouches();
    /// The second tap of a double tap reaches only the button that the first one pressed: after this, not even that.
    void ignoreDoubleTap();
    /// Moves the finger to another object, as a drag does: for the objects it was on, the touch ends as cancelled.
    /// Returns the touch that goes on, or none when the finger is up already.
    Ref<Touch> captureTouch(Touch& touch, DisplayObject& target);
    /// Lets another object take part in a touch as if it had begun there. That object also receives the end, even if
    /// the object that passed the touch on is gone by then.
    void passTouch(Touch& touch, DisplayObject& target, Event::Reach reach = Event::Reach::ancestors);

    /// Queues what the player does for deliverTouches(), so that fingers that act together arrive in one event.
    void addInput(const TouchInput& input);
    void deliverTouches();

    /// Starts and tracks drags; one can run at a time.
    const Ref<DragDrop>& dragDrop() const { return _dragDrop; }
    /// What the player types. None on a stage that no window shows.
    const Ref<Keyboard>& keyboard() const { return _keyboard; }
    void setKeyboard(Ref<Keyboard> keyboard) { _keyboard = std::move(keyboard); }

    /// Sends "enterFrame" to the objects on the stage that listen to it.
    void announceFrame(double seconds);

private:
    friend class DisplayObject;
    friend class Container;

    void addFrameListener(DisplayObject& object);

    int _stageWidth;
    int _stageHeight;
    Color _color = 0;
    Ref<DragDrop> _dragDrop;
    Ref<Keyboard> _keyboard;
    std::vector<WeakRef<DisplayObject>> _frameListeners;
    std::unique_ptr<TouchDelivery> _touches;
};

} // namespace stage
