/*
 * Connects the buttons of two list rows to SocialManager, one for a first login and one for a
 * renewed authorization. The owner's weak callback is captured by value, first in the tap handler
 * and then in the handler of the answer.
 */
#include "zezuvuro/ui/screen/redOrovScreen/SocialPanels.h"

#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/ui/flow/KitScreen.h"

namespace zezuvuro {

void SocialConnectPanel::setup(WeakCallback<> onConnected)
{
    const auto content = requireLayoutItem<TextField>("contentField");
    const int reward = TweakableData::getTweakableAsInt("socialConnectIncentRewardAmount");
    // The layout's own text is the template: it is read, filled and written back.
    content->setText(Localization::parseString(content->text(), Value::record({{"value", reward}})));
    const auto logIn = [onConnected] { SocialManager::instance()->login(unowned([onConnected] { onConnected(); })); };
    onTap(*this, "connectButton", {this, logIn});
}

void ReauthorizeFriendsPanel::setup(WeakCallback<> onEnded)
{
    const auto logIn = [onEnded] { SocialManager::instance()->reauthorize(unowned([onEnded](bool) { onEnded(); })); };
    onTap(*this, "connectButton", {this, logIn});
}

} // namespace zezuvuro
