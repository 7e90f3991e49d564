#include "corvex/ui/transition/TransitionBase.h"

#include "corvex/core/GameLoop.h"
#include "corvex/core/ScreenManager.h"
#include "stage/Container.h"
#include "stage/Easing.h"
#include "stage/Quad.h"
#include "stage/Tween.h"

namespace corvex {

TransitionBase::TransitionBase(Ref<DisplayObject> target, double seconds, std::string easing)
    : _target(std::move(target)), _time(seconds), _transition(std::move(easing))
{
    easingNamed(_transition); // Throws at once for an unknown name, not when the transition starts.
}

void TransitionBase::start(Callback<> onComplete)
{
    cleanUp();
    _onComplete = std::move(onComplete);
    _tween = makeTween(_target);
    init();
    _tween->setOnComplete(method<&TransitionBase::onTweenComplete>(this));
    GameLoop::instance()->addAnimatable(_tween);
    if (blocksInput || blocksScreenInput)
        addInputBlocker();
}

Ref<Tween> TransitionBase::makeTween(const Ref<DisplayObject>& target) const
{
    return make<Tween>(target, _time, _transition);
}

void TransitionBase::addInputBlocker()
{
    Ref<Container> container = as<Container>(_target);
    if (!container)
        return;
    const Rectangle area = blocksScreenInput ? ScreenManager::instance()->bounds() : _target->bounds();
    _inputBlocker = make<Quad>(area.width == 0 ? 1 : area.width, area.height == 0 ? 1 : area.height);
    // A target that begins its way off the stage takes the blocker along.
    const Rectangle place = blocksScreenInput ? area : _target->getBounds(_target);
    _inputBlocker->setX(place.x);
    _inputBlocker->setY(place.y);
    _inputBlocker->setAlpha(0);
    _inputBlocker->setCountsForBounds(false); // Else a window that changes its size would move what is in the target.
    container->addChild(_inputBlocker);
}

void TransitionBase::onTweenComplete()
{
    _onComplete.callOnce();
}

void TransitionBase::skipToEnd()
{
    if (Ref<Tween> tween = _tween)
        tween->advanceTime(_time + 1);
}

void TransitionBase::cleanUp()
{
    if (Ref<Tween> tween = std::exchange(_tween, nullptr))
        GameLoop::instance()->removeAnimatable(tween);
    if (Ref<Quad> blocker = std::exchange(_inputBlocker, nullptr))
        blocker->removeFromParent(Then::dispose);
    _onComplete.callOnce(); // Otherwise the screen would wait for its end for ever.
}

void TransitionBase::onDispose()
{
    cleanUp();
    _target = nullptr;
    Object::onDispose();
}

} // namespace corvex
