#include "zezuvuro/ui/dialog/rewards/DailyRewardSplash.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/rules/PendingReward.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardItem.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

namespace zezuvuro {

void DailyRewardSplash::open(const Ref<PendingReward>& reward, Callback<> onComplete)
{
    const auto fill = [reward, onComplete](DailyRewardSplash& splash) {
        splash._reward = reward;
        splash._closeCallback = onComplete;
        splash.setup(*reward->award());
    };
    const auto onFailed = [onComplete]() mutable {
        if (CoreEngine::isPlaying())
            onComplete.callOnce();
    };
    openScreen<DailyRewardSplash>("dailyRewardSplash", SCREEN_LAYER_CONFIRMATION, fill,
        {.placement = OpenOptions::queue, .onFailed = unowned(onFailed)});
}

void DailyRewardSplash::setup(const AwardData& award)
{
    showAsPrize(*requireLayoutItem<AwardIcon>("prize.icon"), award);
    requireLayoutItem<TextField>("rewardCount")->setTextString(dailyRewardCountText(award.quantity()));
    requireLayoutItem<TextField>("prizeName")->setTextString(award.simpleName());
    _pulse.play(requireLayoutItem<SpriteBase>("prize"),
        {{0.4, "easeOut", {.scale = 1.3}}, {0.2, "easeOutBack", {.scale = 1}}},
        {this, [] { playEffect(RewardSounds::sparkle); }});
    _fade.play(this, {Motion::wait(1.8), {0.3, "easeOut", {.alpha = 0}}}, method<&DailyRewardSplash::finish>(this));
}

void DailyRewardSplash::finish()
{
    Callback<> onComplete = std::move(_closeCallback);
    _reward->give();
    sendAnalytic(make<QuentaActionEvent>("dailyRewards", "collect"));
    dismiss();
    onComplete.callOnce();
}

void DailyRewardSplash::onDispose()
{
    _reward = nullptr;
    Dialog::onDispose();
}

} // namespace zezuvuro
