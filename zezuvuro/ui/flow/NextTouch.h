#pragma once

#include "base/Events.h"

namespace zezuvuro {

using namespace base;

/// Waits for the next touch anywhere on the stage, as a bubble does that closes by itself:
///
///     _bubble->show();
///     _nextTouch.wait(method<&LevelBadge::hideBubble>(this));
///
/// The touch during which wait() is called does not count. The wait ends with this object.
class NextTouch {
public:
    struct Options {
        enum Moment { began, ended };

        Moment moment = began; ///< A cancelled touch has no end.
        /// Later listeners of the stage do not get the touch: of two open bubbles, one touch closes only the first.
        bool isExclusive = false;
    };

    NextTouch() = default;
    NextTouch(const NextTouch&) = delete;
    ~NextTouch() { cancel(); }

    /// Calls `onTouch` once. Replaces an earlier wait.
    void wait(WeakCallback<> onTouch, Options options);
    void wait(WeakCallback<> onTouch) { wait(std::move(onTouch), {}); }
    void cancel();
    bool isWaiting() const { return _listener && !_listener->isDisposed(); }

private:
    Ref<Object> _listener;
};

} // namespace zezuvuro
