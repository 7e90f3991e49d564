#include "zezuvuro/ui/dialog/rewards/DailyRewardDialog.h"

#include "corvex/ui/widget/GridLayoutSprite.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/rules/collectDailyReward.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardItem.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardSplash.h"
#include "zezuvuro/ui/flow/buildLayout.h"

namespace zezuvuro {

void DailyRewardDialog::open(Callback<> onComplete)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const int position = player->dailyRewardPosition();
    if (position < 1 || position > std::ssize(player->dailyRewardChain()))
        return onComplete.callOnce();
    const auto fill = [rewards = player->dailyRewardChain(), position, onComplete](DailyRewardDialog& dialog) {
        dialog._confirmCallback = onComplete;
        dialog.setup(rewards, position);
    };
    openScreen<DailyRewardDialog>(
        "dailyRewardDialog", ScreenManager::SCREEN_LAYER_DIALOG, fill, {.onFailed = onComplete});
}

void DailyRewardDialog::init()
{
    Dialog::init();
    bindConfirmButton("rewardButton");
    onBackKey(method<&DailyRewardDialog::onConfirmClick>(this));
}

void DailyRewardDialog::setup(const std::vector<Ref<AwardData>>& rewards, int position)
{
    using enum DailyRewardItem::Standing;
    const auto grid = requireLayoutItem<GridLayoutSprite>("rewardContent");
    const auto finalPlace = requireLayoutItem<SpriteBase>("finalRewardContent");
    int day = 0;
    for (const Ref<AwardData>& award : rewards) {
        const bool isFinal = ++day == PlayerInfo::NUMBER_OF_DAILY_REWARDS;
        const auto cell = buildLayout<DailyRewardItem>(isFinal ? "finalRewardItem" : "dailyRewardItem");
        cell->setRewardData(award, day, day < position ? collected : day == position ? today : toCome);
        (isFinal ? finalPlace : Ref<SpriteBase>(grid))->addChild(cell);
        if (day == position)
            _todaysAward = award;
    }
    grid->invalidate();
}

void DailyRewardDialog::onConfirmClick()
{
    if (!_todaysAward)
        return;
    if (!CoreEngine::playerInfo()->isDailyRewardDue()) // Claimed from another dialog.
        return answer(_confirmCallback);
    const Ref<PendingReward> reward = collectDailyReward(std::exchange(_todaysAward, nullptr));
    _fade.play(this, {{0.6, "easeOut", {.alpha = 0}}});
    playEffect(ZeZuvuroSounds::collect);
    // It stays until the prize was shown: the next dialog of its layer would come in behind that.
    DailyRewardSplash::open(reward, {this, [this] { answer(_confirmCallback); }});
}

} // namespace zezuvuro
