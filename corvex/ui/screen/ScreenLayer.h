#pragma once

#include "base/Callback.h"
#include "stage/Container.h"

#include <vector>

namespace stage {
class Tween;
}

namespace corvex {

using namespace base;
using namespace stage;

class ScreenBase;
class TransitionHandler;

/// A stack of screens on one level of the stage. The topmost one is the current screen; the others wait off the stage
/// and come back when it is gone.
///
/// The stack changes at once, the picture follows by transitions. If a screen of the new change is still entering or
/// leaving, that transition is finished first, so each screen gets its hooks in order. If one of its hooks is running,
/// the new change waits until the hook has returned. Transitions of different screens run side by side.
///
/// A full screen stays, without taking touches, until the layout of the one that covers it has loaded. A dialog leaves
/// meanwhile: behind it nothing is missing.
class ScreenLayer final : public Container {
public:
    using ScreenNotice = WeakCallback<void(ScreenLayer&, const Ref<ScreenBase>&)>;

    /// `onScreenOn` is called for each screen that begins to enter, `onScreenOff` for each that has left.
    ScreenLayer(ScreenNotice onScreenOn, ScreenNotice onScreenOff);

    /// From the bottom to the current screen.
    const std::vector<Ref<ScreenBase>>& screens() const { return _screens; }
    Ref<ScreenBase> currentScreen() const;
    /// Also while its last screen is still leaving.
    bool isActive() const { return !_activeScreens.empty() || !_screens.empty(); }

    void pushScreen(const Ref<ScreenBase>& screen);
    /// To the bottom of the stack.
    void queueScreen(const Ref<ScreenBase>& screen);
    /// The current screen, or the given one if it is on this layer.
    void popScreen(Ref<ScreenBase> screen, Then then);
    void popAllScreens(Then then);
    /// In place of the current screen, which is disposed.
    void swapScreen(const Ref<ScreenBase>& screen);
    /// The same for any screen of the stack. False when `fromScreen` is none of ours.
    bool swapScreenWith(const Ref<ScreenBase>& fromScreen, const Ref<ScreenBase>& toScreen);

    /// The backdrop under the screens, which takes the touches meant for the layers below.
    bool shouldHaveModal() const;
    void showModal(bool isVisible);
    void removeModal();
    bool forceModal() const { return _forceModal; }
    void setForceModal(bool forceModal) { _forceModal = forceModal; }
    /// Fades all of it out, or in again.
    void show(bool isShown);
    /// The screen that stays in sight until the current one has loaded. Mostly null.
    const Ref<ScreenBase>& stayingScreen() const { return _stayingScreen; }
    /// Fits the backdrop to the new size of the stage.
    void resize();

protected:
    void onDispose() override;

private:
    friend class TransitionHandler;

    /// The screen belongs to the stack. If it was just leaving to be disposed, it stays.
    void join(const Ref<ScreenBase>& screen);
    void change(const Ref<ScreenBase>& outScreen, const Ref<ScreenBase>& inScreen, Then then);
    /// The staying screen makes way for the current one, loaded or not.
    void coverStayingScreen();
    /// Removes a screen that is not the current one. If its exit still runs, only sets what happens afterwards.
    void drop(const Ref<ScreenBase>& screen, Then then);
    /// The latest unfinished change in which this screen enters or leaves. May be null.
    Ref<TransitionHandler> lastChangeOf(const ScreenBase& screen) const;
    void startWaitingChanges();
    bool mayStart(std::size_t place) const;
    void forgetChange(const Ref<TransitionHandler>& change);
    void screenOn(const Ref<ScreenBase>& screen);
    void screenOff(const Ref<ScreenBase>& screen);

    std::vector<Ref<ScreenBase>> _screens;
    Ref<ScreenBase> _stayingScreen; // Only while a ProxyScreen is the current one.
    std::vector<Ref<ScreenBase>>
        _activeScreens; // On the stage: from the beginning of the entry to the end of the exit.
    std::vector<Ref<TransitionHandler>> _runningChanges;
    std::vector<Ref<TransitionHandler>> _waitingChanges; // In the order in which they were asked for.
    Ref<DisplayObject> _modal;                           // The lowest child.
    WeakRef<DisplayObject> _fadingModal;                 // The one before, which takes no touches any more.
    bool _isModalVisible = true;
    bool _isShown = true;
    Ref<Tween> _fade; // To what _isShown says.
    bool _forceModal = false;
    bool _isStartingChanges = false;
    ScreenNotice _onScreenOn;
    ScreenNotice _onScreenOff;
};

} // namespace corvex
