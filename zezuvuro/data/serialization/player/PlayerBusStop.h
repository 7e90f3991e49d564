#pragma once

#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"

#include <string>

namespace zezuvuro {

struct WorkerData;

/// The bus stop brings a worker by chance, who waits a while with a job; then it is empty for its cooldown. One
/// countdown runs for both.
class PlayerBusStop : protected PlayerPart {
public:
    static constexpr int nobody = -1;

    /// 0 until it is built.
    int busStopLevel() const { return _busStopLevel; }
    void upgradeBusStop();

    int busStopWorkerId() const { return _busStopWorkerId; }
    /// The worker's state, or "WS_COOLDOWN" when nobody is there.
    std::string busStopWorkerState() const;
    const Ref<Countdown>& busStopWorkerCountdown() const { return _busStopWorkerCountdown; }
    /// False when nobody could be found to come.
    bool busStopAvailableForUser() const { return _isBusStopAvailable; }
    void setBusStopCooldown(int seconds) { _busStopCooldownSeconds = seconds; }

    /// After loading.
    void activateBusStopWorkerCountdown();
    /// Does what is due when the countdown has ended.
    void updateBusStopWorkerStatus();
    void setRandomBusStopWorker();
    /// Nobody comes when it is empty.
    void setBusStopWorker(const Ref<WorkerData>& worker);
    /// Ends the visit. Who keeps the worker says so.
    void clearCurrentBusStopWorker(bool removeWorkerInfo = true);
    void reduceBusStopCooldownTime(double percentReduction, int minimumReduction, int maximumReduction = -1);

    /// Draws a worker as the bus stop does; empty when there is none.
    Ref<WorkerData> getRandomWorker() const;

protected:
    explicit PlayerBusStop(PlayerInfo& player);
    void setUp();
    void release();
    void save(Value& record) const;
    void restore(const Value& saved, const RestoreContext& context);

private:
    /// Between two attempts to find a job for somebody, where the cooldown is shorter.
    static constexpr int minRetrySeconds = 60;

    void welcome(const WorkerData& worker);

    int _busStopLevel = 1;
    int _busStopWorkerId = nobody;
    bool _isBusStopAvailable = true;
    int _busStopCooldownSeconds = 0;
    Ref<Countdown> _busStopWorkerCountdown;
};

} // namespace zezuvuro
