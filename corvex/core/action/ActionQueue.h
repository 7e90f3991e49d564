#pragma once

#include "base/OrderedMap.h"
#include "corvex/core/action/Action.h"

#include <deque>

namespace corvex {

/// Runs steps one after the other. Being a step itself, it can be part of another queue.
///
/// A step that completes inside its own start() makes the next one start before that returns. A step that throws is
/// reported and counts as completed, so that one bad step does not end a tutorial.
///
/// A queue runs to its end without being held.
///
/// Steps find objects in the queue's scope, by dotted keys such as "homeScreen.scroller", and leave some there for
/// later steps. The saved form has the current and the pending steps, not the scope.
class ActionQueue : public Action {
public:
    /// Cleans up an object that leaves the scope.
    using Disposer = Callback<void(const Value&)>;

    /// Without a current or a pending step, or when the current one yields.
    bool yielding() const override;
    void start() override;
    void pause() override;
    bool canPause() const override;
    /// For an enclosing queue first ("ACTION_COMPLETE"), then for everybody else ("ACTION_QUEUE_COMPLETE").
    void complete() override;

    /// To the back, or to the front. An idle queue that runs starts the step at once.
    void enqueueAction(const Ref<Action>& action);
    void unshiftAction(const Ref<Action>& action);
    /// Drops the pending steps; the current one goes on.
    void clear();
    /// Moves on to the next step. A step may call this to skip itself. If it still completes later, that
    /// completes the step that is current then.
    void runNextAction();
    void completeCurrentAction();

    /// Counts the pending steps and the current one.
    int numActions() const;
    const std::deque<Ref<Action>>& remainingActions() const { return _actions; }
    const Ref<Action>& currentAction() const { return _currentAction; }
    /// Pause instead of waiting for more steps when there are none left.
    bool autoPauseWhenEmpty() const { return _autoPauseWhenEmpty; }
    void setAutoPauseWhenEmpty(bool value) { _autoPauseWhenEmpty = value; }

    /// Puts an object there in place of an earlier one, which is not cleaned up. An owned object is cleaned up when it
    /// leaves the scope: by `disposer`, else taken off the screen and disposed.
    void setObjectInScope(Name key, const Value& object, bool isOwned = false, Disposer disposer = nullptr);
    /// A dotted key reads members of the object named by its first part. Returns null if the last part is missing, and
    /// also reports it if an earlier part is.
    Value getObjectInScope(std::string_view key) const;
    void removeObjectInScope(std::string_view key);
    bool isObjectInScopeOwned(std::string_view key) const;
    void clearObjectsInScope();
    /// Another queue whose scope is used in place of this one's.
    Ref<ActionQueue> overrideScopeActionQueue() const { return _overrideScopeActionQueue.lock(); }
    void setOverrideScopeActionQueue(const Ref<ActionQueue>& queue) { _overrideScopeActionQueue = queue; }

    Value serialize() const override;
    /// Adds the saved steps; nothing runs before start().
    void deserialize(const Value& saved) override;

protected:
    void onDispose() override;

private:
    struct ScopeEntry {
        Value object;
        bool isOwned = false;
        Disposer disposer;
    };

    void addAction(const Ref<Action>& action, bool atFront);
    void setCurrentAction(const Ref<Action>& action);
    void startCurrentAction();
    void onActionComplete();
    void finish();
    void holdWhileItRuns();
    static void cleanUp(const ScopeEntry& entry);

    WeakRef<ActionQueue> _overrideScopeActionQueue;
    OrderedMap<ScopeEntry> _scopeObjects;
    std::deque<Ref<Action>> _actions;
    Ref<Action> _currentAction;
    Ref<ActionQueue> _self; // Set while a step runs.
    bool _autoPauseWhenEmpty = false;
};

} // namespace corvex
