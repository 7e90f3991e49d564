/*
 * Keeps a stack of screens and turns what happens to it into transitions. Pushing, popping and
 * swapping edit _screens at once, then pass the leaving and the entering screen to change(), or a
 * screen that is not current to drop(). The resulting TransitionHandler waits in _waitingChanges
 * until startWaitingChanges() can move it to _runningChanges. While a ProxyScreen is current, the
 * full screen below it may remain as _stayingScreen, its exit put off. The backdrop is a child of
 * its own with separate fades.
 */
#include "corvex/ui/screen/ScreenLayer.h"

#include "corvex/core/GameLoop.h"
#include "corvex/Corvex.h"
#include "corvex/ui/screen/ProxyScreen.h"
#include "corvex/ui/transition/TransitionHandler.h"
#include "stage/Quad.h"
#include "stage/Tween.h"

#include <algorithm>

namespace corvex {

namespace {

constexpr double secondsPerFade = 0.2;

Ref<Tween> fade(const Ref<DisplayObject>& object, double alpha)
{
    const auto tween = make<Tween>(object, secondsPerFade);
    tween->fadeTo(alpha);
    GameLoop::instance()->addAnimatable(tween);
    return tween;
}

} // namespace

ScreenLayer::ScreenLayer(ScreenNotice onScreenOn, ScreenNotice onScreenOff)
    : _onScreenOn(std::move(onScreenOn)), _onScreenOff(std::move(onScreenOff))
{
}

void ScreenLayer::onDispose()
{
    _fade = nullptr;
    for (const Ref<TransitionHandler>& change : _runningChanges)
        change->onLayerEnds();
    popAllScreens(Then::dispose);
    // Finishing a change can take it off _runningChanges through forgetChange(), so the loop walks
    // a copy.
    for (const Ref<TransitionHandler>& change : std::vector(_runningChanges))
        change->hurry();
    Container::onDispose();
}

Ref<ScreenBase> ScreenLayer::currentScreen() const
{
    return _screens.empty() ? nullptr : _screens.back();
}

void ScreenLayer::pushScreen(const Ref<ScreenBase>& screen)
{
    Ref<ScreenBase> covered = currentScreen();
    if (covered == screen)
        return;
    coverStayingScreen();
    // A screen that is already deeper in the stack moves to the top instead of being listed twice.
    std::erase(_screens, screen);
    _screens.push_back(screen);
    join(screen);
    // When proxy P is pushed on [A], the stack becomes [A, P] but no change is queued: A stays in
    // sight and only stops reacting to touches. Once swapScreenWith() puts R in the place of P,
    // coverStayingScreen() queues the change from A to R.
    if (covered && !covered->isDialog() && !as<ProxyScreen>(covered) && as<ProxyScreen>(screen)) {
        _stayingScreen = covered;
        covered->setLeaving(true);
    } else {
        change(covered, screen, Then::keep);
    }
}

void ScreenLayer::queueScreen(const Ref<ScreenBase>& screen)
{
    if (std::ranges::count(_screens, screen))
        return;
    _screens.insert(_screens.begin(), screen);
    join(screen);
    if (_screens.size() == 1)
        change(nullptr, screen, Then::keep);
}

void ScreenLayer::popScreen(Ref<ScreenBase> screen, Then then)
{
    // The staying screen has no exit yet. Queuing one first lets drop() below find it and, for
    // Then::dispose, merely set what follows it.
    if (screen && screen == _stayingScreen)
        coverStayingScreen();
    Ref<ScreenBase> current = currentScreen();
    if (!screen)
        screen = current;
    if (!screen || !std::erase(_screens, screen))
        return;
    screen->onPopped();
    // The proxy came without a change, so none is needed to undo it: the screen that stayed reacts
    // to touches again and the proxy just goes.
    if (screen == current && _stayingScreen) {
        std::exchange(_stayingScreen, nullptr)->setLeaving(false);
        if (then == Then::dispose)
            screen->dispose();
    } else if (screen == current) {
        change(screen, currentScreen(), then);
    } else {
        drop(screen, then);
    }
}

void ScreenLayer::popAllScreens(Then then)
{
    coverStayingScreen();
    // The stack is emptied before any hook runs, so a screen that onPopped() pushes is not popped
    // along with the others.
    auto popped = std::exchange(_screens, {});
    for (const Ref<ScreenBase>& screen : popped)
        screen->onPopped();
    for (const Ref<ScreenBase>& screen : popped)
        if (screen != popped.back())
            drop(screen, then);
    if (!popped.empty())
        change(popped.back(), nullptr, then);
    removeModal();
}

void ScreenLayer::swapScreen(const Ref<ScreenBase>& screen)
{
    if (Ref<ScreenBase> current = currentScreen())
        swapScreenWith(current, screen);
    else
        pushScreen(screen);
}

bool ScreenLayer::swapScreenWith(const Ref<ScreenBase>& fromScreen, const Ref<ScreenBase>& toScreen)
{
    if (fromScreen && fromScreen == _stayingScreen)
        coverStayingScreen();
    auto place = std::ranges::find(_screens, fromScreen);
    if (place == _screens.end())
        return false;
    if (fromScreen == toScreen)
        return true;
    *place = toScreen;
    join(toScreen);
    fromScreen->onPopped();
    // Below the top, toScreen does not enter yet and only fromScreen has to go. At the top, a
    // staying screen gives way directly to toScreen, as the proxy had no transition. If fromScreen
    // has not been seen yet, toScreen can take its place in the change that was to bring it in.
    // Otherwise the two get a change of their own.
    if (toScreen != currentScreen()) {
        drop(fromScreen, Then::dispose);
    } else if (_stayingScreen) {
        coverStayingScreen();
        fromScreen->dispose();
    } else if (const auto entry = lastChangeOf(*fromScreen);
        entry && !lastChangeOf(*toScreen) && entry->replaceInScreen(fromScreen, toScreen)) {
        fromScreen->dispose(); // It was never seen: the screen before it is still leaving.
    } else {
        change(fromScreen, toScreen, Then::dispose);
    }
    return true;
}

void ScreenLayer::join(const Ref<ScreenBase>& screen)
{
    // A screen that returns while an earlier exit is set to dispose it has to survive that exit,
    // so each unfinished change in which it leaves is told to keep it.
    for (const auto* changes : {&_runningChanges, &_waitingChanges})
        for (const Ref<TransitionHandler>& change : *changes)
            if (change->hasLeaving(*screen))
                change->setThen(Then::keep);
    screen->onPushed();
}

void ScreenLayer::change(const Ref<ScreenBase>& outScreen, const Ref<ScreenBase>& inScreen, Then then)
{
    _waitingChanges.push_back(
        make<TransitionHandler>(*this, outScreen, inScreen, TransitionHandler::Visibility::onStage, then));
    startWaitingChanges();
}

void ScreenLayer::coverStayingScreen()
{
    if (const Ref<ScreenBase> covered = std::exchange(_stayingScreen, nullptr))
        change(covered, currentScreen(), Then::keep);
}

Ref<TransitionHandler> ScreenLayer::lastChangeOf(const ScreenBase& screen) const
{
    // For one screen, waiting changes are newer than running ones, and both lists grow at the end,
    // so the first match is the latest.
    for (const auto* changes : {&_waitingChanges, &_runningChanges})
        for (auto change = changes->rbegin(); change != changes->rend(); ++change)
            if ((*change)->involves(screen))
                return *change;
    return nullptr;
}

void ScreenLayer::drop(const Ref<ScreenBase>& screen, Then then)
{
    // A dialog that opens the next one and then closes leaves as others do, and the next one comes in after it.
    if (const auto exit = lastChangeOf(*screen); then == Then::dispose && exit && exit->hasLeaving(*screen))
        return exit->setThen(then);
    _waitingChanges.push_back(
        make<TransitionHandler>(*this, screen, nullptr, TransitionHandler::Visibility::offStage, then));
    startWaitingChanges();
}

void ScreenLayer::startWaitingChanges()
{
    // Hooks run by start() or hurry() may ask for changes and so come back here. The nested call
    // returns at once, and the outer loop finds the new entry because it begins again after each
    // start.
    if (_isStartingChanges)
        return;
    _isStartingChanges = true;
    for (std::size_t place = 0; place < _waitingChanges.size();) {
        if (!mayStart(place)) {
            ++place;
            continue;
        }
        // It stays on the list meanwhile: what the hooks of the others ask for comes after it.
        Ref<TransitionHandler> next = _waitingChanges[place];
        for (const Ref<TransitionHandler>& running : std::vector(_runningChanges))
            if (running->sharesScreenWith(*next))
                running->hurry();
        std::erase(_waitingChanges, next);
        _runningChanges.push_back(next);
        next->start();
        place = 0;
    }
    _isStartingChanges = false;
}

// Say A to B is running and busy, and B to C, C to D and X to Y wait. B to C is held up by B, C to
// D by the earlier waiting change with C, and X to Y may start. A running change that is not busy
// holds up nothing, as startWaitingChanges() hurries it first.
bool ScreenLayer::mayStart(std::size_t place) const
{
    const TransitionHandler& next = *_waitingChanges[place];
    auto sharesScreen = [&](const Ref<TransitionHandler>& other) { return other->sharesScreenWith(next); };
    return std::none_of(
               _waitingChanges.begin(), _waitingChanges.begin() + static_cast<std::ptrdiff_t>(place), sharesScreen)
        && std::ranges::none_of(
            _runningChanges, [&](const auto& running) { return running->isBusy() && sharesScreen(running); });
}

void ScreenLayer::forgetChange(const Ref<TransitionHandler>& change)
{
    std::erase(_runningChanges, change);
}

void ScreenLayer::screenOn(const Ref<ScreenBase>& screen)
{
    _activeScreens.push_back(screen);
    _onScreenOn(*this, screen);
}

void ScreenLayer::screenOff(const Ref<ScreenBase>& screen)
{
    if (auto place = std::ranges::find(_activeScreens, screen); place != _activeScreens.end())
        _activeScreens.erase(place);
    _onScreenOff(*this, screen);
}

bool ScreenLayer::shouldHaveModal() const
{
    return _forceModal || (!_screens.empty() && _screens.front()->isModal());
}

void ScreenLayer::showModal(bool isVisible)
{
    // The new backdrop takes over the alpha of the one it replaces, so nothing jumps. If the old
    // one has faded down to 0.3 and the new one wants 0.5, it starts at 0.3 and fades up. If both
    // are equal, as after a mere resize, there is no fade.
    double shownAlpha = 0;
    for (const Ref<DisplayObject>& modal : {_modal, _fadingModal.lock()})
        if (modal && !modal->isDisposed()) {
            shownAlpha = std::max(shownAlpha, modal->alpha());
            modal->removeFromParent(Then::dispose);
        }
    _isModalVisible = isVisible;
    if (!_screens.empty() && _screens.front()->isModal()) {
        _modal = _screens.front()->generateModal();
    } else {
        const CorvexProperties& properties = Corvex::properties();
        _modal = make<Quad>(properties.stageWidth(), properties.stageHeight(), properties.modalDefaultColor);
        _modal->setAlpha(isVisible ? properties.modalDefaultAlpha : 0);
    }
    addChildAt(_modal, 0);
    if (const double alpha = _modal->alpha(); shownAlpha < alpha) {
        _modal->setAlpha(shownAlpha);
        fade(_modal, alpha);
    }
}

void ScreenLayer::removeModal()
{
    if (!_modal)
        return;
    // Touches reach the layers below from now on, not only after the fade. The weak _fadingModal
    // lets showModal() still find the old backdrop and continue from its alpha.
    _modal->setTouchable(false);
    fade(_modal, 0)->setOnComplete({_modal, [modal = _modal.get()] { modal->removeFromParent(Then::dispose); }});
    _fadingModal = std::exchange(_modal, nullptr);
}

void ScreenLayer::show(bool isShown)
{
    if (std::exchange(_isShown, isShown) == isShown)
        return;
    // Two tweens on the same alpha would pull against each other.
    if (_fade)
        GameLoop::instance()->removeAnimatable(_fade);
    _fade = fade(this, isShown ? 1 : 0);
}

void ScreenLayer::resize()
{
    if (_modal)
        showModal(_isModalVisible);
}

} // namespace corvex
