#include "zezuvuro/data/static/MysterySeedData.h"

#include "corvex/utils/Rndm.h"
#include "zezuvuro/data/static/PlantData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

std::vector<int> allCosts()
{
    auto settings = allDefinitions<MysterySeedSettingsData>();
    if (settings.empty())
        throw Error("The settings of mystery seeds are missing.");
    return settings.front()->costs;
}

} // namespace

std::vector<Ref<MysterySeedData>> MysterySeedData::getAvailableMysterySeeds(int playerLevel)
{
    auto outcomes = getAllOutcomes();
    std::erase_if(outcomes, [&](const Ref<MysterySeedData>& outcome) {
        return playerLevel < outcome->minLevel || outcome->maxLevel < playerLevel;
    });
    return outcomes;
}

std::vector<Ref<MysterySeedData>> MysterySeedData::getAllOutcomes()
{
    return allDefinitions<MysterySeedData>(
        [](const MysterySeedData& outcome) { return !!PlantData::getPlantDataById(outcome.plant); });
}

Ref<MysterySeedData> MysterySeedData::getRandomMysterySeed(int playerLevel)
{
    auto outcomes = getAvailableMysterySeeds(playerLevel);
    int total = 0;
    for (const Ref<MysterySeedData>& outcome : outcomes)
        total += outcome->weight;
    double roll = outcomes.empty() ? 0 : Rndm::instance()->randomRange(0, total);
    int sum = 0;
    for (const Ref<MysterySeedData>& outcome : outcomes)
        if ((sum += outcome->weight) >= roll)
            return outcome;
    return nullptr;
}

MysterySeedSettingsData::MysterySeedSettingsData(std::string key, const Value& data) : Definition(std::move(key), data)
{
    if (costs.empty())
        throw Error("costs: At least one price is needed.");
}

int MysterySeedSettingsData::getCostForNextSeed(int boughtToday)
{
    std::vector<int> all = allCosts();
    return all[std::min(static_cast<std::size_t>(std::max(boughtToday, 0)), all.size() - 1)];
}

int MysterySeedSettingsData::getMaxCost()
{
    return std::ranges::max(allCosts());
}

} // namespace zezuvuro
