#include "zezuvuro/rules/populationGrowth.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/data/static/SlackerCapacityData.h"
#include "zezuvuro/data/static/WorkerTaskData.h"
#include "zezuvuro/rules/tryPay.h"

namespace zezuvuro {

namespace {

PopulationGrowth grow(int people)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const PopulationGrowth growth{.from = player->population(), .to = player->population() + people};
    sendAnalytic(make<QuentaActionEvent>("populationGrowth", numberToText(people)));
    player->setPopulation(growth.to);
    return growth;
}

} // namespace

bool PopulationGrowth::opensSlackerSlot() const
{
    const int missing = SlackerCapacityData::getNumPopulationUntilNextSlacker(from);
    return missing > 0 && to >= from + missing;
}

PopulationGrowth addToPopulation(const WorkerData& worker)
{
    const SaveManager::Operation operation;
    PopulationGrowth growth = grow(1);
    growth.xpReward = WorkerTaskData::getData()->generateRandomBootXpReward(worker.rarity);
    CoreEngine::playerInfo()->addExperience(growth.xpReward, PlayerInfo::SOURCE_POPULATION_INCREASE);
    return growth;
}

PopulationGrowth joinPopulation(const Ref<WorkerInfo>& stranger, QuestInfo& job)
{
    const SaveManager::Operation operation;
    if (const Ref<AwardData> award = job.currentStepInfo()->getFirstAward(); award && award->type() == "worker")
        award->item = numberToText(stranger->id());
    job.finishCurrentStep();
    stranger->setState(WorkerInfo::WS_PENDING_ASSIGNMENT); // Also if the job pays something else.
    return addToPopulation(*stranger->data());
}

int populationPrice()
{
    return SlackerCapacityData::getCostForNextCapacity(CoreEngine::playerInfo()->population());
}

std::optional<PopulationGrowth> buyPopulation()
{
    const int population = CoreEngine::playerInfo()->population();
    const int people = SlackerCapacityData::getNumPopulationUntilNextSlacker(population);
    const std::string nextCapacity =
        numberToText(SlackerCapacityData::getSlackerCapacityForPopulation(population + people));
    const Reason reason{.source = "purchasePopulation",
        .subSource = nextCapacity,
        .itemType = " ",
        .itemName = " ",
        .itemAmount = people};
    const SaveManager::Operation operation;
    if (!tryPay(Price::zizazuvi(populationPrice()), reason))
        return {};
    return grow(people);
}

} // namespace zezuvuro
