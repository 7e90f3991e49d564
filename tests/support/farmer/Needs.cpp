#include "tests/support/farmer/Needs.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"

#include <algorithm>
#include <deque>

namespace zezuvuro {

namespace {

constexpr int budsOfAPlant = 6;

/// Goods that somebody takes from the player.
void addOrders(const PlayerInfo& player, Goods& asked)
{
    for (const Ref<JobInfo>& job : player.jobList()->list())
        if (!job->isTrashed() && job->jobStatus() == JobInfo::JOB_STATUS_OPEN)
            for (const auto& [item, quantity] : job->requirements)
                asked[item] += quantity;
    for (const Ref<QuestInfo>& chain : JobChainManager::instance()->getActiveQuests())
        for (const Goal& goal : openGoals(*chain))
            if (goal.is("HasItemCondition"))
                asked[toText(goal.args["itemIds"][0])] += toInt(goal.args["count"]);
}

/// Goods that quests want used up, or made whatever the stash holds.
void addWorkForQuests(const PlayerInfo& player, Goods& asked)
{
    for (const Goal& goal : openGoals()) {
        if (goal.is("HasItemCondition"))
            asked[toText(goal.args["itemIds"][0])] += toInt(goal.args["count"]);
        const bool isUsedUp = goal.is("SellCondition") || goal.is("InputResourceCondition");
        const std::string item =
            goal.is("HarvestCondition") || goal.is("ToolCondition") || goal.is("HappinessCondition")
            ? goal.arg("plantId")
            : goal.is("RewardCondition") || isUsedUp ? goal.arg("itemId")
                                                     : "";
        if (goal.is("EarnCurrencyCondition") && goal.arg("source") == "plantHarvest")
            asked["piggybank_sage"] += player.getNumOfStashItem("piggybank_sage") + budsOfAPlant; // It gives coins.
        if (ItemData::getItemData(item) && ItemData::getItemData(item)->type == "stash")
            asked[item] += (isUsedUp ? 0 : player.getNumOfStashItem(item)) + goal.remaining;
    }
}

struct Recipe {
    Ref<ContraptionInfo> building;
    SlotId slot{0};
};

std::optional<Recipe> recipeFor(const PlayerInfo& player, std::string_view item)
{
    for (const std::string& key : productionBuildings()) {
        const Ref<ContraptionInfo> building = player.getContraption(key);
        for (int slot = 0; slot < building->numWorkers(); ++slot)
            if (building->getSlotOutput(SlotId(slot))->id == item)
                return Recipe{building, SlotId(slot)};
    }
    return {};
}

} // namespace

std::vector<std::string> productionBuildings()
{
    std::vector<Ref<ContraptionData>> buildings = ContraptionData::getBuildings();
    std::ranges::stable_sort(
        buildings, {}, [](const auto& building) { return building->getUpgradeDataForLevel(1)->unlockLevel; });
    std::vector<std::string> keys;
    for (const Ref<ContraptionData>& building : buildings)
        keys.push_back(building->key());
    return keys;
}

std::string Goal::arg(std::string_view key) const
{
    return args[key].isAbsent() ? "" : toText(args[key]);
}

std::vector<ListedQuest> listedQuests()
{
    std::vector<ListedQuest> quests;
    for (const Ref<QuestInfo>& quest : QuestManager::instance()->getActiveQuests())
        quests.push_back({quest, quest->questName()});
    for (const Ref<QuestChainInfo>& chain : LimitedTimeQuestManager::instance()->activeQuestChainList())
        if (chain->isCurrentlyRunning() && chain->activeQuest())
            quests.push_back({chain->activeQuest(), chain->chainName()});
    return quests;
}

std::vector<Goal> openGoals(const QuestInfo& quest)
{
    std::vector<Goal> goals;
    if (quest.isFinished() || quest.isReadyToClaim())
        return goals;
    const Value records = quest.questData()->getStep(quest.currentStepNum())["completeConditions"];
    const std::vector<Ref<ZeZuvuroCondition>>& conditions = quest.currentStepInfo()->completeConditions();
    for (std::size_t i = 0; i < conditions.size(); ++i)
        if (!conditions[i]->isSatisfied())
            goals.push_back({.kind = toText(records[i]["classType"]),
                .args = records[i]["args"][0],
                .remaining = std::max(1, conditions[i]->remainingCount())});
    return goals;
}

std::vector<Goal> openGoals()
{
    std::vector<Goal> goals;
    for (const ListedQuest& listed : listedQuests())
        std::ranges::move(openGoals(*listed.quest), std::back_inserter(goals));
    return goals;
}

bool canMake(std::string_view item)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    if (const Ref<PlantData> plant = PlantData::getPlantDataById(item))
        return plant->unlockLevel <= player->level() && !plant->isMysterySeed;
    const std::optional<Recipe> recipe = recipeFor(*player, item);
    return recipe
        && std::ranges::all_of(recipe->building->getSlotInputs(recipe->slot),
            [](const Ref<ContraptionItemInfo>& input) { return canMake(input->itemId()); });
}

Goods askedGoods()
{
    Goods asked;
    addOrders(*CoreEngine::playerInfo(), asked);
    addWorkForQuests(*CoreEngine::playerInfo(), asked);
    return asked;
}

Goods lackingGoods()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const Goods asked = askedGoods();
    Goods lacking, have;

    const auto held = [&](const std::string& item) -> int& {
        const auto [entry, isNew] = have.try_emplace(item, 0);
        if (isNew) {
            entry->second = player->getNumOfStashItem(item);
            for (const Ref<PlotInfo>& plot : player->growOpFloors().front()->plotList())
                entry->second += plot->plantId() == item ? budsOfAPlant : 0;
        }
        return entry->second;
    };
    std::deque<std::pair<std::string, int>> open(asked.begin(), asked.end());
    for (; !open.empty(); open.pop_front()) {
        const auto [item, amount] = open.front();
        const int missing = amount - held(item);
        held(item) = std::max(0, -missing);
        if (missing <= 0)
            continue;
        lacking[item] += missing;
        if (const std::optional<Recipe> recipe = recipeFor(*player, item)) {
            const int perRun = static_cast<int>(recipe->building->getSlotOutput(recipe->slot)->quantity);
            const int runs = (missing + perRun - 1) / perRun;
            for (const Ref<ContraptionItemInfo>& input : recipe->building->getSlotInputs(recipe->slot))
                open.emplace_back(input->itemId(), input->quantity() * runs);
        }
    }
    return lacking;
}

} // namespace zezuvuro
