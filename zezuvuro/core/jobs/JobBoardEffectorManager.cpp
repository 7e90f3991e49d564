#include "zezuvuro/core/jobs/JobBoardEffectorManager.h"

#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/JobData.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <algorithm>
#include <set>

namespace zezuvuro {

void JobBoardEffectorManager::init(
    const Ref<EventDispatcher>& karmaManager, const Ref<EventDispatcher>& questChainManager)
{
    follow(karmaManager, _karma);
    follow(questChainManager, _questChains);
}

void JobBoardEffectorManager::follow(const Ref<EventDispatcher>& manager, Feature& feature)
{
    feature.items.clear();
    if (const auto* effector = dynamic_cast<const IJobBoardEffector*>(manager.get()))
        manager->listen(IJobBoardEffector::EVENT_UPDATE_WEIGHTS,
            {this, [effector, &feature] { feature.items = effector->getJobBoardEffectorData(); }});
}

bool JobBoardEffectorManager::Feature::weights(std::string_view itemId) const
{
    const auto found = items.find(itemId);
    return found != items.end() && found->second.isWeighted;
}

int JobBoardEffectorManager::getWeightForItem(std::string_view itemId) const
{
    const Ref<ItemData> item = ItemData::getItemData(itemId);
    if (!item)
        return 0;
    const double factor = std::max(_karma.weights(itemId) ? item->weightMultiplierKarma : 0,
        _questChains.weights(itemId) ? item->weightMultiplierLTQ : 0);
    return factor > 0 ? toInt32(item->jobBoardWeight * factor) : item->jobBoardWeight;
}

std::vector<std::string> JobBoardEffectorManager::itemsWith(bool JobBoardEffectorData::* flag) const
{
    std::set<std::string> ids;
    for (const Feature* feature : {&_karma, &_questChains})
        for (const auto& [id, wish] : feature->items)
            if (wish.*flag)
                ids.insert(id);
    return {ids.begin(), ids.end()};
}

std::vector<std::string> JobBoardEffectorManager::getWeightEffectingFeatures() const
{
    std::vector<std::string> keys;
    for (const Feature* feature : {&_karma, &_questChains})
        if (std::ranges::any_of(feature->items, [](const auto& entry) { return entry.second.isWeighted; }))
            keys.push_back(feature->key);
    return keys;
}

int JobBoardEffectorManager::getNumberOfMysterySeedJobs() const
{
    int number = TweakableData::getMysterySeedJobsBaseAmount();
    for (const Ref<ItemData>& item : ItemData::getJobItemsAvailableToPlayer(JobData::mysterySeedType))
        for (const Feature* feature : {&_karma, &_questChains})
            if (const auto found = feature->items.find(item->key()); found != feature->items.end())
                number = std::max(number, found->second.mysterySeedJobs);
    return number;
}

} // namespace zezuvuro
