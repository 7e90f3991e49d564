#pragma once

#include "stage/Container.h"
#include "stage/Touch.h"

namespace stage {

/// The top of the display tree. Also finds out what the fingers touch, and tells it.
class Stage final : public Container {
public:
    explicit Stage(int width = 800, int height = 1280);

    /// In whole points.
    int stageWidth() const { return _stageWidth; }
    int stageHeight() const { return _stageHeight; }
    void setStageSize(int width, int height);
    /// What shows behind everything.
    Color color() const { return _color; }
    void setColor(Color color) { _color = color; }

    Ref<DisplayObject> hitTest(Point local) override;

    // What the machine tells. Takes effect with the next deliverTouches(), which happens once before each frame.
    void pointerDown(int id, Point position, double millis);
    void pointerMoved(int id, Point position, double millis);
    void pointerUp(int id, Point position, double millis);
    void pointerCancelled(int id, double millis);
    void mouseHovered(Point position, double millis);
    void mouseLeft(double millis);
    void deliverTouches();

    /// Without it only the first finger counts.
    void setMultitouch(bool isOn);
    /// Fingers that are down.
    int numTouches() const;
    /// Ends every touch as cancelled.
    void cancelTouches();
    /// Gives the finger to another object: those that it was on see their touch end as cancelled. Gives the touch that
    /// goes on. For drags.
    Ref<Touch> captureTouch(Touch& touch, DisplayObject& target);
    /// Lets another object take part in a touch as if it had begun there. That object is also told of the end, whatever
    /// becomes of the one who passed the touch on.
    void passTouch(Touch& touch, DisplayObject& target, Event::Reach reach = Event::Reach::ancestors);

    /// Sends "enterFrame" to the objects on the stage that listen to it.
    void announceFrame(double seconds);

private:
    friend class DisplayObject;
    friend class Container;

    struct Pointer;

    int _stageWidth;
    int _stageHeight;
    Color _color = 0;
    std::vector<WeakRef<DisplayObject>> _frameListeners;
};

} // namespace stage
