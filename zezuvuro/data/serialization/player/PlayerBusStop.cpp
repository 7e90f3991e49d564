#include "zezuvuro/data/serialization/player/PlayerBusStop.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

PlayerBusStop::PlayerBusStop(PlayerInfo& player) : PlayerPart(player) {}

void PlayerBusStop::setUp()
{
    _busStopWorkerCountdown = make<Countdown>(
        WeakCallback<>(&player(), [this] { updateBusStopWorkerStatus(); }), Countdown::AfterLoad::waits);
    _busStopCooldownSeconds = TweakableData::getTweakableAsInt("busStopWorkerCooldownSeconds");
}

void PlayerBusStop::release()
{
    _busStopWorkerCountdown->dispose();
}

void PlayerBusStop::upgradeBusStop()
{
    notBuilt();
}

std::string PlayerBusStop::busStopWorkerState() const
{
    notBuilt();
}

void PlayerBusStop::activateBusStopWorkerCountdown()
{
    notBuilt();
}

void PlayerBusStop::updateBusStopWorkerStatus()
{
    notBuilt();
}

void PlayerBusStop::setRandomBusStopWorker()
{
    notBuilt();
}

void PlayerBusStop::setBusStopWorker(const Ref<WorkerData>&)
{
    notBuilt();
}

void PlayerBusStop::clearCurrentBusStopWorker(bool)
{
    notBuilt();
}

void PlayerBusStop::reduceBusStopCooldownTime(double, int, int)
{
    notBuilt();
}

Ref<WorkerData> PlayerBusStop::getRandomWorker() const
{
    notBuilt();
}

void PlayerBusStop::save(Value&) const
{
    notBuilt();
}

void PlayerBusStop::restore(const Value&, const RestoreContext&)
{
    notBuilt();
}

} // namespace zezuvuro
