/*
 * Reports script progress to analytics and runs a few small steps beside it. A quest step finds
 * its place in a chain by counting the steps of that chain still in the action queue. The steps of
 * a chain share two things: the total length, which the first writes into the others, and the name
 * of the last step run, which travels through the queue's scope.
 */
#include "zezuvuro/ui/action/AnalyticsActions.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"
#include "device/Firebase.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

QuentaQuestAction::QuentaQuestAction(std::string stepName, std::string chainName)
    : _stepName(std::move(stepName)), _chainName(std::move(chainName))
{
    saves("stepName", _stepName);
    saves("chainName", _chainName);
    // The length is saved too, because a count taken later would miss the steps that have already
    // run.
    saves("totalLength", _totalLength);
}

// The running step is not in the result, which is why perform adds one for itself.
std::vector<Ref<QuentaQuestAction>> QuentaQuestAction::laterSteps() const
{
    std::vector<Ref<QuentaQuestAction>> steps;
    for (const Ref<Action>& action : actionQueue()->remainingActions())
        if (const auto step = as<QuentaQuestAction>(action); step && step->_chainName == _chainName)
            steps.push_back(step);
    return steps;
}

void QuentaQuestAction::perform()
{
    const std::vector<Ref<QuentaQuestAction>> later = laterSteps();
    // Only the first step of a chain to run counts. It hands its total on, since each later step
    // would find a shorter queue.
    if (_totalLength == UNCOUNTED) {
        _totalLength = static_cast<int>(later.size()) + 1;
        for (const Ref<QuentaQuestAction>& step : later)
            step->_totalLength = _totalLength;
    }
    // In a chain of three, the first step finds 2 later ones and gets 3 - 2 = 1, the second gets 3
    // - 1 = 2, and the last gets 3 - 0 = 3.
    const int number = _totalLength - static_cast<int>(later.size());
    const std::string lastStepKey = "lastQuentaQuestActionStepName_" + _chainName;

    std::vector<Ref<QuentaEvent>> events;
    // A step's end is reported when the next one begins, under the name the previous step left in
    // the scope. The last step has no successor, so it reports its own end below.
    if (number > 1)
        events.push_back(make<QuentaQuestEndEvent>(
            toText(actionQueue()->getObjectInScope(lastStepKey)), _chainName, number - 1, _totalLength));
    events.push_back(make<QuentaQuestBeginEvent>(_stepName, _chainName, number, _totalLength));
    if (later.empty())
        events.push_back(make<QuentaQuestEndEvent>(_stepName, _chainName, number, _totalLength));
    // Must come after the end event above is built, which still needs the previous step's name.
    actionQueue()->setObjectInScope(lastStepKey, _stepName, true);
    Debugger::log(this, "Sending events: ", _chainName, " : ", number, " / ", _totalLength, " '", _stepName, "'");
    AnalyticsManager::instance()->sendBatchAnalytic(events);
}

AnalyticsPingAction::AnalyticsPingAction(
    std::string areaType, std::string areaName, std::string stepName, std::string comment)
    : _areaType(std::move(areaType))
    , _areaName(std::move(areaName))
    , _stepName(std::move(stepName))
    , _comment(std::move(comment))
{
    saves("areaType", _areaType);
    saves("areaName", _areaName);
    saves("stepName", _stepName);
    saves("comment", _comment);
}

void AnalyticsPingAction::perform()
{
    if (const Ref<device::Firebase>& firebase = Runtime::current().device().firebase; firebase->isSupported())
        firebase->logEvent(concat({_areaType, "_", _areaName, "_", _stepName}), Value::record({{"Comment", _comment}}));
}

AnalyticsStateAction::AnalyticsStateAction(int newState) : _newState(newState)
{
    saves("analyticState", _newState);
}

void AnalyticsStateAction::perform()
{
    CoreEngine::playerInfo()->analyticState = _newState;
}

void CheckPrivacyPolicyAction::perform()
{
    TutorialManager::instance()->checkPrivacyPolicy();
}

void StarterPackPopupAction::perform()
{
    // Any value other than 1 skips the event as well as the popup, so no offer is counted that was
    // not made.
    if (TweakableData::getStarterPackRaccoonEnabled() != 1)
        return;
    sendAnalytic(make<QuentaActionEvent>("starterpackPopup", "raccoon"));
    CoreEngine::showStarterPack(true);
}

} // namespace zezuvuro
