#include "zezuvuro/ui/screen/growOpScreen/tending/HelpAnswers.h"

#include "base/Convert.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/growOp/GrowOpFloorInfo.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/growOp/SpiderMiteInfo.h"
#include "zezuvuro/data/serialization/Places.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HelpRewardDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"

#include <algorithm>

namespace zezuvuro {

namespace {

bool canHelpElsewhereInRoom(const std::string& friendPlatformId)
{
    const Ref<PlayerInfo> visited = CoreEngine::visitingFriendInfo();
    const Ref<GrowOpFloorInfo> floor = visited ? visited->getGrowOpFloor(FloorNumber(1)) : nullptr;
    return floor && visited->platformId() == friendPlatformId && GrowOpScreen::current()
        && std::ranges::any_of(floor->plotList(), [](const Ref<PlotInfo>& plot) { return plot->canHelp(); });
}

} // namespace

void HelpAnswers::expect(const std::string& friendPlatformId)
{
    _awaitedFriends.push_back(friendPlatformId);
    globalEvents()->listen(Events::HELPED_WITH_PLANT, method<&HelpAnswers::onAnswer>(this));
}

void HelpAnswers::onAnswer(Event& event)
{
    if (_awaitedFriends.empty())
        return;
    const std::string friendPlatformId = _awaitedFriends.front();
    _awaitedFriends.erase(_awaitedFriends.begin());
    const bool hasHelped = truthy(event.data());
    if (hasHelped || !canHelpElsewhereInRoom(friendPlatformId))
        return showHelpReward(friendPlatformId, hasHelped);
    DialogUtil::instance()->errorDialog("HELP_FRIENDS_ERROR");
    GrowOpScreen::current()->gotoFirstAvailableNotification(true);
}

void HelpAnswers::showHelpReward(const std::string& friendPlatformId, bool hasHelped)
{
    try {
        SaveManager::Operation operation;
        const Ref<PlayerInfo> player = CoreEngine::playerInfo();
        player->socialActions()->countActionForFriend(friendPlatformId, hasHelped);
        const Ref<PendingSpiderMiteRewardData> reward = player->visitorSpiderMites()->collect(false);
        if (reward)
            player->award(reward->awardData, {.source = "helpedFriend", .subSource = friendPlatformId});
        HelpRewardDialog::open(reward, hasHelped ? HelpRewardDialog::STATE_HELP_PLANT : HelpRewardDialog::STATE_VISIT);
    } catch (const Error& error) {
        Debugger::logError(this, "The reward for helping cannot be shown: ", error.message());
        sendAnalytic(make<QuentaErrorEvent>(error, "GrowOpScreen", "showHelpReward"));
    }
}

} // namespace zezuvuro
