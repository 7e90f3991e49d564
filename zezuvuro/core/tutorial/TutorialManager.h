#pragma once

#include "base/OrderedMap.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/core/save/KeptState.h"

namespace zezuvuro {

using namespace corvex;

/// Leads the player through the first days. Flags are how tutorials change the rules of the game for a while.
class TutorialManager : public KeptState {
public:
    static constexpr Life life = Life::untilFullRestart;
    static Ref<TutorialManager> instance() { return Runtime::current().service<TutorialManager>(); }

    /// Absent when nobody has set it.
    Value getTutorialFlag(std::string_view name) const
    {
        const Value* value = _flags.find(name);
        return value ? *value : Value();
    }
    void setTutorialFlag(std::string_view name, Value value) { _flags.set(name, std::move(value)); }

    // There are no tutorials to run yet, so none is running and none has to pause.
    bool hasRunningTutorials() const { return false; }
    /// Paused ones count.
    bool hasActiveTutorials() const { return false; }
    void checkForInactiveTutorials() {}
    void pauseAllActiveTutorials() {}
    void resumeAllActiveTutorials() {}

private:
    OrderedMap<Value> _flags;
};

/// Whether a tutorial has set the flag to something that counts as yes.
bool isTutorialFlagSet(std::string_view name);

} // namespace zezuvuro
