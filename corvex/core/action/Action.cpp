#include "corvex/core/action/Action.h"

#include "corvex/core/action/ActionQueue.h"

namespace corvex {

void Action::complete()
{
    dispatch("ACTION_COMPLETE", this);
}

Ref<ActionQueue> Action::actionQueue() const
{
    return _actionQueue.lock();
}

void Action::setActionQueue(const Ref<ActionQueue>& queue)
{
    _actionQueue = queue;
}

void Action::onDispose()
{
    // The listeners on it stay: a skipped step that still completes moves its queue on.
    _running = false;
    EventDispatcher::onDispose();
}

} // namespace corvex
