#include "zezuvuro/data/serialization/growOp/SpiderMiteInfo.h"

#include "base/Fields.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CheatToggles.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/serialization/growOp/plotsOf.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/SpiderMiteData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

namespace {

/// Null if the settings have none.
Ref<SpiderMiteRewardPool> rewardsOf(std::string_view kind)
{
    const Ref<SpiderMiteRewardPoolData> pool = SpiderMiteRewardPoolData::getPoolDataByType(kind);
    return pool ? make<SpiderMiteRewardPool>(pool) : nullptr;
}

/// Plots on which a mite can appear.
std::vector<Ref<PlotInfo>> placesForMites(const PlayerInfo& farm)
{
    std::vector<Ref<PlotInfo>> places = plotsOf(farm);
    std::erase_if(places, [](const Ref<PlotInfo>& plot) {
        return !plot->hasPlant() || plot->plantData()->isMysterySeed || plot->canHarvestPlant()
            || plot->potentialSpiderMiteReward();
    });
    return places;
}

bool hasPendingSpiderMiteReward(const PlayerInfo& farm)
{
    return std::ranges::any_of(
        plotsOf(farm), [](const Ref<PlotInfo>& plot) { return !!plot->potentialSpiderMiteReward(); });
}

} // namespace

SpiderMiteInfo::SpiderMiteInfo(PlayerInfo& player, Place place)
    : nextIntervalTime(own(make<Countdown>(method<&SpiderMiteInfo::onIntervallComplete>(this))))
    , _player(&player)
    , _place(place)
    , _intervalResetTime(own(make<Countdown>()))
{
}

Ref<PlayerInfo> SpiderMiteInfo::farm() const
{
    const Ref<PlayerInfo> player = _player.lock();
    if (!player || !player->isOwn() || CoreEngine::isVisiting() == (_place == Place::home))
        return nullptr;
    return CoreEngine::currentFarmPlayerInfo();
}

// Coming

void SpiderMiteInfo::init()
{
    checkForSpiderMites();
    if (!hasSpawnedSpiderMite())
        return;
    if (Ref<PlotInfo> plot = _player->getPlotInfo(growOpFloor, plotInfoIndex))
        plot->spiderMiteSpawned = true;
    globalEvents()->dispatch(Events::UPDATE_GROW_OP_TILE_NOTIFICATIONS);
}

void SpiderMiteInfo::checkForSpiderMites()
{
    const Ref<PlayerInfo> shownFarm = farm();
    if (!shownFarm)
        return;
    if (hasSpawnedSpiderMite()) {
        Ref<PlotInfo> plot = shownFarm->getPlotInfo(growOpFloor, plotInfoIndex);
        if (!plot || !plot->hasPlant()) // Without its plant it is gone, and must not prevent others.
            spawn(FloorIndex(0), noPlot);
        else
            plot->spiderMiteSpawned = true; // The record of a visited farm may be a newer one, which has no mark.
    }
    if (nextIntervalTime->finished() && canSpawnSpiderMite())
        spawnSpiderMite();
}

bool SpiderMiteInfo::canSpawnSpiderMite()
{
    const Ref<PlayerInfo> shownFarm = farm();
    Ref<SpiderMiteRuleData> rules = SpiderMiteRuleData::getRulesByType(kind());
    if (!rules) {
        Debugger::logWarning(this, "Could not find SpiderMite Rules"); // None come.
        return false;
    }
    const bool isAllowed = shownFarm && !(_place == Place::home && hasPendingSpiderMiteReward(*shownFarm))
        && !hasSpawnedSpiderMite() && !placesForMites(*shownFarm).empty()
        && TweakableData::getTweakableAsBoolean("spidermitesActive");
    if (_intervalResetTime->finished()) {
        intervalCount = 0;
        _intervalResetTime->setCountdownInSeconds(rules->intervalReset);
        flagForSave();
    }
    if (!isAllowed && nextIntervalTime->finished())
        waitForNext();
    return isAllowed && nextIntervalTime->finished();
}

void SpiderMiteInfo::spawnSpiderMite()
{
    if (const auto pool = rewardsOf(kind()); !pool || pool->getAllAvailableEntryIds().empty()) {
        waitForNext();
        flagForSave();
        Debugger::logWarning(this, "Could not spawn spider mite");
        return;
    }
    const std::vector<Ref<PlotInfo>> places = placesForMites(*farm());
    const double place = NumberUtils::randomRange(0, static_cast<double>(places.size()) - 1);
    Ref<PlotInfo> plot = places.at(static_cast<std::size_t>(place));
    spawn(plot->floorIndex(), plot->plotIndex());
    plot->spiderMiteSpawned = true;
    flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    update->spiderMiteSpawned = true;
    announce(update);
    globalEvents()->dispatch(Events::UPDATE_GROW_OP_TILE_NOTIFICATIONS);
}

void SpiderMiteInfo::spawn(FloorIndex floor, int plotIndex)
{
    growOpFloor = floor;
    plotInfoIndex = plotIndex;
}

void SpiderMiteInfo::waitForNext()
{
    const Ref<SpiderMiteRuleData> rules = SpiderMiteRuleData::getRulesByType(kind());
    if (!rules)
        return; // None come until the settings have them again.
    const bool isFast = CheatToggles::instance()->fastSpiderMitesEnabled;
    nextIntervalTime->setCountdownInSeconds(isFast ? 0 : rules->getNextIntervalTimeInSeconds(intervalCount));
}

// Going

Ref<PendingSpiderMiteRewardData> SpiderMiteInfo::collect()
{
    const Ref<SpiderMiteRewardPool> pool = rewardsOf(kind());
    const std::string rewardId = pool ? pool->getRandomEntryId() : "";
    Ref<SpiderMiteRewardData> reward = SpiderMiteRewardData::getSpiderMiteRewardData(rewardId);
    if (!reward) {
        Debugger::logWarning(this, "No available spider mite awards");
        return nullptr;
    }
    const int room = _player->getStorageCapacity() - _player->getNumItemsInStorage();
    auto award = make<AwardData>(reward->type, reward->item, reward->rollQuantity(room));
    const bool isFull = (reward->type == "storage" && !_player->hasRoomInStorage())
        || (reward->type == "stash" && !_player->hasRoomInStash());
    return make<PendingSpiderMiteRewardData>(rewardId, award, _place != Place::home || !isFull);
}

void SpiderMiteInfo::claimSpiderMiteReward(const Ref<PendingSpiderMiteRewardData>& reward)
{
    SaveManager::Operation operation;
    _player->award(reward->awardData, {.source = PlayerInfo::SOURCE_SPIDER_MITE_REWARD});
    const Reward* granted = rewards.find(reward->rewardId);
    rewards.set(reward->rewardId, {(granted ? granted->count : 0) + 1, CoreEngine::currentTime().seconds()});
    removeSpiderMite();
}

void SpiderMiteInfo::removeSpiderMite()
{
    const double now = std::floor(CoreEngine::currentTime().seconds());
    for (const auto& [rewardId, granted] : std::vector(rewards.entries())) {
        Ref<SpiderMiteRewardData> reward = SpiderMiteRewardData::getSpiderMiteRewardData(rewardId);
        if (reward && reward->intervalMax > 0 && reward->intervalSeconds > 0 && granted.count >= reward->intervalMax
            && now - granted.time > reward->intervalSeconds)
            rewards.set(rewardId, {0, granted.time});
    }
    flagForSave();
    if (!hasSpawnedSpiderMite()) // A reward is often taken after its mite has ended.
        return;
    spawn(FloorIndex(0), noPlot);
    ++intervalCount;
    waitForNext();
}

// The saved record

Value SpiderMiteInfo::serialize() const
{
    Value record = writeFields(*this);
    Value granted = Value::record();
    for (const auto& [rewardId, reward] : rewards.entries())
        granted.set(rewardId, Value::record({{"count", reward.count}, {"time", reward.time}}));
    record.set("rewards", granted);
    return record;
}

void SpiderMiteInfo::deserialize(const Value& saved)
{
    readFields(*this, saved);
    for (const auto& [rewardId, reward] : saved["rewards"].entries())
        if (reward.isRecord())
            rewards.set(rewardId, {toInt(reward["count"]), toNumber(reward["time"])});
}

} // namespace zezuvuro
