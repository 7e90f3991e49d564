#include "zezuvuro/ui/dialog/rewards/DailyRewardItem.h"

#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/data/serialization/player/PlayerDailyRewards.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

std::string dailyRewardCountText(int quantity)
{
    const std::string whole = NumberUtils::formatNumber(quantity);
    const std::string count = whole.size() <= 5 ? whole : NumberUtils::formatNumber(quantity / 1000) + "k";
    return Localization::parse("DAILY_REWARDS_MULTIPLIER", {{"string", count}});
}

void DailyRewardItem::setRewardData(const Ref<AwardData>& award, int day, Standing standing)
{
    constexpr double revealSeconds = 1.2;
    _award = award;
    _isFinal = day == PlayerDailyRewards::NUMBER_OF_DAILY_REWARDS;
    requireLayoutItem<TextField>("dayCount")->setTextId("DIALOG_DAILY_REWARDS_DAY", Value::record({{"number", day}}));
    if (_isFinal || standing == Standing::collected)
        showReward();
    else
        requireLayoutItem<SpriteBase>("pack")->setImage(
            concat({standing == Standing::today ? "pack_case_ajar" : "pack_case", day}));
    if (standing == Standing::collected) {
        requireLayoutItem<SpriteBase>("collected")->setVisible(true);
        requireLayoutItem<SpriteBase>("checkmark")->setVisible(true);
    } else if (standing == Standing::today) {
        requireLayoutItem<SpriteBase>("today")->setVisible(true);
        delayCall(revealSeconds, method<&DailyRewardItem::reveal>(this));
    }
}

void DailyRewardItem::showReward()
{
    requireLayoutItem<SpriteBase>("pack")->setVisible(_isFinal);
    showAsPrize(*requireLayoutItem<AwardIcon>("icon"), *_award);
    requireLayoutItem<TextField>("rewardCount")->setTextString(dailyRewardCountText(_award->quantity()));
}

void DailyRewardItem::reveal()
{
    playSparkles(*requireLayoutItem<PuppetView>("sparkle"), "DialogSparklesSmall");
    playEffect(RewardSounds::sparkle);
    showReward();
    if (_isFinal) // It has lain open all the time.
        return;
    const auto icon = requireLayoutItem<AwardIcon>("icon");
    icon->setScale(0.3);
    _iconPop.play(icon, {{0.3, "easeOutBack", {.scale = 1}}});
    const auto count = requireLayoutItem<TextField>("rewardCount");
    count->setAlpha(0);
    _countFade.play(count, {{0.2, "linear", {.alpha = 1}}});
}

} // namespace zezuvuro
