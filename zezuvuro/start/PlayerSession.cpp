#include "zezuvuro/start/PlayerSession.h"

#include "corvex/analytics/AnalyticLoggerFactory.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/core/AutoErrorHandler.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/analytics/FirebaseLogger.h"
#include "zezuvuro/core/jobs/JobBoardEffectorManager.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/links.h"
#include "zezuvuro/core/messages/DailyRewardReminder.h"
#include "zezuvuro/core/messages/MessageManager.h"
#include "zezuvuro/core/messages/NewsItemManager.h"
#include "zezuvuro/core/messages/OneTimeTriggerManager.h"
#include "zezuvuro/core/PlantManager.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/save/ReplyReaders.h"
#include "zezuvuro/core/save/SavedParts.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/social/NeighbourNews.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/core/store/ChestOpener.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/DeruvaDazeInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/serialization/worker/DezoInfo.h"
#include "zezuvuro/data/static/ContraptionData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/ui/flow/LevelUpQueue.h"

#include <set>
#include <sstream>

namespace zezuvuro {

namespace {

constexpr int levelOfDailyStarterPack = 4;

void addAnalyticLoggers()
{
    const Ref<AnalyticLoggerFactory> factory = AnalyticLoggerFactory::instance();
    factory->add("firebase", [] { return Ref<IAnalyticLogger>(make<FirebaseLogger>()); });
    constexpr std::string_view tunable = "analyticsLoggers";
    std::istringstream list(
        TweakableData::hasTweakable(tunable) ? TweakableData::getTweakableAsString(tunable) : "quenta");
    std::set<std::string> keys;
    for (std::string key; std::getline(list, key, ',');)
        keys.insert(key);
    if (Corvex::properties().debugMode)
        keys.insert("debug");
    for (const std::string& key : keys)
        try {
            if (const Ref<IAnalyticLogger> logger = factory->construct(key))
                AnalyticsManager::instance()->addLogger(logger);
        } catch (const Error& error) {
            Debugger::logWarning("PlayerSession", "Nothing is counted by \"", key, "\": ", error.message());
        }
}

void queueMessage(const Value& message)
{
    MessageManager::instance()->appendMessages(Value::record({{toText(message["messageId"]), message}}));
}

void queueNews(const PlayerInfo& player)
{
    constexpr std::string_view type = MessageManager::MESSAGE_OF_THE_DAY;
    if (!player.hasSeenNews(NewsItemManager::instance()->messageId()))
        queueMessage(Value::record({{"type", type}, {"priority", 3}, {"messageId", type}}));
}

/// Farms from the time before there were workers have got one for each building.
void queueNoteOnInitialWorkers(const PlayerInfo& player)
{
    constexpr std::string_view trigger = OneTimeTriggerManager::INITIAL_WORKERS_POPUP;
    if (!OneTimeTriggerManager::instance()->getTrigger(trigger))
        return;
    std::string names;
    for (const auto& [key, buildings] : player.contraptions().entries()) {
        if (buildings.empty() || !buildings.front()->hasInitialWorker())
            continue;
        if (!names.empty())
            names += Localization::translate("INITIAL_WORKERS_CONTRAPTION_NAME_LIST_SEPERATOR");
        names += Localization::translate(key);
    }
    queueMessage(Value::record({{"type", MessageManager::INFO_TEXT}, {"priority", 6}, {"messageId", trigger},
        {"oneTimeTrigger", trigger}, {"messageText", "INITIAL_WORKERS_AWARDED_MESSAGE"},
        {"messageData", Value::record({{"contraptionList", names}})}}));
}

} // namespace

void PlayerSession::prepare()
{
    CoreEngine::setPlayerInfo(make<PlayerInfo>());
    SocialManager::instance()->setup();
    addAnalyticLoggers();
    for (const Ref<QuentaErrorEvent>& event : std::exchange(AutoErrorHandler::instance()->getErrorEvents(), {}))
        sendAnalytic(event);
}

void PlayerSession::restore(const Value& reply)
{
    JobBoardEffectorManager::instance()->init(KarmaManager::instance(), LimitedTimeQuestManager::instance());
    SavedParts::restore(reply["user"]["userData"]);
    readLoadReply(reply);
    keepSupportId();
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    player->jobList()->activateJobDisposalTimers();
    player->activateBusStopWorkerCountdown();
    player->dezoInfo()->activateDezoCountdown();
    player->renewLostSlackerQuests();
    PlantManager::instance()->init();
    player->homeSpiderMites()->init();
    if (!AnalyticsManager::instance()->sessionStarted()) {
        sendAnalytic(make<QuentaSessionBeginEvent>());
        sendAnalytic(make<QuentaUserUpdateEvent>());
    }
    SaveManager::instance()->completeLoad();
}

void PlayerSession::begin()
{
    CoreEngine::setCountdownsHeld(false);
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    player->vehicles()->activateCountdown();
    LimitedTimeQuestManager::instance()->removeExpiredQuests();
    player->removeExpiredGifts();
    ChestOpener::instance()->openNext();
    player->checkForLevelUp();
    player->deruvaDazeInfo()->activate();
    Trade::repeatLostAdverts();
    NeighbourNews::instance()->ask();
    queueNews(*player);
    queueNoteOnInitialWorkers(*player);
    MessageManager::instance()->activate(); // Shows the most urgent one, so all have to be there by now.
    ZeZuvuroSounds::updateMusic();

    const Ref<AutoErrorHandler> recovery = AutoErrorHandler::instance();
    for (const std::string& source : std::vector(recovery->getActionSources()))
        sendAnalytic(make<QuentaActionEvent>("Cache Cleared", source));
    recovery->clearActionSources();
}

void PlayerSession::greet()
{
    LevelUpQueue::instance()->showNextLevelUpDialog();
    SocialManager::instance()->payPendingConnectReward();
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (!TutorialManager::instance()->hasActiveTutorials())
        player->checkDailyRewards({.showImmediately = true});
    DailyRewardReminder::instance()->start();
    if (player->canShowDailyStarterPack() && player->level() >= levelOfDailyStarterPack
        && !PurchasableItemManager::instance()->isStarterPackBought()) {
        sendAnalytic(make<QuentaActionEvent>("starterpackPopup", "daily"));
        CoreEngine::showStarterPack(false);
    }
    player->upgradeInfo()->activateCountdown(); // If it has ended meanwhile, its news come after the greetings.
}

void PlayerSession::end(CoreEngine::Restart restart)
{
    guard([] { CoreEngine::endVisit(); });
    const Ref<SaveManager> saves = SaveManager::instance();
    saves->init(std::string(saves->userId()), std::string(saves->platform()));
    SavedParts::end();
    SocialManager::instance()->reset();

    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (restart == CoreEngine::Restart::partial) {
        guard([&] { player->reset(); });
        return;
    }
    MessageManager::instance()->reset();
    NewsItemManager::instance()->reset();
    if (player)
        guard([&] { player->dispose(); });
    CoreEngine::setPlayerInfo(nullptr);
}

} // namespace zezuvuro
