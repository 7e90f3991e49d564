#include "corvex/core/action/ActionQueue.h"

#include "base/Error.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/core/ObjectConstructor.h"
#include "stage/DisplayObject.h"

namespace corvex {

namespace {

Value save(const Ref<Action>& action)
{
    return Value::record({{"cls", ObjectConstructor::instance()->savedName(*action)}, {"data", action->serialize()}});
}

Ref<Action> load(const Value& saved)
{
    auto action = ObjectConstructor::instance()->createFromName<Action>(textOrThrow(saved, "cls"));
    action->deserialize(saved["data"]);
    return action;
}

} // namespace

bool ActionQueue::yielding() const
{
    return _currentAction ? _currentAction->yielding() : _actions.empty();
}

void ActionQueue::start()
{
    Action::start();
    if (_currentAction) {
        if (!_currentAction->running())
            startCurrentAction();
    } else if (!_actions.empty()) {
        runNextAction();
    } else {
        finish();
    }
}

void ActionQueue::pause()
{
    Action::pause();
    if (_currentAction)
        _currentAction->pause();
    holdWhileItRuns();
}

bool ActionQueue::canPause() const
{
    return !_currentAction || _currentAction->canPause();
}

void ActionQueue::complete()
{
    Action::complete();
    dispatch("ACTION_QUEUE_COMPLETE", this);
}

void ActionQueue::holdWhileItRuns()
{
    Ref<ActionQueue> before = _self; // Goes at the end: it may be the last.
    _self = _running && _currentAction ? this : nullptr;
}

void ActionQueue::finish()
{
    holdWhileItRuns();
    if (_autoPauseWhenEmpty)
        pause();
    complete();
}

void ActionQueue::enqueueAction(const Ref<Action>& action)
{
    addAction(action, false);
}

void ActionQueue::unshiftAction(const Ref<Action>& action)
{
    addAction(action, true);
}

void ActionQueue::addAction(const Ref<Action>& action, bool atFront)
{
    _actions.insert(atFront ? _actions.begin() : _actions.end(), action);
    action->setActionQueue(this);
    dispatch("ACTION_QUEUE_ENQUEUED_ACTION");
    if (_running && !_currentAction && _actions.size() == 1)
        runNextAction();
}

void ActionQueue::clear()
{
    for (const Ref<Action>& action : std::exchange(_actions, {})) {
        action->dispose();
        action->setActionQueue(nullptr);
    }
}

void ActionQueue::runNextAction()
{
    if (!_running)
        return;
    // We go on listening to the skipped step, see the header.
    if (Ref<Action> skipped = std::exchange(_currentAction, nullptr))
        skipped->dispose();
    if (_currentAction || !_running) // A listener to its end has already started the next one.
        return;
    if (_actions.empty())
        return finish();
    Ref<Action> next = _actions.front();
    _actions.pop_front();
    setCurrentAction(next);
    startCurrentAction();
}

void ActionQueue::setCurrentAction(const Ref<Action>& action)
{
    _currentAction = action;
    action->listen("ACTION_COMPLETE", method<&ActionQueue::onActionComplete>(this));
}

void ActionQueue::startCurrentAction()
{
    Ref<Action> action = _currentAction;
    holdWhileItRuns();
    if (guard([&] { action->start(); }) || _currentAction != action)
        return;
    guard([&] { action->dispose(); });
    if (_currentAction == action)
        onActionComplete();
}

void ActionQueue::onActionComplete()
{
    Ref<Action> completed = std::exchange(_currentAction, nullptr);
    if (!completed)
        return; // A skipped step ends, and nothing is left to move on from.
    completed->setActionQueue(nullptr);
    completed->unlisten("ACTION_COMPLETE", method<&ActionQueue::onActionComplete>(this));
    if (yielding())
        dispatch("ACTION_QUEUE_YIELDED", this);
    runNextAction();
}

void ActionQueue::completeCurrentAction()
{
    if (_running && _currentAction)
        onActionComplete();
}

int ActionQueue::numActions() const
{
    return static_cast<int>(_actions.size()) + (_currentAction ? 1 : 0);
}

void ActionQueue::setObjectInScope(Name key, const Value& object, bool isOwned, Disposer disposer)
{
    if (Ref<ActionQueue> other = overrideScopeActionQueue())
        return other->setObjectInScope(key, object, isOwned, disposer);
    _scopeObjects.set(key, {object, isOwned, std::move(disposer)});
}

Value ActionQueue::getObjectInScope(std::string_view key) const
{
    if (Ref<ActionQueue> other = overrideScopeActionQueue())
        return other->getObjectInScope(key);
    std::size_t dot = key.find('.');
    const ScopeEntry* entry = _scopeObjects.find(key.substr(0, dot));
    Value object = entry ? entry->object : nullptr;
    if (dot == key.npos)
        return object;
    try {
        return ObjectConstructor::instance()->getPath(object, key.substr(dot + 1));
    } catch (const Error& error) {
        AnalyticsManager::instance()->sendAnalytic(make<QuentaErrorEvent>(
            concat({"encountered NULL object while attempting to retrieve object in scope: ", key}), error.trace(),
            "ActionQueue", "", error.kind(), "", "getObjectInScope"));
        return nullptr;
    }
}

void ActionQueue::removeObjectInScope(std::string_view key)
{
    if (Ref<ActionQueue> other = overrideScopeActionQueue())
        return other->removeObjectInScope(key);
    cleanUp(_scopeObjects.remove(key));
}

bool ActionQueue::isObjectInScopeOwned(std::string_view key) const
{
    if (Ref<ActionQueue> other = overrideScopeActionQueue())
        return other->isObjectInScopeOwned(key);
    const ScopeEntry* entry = _scopeObjects.find(key);
    return entry && entry->isOwned;
}

void ActionQueue::clearObjectsInScope()
{
    if (Ref<ActionQueue> other = overrideScopeActionQueue())
        return other->clearObjectsInScope();
    OrderedMap<ScopeEntry> left = std::exchange(_scopeObjects, {});
    for (const auto& [key, entry] : left.entries())
        cleanUp(entry);
}

void ActionQueue::cleanUp(const ScopeEntry& entry)
{
    if (!entry.isOwned || entry.object.isNothing())
        return;
    if (entry.disposer)
        return entry.disposer(entry.object);
    if (const auto shown = entry.object.as<stage::DisplayObject>())
        shown->removeFromParent();
    if (const Ref<Object> object = entry.object.as<Object>())
        object->dispose();
}

Value ActionQueue::serialize() const
{
    Value actions = Value::list();
    for (const Ref<Action>& action : _actions)
        actions.push(save(action));
    return Value::record({{"currentAction", _currentAction ? save(_currentAction) : nullptr}, {"actions", actions}});
}

void ActionQueue::deserialize(const Value& saved)
{
    if (Value current = saved["currentAction"]; !current.isNothing()) {
        setCurrentAction(load(current));
        _currentAction->setActionQueue(this);
    }
    for (const Value& item : saved["actions"].items()) {
        Ref<Action> action = load(item);
        action->setActionQueue(this);
        _actions.push_back(action);
    }
}

void ActionQueue::onDispose()
{
    clear();
    if (Ref<Action> current = _currentAction) {
        current->dispose(); // A step may complete through this.
        if (_currentAction == current) {
            current->unlisten("ACTION_COMPLETE", method<&ActionQueue::onActionComplete>(this));
            _currentAction = nullptr;
        }
    }
    _overrideScopeActionQueue = nullptr;
    clearObjectsInScope();
    _actions.clear();
    _self = nullptr;
    Action::onDispose();
}

} // namespace corvex
