#include "zezuvuro/ui/screen/redOrovScreen/SocialConnectDialog.h"

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

void showReward(SpriteBase& dialog)
{
    const int reward = TweakableData::getTweakableAsInt("socialConnectIncentRewardAmount");
    dialog.requireLayoutItem<TextField>("rewardAmountText")
        ->setTextId("DIALOG_SOCIAL_CONNECT_REWARD_AMOUNT", Value::record({{"value", reward}}));
}

} // namespace

void SocialConnectDialog::setCallbacks(Callback<> onConnect, Callback<> onNotNow)
{
    showReward(*this);
    setup({.titleStringId = "DIALOG_SOCIAL_CONNECT_TITLE",
        .contentStringId = "DIALOG_SOCIAL_CONNECT_CONTENT",
        .btnYesStringId = "DIALOG_SOCIAL_CONNECT_BUTTON",
        .yesCallback = onConnect,
        .btnNoStringId = "",
        .noCallback = onNotNow});
}

void FancySocialConnectDialog::setCallbacks(Callback<> onConnect, Callback<> onNotNow)
{
    showReward(*this);
    setup({.titleStringId = "DIALOG_FANCY_SOCIAL_CONNECT_TITLE",
        .contentStringId = "DIALOG_FANCY_SOCIAL_CONNECT_CONTENT",
        .btnYesStringId = "DIALOG_SOCIAL_CONNECT_BUTTON",
        .yesCallback = onConnect,
        .btnNoStringId = "",
        .noCallback = onNotNow});
    disableBackButton();
}

} // namespace zezuvuro
