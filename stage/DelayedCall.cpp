#include "stage/DelayedCall.h"

namespace stage {

void DelayedCall::advanceTime(double seconds)
{
    _secondsLeft -= seconds;
    if (!_call || _secondsLeft > roundingSeconds)
        return;
    Callback<> call = std::move(_call);
    dispatch(removeRequest);
    call();
}

void DelayedCall::onDispose()
{
    _call = nullptr;
    dispatch(removeRequest);
    Animatable::onDispose();
}

} // namespace stage
