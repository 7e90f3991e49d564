/*
 * Fills in the two invitations to connect, which differ in their texts and in how they can be
 * left. Both pass their callbacks through one helper, which writes the reward from the tweakables
 * into the layout and then sets up the generic dialog around it.
 */
#include "zezuvuro/ui/screen/redOrovScreen/SocialConnectDialog.h"

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

void invite(GenericDialog& dialog, const char* title, const char* content, const Callback<>& onConnect,
    const Callback<>& onNotNow)
{
    const int reward = TweakableData::getTweakableAsInt("socialConnectIncentRewardAmount");
    dialog.requireLayoutItem<TextField>("rewardAmountText")
        ->setTextId("DIALOG_SOCIAL_CONNECT_REWARD_AMOUNT", Value::record({{"value", reward}}));
    dialog.setup({.titleStringId = title,
        .contentStringId = content,
        .btnYesStringId = "DIALOG_SOCIAL_CONNECT_BUTTON",
        .yesCallback = onConnect,
        .btnNoStringId = "",
        .noCallback = onNotNow});
}

} // namespace

void SocialConnectDialog::setCallbacks(Callback<> onConnect, Callback<> onNotNow)
{
    invite(*this, "DIALOG_SOCIAL_CONNECT_TITLE", "DIALOG_SOCIAL_CONNECT_CONTENT", onConnect, onNotNow);
}

void FancySocialConnectDialog::setCallbacks(Callback<> onConnect, Callback<> onNotNow)
{
    invite(*this, "DIALOG_FANCY_SOCIAL_CONNECT_TITLE", "DIALOG_FANCY_SOCIAL_CONNECT_CONTENT", onConnect, onNotNow);
    // The plain dialog leaves the back button as it is; here the player has to answer with a
    // button.
    disableBackButton();
}

} // namespace zezuvuro
