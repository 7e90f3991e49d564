#pragma once

#include "corvex/core/action/ActionQueue.h"
#include "corvex/data/condition/Condition.h"

#include <string>

namespace zezuvuro {

using namespace corvex;

struct SequenceData;

/// One tutorial of this session: it waits for its start condition, then runs its sequence once.
class Tutorial : public Object {
public:
    enum State { STATE_NONE, STATE_LISTENING, STATE_RUNNING };

    /// Without a condition it runs as soon as it listens.
    explicit Tutorial(Ref<Condition> condition = nullptr, const Ref<SequenceData>& sequence = nullptr);

    /// Called when the sequence has run to its end, which may be inside startListening(). Never after dispose().
    WeakCallback<> tutorialCompleteCallback;

    State state() const { return _state; }
    void startListening() { moveToState(STATE_LISTENING); }

    /// Pausing does not keep a listening tutorial from starting.
    void pause() { _sequenceQueue->pause(); }
    void resume();
    bool canPause() const { return _sequenceQueue->canPause(); }

    /// For the actions to address. The tutorial never disposes these objects.
    void setObjectInScope(std::string_view name, const Ref<Object>& object);
    void removeObjectInScope(std::string_view name);

    /// The form in which old player records hold unfinished tutorials. The game no longer saves them.
    Value serialize() const;
    /// Enters the saved state: a running tutorial restarts its current action.
    void deserialize(const Value& saved);

protected:
    void onDispose() override;

private:
    void moveToState(State state);
    void onConditionChanged();
    void onSequenceComplete();

    Ref<Condition> _condition;
    std::string _sequenceDataKey;
    Ref<ActionQueue> _sequenceQueue = make<ActionQueue>();
    State _state = STATE_NONE;
};

} // namespace zezuvuro
