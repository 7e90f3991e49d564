#include "zezuvuro/rules/plots.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PlantData.h"

namespace zezuvuro {

bool isGrowing(const PlotInfo& plot)
{
    return plot.hasPlant() && !plot.canHarvestPlant();
}

bool isUnrevealedMysterySeed(const PlotInfo& plot)
{
    return plot.hasPlant() && plot.plantData()->isMysterySeed && !plot.mysterySeedRevealed();
}

MasteryGoal MasteryGoal::of(const PlantData& plant)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const int level = player->getMasteryLevelForPlant(plant.key());
    return {level, plant.getMasteryTargetYieldForLevelup(level), plant.getMasteryTargetThresholdForLevelup(level),
        player->getMasteryThresholdReachedForPlant(plant.key())};
}

} // namespace zezuvuro
