#include "zezuvuro/ui/hud/ScreenTransitionEffect.h"

#include "corvex/events/Events.h"
#include "corvex/ui/puppeteer/Puppet.h"
#include "stage/Quad.h"
#include "stage/Tween.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/event/Events.h"

#include <numbers>

namespace zezuvuro {

namespace {

constexpr double secondsOfHold = 1;
constexpr double secondsPerTurn = 1;
constexpr Point sizeOfAnimations{800, 1280};

} // namespace

void ScreenTransitionEffect::onConstruct()
{
    SpriteBase::onConstruct();
    _blocker = make<Quad>(1, 1, 0x000000);
    _blocker->setAlpha(0.01);
    _loopBackground = make<Quad>(1, 1, 0xFFFFFF);
    _spinner = make<SpriteBase>("waitingCirlce");
    _spinner->setColor(0x727272);
    _spinner->alignPivot();
    _puppet = make<Puppet>(
        PuppetData::getPuppetData("sharedEffects"), method<&ScreenTransitionEffect::onScreenEffectReady>(this));
    _puppet->listen(corvex::Events::PUPPET_LOAD_FAILED,
        {this, [] { DialogUtil::instance()->errorDialog("LAYOUT_PRELOAD_ERROR"); }});
    addChild(_blocker);
    addChild(_loopBackground);
    addChild(_spinner);
    addChild(_puppet);
    showWaiting(false);
    fitToStage();
    globalEvents()->listen("resize", method<&ScreenTransitionEffect::fitToStage>(this));
}

void ScreenTransitionEffect::onDispose()
{
    _readyCallback = {};
    _introCompleteCallback = {};
    _spinTween = _hold = nullptr;
    SpriteBase::onDispose();
}

void ScreenTransitionEffect::onScreenEffectReady()
{
    _readyCallback.callOnce();
}

void ScreenTransitionEffect::fitToStage()
{
    const Rectangle stage = ScreenManager::instance()->bounds();
    _blocker->setUnscaledSize(stage.width, stage.height);
    _loopBackground->setUnscaledSize(stage.width, stage.height);
    _spinner->setPosition({stage.width / 2, stage.height / 2});
    _puppet->setScaleX(stage.width / sizeOfAnimations.x);
    _puppet->setScaleY(stage.height / sizeOfAnimations.y);
}

void ScreenTransitionEffect::play(std::string_view animation, WeakCallback<> onComplete)
{
    showWaiting(false);
    _puppet->play(animation, {.onComplete = std::move(onComplete)}, Puppet::Play::once);
    _puppet->syncComponentsWithAnimation();
}

/// White, with the spinner, in place of the puppet.
void ScreenTransitionEffect::showWaiting(bool isShown)
{
    _loopBackground->setVisible(isShown);
    _spinner->setVisible(isShown);
    _puppet->setVisible(!isShown);
    if (_spinTween)
        removeAnimatable(std::exchange(_spinTween, nullptr));
    if (!isShown)
        return;
    _spinner->setRotation(0);
    const auto spin = make<Tween>(_spinner, secondsPerTurn);
    spin->turnTo(2 * std::numbers::pi);
    spin->setRepeat(Tween::Repeat::endless);
    addAnimatable(_spinTween = spin);
}

void ScreenTransitionEffect::start(Callback<> introCompleteCallback)
{
    if (!_puppet->puppetReady())
        throw Error("Attempting to start screen effect transition before effects puppet is ready!");
    if (inProgress())
        return;
    ScreenManager::instance()->getCurrentScreen(SCREEN_LAYER_EFFECTS)->addChild(this);
    _progressState = State::intro;
    _introCompleteCallback = std::move(introCompleteCallback);
    AudioManager::instance()->playSound(AudioManager::GROUP_SFX, ZeZuvuroSounds::transition);
    play("ScreenOut", method<&ScreenTransitionEffect::introComplete>(this));
}

void ScreenTransitionEffect::introComplete()
{
    if (_progressState != State::intro)
        return; // A puppet that rests on its last frame tells so with every tick.
    showWaiting(true);
    guard([&] { _introCompleteCallback.callOnce(); });
    _progressState = State::loop;
    if (std::exchange(_finishOnIntroComplete, false))
        finish();
}

void ScreenTransitionEffect::finish()
{
    if (!_puppet->puppetReady())
        throw Error("Attempting to finish screen effect transition before effects puppet is ready!");
    if (_progressState == State::ready || _progressState == State::intro)
        _finishOnIntroComplete = true;
    else if (!_hold) // A second one would outlast this transition, and open the cover of the next.
        _hold = delayCall(secondsOfHold, method<&ScreenTransitionEffect::outroStart>(this));
}

void ScreenTransitionEffect::outroStart()
{
    _progressState = State::outro;
    play("ScreenIn", method<&ScreenTransitionEffect::outroComplete>(this));
}

void ScreenTransitionEffect::outroComplete()
{
    _progressState = State::ready;
    _hold = nullptr;
    removeFromParent();
    globalEvents()->dispatch(Events::STE_OUT_COMPLETE);
}

} // namespace zezuvuro
