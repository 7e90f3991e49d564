#pragma once

#include "corvex/ui/SpriteBase.h"
#include "corvex/ui/widget/EdgeGive.h"

namespace stage {
class Touch;
class TouchEvent;
class Tween;
} // namespace stage

namespace corvex {

class ScrollBar;

/// A view onto something larger: lists, shelves, the map. A finger drags the content, which glides on when it is let
/// go; the mouse wheel and code move it as well. Either the finger, or a glide, or a scroll by code moves it: whatever
/// begins ends what was before. A list gives a little at its ends and comes back, but only in what is drawn.
///
/// It is filled like any sprite. The children live in an inner panel, which is what moves, and local points are points
/// of the panel. The first child is the panel's invisible ground: content begins at 1. Size and bounds are those of the
/// view. Call invalidate() after a change of the content.
///
/// Whenever a scroll has come to its end, or was stopped by the content's edge, the container announces
/// GameScrollEvent::SCROLL_COMPLETE with itself as data, also to those around it. When a finger, stopScrolling() or
/// stopTween() ends an animated scroll early, it announces SCROLL_INTERRUPTED in the same way.
class ScrollingContainer : public SpriteBase {
public:
    /// For scrollTo() and scrollBy(): this axis stays as it is.
    static constexpr double unchanged = notANumber;

    ScrollingContainer();

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// A disabled one stands still: it takes no touches, and the wheel turns in vain. Scrolls by code go on.
    bool enabled = true;
    bool scrollX() const { return _scrollX; }
    void setScrollX(bool scrollX) { _scrollX = scrollX; }
    bool scrollY() const { return _scrollY; }
    void setScrollY(bool scrollY) { _scrollY = scrollY; }
    /// Whether there is more than the view shows.
    virtual bool canScrollHorizontally() const;
    virtual bool canScrollVertically() const;

    // The content

    const Ref<SpriteBase>& panel() const { return _panel; }
    /// Measures the content anew and brings it back between its edges.
    virtual void invalidate();
    /// Takes everything out. The new content needs an invalidate().
    virtual void clear(Then then = Then::keep);
    bool isEmpty() const;
    /// Room around the content.
    int paddingLeft() const { return _paddingLeft; }
    int paddingRight() const { return _paddingRight; }
    int paddingTop() const { return _paddingTop; }
    int paddingBottom() const { return _paddingBottom; }
    /// Where the panel has to be for the content's first or last line to touch the view's edge.
    double topPos() const { return -_panelBounds.y; }
    double bottomPos() const { return height() - _panelBounds.bottom(); }

    // Scrolls by code. The callback is called at the end, and forgotten if something else moves the content before.

    /// Moves the panel there, as far as the content's edges allow. Linked bars follow if `update` is set; the delay is
    /// in seconds and for animated scrolls only.
    virtual void scrollTo(double toX, double toY, bool animate, bool update = true, double delay = 0,
        Callback<> scrollToCallback = nullptr);
    virtual void scrollBy(double byX, double byY, bool animate, bool update = true);
    /// Brings a point of any object to the middle of the view. A locked axis stays as it is.
    void centerOnPoint(Point point, const Space& space, bool animate, bool lockX = false, bool lockY = false,
        double delay = 0, Callback<> scrollToCallback = nullptr);
    /// The object's own point 0, 0, not the middle of what it shows.
    void centerOn(const Ref<DisplayObject>& target, bool animate, bool lockX = false, bool lockY = false,
        double delay = 0, Callback<> scrollToCallback = nullptr);
    /// Ends a drag, a glide or a scroll by code.
    void stopScrolling();
    /// Ends a scroll by code; a finger keeps its hold.
    void stopTween();

    /// A bar that shows the position and can change it.
    const Ref<ScrollBar>& horizontalScrollBar() const { return _horizontalScrollBar; }
    const Ref<ScrollBar>& verticalScrollBar() const { return _verticalScrollBar; }
    void setHorizontalScrollBar(const Ref<ScrollBar>& bar) { link(_horizontalScrollBar, bar); }
    void setVerticalScrollBar(const Ref<ScrollBar>& bar) { link(_verticalScrollBar, bar); }

    void onUpdateBeforeChildren(double millis) override;
    void onUpdateAfterChildren(double millis) override;
    /// A glide moves with the ticks. Frames that come in between show it on its way, and the give at the edges.
    void render(Painter& painter) override;

    // Size and children as described above.

    double width() const override;
    double height() const override;
    void setWidth(double width) override;
    void setHeight(double height) override;
    Rectangle getBounds(const Space& space) const override;
    Point localToGlobal(Point local) const override;
    Point globalToLocal(Point global) const override;
    Ref<DisplayObject> addChildAt(const Ref<DisplayObject>& child, int index) override;
    Ref<DisplayObject> removeChild(DisplayObject& child, Then then = Then::keep) override;
    Ref<DisplayObject> removeChildAt(int index, Then then = Then::keep) override;
    void removeChildren(int begin = 0, int end = -1, Then then = Then::keep) override;
    int numChildren() const override;
    Ref<DisplayObject> getChildAt(int index) const override;
    Ref<DisplayObject> getChildByName(std::string_view name) const override;
    int getChildIndex(const DisplayObject& child) const override;

protected:
    void onDispose() override;
    Rectangle computeFixedBounds(const Space& targetSpace) override { return getBounds(targetSpace); }

    virtual void onTouch(Event& event);
    /// The finger has moved for the first time since it came down.
    virtual void onScrollStart() {}
    virtual void onMouseWheel(Event& event);
    /// A finger is on the content.
    bool isHeld() const { return _dragging.touch != nullptr; }
    /// Lets the content follow this finger from where both are now.
    void holdWith(const Ref<Touch>& touch);

    /// Keeps the content between its edges and announces when that was needed; gives whether it was.
    virtual bool checkBounds();
    /// The rule for the edges: moves the panel back and ends the glide of the axis. Gives whether it had to.
    virtual bool checkAndEnforceBounds();
    void updateScrollBars();
    void updateScrollControl();

    Ref<SpriteBase> _panel;
    Ref<ScrollBar> _horizontalScrollBar;
    Ref<ScrollBar> _verticalScrollBar;
    Ref<Quad> _scrollArea;  ///< Takes the touches where the view is empty.
    Ref<Quad> _panelArea;   ///< The panel's first child.
    Rectangle _panelBounds; ///< What the content takes up, as last measured.
    double _panelWidth = 0;
    double _panelHeight = 0;
    bool _touchScroll = true;
    bool _mouseWheelScroll = true;
    bool _scrollX = true;
    bool _scrollY = true;
    int _paddingLeft = 0, _paddingRight = 0, _paddingTop = 0, _paddingBottom = 0;

    bool _isViewChanged = false;
    // The speed of a glide is in points for each 48th of a second, whatever the loop's frame rate.
    double _distanceX = notANumber; ///< Not set before the first touch.
    double _distanceY = notANumber;
    double _maxDistance = 100;                   ///< No glide is faster,
    double _distanceFalloff = 2;                 ///< and in each 48th of a second it loses this.
    bool _tweeningX = false, _tweeningY = false; ///< The axis glides, or is moved by an animated scroll.
    int _animatePixelsPerSecond = 100;
    Ref<Tween> _animatedScroll; ///< Only while it runs.
    Callback<> _scrollToCallback;

private:
    Ref<Touch> leadingTouch(const TouchEvent& event) const;
    Ref<Touch> otherFinger(const TouchEvent& event) const;
    bool hasLeftItsPlace(const Touch& touch) const;
    void resizeView(double width, double height);
    void readPanelSize(const Value& itemDescriptor);
    void letGo();
    void drag(double millis);
    void followFinger();
    void glide(double millis);
    void glideOn(double partOfTick);
    /// Maps and strips of panels have nothing to show beyond their edges.
    bool isList() const { return !_scrollX || !canScrollHorizontally(); }
    bool isGliding() const { return enabled && !isHeld() && !_animatedScroll && (_tweeningX || _tweeningY); }
    void scroll(double toX, double toY, bool animate, bool update, double delay, Callback<> callback);
    void startAnimation(double toX, double toY, double seconds, bool update, double delay);
    void endAnimation();
    void onAnimationComplete();
    void settle(bool update);
    void announceComplete();
    void link(Ref<ScrollBar>& place, const Ref<ScrollBar>& bar);
    void onScrollBar(Event& event);
    void onResize();

    EdgeGive _give;
    struct Finger {
        Ref<Touch> touch;
        Point place{}, lastPlace{}; // On the stage; now, and at the last tick.
        bool hasMoved = false;
    };
    Finger _dragging;
    Finger _resting;           // Was down when the other one was lifted. It takes the panel when it leaves its place.
    Point _offset;             // From the dragging finger to the panel.
    double _restingMillis = 0; // Since that finger moved.
};

} // namespace corvex
