#include "zezuvuro/ui/action/TutorialHint.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace zezuvuro {

namespace {

constexpr double FADE_SECONDS = 0.25;
constexpr double BOB_SECONDS = 0.7, BOB_POINTS = 24;
constexpr double RING_SECONDS = 1.4;
constexpr double DRAG_SECONDS = 2, SWEEP_SECONDS = 3.2;
/// The arrow's tip stays this near to the middle of its target, and needs this much room behind it.
constexpr double MAX_TIP_DISTANCE = 70, ARROW_ROOM = 190;

/// From 0 to 1 while `time` goes from `from` to `to`, gently at both ends.
double ease(double time, double from, double to)
{
    return (1 - std::cos(std::numbers::pi * std::clamp((time - from) / (to - from), 0.0, 1.0))) / 2;
}

Point between(Point from, Point to, double share)
{
    return {std::lerp(from.x, to.x, share), std::lerp(from.y, to.y, share)};
}

void place(DisplayObject& object, Point point)
{
    object.setX(point.x);
    object.setY(point.y);
}

} // namespace

void TutorialHint::setupFromLayout(const Value& itemDescriptor)
{
    _bubbleTop = LayoutUtil::getNumberValue(itemDescriptor, "bubbleTop");
    _bubbleBottom = LayoutUtil::getNumberValue(itemDescriptor, "bubbleBottom");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void TutorialHint::init()
{
    SpriteBase::init();
    _shade = requireLayoutItem<SpriteBase>("shade");
    _ring = requireLayoutItem<SpriteBase>("ring");
    _arrow = requireLayoutItem<SpriteBase>("arrow");
    _hand = requireLayoutItem<SpriteBase>("hand");
    _bubble = requireLayoutItem<SpriteBase>("bubble");
}

void TutorialHint::hide()
{
    setVisible(false);
    _seconds = 0;
}

void TutorialHint::show(const Picture& picture, double seconds)
{
    if (picture.text != _picture.text) {
        _bubble->requireLayoutItem<TextField>("dialogLabel")->setTextString(picture.text);
        _seconds = 0;
    }
    _picture = picture;
    _seconds += seconds;
    const bool isTap = picture.gesture == Gesture::tap, isDrag = !isTap && picture.gesture != Gesture::none;
    setVisible(true);
    setAlpha(ease(_seconds, 0, FADE_SECONDS));
    _bubble->setVisible(!picture.text.empty());
    _shade->setVisible(isTap && picture.isShaded);
    _ring->setVisible(isTap || isDrag);
    _arrow->setVisible(isTap);
    _hand->setVisible(isDrag);

    const double ripple = std::fmod(_seconds / RING_SECONDS, 1);
    place(*_ring, picture.area.center());
    _ring->setScale(std::lerp(0.45, 0.9, ripple));
    _ring->setAlpha(1 - ripple * ripple);
    if (isTap) {
        showShade();
        showTap();
    } else if (isDrag) {
        showDrag();
    }
    if (picture.gesture != Gesture::none || _seconds == seconds) // It stays where it is while the player drags.
        placeBubble();
}

void TutorialHint::showShade()
{
    const Rectangle stage = ScreenManager::instance()->bounds();
    const Point middle = _picture.area.center();
    const double radius = std::round(std::max(_picture.area.width, _picture.area.height) * 0.6 + 90);
    const double left = std::round(middle.x) - radius, top = std::round(middle.y) - radius, size = 2 * radius;
    const auto cover = [this](std::string_view id, Rectangle area) {
        const auto piece = _shade->requireLayoutItem<SpriteBase>(id);
        const Rectangle own = piece->getBounds(piece);
        place(*piece, {area.x, area.y});
        piece->setScaleX(std::max(area.width, 0.0) / own.width);
        piece->setScaleY(std::max(area.height, 0.0) / own.height);
    };
    cover("hole", {left, top, size, size});
    cover("above", {0, 0, stage.width, top});
    cover("below", {0, top + size, stage.width, stage.height - top - size});
    cover("left", {0, top, left, size});
    cover("right", {left + size, top, stage.width - left - size, size});
}

void TutorialHint::showTap()
{
    const Point middle = _picture.area.center();
    const double bob = BOB_POINTS * (1 - std::cos(std::numbers::pi * _seconds / BOB_SECONDS)) / 2;
    const double distance = std::min(_picture.area.height * 0.35, MAX_TIP_DISTANCE);
    const bool pointsUp = middle.y - distance < ARROW_ROOM;
    _arrow->setRotation(pointsUp ? std::numbers::pi : 0);
    place(*_arrow, middle + Point{0, pointsUp ? distance + bob : -distance - bob});
}

/// The hand comes in, presses, moves, lets go and fades.
void TutorialHint::showDrag()
{
    const bool isSweep = _picture.gesture == Gesture::sweep;
    const double time = std::fmod(_seconds / (isSweep ? SWEEP_SECONDS : DRAG_SECONDS), 1);
    Point goal = _picture.goal.center();
    if (isSweep)
        goal.x += _picture.goal.width * 0.35 * std::sin(4 * std::numbers::pi * ease(time, 0.35, 0.9));
    place(*_hand, between(_picture.area.center(), goal, ease(time, 0.2, isSweep ? 0.45 : 0.75)));
    _hand->setScale(1 - 0.15 * (ease(time, 0.08, 0.2) - ease(time, 0.82, 0.92)));
    _hand->setAlpha(ease(time, 0, 0.08) - ease(time, 0.9, 1));
}

void TutorialHint::placeBubble()
{
    const Rectangle stage = ScreenManager::instance()->bounds();
    const double top =
        _picture.gesture == Gesture::tap ? _picture.area.center().y - MAX_TIP_DISTANCE - ARROW_ROOM : _picture.area.y;
    const bool isInTheWay = _picture.gesture != Gesture::none && top < _bubbleTop + _bubble->height() / 2;
    place(*_bubble, {stage.width / 2, isInTheWay ? stage.height - _bubbleBottom : _bubbleTop});
}

} // namespace zezuvuro
