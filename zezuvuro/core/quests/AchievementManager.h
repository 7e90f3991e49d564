#pragma once

#include "base/OrderedMap.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/data/serialization/quests/AchievementInfo.h"
#include "zezuvuro/data/serialization/quests/CompletionCounts.h"
#include "zezuvuro/data/serialization/UnreadEntries.h"

namespace zezuvuro {

/// The player's achievements. All that are not hidden count at once, from the first level on. One is complete when its
/// last reward has been claimed, and never runs again.
class AchievementManager : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<AchievementManager> instance() { return Runtime::current().service<AchievementManager>(); }

    /// Those in progress, and those whose rewards wait.
    std::vector<Ref<AchievementInfo>> activeAchievements() const;
    /// The definitions of the completed ones.
    std::vector<Ref<AchievementData>> completedAchievements() const;
    bool isComplete(std::string_view id) const { return _completed.has(id); }
    /// True if a finished tier has not been claimed.
    bool hasPendingRewards() const;

    Value serialize() const;
    /// Starts the manager anew from its saved record, which may be null, and activates the achievements that are new.
    void deserialize(const Value& saved);
    /// Disposes all achievements.
    void reset();

protected:
    void onConstruct() override;

private:
    void restoreAchievement(std::string_view key, const Value& saved);
    void activateAchievements();
    void onAchievementComplete(Event& event);
    void complete(const Ref<AchievementInfo>& achievement);

    OrderedMap<Ref<AchievementInfo>> _active;
    UnreadEntries _unread;
    CompletionCounts _completed;
};

} // namespace zezuvuro
