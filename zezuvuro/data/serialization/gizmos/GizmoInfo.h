#pragma once

#include "zezuvuro/data/serialization/Countdown.h"
#include "zezuvuro/data/serialization/RestoreContext.h"
#include "zezuvuro/data/static/GizmoData.h"

namespace zezuvuro {

/// One gizmo of the player: a collectible that stands on the map and produces rewards. Cards unlock it and raise its
/// level. One countdown times both its production and its resupply.
///
/// Instance id and key are signed. Costs and outputs always concern the own player.
class GizmoInfo : public EventDispatcher {
public:
    // Dispatched on the gizmo.
    static constexpr std::string_view EVENT_GIZMO_COLLECTION_READY = "EVENT_GIZMO_COLLECTION_READY";
    static constexpr std::string_view EVENT_GIZMO_CONTRAPTION_STARTED = "EVENT_GIZMO_CONTRAPTION_STARTED";
    static constexpr std::string_view EVENT_GIZMO_SUPPLY_REQUIRED = "EVENT_GIZMO_SUPPLY_REQUIRED"; ///< It has started.
    static constexpr std::string_view EVENT_GIZMO_SUPPLY_COMPLETE = "EVENT_GIZMO_SUPPLY_COMPLETE";

    static constexpr std::string_view SOURCE_COLLECT_GIZMO = "collectGizmo";
    static constexpr std::string_view SOURCE_GIZMO_LEVEL_UP_BUYOUT = "upgradeCurrencyBuyout";
    static constexpr std::string_view SUBSOURCE_GIZMO = "gizmo";

    /// Without a key it is empty until deserialize().
    explicit GizmoInfo(std::string_view key = "", int instanceId = -1);

    int instanceId() const { return _instanceId; }
    const Ref<GizmoData>& data() const { return _data; }
    std::string subSourceId() const;
    int unlockLevel() const { return _data->unlockLevel; }
    bool getIsPlaced() const;

    // Work
    const Ref<Countdown>& gizmoTime() const { return _gizmoTime; }
    bool isWorking() const;
    bool isGizmoCollectReady() const { return _isCollectReady; }
    bool hasInputItems() const;
    /// Starts a run; the caller has taken the inputs.
    void startContraption();
    /// It has got a place on the map: its time goes on, and an idle repeater begins.
    void startOnMap();
    /// A mystery box is not granted here: the caller opens it.
    Ref<AwardData> collectGizmoItem();
    Ref<AwardData> output() const { return currentLevelData()->output(); }

    // Resupply
    int useCount() const { return _useCount; }
    bool needsMaintenance() const;
    bool isInMaintenance() const;
    /// The caller has taken the materials.
    void startMaintenance();

    // Level
    /// 0 until it is unlocked.
    int gizmoLevel() const { return _level; }
    void setGizmoLevel(int level) { _level = level; }
    /// If the level was withdrawn, this is the highest one below it.
    Ref<GizmoLevelData> currentLevelData() const;
    Ref<GizmoLevelData> nextLevelData() const { return _data->getLevelData(_level + 1); }
    std::optional<RarityCostData> getUpgradeData() const { return _data->getUpgradeRequirementsForLevel(_level); }
    bool canUpgrade() const { return _data->canUpgrade(_level); }
    bool hasCurrencyToUpgrade() const { return _data->hasCurrencyToUpgrade(_level); }
    /// Takes the price and raises the level.
    void upgradeGizmo();

    // Shorten the running countdown. Minimum and maximum are seconds; a maximum of -1 means none.
    void reduceCollectDelayTime(double fraction, int minimum, int maximum = -1);
    void reduceMaintenanceTime(double fraction, int minimum, int maximum = -1);
    void reduceAnyGizmoTime(double fraction, int minimum, int maximum = -1);
    void reduceGizmoTime(int fullSeconds, double fraction, int minimum, int maximum = -1);

    // For the developers' cheats.
    void resetUseCount() { _useCount = 0; }
    void forceMaintenceState();

    const std::string& hash() const { return _hash; }
    std::string createSignature() const;
    Value serialize() const;
    /// Throws if the gizmo has no definition.
    void deserialize(const Value& saved, RestoreContext& context);

    static void eachField(auto& self, auto&& field)
    {
        field("instanceId", self._instanceId);
        field("gizmoCollectionTime", *self._gizmoTime);
        field("isGizmoCollectionReady", self._isCollectReady);
        field("useCount", self._useCount);
        field("hash", self._hash);
        field("level", self._level);
    }

protected:
    bool outlivesFailures() const override { return true; }

private:
    void startTimer();
    void onGizmoTimeFinished();
    bool isType(std::string_view type) const { return _data->gizmoType == type; }
    void verify(const RestoreContext& context);
    void offerMergeRefund();
    void onReceivedReward(Event& event);

    int _instanceId;
    Ref<GizmoData> _data;
    int _level = 0;
    int _useCount = 0;
    bool _isCollectReady = false;
    std::string _hash;
    Ref<Countdown> _gizmoTime;
    /// Levels of the gizmos that were merged into this one, until their cards are refunded.
    Value _mergedLevels;
};

} // namespace zezuvuro
