#include "tests/support/FarmScript.h"

#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/LandSegmentData.h"

#include <algorithm>
#include <sstream>

namespace zezuvuro {

namespace {

constexpr std::string_view source = "script";

/// The words behind an operation's name. One that is missing ends the script.
class Words {
public:
    explicit Words(std::istream& line) : _line(line) {}

    std::string word()
    {
        std::string next;
        if (!(_line >> next))
            throw Error("There is something missing.");
        return next;
    }
    int number()
    {
        const std::string text = word();
        const double value = textToNumber(text);
        if (value != toInt32(value))
            throw Error("\"", text, "\" is no whole number.");
        return toInt32(value);
    }
    /// "90", "15m", "2h" or "30d".
    double seconds()
    {
        std::string text = word();
        double unit = 1;
        for (const auto& [letter, length] : {std::pair('s', 1), {'m', 60}, {'h', 3600}, {'d', 86400}})
            if (text.back() == letter)
                unit = length;
        if (unit > 1 || text.back() == 's')
            text.pop_back();
        const double value = textToNumber(text);
        if (!(value >= 0))
            throw Error("\"", text, "\" is no time.");
        return value * unit;
    }

private:
    std::istream& _line;
};

Ref<PlotInfo> plotAt(const PlayerInfo& player, int place)
{
    if (Ref<PlotInfo> plot = player.getPlotInfo(FloorIndex{0}, place))
        return plot;
    throw Error("There is no plot ", place, ".");
}

Ref<ContraptionInfo> building(const PlayerInfo& player, const std::string& key)
{
    if (Ref<ContraptionInfo> contraption = player.getContraption(key))
        return contraption;
    throw Error("There is no building \"", key, "\".");
}

void upgrade(PlayerInfo& player, const Ref<IUpgradeIdentifier>& identifier)
{
    if (!identifier->nextLevelData())
        throw Error("There is no next level of it.");
    player.upgradeInfo()->instantUpgrade(identifier);
}

void wear(PlayerInfo& player, const std::string& key)
{
    if (const Ref<GizmoInfo> gizmo = player.gizmos()->getByDataId(key)) {
        gizmo->forceMaintenceState();
        return gizmo->startContraption(); // Its last run.
    }
    for (const Ref<WorkerInfo>& slacker : player.getSlackers())
        if (slacker->data()->key() == key)
            return slacker->setUseCount(slacker->data()->slackerData.maintenanceCount);
    building(player, key)->forceMaintenanceState();
}

void harvest(PlayerInfo& player, const Ref<PlotInfo>& plot)
{
    if (!plot->canHarvestPlant())
        throw Error("There is nothing to harvest yet.");
    while (plot->hasPlant() && plot->harvestedAmount() < plot->finalYield())
        player.harvestBud(plot);
    if (plot->hasPlant())
        player.harvestPlant(plot);
}

struct Operation {
    std::string_view name;
    std::string_view help;
    void (*run)(SmallWorld& world, PlayerInfo& player, Words& words);
};

constexpr Operation operations[] = {
    {"wait", "TIME                 90, 15m, 2h or 30d, in one tick",
        [](SmallWorld& world, PlayerInfo&, Words& words) { world.pass(words.seconds()); }},
    {"restart", "                  saves and loads", [](SmallWorld& world, PlayerInfo&, Words&) { world.restart(); }},
    {"level", "LEVEL               without the rewards of the levels before",
        [](SmallWorld&, PlayerInfo& player, Words& words) { player.setLevel(words.number()); }},
    {"give", "TYPE ITEM QUANTITY   any award: currency coins 50, stash mint 3, storage wood 2, card nail_printer 4",
        [](SmallWorld&, PlayerInfo& player, Words& words) {
            const std::string type = words.word(), item = words.word();
            player.award(make<AwardData>(type, item, words.number()), {.source = source});
        }},
    {"land", "SEGMENT              unlocks it; the player pays",
        [](SmallWorld&, PlayerInfo& player, Words& words) {
            const std::string id = words.word();
            const Ref<LandSegmentData> segment = LandSegmentData::getLandSegment(id);
            if (!segment)
                throw Error("There is no land \"", id, "\".");
            player.homeIsometricGridInfo()->unlockLand(segment);
        }},
    {"place", "ITEM ROW COLUMN     something on the map; a gizmo has to be there already",
        [](SmallWorld&, PlayerInfo& player, Words& words) {
            const std::string item = words.word();
            const int row = words.number();
            const Ref<ZeIsometricTileInfo> tile = player.homeIsometricGridInfo()->addMapItem(item, row, words.number());
            if (const auto gizmo = as<GizmoTileInfo>(tile))
                gizmo->setInstanceId(player.gizmos()->getByDataId(item)->instanceId());
        }},
    {"slacker", "WORKER ROW COLUMN somebody who idles on the map",
        [](SmallWorld&, PlayerInfo& player, Words& words) {
            const Ref<WorkerInfo> worker = player.addWorkerInfoByKey(words.word());
            worker->setAsSlacker();
            const int row = words.number();
            as<SlackerTileInfo>(player.homeIsometricGridInfo()->addMapItem("slacker", row, words.number()))
                ->setWorkerId(worker->id());
        }},
    {"build", "KIND                the next level of a building or store at once, without paying: mill, stash",
        [](SmallWorld&, PlayerInfo& player, Words& words) {
            upgrade(player, make<UpgradeBuildingIdentifier>(words.word()));
        }},
    {"equip", "KIND PLOT           waterPump or growLight",
        [](SmallWorld&, PlayerInfo& player, Words& words) {
            const std::string kind = words.word();
            upgrade(player, make<UpgradeEquipmentIdentifier>(kind, 0, words.number()));
        }},
    {"hire", "WORKER BUILDING SLOT somebody for a building; slots count from 0",
        [](SmallWorld&, PlayerInfo& player, Words& words) {
            const auto worker = make<WorkerInfo>(words.word(), player.nextWorkerId());
            const Ref<ContraptionInfo> contraption = building(player, words.word());
            contraption->setWorkerForProductSlot(SlotId{words.number()}, worker);
        }},
    {"gizmo", "KEY LEVEL           without a place on the map",
        [](SmallWorld&, PlayerInfo& player, Words& words) {
            const Ref<GizmoInfo> gizmo = player.addGizmoInfoByKey(words.word());
            gizmo->setGizmoLevel(words.number());
        }},
    {"wear", "THING               a building, gizmo or slacker until it needs a resupply",
        [](SmallWorld&, PlayerInfo& player, Words& words) { wear(player, words.word()); }},
    {"generator", "               the next level of the first floor's, which is room for plots",
        [](SmallWorld&, PlayerInfo& player, Words&) { player.growOpFloors().front()->upgradeGenerator(); }},
    {"plot", "                     the next one of the first floor",
        [](SmallWorld&, PlayerInfo& player, Words&) { player.growOpFloors().front()->addPlot(FloorNumber(1)); }},
    {"plant", "PLANT PLOT          plots count from 0",
        [](SmallWorld&, PlayerInfo& player, Words& words) {
            const std::string id = words.word();
            const Ref<PlantData> plant = PlantData::getPlantDataById(id);
            if (!plant)
                throw Error("There is no plant \"", id, "\".");
            player.plant(*plant, plotAt(player, words.number()));
        }},
    {"water", "PLOT                as often as it can be now",
        [](SmallWorld&, PlayerInfo& player, Words& words) {
            const Ref<PlotInfo> plot = plotAt(player, words.number());
            if (!plot->canWaterPlant())
                throw Error("It cannot be watered yet.");
            plot->setCurrentYield(plot->currentYield() + 1);
        }},
    {"harvest", "PLOT              all of it",
        [](SmallWorld&, PlayerInfo& player, Words& words) { harvest(player, plotAt(player, words.number())); }},
    {"start", "BUILDING SLOT       slots count from 0; takes the inputs",
        [](SmallWorld&, PlayerInfo& player, Words& words) {
            const Ref<ContraptionInfo> contraption = building(player, words.word());
            contraption->startProduction(SlotId{words.number()});
        }},
    {"collect", "BUILDING",
        [](SmallWorld&, PlayerInfo& player, Words& words) { building(player, words.word())->collect(); }},
};

} // namespace

double FarmScript::duration(std::string_view script)
{
    double seconds = 0;
    std::istringstream lines{std::string(script)};
    for (std::string text; std::getline(lines, text);) {
        std::istringstream line(text);
        if (std::string name; line >> name && name == "wait")
            seconds += Words(line).seconds();
    }
    return seconds;
}

void FarmScript::run(SmallWorld& world, std::string_view script)
{
    std::istringstream lines{std::string(script)};
    int number = 0;
    for (std::string text; std::getline(lines, text);) {
        ++number;
        std::istringstream line(text.substr(0, text.find('#')));
        std::string name;
        if (!(line >> name))
            continue;
        try {
            const auto* operation = std::ranges::find(operations, name, &Operation::name);
            if (operation == std::end(operations))
                throw Error("There is no operation \"", name, "\".");
            Words words(line);
            const Ref<PlayerInfo> player = world.player;
            operation->run(world, *player, words);
            if (std::string rest; line >> rest)
                throw Error("\"", rest, "\" is too much.");
        } catch (Error& error) {
            error.prepend(concat({"line ", number}));
            throw;
        }
    }
}

std::string FarmScript::help()
{
    std::string help;
    for (const Operation& operation : operations)
        help += concat({"    ", operation.name, " ", operation.help, "\n"});
    return help + "    # begins a remark.\n";
}

} // namespace zezuvuro
