#pragma once

#include "base/Hold.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/WorkerLandingTile.h"

namespace zezuvuro {

class PuppetView;

/// The bus stop, where new workers arrive. A tap builds it, opens the card of the worker who waits there, or offers to
/// call the next bus at once. PlayerBusStop decides who comes, and when.
///
/// The tunable "busStopEffect" may name an animation of "sharedEffects" that decorates it.
/// Key "noWorkerBubbleSettings": the bubble record for when no worker can come.
class BusStopTile : public WorkerLandingTile {
public:
    BusStopTile();

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void triggerButtonTouch() { onButtonTouch(); }
    void showWorkerUnavailableBubble() override;
    /// Lets the bus pull up and drive off, on top of everything in the effect layer: layout "busDeparture". The scene
    /// goes when the bus has left, when the hold ends, or when the map is built anew.
    [[nodiscard]] Ref<Hold> playBusAnimation();

protected:
    void onDispose() override;
    void reloadExtraInfo() override { endBusAnimation(); }
    Ref<WorkerInfo> visitor() const override;
    Ref<Countdown> countdown() const override;
    void updateWorker(bool needsDataReset) override;
    void onButtonTouch() override;
    void onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change) override;

private:
    void addEffect();
    void build();
    void endBusAnimation();

    Value _noWorkerBubbleSettings;
    Ref<PuppetView> _busStopEffect; // Null without the tunable.
    Ref<SpriteBase> _departure;
};

} // namespace zezuvuro
