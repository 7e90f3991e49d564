#include "zezuvuro/rules/plots.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/UpgradeData.h"

namespace zezuvuro {

Value describePlant(const PlotInfo& plot)
{
    return Value::record({{"panelIndex", plot.plotIndex() + PLOT_PANEL_START_INDEX}, {"plotIndex", plot.plotIndex()},
        {"type", plot.plantId()}});
}

Value describeTending(const Ref<PlotInfo>& plot)
{
    Value data = describePlant(*plot);
    data.set("plotInfo", plot);
    return data;
}

bool isGrowing(const PlotInfo& plot)
{
    return plot.hasPlant() && !plot.canHarvestPlant();
}

bool isUnrevealedMysterySeed(const PlotInfo& plot)
{
    return plot.hasPlant() && plot.plantData()->isMysterySeed && !plot.mysterySeedRevealed();
}

bool isEquipmentUpgrading(const PlotInfo& plot)
{
    const auto upgrade = as<UpgradeEquipmentIdentifier>(CoreEngine::playerInfo()->upgradeInfo()->currentUpgrade());
    return upgrade && (upgrade->subType() == "waterPump" || upgrade->subType() == "growLight")
        && upgrade->floorIndex() == plot.floorIndex().value && upgrade->plotIndex() == plot.plotIndex();
}

Ref<UpgradeData> plotPurchase(FloorNumber floor, int position)
{
    for (const Ref<UpgradeData>& level : UpgradeData::getAllData("generator", -1, floor.value))
        if (const Ref<UpgradeData> purchase = level->generator ? level->generator->plot(position + 1) : nullptr)
            return purchase;
    return nullptr;
}

MasteryGoal MasteryGoal::of(const PlantData& plant)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const int level = player->getMasteryLevelForPlant(plant.key());
    return {level, plant.getMasteryTargetYieldForLevelup(level), plant.getMasteryTargetThresholdForLevelup(level),
        player->getMasteryThresholdReachedForPlant(plant.key())};
}

int lightLevelOfPlant(const PlotInfo& plot)
{
    return plot.growLightBonusLevel() > 0 ? plot.growLightBonusLevel() : plot.growLightLevel();
}

int pumpLevelOfPlant(const PlotInfo& plot)
{
    return plot.waterPumpBonusLevel() > 0 ? plot.waterPumpBonusLevel() : plot.waterPumpLevel();
}

} // namespace zezuvuro
