/*
 * Takes a screen from its layout values through entry, exit and disposal. setupFromLayout() reads
 * the flags, sounds and transitions, and the hooks do the rest as the layer and its transitions
 * call them: onStartIn() adds the screen to its parent, onInComplete() hides the occluded layers,
 * onStartOut() shows them again and onOutComplete() removes the screen. Disposal can cut in before
 * that is done, so onDispose() also shows the layers, disposes the transitions and pops the screen
 * from its layer.
 */
#include "corvex/ui/screen/ScreenBase.h"

#include "corvex/core/AudioManager.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/Corvex.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/screen/ScreenLayer.h"
#include "corvex/ui/transition/TransitionBase.h"
#include "stage/Quad.h"

#include <algorithm>

namespace corvex {

void ScreenBase::setupFromLayout(const Value& itemDescriptor)
{
    // The value so far is the default, so what a subclass sets in its constructor holds when the
    // layout is silent. The other two flags fall back to fixed defaults.
    _isModal = LayoutUtil::getBooleanValue(itemDescriptor, "isModal", _isModal);
    _isDialog = LayoutUtil::getBooleanValue(itemDescriptor, "isDialog", false);
    _playTransitionSoundOnce = LayoutUtil::getBooleanValue(itemDescriptor, "playTransitionSoundOnce", true);
    _inSoundFile = LayoutUtil::getStringValue(itemDescriptor, "transitionInSoundFile");
    _outSoundFile = LayoutUtil::getStringValue(itemDescriptor, "transitionOutSoundFile");
    readValue(LayoutUtil::getArrayValue(itemDescriptor, "occludedLayers"), _occludedLayers);
    if (Ref<TransitionBase> transition = readTransition(itemDescriptor, "transitionIn"))
        _inTransition = transition;
    if (Ref<TransitionBase> transition = readTransition(itemDescriptor, "transitionOut"))
        _outTransition = transition;
    SpriteBase::setupFromLayout(itemDescriptor);
}

// Returns null when the layout has no such key, and the caller then keeps the transition it
// already has. Otherwise the first argument, a path, is replaced by the object it leads to before
// the transition is built.
Ref<TransitionBase> ScreenBase::readTransition(const Value& itemDescriptor, std::string_view key)
{
    Value descriptor = LayoutUtil::getValue(itemDescriptor, key);
    if (descriptor.isAbsent())
        return nullptr;
    Value transition = descriptor.copy(); // The layout itself keeps the path.
    Value arguments = transition["args"];
    if (!arguments.isList() || arguments.size() == 0)
        throw Error("\"", key, "\" has no \"args\" that begin with the path of its target.");
    std::string path = toText(arguments[0]);
    Ref<DisplayObject> target = LayoutUtil::parseTargetString(path, this);
    if (!target)
        throw Error("\"", key, "\" has the target \"", path, "\", which is not there.");
    arguments.replace(0, target);
    return ObjectConstructor::instance()->create<TransitionBase>(transition);
}

void ScreenBase::init()
{
    globalEvents()->listen("resize", method<&ScreenBase::onResize>(this));
    SpriteBase::init();
}

void ScreenBase::onDispose()
{
    _isEnding = true;
    showOccludedLayers();
    for (const Ref<TransitionBase>& transition :
        {std::exchange(_inTransition, nullptr), std::exchange(_outTransition, nullptr)})
        if (transition)
            transition->dispose();
    leaveLayer();
    SpriteBase::onDispose();
}

/// A disposed screen that stayed on its layer would keep the modal backdrop up and block all input.
void ScreenBase::leaveLayer()
{
    // serviceIfMade() keeps the end of a screen from making a ScreenManager just to learn that the
    // screen is on no layer.
    const Ref<ScreenManager> screens =
        Runtime::isRunning() ? Runtime::current().serviceIfMade<ScreenManager>() : nullptr;
    const Ref<ScreenLayer> layer = screens ? screens->getLayer(_layerName) : nullptr;
    if (layer && std::ranges::count(layer->screens(), Ref<ScreenBase>(this)))
        screens->popScreen(_layerName, this);
}

void ScreenBase::onStartIn(const Ref<Container>& newParent)
{
    newParent->addChild(this);
    playSound(_inSoundFile, _inSoundPlayed);
}

void ScreenBase::onStartOut()
{
    playSound(_outSoundFile, _outSoundPlayed);
    showOccludedLayers();
}

void ScreenBase::onInComplete()
{
    _hidesLayers = true;
    setOccludedLayersVisible(false);
}

void ScreenBase::onOutComplete(Then then)
{
    removeFromParent();
    if (then == Then::dispose)
        dispose();
}

void ScreenBase::playSound(const std::string& sound, bool& wasPlayed)
{
    if (sound.empty() || (_playTransitionSoundOnce && wasPlayed))
        return;
    AudioManager::instance()->playSound(AudioManager::GROUP_SFX, sound);
    wasPlayed = true;
}

void ScreenBase::showOccludedLayers()
{
    // Only onInComplete() sets the flag, and clearing it makes a second call do nothing. A screen
    // disposed while still entering therefore does not show layers that another screen has hidden.
    if (std::exchange(_hidesLayers, false))
        setOccludedLayersVisible(true);
}

void ScreenBase::setOccludedLayersVisible(bool areVisible)
{
    for (const std::string& name : _occludedLayers)
        if (Ref<ScreenLayer> layer = ScreenManager::instance()->getLayer(name))
            layer->setVisible(areVisible);
}

Ref<DisplayObject> ScreenBase::generateModal()
{
    const CorvexProperties& properties = Corvex::properties();
    auto backdrop = make<Quad>(properties.stageWidth(), properties.stageHeight(), properties.modalDefaultColor);
    backdrop->setAlpha(properties.modalDefaultAlpha);
    return backdrop;
}

void ScreenBase::onRevealed()
{
    _revealed = true;
    dispatch(EVENT_REVEALED);
}

void ScreenBase::onObscured()
{
    _revealed = false;
    dispatch(EVENT_OBSCURED);
}

void ScreenBase::onResize()
{
    refreshLayout();
}

Ref<DisplayObject> ScreenBase::hitTest(Point local)
{
    // A hit on a child of a leaving screen is reported as a hit on the screen itself, so its
    // buttons cannot be tapped, yet the touch does not fall through to what lies below. A miss
    // stays a miss.
    Ref<DisplayObject> hit = SpriteBase::hitTest(local);
    return hit && _isLeaving ? this : hit;
}

} // namespace corvex
