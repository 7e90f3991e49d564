#include "zezuvuro/data/static/WorkerTaskData.h"

namespace zezuvuro {

WorkerTaskData::WorkerTaskData(std::string key, const Value& data) : Definition(std::move(key), data)
{
    constexpr std::size_t rarities = 5;
    if (xpModifiers.size() != rarities || rarityWeights.size() != rarities
        || populationRewardXpModifiers.size() != rarities)
        throw Error("Each rarity needs its entry in xpModifiers, rarityWeights and populationRewardXpModifiers.");
}

Ref<WorkerTaskData> WorkerTaskData::getData()
{
    auto all = allDefinitions<WorkerTaskData>();
    if (all.empty())
        throw Error("The content has no WorkerTask.");
    return all.front();
}

} // namespace zezuvuro
