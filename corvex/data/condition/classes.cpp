#include "corvex/classes.h"

#include "base/ClassRegistry.h"
#include "corvex/data/condition/ConditionOr.h"
#include "corvex/data/condition/EventCountCondition.h"

void corvex::registerConditionClasses(base::ClassRegistry& classes)
{
    auto condition = classes.package("com.zezuzudedodoruvazu.corvex.data.condition");
    condition.describe<Condition>("Condition");
    condition.describe<EventCondition, Condition>("EventCondition");
    condition.add<EventCountCondition, EventCondition>("EventCountCondition");
    condition.add<ConditionOr, Condition>("ConditionOr");
}
