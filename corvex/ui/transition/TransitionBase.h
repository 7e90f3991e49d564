#pragma once

#include "base/Callback.h"
#include "stage/DisplayObject.h"

#include <string>

namespace stage {
class Quad;
class Tween;
} // namespace stage

namespace corvex {

using namespace base;
using namespace stage;

/// Animates one object while a screen comes or goes, and shields it from touches meanwhile. Can be started any number
/// of times. Layouts describe transitions, with a path to the object as the first argument:
///
///     "transitionIn": {"classType": "…ui.transition.TransitionScale", "args": ["<this>", 0.33, 1, 0, "easeOutBack"]}
class TransitionBase : public Object {
public:
    TransitionBase(Ref<DisplayObject> target, double seconds, std::string easing = "linear");

    /// Calls back once: at the end, or when the transition is cleaned up before that.
    virtual void start(Callback<> onComplete);
    bool isRunning() const { return _tween != nullptr; }
    /// Lands at the end values now.
    void skipToEnd();
    /// Stops it and takes its shield away.
    virtual void cleanUp();

    /// The screen that comes waits until this one has left.
    bool blocksOthers = true;
    /// Shields the object's own area while it runs.
    bool blocksInput = true;
    /// Shields the whole stage instead.
    bool blocksScreenInput = false;

protected:
    void onDispose() override;
    /// Sets the start values, and gives the tween its end values.
    virtual void init() = 0;
    Ref<Tween> makeTween(const Ref<DisplayObject>& target) const;

    Ref<DisplayObject> _target;
    Ref<Tween> _tween; ///< Empty while the transition does not run.

private:
    void onTweenComplete();
    void addInputBlocker();

    double _time;
    std::string _transition;
    Callback<> _onComplete;
    Ref<Quad> _inputBlocker;
};

} // namespace corvex
