/*
 * Turns a series of textures with a common name prefix into a looping clip and puts it at the
 * bottom of the sprite. setImage() finds the textures and holds references to them, then
 * setImages() builds the clip, which replaces the old one and is driven by the display's frame
 * clock. The playing functions hand their work to that clip, so they depend on it being there.
 */
#include "corvex/ui/widget/AnimatedSprite.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/Corvex.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "stage/Display.h"
#include "stage/FrameClip.h"
#include "stage/FrameClock.h"

namespace corvex {

void AnimatedSprite::setupFromLayout(const Value& itemDescriptor)
{
    constexpr int usualFps = 12;
    SpriteBase::setupFromLayout(itemDescriptor);
    const Value frames = LayoutUtil::getArrayValue(itemDescriptor, "assetArray");
    const double fps = LayoutUtil::getNumberValue(itemDescriptor, "fps", usualFps);
    const int digits = LayoutUtil::getIntValue(itemDescriptor, "numDigitsInFrameIndex", 4);
    // An image that the base class has already set up wins over the array, and the layout's rate
    // and digits are then not taken over.
    if (_image || frames.size() == 0)
        return;
    // Rate and digits must be stored before setImage(), which cuts the name by the one and builds
    // the clip with the other.
    _fps = std::isnan(fps) ? usualFps : toInt32(fps);
    _numDigitsInFrameIndex = digits;
    setImage(toText(frames[0]));
}

void AnimatedSprite::setImage(const std::string& imageName)
{
    // With 4 digits "Smoke0001" leaves "Smoke". A name of 4 characters or fewer would leave no
    // prefix and is ignored.
    if (static_cast<int>(imageName.size()) <= _numDigitsInFrameIndex)
        return;
    const std::string prefix = imageName.substr(0, imageName.size() - static_cast<std::size_t>(_numDigitsInFrameIndex));

    // The old frames are given back last: some may be in both animations.
    const Ref<AssetManager> assets = AssetManager::instance();
    std::vector<Ref<AssetReference>> taken = assets->getAssetReferences(prefix);
    const std::vector<Ref<Texture>> textures = assets->getTextures(prefix);
    taken.swap(_assetReferences);
    for (const Ref<AssetReference>& old : taken)
        old->decrementReference(AssetReference::Unused::keep);
    if (textures.empty())
        throw Error("No texture is loaded whose name begins with \"", prefix, "\".");
    setImages(textures);
}

void AnimatedSprite::setImages(const std::vector<Ref<Texture>>& textures)
{
    auto clip = make<FrameClip>(textures, _fps);
    if (const Ref<Image> old = std::exchange(_image, nullptr))
        old->removeFromParent(Then::dispose);
    clip->listen(FrameClip::completed, method<&AnimatedSprite::onClipComplete>(this));
    _image = clip;
    addChildAt(clip, 0);
    Corvex::current()->display()->frameClock()->add(clip->animation());
}

void AnimatedSprite::onDispose()
{
    // The list is emptied as it is read, so each reference is given back only once.
    for (const Ref<AssetReference>& reference : std::exchange(_assetReferences, {}))
        reference->decrementReference();
    SpriteBase::onDispose();
}

Ref<FrameClip> AnimatedSprite::movieClip() const
{
    return as<FrameClip>(_image);
}

int AnimatedSprite::totalFrames() const
{
    return movieClip()->numFrames();
}

void AnimatedSprite::setFps(double fps)
{
    // Kept as a whole number, also for clips that setImages() builds later. A fraction is lost.
    _fps = toInt32(fps);
    if (const Ref<FrameClip> clip = movieClip())
        clip->setFramesPerSecond(_fps);
}

void AnimatedSprite::setPaused(bool isPaused)
{
    SpriteBase::setPaused(isPaused);
    if (const Ref<FrameClip> clip = movieClip())
        isPaused ? clip->pause() : clip->play();
}

void AnimatedSprite::play()
{
    movieClip()->play();
}

void AnimatedSprite::pause()
{
    movieClip()->pause();
}

void AnimatedSprite::stop()
{
    movieClip()->stop();
}

void AnimatedSprite::gotoAndPlay(int frame)
{
    movieClip()->setCurrentFrame(frame);
    play();
}

void AnimatedSprite::gotoAndStop(int frame)
{
    movieClip()->setCurrentFrame(frame);
    pause();
}

} // namespace corvex
