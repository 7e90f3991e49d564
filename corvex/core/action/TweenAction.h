#pragma once

#include "corvex/core/action/Action.h"

#include <vector>

namespace stage {
class Tween;
}

namespace corvex {

class SpriteBase;

/// Runs tweens together, in the ticks of a sprite or of the game loop, and waits for the last one. Neither a pause nor
/// its disposal stops them. For sequences made in code: it cannot be restored.
class TweenAction : public Action {
public:
    explicit TweenAction(std::vector<Ref<stage::Tween>> tweens, Ref<SpriteBase> animatableParent = nullptr);
    explicit TweenAction(Ref<stage::Tween> tween, Ref<SpriteBase> animatableParent = nullptr);

    /// The tweens' own completion functions are replaced.
    void start() override;

private:
    void onTweenComplete(const Ref<stage::Tween>& tween);

    std::vector<Ref<stage::Tween>> _tweens;
    Ref<SpriteBase> _animatableParent;
};

} // namespace corvex
