#include "corvex/data/condition/Condition.h"

namespace corvex {

Ref<ConditionInfo> Condition::conditionInfo()
{
    if (!_conditionInfo)
        _conditionInfo = createInfo();
    return _conditionInfo;
}

} // namespace corvex
