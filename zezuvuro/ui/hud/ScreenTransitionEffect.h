#pragma once

#include "corvex/ui/SpriteBase.h"

namespace corvex {
class Puppet;
}

namespace zezuvuro {

using namespace corvex;

/// The cover under which the game's screen changes. It closes over the old screen, stays for as long as the new one
/// needs, and opens again; "STE_OUT_COMPLETE" tells that it is gone. Meanwhile it takes every touch.
class ScreenTransitionEffect : public SpriteBase {
public:
    /// Nothing can be started before the callback has come. When its pictures cannot be loaded it never does: then
    /// the game shows an error.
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

    void onScreenEffectReady();
    void fitToStage();
    void play(std::string_view animation, WeakCallback<> onComplete);
    void showWaiting(bool isShown);
    void introComplete();
    void outroStart();
    void outroComplete();

    State _progressState = State::ready;
    bool _finishOnIntroComplete = false;
    Callback<> _readyCallback;
    Callback<> _introCompleteCallback;
    Ref<Quad> _blocker;
    Ref<Quad> _loopBackground;
    Ref<SpriteBase> _spinner;
    Ref<Animatable> _spinTween;
    Ref<Animatable> _hold; // Between finish() and the opening.
    Ref<Puppet> _puppet;
};

} // namespace zezuvuro
