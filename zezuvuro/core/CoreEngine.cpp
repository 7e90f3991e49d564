#include "zezuvuro/core/CoreEngine.h"

#include "base/Convert.h"
#include "base/Doubtful.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/Corvex.h"
#include "zezuvuro/core/messages/MessageManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"

namespace zezuvuro {

namespace {

/// Gives definitions access to the own player.
struct EnginePlayer : CurrentPlayer {
    const PlayerView& ownPlayer() const override
    {
        Ref<PlayerInfo> player = CoreEngine::playerInfo();
        return player ? *player : CurrentPlayer::ownPlayer();
    }
};

} // namespace

Ref<PlayerInfo> CoreEngine::currentFarmPlayerInfo()
{
    Ref<PlayerInfo> visited = visitingFriendInfo();
    return visited ? visited : playerInfo();
}

void CoreEngine::setPlayerInfo(Ref<PlayerInfo> player)
{
    AnalyticsManager::instance()->setUser(player);
    Runtime::current().provide<CurrentPlayer>(make<EnginePlayer>());
    instance()->_playerInfo = std::move(player);
}

void CoreEngine::setVisitingFriendInfo(Ref<PlayerInfo> visited)
{
    instance()->_visitingFriendInfo = std::move(visited);
}

void CoreEngine::beginVisit(const Ref<PlayerInfo>& visited)
{
    if (visited != visitingFriendInfo())
        endVisit();
    setVisitingFriendInfo(visited);
    instance()->rebuildFarm = true;
}

void CoreEngine::endVisit()
{
    if (const Ref<PlayerInfo> visited = std::exchange(instance()->_visitingFriendInfo, nullptr)) {
        instance()->rebuildFarm = true;
        visited->dispose();
    }
}

GameTime CoreEngine::currentTime()
{
    return {Corvex::properties().serverTime};
}

void CoreEngine::setCurrentTime(GameTime time)
{
    Corvex::properties().serverTime = time.millis;
}

void CoreEngine::requestRestart(Restart kind)
{
    Ref<CoreEngine> engine = instance();
    if (!engine->_isRestarting && engine->_requestedRestart != Restart::full)
        engine->_requestedRestart = kind;
}

bool CoreEngine::isAllowedLanguage(std::string_view code)
{
    return std::ranges::count(instance()->allowedLanguages, code) > 0;
}

void CoreEngine::showStarterPack(bool showImmediately)
{
    constexpr std::string_view type = MessageManager::STARTERPACK;
    const Value message = Value::record({{"type", type}, {"priority", 5}, {"messageId", type}});
    MessageManager::instance()->appendMessages(Value::record({{type, message}}), showImmediately);
}

void CoreEngine::updatePotbuckPipeData(const Value& pipe, const Value& pipeUser)
{
    const Value amounts = member(pipe, "accumulationData");
    const auto amount = [&](std::string_view action) { return toInt(member(amounts, action)); };
    potbuckPipeVersion = toInt(member(pipe, "version"));
    potbuckPipeResupplyContraption = amount("resupplyContraption");
    potbuckPipeResupplyGizmo = amount("resupplyGizmo");
    potbuckPipeResupplyWorker = amount("resupplyWorker");
    if (pipeUser.isRecord()) {
        potbuckPipeBalance.setValue(toNumber(pipeUser["potbuckBalance"]));
        potbuckPipeLastAccumulationTime = toNumber(pipeUser["lastAccumulationTime"]);
    }
}

void CoreEngine::logFirstActionAfterTutorial(std::string_view action, bool clearStatus)
{
    Ref<PlayerInfo> player = playerInfo();
    if (!player || player->analyticState == PlayerInfo::ANALYTIC_STATE_NONE)
        return;
    const bool isReload = player->analyticState == PlayerInfo::ANALYTIC_STATE_FIRST_ACTION_PENDING_RELOAD;
    AnalyticsManager::instance()->sendSimple(
        "post_tutorial_first_action", Value::record({{"action", action}, {"reload", isReload}}));
    if (clearStatus)
        player->analyticState = PlayerInfo::ANALYTIC_STATE_NONE;
}

} // namespace zezuvuro
