#include "zezuvuro/ui/screen/homeScreen/HomeScreenScrollingContainer.h"

#include "base/Convert.h"
#include "corvex/Corvex.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ButtonGroup.h"
#include "stage/Stage.h"
#include "stage/Touch.h"
#include "stage/Tween.h"
#include "stage/WheelEvent.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr std::size_t cornerCount = 4;
constexpr int maxCorrections = 8 * cornerCount; // A view that does not fit is sent from edge to edge.
constexpr double zoomSeconds = 0.3;
constexpr double maxTapDistance = 25;
constexpr double pinchStep = 0.07;
constexpr double zoomPerWheelLine = 0.025;

} // namespace

void HomeScreenScrollingContainer::setupFromLayout(const Value& itemDescriptor)
{
    for (const Value& corner : LayoutUtil::getArrayValue(itemDescriptor, "customBounds").items())
        _customBounds.push_back(LayoutUtil::readPoint(corner));
    ScrollingContainer::setupFromLayout(itemDescriptor);
}

void HomeScreenScrollingContainer::init()
{
    ScrollingContainer::init();
    _effectLayer = requireLayoutItem<SpriteBase>("effectLayer");
    _ground = requireLayoutItem<SpriteBase>("bg")->getBounds(_panel);
    scaleMap(1);
    globalEvents()->listen("resize", method<&HomeScreenScrollingContainer::fillStage>(this));
    fillStage();
}

void HomeScreenScrollingContainer::fillStage()
{
    const Point middle = view().center();
    setWidth(Corvex::properties().stageWidth());
    setHeight(Corvex::properties().stageHeight());
    centerOnPoint(middle, _panel, false);
}

Rectangle HomeScreenScrollingContainer::view() const
{
    return getBounds(_panel);
}

// Who may scroll

Ref<Hold> HomeScreenScrollingContainer::holdScrolling()
{
    Ref<Hold> hold = _scrollHolds.take(method<&HomeScreenScrollingContainer::updateEnabled>(this));
    stopScrolling();
    updateEnabled();
    return hold;
}

void HomeScreenScrollingContainer::setScrollingEnabled(bool isEnabled)
{
    _scrollSwitch = isEnabled;
    updateEnabled();
}

void HomeScreenScrollingContainer::updateEnabled()
{
    enabled = _scrollSwitch && !_scrollHolds.isHeld();
}

// Gestures

void HomeScreenScrollingContainer::onTouch(Event& event)
{
    std::vector<Ref<Touch>> fingers = static_cast<TouchEvent&>(event).touches(*this);
    std::erase_if(fingers, [](const Ref<Touch>& touch) { return touch->phase() == TouchPhase::hover; });
    if (fingers.size() > 1 && static_cast<TouchEvent&>(event).touch(*this, TouchPhase::began))
        cancelButtonPresses(*stage()); // Two fingers on the map tap nothing.
    if (fingers.size() == 2 && zoomEnabled())
        return pinch(fingers[0], fingers[1]);
    _pinch.reset();
    ScrollingContainer::onTouch(event);

    if (fingers.size() == 1)
        watchForDoubleTap(*fingers[0]);
}

void HomeScreenScrollingContainer::watchForDoubleTap(const Touch& touch)
{
    if (touch.phase() == TouchPhase::began && touch.tapCount() == 2)
        _secondTap = touch.stagePosition();
    else if (_secondTap && (touch.isCancelled() || _secondTap->distanceTo(touch.stagePosition()) > maxTapDistance))
        _secondTap.reset();
    if (touch.phase() == TouchPhase::ended && std::exchange(_secondTap, std::nullopt) && zoomEnabled())
        zoomToScale(ZOOM_SCALES[(zoomLevel() + 1) % ZOOM_SCALES.size()], touch.stagePosition());
}

/// Each move of the fingers zooms by one step, however far they go.
void HomeScreenScrollingContainer::pinch(const Ref<Touch>& first, const Ref<Touch>& second)
{
    stopScrolling();
    _secondTap.reset();
    if (first->phase() == TouchPhase::ended || second->phase() == TouchPhase::ended) {
        _pinch.reset();
        const Ref<Touch> remaining = first->phase() == TouchPhase::ended ? second : first;
        if (remaining->phase() != TouchPhase::ended)
            holdWith(remaining);
        return;
    }
    const double distance = first->stagePosition().distanceTo(second->stagePosition());
    if (!_pinch)
        _pinch = {(first->stagePosition() + second->stagePosition()) * 0.5, distance};
    if (const double before = std::exchange(_pinch->distance, distance); distance != before)
        zoomAtOnce(zoom() + (distance > before ? pinchStep : -pinchStep), _pinch->center);
}

void HomeScreenScrollingContainer::onMouseWheel(Event& event)
{
    event.stopPropagation();
    const auto& wheel = static_cast<WheelEvent&>(event);
    if (!zoomEnabled() || isHeld())
        return;
    stopScrolling();
    zoomAtOnce(std::clamp(zoom() + wheel.delta() * zoomPerWheelLine, ZOOM_SCALES.front(), ZOOM_SCALES.back()),
        wheel.stagePosition());
}

// Zooming

std::size_t HomeScreenScrollingContainer::zoomLevel() const
{
    const auto nearest =
        std::ranges::min_element(ZOOM_SCALES, {}, [&](double scale) { return std::abs(scale - zoom()); });
    return static_cast<std::size_t>(nearest - ZOOM_SCALES.begin());
}

void HomeScreenScrollingContainer::zoomToScale(double scale, Point stagePoint, Callback<> onComplete)
{
    stopZoom();
    anchorAt(stagePoint);
    _stillWhileZooming = holdScrolling();
    _zoomTween = own(make<Tween>(Ref<DisplayObject>(this), zoomSeconds));
    _zoomTween->animate<&HomeScreenScrollingContainer::zoom, &HomeScreenScrollingContainer::setZoomAboutAnchor>(scale);
    _zoomTween->setOnComplete({this, [this, onComplete]() mutable {
                                   stopZoom();
                                   onComplete.callOnce();
                               }});
    addAnimatable(_zoomTween);
}

void HomeScreenScrollingContainer::zoomAtOnce(double scale, Point stagePoint)
{
    constexpr double rounding = 1e-9; // Steps up and down again must find their way back to 1.
    stopZoom();
    if (scale < ZOOM_SCALES.front() - rounding || scale > ZOOM_SCALES.back() + rounding)
        return;
    anchorAt(stagePoint);
    setZoomAboutAnchor(std::clamp(scale, ZOOM_SCALES.front(), ZOOM_SCALES.back()));
}

void HomeScreenScrollingContainer::resetZoom()
{
    zoomAtOnce(1, localToGlobal(view().center()));
}

void HomeScreenScrollingContainer::zoomToFit(
    std::span<const Point> points, const Space& space, std::optional<Rectangle> box)
{
    if (points.empty())
        return;
    stopZoom();
    stopScrolling();
    const Matrix toMap = space->getTransformationMatrix(_panel);
    Point low = toMap.transform(points.front()), high = low;
    for (const Point point : points) {
        const Point onMap = toMap.transform(point);
        low = {std::min(low.x, onMap.x), std::min(low.y, onMap.y)};
        high = {std::max(high.x, onMap.x), std::max(high.y, onMap.y)};
    }
    const Rectangle target = box.value_or(Rectangle{0, 0, width(), height()});
    if (high != low)
        scaleMap(std::min(target.width / (high.x - low.x), target.height / (high.y - low.y)));
    _panel->setPosition(target.center() - (low + high) * (zoom() / 2));
}

void HomeScreenScrollingContainer::anchorAt(Point stagePoint)
{
    _anchor = {.onMap = globalToLocal(stagePoint), .inView = SpriteBase::globalToLocal(stagePoint)};
}

void HomeScreenScrollingContainer::setZoomAboutAnchor(double scale)
{
    scaleMap(scale);
    _panel->setPosition(_anchor.inView - _anchor.onMap * scale);
    checkBounds();
}

void HomeScreenScrollingContainer::scaleMap(double scale)
{
    _panel->setScale(scale);
    _panelBounds = {_ground.x * scale, _ground.y * scale, _ground.width * scale, _ground.height * scale};
}

void HomeScreenScrollingContainer::stopZoom()
{
    _stillWhileZooming = nullptr;
    if (const Ref<Tween> tween = std::exchange(_zoomTween, nullptr)) {
        removeAnimatable(tween);
        tween->dispose();
    }
}

// Bounds

bool HomeScreenScrollingContainer::checkAndEnforceBounds()
{
    bool isCorrected = ScrollingContainer::checkAndEnforceBounds();
    int corrections = 0;
    for (std::optional<Point> way; corrections < maxCorrections && (way = wayBack()); ++corrections) {
        _panel->setPosition(_panel->position() - *way * zoom());
        ScrollingContainer::checkAndEnforceBounds();
        isCorrected = true;
    }
    // Along one edge the map glides on; in a corner it rests.
    if (corrections > 1)
        _distanceX = _distanceY = 0;
    return isCorrected;
}

std::optional<Point> HomeScreenScrollingContainer::wayBack() const
{
    if (_customBounds.size() != cornerCount)
        return {};
    const Rectangle seen = view();
    const Point corners[cornerCount] = {
        {seen.x, seen.y}, {seen.right(), seen.y}, {seen.right(), seen.bottom()}, {seen.x, seen.bottom()}};
    for (std::size_t i = 0; i < cornerCount; ++i) {
        const Point along = (_customBounds[(i + 1) % cornerCount] - _customBounds[i]).normalized();
        const Point outward{along.y, -along.x};
        const Point corner = corners[i] - _customBounds[i];
        // The panel is placed on whole points: one more leaves no gap.
        if (const double beyond = corner.x * outward.x + corner.y * outward.y; beyond > 0)
            return outward * -(beyond + 1);
    }
    return {};
}

// The effect layer

void HomeScreenScrollingContainer::addEffect(const Ref<DisplayObject>& child)
{
    const Ref<Container> from = child->parent();
    if (from == _effectLayer || (from && !child->stage()))
        return;
    const Point own{child->x(), child->y()};
    const Point place = _effectLayer->globalToLocal(from ? from->localToGlobal(own) : own);
    _effectLayer->addChild(child);
    child->setX(place.x);
    child->setY(place.y);
}

void HomeScreenScrollingContainer::removeEffect(const Ref<DisplayObject>& child)
{
    _effectLayer->removeChild(*child);
}

Ref<Hold> HomeScreenScrollingContainer::hideEffects()
{
    _effectLayer->setVisible(false);
    return _effectHolds.take(method<&HomeScreenScrollingContainer::showEffects>(this));
}

} // namespace zezuvuro
