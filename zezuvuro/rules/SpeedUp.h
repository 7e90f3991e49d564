#pragma once

#include "zezuvuro/core/ads/AltRevUtils.h"
#include "zezuvuro/data/serialization/Countdown.h"

namespace zezuvuro {

class ContraptionInfo;
class GizmoInfo;
class WorkerInfo;

/// The terms on which one running wait is ended for zizazuvi, or shortened by a video. SpeedUpOffer shows them.
///
/// The functions below fill them in for the waits that several screens offer; a caller may change any field afterwards.
struct SpeedUp {
    /// Of the player's running upgrade or obstacle removal. Throws if none runs.
    static SpeedUp ofRunningUpgrade();
    /// Of the production or the resupply of a building or the raccoon. Throws if neither runs.
    static SpeedUp ofContraption(const ContraptionInfo& contraption);
    /// Of its resupply if it is being resupplied, otherwise of its production.
    static SpeedUp ofGizmo(const GizmoInfo& gizmo);
    static SpeedUp ofSlacker(const WorkerInfo& worker);
    /// Of the wait for the next worker. If nobody can come, the player gets the price back.
    static SpeedUp ofBusStop();

    /// 0 once the wait is over.
    double secondsLeft() const;
    /// Zizazuvi to end it now; 0 once it is over.
    int price() const;
    int secondsPerVideo() const;

    // Neither does anything once the wait is over.
    void cutByVideo() const;
    /// Takes the zizazuvi and ends the wait. The caller has checked the balance.
    void buy(int zizazuvi) const;

    Ref<Countdown> countdown = {};
    int totalSeconds = 0; ///< The whole length, of which a video takes its percentage.
    double pricePerSecond = 0;
    int minPrice = 0; ///< With a `pricePerSecond` of 0 this is a fixed price.
    VideoCut video = {};

    // Ids of texts, or finished texts.
    std::string title = "SPEED_UP";
    std::string content = "SPEED_UP_PRODUCTION";
    std::string button = "OK";

    // What the zizazuvi went for.
    std::string source = {};
    std::string subSource = {};
    std::string itemName = {};

    /// Ends the wait after the payment. Without it the countdown is fast-forwarded, and ends in the next tick.
    Callback<> finish = {};
    /// Set for an upgrade, which UpgradeInfo charges for, shortens and completes.
    Ref<IUpgradeIdentifier> upgrade = {};
};

} // namespace zezuvuro
