#pragma once

#include "base/OrderedMap.h"
#include "zezuvuro/data/serialization/growOp/GrowOpFloorInfo.h"
#include "zezuvuro/data/serialization/growOp/SpiderMiteInfo.h"
#include "zezuvuro/data/serialization/player/PlayerPart.h"

namespace zezuvuro {

/// The grow room: planting, harvesting bud by bud, and how well the player masters each plant.
class PlayerGrowRoom : protected PlayerPart {
public:
    // Floors
    const std::vector<Ref<GrowOpFloorInfo>>& growOpFloors() const { return _growOpFloors; }
    /// Null for a floor that the player does not have.
    Ref<GrowOpFloorInfo> getGrowOpFloor(FloorNumber floor) const;
    Ref<PlotInfo> getPlotInfo(FloorIndex floor, int plotIndex) const;
    /// The first floor starts with one plot.
    void addGrowOpFloor();
    bool growOpPlotsRequireUpdate = false; ///< The grow room rebuilds its plots when it sees this.

    // Planting. The caller has paid.
    void plant(const PlantData& plant, const Ref<PlotInfo>& plot);
    enum class Seed { bought, owned };
    /// A bought seed counts towards the day's purchases; an owned one is taken from the player's mystery seeds.
    void plantMysterySeed(const Ref<PlotInfo>& plot, Seed seed = Seed::bought);
    // Harvest. The caller has checked for room in the stash.
    void harvestBud(const Ref<PlotInfo>& plot);
    /// Call after the last bud.
    void harvestPlant(const Ref<PlotInfo>& plot);

    // Mastery: rises with good harvests. 0 for a plant never grown.
    int getMasteryLevelForPlant(std::string_view plantId) const;
    int getMasteryThresholdReachedForPlant(std::string_view plantId) const;
    void addPlantMastery(std::string_view plantId, int yield);
    void resetPlantMastery(std::string_view plantId);

    // Spider mites
    const Ref<SpiderMiteInfo>& homeSpiderMites() const { return _homeSpiderMites; }
    const Ref<SpiderMiteInfo>& visitorSpiderMites() const { return _visitorSpiderMites; }
    /// The home or the visitor record, depending on the farm on screen.
    const Ref<SpiderMiteInfo>& currentFarmSpiderMites() const;

protected:
    explicit PlayerGrowRoom(PlayerInfo& player);
    void setUp();
    void release();
    void save(Value& record) const;
    void restoreFloors(const Value& saved, RestoreContext& context);
    void restoreMasteries(const Value& saved);
    void restoreSpiderMites(const Value& saved);
    /// Called when a visit begins or ends.
    void onCurrentFarmChanged();

private:
    struct Mastery {
        int masteryLevel = 0;
        int thresholdReached = 0;
    };

    std::vector<Ref<GrowOpFloorInfo>> _growOpFloors; // By FloorIndex.
    OrderedMap<Mastery> _plantMasteries;
    Ref<SpiderMiteInfo> _homeSpiderMites;
    Ref<SpiderMiteInfo> _visitorSpiderMites;
    std::string _lastVisitedFarm; // The platform's id of its owner.
};

} // namespace zezuvuro
