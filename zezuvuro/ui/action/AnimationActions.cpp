/*
 * Shows an animated series of pictures, either as a sprite on a layer's screen or in a dialog. The
 * sprite's step loads a missing texture first and completes as soon as the sprite is placed, so
 * the script goes on while it plays. The dialog's step completes through the callback it hands to
 * the dialog.
 */
#include "zezuvuro/ui/action/AnimationActions.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/widget/AnimatedSprite.h"
#include "zezuvuro/ui/dialog/story/AnimationDialog.h"

namespace zezuvuro {

// Of the given position only the point is kept; without one, a default Point is used.
AnimationAction::AnimationAction(
    std::string animationTexturePrefix, ScreenPosition position, std::string layerName, std::string name)
    : _animationTexturePrefix(std::move(animationTexturePrefix))
    , _position{position.point.value_or(Point())}
    , _layerName(std::move(layerName))
    , _name(std::move(name))
{
    saves("animationTexturePrefix", _animationTexturePrefix);
    saves("position", _position);
    saves("layerName", _layerName);
    saves("name", _name);
}

void AnimationAction::begin()
{
    if (AssetManager::instance()->hasTexture(_animationTexturePrefix))
        place();
    else
        load({_animationTexturePrefix}, [this] { place(); });
}

// Reached directly or from the load callback, so the step is completed here and not in begin.
void AnimationAction::place()
{
    const auto sprite = make<AnimatedSprite>();
    sprite->setImage(_animationTexturePrefix);
    _position.moveThere(*sprite);
    requireCurrentScreen(_layerName)->addChild(sprite);
    leaveInScope(_name, sprite);
    complete();
}

AnimationDialogAction::AnimationDialogAction(std::string animationTexturePrefix)
    : _animationTexturePrefix(std::move(animationTexturePrefix))
{
    saves("animationTexturePrefix", _animationTexturePrefix);
}

void AnimationDialogAction::begin()
{
    AnimationDialog::open(_animationTexturePrefix, method<&AnimationDialogAction::complete>(this));
}

} // namespace zezuvuro
