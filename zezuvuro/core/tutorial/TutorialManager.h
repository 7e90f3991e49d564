#pragma once

#include "base/OrderedMap.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/core/save/KeptState.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/core/tutorial/TutorialScope.h"

namespace zezuvuro {

using namespace corvex;

/// Leads the player through the first days. Flags are how tutorials change the rules of the game for a while.
class TutorialManager : public KeptState {
public:
    static constexpr Life life = Life::untilFullRestart;
    static Ref<TutorialManager> instance() { return Runtime::current().service<TutorialManager>(); }

    /// Null if the flag is not set.
    Value getTutorialFlag(std::string_view name) const;
    /// Dispatches UPDATE_GROW_OP_TILE_NOTIFICATIONS.
    void setTutorialFlag(std::string_view name, Value value);

    /// See addToTutorialScope().
    [[nodiscard]] Ref<Hold> setObjectInTutorialScope(std::string_view name, const Ref<Object>& object);
    /// Null if no object has that name.
    Ref<Object> getObjectInTutorialScope(std::string_view name) const;

    // There are no tutorials to run yet, so none is running and none has to pause.
    bool hasRunningTutorials() const { return false; }
    /// Paused ones count.
    bool hasActiveTutorials() const { return false; }
    void checkForInactiveTutorials() {}
    void pauseAllActiveTutorials() {}
    void resumeAllActiveTutorials() {}

private:
    struct ScopeEntry {
        WeakRef<Object> object;
        int registration = 0;
    };

    void removeObjectInTutorialScope(std::string_view name, int registration);

    OrderedMap<Value> _flags;
    OrderedMap<ScopeEntry> _scope;
    int _lastRegistration = 0;
};

} // namespace zezuvuro
