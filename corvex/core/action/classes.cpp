#include "corvex/classes.h"

#include "base/ClassRegistry.h"
#include "corvex/core/action/ActionQueue.h"
#include "corvex/core/action/BasicFunctionAction.h"
#include "corvex/core/action/EventActions.h"
#include "corvex/core/action/ToggleInteractionAction.h"
#include "corvex/core/action/TweenAction.h"
#include "corvex/core/action/VideoAction.h"
#include "corvex/core/action/WaitAction.h"
#include "corvex/core/action/WaitForConditionAction.h"

void corvex::registerActionClasses(base::ClassRegistry& classes)
{
    auto action = classes.package("com.zezuzudedodoruvazu.corvex.core.action");
    action.add<EventDelayAction, Action>("EventDelayAction");
    action.add<ScrollToAction, Action>("ScrollToAction");
    action.add<SendEventAction, Action>("SendEventAction");
    action.add<ToggleInteractionAction, Action>("ToggleInteractionAction");
    action.add<PauseVideoAction, Action>("PauseVideoAction");
    action.add<ResumeVideoAction, Action>("ResumeVideoAction");
    action.add<VideoAction, Action>("VideoAction");
    action.add<WaitAction, Action>("WaitAction");
    action.add<WaitForConditionAction, Action>("WaitForConditionAction");
    action.add<WaitForEventAction, Action>("WaitForEventAction");
    action.add<WaitForScreenRevealedAction, WaitForEventAction>("WaitForScreenRevealedAction");

    // Data cannot make these.
    action.describe<Action>("Action");
    action.describe<ActionQueue, Action>("ActionQueue");
    action.describe<BasicFunctionAction, Action>("BasicFunctionAction");
    action.describe<TweenAction, Action>("TweenAction");
}
