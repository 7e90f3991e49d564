#include "zezuvuro/data/serialization/player/PlayerBusStop.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Rndm.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/data/static/WorkerTaskData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

using Workers = std::vector<Ref<WorkerData>>;

/// What analytics tell of a visitor when they are taken on, placed or sent away.
constexpr std::string_view visitorSource = "busStop";

template <class Test> Workers those(const Workers& all, Test&& test)
{
    Workers found;
    for (const Ref<WorkerData>& worker : all)
        if (test(*worker))
            found.push_back(worker);
    return found;
}

void report(std::initializer_list<TextPart> reason)
{
    sendAnalytic(make<QuentaErrorEvent>(concat(reason), "", "PlayerInfo", "", "", "", "getValidWorkerList"));
}

/// Those of this rarity, or of the nearest lower one that has any.
Workers ofNearestRarity(const Workers& pool, int rarity, int level)
{
    Workers found;
    for (; rarity >= 0 && found.empty(); --rarity)
        found = those(pool, [&](const WorkerData& worker) {
            return worker.rarity == rarity && worker.unlockLevel <= level && worker.busStopOnly();
        });
    return found;
}

/// The same. If there are none, the conditions are relaxed step by step.
Workers validWorkers(const Workers& pool, int rarity, int level)
{
    Workers found = ofNearestRarity(pool, rarity, level);
    if (!found.empty())
        return found;
    report({"No valid workers of any rarity to spawn  level: ", level, " rarity: ", rarity,
        " from a total pool of : ", pool.size()});

    found = those(pool, [&](const WorkerData& worker) { return worker.unlockLevel <= level && worker.busStopOnly(); });
    if (found.empty())
        found = those(pool, [](const WorkerData& worker) { return worker.busStopOnly(); });
    for (int other = 1; found.empty() && other <= 2; ++other)
        found = those(pool, [&](const WorkerData& worker) { return worker.rarity == other; });
    if (found.empty())
        report({"No valid workers to spawn, even after fallback attempts"});
    return found;
}

Workers busStopPool()
{
    return allDefinitions<WorkerData>(
        [](const WorkerData& worker) { return worker.active && worker.key() != WorkerData::raccoonId; });
}

/// By weight. Null if there are none.
Ref<WorkerData> draw(const Workers& workers)
{
    int total = 0;
    for (const Ref<WorkerData>& worker : workers)
        total += worker->busStopWeight;
    const double roll = workers.empty() ? 0 : Rndm::instance()->randomRange(0, total);
    int sum = 0;
    for (const Ref<WorkerData>& worker : workers)
        if ((sum += worker->busStopWeight) >= roll)
            return worker;
    return nullptr;
}

// Who is of use

bool worksIn(const ContraptionInfo& building, auto&& test)
{
    for (int slot = 0; slot < building.slotCount(); ++slot)
        if (const Ref<WorkerInfo> worker = building.getWorkerInProductSlot(SlotId(slot));
            worker && test(*worker->data()))
            return true;
    return false;
}

/// Somebody with a trade needs a free slot, or a colleague of a lower rarity to replace. All others idle on the map.
bool hasUseFor(PlayerInfo& farm, const WorkerData& worker)
{
    if (worker.contraption.empty())
        return !farm.slackerCapacityReached();
    const Ref<ContraptionInfo> building = farm.findContraptionForWorker(worker);
    return building && building->level() > 0
        && (building->hasEmptyProductSlot()
            || worksIn(*building, [&](const WorkerData& colleague) { return colleague.rarity < worker.rarity; }));
}

bool isOnFarm(PlayerInfo& farm, const WorkerData& worker)
{
    const Ref<ContraptionInfo> building = farm.findContraptionForWorker(worker);
    return farm.getNumWorkersByKey(worker.key()) > 0
        || (building && worksIn(*building, [&](const WorkerData& each) { return each.key() == worker.key(); }));
}

/// Without anybody of its trade on the farm, a building makes nothing.
bool isMissed(PlayerInfo& farm, const WorkerData& worker)
{
    const Ref<ContraptionInfo> building = worker.contraption.empty() ? nullptr : farm.findContraptionForWorker(worker);
    return building && building->level() > 0
        && std::ranges::none_of(allDefinitions<WorkerData>(), [&](const Ref<WorkerData>& colleague) {
               return colleague->contraption == worker.contraption && isOnFarm(farm, *colleague);
           });
}

/// Who is missed comes first, even before their level. While the farm has no place for somebody, they come at most
/// once, and only if nobody of use could come instead.
Ref<WorkerData> drawVisitor(PlayerInfo& farm)
{
    const auto isOfUse = [&](const WorkerData& worker) { return hasUseFor(farm, worker); };
    const Workers pool = busStopPool();
    const Workers missed =
        those(pool, [&](const WorkerData& worker) { return worker.busStopOnly() && isMissed(farm, worker); });
    if (!missed.empty())
        return *std::ranges::min_element(missed, {}, &WorkerData::unlockLevel);
    const int rarity = WorkerTaskData::getData()->getRandomWorkerRarity();
    Workers visitors = ofNearestRarity(
        those(pool, [&](const WorkerData& worker) { return isOfUse(worker) || !isOnFarm(farm, worker); }), rarity,
        farm.level());
    if (visitors.empty())
        visitors = validWorkers(pool, rarity, farm.level());
    const Workers ofUse = those(visitors, isOfUse);
    return draw(ofUse.empty() ? visitors : ofUse);
}

Ref<QuestInfo> makeJob(PlayerInfo& farm, const WorkerData& visitor)
{
    std::vector<std::string> idleBuildings;
    for (const auto& [key, buildings] : farm.contraptions().entries())
        if (std::ranges::any_of(buildings, [](const Ref<ContraptionInfo>& building) {
                return building->level() > 0 && building->numWorkers() == 0;
            }))
            idleBuildings.emplace_back(key.text());
    return WorkerTaskData::generateJobChain(visitor, {}, idleBuildings);
}

} // namespace

PlayerBusStop::PlayerBusStop(PlayerInfo& player) : PlayerPart(player) {}

void PlayerBusStop::setUp()
{
    _busStopWorkerCountdown = make<Countdown>(
        WeakCallback<>(&player(), [this] { updateBusStopWorkerStatus(); }), Countdown::AfterLoad::waits);
    _busStopCooldownSeconds = TweakableData::getTweakableAsInt("busStopWorkerCooldownSeconds");
    _busStopWorkerId = nobody;
    _isBusStopAvailable = true;
}

void PlayerBusStop::release()
{
    _busStopWorkerCountdown->dispose();
}

void PlayerBusStop::upgradeBusStop()
{
    ++_busStopLevel;
    flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    update->busStopLevelChanged = true;
    announce(update);
    sendAnalytic(make<UpgradeEvent>("busStop", _busStopLevel));
    updateBusStopWorkerStatus();
}

std::string PlayerBusStop::busStopWorkerState() const
{
    Ref<WorkerInfo> worker = player().getWorkerInfo(_busStopWorkerId);
    return _busStopWorkerId == nobody || !worker ? std::string(WorkerInfo::WS_COOLDOWN) : worker->state();
}

void PlayerBusStop::activateBusStopWorkerCountdown()
{
    _busStopWorkerCountdown->activate();
    if (!_isBusStopAvailable) // Nobody could come by then. The definitions may have changed since.
        updateBusStopWorkerStatus();
    if (busStopWorkerState() == WorkerInfo::WS_IN_PROGRESS && _busStopWorkerCountdown->timeLeftInMillis() > 0)
        giveVisitorAJob();
}

/// Unless they have one. The job that they came with is dropped if it asks for something that was withdrawn.
void PlayerBusStop::giveVisitorAJob()
{
    const Ref<WorkerData> visitor = player().getWorkerInfo(_busStopWorkerId)->data();
    if (JobChainManager::instance()->getActiveJobChain(visitor->key()))
        return;
    try {
        JobChainManager::instance()->activateJobChain(makeJob(player(), *visitor), visitor->key());
    } catch (const Error& error) {
        Debugger::logWarning("PlayerBusStop", "Worker ", visitor->key(), " has no job, and leaves: ", error.message());
        clearCurrentBusStopWorker();
    }
}

void PlayerBusStop::updateBusStopWorkerStatus()
{
    if (!_busStopWorkerCountdown->finished())
        return;
    const std::string state = busStopWorkerState();
    if (state == WorkerInfo::WS_COOLDOWN)
        setRandomBusStopWorker();
    else if (state == WorkerInfo::WS_IN_PROGRESS)
        clearCurrentBusStopWorker();
}

// Who comes

void PlayerBusStop::setRandomBusStopWorker()
{
    if (_busStopLevel <= 0 || !CoreEngine::staticDataAvailable())
        return;
    if (allDefinitions<WorkerTaskData>().empty())
        return setBusStopWorker(nullptr); // Nobody could say what they bring.
    _isBusStopAvailable = true;
    setBusStopWorker(drawVisitor(player()));
}

void PlayerBusStop::setBusStopWorker(const Ref<WorkerData>& worker)
{
    clearCurrentBusStopWorker();
    if (worker) {
        try {
            welcome(*worker);
        } catch (const Error& error) {
            Debugger::logWarning(
                "PlayerBusStop", "No job from worker ", worker->key(), "; the next one comes later: ", error.message());
            clearCurrentBusStopWorker();
            _busStopWorkerCountdown->setCountdownInSeconds(std::max(_busStopCooldownSeconds, minRetrySeconds));
        }
    } else {
        _isBusStopAvailable = false;
    }
    flagForSave();
    globalEvents()->dispatch(Events::WORKER_STATUS_UPDATED);
}

void PlayerBusStop::welcome(const WorkerData& worker)
{
    const Ref<QuestInfo> job = makeJob(player(), worker);
    const Ref<WorkerInfo> visitor = player().addWorkerInfoByKey(worker.key());
    visitor->setSource(visitorSource);
    _busStopWorkerId = visitor->id();
    _busStopWorkerCountdown->setCountdownInSeconds(worker.busStopActiveTime);
    JobChainManager::instance()->activateJobChain(job, worker.key());
}

void PlayerBusStop::clearCurrentBusStopWorker(Visitor visitor)
{
    if (_busStopWorkerId == nobody)
        return;
    Ref<WorkerInfo> worker = player().getWorkerInfo(std::exchange(_busStopWorkerId, nobody));
    // The stay may have ended while the game was closed.
    const double sinceEnd = _busStopWorkerCountdown->timeSinceEndedInSeconds();
    _busStopWorkerCountdown->setCountdownInSeconds(std::max(0, toInt32(_busStopCooldownSeconds - sinceEnd)));
    if (worker) {
        JobChainManager::instance()->removeActiveQuestByCharacter(worker->data()->key());
        if (visitor == Visitor::leaves && worker->state() != WorkerInfo::WS_IN_STORAGE)
            player().removeWorkerInfo(worker->id());
    }
    flagForSave();
    globalEvents()->dispatch(Events::WORKER_STATUS_UPDATED);
}

void PlayerBusStop::reduceBusStopCooldownTime(double percentReduction, int minimumReduction, int maximumReduction)
{
    if (_busStopWorkerId == nobody)
        _busStopWorkerCountdown->reduceInSeconds(
            _busStopCooldownSeconds, percentReduction, minimumReduction, maximumReduction);
}

Ref<WorkerData> PlayerBusStop::getRandomWorker() const
{
    const int rarity = WorkerTaskData::getData()->getRandomWorkerRarity();
    return draw(validWorkers(busStopPool(), rarity, player().level()));
}

// The saved record

void PlayerBusStop::save(Value& record) const
{
    record.set("busStopLevel", _busStopLevel);
    // While a visitor waits to be placed, the cooldown runs from the end of their stay.
    const double endOfStay = _busStopWorkerCountdown->timeEndedAtInMillis() / 1000;
    const bool isOverstaying = _busStopWorkerId != nobody && endOfStay > 0;
    record.set("busStop",
        Value::record({{"countdown", isOverstaying ? Value(endOfStay) : _busStopWorkerCountdown->serialize()},
            {"workerId", _busStopWorkerId}}));
}

void PlayerBusStop::restore(const Value& saved, const RestoreContext& context)
{
    _busStopLevel = savedLevel(toInt(saved["busStopLevel"]), 0);
    const Value busStop = saved["busStop"];
    if (!context.isOwn || !busStop.isRecord())
        return;
    const int savedId = intOr(busStop, "workerId", nobody);
    const Ref<WorkerInfo> visitor = player().getWorkerInfo(savedId);
    _busStopWorkerId = visitor ? visitor->id() : nobody;
    Value countdown = busStop["countdown"];
    // The stay of a visitor who does not exist any more is over, and older records lack the end of one that was over.
    if (savedId != nobody && (!visitor || toNumber(countdown) == -1))
        countdown = CoreEngine::currentTime().seconds();
    _busStopWorkerCountdown->deserialize(countdown);
    if (visitor)
        visitor->setSource(visitorSource); // It is not saved.
    _isBusStopAvailable = toNumber(countdown) != -1;
}

} // namespace zezuvuro
