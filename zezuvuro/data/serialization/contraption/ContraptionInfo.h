#pragma once

#include "base/Fields.h"
#include "zezuvuro/data/serialization/contraption/ContraptionProductSlotInfo.h"
#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/IProductRewardCollector.h"
#include "zezuvuro/data/serialization/Places.h"
#include "zezuvuro/data/static/ContraptionData.h"

namespace zezuvuro {

class ContraptionWorkerSource;
class SlackerWorkerSource;

/// A production building of the player: the mill, bakery, dairy or pasture, or the raccoon, who works like one.
///
/// Each level adds a product slot. A product takes its time and then waits to be collected. After a number of products
/// the building needs a resupply. No operation checks the state: the calling tile or dialog does. Inputs and products
/// always concern the own player.
class ContraptionInfo : public EventDispatcher, public IProductRewardCollector {
public:
    /// Saved as numbers.
    enum State {
        STATE_IDLE,
        STATE_RUNNING,
        STATE_COMPLETED,
        STATE_REQUIRES_MAINTENANCE,
        STATE_MAINTENANCE_IN_PROGRESS
    };

    // Dispatched on the building. The texts of EVENT_MAINTENANCE_STARTED and EVENT_MAINTENANCE_ENDED differ from their
    // names.
    static constexpr std::string_view EVENT_PRODUCTION_STARTED = "EVENT_PRODUCTION_STARTED"; ///< slot id
    static constexpr std::string_view EVENT_PRODUCTION_ENDED = "EVENT_PRODUCTION_ENDED";
    static constexpr std::string_view EVENT_COLLECTED = "EVENT_COLLECTED"; ///< slot id
    static constexpr std::string_view EVENT_MAINTENANCE_STARTED = "EVENT_MAINTENANCE_ENDED";
    static constexpr std::string_view EVENT_MAINTENANCE_ENDED = "EVENT_MAINTENANCE_COOLDOWN_ENDED";
    static constexpr std::string_view EVENT_SLOT_UPGRADED = "EVENT_SLOT_UPGRADED";     ///< number of slots
    static constexpr std::string_view EVENT_WORKERS_CHANGED = "EVENT_WORKERS_CHANGED"; ///< slot id
    static constexpr std::string_view CONTRAPTION_EVENT_FORCED_MAINTENANCE = "forcedContraptionMaintenance";

    // Values for Reason::source, and types of analytics events
    static constexpr std::string_view SOURCE_MAINTENANCE = "maintenance";
    static constexpr std::string_view SOURCE_MAINTENANCE_MATERIAL_BUYOUT = "maintenanceMaterialPurchase";
    static constexpr std::string_view SOURCE_MAINTENANCE_SPEED_UP = "speedUpMaintenance";
    static constexpr std::string_view SOURCE_MAINTENANCE_INSTANT = "instantMaintenance";
    static constexpr std::string_view SOURCE_INPUT = "feed";
    static constexpr std::string_view SOURCE_INPUT_BUYOUT = "feedInputBuyout";
    static constexpr std::string_view SOURCE_PRODUCTION_SPEEDUP = "productionSpeedUp";
    static constexpr std::string_view SOURCE_COLLECT_CONTRAPTION = "collectContraption";
    static constexpr std::string_view SUBSOURCE_CONTRAPTION = "contraption";
    static constexpr std::string_view CONTRAPTION_EVENT_TYPE_FEED = "feed";
    static constexpr std::string_view CONTRAPTION_EVENT_TYPE_COLLECT = "collect";

    ContraptionInfo(std::string_view key, int id);
    /// Sets up a new building that is not built yet: level 0, without a product.
    void initialize();

    // What it is
    const Ref<ContraptionData>& data() const { return _data; }
    /// The building's number among those with the same key, from 0.
    int id() const { return _id; }
    std::string typedId() const;
    std::string subSourceId() const;
    std::string icon() const;

    // What it does now
    State state() const { return _state; }
    bool isIdle() const { return _state == STATE_IDLE; }
    bool isRunning() const { return _state == STATE_RUNNING; }
    bool isCompleted() const { return _state == STATE_COMPLETED; }
    bool hasPendingMaintenance() const { return _state == STATE_REQUIRES_MAINTENANCE; }
    bool isInMaintenance() const { return _state == STATE_MAINTENANCE_IN_PROGRESS; }
    const Ref<Countdown>& stateTime() const { return _stateTime; }
    /// Whole seconds; 0 when nothing runs.
    int getTimeLeftInSeconds() const;
    int getTotalTimeInSeconds() const;

    // Production
    /// Takes the inputs.
    void startProduction(SlotId slot);
    bool hasResourcesToRunProductSlot(SlotId slot);
    /// False if the recipe or an item of it was withdrawn.
    bool canMakeProduct(SlotId slot) const;
    Ref<AwardData> collect(std::uint32_t quantity = everything) override;
    /// Throws unless a product runs or waits to be collected.
    SlotId activeSlotId() const;
    /// Null for a slot that makes nothing.
    Ref<ItemObject> getSlotOutput(SlotId slot, std::uint32_t quantity = everything);
    const std::vector<Ref<ContraptionItemInfo>>& getSlotInputs(SlotId slot);
    int getSlotRuntime(SlotId slot) const;

    // Resupply
    void startMaintenance();
    /// Seconds.
    int getMaintenanceTime() const;
    std::vector<InputResourceData> getMaintenanceInputResources() const;
    /// Products since the last resupply. The next one is due at maintenanceIntervalTotal().
    int maintenanceIntervalCount() const { return _maintenanceIntervalCount; }
    void setMaintenanceIntervalCount(int count) { _maintenanceIntervalCount = count; }
    int maintenanceIntervalTotal() const;
    void forceMaintenanceState();

    // Levels
    int level() const { return static_cast<int>(_slots.size()) - 1; }
    int slotCount() const { return level(); }
    void upgrade();
    bool canUpgrade() const;
    bool isProductSlotUnlocked(SlotId slot) const { return level() > slot.value; }
    Ref<ContraptionProductSlotInfo> getProductSlotInfo(SlotPosition position) const;

    // Workers
    /// Drops a worker who is in the slot: take them out first.
    void setWorkerForProductSlot(SlotId slot, const Ref<WorkerInfo>& worker);
    void removeWorkerFromProductSlot(SlotId slot);
    Ref<WorkerInfo> getWorkerInProductSlot(SlotId slot) const;
    bool hasWorkerInProductSlot(SlotId slot) const { return getWorkerInProductSlot(slot) != nullptr; }
    int numWorkers() const;
    bool hasEmptyProductSlot() const;
    /// Position 0 if all slots are taken.
    SlotPosition getFirstEmptyProductSlot() const;
    /// True if there are slots, but no workers.
    bool isEmpty() const;
    bool isProductSlotEnabled(SlotId slot) const { return isProductSlotEnabledForLevel(SlotPosition(slot)); }
    bool isProductSlotEnabledForLevel(SlotPosition position) const;
    /// Exchanges two workers, who may come from different buildings.
    void receiveFromContraptionSource(const Ref<ContraptionWorkerSource>& source, SlotId slot);
    void receivePendingWorker(const Ref<SlackerWorkerSource>& source, SlotId slot);
    const std::string& initialWorkerId() const { return _data->initialWorkerId; }
    bool hasInitialWorker() const;

    Value serialize() const;
    void deserialize(const Value& saved, RestoreContext& context);

    /// Beside these, the building's key and id and its slots are saved.
    static void eachField(auto& self, auto&& field)
    {
        field("interval", self._maintenanceIntervalCount);
        field("state", self._state);
        field("stateTime", *self._stateTime);
    }

protected:
    bool outlivesFailures() const override { return true; }
    void onDispose() override;

private:
    static constexpr int noActiveSlot = -1;

    void onStateTimeFinished();
    void addInitialWorker();
    const Ref<UpgradeData>& levelData() const { return _slots.back()->data(); }
    const Ref<ContraptionProductSlotInfo>& slotAt(SlotPosition position) const;
    void restoreSlots(const Value& saved, RestoreContext& context);
    void replaceWithdrawnItems(RestoreContext& context);

    Ref<ContraptionData> _data;
    int _id;
    State _state = STATE_IDLE;
    int _maintenanceIntervalCount = 0;
    std::vector<Ref<ContraptionProductSlotInfo>> _slots; // By SlotPosition.
    std::optional<SlotPosition> _activeSlot;
    Ref<Countdown> _stateTime;
};

} // namespace zezuvuro
