/*
 * Pays the award of a quest step and finishes the step. Both public claims check their own
 * condition first and then share one path, which finishes the step from the dialog's callback.
 */
#include "zezuvuro/ui/screen/questScreen/claimQuestStep.h"

#include "zezuvuro/ui/dialog/rewards/SingleAwardDialog.h"

namespace zezuvuro {

namespace {

/// `keepChain`, which may be null, ends with the claim or with the dialog.
void claim(const Ref<QuestInfo>& quest, std::string title, const Ref<Hold>& keepChain)
{
    const auto finish = [quest, keepChain] {
        quest->finishCurrentStep();
        if (keepChain)
            keepChain->dispose();
    };
    // An award that was paid before counts as none here, so the step finishes without a dialog.
    if (const Ref<AwardData> award = awardToClaim(*quest))
        SingleAwardDialog::open({.award = award, .title = std::move(title), .onAwardGiven = unowned(finish)});
    else
        finish();
}

} // namespace

Ref<AwardData> awardToClaim(const QuestInfo& quest)
{
    return quest.isAwardAlreadyPaid() ? nullptr : quest.currentStepInfo()->getFirstAward();
}

void claimQuestStep(const Ref<QuestInfo>& quest)
{
    if (quest->isReadyToClaim())
        claim(quest, quest->questName(), nullptr);
}

void claimRewardExpired(const Ref<QuestChainInfo>& chain)
{
    if (!chain->isExpired() || !chain->unclaimedReward())
        return;
    // Set before the dialog opens, so that a further tap or forced claim in the meantime does not
    // pay again.
    chain->isRewardClaimed = true;
    const Ref<QuestInfo> quest = chain->activeQuest();
    claim(quest,
        Localization::parse("QUEST_TIME_EXPIRE_REWARD_TITLE",
            {{"questName", quest->questName()}, {"questChainName", chain->chainName()}}),
        chain->keep());
}

} // namespace zezuvuro
