#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// The view of the farm's map. A finger drags it, and a quick one sends it on its way.
///
/// Layout key "scrollArea": the part of the map that can be seen. Item "content": what is scrolled.
class HomeScreenScrollingContainer : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// Brings this point of the map to the middle of the screen, or as near as its edges allow.
    void centerOn(Point mapPoint);
    void stopScrolling();
    /// Whether the latest touch has moved the map, and so was no tap.
    bool isDragged() const { return _isDragged; }

    const Ref<SpriteBase>& content() const { return _content; }
    const Rectangle& scrollArea() const { return _scrollArea; }

    void onUpdateBeforeChildren(double millis) override;

private:
    void onTouch(Event& event);
    void scrollTo(Point position);

    Rectangle _scrollArea;
    Ref<SpriteBase> _content;
    bool _isHeld = false;
    bool _isDragged = false;
    Point _start;        // Of the touch.
    Point _grip;         // Where the finger holds the content.
    Point _momentum;     // Points in a millisecond.
    Point _lastPosition; // Of the content, a tick ago.
};

} // namespace zezuvuro
