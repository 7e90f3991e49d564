#pragma once

#include "stage/Animatable.h"

namespace stage {

/// Calls once when it has been moved on by so many seconds. Taken off its list and put back, it goes on from there.
class DelayedCall : public Animatable {
public:
    DelayedCall(Callback<> call, double seconds) : _call(std::move(call)), _secondsLeft(seconds) {}

    void advanceTime(double seconds) override;

protected:
    void onDispose() override;

private:
    Callback<> _call; // Empty once it was called.
    double _secondsLeft;
};

} // namespace stage
