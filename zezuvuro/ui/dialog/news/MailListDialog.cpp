#include "zezuvuro/ui/dialog/news/MailListDialog.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/messages/NewsItemManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

void MailListDialog::open(Callback<> onClose)
{
    openScreen<MailListDialog>("mailListDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [onClose](MailListDialog& dialog) { dialog._closeCallback = onClose; });
}

void MailListDialog::init()
{
    Dialog::init();
    onTap("noButton", method<&MailListDialog::decline>(this));
    onTap("maybeButton", method<&MailListDialog::postpone>(this));
    onTap("yesButton", method<&MailListDialog::signUp>(this));
    requireLayoutItem<TextField>("rewardContainer.rewardCount")->setTextId("*" + TweakableData::getMailListReward());
}

void MailListDialog::decline()
{
    NewsItemManager::instance()->mailListHide();
    answer(_closeCallback);
}

void MailListDialog::postpone()
{
    CoreEngine::playerInfo()->setMailListStatus("");
    CoreEngine::playerInfo()->startMailListCountdown();
    answer(_closeCallback);
}

void MailListDialog::signUp()
{
    NewsItemManager::openSignUpPage("homeScreen");
    postpone(); // The invitation comes back unless the backend reports the sign-up.
}

} // namespace zezuvuro
