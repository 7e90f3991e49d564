#include "corvex/ui/widget/ScrollingContainer.h"

#include "corvex/core/GameLoop.h"
#include "corvex/Corvex.h"
#include "corvex/events/GameScrollEvent.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ScrollBar.h"
#include "stage/DragDrop.h"
#include "stage/Quad.h"
#include "stage/Touch.h"
#include "stage/Tween.h"
#include "stage/WheelEvent.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace corvex {

namespace {

/// A finger that rests so long before it is lifted flings nothing.
constexpr double restMillis = 100;

/// The unit of time for the speed of a glide.
constexpr double unitsPerSecond = 48;

double unitsIn(double millis)
{
    return millis * unitsPerSecond / 1000;
}

double unitsPerTick()
{
    return unitsPerSecond / Corvex::properties().frameRate;
}

double orZero(double number)
{
    return std::isnan(number) ? 0 : number;
}

/// A length on the stage in the points of something scaled.
double unscaled(double length, double scale)
{
    return scale == 0 ? length : length / scale;
}

/// Where content that reaches from `start` to `end` has to go, if it must not stay at `position`.
std::optional<double> correction(
    double position, double start, double end, double view, double paddingBefore, double paddingAfter)
{
    const bool isShort = end - start + paddingBefore + paddingAfter < view;
    if (isShort || start + position > paddingBefore)
        return paddingBefore - start;
    if (end + position < view - paddingAfter)
        return view - paddingAfter - end;
    return {};
}

} // namespace

ScrollingContainer::ScrollingContainer() : _panel(make<SpriteBase>())
{
    SpriteBase::addChildAt(_panel, 0);
}

void ScrollingContainer::setupFromLayout(const Value& itemDescriptor)
{
    const auto number = [&](std::string_view key, double otherwise) {
        return LayoutUtil::getNumberValue(itemDescriptor, key, otherwise);
    };
    const auto flag = [&](std::string_view key) { return LayoutUtil::getBooleanValue(itemDescriptor, key, true); };
    const auto padding = [&](std::string_view key) { return LayoutUtil::getIntValue(itemDescriptor, key, 0); };
    const auto readSize = [&] {
        setWidth(number("width", width()));
        setHeight(number("height", height()));
    };

    readSize();
    _touchScroll = flag("touchScroll");
    _mouseWheelScroll = flag("mouseWheelScroll");
    _maxDistance = number("maxDistance", 100);
    _distanceFalloff = number("distanceFalloff", 2);
    _scrollX = flag("scrollX");
    _scrollY = flag("scrollY");
    _paddingLeft = padding("paddingLeft");
    _paddingRight = padding("paddingRight");
    _paddingTop = padding("paddingTop");
    _paddingBottom = padding("paddingBottom");
    _animatePixelsPerSecond = LayoutUtil::getIntValue(itemDescriptor, "animatePixelsPerSecond", 100);
    readPanelSize(itemDescriptor);
    SpriteBase::setupFromLayout(itemDescriptor);
    readSize();
}

void ScrollingContainer::readPanelSize(const Value& itemDescriptor)
{
    constexpr double unused = -1;
    const CorvexProperties& screen = Corvex::properties();
    const bool isOfScreen = LayoutUtil::getBooleanValue(itemDescriptor, "useScreenSpace", false);
    _panelWidth = LayoutUtil::getNumberValue(itemDescriptor, "panelWidth", width());
    _panelHeight = LayoutUtil::getNumberValue(itemDescriptor, "panelHeight", height());
    if (double percent = LayoutUtil::getNumberValue(itemDescriptor, "panelPercentWidth", unused); percent != unused)
        _panelWidth = roundHalfUp(percent / 100 * (isOfScreen ? screen.stageWidth() : width()));
    if (double percent = LayoutUtil::getNumberValue(itemDescriptor, "panelPercentHeight", unused); percent != unused)
        _panelHeight = roundHalfUp(percent / 100 * (isOfScreen ? screen.stageHeight() : height()));
}

void ScrollingContainer::init()
{
    const auto makeArea = [this](double width, double height, Color color) {
        auto area = make<Quad>(width, height, color);
        area->setAlpha(showDebug() ? 0.5 : 0);
        return area;
    };
    _scrollArea = makeArea(width(), height(), 0x00FF00);
    SpriteBase::addChildAt(_scrollArea, 0);
    _panelBounds = _panel->getBounds(_panel);
    _panelArea = makeArea(_panelWidth, _panelHeight, 0x0000FF);
    _panelArea->setX(_panelBounds.x);
    _panelArea->setY(_panelBounds.y);
    _panel->addChildAt(_panelArea, 0);
    _panel->setPosition({double(_paddingLeft), double(_paddingTop)});

    if (_touchScroll)
        listen(TouchEvent::touched, method<&ScrollingContainer::onTouch>(this));
    if (_mouseWheelScroll)
        listen(WheelEvent::turned, method<&ScrollingContainer::onMouseWheel>(this));
    globalEvents()->listen("resize", method<&ScrollingContainer::onResize>(this));
    SpriteBase::init();
}

void ScrollingContainer::onDispose()
{
    endAnimation();
    _tweeningX = _tweeningY = false;
    _dragging = _resting = {};
    _horizontalScrollBar = _verticalScrollBar = nullptr;
    if (const Ref<SpriteBase> panel = std::exchange(_panel, nullptr))
        panel->dispose();
    _panelArea = _scrollArea = nullptr;
    SpriteBase::onDispose();
}

// Touches

/// The newest finger leads: an older one may rest there, or let go later.
Ref<Touch> ScrollingContainer::leadingTouch(const TouchEvent& event) const
{
    if (const Ref<Touch> newest = event.touch(*this, TouchPhase::began))
        return newest;
    const std::vector<Ref<Touch>> fingers = event.touches(*this);
    return std::ranges::count(fingers, _dragging.touch) ? _dragging.touch : event.touch(*this);
}

/// One that is still down when the dragging one is lifted.
Ref<Touch> ScrollingContainer::otherFinger(const TouchEvent& event) const
{
    const std::vector<Ref<Touch>> fingers = event.touches(*this);
    const auto other =
        std::ranges::find_if(fingers, [](const Ref<Touch>& touch) { return touch->phase() != TouchPhase::ended; });
    return other == fingers.end() ? nullptr : *other;
}

void ScrollingContainer::onTouch(Event& event)
{
    const Ref<Touch> touch = leadingTouch(static_cast<TouchEvent&>(event));
    if (!touch || touch->phase() == TouchPhase::hover || touch->phase() == TouchPhase::stationary || !_panel)
        return;
    if (!enabled) {
        if (isHeld())
            holdWith(touch); // Slides over the content, and drags it from there once it may.
        return;
    }
    if (touch->phase() == TouchPhase::began || hasLeftItsPlace(*touch)) {
        stopScrolling();
        return holdWith(touch);
    }
    if (!isHeld())
        return;
    if (touch != _dragging.touch)
        holdWith(touch);
    _dragging.place = touch->stagePosition();
    if (touch->phase() == TouchPhase::ended) {
        const Ref<Touch> other = otherFinger(static_cast<TouchEvent&>(event));
        if (other && !_dragging.hasMoved)
            return holdWith(other); // This one has only brushed the list.
        letGo();
        if (other)
            _resting = {other, other->stagePosition()};
    } else if (touch->phase() == TouchPhase::moved) {
        _restingMillis = 0;
        if (!std::exchange(_dragging.hasMoved, true))
            onScrollStart();
        followFinger();
    }
}

/// The finger that rested during a flick drags now.
bool ScrollingContainer::hasLeftItsPlace(const Touch& touch) const
{
    return &touch == _resting.touch && touch.phase() == TouchPhase::moved
        && touch.stagePosition().distanceTo(_resting.place) >= DragDrop::startDistance;
}

void ScrollingContainer::holdWith(const Ref<Touch>& touch)
{
    const Point scale = getActualScale();
    const Point place = touch->stagePosition();
    _dragging = {touch, place, place};
    _offset = _panel->position() - Point{unscaled(place.x, scale.x), unscaled(place.y, scale.y)};
    _restingMillis = 0;
}

void ScrollingContainer::letGo()
{
    if (_dragging.touch->isCancelled() || !enabled || _restingMillis > restMillis)
        _distanceX = _distanceY = 0;
    _tweeningX = _scrollX;
    _tweeningY = _scrollY;
    _dragging = {};
}

void ScrollingContainer::followFinger()
{
    const Point scale = getActualScale();
    if (_scrollX && canScrollHorizontally())
        _panel->setX(unscaled(_dragging.place.x, scale.x) + _offset.x);
    if (_scrollY && canScrollVertically())
        _panel->setY(unscaled(_dragging.place.y, scale.y) + _offset.y);
    const double wantedY = _panel->y();
    settle(true);
    if (_panel && isList())
        _give.pull(wantedY - _panel->y());
}

void ScrollingContainer::drag(double millis)
{
    _restingMillis += millis;
    if (!_dragging.hasMoved)
        return;
    const Point moved = _dragging.place - std::exchange(_dragging.lastPlace, _dragging.place);
    if (moved != Point{}) { // A finger that has reported nothing for a tick keeps its speed.
        const Point scale = getActualScale();
        const double units = unitsIn(millis);
        if (_scrollX && canScrollHorizontally())
            _distanceX = std::clamp(unscaled(moved.x, scale.x) / units, -_maxDistance, _maxDistance);
        if (_scrollY && canScrollVertically())
            _distanceY = std::clamp(unscaled(moved.y, scale.y) / units, -_maxDistance, _maxDistance);
    }
    followFinger();
}

void ScrollingContainer::glide(double millis)
{
    // A late tick makes a glide slower instead of letting it jump.
    const double units = std::min(unitsIn(millis), unitsPerTick());
    const auto takeStep = [this, units](double& distance, bool& isGliding) {
        const double speed = orZero(distance);
        const double sign = speed < 0 ? -1 : 1;
        distance = std::max(std::abs(speed) - _distanceFalloff * units, 0.0) * sign;
        isGliding = distance != 0;
        return speed * units;
    };
    if (_tweeningX && canScrollHorizontally())
        _panel->setX(_panel->x() + takeStep(_distanceX, _tweeningX));
    if (_tweeningY && canScrollVertically())
        _panel->setY(_panel->y() + takeStep(_distanceY, _tweeningY));
    const bool wasMoving = _tweeningY;
    settle(true);
    if (wasMoving && !_tweeningY && isList())
        _give.hit(orZero(_distanceY) * unitsPerSecond);
    _tweeningX = _tweeningX && canScrollHorizontally();
    _tweeningY = _tweeningY && canScrollVertically();
}

void ScrollingContainer::onUpdateBeforeChildren(double millis)
{
    SpriteBase::onUpdateBeforeChildren(millis);
    if (!isHeld() && std::exchange(_isViewChanged, false))
        checkBounds(); // Not before: a layout may set a size in several steps.
    if (_panel)        // It is skipped when the children get their ticks: getChildAt() does not give it.
        _panel->onUpdateBeforeChildren(millis);
}

void ScrollingContainer::onUpdateAfterChildren(double millis)
{
    // Buttons may keep the end of a touch to themselves, and a disabled container gets no touches.
    if (isHeld() && _dragging.touch->phase() == TouchPhase::ended)
        letGo();
    if (enabled && !isCulled() && _panel) {
        if (isHeld())
            drag(millis);
        else if (isGliding())
            glide(millis);
    }
    if (!isHeld())
        _give.pull(0);
    _give.advance(millis / 1000);
    if (_panel)
        _panel->onUpdateAfterChildren(millis);
    SpriteBase::onUpdateAfterChildren(millis);
}

void ScrollingContainer::render(Painter& painter)
{
    if (!_panel || (!isGliding() && _give.offset() == 0))
        return SpriteBase::render(painter);
    const Point place = _panel->position();
    if (isGliding())
        glideOn(GameLoop::instance()->tickProgress());
    _panel->setY(_panel->y() + _give.offset());
    SpriteBase::render(painter);
    _panel->setPosition(place);
}

/// Only for the picture: the next tick starts from where the last one ended.
void ScrollingContainer::glideOn(double partOfTick)
{
    const auto before = std::tuple(_tweeningX, _tweeningY, _distanceX, _distanceY);
    const double units = partOfTick * unitsPerTick();
    if (_tweeningX && canScrollHorizontally())
        _panel->setX(_panel->x() + orZero(_distanceX) * units);
    if (_tweeningY && canScrollVertically())
        _panel->setY(_panel->y() + orZero(_distanceY) * units);
    checkAndEnforceBounds();
    std::tie(_tweeningX, _tweeningY, _distanceX, _distanceY) = before; // The edge stops it with the next tick.
}

void ScrollingContainer::onMouseWheel(Event& event)
{
    constexpr double pointsAtOnce = 20;
    constexpr double pointsAfterwards = 10;

    event.stopPropagation();
    if (!enabled || !_scrollY || isHeld())
        return;
    const double lines = static_cast<WheelEvent&>(event).delta();
    scrollBy(unchanged, lines * pointsAtOnce, false);
    scrollBy(unchanged, lines * pointsAfterwards, true);
}

// Edges

bool ScrollingContainer::canScrollHorizontally() const
{
    return _panelBounds.width + _paddingLeft + _paddingRight > width();
}

bool ScrollingContainer::canScrollVertically() const
{
    return _panelBounds.height + _paddingTop + _paddingBottom > height();
}

bool ScrollingContainer::checkAndEnforceBounds()
{
    bool isCorrected = false;
    if (_scrollX)
        if (const auto x = correction(
                _panel->x(), _panelBounds.x, _panelBounds.right(), std::trunc(width()), _paddingLeft, _paddingRight)) {
            _panel->setX(*x);
            _tweeningX = false;
            isCorrected = true;
        }
    if (_scrollY)
        if (const auto y = correction(_panel->y(), _panelBounds.y, _panelBounds.bottom(), std::trunc(height()),
                _paddingTop, _paddingBottom)) {
            _panel->setY(*y);
            _tweeningY = false;
            isCorrected = true;
        }
    return isCorrected;
}

bool ScrollingContainer::checkBounds()
{
    const bool isCorrected = _panel && checkAndEnforceBounds();
    if (isCorrected)
        announceComplete();
    return isCorrected;
}

void ScrollingContainer::settle(bool update)
{
    checkBounds();
    if (update)
        updateScrollBars();
}

void ScrollingContainer::announceComplete()
{
    bubble(GameScrollEvent::SCROLL_COMPLETE, Ref<Object>(this));
}

// Scrolls by code

void ScrollingContainer::scrollTo(
    double toX, double toY, bool animate, bool update, double delay, Callback<> scrollToCallback)
{
    scroll(toX, toY, animate, update, delay, std::move(scrollToCallback));
}

void ScrollingContainer::scrollBy(double byX, double byY, bool animate, bool update)
{
    if (_panel)
        scroll(_panel->x() + byX, _panel->y() + byY, animate, update, 0, nullptr);
}

void ScrollingContainer::scroll(double toX, double toY, bool animate, bool update, double delay, Callback<> callback)
{
    const auto endGlide = [](double to, bool& isGliding, double& distance) {
        if (!std::isnan(to) && std::exchange(isGliding, false))
            distance = 0;
    };
    endAnimation();
    endGlide(toX, _tweeningX, _distanceX);
    endGlide(toY, _tweeningY, _distanceY);
    if (!_panel)
        return;
    if (std::isnan(toX) || !canScrollHorizontally())
        toX = _panel->x();
    if (std::isnan(toY) || !canScrollVertically())
        toY = _panel->y();
    const double distance = std::max(std::abs(toX - _panel->x()), std::abs(toY - _panel->y()));
    if (animate && _animatePixelsPerSecond != 0 && distance > 0) {
        startAnimation(toX, toY, distance / std::abs(double(_animatePixelsPerSecond)), update, delay);
        _scrollToCallback = std::move(callback);
        return;
    }
    if (distance > 0 || !animate) {
        _panel->setPosition({toX, toY});
        settle(update);
    }
    announceComplete();
    callback.callOnce();
}

void ScrollingContainer::startAnimation(double toX, double toY, double seconds, bool update, double delay)
{
    _animatedScroll = make<Tween>(_panel, seconds, "easeOut");
    _animatedScroll->setDelay(delay);
    if (toX != _panel->x()) {
        _animatedScroll->animate<&DisplayObject::x, &DisplayObject::setX>(toX);
        _tweeningX = true;
    }
    if (toY != _panel->y()) {
        _animatedScroll->animate<&DisplayObject::y, &DisplayObject::setY>(toY);
        _tweeningY = true;
    }
    _animatedScroll->setOnUpdate({this, [this, update] { settle(update); }});
    _animatedScroll->setOnComplete(method<&ScrollingContainer::onAnimationComplete>(this));
    addAnimatable(_animatedScroll);
}

void ScrollingContainer::endAnimation()
{
    if (!_animatedScroll)
        return;
    removeAnimatable(std::exchange(_animatedScroll, nullptr));
    _scrollToCallback = nullptr;
    _tweeningX = _tweeningY = false;
}

void ScrollingContainer::onAnimationComplete()
{
    _animatedScroll = nullptr;
    _tweeningX = _tweeningY = false;
    _scrollToCallback.callOnce();
    announceComplete();
}

void ScrollingContainer::centerOnPoint(
    Point point, const Space& space, bool animate, bool lockX, bool lockY, double delay, Callback<> scrollToCallback)
{
    if (!_panel)
        return;
    const Point place = space->getTransformationMatrix(this).transform(point);
    const Point target = Point{width() / 2, height() / 2} + _panel->position() - place;
    scrollTo(
        lockX ? unchanged : target.x, lockY ? unchanged : target.y, animate, true, delay, std::move(scrollToCallback));
}

void ScrollingContainer::centerOn(
    const Ref<DisplayObject>& target, bool animate, bool lockX, bool lockY, double delay, Callback<> scrollToCallback)
{
    centerOnPoint({0, 0}, target, animate, lockX, lockY, delay, std::move(scrollToCallback));
}

void ScrollingContainer::stopScrolling()
{
    _dragging = _resting = {};
    _distanceX = _distanceY = 0;
    stopTween();
}

void ScrollingContainer::stopTween()
{
    const bool wasAnimated = _animatedScroll != nullptr;
    endAnimation();
    _tweeningX = _tweeningY = false;
    if (wasAnimated)
        bubble(GameScrollEvent::SCROLL_INTERRUPTED, Ref<Object>(this));
}

// Scroll bars

void ScrollingContainer::link(Ref<ScrollBar>& place, const Ref<ScrollBar>& bar)
{
    if (place)
        place->unlisten(ScrollBar::scrolled, method<&ScrollingContainer::onScrollBar>(this));
    place = bar;
    if (bar)
        bar->listen(ScrollBar::scrolled, method<&ScrollingContainer::onScrollBar>(this));
    updateScrollBars();
    updateScrollControl();
}

void ScrollingContainer::onScrollBar(Event& event)
{
    const double position = toNumber(event.data());
    if (event.currentTarget() == _horizontalScrollBar)
        scrollTo((width() - _panelBounds.width) * position, unchanged, false, false);
    else
        scrollTo(unchanged, (height() - _panelBounds.height) * position, false, false);
}

void ScrollingContainer::updateScrollBars()
{
    const auto part = [](double position, double content, double view) {
        return content > view ? -position / (content - view) : 0;
    };
    if (_panel && _horizontalScrollBar)
        _horizontalScrollBar->scrollTo(part(_panel->x(), _panelBounds.width, width()));
    if (_panel && _verticalScrollBar)
        _verticalScrollBar->scrollTo(part(_panel->y(), _panelBounds.height, height()));
}

void ScrollingContainer::updateScrollControl()
{
    if (_scrollX && _horizontalScrollBar)
        _horizontalScrollBar->setEnabled(canScrollHorizontally());
    if (_scrollY && _verticalScrollBar)
        _verticalScrollBar->setEnabled(canScrollVertically());
}

// The content

void ScrollingContainer::invalidate()
{
    if (!_panel || !_panelArea)
        return;
    _panel->removeChild(*_panelArea);
    const Rectangle content = _panel->getBounds(_panel);
    _panelBounds = {content.x * _panel->scaleX(), content.y * _panel->scaleY(), content.width * _panel->scaleX(),
        content.height * _panel->scaleY()};
    _panelArea->setX(0);
    _panelArea->setY(0);
    _panelArea->setUnscaledSize(_panelBounds.width, _panelBounds.height);
    _panel->addChildAt(_panelArea, 0);
    checkBounds();
    updateScrollControl();
}

void ScrollingContainer::clear(Then then)
{
    if (!_panel)
        return;
    if (_panelArea)
        _panel->removeChild(*_panelArea);
    _panel->removeChildren(0, -1, then);
    _panel->setPosition({0, 0});
    if (_panelArea)
        _panel->addChildAt(_panelArea, 0);
}

bool ScrollingContainer::isEmpty() const
{
    return !_panel || _panel->numChildren() == (_panelArea ? 1 : 0);
}

// Size

double ScrollingContainer::width() const
{
    const Ref<DisplayObject> view = mask();
    return view ? view->width() : Corvex::properties().stageWidth();
}

double ScrollingContainer::height() const
{
    const Ref<DisplayObject> view = mask();
    return view ? view->height() : Corvex::properties().stageHeight();
}

void ScrollingContainer::setWidth(double width)
{
    resizeView(width, mask() ? height() : 1);
}

void ScrollingContainer::setHeight(double height)
{
    resizeView(width(), height);
}

void ScrollingContainer::resizeView(double width, double height)
{
    auto view = as<Quad>(mask());
    if (!view) {
        view = make<Quad>(width, height);
        setMask(view);
    }
    view->setX(0);
    view->setY(0);
    view->setUnscaledSize(width, height);
    onResize();
    cullDirty();
}

void ScrollingContainer::onResize()
{
    if (_scrollArea)
        _scrollArea->setUnscaledSize(width(), height());
    const bool isAtStart = !_panel || (_panel->x() >= _paddingLeft && _panel->y() >= _paddingTop);
    _isViewChanged |= _panelArea && !isAtStart; // A list at its end follows when the view grows.
}

Rectangle ScrollingContainer::getBounds(const Space& space) const
{
    return getTransformationMatrix(space).transform(Rectangle{0, 0, width(), height()});
}

// Children

Point ScrollingContainer::localToGlobal(Point local) const
{
    return _panel ? _panel->localToGlobal(local) : SpriteBase::localToGlobal(local);
}

Point ScrollingContainer::globalToLocal(Point global) const
{
    return _panel ? _panel->globalToLocal(global) : SpriteBase::globalToLocal(global);
}

Ref<DisplayObject> ScrollingContainer::addChildAt(const Ref<DisplayObject>& child, int index)
{
    return _panel ? _panel->addChildAt(child, index) : SpriteBase::addChildAt(child, index);
}

Ref<DisplayObject> ScrollingContainer::removeChild(DisplayObject& child, Then then)
{
    return _panel ? _panel->removeChild(child, then) : SpriteBase::removeChild(child, then);
}

Ref<DisplayObject> ScrollingContainer::removeChildAt(int index, Then then)
{
    return _panel ? _panel->removeChildAt(index, then) : SpriteBase::removeChildAt(index, then);
}

void ScrollingContainer::removeChildren(int begin, int end, Then then)
{
    return _panel ? _panel->removeChildren(begin, end, then) : SpriteBase::removeChildren(begin, end, then);
}

int ScrollingContainer::numChildren() const
{
    return _panel ? _panel->numChildren() : SpriteBase::numChildren();
}

Ref<DisplayObject> ScrollingContainer::getChildAt(int index) const
{
    return _panel ? _panel->getChildAt(index) : SpriteBase::getChildAt(index);
}

Ref<DisplayObject> ScrollingContainer::getChildByName(std::string_view name) const
{
    return _panel ? _panel->getChildByName(name) : SpriteBase::getChildByName(name);
}

int ScrollingContainer::getChildIndex(const DisplayObject& child) const
{
    const int index = _panel ? _panel->getChildIndex(child) : -1;
    return index < 0 ? SpriteBase::getChildIndex(child) : index;
}

} // namespace corvex
