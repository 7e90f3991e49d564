#pragma once

#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"

#include <string>

namespace zezuvuro {

struct WorkerData;

/// The bus stop brings a random worker, who waits there with a job for a while. Then it stays empty for its cooldown.
/// The same countdown times the wait and the cooldown.
class PlayerBusStop : protected PlayerPart {
public:
    static constexpr int nobody = -1;

    /// 0 until it is built.
    int busStopLevel() const { return _busStopLevel; }
    void upgradeBusStop();

    int busStopWorkerId() const { return _busStopWorkerId; }
    /// The worker's state, or "WS_COOLDOWN" while the stop is empty.
    std::string busStopWorkerState() const;
    const Ref<Countdown>& busStopWorkerCountdown() const { return _busStopWorkerCountdown; }
    /// False if the last draw found no eligible worker.
    bool busStopAvailableForUser() const { return _isBusStopAvailable; }
    void setBusStopCooldown(int seconds) { _busStopCooldownSeconds = seconds; }

    /// Call once the player is loaded.
    void activateBusStopWorkerCountdown();
    /// If the countdown has ended, sends the worker away or brings the next one.
    void updateBusStopWorkerStatus();
    void setRandomBusStopWorker();
    /// With null, no worker arrives.
    void setBusStopWorker(const Ref<WorkerData>& worker);
    enum class Visitor { leaves, staysOnFarm };
    /// Ends the visit and starts the cooldown. A visitor who leaves is removed from the player's workers.
    void clearCurrentBusStopWorker(Visitor visitor = Visitor::leaves);
    void reduceBusStopCooldownTime(double percentReduction, int minimumReduction, int maximumReduction = -1);

    /// Draws by rarity and level alone, unlike the bus stop. Null if nobody is eligible.
    Ref<WorkerData> getRandomWorker() const;

protected:
    explicit PlayerBusStop(PlayerInfo& player);
    void setUp();
    void release();
    void save(Value& record) const;
    void restore(const Value& saved, const RestoreContext& context);

private:
    /// The shortest wait between two attempts to find a worker with a job.
    static constexpr int minRetrySeconds = 60;

    void welcome(const WorkerData& worker);
    void giveVisitorAJob();

    int _busStopLevel = 1;
    int _busStopWorkerId = nobody;
    bool _isBusStopAvailable = true;
    int _busStopCooldownSeconds = 0;
    Ref<Countdown> _busStopWorkerCountdown;
};

} // namespace zezuvuro
