#include "corvex/core/action/WaitForConditionAction.h"

#include "corvex/core/ObjectConstructor.h"
#include "corvex/data/condition/Condition.h"

#include <algorithm>

namespace corvex {

namespace {

Value asList(const Value& conditionData)
{
    return conditionData.isRecord() ? Value::list({conditionData}) : conditionData;
}

} // namespace

WaitForConditionAction::WaitForConditionAction(const Value& conditionData, bool saveInfo)
    : _conditionData(conditionData), _saveInfo(saveInfo)
{
    buildConditions();
}

void WaitForConditionAction::buildConditions()
{
    std::vector<Ref<Condition>> conditions;
    for (const Value& descriptor : asList(_conditionData).items()) {
        auto condition = ObjectConstructor::instance()->create<Condition>(descriptor);
        if (Value info = descriptor["info"]; _saveInfo && !info.isNothing() && condition->conditionInfo())
            condition->conditionInfo()->deserialize(info);
        conditions.push_back(condition);
    }
    _conditions = std::move(conditions);
}

void WaitForConditionAction::start()
{
    Action::start();
    _isStarting = true; // None is asked before all of them watch.
    for (const Ref<Condition>& condition : _conditions) {
        condition->setOnChangeHandler(method<&WaitForConditionAction::onChange>(this));
        condition->activate();
    }
    _isStarting = false;
    onChange();
}

void WaitForConditionAction::onChange()
{
    if (_isStarting || !areSatisfied())
        return;
    stopWatching();
    complete();
}

bool WaitForConditionAction::areSatisfied() const
{
    return std::ranges::all_of(_conditions, [](const auto& condition) { return condition->isSatisfied(); });
}

void WaitForConditionAction::stopWatching()
{
    for (const Ref<Condition>& condition : _conditions) {
        condition->deactivate();
        condition->setOnChangeHandler({});
    }
}

Value WaitForConditionAction::serialize() const
{
    Value conditions = _conditionData;
    if (_saveInfo) {
        conditions = Value::list();
        for (std::size_t i = 0; i < _conditions.size(); ++i) {
            Value descriptor = asList(_conditionData)[i].copy();
            Ref<ConditionInfo> info = _conditions[i]->conditionInfo();
            descriptor.set("info", info ? info->serialize() : nullptr);
            conditions.push(descriptor);
        }
    }
    return Value::record({{"saveInfo", _saveInfo}, {"conditions", conditions}});
}

void WaitForConditionAction::deserialize(const Value& saved)
{
    _conditionData = saved["conditions"];
    _saveInfo = flagOr(saved, "saveInfo", false);
    buildConditions();
}

void WaitForConditionAction::onDispose()
{
    stopWatching();
    Action::onDispose();
}

} // namespace corvex
