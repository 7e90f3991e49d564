#include "corvex/data/condition/EventCountCondition.h"

#include "base/Convert.h"

#include <cmath>

namespace corvex {

Value EventCountConditionInfo::serialize() const
{
    return Value::record({{"count", count}});
}

void EventCountConditionInfo::deserialize(const Value& saved)
{
    if (!saved.isNothing())
        count = intOr(saved, "count", 0);
}

EventCountCondition::EventCountCondition(const Value& params) : EventCondition(params)
{
    // Written into the caller's own record, so that a saved copy of the parameters has it too.
    if (std::isnan(toNumber(_data["count"]))) // Missing, or no number.
        _data.set("count", 1);
}

void EventCountCondition::activate()
{
    conditionInfo();
    listenForEvent();
}

void EventCountCondition::deactivate()
{
    unlistenForEvent();
}

bool EventCountCondition::isSatisfied()
{
    Ref<EventCountConditionInfo> info = as<EventCountConditionInfo>(_conditionInfo);
    return info && info->count >= numberOr(_data, "count", 1);
}

void EventCountCondition::onEvent(Event&)
{
    if (Ref<EventCountConditionInfo> info = as<EventCountConditionInfo>(conditionInfo()))
        info->onEvent();
    callEventFunction();
    didChangeState();
}

bool EventCountCondition::compare(double variable, double constant, std::string_view comparison)
{
    if (comparison == ">")
        return variable > constant;
    if (comparison == ">=")
        return variable >= constant;
    if (comparison == "<")
        return variable < constant;
    if (comparison == "<=")
        return variable <= constant;
    return (comparison == "=" || comparison == "==") && variable == constant;
}

} // namespace corvex
