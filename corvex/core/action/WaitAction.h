#pragma once

#include "corvex/core/action/Action.h"

namespace stage {
class DelayedCall;
}

namespace corvex {

/// Waits for some seconds of the game loop, which go on while the queue pauses. A restored wait starts over.
class WaitAction : public Action {
public:
    explicit WaitAction(double seconds = 0) : _waitTime(seconds) {}

    void start() override;
    Value serialize() const override;
    void deserialize(const Value& saved) override;

protected:
    void onDispose() override;

private:
    void onTimeIsOver();

    double _waitTime;
    Ref<stage::DelayedCall> _call; // Set while it waits.
};

} // namespace corvex
