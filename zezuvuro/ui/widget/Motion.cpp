#include "zezuvuro/ui/widget/Motion.h"

#include "corvex/ui/FrameTween.h"

namespace zezuvuro {

double Motion::maxTickSeconds()
{
    return 2.0 / Corvex::properties().frameRate;
}

void Motion::play(const Ref<SpriteBase>& sprite, const std::vector<Step>& steps, WeakCallback<> onEnd)
{
    stop();
    _sprite = sprite;
    double delay = 0;
    for (const auto& [seconds, easing, goal] : steps) {
        const Ref<Tween> tween = make<FrameTween>(sprite, seconds, easing, maxTickSeconds());
        tween->setDelay(std::exchange(delay, delay + seconds));
        if (goal.scale)
            tween->scaleTo(*goal.scale);
        if (goal.stretch) {
            tween->animate<&DisplayObject::scaleX, &DisplayObject::setScaleX>(goal.stretch->x);
            tween->animate<&DisplayObject::scaleY, &DisplayObject::setScaleY>(goal.stretch->y);
        }
        if (goal.alpha)
            tween->fadeTo(*goal.alpha);
        if (goal.position)
            tween->moveTo(goal.position->x, goal.position->y);
        if (goal.height)
            tween->animate<&DisplayObject::height, &DisplayObject::setHeight>(*goal.height);
        sprite->addAnimatable(tween);
        _tweens.emplace_back(tween);
    }
    _tweens.back()->setOnComplete(unowned(std::move(onEnd)));
}

void Motion::stop()
{
    for (const WeakRef<Tween>& tween : std::exchange(_tweens, {}))
        if (_sprite && tween)
            _sprite->removeAnimatable(tween.lock());
}

bool Motion::isPlaying() const
{
    return !_tweens.empty() && _tweens.back() && !_tweens.back()->isComplete();
}

} // namespace zezuvuro
