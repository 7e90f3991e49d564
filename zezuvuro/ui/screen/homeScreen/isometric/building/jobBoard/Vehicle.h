#pragma once

#include "corvex/ui/widget/ButtonBase.h"

namespace zezuvuro {

using namespace corvex;

class JobInfo;
class PlayerInfo;
class PuppetView;
class WaitingReward;

/// The van beside the job board, or the vehicle that is rented in its place. It shows the trip of a job: see JobList.
/// On a visited farm it only stands there.
///
/// Its state does not depend on its art: a puppet that is late or missing delays an animation at most.
/// It dispatches the global "VEHICLE_READY" whenever a puppet has been built.
///
/// Items: "vehicleContainer", which hops, with the PuppetView "body"; "effects" with "sparkleContainer" and the labels
/// "coinMultiplier" and "expMultiplier", each with a "text"; and while a reward waits, "effects.rewardBubble", and
/// "hitbox.reward" behind it.
class Vehicle : public ButtonBase {
public:
    /// Dispatched on the vehicle.
    static constexpr const char* PHASE_CHANGED = "PHASE_CHANGED";

    enum class Phase { parked, leaving, gone, returning, ready };

    void init() override;
    /// Shows that farm's current vehicle, and takes up the job that it has. Until then the vehicle ignores all events.
    void showFarm(const Ref<PlayerInfo>& farm);
    /// Loads the puppet again if that has failed.
    void loadPuppet();

    Phase phase() const { return _phase; }
    /// True while it stands at the board, with or without a reward.
    bool isParked() const { return _phase == Phase::parked || _phase == Phase::ready; }
    /// True once its puppet is built.
    bool isReady() const;
    /// For its tile to draw above the map.
    const Ref<SpriteBase>& effects() const { return _effects; }
    bool isDriving() const { return _phase == Phase::leaving || _phase == Phase::returning; }
    const Ref<SpriteBase>& body() const { return _vehicleContainer; }
    /// While it drives, its body is left to this object, for as long as that has a parent.
    void setDriveView(const Ref<DisplayObject>& view) { _driveView = view; }

    void render(Painter& painter) override;

private:
    bool isOwnAndShown() const;
    void setPhase(Phase phase);
    void resumeJob();
    void onPuppetReady();
    void onVehicleChanged();

    void onJobStarted();
    void onLeft();
    void onJobTimerComplete();
    void onReturned();
    void onJobCompleted(Event& event);

    void hop();
    void onHopEnded();
    void applyQueuedVehicle();
    void sparkle();
    void floatRewards(const JobInfo& job);
    void raiseReward(const Ref<WaitingReward>& reward, double secondsBeforeFlight);
    void raiseLabel(const Ref<SpriteBase>& label, double multiplier, double delaySeconds);

    WeakRef<PlayerInfo> _farm;
    Phase _phase = Phase::parked;
    bool _isHopping = false;
    WeakRef<DisplayObject> _driveView;
    Ref<SpriteBase> _vehicleContainer;
    Ref<PuppetView> _body;
    Ref<SpriteBase> _effects;
    Ref<SpriteBase> _coinMultiplier;
    Ref<SpriteBase> _expMultiplier;
};

} // namespace zezuvuro
