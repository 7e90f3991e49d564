#include "zezuvuro/data/serialization/growOp/SpiderMiteInfo.h"

#include "base/Fields.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CheatToggles.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/SpiderMiteData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

namespace {

std::string_view kindOf(bool isHome)
{
    return isHome ? "home" : "visitor";
}

/// Throws if there are none.
Ref<SpiderMiteRuleData> rulesOf(bool isHome)
{
    return StaticDataManager::instance()->getStaticData<SpiderMiteRuleData>(kindOf(isHome));
}

Ref<SpiderMiteRewardPool> rewardsOf(bool isHome)
{
    return make<SpiderMiteRewardPool>(SpiderMiteRewardPoolData::getPoolDataByType(kindOf(isHome)));
}

std::vector<Ref<PlotInfo>> plotsOnScreen()
{
    std::vector<Ref<PlotInfo>> plots;
    for (const Ref<GrowOpFloorInfo>& floor : CoreEngine::currentFarmPlayerInfo()->growOpFloors())
        plots.insert(plots.end(), floor->plotList().begin(), floor->plotList().end());
    return plots;
}

/// Plots on which a mite can appear.
std::vector<Ref<PlotInfo>> placesForMites()
{
    std::vector<Ref<PlotInfo>> places = plotsOnScreen();
    std::erase_if(places, [](const Ref<PlotInfo>& plot) {
        return !plot->hasPlant() || plot->plantData()->isMysterySeed || plot->canHarvestPlant()
            || plot->potentialSpiderMiteReward();
    });
    return places;
}

bool hasPendingSpiderMiteReward()
{
    return std::ranges::any_of(
        plotsOnScreen(), [](const Ref<PlotInfo>& plot) { return !!plot->potentialSpiderMiteReward(); });
}

} // namespace

SpiderMiteInfo::SpiderMiteInfo()
    : nextIntervalTime(own(make<Countdown>(method<&SpiderMiteInfo::onIntervallComplete>(this))))
    , _intervalResetTime(own(make<Countdown>()))
{
}

// Coming

void SpiderMiteInfo::init(const Ref<PlayerInfo>& player)
{
    checkForSpiderMites();
    if (!hasSpawnedSpiderMite())
        return;
    if (Ref<PlotInfo> plot = player->getPlotInfo(growOpFloor, plotInfoIndex))
        plot->spiderMiteSpawned = true;
    globalEvents()->dispatch(Events::UPDATE_GROW_OP_TILE_NOTIFICATIONS);
}

void SpiderMiteInfo::checkForSpiderMites()
{
    if (CoreEngine::playerInfo()->currentFarmSpiderMites() != this)
        return;
    if (hasSpawnedSpiderMite()) {
        Ref<PlotInfo> plot = CoreEngine::currentFarmPlayerInfo()->getPlotInfo(growOpFloor, plotInfoIndex);
        if (!plot || !plot->hasPlant()) // Without its plant it is gone, and must not prevent others.
            spawn(FloorIndex(0), noPlot);
    }
    const bool isHome = !CoreEngine::isVisiting();
    if (nextIntervalTime->finished() && canSpawnSpiderMite(isHome))
        spawnSpiderMite(isHome);
}

bool SpiderMiteInfo::canSpawnSpiderMite(bool isHome)
{
    Ref<SpiderMiteRuleData> rules = SpiderMiteRuleData::getRulesByType(kindOf(isHome));
    if (!rules) {
        Debugger::logError(this, "Could not find SpiderMite Rules");
        return false;
    }
    const bool isAllowed = !(isHome && hasPendingSpiderMiteReward()) && !hasSpawnedSpiderMite()
        && !placesForMites().empty() && TweakableData::getTweakableAsBoolean("spidermitesActive");
    if (_intervalResetTime->finished()) {
        intervalCount = 0;
        _intervalResetTime->setCountdownInSeconds(rules->intervalReset);
        flagForSave();
    }
    if (!isAllowed && nextIntervalTime->finished())
        waitForNext(*rules);
    return isAllowed && nextIntervalTime->finished();
}

void SpiderMiteInfo::spawnSpiderMite(bool isHome)
{
    if (rewardsOf(isHome)->getAllAvailableEntryIds().empty()) {
        waitForNext(*rulesOf(isHome));
        flagForSave();
        Debugger::logWarning(this, "Could not spawn spider mite");
        return;
    }
    const std::vector<Ref<PlotInfo>> places = placesForMites();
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

void SpiderMiteInfo::waitForNext(const SpiderMiteRuleData& rules)
{
    const bool isFast = CheatToggles::instance()->fastSpiderMitesEnabled;
    nextIntervalTime->setCountdownInSeconds(isFast ? 0 : rules.getNextIntervalTimeInSeconds(intervalCount));
}

// Going

Ref<PendingSpiderMiteRewardData> SpiderMiteInfo::collect(bool isHome)
{
    const std::string rewardId = rewardsOf(isHome)->getRandomEntryId();
    Ref<SpiderMiteRewardData> reward = SpiderMiteRewardData::getSpiderMiteRewardData(rewardId);
    if (!reward) {
        Debugger::logWarning(this, "No available spider mite awards");
        return nullptr;
    }
    Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const int room = player->getStorageCapacity() - player->getNumItemsInStorage();
    auto award = make<AwardData>(reward->type, reward->item, reward->rollQuantity(room));
    const bool isFull = (reward->type == "storage" && !player->hasRoomInStorage())
        || (reward->type == "stash" && !player->hasRoomInStash());
    return make<PendingSpiderMiteRewardData>(rewardId, award, !isHome || !isFull);
}

void SpiderMiteInfo::claimSpiderMiteReward(bool isHome, const Ref<PendingSpiderMiteRewardData>& reward)
{
    giveReward(reward->rewardId, reward->awardData, *rulesOf(isHome));
    flagForSave();
}

void SpiderMiteInfo::removeSpiderMite(bool isHome)
{
    reset(*rulesOf(isHome));
    flagForSave();
}

void SpiderMiteInfo::giveReward(std::string_view rewardId, const Ref<AwardData>& award, const SpiderMiteRuleData& rules)
{
    SaveManager::Operation operation;
    CoreEngine::playerInfo()->award(award, {.source = PlayerInfo::SOURCE_SPIDER_MITE_REWARD});
    const Reward* granted = rewards.find(rewardId);
    rewards.set(rewardId, {(granted ? granted->count : 0) + 1, CoreEngine::currentTime().seconds()});
    reset(rules);
}

void SpiderMiteInfo::reset(const SpiderMiteRuleData& rules)
{
    const double now = std::floor(CoreEngine::currentTime().seconds());
    for (const auto& [rewardId, granted] : std::vector(rewards.entries())) {
        Ref<SpiderMiteRewardData> reward = SpiderMiteRewardData::getSpiderMiteRewardData(rewardId);
        if (reward && reward->intervalMax > 0 && reward->intervalSeconds > 0 && granted.count >= reward->intervalMax
            && now - granted.time > reward->intervalSeconds)
            rewards.set(rewardId, {0, granted.time});
    }
    if (!hasSpawnedSpiderMite()) // A reward is often taken after its mite has ended.
        return;
    spawn(FloorIndex(0), noPlot);
    ++intervalCount;
    waitForNext(rules);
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
