#include "corvex/ui/transition/Transitions.h"

#include "corvex/core/GameLoop.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Tween.h"

namespace corvex {

namespace {

void moveTo(DisplayObject& object, Point place)
{
    if (!std::isnan(place.x))
        object.setX(place.x);
    if (!std::isnan(place.y))
        object.setY(place.y);
}

void slide(Tween& tween, DisplayObject& object, Point from, Point to)
{
    if (!std::isnan(to.x))
        tween.animate<&DisplayObject::x, &DisplayObject::setX>(to.x);
    if (!std::isnan(to.y))
        tween.animate<&DisplayObject::y, &DisplayObject::setY>(to.y);
    moveTo(object, from);
}

/// One end of a way is the object's own place. Without any, the object does not move along this axis at all: a new size
/// of the window may give it another place there, at any time.
void completeWay(double& from, double& to, double own)
{
    if (std::isnan(from) && !std::isnan(to))
        from = own;
    else if (std::isnan(to) && !std::isnan(from))
        to = own;
}

} // namespace

void TransitionFade::init()
{
    _target->setAlpha(_fadeIn ? 0 : 1);
    _tween->animate<&DisplayObject::alpha, &DisplayObject::setAlpha>(_fadeIn ? 1 : 0);
}

void TransitionScale::init()
{
    _tween->animate<&DisplayObject::scaleX, &DisplayObject::setScaleX>(_toScale);
    _tween->animate<&DisplayObject::scaleY, &DisplayObject::setScaleY>(_toScale);
    _target->setScale(_fromScale);
}

TransitionSlide::TransitionSlide(
    Ref<DisplayObject> target, double seconds, std::string easing, double xFrom, double xTo, double yFrom, double yTo)
    : TransitionBase(std::move(target), seconds, std::move(easing)), _from(xFrom, yFrom), _to(xTo, yTo)
{
}

void TransitionSlide::init()
{
    completeWay(_from.x, _to.x, _target->x());
    completeWay(_from.y, _to.y, _target->y());
    slide(*_tween, *_target, _from, _to);
}

void TransitionSlide::cleanUp()
{
    if (_tween)
        moveTo(*_target, _to);
    TransitionBase::cleanUp();
}

TransitionSplitSlide::TransitionSplitSlide(Ref<DisplayObject> left, Ref<DisplayObject> right, double seconds,
    std::string easing, const Value& leftFrom, const Value& leftTo, const Value& rightFrom, const Value& rightTo)
    : TransitionSlide(std::move(left), seconds, std::move(easing), numberOrThrow(leftFrom, "x"),
          numberOrThrow(leftTo, "x"), numberOrThrow(leftFrom, "y"), numberOrThrow(leftTo, "y"))
    , _targetRight(std::move(right))
{
    Point present{_targetRight->x(), _targetRight->y()};
    _rightFrom = rightFrom.isNothing() ? present : LayoutUtil::readPoint(rightFrom);
    _rightTo = rightTo.isNothing() ? present : LayoutUtil::readPoint(rightTo);
}

void TransitionSplitSlide::start(Callback<> onComplete)
{
    TransitionSlide::start(std::move(onComplete));
    _tweenRight = makeTween(_targetRight);
    slide(*_tweenRight, *_targetRight, _rightFrom, _rightTo);
    GameLoop::instance()->addAnimatable(_tweenRight);
}

void TransitionSplitSlide::cleanUp()
{
    if (Ref<Tween> tween = std::exchange(_tweenRight, nullptr)) {
        moveTo(*_targetRight, _rightTo);
        GameLoop::instance()->removeAnimatable(tween);
    }
    TransitionSlide::cleanUp();
}

void TransitionSplitSlide::onDispose()
{
    TransitionSlide::onDispose();
    _targetRight = nullptr;
}

} // namespace corvex
