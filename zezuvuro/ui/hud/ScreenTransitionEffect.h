#pragma once

#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

class PuppetView;

/// The cover under which the game's screen changes. It closes over the old screen, stays for as long as the new one
/// needs, and opens again; "STE_OUT_COMPLETE" is dispatched when it is gone. Meanwhile it takes every touch. Layout
/// "screenCover", with the items "leaves" and "spinner".
class ScreenTransitionEffect : public SpriteBase {
public:
    /// Nothing can be started before the callback has come. If the animation cannot be loaded, or takes 15 seconds,
    /// it comes all the same, and the cover is a plain fade.
    explicit ScreenTransitionEffect(Callback<> readyCallback) : _readyCallback(std::move(readyCallback)) {}

    bool inProgress() const { return _progressState != State::ready; }
    /// Calls when the stage is covered. Does nothing while a transition runs.
    void start(Callback<> introCompleteCallback);
    /// The new screen is complete. Before the stage is covered this is remembered.
    void finish();

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    enum class State { ready, intro, loop, outro };

    void watchLoad();
    void onScreenEffectReady();
    void fitToStage();
    void play(std::string_view animation, double endAlpha, WeakCallback<> onComplete);
    void showWaiting(bool isShown);
    void introComplete();
    void outroStart();
    void outroComplete();

    State _progressState = State::ready;
    bool _isReady = false;
    bool _finishOnIntroComplete = false;
    Callback<> _readyCallback;
    Callback<> _introCompleteCallback;
    Ref<Quad> _blocker;
    Ref<Quad> _loopBackground;
    Ref<SpriteBase> _waitingSign; // Leaves all over the stage, and the spinner.
    Ref<Animatable> _hold;        // Between finish() and the opening.
    Ref<PuppetView> _puppet;      // Null once it has been given up.
    int _secondsOfLoad = 0;
    Motion _fade;
};

} // namespace zezuvuro
