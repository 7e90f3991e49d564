#include "zezuvuro/core/PlantManager.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/static/PlantData.h"

namespace zezuvuro {

void PlantManager::init()
{
    notBuilt();
}

void PlantManager::onDispose()
{
    notBuilt();
}

void PlantManager::onPlayerInfoUpdated(Event&)
{
    notBuilt();
}

void PlantManager::refreshActivePlantList()
{
    notBuilt();
}

} // namespace zezuvuro
