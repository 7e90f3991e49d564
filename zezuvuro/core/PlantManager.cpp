#include "zezuvuro/core/PlantManager.h"

#include "corvex/core/assets/AssetLoader.h"
#include "corvex/data/puppet/PuppetData.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/growOp/plotsOf.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

std::string puppetPathOf(const PlantData& plant)
{
    return concat({"assets/animations/shared/plants/", plant.nameLocId(), ".pup"});
}

} // namespace

void PlantManager::init()
{
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&PlantManager::onPlayerInfoUpdated>(this));
    refreshActivePlantList();
}

void PlantManager::onPlayerInfoUpdated(Event& event)
{
    Ref<PlayerInfoUpdateEventData> update = event.data().as<PlayerInfoUpdateEventData>();
    if (update->plotListChanged || update->plotInfoChanged)
        refreshActivePlantList();
}

void PlantManager::refreshActivePlantList()
{
    std::vector<Ref<PlantData>> plants;
    for (const Ref<PlotInfo>& plot : plotsOf(*CoreEngine::playerInfo()))
        if (plot->hasPlant() && !std::ranges::count(plants, plot->plantData()))
            plants.push_back(plot->plantData());

    const std::vector<Ref<PlantData>> previous = std::exchange(_activePlantList, plants);
    for (const Ref<PlantData>& plant : plants)
        if (!std::ranges::count(previous, plant))
            load(plant);
    for (const Ref<PlantData>& plant : previous)
        if (!std::ranges::count(plants, plant))
            AssetManager::instance()->unloadAssets({puppetPathOf(*plant)});
}

void PlantManager::load(const Ref<PlantData>& plant)
{
    auto onLoaded = [this, plant] {
        if (!std::ranges::count(_activePlantList, plant)) // Harvested meanwhile.
            AssetManager::instance()->unloadAssets({puppetPathOf(*plant)});
        else if (Ref<PuppetData> puppet = PuppetData::getPuppetData(plant->key()); puppet && puppet->componentMap())
            own(puppet->componentMap()->loadRequiredFiles(this, {}));
    };
    own(AssetManager::instance()->load(this, {puppetPathOf(*plant)}, {.onLoaded = {this, onLoaded}}));
}

} // namespace zezuvuro
