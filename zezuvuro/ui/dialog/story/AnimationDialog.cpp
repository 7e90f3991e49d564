#include "zezuvuro/ui/dialog/story/AnimationDialog.h"

#include "corvex/core/assets/AssetLoader.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/widget/AnimatedSprite.h"

namespace zezuvuro {

ScreenHandle AnimationDialog::open(const std::string& animationTexturePrefix, Callback<> onContinue)
{
    return openScreen<AnimationDialog>(
        "animationDialog", ScreenManager::SCREEN_LAYER_DIALOG, [=](AnimationDialog& dialog) {
            dialog.setAnimationTexturePrefix(animationTexturePrefix);
            dialog._continueCallback = onContinue;
        });
}

void AnimationDialog::init()
{
    KitScreen::init();
    _animatedSprite = requireLayoutItem<AnimatedSprite>("animatedSprite");
    onTap("continueButton", method<&AnimationDialog::onContinueClicked>(this));
}

void AnimationDialog::onDispose()
{
    _continueCallback = {};
    KitScreen::onDispose();
}

void AnimationDialog::setAnimationTexturePrefix(const std::string& frameName)
{
    const auto play = [this, frameName] {
        _animatedSprite->setImage(frameName);
        _animatedSprite->alignPivot();
    };
    if (AssetManager::instance()->hasTexture(frameName))
        play();
    else
        own(AssetManager::instance()->load(this, {frameName}, {.onLoaded = {this, play}}));
}

} // namespace zezuvuro
