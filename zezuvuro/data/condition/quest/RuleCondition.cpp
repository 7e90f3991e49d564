#include "zezuvuro/data/condition/quest/RuleCondition.h"

#include "corvex/core/Runtime.h"
#include "corvex/utils/Debugger.h"

#include <algorithm>
#include <span>

namespace zezuvuro {

RuleCondition::RuleCondition(const ConditionRule& rule, const Value& params) : ZeZuvuroCondition(params), _rule(rule) {}

void RuleCondition::onConstruct()
{
    const auto end = std::ranges::find(_rule.parameters, "", &ConditionParameter::key);
    if (const std::string mistake = _params.findMistake({_rule.parameters.begin(), end}); !mistake.empty())
        Debugger::logWarning(this, _rule.className, " ", mistake, ".");
    _data.set("eventId", _rule.events[0]); // The base class listens to this one.
    if (_rule.prepare)
        _rule.prepare(_data);
    if (_rule.creditedCount)
        incrementCount(_rule.creditedCount(_params));
}

void RuleCondition::activate()
{
    ZeZuvuroCondition::activate();
    for (const std::string_view event : std::span(_rule.events).subspan(1))
        if (!event.empty())
            globalEvents()->listen(event, method<&RuleCondition::onEvent>(this));
}

void RuleCondition::deactivate()
{
    for (const std::string_view event : std::span(_rule.events).subspan(1))
        if (!event.empty())
            globalEvents()->unlisten(event, method<&RuleCondition::onEvent>(this));
    ZeZuvuroCondition::deactivate();
}

void RuleCondition::onEvent(Event& event)
{
    if (_rule.liveCount) {
        if (_rule.isChangedBy(_params, event.data()))
            didChangeState();
    } else if (const int amount = _rule.amountIn(_params, event.data()); amount > 0) {
        incrementCount(amount);
    }
}

bool RuleCondition::isSatisfied()
{
    if (_rule.isSatisfied)
        return _rule.isSatisfied(_params);
    return _rule.liveCount || _rule.creditedCount ? completeCount() >= targetCount() : ZeZuvuroCondition::isSatisfied();
}

int RuleCondition::completeCount() const
{
    if (_rule.liveCount)
        return _rule.liveCount(_params);
    const int counted = ZeZuvuroCondition::completeCount();
    return _rule.creditedCount ? std::max(counted, _rule.creditedCount(_params)) : counted;
}

std::string RuleCondition::iconName() const
{
    const std::string icon = _rule.iconFor ? _rule.iconFor(_params) : "";
    return icon.empty() ? std::string(_rule.icon) : icon;
}

std::string RuleCondition::actionText() const
{
    return _rule.actionText ? _rule.actionText(_params) : "";
}

Ref<TooltipDataSource> RuleCondition::getTooltipDataSource() const
{
    return _rule.tooltip ? _rule.tooltip(_params) : ZeZuvuroCondition::getTooltipDataSource();
}

int RuleCondition::unlockLevel() const
{
    const int level = ZeZuvuroCondition::unlockLevel();
    return _rule.unlockLevel ? _rule.unlockLevel(_params, level) : level;
}

std::string RuleCondition::itemName() const
{
    return _rule.jobBoardItem ? _rule.jobBoardItem(_params) : "";
}

} // namespace zezuvuro
