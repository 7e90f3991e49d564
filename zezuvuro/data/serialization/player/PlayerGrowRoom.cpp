#include "zezuvuro/data/serialization/player/PlayerGrowRoom.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/HudLink.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

namespace zezuvuro {

namespace {

Ref<PlayerInfoUpdateEventData> makeUpdate(const Ref<PlotInfo>& plot)
{
    auto update = make<PlayerInfoUpdateEventData>();
    update->plotListChanged = true;
    update->plotInfoChanged = plot;
    return update;
}

} // namespace

PlayerGrowRoom::PlayerGrowRoom(PlayerInfo& player) : PlayerPart(player) {}

void PlayerGrowRoom::setUp()
{
    _homeSpiderMites = make<SpiderMiteInfo>(player(), SpiderMiteInfo::Place::home);
    _visitorSpiderMites = make<SpiderMiteInfo>(player(), SpiderMiteInfo::Place::visitedFarms);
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
    auto floor = make<GrowOpFloorInfo>(player(), FloorIndex(static_cast<int>(_growOpFloors.size())));
    if (_growOpFloors.empty())
        floor->appendPlot();
    _growOpFloors.push_back(floor);
    flagForSave();
}

// Planting

void PlayerGrowRoom::plant(const PlantData& plant, const Ref<PlotInfo>& plot)
{
    plot->setPlant(plant.key());
    flagForSave();
    announce(makeUpdate(plot));
}

void PlayerGrowRoom::plantMysterySeed(const Ref<PlotInfo>& plot, Seed seed)
{
    if (seed == Seed::owned && player().mysterySeedCount() <= 0)
        throw Error("The player has no mystery seed to plant.");
    plot->setPlant(PlotInfo::PLANT_TYPE_MYSTERY_SEED);
    Ref<PlayerInfoUpdateEventData> update = makeUpdate(plot);
    if (seed == Seed::owned) {
        player().takeMysterySeed();
        update->mysterySeedCountChanged = true;
        update->mysterySeedCountChangedAmount = -1;
    } else if (!isTutorialFlagSet(TUTORIAL_FLAG_FREE_MYSTERY_SEEDS)) {
        ++player().dailyMysterySeedsPurchased;
    }
    flagForSave();
    announce(update);
}

// Harvest

void PlayerGrowRoom::harvestBud(const Ref<PlotInfo>& plot)
{
    if (plot->harvestedAmount() >= plot->finalYield())
        return;
    SaveManager::Operation operation;
    Ref<PlantData> plant = plot->plantData();
    const int quantity = plant->yieldQuantityPerType;
    if (plant->yieldType == "buds") {
        player().addBudToStash(plant->key(), quantity);
    } else {
        HudLink::instance()->expectReward(plant->yieldType);
        player().addCurrency(plant->yieldType, quantity, {.source = "plantHarvest", .itemName = plant->key()});
    }
    player().addExperience(plant->xp, "plantHarvest");
    globalEvents()->dispatch(Events::BUD_HARVESTED, Value::record({{"plantData", plant}}));
    plot->setHarvestedAmount(plot->harvestedAmount() + 1);
}

void PlayerGrowRoom::harvestPlant(const Ref<PlotInfo>& plot)
{
    SaveManager::Operation operation;
    const std::string plantId = plot->plantId();
    addPlantMastery(plantId, plot->finalYield());
    sendAnalytic(make<PlantEvent>(plot->plotIndex(), plot->floorIndex().value, plantId,
        plot->currentPlantMasteryLevel(), plot->waterPumpLevel(), plot->growLightLevel(), plot->finalYield()));
    plot->removePlant();
    flagForSave();
    announce(makeUpdate(plot));
}

// Mastery

int PlayerGrowRoom::getMasteryLevelForPlant(std::string_view plantId) const
{
    const Mastery* mastery = _plantMasteries.find(plantId);
    return mastery ? mastery->masteryLevel : 0;
}

int PlayerGrowRoom::getMasteryThresholdReachedForPlant(std::string_view plantId) const
{
    const Mastery* mastery = _plantMasteries.find(plantId);
    return mastery ? mastery->thresholdReached : 0;
}

void PlayerGrowRoom::addPlantMastery(std::string_view plantId, int yield)
{
    Ref<PlantData> plant = PlantData::getPlantDataById(plantId);
    if (!plant)
        throw Error("There is no plant ", plantId, " to master.");
    const Mastery* known = _plantMasteries.find(plantId);
    Mastery mastery = known ? *known : Mastery();
    const int level = mastery.masteryLevel;
    const bool canRise = level < plant->getMaxMasteryLevel();
    if (canRise && yield >= plant->getMasteryTargetYieldForLevelup(level))
        ++mastery.thresholdReached;
    const bool isRisen = canRise && mastery.thresholdReached >= plant->getMasteryTargetThresholdForLevelup(level);
    if (isRisen)
        mastery = {level + 1, 0};
    _plantMasteries.set(plantId, mastery);
    if (!isRisen)
        return;
    auto update = make<PlayerInfoUpdateEventData>();
    update->plantMasteryChanged = plantId;
    announce(update);
}

void PlayerGrowRoom::resetPlantMastery(std::string_view plantId)
{
    _plantMasteries.remove(plantId);
}

// Spider mites

const Ref<SpiderMiteInfo>& PlayerGrowRoom::currentFarmSpiderMites() const
{
    return CoreEngine::isVisiting() ? _visitorSpiderMites : _homeSpiderMites;
}

void PlayerGrowRoom::onCurrentFarmChanged()
{
    const Ref<PlayerInfo> visited = CoreEngine::visitingFriendInfo();
    if (visited && std::exchange(_lastVisitedFarm, visited->platformId()) != visited->platformId()
        && _visitorSpiderMites->hasSpawnedSpiderMite()) {
        // That one stays on the farm before. It has paid nothing, so this farm need not wait for one.
        _visitorSpiderMites->spawn(FloorIndex(0), SpiderMiteInfo::noPlot);
        _visitorSpiderMites->nextIntervalTime->stop();
    }
    _visitorSpiderMites->checkForSpiderMites();
    _homeSpiderMites->checkForSpiderMites();
    flagForSave();
}

// The saved record

void PlayerGrowRoom::save(Value& record) const
{
    Value floors = Value::list();
    for (const Ref<GrowOpFloorInfo>& floor : _growOpFloors)
        floors.push(floor->serialize());
    record.set("growOpFloors", floors);

    Value masteries = Value::list();
    for (const auto& [plantId, mastery] : _plantMasteries.entries())
        masteries.push(Value::record({{"id", plantId},
            {"mastery",
                Value::record(
                    {{"masteryLevel", mastery.masteryLevel}, {"thresholdReached", mastery.thresholdReached}})}}));
    record.set("plantMasteries", masteries);
    record.set("homeSpiderMites", _homeSpiderMites->serialize());
    record.set("visitorSpiderMites", _visitorSpiderMites->serialize());
}

void PlayerGrowRoom::restoreFloors(const Value& saved, RestoreContext& context)
{
    for (const Value& record : saved["growOpFloors"].items()) {
        auto floor = make<GrowOpFloorInfo>(player(), FloorIndex(static_cast<int>(_growOpFloors.size())));
        _growOpFloors.push_back(floor);
        if (record.isRecord())
            floor->deserialize(record, context);
    }
    if (_growOpFloors.empty())
        addGrowOpFloor();
}

void PlayerGrowRoom::restoreMasteries(const Value& saved)
{
    for (const Value& entry : saved["plantMasteries"].items())
        if (entry.isRecord() && entry["mastery"].isRecord())
            _plantMasteries.set(toText(entry["id"]),
                {toInt(entry["mastery"]["masteryLevel"]), toInt(entry["mastery"]["thresholdReached"])});
}

void PlayerGrowRoom::restoreSpiderMites(const Value& saved)
{
    if (const Value mites = saved["homeSpiderMites"]; mites.isRecord())
        _homeSpiderMites->deserialize(mites);
    if (const Value mites = saved["visitorSpiderMites"]; mites.isRecord())
        _visitorSpiderMites->deserialize(mites);
}

} // namespace zezuvuro
