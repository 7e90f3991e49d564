/*
 * Decides how a script goes on. A gate completes only if its test holds, a branch runs such gates
 * side by side in queues of their own, and sequences are expanded in front of the steps that wait.
 * When a side queue finishes, the branch puts the winner's sequence into the main queue and then
 * completes, which ends the other side queues.
 */
#include "zezuvuro/ui/action/FlowActions.h"

#include "corvex/core/ObjectConstructor.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/static/SequenceData.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

void putInFront(const Ref<ActionQueue>& queue, const Value& nameOrSteps)
{
    if (nameOrSteps.isNothing())
        return;
    // A lone name or step becomes a list of one, since the sequence data takes a list.
    const Value steps = nameOrSteps.isList() ? nameOrSteps : Value::list({nameOrSteps});
    make<SequenceData>("", Value::record({{"actions", steps}}))->enqueueToActionQueue(queue, true);
}

} // namespace

// Gates

void GateAction::begin()
{
    // Nothing watches the test afterwards: if it fails, the step stays open and asks again only
    // when it is resumed.
    if (holds())
        complete();
}

// Any value that does not equal true, a missing one included, asks for a flag without a value.
GetTutorialFlagAction::GetTutorialFlagAction(std::string key, const Value& value)
    : _key(std::move(key)), _value(value == Value(true))
{
    saves("key", _key);
    saves("value", _value);
}

bool GetTutorialFlagAction::holds() const
{
    // For a flag set to false and a wanted true, this is false != true, which holds. For an unset
    // flag and a wanted false, it is true != false, which holds too.
    return getTutorialFlag(_key).isNothing() != _value;
}

IsScreenOnLayerAction::IsScreenOnLayerAction(std::string layer, std::string screen, bool wantedResult)
    : _layer(std::move(layer)), _screen(std::move(screen)), _wantedResult(wantedResult)
{
    saves("layer", _layer);
    saves("screen", _screen);
    saves("wantedResult", _wantedResult);
}

bool IsScreenOnLayerAction::holds() const
{
    const ClassInfo& wanted = requireClass(_screen);
    const auto isWanted = [&](const Ref<ScreenBase>& screen) {
        const ClassInfo* type = ObjectConstructor::instance()->findOf(*screen);
        return type && type->isA(wanted);
    };
    return std::ranges::any_of(ScreenManager::instance()->getAllScreensWithClass<ScreenBase>(_layer), isWanted)
        == _wantedResult;
}

GetDailyRewardActive::GetDailyRewardActive(const Value& value) : _value(value == Value(true))
{
    saves("value", _value);
}

bool GetDailyRewardActive::holds() const
{
    return TweakableData::getDailyRewardsIsAvailable() == _value;
}

// Branches

BranchAction::BranchAction()
{
    saves("descriptors", _descriptors);
}

// Builds the side queues without starting them; resume does that. Without an "ifAction" the queue
// stays empty and has nothing to wait for.
void BranchAction::setDescriptors(const Value& descriptors)
{
    _descriptors = descriptors;
    _branches.clear();
    for (const Value& descriptor : descriptors.items()) {
        const auto sideQueue = make<ActionQueue>();
        if (const Value ifAction = descriptor["ifAction"]; !ifAction.isNothing())
            sideQueue->enqueueAction(ObjectConstructor::instance()->create<Action>(ifAction));
        const Value thenSequence = descriptor["thenSequence"];
        sideQueue->listen("ACTION_QUEUE_COMPLETE", {this, [this, thenSequence] { onWon(thenSequence); }});
        _branches.push_back(sideQueue);
    }
}

void BranchAction::deserialize(const Value& saved)
{
    ScriptAction::deserialize(saved);
    // Only the descriptors are saved, so the side queues have to be built again from them.
    setDescriptors(_descriptors);
}

void BranchAction::resume()
{
    // A branch can win inside start, and ending the step empties _branches, so the loop walks a
    // copy.
    for (const Ref<ActionQueue>& branch : std::vector(_branches)) {
        // Once a branch has won or the step is paused, the ones after it must not start. Earlier
        // branches therefore take precedence.
        if (!isWaiting() || !running())
            return;
        // Lets the side steps find objects that the main script left in its scope.
        branch->setOverrideScopeActionQueue(actionQueue());
        branch->start();
    }
}

void BranchAction::pause()
{
    ScriptAction::pause();
    for (const Ref<ActionQueue>& branch : _branches)
        branch->pause();
}

void BranchAction::onWon(const Value& thenSequence)
{
    // Only the first win counts; a queue that finishes later must not add its sequence too.
    if (!isWaiting())
        return;
    logFailure(this, [&] { putInFront(actionQueue(), thenSequence); });
    complete();
}

void BranchAction::end()
{
    endBranches();
}

void BranchAction::beginBranches()
{
    setDescriptors(_descriptors);
    resume();
}

void BranchAction::endBranches()
{
    // The member is emptied before the queues are disposed of, so a call back into this step
    // meanwhile finds no branches.
    for (const Ref<ActionQueue>& branch : std::exchange(_branches, {}))
        branch->dispose();
}

// Sequences

SubsequenceAction::SubsequenceAction(const Value& subsequence) : _subsequence(subsequence)
{
    saves("subsequenceObject", _subsequence);
}

void SubsequenceAction::perform()
{
    putInFront(actionQueue(), _subsequence);
}

SaveAction::SaveAction(const Value& reloadSequenceNameOrArray) : _reloadSequence(reloadSequenceNameOrArray)
{
    saves("reloadSequenceNameOrArray", _reloadSequence);
    saves("didReload", _didReload);
}

void SaveAction::perform()
{
    // The flag turns true before save runs, so that the form taken during the save carries it. The
    // first run reads false and saves; a restored step reads true and queues the reload sequence.
    if (std::exchange(_didReload, true))
        actionQueue()->unshiftAction(make<SubsequenceAction>(_reloadSequence));
    else
        SaveManager::instance()->save(true);
}

} // namespace zezuvuro
