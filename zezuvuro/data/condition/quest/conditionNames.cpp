#include "zezuvuro/data/condition/quest/conditionNames.h"

#include "zezuvuro/data/static/ContraptionData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/WorkerData.h"

namespace zezuvuro {

std::string nameOfItem(std::string_view itemId, bool isPlural)
{
    const Ref<ItemData> item = ItemData::getItemData(itemId);
    return item ? item->getTranslatedName(isPlural) : Localization::translate(itemId);
}

std::string nameOfWorker(std::string_view workerId)
{
    if (workerId == "bus_stop")
        return Localization::translate("QUEST_CONDITION_INSERT_ACTION_BUS_STOP_WORKER");
    const Ref<WorkerData> worker = WorkerData::getWorkerById(workerId);
    return worker ? worker->translatedName() : std::string(workerId);
}

std::string nameOfGizmo(std::string_view gizmoId)
{
    return Localization::translate(concat({"GIZMO_", gizmoId, "_NAME"}));
}

std::string iconOfItem(std::string_view itemId)
{
    const Ref<ItemData> item = ItemData::getItemData(itemId);
    return item ? item->icon : "";
}

std::string iconOfPlant(std::string_view plantId)
{
    const Ref<PlantData> plant = PlantData::getPlantDataById(plantId);
    return plant ? plant->icon : "";
}

std::string iconOfCurrency(std::string_view currency)
{
    if (currency == "coins")
        return "CoinsPack1";
    if (currency == "zizazuvi")
        return "PremiumbucksPack1";
    return currency == "guano" ? "GuanoRewardIcon" : "";
}

std::string iconOfBuilding(std::string_view contraption)
{
    return ContraptionData::isBuilding(contraption) ? concat({contraption, "Lvl1Icon"}) : "";
}

} // namespace zezuvuro
