#include "zezuvuro/ui/hud/ScreenTransitionEffect.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/core/GameLoop.h"
#include "corvex/ui/puppeteer/components/SpriteComponent.h"
#include "corvex/ui/widget/TiledSprite.h"
#include "stage/DelayedCall.h"
#include "stage/Quad.h"
#include "stage/Tween.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/widget/PuppetView.h"

#include <cmath>

namespace zezuvuro {

namespace {

constexpr Color coverColor = 0x55A743; // That of the ground between the leaves.
/// Runs ahead of the cover. The two are almost equally bright: people can get seizures when a whole screen flashes.
constexpr Color waveColor = 0x6CBB33;
constexpr double secondsOfHold = 0.05; // The new screen is drawn for the first time.
constexpr double secondsOfFade = 0.3;
constexpr double secondsOfPatience = 0.3; // Mostly the new screen comes before there is anything to wait for.
constexpr int maxSecondsOfLoad = 15;
constexpr Point sizeOfAnimations{800, 1280};

} // namespace

void ScreenTransitionEffect::onConstruct()
{
    SpriteBase::onConstruct();
    _blocker = make<Quad>(1, 1, 0x000000);
    _blocker->setAlpha(0.01);
    _loopBackground = make<Quad>(1, 1, coverColor);
    _waitingSign = buildLayout<SpriteBase>("screenCover");
    _puppet = make<PuppetView>("sharedEffects");
    addChild(_blocker);
    addChild(_loopBackground);
    addChild(_waitingSign);
    addChild(_puppet);
    showWaiting(false);
    fitToStage();
    globalEvents()->listen("resize", method<&ScreenTransitionEffect::fitToStage>(this));
    _puppet->whenReady(method<&ScreenTransitionEffect::onScreenEffectReady>(this));
    watchLoad();
}

void ScreenTransitionEffect::onDispose()
{
    _readyCallback = {};
    _introCompleteCallback = {};
    _hold = nullptr;
    SpriteBase::onDispose();
}

/// Looks once a second whether the animation is still worth waiting for.
void ScreenTransitionEffect::watchLoad()
{
    if (_isReady)
        return;
    if (!_puppet->hasFailed() && _secondsOfLoad++ < maxSecondsOfLoad) {
        GameLoop::instance()->addAnimatable(
            own(make<DelayedCall>(method<&ScreenTransitionEffect::watchLoad>(this), 1)));
        return;
    }
    sendAnalytic(make<QuentaErrorEvent>(Error("The effects puppet did not load."), "ScreenTransitionEffect", "load"));
    std::exchange(_puppet, nullptr)->removeFromParent(Then::dispose);
    onScreenEffectReady();
}

void ScreenTransitionEffect::onScreenEffectReady()
{
    _isReady = true;
    for (const auto& [name, color] : {std::pair("wave", waveColor), std::pair("cover", coverColor)})
        if (const auto part = _puppet ? _puppet->part<SpriteComponent>(name) : nullptr)
            part->setColor(color);
    _readyCallback.callOnce();
}

void ScreenTransitionEffect::fitToStage()
{
    const Rectangle stage = ScreenManager::instance()->bounds();
    _blocker->setUnscaledSize(stage.width, stage.height);
    _loopBackground->setUnscaledSize(stage.width, stage.height);
    const auto leaves = _waitingSign->requireLayoutItem<TiledSprite>("leaves");
    leaves->setFillWidth(toInt32(std::ceil(stage.width)));
    leaves->setFillHeight(toInt32(std::ceil(stage.height)));
    _waitingSign->requireLayoutItem<SpriteBase>("spinner")->setPosition({stage.width / 2, stage.height / 2});
    if (_puppet) {
        _puppet->setScaleX(stage.width / sizeOfAnimations.x);
        _puppet->setScaleY(stage.height / sizeOfAnimations.y);
    }
}

/// Without the puppet, the plain cover fades to `endAlpha` instead.
void ScreenTransitionEffect::play(std::string_view animation, double endAlpha, WeakCallback<> onComplete)
{
    showWaiting(false);
    if (_puppet)
        return _puppet->playOnce(animation, std::move(onComplete));
    _loopBackground->setVisible(true);
    setAlpha(1 - endAlpha);
    _fade.play(this, {{secondsOfFade, "linear", {.alpha = endAlpha}}}, std::move(onComplete));
}

/// The plain cover in place of the puppet, and a sign of waiting if it takes long.
void ScreenTransitionEffect::showWaiting(bool isShown)
{
    _loopBackground->setVisible(isShown);
    _waitingSign->setVisible(isShown);
    _waitingSign->setAlpha(0);
    if (_puppet)
        _puppet->setVisible(!isShown);
    if (!isShown)
        return;
    const auto comeIn = make<Tween>(_waitingSign, secondsOfFade);
    comeIn->setDelay(secondsOfPatience);
    comeIn->fadeTo(1);
    addAnimatable(comeIn);
}

void ScreenTransitionEffect::start(Callback<> introCompleteCallback)
{
    if (!_isReady)
        throw Error("Attempting to start screen effect transition before effects puppet is ready!");
    if (inProgress())
        return;
    ScreenManager::instance()->getCurrentScreen(SCREEN_LAYER_EFFECTS)->addChild(this);
    _progressState = State::intro;
    _introCompleteCallback = std::move(introCompleteCallback);
    playEffect(ZeZuvuroSounds::transition);
    play("ScreenOut", 1, method<&ScreenTransitionEffect::introComplete>(this));
}

void ScreenTransitionEffect::introComplete()
{
    showWaiting(true);
    const bool hasFailed = !guard([&] { _introCompleteCallback.callOnce(); });
    _progressState = State::loop;
    if (std::exchange(_finishOnIntroComplete, false) || hasFailed)
        finish();
}

void ScreenTransitionEffect::finish()
{
    if (!_isReady)
        throw Error("Attempting to finish screen effect transition before effects puppet is ready!");
    if (_progressState == State::ready || _progressState == State::intro)
        _finishOnIntroComplete = true;
    else if (!_hold) // A second one would outlast this transition, and open the cover of the next.
        _hold = delayCall(secondsOfHold, method<&ScreenTransitionEffect::outroStart>(this));
}

void ScreenTransitionEffect::outroStart()
{
    _progressState = State::outro;
    play("ScreenIn", 0, method<&ScreenTransitionEffect::outroComplete>(this));
}

void ScreenTransitionEffect::outroComplete()
{
    _progressState = State::ready;
    _hold = nullptr;
    removeFromParent();
    globalEvents()->dispatch(Events::STE_OUT_COMPLETE);
}

} // namespace zezuvuro
