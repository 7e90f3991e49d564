#include "corvex/core/action/TweenAction.h"

#include "corvex/core/GameLoop.h"
#include "corvex/ui/SpriteBase.h"
#include "stage/Tween.h"

namespace corvex {

TweenAction::TweenAction(std::vector<Ref<Tween>> tweens, Ref<SpriteBase> animatableParent)
    : _tweens(std::move(tweens)), _animatableParent(std::move(animatableParent))
{
}

TweenAction::TweenAction(Ref<Tween> tween, Ref<SpriteBase> animatableParent)
    : TweenAction(std::vector{std::move(tween)}, std::move(animatableParent))
{
}

void TweenAction::start()
{
    Action::start();
    if (_tweens.empty())
        return complete();
    for (const Ref<Tween>& tween : std::vector(_tweens)) {
        tween->setOnComplete({this, [this, tween = tween.get()] { onTweenComplete(tween); }});
        if (_animatableParent)
            _animatableParent->addAnimatable(tween);
        else
            GameLoop::instance()->addAnimatable(tween);
    }
}

void TweenAction::onTweenComplete(const Ref<Tween>& tween)
{
    if (std::erase(_tweens, tween) && _tweens.empty())
        complete();
}

} // namespace corvex
