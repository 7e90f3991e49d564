#include "corvex/core/action/WaitAction.h"

#include "base/Convert.h"
#include "corvex/core/GameLoop.h"
#include "stage/DelayedCall.h"

namespace corvex {

void WaitAction::start()
{
    Action::start();
    if (_call) // Started again after a pause.
        return;
    _call = make<stage::DelayedCall>(method<&WaitAction::onTimeIsOver>(this), _waitTime);
    GameLoop::instance()->addAnimatable(_call);
}

void WaitAction::onTimeIsOver()
{
    _call = nullptr;
    complete();
}

Value WaitAction::serialize() const
{
    return Value::record({{"waitTime", _waitTime}});
}

void WaitAction::deserialize(const Value& saved)
{
    _waitTime = numberOr(saved, "waitTime", 0);
}

void WaitAction::onDispose()
{
    if (auto call = std::exchange(_call, nullptr))
        GameLoop::instance()->removeAnimatable(call);
    Action::onDispose();
}

} // namespace corvex
