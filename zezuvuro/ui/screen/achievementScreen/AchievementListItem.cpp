#include "zezuvuro/ui/screen/achievementScreen/AchievementListItem.h"

#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/ThreeSliceProgressBar.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/dialog/rewards/SingleAwardDialog.h"
#include "zezuvuro/ui/screen/questScreen/QuestPrize.h"
#include "zezuvuro/ui/widget/ConditionIcon.h"

namespace zezuvuro {

namespace {

std::string countLabel(int count, int target)
{
    return concat({NumberUtils::formatNumber(count), " / ", NumberUtils::formatNumber(target)});
}

} // namespace

void AchievementListItem::init()
{
    SpriteBase::init();
    onTap(*this, "reached.claimButton", method<&AchievementListItem::onClaim>(this));
}

void AchievementListItem::setupActiveItem(const Ref<AchievementInfo>& achievement)
{
    _achievement = achievement;
    for (const auto type : {Events::ACHIEVEMENT_REWARD_CLAIMED, Events::ACHIEVEMENT_TIER_COMPLETE})
        globalEvents()->listen(type, method<&AchievementListItem::refresh>(this));
    refresh();
}

void AchievementListItem::setupCompleteItem(const AchievementData& definition)
{
    showState("complete");
    showGoal(*AchievementInfo::createCondition(definition, definition.numOfTiers));
    setTrophyIcons(definition.numOfTiers, definition.numOfTiers);
}

void AchievementListItem::refresh()
{
    const AchievementData& definition = *_achievement->achievementData();
    if (_achievement->areAllRewardsClaimed())
        return setupCompleteItem(definition);

    const int tier = _achievement->rewardIndex();
    const bool isReached = _achievement->hasPendingReward();
    const Ref<ZeZuvuroCondition> goal =
        isReached ? AchievementInfo::createCondition(definition, tier) : _achievement->currentCondition();
    showState(isReached ? "reached" : "underWay");
    showGoal(*goal);
    setTrophyIcons(definition.numOfTiers, tier);
    requireLayoutItem<QuestPrize>("prize")->show(definition.getTierAwardData(tier), isReached);
    if (isReached) {
        requireLayoutItem<TextField>("reached.progress")->setText(countLabel(goal->targetCount(), goal->targetCount()));
        return;
    }
    requireLayoutItem<TextField>("underWay.progress")->setText(countLabel(goal->completeCount(), goal->targetCount()));
    const auto bar = requireLayoutItem<ThreeSliceProgressBar>("underWay.progressBar");
    bar->setProgress(goal->percentComplete());
    bar->setVisible(goal->completeCount() > 0);
}

void AchievementListItem::showState(std::string_view group)
{
    for (const std::string_view each : {"underWay", "reached", "complete"})
        getLayoutItem(each)->setVisible(each == group);
    getLayoutItem("prize")->setVisible(group != "complete");
}

void AchievementListItem::showGoal(const ZeZuvuroCondition& condition)
{
    requireLayoutItem<TextField>("achievementTitle")->setText(condition.actionText());
    requireLayoutItem<ConditionIcon>("achievementIcon")->setupWithQuestCondition(condition);
}

/// Those that are still to be earned are dark shapes. Tiers beyond the layout's places get no trophy.
void AchievementListItem::setTrophyIcons(int tierCount, int claimedCount)
{
    constexpr Color promisedColor = 0x000000;
    constexpr double promisedAlpha = 0.22;
    for (int tier = 0; const auto trophy = findLayoutItem<SpriteBase>(concat({"trophyIconContainer", tier + 1}));
        ++tier) {
        trophy->setVisible(tier < tierCount);
        const bool isEarned = tier < claimedCount;
        trophy->setColor(isEarned ? white : promisedColor);
        trophy->setAlpha(isEarned ? 1 : promisedAlpha);
    }
}

/// The reward counts as claimed only when the player takes it in the dialog.
void AchievementListItem::onClaim()
{
    if (_awardDialog.isOpen() || !_achievement->hasPendingReward())
        return;
    _awardDialog = SingleAwardDialog::open({.award = _achievement->pendingReward(),
        .title = "GIFT_SOURCE_ACHIEVEMENT",
        .onAwardGiven = unowned([achievement = _achievement] { achievement->claimReward(); })});
}

} // namespace zezuvuro
