/*
 * Waits for a tap on one display object: start() finds it and listens for touches, and onTouch()
 * completes the action once a touch there ends without being cancelled. The listener comes off on
 * pause() and before completion, and start() attaches it again. The object is held weakly, so a
 * restart looks the name up again only if the object is gone.
 */
#include "zezuvuro/ui/action/WaitForTapAction.h"

#include "base/Error.h"
#include "corvex/core/action/ActionQueue.h"
#include "stage/DisplayObject.h"
#include "stage/Touch.h"

namespace zezuvuro {

using namespace stage;

void WaitForTapAction::start()
{
    Action::start();
    Ref<DisplayObject> target = _target.lock();
    if (!target)
        target = actionQueue()->getObjectInScope(_name).as<DisplayObject>();
    if (!target)
        throw Error("There is no \"", _name, "\" that could be tapped.");
    _target = target;
    target->listen(TouchEvent::touched, method<&WaitForTapAction::onTouch>(this));
}

void WaitForTapAction::pause()
{
    Action::pause();
    stopListening();
}

void WaitForTapAction::onTouch(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*_target.lock(), TouchPhase::ended);
    if (!touch || touch->isCancelled())
        return;
    stopListening();
    complete();
}

void WaitForTapAction::stopListening()
{
    if (const Ref<DisplayObject> target = _target.lock())
        target->unlisten(TouchEvent::touched, method<&WaitForTapAction::onTouch>(this));
}

} // namespace zezuvuro
