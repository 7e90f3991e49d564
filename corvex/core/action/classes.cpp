#include "corvex/classes.h"

#include "base/ClassRegistry.h"
#include "corvex/core/action/ActionQueue.h"

void corvex::registerActionClasses(base::ClassRegistry& classes)
{
    auto action = classes.package("com.zezuzudedodoruvazu.corvex.core.action");
    action.describe<Action>("Action");
    action.describe<ActionQueue, Action>("ActionQueue");
}
