#include "zezuvuro/data/serialization/player/PlayerGrowRoom.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/core/SaveManager.h"

namespace zezuvuro {

PlayerGrowRoom::PlayerGrowRoom(PlayerInfo& player) : PlayerPart(player) {}

void PlayerGrowRoom::setUp()
{
    _homeSpiderMites = make<SpiderMiteInfo>();
    _visitorSpiderMites = make<SpiderMiteInfo>();
}

void PlayerGrowRoom::release()
{
    for (const Ref<GrowOpFloorInfo>& floor : std::exchange(_growOpFloors, {}))
        floor->dispose();
    _plantMasteries = {};
    _homeSpiderMites->dispose();
    _visitorSpiderMites->dispose();
}

Ref<GrowOpFloorInfo> PlayerGrowRoom::getGrowOpFloor(FloorNumber floor) const
{
    const int index = floor.index().value;
    return index >= 0 && index < static_cast<int>(_growOpFloors.size()) ? _growOpFloors[static_cast<std::size_t>(index)]
                                                                        : nullptr;
}

Ref<PlotInfo> PlayerGrowRoom::getPlotInfo(FloorIndex floorIndex, int plotIndex) const
{
    Ref<GrowOpFloorInfo> floor = getGrowOpFloor(FloorNumber(floorIndex));
    return floor && plotIndex >= 0 && plotIndex < static_cast<int>(floor->plotList().size())
        ? floor->plotList()[static_cast<std::size_t>(plotIndex)]
        : nullptr;
}

void PlayerGrowRoom::addGrowOpFloor()
{
    auto floor = make<GrowOpFloorInfo>(FloorIndex(static_cast<int>(_growOpFloors.size())));
    if (_growOpFloors.empty())
        floor->appendPlot();
    _growOpFloors.push_back(floor);
    flagForSave();
}

void PlayerGrowRoom::plant(const PlantData&, const Ref<PlotInfo>&)
{
    notBuilt();
}

void PlayerGrowRoom::plantMysterySeed(const Ref<PlotInfo>&, bool)
{
    notBuilt();
}

void PlayerGrowRoom::harvestBud(const Ref<PlotInfo>&)
{
    notBuilt();
}

void PlayerGrowRoom::harvestPlant(const Ref<PlotInfo>&)
{
    notBuilt();
}

int PlayerGrowRoom::getMasteryLevelForPlant(std::string_view) const
{
    notBuilt();
}

int PlayerGrowRoom::getMasteryThresholdReachedForPlant(std::string_view) const
{
    notBuilt();
}

void PlayerGrowRoom::addPlantMastery(std::string_view, int)
{
    notBuilt();
}

void PlayerGrowRoom::resetPlantMastery(std::string_view)
{
    notBuilt();
}

const Ref<SpiderMiteInfo>& PlayerGrowRoom::currentFarmSpiderMites() const
{
    notBuilt();
}

void PlayerGrowRoom::save(Value&) const
{
    notBuilt();
}

void PlayerGrowRoom::restoreFloors(const Value&, RestoreContext&)
{
    notBuilt();
}

void PlayerGrowRoom::restoreMasteries(const Value&)
{
    notBuilt();
}

void PlayerGrowRoom::restoreSpiderMites(const Value&)
{
    notBuilt();
}

void PlayerGrowRoom::onCurrentFarmChanged()
{
    notBuilt();
}

} // namespace zezuvuro
