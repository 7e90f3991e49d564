#include "tests/support/StartedFarm.h"

#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

/// Everything is under way: an order on the road, an upgrade, work in buildings and pots, a chain of quests, a contest;
/// gifts and chests wait.
void beginEverything(RoomWorld& world)
{
    PlayerInfo& player = *world.player();
    player.vehicles()->rentVehicle(4);
    player.vehicles()->incrementStock(3);
    for (const auto& [item, quantity] : player.jobList()->list().at(0)->requirements)
        player.addBudToStash(item, quantity);
    player.jobList()->deliver(player.jobList()->list().at(0), {});
    const auto stash = make<UpgradeBuildingIdentifier>("stash");
    player.upgradeInfo()->upgrade(*stash->nextLevelData(), stash);
    for (const char* building : {"mill", "bakery", "dairy"})
        player.getContraption(building)->startProduction(SlotId{0});
    player.plant(*PlantData::getPlantDataById("bragflower"), player.getPlotInfo(FloorIndex{0}, 0));
    player.plant(*PlantData::getPlantDataById("giggle_mint"), player.getPlotInfo(FloorIndex{0}, 1));
    Trade::putOnSale(0, {.item = ItemData::getItemData("milk"), .quantity = 3, .price = 90});
    Trade::putOnSale(1, {.item = ItemData::getItemData("plank"), .quantity = 2, .price = 150});
    player.addDecorationToStorage("bench", 2);
    const Ref<WorkerInfo> stored = player.addWorkerInfoByKey("13");
    player.addWorkerToStorage(numberToText(stored->id()), 1, "");
    player.setBusStopWorker(WorkerData::getWorkerById("10"));
    player.getWorkerInfo(player.busStopWorkerId())->setState(WorkerInfo::WS_PENDING_ASSIGNMENT);
    for (const auto& [type, item] :
        {std::pair("decoration", "gnome"), {"gizmo", "idea_lamp"}, {"slacker", "5"}, {"vehicle", "2"},
            {"mysteryBox", "raccoon_sack"}, {"storage", "brick"}, {"card", "nail_printer"}, {"gachaChest", "shoebox"}})
        player.addGiftItem(type, item, 1, {.source = "purchase"});
    for (int bud = 0; bud < 5; ++bud)
        globalEvents()->dispatch(
            Events::BUD_HARVESTED, Value::record({{"plantData", PlantData::getPlantDataById("giggle_mint")}}));
    globalEvents()->dispatch(Events::PLANT_WATERED, Value::record({{"type", "giggle_mint"}, {"amount", 7}}));
    world.pass(5);
}

constexpr const char* busyFarm = R"(
    level 20
    give currency coins 50000
    give currency zizazuvi 90
    build stash
    build stash
    build storage
    build busStop
    build mill
    build bakery
    build dairy
    build dispensary
    hire 1 mill 0
    hire 2 bakery 0
    hire 3 dairy 0
    gizmo nail_printer 1
    gizmo compost_o_matic 1
    gizmo brochizmo 1
    place nail_printer -30 44
    place compost_o_matic -27 46
    place brochizmo -27 39
    build pasture
    hire 4 pasture 0
    wear pasture
    place gnome -24 40
    slacker 14 -12 40
    slacker 21 -12 42
    give card compost_o_matic 7
    give stash wheatever 40
    give stash flour 20
    give stash milk 20
    give stash clumsy_clover 20
    give storage plank 20
    generator
    plot
    plot)";

} // namespace

StartedFarm StartedFarm::named(const std::string& name)
{
    if (name != "busy")
        return {name, {.playedFarm = name}, [](RoomWorld&) {}};
    return {name, {.farm = busyFarm}, beginEverything};
}

ScreenWorld::Options StartedFarm::optionsOn(const ServedContent& content) const
{
    ScreenWorld::Options changed = options;
    changed.backend = make<InProcessBackend>(content.folder());
    if (options.playedFarm.empty()) // Thirty hours into a contest, two days into a chain of quests.
        changed.backend->nowMillis = 1770184800000;
    changed.beforeStart = [](ScreenWorld& starting) { starting.device.frameMillis = 50; };
    return changed;
}

} // namespace zezuvuro
