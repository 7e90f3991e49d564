#include "zezuvuro/ui/dialog/cheatDialog/cheats.h"

#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/ads/VideoAdManager.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CheatToggles.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/growOp/plotsOf.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

namespace zezuvuro::cheats {

namespace {

Ref<PlayerInfo> player()
{
    return CoreEngine::playerInfo();
}

std::array<Ref<SpiderMiteInfo>, 2> spiderMites()
{
    return {player()->homeSpiderMites(), player()->visitorSpiderMites()};
}

void removeCurrentMites()
{
    for (const Ref<SpiderMiteInfo>& mites : spiderMites()) {
        mites->growOpFloor = FloorIndex{0};
        mites->plotInfoIndex = SpiderMiteInfo::noPlot;
    }
    flagForSave();
}

void finishSoon(WorkerInfo& slacker)
{
    if (slacker.data()->slackerData.slackerType == "contraption")
        slacker.startContraption({});
    slacker.slackerTime()->setCountdownInSeconds(1);
}

void finishSoon(GizmoInfo& gizmo)
{
    if (gizmo.data()->gizmoType == "contraption")
        gizmo.startContraption();
    gizmo.gizmoTime()->setCountdownInSeconds(1);
}

void requestReset()
{
    const Ref<SaveManager> saves = SaveManager::instance();
    const Ref<Hold> saveBlock = saves->blockSaving();
    Backend::instance()->request("service/reset",
        Value::record({{"platform", saves->platform()}, {"platformId", saves->userId()}}),
        unowned([saveBlock](const Response&) {
            SaveManager::instance()->stopSaving();
            CoreEngine::requestRestart();
        }),
        unowned([saveBlock](const Response&) {
            saveBlock->dispose();
            DialogUtil::instance()->oneButtonConfirmation(
                {.title = "RESET FAILED", .message = "SOEMTHING WENT WRONG DURING RESET", .button = "DANG"});
        }));
}

} // namespace

void resetQuests()
{
    QuestManager::instance()->resetActiveQuests();
    LimitedTimeQuestManager::instance()->resetActiveQuests();
}

void skipQuests()
{
    QuestManager::instance()->completeActiveQuests();
    LimitedTimeQuestManager::instance()->completeActiveQuests();
}

void levelUp()
{
    if (const Ref<PlayerLevelData> next = PlayerLevelData::getLevelDataForLevel(player()->level() + 1))
        player()->addExperience(next->xp - player()->experience(), "cheat");
}

void popSlackersAndGizmos()
{
    for (const Ref<WorkerInfo>& slacker : player()->getSlackers()) {
        if (slacker->isMaintenanceRequired())
            slacker->setUseCount(0);
        finishSoon(*slacker);
    }
    for (const Ref<GizmoInfo>& gizmo : std::vector(player()->gizmos()->all())) {
        if (gizmo->needsMaintenance())
            gizmo->resetUseCount();
        finishSoon(*gizmo);
    }
}

void forceMaintenance()
{
    for (const Ref<WorkerInfo>& slacker : player()->getSlackers())
        if (const SlackerData& rules = slacker->data()->slackerData; rules.hasUseLimit()) {
            slacker->setUseCount(rules.maintenanceCount - 1);
            finishSoon(*slacker);
        }
    for (const auto& [key, buildings] : player()->contraptions().entries())
        for (const Ref<ContraptionInfo>& building : buildings)
            building->forceMaintenanceState();
    for (const Ref<GizmoInfo>& gizmo : std::vector(player()->gizmos()->all())) {
        gizmo->forceMaintenceState();
        finishSoon(*gizmo);
    }
}

void popWaterPumps()
{
    for (const Ref<PlotInfo>& plot : plotsOf(*player()))
        if (plot->hasPlant() && !plot->canHarvestPlant() && plot->nextWaterTime() > 0)
            plot->setNextWaterTime(std::floor(CoreEngine::currentTime().millis / 1000));
}

void clearGrowOp()
{
    if (!CoreEngine::isVisiting()) {
        for (const Ref<PlotInfo>& plot : plotsOf(*player()))
            plot->removePlant();
        player()->growOpPlotsRequireUpdate = true;
        const auto update = make<PlayerInfoUpdateEventData>();
        update->clearedGrowOpPlants = true;
        announce(update);
    }
    removeCurrentMites();
}

void zodavBuyOut()
{
    for (int slot = 0; slot < std::ssize(player()->dispensary()->slots()); ++slot)
        player()->socialActions()->sellItemToNpc(slot);
}

void resetZodavDispensary()
{
    PlayerInfo::zeziriDispensaryRefresh()->setCountdownInSeconds(1);
}

void resetSpiderMites()
{
    for (const Ref<SpiderMiteInfo>& mites : spiderMites()) {
        mites->intervalCount = 0;
        mites->rewards = {};
    }
    removeCurrentMites();
}

void hurrySpiderMites()
{
    if (!CheatToggles::instance()->fastSpiderMitesEnabled)
        return;
    for (const Ref<SpiderMiteInfo>& mites : spiderMites())
        mites->nextIntervalTime->setCountdownInSeconds(1);
    for (const Ref<SpiderMiteInfo>& mites : spiderMites())
        mites->checkForSpiderMites();
}

void resetHelps()
{
    CoreEngine::playerInfo()->socialActions()->resetFriendActions();
}

void resetHelpRequests()
{
    CoreEngine::playerInfo()->socialActions()->resetHelpRequestTimer();
}

void softRestart()
{
    CoreEngine::requestRestart(CoreEngine::Restart::partial);
}

void resetAccount()
{
    DialogUtil::instance()->twoButtonConfirmation({.title = "RESET ACCOUNT",
        .message = "ARE YOU SURE YOU WANT TO RESET?",
        .accept = "YES",
        .onAccept = unowned([] { requestReset(); })});
}

void resetFreeChests()
{
    player()->gachaChest()->resetFreeChestIntervals();
}

void playRewardedVideo()
{
    VideoAdManager::instance()->playAd(unowned([] { Debugger::log("CheatDialog", "Ad Complete!"); }),
        unowned([] { Debugger::log("CheatDialog", "Ad Closed"); }), "DefaultRewardedVideo");
}

} // namespace zezuvuro::cheats
