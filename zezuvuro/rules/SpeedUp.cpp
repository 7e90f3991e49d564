#include "zezuvuro/rules/SpeedUp.h"

#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <cmath>

namespace zezuvuro {

namespace {

Ref<UpgradeInfo> upgrades()
{
    return CoreEngine::playerInfo()->upgradeInfo();
}

SpeedUp production(const Ref<Countdown>& countdown, int totalSeconds, double pricePerSecond, std::string subSource)
{
    return {.countdown = countdown,
        .totalSeconds = totalSeconds,
        .pricePerSecond = pricePerSecond,
        .minPrice = 1,
        .source = std::string(ContraptionInfo::SOURCE_PRODUCTION_SPEEDUP),
        .subSource = std::move(subSource)};
}

SpeedUp resupply(const Ref<Countdown>& countdown, int totalSeconds, std::string subSource)
{
    return {.countdown = countdown,
        .totalSeconds = totalSeconds,
        .pricePerSecond = TweakableData::getUpgradeSpeedUpCostPerSecond(),
        .content = "SPEED_UP_MAINTENANCE",
        .source = std::string(ContraptionInfo::SOURCE_MAINTENANCE_SPEED_UP),
        .subSource = std::move(subSource)};
}

VideoCut videoCutOf(const ContraptionInfo& contraption)
{
    const std::string& key = contraption.data()->key();
    if (key == "raccoon")
        return VideoCut::ofKind("Raccoon", contraption.isRunning() ? "raccoonSpeedUp" : "raccoonMaintenaceSpeedUp");
    if (!contraption.isRunning())
        return VideoCut::ofKind("ContraptionMaintenance", "contraptionMaintenanceSpeedUp");
    // Each product has its own tunables: "BakerySlot2".
    return VideoCut::ofKind(
        concat({toUpperCase(key.substr(0, 1)), key.substr(1), "Slot", contraption.activeSlotId().value + 1}),
        key + "ProductionSpeedUp");
}

} // namespace

// The waits

SpeedUp SpeedUp::ofRunningUpgrade()
{
    const Ref<IUpgradeIdentifier> running = upgrades()->currentUpgrade();
    if (!running)
        throw Error("No upgrade runs that could be sped up.");
    SpeedUp terms{.countdown = upgrades()->timeRemaining(),
        .totalSeconds = upgrades()->totalUpgradeSeconds(),
        .pricePerSecond = TweakableData::getUpgradeSpeedUpCostPerSecond(),
        .upgrade = running};
    if (running->type() == IUpgradeIdentifier::TYPE_OBSTACLE) {
        terms.video = VideoCut::ofKind("Obstacle", "obstacleSpeedUp");
        terms.title = "DIALOG_REMOVE_SPEED_UP_TITLE";
        terms.content = "DIALOG_REMOVE_SPEED_UP_CONTENT";
        terms.button = "REMOVE_DIALOG_REMOVE";
    } else {
        terms.video = VideoCut::ofUpgrade(running);
        terms.title = "DIALOG_UPGRADE_SPEED_UP_TITLE";
        terms.content = "DIALOG_UPGRADE_SPEED_UP_CONTENT";
        terms.button = "UPGRADE_DIALOG_UPGRADE";
    }
    return terms;
}

SpeedUp SpeedUp::ofContraption(const ContraptionInfo& contraption)
{
    SpeedUp terms;
    if (contraption.isRunning()) {
        terms = production(contraption.stateTime(), contraption.getTotalTimeInSeconds(),
            contraption.data()->getSpeedUp(contraption.activeSlotId().value), contraption.subSourceId());
        terms.itemName = contraption.typedId();
    } else if (contraption.isInMaintenance()) {
        terms = resupply(contraption.stateTime(), contraption.getTotalTimeInSeconds(), contraption.subSourceId());
        terms.itemName = contraption.data()->translatedName();
        if (contraption.data()->key() == "raccoon")
            terms.content = "SPEED_UP_MAINTENANCE_RACCOON";
    } else {
        throw Error(contraption.typedId(), " has no wait that could be sped up.");
    }
    terms.video = videoCutOf(contraption);
    return terms;
}

SpeedUp SpeedUp::ofGizmo(const GizmoInfo& gizmo)
{
    const Ref<GizmoLevelData> level = gizmo.currentLevelData();
    const bool isResupply = gizmo.isInMaintenance();
    SpeedUp terms = isResupply
        ? resupply(gizmo.gizmoTime(), level->maintanceTime, gizmo.subSourceId())
        : production(gizmo.gizmoTime(), level->collectDelay, level->speedUp, gizmo.subSourceId());
    terms.minPrice = 1;
    terms.video = VideoCut::ofKind("Gizmo", isResupply ? "gizmoTileMaintenanceSpeedUp" : "gizmoTileSpeedUp");
    terms.button = "OKAY";
    return terms;
}

SpeedUp SpeedUp::ofSlacker(const WorkerInfo& worker)
{
    const SlackerData& slacker = worker.data()->slackerData;
    SpeedUp terms = production(worker.slackerTime(), slacker.runTime, slacker.speedUp, worker.subSourceId());
    terms.video = VideoCut::ofKind("Slacker", "slackerTileSpeedUp");
    return terms;
}

SpeedUp SpeedUp::ofBusStop()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    SpeedUp terms{.countdown = player->busStopWorkerCountdown(),
        .totalSeconds = TweakableData::getTweakableAsInt("busStopWorkerCooldownSeconds"),
        .pricePerSecond = TweakableData::getBusStopSpeedupCost(),
        .video = VideoCut::ofKind("BusStop", "busStopCooldownSpeedUp"),
        .title = "BUS_STOP_WORKER_SPEED_UP_TITLE",
        .button = "UPGRADE_DIALOG_UPGRADE",
        .source = "busStopSpeedUp"};
    terms.content =
        Localization::parse("BUS_STOP_WORKER_SPEED_UP_CONTENT", {{"minute", std::ceil(terms.secondsLeft() / 60)}});
    terms.finish = unowned([player, terms] {
        const int paid = terms.price();
        const bool wasEmpty = player->busStopWorkerId() == PlayerInfo::nobody;
        if (wasEmpty)
            player->setRandomBusStopWorker();
        if (!wasEmpty || player->busStopWorkerId() == PlayerInfo::nobody)
            player->addCurrency(PlayerInfo::CURRENCY_ZIZAZUVI, paid, {.source = terms.source});
    });
    return terms;
}

// The rules

double SpeedUp::secondsLeft() const
{
    if (countdown->isDisposed() || countdown->finished() || (upgrade && upgrade != upgrades()->currentUpgrade()))
        return 0;
    return std::max(0.0, countdown->timeLeftInSeconds());
}

int SpeedUp::price() const
{
    const double seconds = secondsLeft();
    return seconds > 0 ? std::max(minPrice, toInt32(std::ceil(seconds * pricePerSecond))) : 0;
}

int SpeedUp::secondsPerVideo() const
{
    // The same number in two ways, which differ by a second: 29 % of 100 s are 28 s for an upgrade, whose record counts
    // so, and 29 s for all other waits.
    const double share = upgrade ? totalSeconds * (video.percent / 100.0) : totalSeconds * 1.0 * video.percent / 100;
    return std::max(toInt32(share), video.minSeconds);
}

void SpeedUp::cutByVideo() const
{
    if (secondsLeft() <= 0)
        return;
    if (upgrade)
        upgrades()->reduceUpgradeTime(video.percent / 100.0, video.minSeconds);
    else
        countdown->partialFastForwardInMillis(secondsPerVideo() * 1000.0);
    flagForSave();
}

void SpeedUp::buy(int zizazuvi) const
{
    if (secondsLeft() <= 0)
        return;
    if (upgrade)
        return upgrades()->speedUpUpgrade(zizazuvi);
    SaveManager::Operation operation;
    CoreEngine::playerInfo()->removeCurrency(PlayerInfo::CURRENCY_ZIZAZUVI, zizazuvi,
        {.source = source, .subSource = subSource, .itemName = itemName, .itemAmount = itemName.empty() ? 0 : 1});
    if (finish)
        finish();
    else
        countdown->fastForward();
}

} // namespace zezuvuro
