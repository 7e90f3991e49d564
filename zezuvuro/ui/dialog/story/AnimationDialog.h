#pragma once

#include "zezuvuro/ui/flow/KitScreen.h"

namespace zezuvuro {

/// Plays a series of pictures in a tutorial until the player taps "continueButton". The back key does nothing.
/// Layout "animationDialog", whose AnimatedSprite "animatedSprite" is centred on its place.
class AnimationDialog : public KitScreen<ScreenBase> {
public:
    /// `animationTexturePrefix` names one frame, such as "Smoke0001". It is loaded first if need be.
    static ScreenHandle open(const std::string& animationTexturePrefix, Callback<> onContinue);

    void init() override;

private:
    void onDispose() override;
    void setAnimationTexturePrefix(const std::string& frameName);
    void onContinueClicked() { answer(_continueCallback); }

    Ref<SpriteBase> _animatedSprite;
    Callback<> _continueCallback;
};

} // namespace zezuvuro
