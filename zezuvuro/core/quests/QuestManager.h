#pragma once

#include "base/OrderedMap.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/data/serialization/quests/CompletionCounts.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/data/serialization/UnreadEntries.h"

#include <limits>

namespace zezuvuro {

/// The player's regular quests. Active are always the first definitions, by level and priority, that are open to the
/// player and not complete, up to the tunable "maxActiveQuests".
///
/// While the tunable "questSystemEnabled" is off, nothing is restored or started, and what was loaded is saved back.
class QuestManager : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<QuestManager> instance() { return Runtime::current().service<QuestManager>(); }

    bool enabled() const { return _enabled; }
    /// True if a quest has started since the player last opened the list. Not saved.
    bool hasUnviewedQuests = false;

    // With a key these ask about the quest filed under it, without one about any quest.
    bool hasActiveQuests(std::string_view key = "") const;
    /// Whether the live step has not been viewed.
    bool hasNewQuests(std::string_view key = "") const;
    /// Whether the live step waits for its claim.
    virtual bool hasQuestsPendingCompletion(std::string_view key = "") const;

    Ref<QuestInfo> getActiveQuest(std::string_view key) const;
    /// By the id of its definition, whatever key it is filed under.
    Ref<QuestInfo> getActiveQuestById(std::string_view questId) const;
    /// One page of `count` quests, in the order in which they were filed.
    std::vector<Ref<QuestInfo>> getActiveQuests(int count = std::numeric_limits<int>::max(), int page = 0) const;
    bool isComplete(std::string_view id) const { return _completed.has(id); }
    /// The definitions that are open at this level, not complete, and no job quests.
    std::vector<Ref<QuestData>> getQuestsWithMaxLevel(int maxLevel) const;
    /// The lowest level of a quest that is still to be completed, active ones included; 0 if there is none.
    int getNextQuestAvalibleLevel(int currentLevel) const;

    /// `none` for job quests, and for a condition that is not satisfied.
    enum class Progress { none, conditionSatisfied, stepNeedsFinishing };
    /// What the data of a "QUEST_PROGRESS" event means to the player.
    static Progress progressOf(const Value& eventData);

    /// Fills the free places, then checks all active quests. Runs at the start, on a level change and on a completion.
    void activateAvalibleQuests();

    // Cheats
    void completeActiveQuests();
    void resetActiveQuests();

    Value serialize() const;
    /// Starts the manager anew from its saved record, which may be null.
    void deserialize(const Value& saved);
    /// Disposes all quests and stops listening.
    void reset();

protected:
    virtual bool takesDefinition(const QuestData& definition) const { return !definition.isJobQuest(); }
    /// Under which key a definition is filed. Only one quest at a time runs under it.
    virtual const std::string& keyOf(const QuestData& definition) const { return definition.key(); }
    /// Restores one saved quest, unless it belongs to another manager. Throws if its definition is gone or of another
    /// kind.
    virtual void restoreQuest(std::string_view key, const Value& saved);
    virtual void onRestored() { activateAvalibleQuests(); }
    virtual void onLevelChanged() { activateAvalibleQuests(); }

    /// Sorted by level and priority.
    const std::vector<Ref<QuestData>>& questDataList() const { return _questDataList; }
    bool hasStaticQuestData(std::string_view questId) const;
    /// Of the quest under the key, or without a key of any.
    bool anyQuest(std::string_view key, bool (*test)(const QuestInfo&)) const;
    /// True if the definition is not complete and not running, and nothing is filed or kept unread under the key.
    bool canStart(const QuestData& definition, std::string_view key) const;
    /// Files and activates the quest. If that throws, nothing is filed.
    void start(const Ref<QuestInfo>& quest, std::string_view key);
    void file(const Ref<QuestInfo>& quest, std::string_view key);
    void remove(std::string_view key);
    void checkAllForComplete();

private:
    void init();
    void onQuestComplete(Event& event);
    void onPlayerInfoUpdated(Event& event);

    bool _enabled = true;
    int _maxActiveQuests = 0;
    std::vector<Ref<QuestData>> _questDataList;
    OrderedMap<Ref<QuestInfo>> _activeQuests;
    UnreadEntries _unreadQuests;
    CompletionCounts _completed;
};

} // namespace zezuvuro
