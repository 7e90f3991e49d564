#include "zezuvuro/data/static/SequenceData.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/core/ObjectConstructor.h"
#include "zezuvuro/core/tutorial/Tutorial.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <ranges>

namespace zezuvuro {

Ref<SequenceData> SequenceData::findOrReport(std::string_view name)
{
    Ref<SequenceData> sequence = findDefinition<SequenceData>(name);
    if (!sequence)
        sendAnalytic(
            make<QuentaErrorEvent>(concat({"Unable to retrieve SequenceData for ", name}), "", "SequenceData"));
    return sequence;
}

void SequenceData::run() const
{
    const auto queue = make<ActionQueue>();
    enqueueToActionQueue(queue);
    queue->start();
}

void SequenceData::enqueueToActionQueue(const Ref<ActionQueue>& queue, bool unshift) const
{
    if (!queue)
        return;
    std::vector<Ref<Action>> actions;
    collectActions(actions);
    if (unshift && queue->numActions() > 0) // An idle queue starts the first step that it gets.
        for (const Ref<Action>& action : actions | std::views::reverse)
            queue->unshiftAction(action);
    else
        for (const Ref<Action>& action : actions)
            queue->enqueueAction(action);
}

void SequenceData::collectActions(std::vector<Ref<Action>>& actions, int depth) const
{
    if (depth > 100)
        throw Error("Sequence ", key(), " contains itself.");
    for (const Value& step : _actions) {
        if (!step.isText())
            actions.push_back(ObjectConstructor::instance()->create<Action>(step));
        else if (Ref<SequenceData> sequence = findOrReport(step.text()))
            sequence->collectActions(actions, depth + 1);
    }
}

TutorialData::TutorialData(std::string tutorialKey, const Value& data) : Definition(std::move(tutorialKey), data)
{
    StaticDataManager::instance()->addParsedStaticData(sequence);
}

Ref<Tutorial> TutorialData::buildTutorial() const
{
    if (condition.isNothing())
        return make<Tutorial>(nullptr, sequence);
    const Value record = condition.copy();
    if (key() == "mysterySeedTutorial")
        record["args"][0].set("minLevel", TweakableData::getMysterySeedTutorialActiveLevel());
    return make<Tutorial>(ObjectConstructor::instance()->create<Condition>(record), sequence);
}

} // namespace zezuvuro
