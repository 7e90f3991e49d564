#include "zezuvuro/rules/harvest.h"

#include "base/Events.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

bool canPickBud(const PlotInfo& plot)
{
    return plot.plantData()->yieldType != "buds" || CoreEngine::playerInfo()->hasRoomInStash();
}

void endHarvest(const Ref<PlotInfo>& plot)
{
    SaveManager::Operation operation;
    const Value plant = plot->describePlant();
    CoreEngine::playerInfo()->harvestPlant(plot);
    globalEvents()->dispatch(Events::PLANT_HARVESTED, plant);
}

} // namespace zezuvuro
