#include "stage/Stage.h"

#include "stage/DragDrop.h"
#include "stage/text/Keyboard.h"
#include "stage/TouchDelivery.h"

#include "base/Error.h"

#include <algorithm>

namespace stage {

Stage::Stage(int width, int height)
    : _stageWidth(width)
    , _stageHeight(height)
    , _dragDrop(own(make<DragDrop>(*this)))
    , _touches(std::make_unique<TouchDelivery>(*this))
{
}

Stage::~Stage() = default;

void Stage::setStageSize(int width, int height)
{
    if (width <= 0 || height <= 0)
        throw ArgumentError("A stage of ", width, " by ", height, " points cannot be.");
    _stageWidth = width;
    _stageHeight = height;
}

Ref<DisplayObject> Stage::hitTest(Point local)
{
    if (!visible() || !touchable())
        return nullptr;
    const Rectangle area{0, 0, double(_stageWidth), double(_stageHeight)};
    Ref<DisplayObject> hit = area.contains(local) ? Container::hitTest(local) : nullptr;
    return hit ? hit : this;
}

void Stage::setMultitouch(bool isOn)
{
    _touches->isMultitouch = isOn;
}

void Stage::setHovering(bool isOn)
{
    _touches->isHovering = isOn;
}

bool Stage::wantsHandCursor() const
{
    return _touches->wantsHandCursor();
}

int Stage::numTouches() const
{
    return _touches->numTouches();
}

void Stage::cancelTouches()
{
    _touches->cancelAll();
}

void Stage::ignoreDoubleTap()
{
    _touches->ignoreDoubleTap();
}

Ref<Touch> Stage::captureTouch(Touch& touch, DisplayObject& target)
{
    return _touches->capture(touch, target);
}

void Stage::passTouch(Touch& touch, DisplayObject& target, Event::Reach reach)
{
    _touches->pass(touch, target, reach);
}

void Stage::addInput(const TouchInput& input)
{
    _touches->add(input);
}

void Stage::deliverTouches()
{
    _touches->deliver();
}

void Stage::addFrameListener(DisplayObject& object)
{
    if (std::ranges::find(_frameListeners, WeakRef<DisplayObject>(&object)) == _frameListeners.end())
        _frameListeners.emplace_back(&object);
}

void Stage::announceFrame(double seconds)
{
    std::erase_if(_frameListeners, [&](const WeakRef<DisplayObject>& listener) {
        const Ref<DisplayObject> object = listener.lock();
        return !object || object->stage() != this || !object->hasListener(enterFrame);
    });
    const std::vector<WeakRef<DisplayObject>> listeners = _frameListeners;
    for (const WeakRef<DisplayObject>& listener : listeners)
        if (const Ref<DisplayObject> object = listener.lock(); object && object->stage() == this)
            guard([&] { object->dispatch(enterFrame, seconds); });
}

} // namespace stage
