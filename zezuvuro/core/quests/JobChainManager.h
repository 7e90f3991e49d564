#pragma once

#include "zezuvuro/core/quests/QuestManager.h"

namespace zezuvuro {

/// The quests of type "job", which belong to a character and are not on the quest list. Each is filed under a key of
/// its owner: the raccoon's or Dezo's id, the definition key of a worker at the bus stop, or a slacker's quest key.
///
/// The raccoon's chain is a static definition that this manager starts by itself. All others are generated, handed in
/// by their owners, and stay after their claim until the owner removes them.
class JobChainManager : public QuestManager {
public:
    static constexpr Life life = Life::process;
    static Ref<JobChainManager> instance() { return Runtime::current().service<JobChainManager>(); }

    /// Null if nothing is filed under the key. The same as getActiveQuest().
    Ref<QuestInfo> getActiveJobChain(std::string_view key) const { return getActiveQuest(key); }
    /// The same without a chain whose last step has been claimed.
    Ref<QuestInfo> getUnfinishedJobChain(std::string_view key) const;
    /// Whether the chain under the key, or without a key any chain, waits for its claim.
    bool hasJobChainPendingCompletion(std::string_view key = "") const;
    /// Throws: see hasJobChainPendingCompletion().
    bool hasQuestsPendingCompletion(std::string_view key = "") const override;

    /// Files the chain, by default under its character, in place of any other. Then starts and checks it.
    void activateJobChain(const Ref<QuestInfo>& jobChain, std::string_view questKey = "");
    /// Starts the character's first open static chain, unless one is running.
    void activateJobChainByCharacter(std::string_view characterId);
    /// Disposes the chain under the key, if there is one.
    void removeActiveQuestByCharacter(std::string_view key);

protected:
    bool takesDefinition(const QuestData& definition) const override { return definition.isJobQuest(); }
    const std::string& keyOf(const QuestData& definition) const override { return definition.character; }
    void restoreQuest(std::string_view key, const Value& saved) override;
    void onRestored() override;
    void onLevelChanged() override;

private:
    void restoreGeneratedJob(std::string_view key, const Value& saved);
};

} // namespace zezuvuro
