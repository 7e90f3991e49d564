#pragma once

#include "base/OrderedMap.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/core/tutorial/TutorialScope.h"

#include <string>
#include <vector>

namespace zezuvuro {

using namespace corvex;

class Tutorial;

/// Builds a Tutorial for each definition that the player has not completed, and records the completed ones. Also keeps
/// the tutorial flags and the scope; screens reach those through TutorialFlags.h and TutorialScope.h.
///
/// Only the completed keys are saved: after a restart an unfinished tutorial starts over.
class TutorialManager : public Object {
public:
    static constexpr Life life = Life::untilFullRestart;
    static Ref<TutorialManager> instance() { return Runtime::current().service<TutorialManager>(); }

    bool isTutorialComplete(std::string_view key) const;
    bool isTutorialRunning(std::string_view key) const;
    // These two ignore the secondary tutorials, which leave the player free and hold back no popups.
    /// True while a main tutorial waits for its condition or runs.
    bool hasActiveTutorials() const;
    /// Paused ones count as running.
    bool hasRunningTutorials() const;

    /// Starts every tutorial that is neither completed, active nor disabled.
    void checkForInactiveTutorials();
    /// Queues the terms of service unless the player has accepted them, and returns whether it did.
    bool checkPrivacyPolicy();

    // For dialogs that must be answerable during a tutorial
    bool canPause() const;
    void pauseAllActiveTutorials();
    void resumeAllActiveTutorials();
    /// While true, tap filters let every touch through.
    bool areTutorialsPaused() const { return _arePaused; }

    /// Null if the flag is not set.
    Value getTutorialFlag(std::string_view name) const;
    /// Dispatches UPDATE_GROW_OP_TILE_NOTIFICATIONS.
    void setTutorialFlag(std::string_view name, Value value);

    /// See addToTutorialScope().
    [[nodiscard]] Ref<Hold> setObjectInTutorialScope(std::string_view name, const Ref<Object>& object);
    /// Null if no object has that name.
    Ref<Object> getObjectInTutorialScope(std::string_view name) const;

    Value serialize() const;
    /// Also starts the tutorials, unless the player has to accept the terms of service first.
    void deserialize(const Value& saved);
    /// Ends all tutorials without completing them, before the screens go that their steps need.
    void endTutorials();
    /// Likewise, and forgets the flags and the completed keys.
    void reset();

protected:
    void onDispose() override;

private:
    struct ScopeEntry {
        WeakRef<Object> object;
        int registration = 0;
    };

    void start(const std::string& key, const Ref<Tutorial>& tutorial);
    void onTutorialComplete(const std::string& key);
    void markComplete(std::string_view key);
    /// A copy, since calling a tutorial may complete it or start others.
    std::vector<Ref<Tutorial>> activeTutorials() const;
    void removeObjectInTutorialScope(std::string_view name, int registration);

    OrderedMap<Ref<Tutorial>> _activeTutorials;
    std::vector<std::string> _completedTutorialKeys;
    OrderedMap<Value> _tutorialFlags;
    OrderedMap<ScopeEntry> _currentScope;
    int _lastRegistration = 0;
    bool _arePaused = false;
};

} // namespace zezuvuro
