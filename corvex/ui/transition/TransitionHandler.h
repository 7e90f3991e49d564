#pragma once

#include "base/Callback.h"
#include "stage/DisplayObject.h"

namespace corvex {

using namespace base;
using namespace stage;

class ScreenBase;
class ScreenLayer;
class TransitionBase;

/// One change of screens on a layer: one screen leaves, another one comes; either may be missing.
///
/// The leaving screen goes first, and the coming one waits for it unless its exit does not block others. The hooks of
/// both run once each and in this order. A hook that fails is reported, and the change goes on.
class TransitionHandler final : public Object {
public:
    /// Whether the leaving screen is on the stage. If not, it has no exit, and is disposed at once if `then` says so.
    enum class Visibility { onStage, offStage };

    TransitionHandler(
        ScreenLayer& layer, Ref<ScreenBase> outScreen, Ref<ScreenBase> inScreen, Visibility outVisibility, Then then);

    void start();
    /// Brings the change to its end at once.
    void hurry();
    /// The game ends: the screen that enters does nothing more on its arrival.
    void onLayerEnds() { _isLayerEnding = true; }
    /// Changes what happens to the leaving screen after its exit.
    void setThen(Then then) { _then = then; }
    /// Exchanges the screen that is to enter. Returns false if `replaced` has already begun to enter.
    bool replaceInScreen(const Ref<ScreenBase>& replaced, const Ref<ScreenBase>& inScreen);

    /// True until the screen's exit is over, also before it has begun.
    bool hasLeaving(const ScreenBase& screen) const;
    bool involves(const ScreenBase& screen) const;
    bool sharesScreenWith(const TransitionHandler& other) const;
    /// Whether one of its hooks may be running right now.
    bool isBusy() const { return _depth > 0; }

private:
    template <class Call> void step(Call call);
    void startOut();
    void onOutComplete();
    void startIn();
    void onInComplete();
    void run(const Ref<TransitionBase>& transition, Callback<> onComplete);
    void finish();
    static std::string describe(const Ref<ScreenBase>& screen);

    WeakRef<ScreenLayer> _layer;
    Ref<ScreenBase> _outScreen;
    Ref<ScreenBase> _inScreen;
    Visibility _outVisibility;
    Then _then;
    int _depth = 0;
    bool _isHurried = false;
    bool _isLayerEnding = false;
    bool _inStarted = false;
    bool _inComplete = false;
    bool _outComplete = false;
    bool _isOutScreenGone = false; // After its last hook.
    bool _isFinished = false;
};

} // namespace corvex
