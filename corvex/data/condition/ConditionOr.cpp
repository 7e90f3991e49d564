#include "corvex/data/condition/ConditionOr.h"

#include "corvex/core/ObjectConstructor.h"

#include <algorithm>

namespace corvex {

namespace {

class ConditionOrInfo : public ConditionInfo {
public:
    explicit ConditionOrInfo(std::vector<Ref<ConditionInfo>> parts) : _parts(std::move(parts)) {}

    Value serialize() const override
    {
        Value saved = Value::list();
        for (const Ref<ConditionInfo>& part : _parts)
            saved.push(part ? part->serialize() : nullptr);
        return saved;
    }
    void deserialize(const Value& saved) override
    {
        for (std::size_t i = 0; i < std::min(saved.size(), _parts.size()); ++i)
            if (_parts[i] && !saved[i].isNothing())
                _parts[i]->deserialize(saved[i]);
    }

private:
    std::vector<Ref<ConditionInfo>> _parts;
};

} // namespace

ConditionOr::ConditionOr(const Value& params) : Condition(params)
{
    for (const Value& descriptor : params.items())
        _subConditions.push_back(ObjectConstructor::instance()->create<Condition>(descriptor));
}

void ConditionOr::onConstruct()
{
    for (const Ref<Condition>& condition : _subConditions)
        condition->setOnChangeHandler(method<&ConditionOr::didChangeState>(this));
}

void ConditionOr::activate()
{
    for (const Ref<Condition>& condition : _subConditions)
        condition->activate();
}

void ConditionOr::deactivate()
{
    for (const Ref<Condition>& condition : _subConditions)
        condition->deactivate();
}

bool ConditionOr::isSatisfied()
{
    return std::ranges::any_of(_subConditions, [](const auto& condition) { return condition->isSatisfied(); });
}

Ref<ConditionInfo> ConditionOr::createInfo()
{
    std::vector<Ref<ConditionInfo>> parts;
    for (const Ref<Condition>& condition : _subConditions)
        parts.push_back(condition->conditionInfo());
    return make<ConditionOrInfo>(std::move(parts));
}

void ConditionOr::addEventListeners(WeakCallback<> onEventFunction)
{
    for (const Ref<Condition>& condition : _subConditions)
        condition->addEventListeners(onEventFunction);
}

void ConditionOr::removeEventListeners()
{
    for (const Ref<Condition>& condition : _subConditions)
        condition->removeEventListeners();
}

} // namespace corvex
