#pragma once

#include "zezuvuro/data/serialization/quests/QuestStepInfo.h"
#include "zezuvuro/data/static/QuestData.h"

#include <optional>

namespace zezuvuro {

class QuestChainInfo;

/// One running quest: a regular one, a worker's job chain, or a quest of a limited-time chain.
///
/// Its steps run one after the other. When all conditions of the live step are met, the quest waits for the player's
/// claim, finishCurrentStep(), which takes the goods that the step asks for. If they are spent before, the quest goes
/// back to counting. Changes are announced as the global events QUEST_UPDATED, QUEST_PROGRESS, QUEST_STEP_COMPLETE and
/// QUEST_COMPLETE.
class QuestInfo : public Object {
public:
    /// A generated definition is registered nowhere, so it is saved with the quest.
    explicit QuestInfo(Ref<QuestData> questData = nullptr, bool generated = false);

    const Ref<QuestData>& questData() const { return _questData; }
    bool generated() const { return _generated; }
    std::string questName() const;
    int numSteps() const { return _questData->numSteps(); }

    /// Opens step 0, without checking it. Throws, before anything is announced, if any step cannot be built.
    void activate();

    // The live step
    /// Null before activate(). A finished quest keeps its last step, without conditions and awards.
    const Ref<QuestStepInfo>& currentStepInfo() const { return _currentStepInfo; }
    /// -1 before activate(), numSteps() after the last claim.
    int currentStepNum() const { return _currentStepNum; }
    /// For analytics, and the sub-source of the step's costs and award.
    std::string currentStepName() const;
    bool onLastStep() const { return _currentStepNum == numSteps() - 1; }
    bool viewed() const { return _currentStepInfo && _currentStepInfo->viewed(); }
    /// The live step, or a display step for any other number.
    Ref<QuestStepInfo> getStep(int stepNumber);
    /// From 0 to 1, in whole steps. A step that is ready to claim counts as done.
    double getPercentage() const;

    // Completing a step
    void checkCompletion();
    /// Checks the conditions of a waiting job quest again, all of them. Other quests wait on.
    void refreshCompletionStatus();
    /// Called by the live step when all its conditions are met.
    void onStepComplete(QuestStepInfo& step);
    /// Called by the live step while the player lacks goods that it asks for.
    void onGoodsLacking();
    bool currentStepNeedsFinishing() const { return _currentStepNeedsFinishing; }
    /// The same, but false as soon as any condition is no longer met.
    bool isCurrentStepMet() const { return _currentStepNeedsFinishing && _currentStepInfo->isComplete(); }
    bool chainNeedsFinishing() const { return _currentStepNeedsFinishing && onLastStep(); }
    /// Also true when the step's costs are paid, which they remain after the last claim.
    bool isReadyToClaim() const;
    /// The claim: takes the step's goods, pays its award, and opens the next step or completes the quest. Does nothing
    /// and returns false if the quest is not ready to claim, is finished, or is being claimed right now.
    bool finishCurrentStep();
    /// True once the last step has been claimed.
    bool isFinished() const { return _currentStepNum >= numSteps(); }
    /// True for a quest that was saved past its last step. It is restored on that step, and its claim pays nothing.
    bool isAwardAlreadyPaid() const { return _stepNumPastTheEnd.has_value(); }
    std::string_view getRewardSource() const;

    /// Starts the live step over.
    void reset();
    /// Reports to analytics that the quest was not finished in time. Changes nothing.
    void failQuest() const;

    bool hasParentQuestChain() const { return static_cast<bool>(_parentChain); }
    void setParentChain(const Ref<QuestChainInfo>& chain);

    Value serialize() const;
    /// Announces nothing. Throws if the definition is gone or any of its steps cannot be built.
    void deserialize(const Value& saved);

protected:
    void onDispose() override;

private:
    void buildDisplaySteps();
    void openCurrentStep();
    void announceStep();

    Ref<QuestData> _questData;
    bool _generated;
    WeakRef<QuestChainInfo> _parentChain;
    Ref<QuestStepInfo> _currentStepInfo;
    int _currentStepNum = -1;
    std::optional<int> _stepNumPastTheEnd; // Saved in place of _currentStepNum until the claim.
    bool _currentStepNeedsFinishing = false;
    bool _isBeingClaimed = false;
    std::vector<Ref<QuestStepInfo>> _displaySteps;
};

} // namespace zezuvuro
