#include "zezuvuro/data/static/WorkerTaskData.h"

#include "corvex/utils/NumberUtils.h"
#include "corvex/utils/Rndm.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/data/static/ContraptionData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/JobData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/PlayerView.h"
#include "zezuvuro/data/static/UpgradeData.h"

#include <algorithm>
#include <numeric>

namespace zezuvuro {

namespace {

Ref<ItemData> takeByWeight(std::vector<Ref<ItemData>>& items)
{
    int total = 0;
    for (const Ref<ItemData>& item : items)
        total += item->jobBoardWeight;
    int roll = Rndm::instance()->integer(total);
    auto taken = items.begin();
    while ((roll -= (*taken)->jobBoardWeight) >= 0)
        ++taken;
    Ref<ItemData> item = *taken;
    items.erase(taken);
    return item;
}

/// From the seed, without watering.
bool canBeMadeWithin(const ItemData& item, int seconds)
{
    if (const Ref<PlantData> plant = PlantData::getPlantDataById(item.key()))
        return plant->getGrowSeconds(0) <= seconds;
    for (const Ref<ContraptionData>& building : ContraptionData::getBuildings()) {
        const int level = building->getRequiredLevelForItem(item);
        if (level <= 0)
            continue;
        const auto& product = building->getUpgradeDataForLevel(level)->product;
        const int secondsForInputs = seconds - std::max(1, product->runTime);
        return secondsForInputs >= 0 && std::ranges::all_of(product->inputs, [&](const ContraptionItemData& input) {
            const Ref<ItemData> needed = input.itemIds.empty() ? nullptr : ItemData::getItemData(input.itemIds.front());
            return !needed || canBeMadeWithin(*needed, secondsForInputs);
        });
    }
    return true;
}

} // namespace

WorkerTaskData::WorkerTaskData(std::string key, const Value& data) : Definition(std::move(key), data)
{
    constexpr std::size_t rarities = 5;
    if (xpModifiers.size() != rarities || rarityWeights.size() != rarities
        || populationRewardXpModifiers.size() != rarities)
        throw Error("Each rarity needs its entry in xpModifiers, rarityWeights and populationRewardXpModifiers.");
}

int WorkerTaskData::getRandomWorkerRarity() const
{
    int total = std::accumulate(rarityWeights.begin(), rarityWeights.end(), 0);
    int roll = toInt32(Rndm::instance()->random() * total);
    int sum = 0;
    for (std::size_t rarity = 0; rarity < rarityWeights.size(); ++rarity)
        if (rarityWeights[rarity] > 0 && (sum += rarityWeights[rarity]) >= roll)
            return static_cast<int>(rarity);
    return 0;
}

int WorkerTaskData::generateRandomBootXpReward(int rarity) const
{
    double xp = NumberUtils::randomRange(populationRewardBaseXp, populationRewardBaseXp * (1 + variationMod));
    double modifier = populationRewardXpModifiers.at(static_cast<std::size_t>(rarity));
    return toInt32(xp * (CurrentPlayer::level() * levelMod) * modifier);
}

Ref<QuestInfo> WorkerTaskData::generateJobChain(
    const WorkerData& worker, const std::vector<Ref<UpgradeData>>& wantedUpgrades)
{
    bool isDezo = worker.workerId() == WorkerData::dezoId;
    int items = isDezo ? 1 : toInt32(Rndm::instance()->randomRange(1, 3));
    Value award = Value::record({{"type", "worker"}, {"item", worker.key()}, {"quantity", 1}});
    if (isDezo) {
        Ref<ItemData> material = ItemData::getRandomNeededMaterialData(wantedUpgrades);
        award = Value::record({{"type", "storage"}, {"item", material->key()}, {"quantity", 1}});
    }
    return makeJob(worker.key() + "_jobChain", worker, items, award, worker.busStopActiveTime);
}

Ref<QuestInfo> WorkerTaskData::generateSlackerQuest(const WorkerData& worker, std::string_view slackerQuestKey)
{
    const SlackerData& slacker = worker.slackerData;
    return makeJob(concat({slackerQuestKey, "_slackerQuest"}), worker, toInt32(Rndm::instance()->randomRange(1, 3)),
        Value::record({{"type", slacker.itemType.word()}, {"item", slacker.itemId}, {"quantity", slacker.itemAmount}}));
}

Ref<QuestInfo> WorkerTaskData::makeJob(
    const std::string& key, const WorkerData& worker, int items, const Value& award, int secondsToStay)
{
    auto candidates = ItemData::getJobItemsAvailableToPlayer(0);
    if (secondsToStay > 0)
        std::erase_if(candidates, [&](const Ref<ItemData>& item) { return !canBeMadeWithin(*item, secondsToStay); });
    Value conditions = Value::list();
    for (; items > 0 && !candidates.empty(); --items) {
        Ref<ItemData> item = takeByWeight(candidates);
        JobItemSettingsData::Quantity range = JobItemSettingsData::getQuantityDataForJobItem(item->key(), 0);
        Value condition = Value::record(
            {{"itemIds", Value::list({item->key()})}, {"count", Rndm::instance()->randomRange(range.min, range.max)}});
        conditions.push(
            Value::record({{"classType", "com.zezuzudedodoruvazu.zezuvuro.data.condition.quest.HasItemCondition"},
                {"args", Value::list({condition})}}));
    }
    if (conditions.size() == 0)
        throw Error("Unable to generate job chain for worker ", worker.key());
    Value step = Value::record({{"completeConditions", conditions}, {"awards", Value::list({award})}});
    const auto definition = make<QuestData>(
        key, Value::record({{"type", "job"}, {"character", worker.key()}, {"steps", Value::list({step})}}));
    return make<QuestInfo>(definition, true);
}

Ref<WorkerTaskData> WorkerTaskData::getData()
{
    auto all = allDefinitions<WorkerTaskData>();
    if (all.empty())
        throw Error("The content has no WorkerTask.");
    return all.front();
}

} // namespace zezuvuro
