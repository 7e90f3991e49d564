#include "zezuvuro/data/serialization/reportResupply.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

void reportResupply(
    std::string_view kind, std::string_view targetId, const std::vector<InputResourceData>& materials, int pipeAmount)
{
    Value items = Value::list();
    for (const InputResourceData& material : materials)
        items.push(material.item);
    globalEvents()->dispatch(
        Events::RESUPPLY, Value::record({{"source", kind}, {"targetId", targetId}, {"resourceData", items}}));
    const bool hasPipe = CoreEngine::instance()->potbuckPipeVersion > 0;
    if (hasPipe && PurchasableItemManager::instance()->sellsForRealMoney()) // Else nobody could open it.
        CoreEngine::playerInfo()->addPotbuckPipeAccumulation(
            kind, targetId, pipeAmount, CoreEngine::currentTime().millis);
}

} // namespace zezuvuro
