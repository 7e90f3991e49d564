// What the Farmer does in the grow room.

#include "tests/support/farmer/Choices.h"
#include "tests/support/farmer/Farmer.h"
#include "zezuvuro/data/serialization/growOp/GrowOpFloorInfo.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/rules/sowing.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HarvestPlantDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/PlantingPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/raccoon/RaccoonDialog.h"

namespace zezuvuro {

namespace {

constexpr int stairsPanel = 0;

int panelOf(const PlotInfo& plot)
{
    return plot.plotIndex() + PLOT_PANEL_START_INDEX;
}

} // namespace

Ref<PlotInfo> Farmer::findPlot(bool (*fits)(const PlotInfo&)) const
{
    for (const Ref<PlotInfo>& plot : player()->growOpFloors().front()->plotList())
        if (fits(*plot))
            return plot;
    return nullptr;
}

bool Farmer::tendPlants()
{
    const Ref<PlotInfo> plot = findPlot(
        [](const PlotInfo& each) { return (each.hasPlant() && each.canWaterPlant()) || each.spiderMiteSpawned; });
    if (!plot)
        return false;
    goToPanel(panelOf(*plot));
    const auto hasTool = [this] { return _world.tool() == TOOL_WATER || _world.tool() == TOOL_SPIDER_MITE; };
    _world.waitUntil([&] { return hasTool() || plot->canHarvestPlant(); }, 5); // It may ripen on the way there.
    if (hasTool())
        _world.useTool();
    return true;
}

bool Farmer::lookAtPlant()
{
    const Ref<PlotInfo> plot = findPlot(
        [](const PlotInfo& each) { return each.hasPlant() && !each.canHarvestPlant() && !each.hasHelpOffer(); });
    if (!plot || !isCuriousAbout("PlantInfoDialog") || !isTimeFor("look at a plant", 600))
        return false;
    goToPanel(panelOf(*plot));
    _world.tapPot();
    return true;
}

bool Farmer::harvest()
{
    const Ref<PlotInfo> plot = findPlot([](const PlotInfo& each) { return each.canHarvestPlant(); });
    if (!plot || !player()->hasRoomInStash())
        return false;
    goToPanel(panelOf(*plot));
    if (_world.tool() == TOOL_SPIDER_MITE) { // It has come after the plant was ripe.
        _world.useTool();
        return true;
    }
    const auto hasSummary = [] { return as<HarvestPlantDialog>(topScreen()) != nullptr; };
    for (int taps = 0; taps < 10 && _world.tool() != TOOL_HARVEST && !hasSummary(); ++taps) {
        goToPanel(panelOf(*plot));
        _world.tapPot();
    }
    hasSummary() ? _world.takeShearsFromSummary() : _world.grabTool();
    _world.sweep();
    _world.hand().release();
    _world.pass(1);
    return true;
}

bool Farmer::plant()
{
    const Ref<PlotInfo> plot =
        findPlot([](const PlotInfo& each) { return !each.hasPlant() && !each.isEquipmentUpgrading(); });
    const Ref<PlantData> seed = plot ? bestPlant() : nullptr;
    if (!seed)
        return false;
    const bool isInvited = as<GrowOpScreen>(topScreen()) && _world.shown<PlantingPanel>()->isOpen() && _world.panel()
        && _world.plot() && !_world.plot()->hasPlant(); // The room has opened the shelf by itself.
    if (!isInvited)
        goToPanel(panelOf(*plot));
    _world.sow(seed->translatedUnlockName());
    return true;
}

bool Farmer::plantMysterySeed()
{
    const Ref<PlotInfo> plot =
        findPlot([](const PlotInfo& each) { return !each.hasPlant() && !each.isEquipmentUpgrading(); });
    const std::optional<int> price = costOfMysterySeed();
    const bool canHaveOne =
        price == 0 || (price && player()->zizazuvi() >= *price && isCuriousAbout("PurchaseMysterySeedDialog"));
    if (!plot || !canHaveOne)
        return false;
    goToPanel(panelOf(*plot));
    _world.closeShelf(); // The room opens it by itself.
    _world.waitUntil([this] { return _world.tool() == TOOL_MYSTERY_SEED; }, 5);
    _world.useTool();
    return true;
}

bool Farmer::sendRaccoon()
{
    const Ref<ContraptionInfo> raccoon = player()->getContraption("raccoon");
    if (!raccoon || raccoon->numWorkers() == 0)
        return false;
    const bool canCollect = raccoon->isCompleted() && player()->hasRoomInStorage(3);
    const bool canLeave = raccoon->isIdle() && raccoon->hasResourcesToRunProductSlot(SlotId(0));
    if (!canCollect && !canLeave)
        return false;
    goToPanel(stairsPanel);
    if (canCollect) {
        _world.tap("tapArea");
    } else {
        reach<RaccoonDialog>([this] { _world.tap("tapArea"); });
        _world.tap("startButton");
    }
    return true;
}

} // namespace zezuvuro
