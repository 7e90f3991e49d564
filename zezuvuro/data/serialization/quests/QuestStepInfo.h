#pragma once

#include "zezuvuro/data/serialization/quests/TaskProgress.h"
#include "zezuvuro/data/static/AwardData.h"

namespace zezuvuro {

class QuestInfo;

/// One step of a quest: its conditions, and the award for meeting them all.
///
/// The live step of a quest counts and reports to that quest. A step without a quest is only for display: it is never
/// activated and never completes.
class QuestStepInfo : public Object {
public:
    /// Throws if the record names a condition that cannot be built.
    QuestStepInfo(QuestInfo* parentQuest, const Value& stepRecord, int stepNumber);

    /// Null for a display step, and once the step is disposed.
    Ref<QuestInfo> parentQuest() const;
    int stepNumber() const { return _stepNumber; }
    /// Empty once the step has been claimed, like awards().
    const std::vector<Ref<ZeZuvuroCondition>>& completeConditions() const { return _conditions; }
    const std::vector<Ref<AwardData>>& awards() const { return _awards; }
    /// The only award that is shown and paid. Null if there is none.
    Ref<AwardData> getFirstAward() const { return _awards.empty() ? nullptr : _awards.front(); }
    std::string getDescriptionTextId(std::string_view questId) const;

    bool viewed() const { return _viewed; }
    void markViewed();

    /// Starts the conditions counting.
    void activate();
    /// Notifies the quest if all conditions are met, or if goods are lacking.
    void checkCompletion();
    /// True while all conditions are met.
    bool isComplete() const;
    /// From 0 to 1: the mean progress of the conditions, or 1 once the costs are paid.
    double getPercentage() const;
    /// Starts the step over.
    void reset();

    /// True if a condition asks for goods. They are taken at the claim, not when the condition is met.
    bool hasCompletionCosts() const { return _hasCompletionCosts; }
    bool completionCostsPaid() const { return _completionCostsPaid; }
    /// True while the player has too few of the goods that are still to be taken.
    bool isLackingGoods() const;
    /// Takes the goods, once. This alone makes the quest ready to claim.
    void payCompletionCosts();
    /// The same without taking anything.
    void setCostsPaid() { _completionCostsPaid = true; }
    /// Called by the claim: see QuestInfo::finishCurrentStep().
    void giveAward(Callback<void(bool isGranted)> onAwardComplete = {});

    Value serialize() const;
    void deserialize(const Value& saved);

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    void onConditionChanged(Condition& condition);

    WeakRef<QuestInfo> _parentQuest;
    const int _stepNumber;
    std::vector<Ref<ZeZuvuroCondition>> _conditions;
    TaskProgress _progress;
    std::vector<Ref<AwardData>> _awards;
    std::uint32_t _conditionsSatisfied = 0; // Bit i is set if condition i was satisfied at its last change.
    bool _viewed = false;
    bool _hasCompletionCosts = false;
    bool _completionCostsPaid = false;
};

} // namespace zezuvuro
