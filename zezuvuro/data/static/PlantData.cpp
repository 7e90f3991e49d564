#include "zezuvuro/data/static/PlantData.h"

#include "zezuvuro/data/rewards/Currency.h"
#include "zezuvuro/data/static/PlayerView.h"

#include <algorithm>

namespace zezuvuro {

PlantData::PlantData(std::string plantId, const Value& data) : IUnlockData(plantId, data, plantId)
{
    if (_mastery.empty())
        throw Error("mastery: At least one entry is needed.");
    for (const Mastery& mastery : _mastery)
        needCurrency(mastery.currency);
}

const PlantData::Mastery& PlantData::mastery(int level) const
{
    return _mastery[static_cast<std::size_t>(std::clamp(level, 0, getMaxMasteryLevel()))];
}

const PlantData::Mastery* PlantData::masteryAfter(int level) const
{
    return level < getMaxMasteryLevel() ? &mastery(level + 1) : nullptr;
}

int PlantData::getMasteryTargetYieldForLevelup(int masteryLevel) const
{
    const Mastery* next = masteryAfter(masteryLevel);
    return next ? next->targetYield : 0;
}

int PlantData::getMasteryTargetThresholdForLevelup(int masteryLevel) const
{
    const Mastery* next = masteryAfter(masteryLevel);
    return next ? next->targetThreshold : 0;
}

std::vector<Ref<PlantData>> PlantData::getSortedPlantData()
{
    auto plants = allDefinitions<PlantData>();
    std::ranges::stable_sort(plants, {}, [](const Ref<PlantData>& plant) { return plant->unlockLevel; });
    return plants;
}

std::vector<Ref<PlantData>> PlantData::getPlantDataAvailableToPlayer()
{
    int level = CurrentPlayer::level();
    return allDefinitions<PlantData>([&](const PlantData& plant) { return plant.unlockLevel <= level; });
}

} // namespace zezuvuro
