#pragma once

#include "base/Events.h"

namespace corvex {

using namespace base;

class ActionQueue;

/// One step of a scripted sequence: it is started, does its work at once or waits for something, and announces its own
/// end with "ACTION_COMPLETE". A step that can be saved overrides serialize() and deserialize().
class Action : public EventDispatcher {
public:
    /// Set by start() until a pause or the disposal; a step that has completed is still marked running.
    virtual bool running() const { return _running; }
    /// Whether it waits for something outside the queue.
    virtual bool yielding() const { return _yielding; }

    /// An override calls this first, then does its work and calls complete(), at once or later.
    virtual void start() { _running = true; }
    /// Stops no work by itself. To go on, the queue calls start() again.
    virtual void pause() { _running = false; }
    /// Only advice to the caller: pause() does not check it.
    virtual bool canPause() const { return true; }
    virtual void complete();

    /// The queue that holds the step; empty once it is done with it.
    Ref<ActionQueue> actionQueue() const;
    virtual void setActionQueue(const Ref<ActionQueue>& queue);

    virtual Value serialize() const { return Value::record(); }
    virtual void deserialize(const Value&) {}

protected:
    void onDispose() override;
    virtual void yield() { _yielding = true; }
    virtual void unyield() { _yielding = false; }

    WeakRef<ActionQueue> _actionQueue;
    bool _running = false;
    bool _yielding = false;
};

} // namespace corvex
