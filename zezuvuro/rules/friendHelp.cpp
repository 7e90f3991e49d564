#include "zezuvuro/rules/friendHelp.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/serialization/growOp/plotsOf.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/plots.h"

#include <algorithm>

namespace zezuvuro {

namespace {

bool canHelpOtherPlantOf(const std::string& friendPlatformId)
{
    const Ref<PlayerInfo> visited = CoreEngine::visitingFriendInfo();
    return visited && visited->platformId() == friendPlatformId
        && std::ranges::any_of(plotsOf(*visited), [](const Ref<PlotInfo>& plot) { return plot->canHelp(); });
}

/// `helped` is the data of the event that contests, quests and achievements count.
void reward(const std::string& friendPlatformId, const Value& helped)
{
    const bool hasHelped = !helped.isNothing();
    try {
        SaveManager::Operation operation;
        const Ref<PlayerInfo> player = CoreEngine::playerInfo();
        player->socialActions()->countActionForFriend(friendPlatformId, hasHelped);
        const Ref<PendingSpiderMiteRewardData> reward = player->visitorSpiderMites()->collect();
        if (reward)
            player->award(reward->awardData, {.source = "helpedFriend", .subSource = friendPlatformId});
        if (hasHelped)
            globalEvents()->dispatch(Events::PLANT_HELP_OFFERED, helped);
        PopupDialogs::instance()->helpRewardDialog(reward, hasHelped);
    } catch (const Error& error) {
        Debugger::logError("friendHelp", "The reward for helping cannot be shown: ", error.message());
        sendAnalytic(make<QuentaErrorEvent>(error, "GrowOpScreen", "showHelpReward"));
    }
}

void onAnswer(HelpAnswer answer, const std::string& friendPlatformId, const Value& helped)
{
    if (answer == HelpAnswer::accepted)
        reward(friendPlatformId, helped);
    else if (answer == HelpAnswer::unanswered)
        DialogUtil::instance()->oneButtonDialog(
            {.title = "DIALOG_HELP_FRIEND_UNANSWERED_TITLE", .message = "DIALOG_HELP_FRIEND_UNANSWERED_CONTENT"});
    else if (canHelpOtherPlantOf(friendPlatformId))
        DialogUtil::instance()->errorDialog("HELP_FRIENDS_ERROR");
    else
        reward(friendPlatformId, nullptr); // The player came for nothing, but they came.
}

} // namespace

bool mayHelpVisitedFarm()
{
    const Ref<SocialActionInfo> actions = CoreEngine::playerInfo()->socialActions();
    return actions->hasActionForCurrentFarmUser() && actions->hasFriendHelpActions();
}

bool helpWithPlant(const Ref<PlotInfo>& plot)
{
    if (!mayHelpVisitedFarm() || !plot->canHelp())
        return false;
    const std::string friendId = CoreEngine::visitingFriendInfo()->platformId();
    const Value event = plot->describeTending();
    plot->offerHelp(unowned([=](HelpAnswer answer) { onAnswer(answer, friendId, event); }));
    return true;
}

} // namespace zezuvuro
