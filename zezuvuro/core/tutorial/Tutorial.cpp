#include "zezuvuro/core/tutorial/Tutorial.h"

#include "corvex/core/ObjectConstructor.h"
#include "zezuvuro/data/static/SequenceData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr std::string_view queueComplete = "ACTION_QUEUE_COMPLETE";

} // namespace

Tutorial::Tutorial(Ref<Condition> condition, const Ref<SequenceData>& sequence) : _condition(std::move(condition))
{
    if (!sequence)
        return;
    _sequenceDataKey = sequence->key();
    sequence->enqueueToActionQueue(_sequenceQueue);
}

void Tutorial::onDispose()
{
    tutorialCompleteCallback = {};
    moveToState(STATE_NONE);
    _sequenceQueue->dispose();
    Object::onDispose();
}

void Tutorial::moveToState(State state)
{
    const State previous = std::exchange(_state, state);
    if (previous == STATE_LISTENING && _condition) {
        _condition->deactivate();
        _condition->setOnChangeHandler({});
    } else if (previous == STATE_RUNNING) {
        _sequenceQueue->unlisten(queueComplete, method<&Tutorial::onSequenceComplete>(this));
        _sequenceQueue->dispose();
    }

    if (state == STATE_RUNNING) {
        _sequenceQueue->listen(queueComplete, method<&Tutorial::onSequenceComplete>(this));
        _sequenceQueue->start();
    } else if (state == STATE_LISTENING && (!_condition || _condition->isSatisfied())) {
        moveToState(STATE_RUNNING);
    } else if (state == STATE_LISTENING) {
        _condition->setOnChangeHandler(method<&Tutorial::onConditionChanged>(this));
        _condition->activate();
    }
}

void Tutorial::onConditionChanged()
{
    if (_condition->isSatisfied())
        moveToState(STATE_RUNNING);
}

void Tutorial::onSequenceComplete()
{
    tutorialCompleteCallback();
    moveToState(STATE_NONE);
}

void Tutorial::resume()
{
    if (_state == STATE_RUNNING)
        _sequenceQueue->start();
}

void Tutorial::setObjectInScope(std::string_view name, const Ref<Object>& object)
{
    _sequenceQueue->setObjectInScope(name, object);
}

void Tutorial::removeObjectInScope(std::string_view name)
{
    _sequenceQueue->removeObjectInScope(name);
}

Value Tutorial::serialize() const
{
    Value record = Value::record({{"state", toValue(_state)}, {"sequenceDataKey", _sequenceDataKey},
        {"sequenceQueue", _state == STATE_RUNNING ? _sequenceQueue->serialize() : nullptr}});
    if (_condition) {
        const Ref<ConditionInfo> progress = _condition->conditionInfo();
        record.set("conditionType", ObjectConstructor::instance()->savedName(*_condition));
        record.set("conditionArgs", Value::list({_condition->params()}));
        record.set("condition", progress ? progress->serialize() : nullptr);
    }
    return record;
}

void Tutorial::deserialize(const Value& saved)
{
    moveToState(STATE_NONE);
    _condition = nullptr;
    if (const std::string type = toText(saved["conditionType"]); !type.empty()) {
        _condition = ObjectConstructor::instance()->createFromName<Condition>(type, saved["conditionArgs"]);
        if (const Ref<ConditionInfo> progress = _condition->conditionInfo())
            progress->deserialize(saved["condition"]);
    }
    _sequenceDataKey = toText(saved["sequenceDataKey"]);
    _sequenceQueue = make<ActionQueue>();
    if (const Value queue = saved["sequenceQueue"]; !queue.isNothing())
        _sequenceQueue->deserialize(queue);
    else if (!_sequenceDataKey.empty())
        StaticDataManager::instance()
            ->getStaticData<SequenceData>(_sequenceDataKey)
            ->enqueueToActionQueue(_sequenceQueue);
    moveToState(static_cast<State>(std::clamp<int>(toInt(saved["state"]), STATE_NONE, STATE_RUNNING)));
}

} // namespace zezuvuro
