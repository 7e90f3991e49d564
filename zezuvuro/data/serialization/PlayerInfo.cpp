#include "zezuvuro/data/serialization/PlayerInfo.h"

#include "corvex/Corvex.h"
#include "corvex/utils/NumberUtils.h"
#include "corvex/utils/Rndm.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/messages/MessageManager.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/dispensary/WorkshopInfo.h"
#include "zezuvuro/data/serialization/dispensary/ZeziriDispensary.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/RecordSigning.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"
#include "zezuvuro/data/serialization/SettingsInfo.h"
#include "zezuvuro/data/serialization/social/ConversationInfo.h"
#include "zezuvuro/data/serialization/social/DeruvaDazeInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/serialization/transform/TransformManager.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/serialization/worker/DezoInfo.h"
#include "zezuvuro/data/static/LandSegmentData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

/// Continues the saved sequence of random numbers. Multiples of the period would repeat one number for ever.
void seedRandomNumbers(const Value& saved)
{
    constexpr std::uint32_t period = 2147483647;
    const std::uint32_t seed = toUint32(toNumber(saved));
    Rndm::instance()->setSeed(
        seed > 1 && seed % period != 0 ? seed : static_cast<std::uint32_t>(NumberUtils::randomRange(1, period - 1)));
}

} // namespace

PlayerInfo::PlayerInfo()
    : PlayerProfile(*this)
    , PlayerHistory(*this)
    , PlayerProgress(*this)
    , PlayerWallet(*this)
    , PlayerInventory(*this)
    , PlayerRewards(*this)
    , PlayerGrowRoom(*this)
    , PlayerEmeraldPots(*this)
    , PlayerBuildings(*this)
    , PlayerWorkers(*this)
    , PlayerBusStop(*this)
    , PlayerDailyRewards(*this)
    , PlayerRollovers(*this)
{
}

void PlayerInfo::onConstruct()
{
    setUp();
}

void PlayerInfo::setUp()
{
    _transformManager = make<TransformManager>();
    _jobList = make<JobList>();
    _dispensary = make<DispensaryInfo>(*this);
    _workshop = make<WorkshopInfo>();
    _vehicles = make<VehicleInfo>();
    _socialActions = make<SocialActionInfo>(*this);
    _conversations = make<ConversationInfo>();
    PlayerDailyRewards::setUp();
    PlayerGrowRoom::setUp();
    PlayerEmeraldPots::setUp();
    _mysteryBox = make<MysteryBoxInfo>();
    _gachaChest = make<GachaChestInfo>();
    _deruvaDazeInfo = make<DeruvaDazeInfo>();
    _upgradeInfo = make<UpgradeInfo>();
    _settings = make<SettingsInfo>();
    _dezoInfo = make<DezoInfo>();
    _homeIsometricGridInfo = make<HomeScreenIsometricGridInfo>();
    PlayerBusStop::setUp();
    PlayerRollovers::setUp();
    PlayerWallet::setUp();
    globalEvents()->listen(Events::CURRENT_FARM_CHANGED, method<&PlayerInfo::onCurrentFarmChanged>(this));
}

void PlayerInfo::release()
{
    globalEvents()->unlisten(Events::CURRENT_FARM_CHANGED, method<&PlayerInfo::onCurrentFarmChanged>(this));
    PlayerProfile::release();
    PlayerHistory::release();
    PlayerProgress::release();
    PlayerInventory::release();
    PlayerGrowRoom::release();
    PlayerEmeraldPots::release();
    PlayerBuildings::release();
    PlayerWorkers::release();
    PlayerBusStop::release();
    PlayerRollovers::release();
    if (_zeziriDispensary)
        std::exchange(_zeziriDispensary, nullptr)->dispose();
    for (Ref<Object> record :
        std::initializer_list<Ref<Object>>{_jobList, _vehicles, _dispensary, _socialActions, _conversations, _dezoInfo,
            _mysteryBox, _gachaChest, _deruvaDazeInfo, _upgradeInfo, _homeIsometricGridInfo})
        record->dispose();
}

void PlayerInfo::reset()
{
    release();
    setUp();
}

void PlayerInfo::onDispose()
{
    release();
    Object::onDispose();
}

bool PlayerInfo::isOwn() const
{
    return CoreEngine::playerInfo() == this;
}

void PlayerInfo::onCurrentFarmChanged()
{
    if (isOwn())
        PlayerGrowRoom::onCurrentFarmChanged();
}

Ref<DispensaryInfo> PlayerInfo::dispensary() const
{
    return isZodav() ? zeziriDispensary() : _dispensary;
}

Ref<ZeziriDispensary> PlayerInfo::zeziri()
{
    return CoreEngine::playerInfo()->_zeziriDispensary;
}

Ref<DispensaryInfo> PlayerInfo::zeziriDispensary()
{
    return zeziri()->dispensary();
}

Ref<Countdown> PlayerInfo::zeziriDispensaryRefresh()
{
    return zeziri()->refresh();
}

bool PlayerInfo::zeziriDispensaryVisited()
{
    return zeziri()->isVisited;
}

void PlayerInfo::setZeziriDispensaryVisited(bool isVisited)
{
    zeziri()->isVisited = isVisited;
}

Ref<AwardData> PlayerInfo::getGizmoOutput(std::string_view gizmoId) const
{
    Ref<GizmoInfo> gizmo = gizmos()->getByDataId(gizmoId);
    return gizmo ? gizmo->output() : nullptr;
}

Value PlayerInfo::userStats() const
{
    std::size_t plots = 0, activePlots = 0;
    for (const Ref<GrowOpFloorInfo>& floor : growOpFloors()) {
        plots += floor->plotList().size();
        for (const Ref<PlotInfo>& plot : floor->plotList())
            activePlots += plot->hasPlant();
    }
    Value stats = Value::record({{"username", profileName}, {"coins", coins()}, {"zizazuvi", zizazuvi()},
        {"guano", guano()}, {"experience", experience()}, {"currentFloors", growOpFloors().size()},
        {"currentPlots", plots}, {"activePlots", activePlots}, {"stashLevel", stashLevel()},
        {"storageLevel", storageLevel()}, {"friends", SocialManager::instance()->facebookFriends().size()}});
    return Value::record({{"id", internalId()}, {"level", level()}, {"stats", stats}});
}

// The saved record

bool PlayerInfo::isFromNewerGame() const
{
    return _transformManager->isRecordNewer();
}

Value PlayerInfo::serialize() const
{
    Value record = Value::record(
        {{"dataTransform", _transformManager->serialize()}, {"randomSeed", Rndm::instance()->currentSeed()}});
    PlayerProfile::save(record);
    PlayerHistory::save(record);
    PlayerProgress::save(record);
    PlayerWallet::save(record);
    PlayerInventory::save(record);
    PlayerRewards::save(record);
    PlayerGrowRoom::save(record);
    PlayerEmeraldPots::save(record);
    PlayerBuildings::save(record);
    PlayerWorkers::save(record);
    PlayerBusStop::save(record);
    PlayerDailyRewards::save(record);
    PlayerRollovers::save(record);

    record.set("upgradeInfo", _upgradeInfo->serialize());
    record.set("plotList", _homeIsometricGridInfo->serialize());
    record.set("dispensary", _dispensary->serialize());
    if (_zeziriDispensary)
        record.set("zeziriDispensary", _zeziriDispensary->serialize());
    record.set("workshop", _workshop->serialize());
    record.set("vehicles", _vehicles->serialize());
    record.set("dezoInfo", _dezoInfo->serialize());
    record.set("mysteryBox", _mysteryBox->serialize());
    record.set("gachaChest", _gachaChest->serialize());
    record.set("settings", _settings->serialize());
    record.set("jobList", _jobList->serialize());
    record.set("socialActions", _socialActions->serialize());
    record.set("deruvaDazeInfo", _deruvaDazeInfo->serialize());
    record.set("viewedMessageIds", MessageManager::instance()->serialize());
    return record;
}

// The order counts: later steps look at what earlier ones have restored, and some draw random numbers.
void PlayerInfo::deserialize(const Value& saved)
{
    if (!saved.isRecord())
        throw Error("The saved farm is no record.");
    _transformManager->deserialize(saved["dataTransform"]);
    _transformManager->checkAndApplyTransform(saved);

    RestoreContext context;
    context.isOwn = isOwn();
    context.areUnsignedAllowed = areUnsignedAllowed();
    context.isWholePlayer = true;

    PlayerProgress::restore(saved);
    const Ref<Hold> earnedLevels = context.isOwn ? PlayerProgress::assumeEarnedLevels() : nullptr;
    PlayerProfile::restore(saved, context);
    PlayerHistory::restore(saved, context);
    PlayerWallet::restore(saved, context);
    PlayerInventory::restore(saved, context);
    seedRandomNumbers(saved["randomSeed"]);
    restoreFarm(saved, context);
    restoreRecords(saved, context);
    if (context.isOwn) {
        restoreOwnRecords(saved, context);
        completeFarm();
        PlayerRewards::restore(saved, context);
        for (const Ref<AwardData>& goods : context.returnedGoods)
            award(goods, {.source = "withdrawnProduct"});
        for (const Ref<PlotInfo>& plot : context.harvestedPlots)
            harvestPlant(plot);
    }
    updateEmeraldPotStatus(0, emeraldPotSecondsLeft());
}

/// Migrations leave workers and gizmos without signatures, and a developer's build signs everything anew.
bool PlayerInfo::areUnsignedAllowed() const
{
    return signsInsteadOfChecking() || _transformManager->hasApplied("LegacyWorkerTransform")
        || _transformManager->hasApplied("InitialWorkerTransform")
        || _transformManager->hasApplied("gizmoUpgradeTransform");
}

void PlayerInfo::restoreFarm(const Value& saved, RestoreContext& context)
{
    PlayerWorkers::restore(saved, context);
    PlayerBuildings::restoreGizmos(saved, context);
    PlayerGrowRoom::restoreFloors(saved, context);
    PlayerEmeraldPots::restore(saved);
    if (const Value map = saved["plotList"]; map.isRecord())
        _homeIsometricGridInfo->deserialize(map, context);
    PlayerBuildings::restoreContraptions(saved, context);
    PlayerBusStop::restore(saved, context);
}

void PlayerInfo::restoreRecords(const Value& saved, RestoreContext& context)
{
    const auto restore = [&](const char* key, const auto& record) {
        if (const Value value = saved[key]; value.isRecord()) // An empty one may come back as a list.
            record->deserialize(value);
    };
    restore("socialActions", _socialActions);
    restore("dispensary", _dispensary);
    if ((context.isOwn || saved["dispensary"].isRecord()) && _dispensary->slots().empty())
        for (int i = 0; i < TweakableData::getStartingDispensarySlots(); ++i)
            _dispensary->addSlot();
    restore("workshop", _workshop);
    restore("vehicles", _vehicles);
    PlayerGrowRoom::restoreMasteries(saved);
    if (context.isOwn) {
        restore("mysteryBox", _mysteryBox); // The draw of the daily rewards reads its counts.
        restore("gachaChest", _gachaChest);
    }
    PlayerDailyRewards::restore(saved, context);
}

void PlayerInfo::restoreOwnRecords(const Value& saved, RestoreContext& context)
{
    if (const Value upgrades = saved["upgradeInfo"]; upgrades.isRecord())
        _upgradeInfo->deserialize(upgrades);
    storeWorkersWithoutUpgrade();
    MessageManager::instance()->deserialize(saved["viewedMessageIds"]);
    _settings->deserialize(saved["settings"]);
    _deruvaDazeInfo->deserialize(saved["deruvaDazeInfo"]);
    for (const Ref<GrowOpFloorInfo>& floor : growOpFloors())
        floor->verifyData();

    if (const Value dezo = saved["dezoInfo"]; dezo.isRecord())
        _dezoInfo->deserialize(dezo, context);
    else if (level() >= _dezoInfo->unlockLevel())
        _dezoInfo->countdown()->setCountdownInMillis(0);
    _jobList->deserialize(saved["jobList"]);

    _zeziriDispensary = make<ZeziriDispensary>(*this);
    _zeziriDispensary->deserialize(saved["zeziriDispensary"]);
    PlayerRollovers::restore(saved, context);
    PlayerGrowRoom::restoreSpiderMites(saved);
}

/// Whatever the record lacks, the player has the first land, what is built on each land, and a building of each kind.
void PlayerInfo::completeFarm()
{
    if (const Ref<LandSegmentData> home = LandSegmentData::getLandSegment("0");
        home && _homeIsometricGridInfo->unlockedLandSegments().empty())
        _homeIsometricGridInfo->unlockLand(home);
    _homeIsometricGridInfo->addMissingBuildings();
    PlayerBuildings::addMissingContraptions();
}

} // namespace zezuvuro
