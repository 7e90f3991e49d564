#pragma once

#include "corvex/core/action/ActionQueue.h"
#include "zezuvuro/data/static/Definition.h"

namespace zezuvuro {

class Tutorial;

/// Scripted steps under a name. A step is a record that names its class, or the name of another sequence.
struct SequenceData : Definition {
    using Definition::Definition;

    /// Null if there is no sequence of this name, which is reported to analytics.
    static Ref<SequenceData> findOrReport(std::string_view name);

    /// Starts the steps in a queue of their own, without a scope.
    void run() const;
    /// Adds the steps to the back of the queue, or to its front; there too, they keep their order. A name that stands
    /// for no sequence is reported and left out.
    void enqueueToActionQueue(const Ref<ActionQueue>& queue, bool unshift = false) const;

private:
    void collectActions(std::vector<Ref<Action>>& actions, int depth = 0) const;

    const std::vector<Value> _actions = listOf<Value>("actions");
};

/// A tutorial: when it starts, and what happens then.
struct TutorialData : Definition {
    /// Files the sequence too, so that scripts can name it.
    TutorialData(std::string key, const Value& data);

    /// Record of the condition; without one the tutorial starts at once.
    const Value condition = recordOrNothing("condition");
    const Ref<SequenceData> sequence = read("sequence",
        [](const Value& record) { return make<SequenceData>(DataReader(record).textOrThrow("key"), record); });

    Ref<Tutorial> buildTutorial() const;
};

} // namespace zezuvuro
