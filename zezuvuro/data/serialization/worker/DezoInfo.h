#pragma once

#include "base/Hold.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"

namespace zezuvuro {

/// Dezo comes by from time to time, once the player has reached his level. He brings one job, stays a while, and leaves
/// for his cooldown.
class DezoInfo : public WorkerInfo {
public:
    DezoInfo();

    int unlockLevel() const override { return _unlockLevel; }
    /// Runs until he leaves or comes back.
    const Ref<Countdown>& countdown() const { return _countdown; }

    /// Call after loading.
    void activateDezoCountdown();
    void updateDezoStatus();
    void startNewDezoTasks();
    /// Ends his visit.
    void resetDezoCountdown();
    /// While this is held he stays, also when his time is up.
    [[nodiscard]] Ref<Hold> detain() { return _detentions.take(method<&DezoInfo::updateDezoStatus>(this)); }
    void reduceDezoCooldownTime(double percentReduction, int minimumReduction, int maximumReduction = -1);

    Value serialize() const override;
    void deserialize(const Value& saved, RestoreContext& context) override;

private:
    /// The shortest wait between two attempts to find a job for him.
    static constexpr int minRetrySeconds = 60;

    void onPlayerInfoUpdated(Event& event);
    void announceStatus();

    int _cooldownSeconds;
    int _unlockLevel;
    Ref<Countdown> _countdown;
    HoldCounter _detentions;
};

} // namespace zezuvuro
