#include "zezuvuro/ui/screen/homeScreen/HomeScreenScrollingContainer.h"

#include "corvex/Corvex.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Touch.h"

#include <cmath>

namespace zezuvuro {

namespace {

constexpr double slowingMillis = 300; // After so long, a third of the speed is left.
constexpr double leastSpeed = 0.02;
constexpr double tapDistance = 12;

} // namespace

void HomeScreenScrollingContainer::setupFromLayout(const Value& itemDescriptor)
{
    _scrollArea = LayoutUtil::getRectValue(itemDescriptor, "scrollArea").value_or(Rectangle());
    SpriteBase::setupFromLayout(itemDescriptor);
}

void HomeScreenScrollingContainer::init()
{
    SpriteBase::init();
    _content = requireLayoutItem<SpriteBase>("content");
    listen(TouchEvent::touched, method<&HomeScreenScrollingContainer::onTouch>(this));
}

void HomeScreenScrollingContainer::scrollTo(Point position)
{
    const CorvexProperties& stage = Corvex::properties();
    const double leastX = stage.stageWidth() - _scrollArea.right();
    const double leastY = stage.stageHeight() - _scrollArea.bottom();
    _content->setX(std::clamp(position.x, std::min(leastX, -_scrollArea.x), -_scrollArea.x));
    _content->setY(std::clamp(position.y, std::min(leastY, -_scrollArea.y), -_scrollArea.y));
}

void HomeScreenScrollingContainer::centerOn(Point mapPoint)
{
    stopScrolling();
    const CorvexProperties& stage = Corvex::properties();
    scrollTo({stage.stageWidth() / 2.0 - mapPoint.x, stage.stageHeight() / 2.0 - mapPoint.y});
}

void HomeScreenScrollingContainer::stopScrolling()
{
    _isHeld = false;
    _momentum = {};
}

void HomeScreenScrollingContainer::onTouch(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*this);
    if (!touch || touch->phase() == TouchPhase::hover)
        return;
    const Point finger = touch->position(this);
    if (touch->phase() == TouchPhase::began) {
        stopScrolling();
        _isHeld = true;
        _isDragged = false;
        _start = finger;
        _grip = finger - _content->position();
        _lastPosition = _content->position();
    } else if (touch->phase() == TouchPhase::ended) {
        _isHeld = false;
        if (touch->isCancelled())
            _momentum = {};
    } else if (_isHeld && (_isDragged || finger.distanceTo(_start) > tapDistance)) {
        _isDragged = true;
        scrollTo(finger - _grip);
    }
}

void HomeScreenScrollingContainer::onUpdateBeforeChildren(double millis)
{
    SpriteBase::onUpdateBeforeChildren(millis);
    if (millis <= 0)
        return;
    if (_isHeld) {
        // The latest ticks count most, so a finger that rests before it is lifted flings nothing.
        const Point speed = (_content->position() - _lastPosition) * (1 / millis);
        _momentum = _momentum * 0.4 + speed * 0.6;
        _lastPosition = _content->position();
    } else if (_momentum.length() > leastSpeed) {
        scrollTo(_content->position() + _momentum * millis);
        _momentum = _momentum * std::exp(-millis / slowingMillis);
    }
}

} // namespace zezuvuro
