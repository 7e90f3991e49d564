#include "zezuvuro/data/serialization/PlayerInfo.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/Events.h"
#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/core/SocialManager.h"
#include "zezuvuro/data/serialization/dispensary/WorkshopInfo.h"
#include "zezuvuro/data/serialization/dispensary/ZeziriDispensary.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"
#include "zezuvuro/data/serialization/SettingsInfo.h"
#include "zezuvuro/data/serialization/social/ConversationInfo.h"
#include "zezuvuro/data/serialization/social/DeruvaDazeInfo.h"
#include "zezuvuro/data/serialization/social/JobList.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/serialization/transform/TransformManager.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/serialization/worker/DezoInfo.h"

namespace zezuvuro {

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
    _dispensary = make<DispensaryInfo>();
    _workshop = make<WorkshopInfo>();
    _vehicles = make<VehicleInfo>();
    _socialActions = make<SocialActionInfo>();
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

Value PlayerInfo::serialize() const
{
    notBuilt();
}

void PlayerInfo::deserialize(const Value&)
{
    notBuilt();
}

} // namespace zezuvuro
