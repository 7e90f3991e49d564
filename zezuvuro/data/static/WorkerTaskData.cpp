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
#include <limits>
#include <numeric>

namespace zezuvuro {

namespace {

/// What somebody asks for, and how many of each.
using Wishes = std::vector<std::pair<Ref<ItemData>, int>>;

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
bool canBeMadeWithin(const ItemData& item, int seconds, const std::vector<std::string>& idleBuildings)
{
    if (const Ref<PlantData> plant = PlantData::getPlantDataById(item.key()))
        return plant->getGrowSeconds(0) <= seconds;
    for (const Ref<ContraptionData>& building : ContraptionData::getBuildings()) {
        const int level = building->getRequiredLevelForItem(item);
        if (level <= 0)
            continue;
        if (std::ranges::count(idleBuildings, building->key()) > 0)
            return false;
        const auto& product = building->getUpgradeDataForLevel(level)->product;
        const int secondsForInputs = seconds - std::max(1, product->runTime);
        return secondsForInputs >= 0 && std::ranges::all_of(product->inputs, [&](const ContraptionItemData& input) {
            const Ref<ItemData> needed = input.itemIds.empty() ? nullptr : ItemData::getItemData(input.itemIds.front());
            return !needed || canBeMadeWithin(*needed, secondsForInputs, idleBuildings);
        });
    }
    return true;
}

/// Different products of the player's level that can be made while the worker stays; 0 for no limit. Each is worth at
/// most `mostCoins`. Throws if there are none.
Wishes drawWishes(const WorkerData& worker, int items, int secondsToStay,
    const std::vector<std::string>& idleBuildings = {}, int mostCoins = std::numeric_limits<int>::max())
{
    auto candidates = ItemData::getJobItemsAvailableToPlayer(0);
    if (secondsToStay > 0)
        std::erase_if(candidates,
            [&](const Ref<ItemData>& item) { return !canBeMadeWithin(*item, secondsToStay, idleBuildings); });
    std::erase_if(candidates, [&](const Ref<ItemData>& item) { return item->coinSaleValue > mostCoins; });
    Wishes wishes;
    for (; items > 0 && !candidates.empty(); --items) {
        Ref<ItemData> item = takeByWeight(candidates);
        JobItemSettingsData::Quantity range = JobItemSettingsData::getQuantityDataForJobItem(item->key(), 0);
        const int quantity = toInt32(Rndm::instance()->randomRange(range.min, range.max));
        wishes.emplace_back(item, std::min(quantity, mostCoins / std::max(1, item->coinSaleValue)));
    }
    if (wishes.empty())
        throw Error("Unable to generate job chain for worker ", worker.key());
    return wishes;
}

Ref<QuestInfo> makeJob(const std::string& key, const WorkerData& worker, const Wishes& wishes, const Value& award)
{
    Value conditions = Value::list();
    for (const auto& [item, quantity] : wishes)
        conditions.push(Value::record({{"classType",
                                           "com.zezuzudedodoruvazu.zezuvuro.data.condition.quest.HasItemCondition"},
            {"args", Value::list({Value::record({{"itemIds", Value::list({item->key()})}, {"count", quantity}})})}}));
    Value step = Value::record({{"completeConditions", conditions}, {"awards", Value::list({award})}});
    const auto definition = make<QuestData>(
        key, Value::record({{"type", "job"}, {"character", worker.key()}, {"steps", Value::list({step})}}));
    return make<QuestInfo>(definition, true);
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

int WorkerTaskData::mostPiecesOf(std::string_view material) const
{
    return std::max(1, materialPieces.isRecord() ? base::intOr(materialPieces, material, 1) : 1);
}

Ref<QuestInfo> WorkerTaskData::generateJobChain(const WorkerData& worker,
    const std::vector<Ref<UpgradeData>>& wantedUpgrades, const std::vector<std::string>& idleBuildings)
{
    const std::string key = worker.key() + "_jobChain";
    if (worker.workerId() == WorkerData::dezoId) {
        const Ref<ItemData> material = ItemData::getRandomNeededMaterialData(wantedUpgrades);
        const int price = std::max(1, material->coinSaleValue), most = getData()->mostPiecesOf(material->key());
        const Wishes wishes = drawWishes(worker, 1, worker.busStopActiveTime, idleBuildings, most * price);
        const auto& [goods, quantity] = wishes.front();
        const int pieces = std::max(1, (goods->coinSaleValue * quantity + price - 1) / price);
        return makeJob(
            key, worker, wishes, Value::record({{"type", "storage"}, {"item", material->key()}, {"quantity", pieces}}));
    }
    const int items = toInt32(Rndm::instance()->randomRange(1, 3));
    return makeJob(key, worker, drawWishes(worker, items, worker.busStopActiveTime, idleBuildings),
        Value::record({{"type", "worker"}, {"item", worker.key()}, {"quantity", 1}}));
}

Ref<QuestInfo> WorkerTaskData::generateSlackerQuest(const WorkerData& worker, std::string_view slackerQuestKey)
{
    const SlackerData& slacker = worker.slackerData;
    const int items = toInt32(Rndm::instance()->randomRange(1, 3));
    return makeJob(concat({slackerQuestKey, "_slackerQuest"}), worker, drawWishes(worker, items, 0),
        Value::record({{"type", slacker.itemType.word()}, {"item", slacker.itemId}, {"quantity", slacker.itemAmount}}));
}

Ref<WorkerTaskData> WorkerTaskData::getData()
{
    const std::vector<Ref<WorkerTaskData>> all = allDefinitions<WorkerTaskData>();
    if (!all.empty())
        return all.front();
    const Value alike = Value::list({1, 1, 1, 1, 1});
    return make<WorkerTaskData>("",
        Value::record({{"baseXp", 0}, {"levelMod", 0}, {"xpModifiers", alike}, {"rarityWeights", alike},
            {"populationRewardBaseXp", 0}, {"populationRewardXpModifiers", alike}}));
}

} // namespace zezuvuro
