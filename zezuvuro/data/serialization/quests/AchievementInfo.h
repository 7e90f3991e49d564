#pragma once

#include "zezuvuro/data/serialization/quests/TaskProgress.h"
#include "zezuvuro/data/static/AchievementData.h"

namespace zezuvuro {

/// The player's progress in one achievement: the tiers reached, the rewards claimed, and the condition of the next
/// tier. Progress beyond a tier does not carry into the next one.
class AchievementInfo : public Object {
public:
    explicit AchievementInfo(Ref<AchievementData> achievementData);

    const Ref<AchievementData>& achievementData() const { return _achievementData; }
    /// The number of tiers reached, which is also the index of the live tier.
    int tierNumber() const { return _tierNumber; }
    std::string currentTierName() const;
    /// True when all tiers are reached. Rewards may still wait.
    bool achievementComplete() const { return _tierNumber >= _achievementData->numOfTiers; }
    /// Of the live tier, or of the last one when all are reached.
    const Ref<ZeZuvuroCondition>& currentCondition() const { return _currentCondition; }

    /// The condition of one tier, not activated.
    static Ref<ZeZuvuroCondition> createCondition(const AchievementData& achievement, int tier);
    /// Builds the tier's condition and starts it counting. Throws if it cannot be built.
    void activateNewTier(int tierNumber);
    /// Finishes every tier whose condition is met.
    void checkCompletion();

    /// The number of rewards claimed.
    int rewardIndex() const { return _rewardIndex; }
    bool hasPendingReward() const { return _rewardIndex < _tierNumber; }
    bool areAllRewardsClaimed() const { return _rewardIndex >= _achievementData->numOfTiers; }
    /// The reward that claimReward() would pay; null if none is pending.
    Ref<AwardData> pendingReward() const;
    /// Pays the next pending reward, counts it as claimed and announces that. Does nothing if none is pending.
    void claimReward();

    Value serialize() const;
    /// Throws if a reward waits whose tier is missing. Other counters beyond the definition's tiers are lowered.
    /// Finishes no tier.
    void deserialize(const Value& saved);

protected:
    void onDispose() override;

private:
    void finishCurrentTier();

    const Ref<AchievementData> _achievementData;
    Ref<ZeZuvuroCondition> _currentCondition;
    TaskProgress _progress;
    int _tierNumber = 0;
    int _rewardIndex = 0;
};

} // namespace zezuvuro
