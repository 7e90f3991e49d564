#pragma once

#include "base/Hold.h"
#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"

namespace zezuvuro {

/// One chain of limited time: its quests run one after the other, between the start and the end of its definition.
/// A quest whose definition is missing halts the chain there.
class QuestChainInfo : public Object {
public:
    explicit QuestChainInfo(Ref<QuestChainData> questChainData);

    const Ref<QuestChainData>& questChainData() const { return _questChainData; }
    std::string chainName() const;

    // Time
    bool isStartInFuture() const;
    bool isExpired() const;
    bool isCurrentlyRunning() const { return !isStartInFuture() && !isExpired(); }
    /// Null unless the moment was still ahead when the chain was made.
    const Ref<Countdown>& countdownStart() const { return _countdownStart; }
    const Ref<Countdown>& countdownEnd() const { return _countdownEnd; }

    // Quests
    /// The definitions up to the first one that is missing.
    const std::vector<Ref<QuestData>>& questDataList() const { return _questDataList; }
    int questCount() const { return static_cast<int>(_questDataList.size()); }
    int currentQuestDataListIndex() const { return _currentIndex; }
    /// Null past the end of the list.
    Ref<QuestData> getCurrentQuestData() const;
    /// Null before the start, after the last quest, and while the player's level is too low.
    const Ref<QuestInfo>& activeQuest() const { return _activeQuest; }
    /// The active quest, or for any other index a copy for display that is never activated.
    Ref<QuestInfo> getQuestInfo(int questIndex);
    /// Of the first quest's first step.
    Ref<AwardData> getFirstAward();
    /// True if the player has the level for any of its quests.
    bool hasQuestAvailableToPlayer() const;
    bool hasQuestPendingCompletion() const { return _activeQuest && _activeQuest->currentStepNeedsFinishing(); }
    bool isChainComplete() const { return _currentIndex >= _questChainData->questCount(); }

    /// Activates the quest at this index, or announces that the chain is complete.
    void setChainIndex(int index);
    void checkCompletion();
    /// Reports the active quest as failed to analytics.
    void failQuestChain() const;

    // After the end
    /// The award of a step that is ready to claim, which keeps an expired chain in the list. Otherwise null.
    Ref<AwardData> unclaimedReward() const;
    /// Set by the quest list when it hands out an expired chain's last reward. Not saved.
    bool isRewardClaimed = false;
    /// Keeps an expired chain from being removed, as while its award dialog is open.
    [[nodiscard]] Ref<Hold> keep() { return _keepers.take(); }
    bool isKept() const { return _keepers.isHeld(); }

    Value serialize() const;
    void deserialize(const Value& saved);

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    Ref<Countdown> countdownTo(double unixSeconds, WeakCallback<> onFinished);
    void activateAvalibleQuests();
    void onStart();
    void onEnd();
    void onQuestComplete(Event& event);
    void onPlayerInfoUpdated(Event& event);

    const Ref<QuestChainData> _questChainData;
    std::vector<Ref<QuestData>> _questDataList;
    std::vector<Ref<QuestInfo>> _displayQuests;
    int _currentIndex = 0;
    Ref<QuestInfo> _activeQuest;
    Ref<Countdown> _countdownStart;
    Ref<Countdown> _countdownEnd;
    HoldCounter _keepers;
};

} // namespace zezuvuro
