#pragma once

#include "base/Callback.h"

namespace base {

/// Keeps something in force (a save block, a lock, a registered name) in place of a pair of calls. It ends once: when
/// it is disposed, or when the last Ref to it goes.
///
///     own(saves->blockSaving());               // until this object is disposed
///     _saveBlock = saves->blockSaving();       // until _saveBlock is cleared or replaced
class Hold final : public Object {
public:
    /// `onEnd` is not called if its receiver is gone by then. If it throws, the failure is reported.
    explicit Hold(WeakCallback<> onEnd) : _onEnd(std::move(onEnd)) {}
    ~Hold() override { end(); }

protected:
    void onDispose() override;

private:
    void end();

    WeakCallback<> _onEnd;
};

/// Counts the holds on something that stays in force while there is at least one.
class HoldCounter {
public:
    HoldCounter();
    HoldCounter(const HoldCounter&) = delete;

    /// `onLastEnded` is called if this hold is the last one to end.
    [[nodiscard]] Ref<Hold> take(WeakCallback<> onLastEnded = {});
    bool isHeld() const;
    /// Back to no holds, without a callback. Holds from before do nothing when they end.
    void reset();

private:
    struct Count;
    Ref<Count> _count;
};

} // namespace base
