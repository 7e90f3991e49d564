/*
 * Shows a character as a puppet or as a still image. The puppet view exists from construction, so
 * a puppet can be set before the layout is read; init() then moves the view into the "sprite"
 * child if there is one. Both kinds of art may load late and are finished in a callback.
 */
#include "zezuvuro/ui/widget/figures/CharacterSprite.h"

#include "corvex/core/assets/AssetLoader.h"

namespace zezuvuro {

void CharacterSprite::onConstruct()
{
    SpriteBase::onConstruct();
    _view = make<PuppetView>();
    addChild(_view);
}

void CharacterSprite::init()
{
    SpriteBase::init();
    _sprite = findLayoutItem<SpriteBase>("sprite");
    if (_sprite)
        _sprite->addChild(_view);
}

void CharacterSprite::setSpriteWithPuppet(std::string_view puppetFile, const Pose& pose)
{
    _view->whenReady({});
    _view->restart(pose.animation);
    _view->load(puppetFile);
    // Mirroring flips the picture about its origin, so it is moved back by twice its scaled
    // centre: a centre at 30 with scale 2 gives 60, flips to -60, and an x of 120 returns it to
    // 60.
    _view->whenReady({this, [this, pose] {
                          const double middle = _view->getBounds(_view).center().x * pose.scale;
                          _view->setScaleX(pose.isMirrored ? -pose.scale : pose.scale);
                          _view->setScaleY(pose.scale);
                          _view->setX(pose.isMirrored ? 2 * middle : 0);
                      }});
}

void CharacterSprite::setTextureName(const std::string& name)
{
    _spriteTextureName = name;
    const Ref<AssetManager> assets = AssetManager::instance();
    // Withdraws the request for an earlier name before the new one is shown or loaded.
    assets->unRegisterLoad(this);
    if (assets->hasTexture(name))
        showTexture();
    else
        own(assets->load(this, {name}, {.onLoaded = method<&CharacterSprite::showTexture>(this)}));
}

void CharacterSprite::showTexture()
{
    const Ref<SpriteBase> holder = _sprite ? _sprite : Ref<SpriteBase>(this);
    holder->setImage(_spriteTextureName);
    holder->setPivotYPercent(1);
}

} // namespace zezuvuro
