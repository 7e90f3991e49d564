#include "tests/support/farmer/Choices.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/data/condition/quest/PossessionConditions.h"
#include "zezuvuro/data/serialization/isometric/CharacterTileInfo.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/rules/sowing.h"
#include "zezuvuro/rules/UpgradeCosts.h"

#include <algorithm>
#include <array>

namespace zezuvuro {

namespace {

constexpr double orderPatienceSeconds = 300;
constexpr int mysterySeedLevel = 9;

Ref<PlayerInfo> player()
{
    return CoreEngine::playerInfo();
}

bool isOpen(const JobInfo& job)
{
    return job.jobStatus() == JobInfo::JOB_STATUS_OPEN && !job.isTrashed();
}

/// Experience and worth of what it gives, for each second of its growth.
double gainOf(const PlantData& plant, int mastery)
{
    const Ref<ItemData> bud = plant.productItemData();
    const double buds =
        plant.getTendingTarget(mastery) + 2 + (plant.getMinBaseYield(mastery) + plant.getMaxBaseYield(mastery)) / 2.0;
    const double seconds = plant.getInitialOffsetTime(mastery) + plant.getFinalOffsetTime(mastery)
        + plant.getWaterTime(mastery) * (plant.getTendingTarget(mastery) - 2);
    return buds * (plant.xp + (bud ? bud->xp : 0)) / seconds;
}

} // namespace

Ref<PlantData> bestPlant()
{
    constexpr int smallSupply = 15;
    const Goods lacking = lackingGoods();
    Ref<PlantData> best;
    std::tuple<int, bool, double> bestWorth;
    for (const Ref<PlantData>& plant : PlantData::getSortedPlantData()) {
        const int mastery = player()->getMasteryLevelForPlant(plant->key());
        if (plant->isMysterySeed || plant->unlockLevel > player()->level()
            || !player()->hasCurrency(plant->getCurrency(mastery), plant->getCost(mastery)))
            continue;
        const auto asked = lacking.find(plant->key());
        const std::tuple worth{asked == lacking.end() ? 0 : asked->second,
            player()->getNumOfStashItem(plant->key()) < smallSupply, gainOf(*plant, mastery)};
        if (!best || worth > bestWorth)
            std::tie(best, bestWorth) = std::tuple(plant, worth);
    }
    return best;
}

std::optional<int> costOfMysterySeed()
{
    if (player()->level() < mysterySeedLevel)
        return {};
    return player()->mysterySeedCount() > 0 ? 0 : mysterySeedPrice();
}

// Orders

Ref<JobInfo> bestOrder(const Ref<IUpgradeIdentifier>& next)
{
    const Ref<JobList> jobs = player()->jobList();
    if (jobs->currentlyDoingJob() || player()->vehicles()->isUpgradingVan() || mustRest("vehicle", next))
        return nullptr;
    Ref<JobInfo> best;
    for (const Ref<JobInfo>& job : jobs->list())
        if (isOpen(*job) && job->canComplete(*player()) && (!best || job->expReward() > best->expReward()))
            best = job;
    return best;
}

Ref<JobInfo> hopelessOrder()
{
    if (player()->jobList()->getCollectJob() || player()->vehicles()->isUpgradingVan())
        return nullptr;
    const auto isHopeless = [](const Ref<JobInfo>& job) {
        return isOpen(*job) && !job->isMysterySeedJob
            && CoreEngine::currentTime().seconds() - job->jobStatusTime() > orderPatienceSeconds
            && !std::ranges::all_of(job->requirements, canMake, &JobInfo::Requirement::item);
    };
    const std::vector<Ref<JobInfo>>& jobs = player()->jobList()->list();
    const auto job = std::ranges::find_if(jobs, isHopeless);
    return job == jobs.end() ? nullptr : *job;
}

// Production

namespace {

Ref<ContraptionInfo> findBuilding(auto&& matches)
{
    for (const std::string& key : productionBuildings())
        if (const Ref<ContraptionInfo> building = player()->getContraption(key); matches(*building))
            return building;
    return nullptr;
}

} // namespace

Ref<ContraptionInfo> finishedBuilding()
{
    return findBuilding(
        [](const ContraptionInfo& building) { return building.isCompleted() && player()->hasRoomInStash(4); });
}

Ref<ContraptionInfo> buildingToResupply()
{
    return findBuilding([](const ContraptionInfo& building) {
        return building.hasPendingMaintenance() && player()->hasInputResources(building.getMaintenanceInputResources());
    });
}

std::optional<SlotId> bestProduct(ContraptionInfo& building, const Goods& lacking, const Ref<IUpgradeIdentifier>& next)
{
    constexpr int smallSupply = 4;
    const std::string& key = building.data()->key();
    if (!building.isIdle() || building.numWorkers() == 0 || mustRest(key, next)
        || player()->upgradeInfo()->isCurrentlyUpgrading(UpgradeBuildingIdentifier(key)))
        return {};
    std::optional<SlotId> best;
    for (int slot = 0; slot < building.numWorkers(); ++slot) {
        const std::string good = building.getSlotOutput(SlotId(slot))->id;
        const bool isAsked = lacking.contains(good);
        if (building.hasResourcesToRunProductSlot(SlotId(slot))
            && (isAsked || (!best && player()->getNumOfStashItem(good) < smallSupply)))
            best = SlotId(slot);
    }
    return best;
}

// The dispensary and the stash

std::string tooMuchInStash()
{
    if (player()->hasRoomInStash(12))
        return "";
    const std::vector<std::string> ids = player()->stash().ids();
    return *std::ranges::max_element(ids, {}, [](const std::string& id) { return player()->getNumOfStashItem(id); });
}

std::string surplus()
{
    constexpr int plantsToKeep = 14, goodsToKeep = 5;
    for (const Goal& goal : openGoals())
        if (goal.is("SellCondition") && goal.arg("saleLocation") != "jobBoard"
            && player()->getNumOfStashItem(goal.arg("itemId")) > 0)
            return goal.arg("itemId");
    if (!player()->hasRoomInStorage(10)) { // Materials are seldom sold.
        const std::vector<std::string> ids = player()->storage().ids();
        return *std::ranges::max_element(
            ids, {}, [](const std::string& id) { return player()->getNumOfStorageItem(id); });
    }
    const Goods asked = askedGoods();
    std::string best;
    double bestWorth = 0;
    for (const std::string& id : player()->stash().ids()) {
        const auto needed = asked.find(id);
        const int kept = (PlantData::getPlantDataById(id) ? plantsToKeep : goodsToKeep)
            + (needed == asked.end() ? 0 : needed->second);
        const double worth = (player()->getNumOfStashItem(id) - kept) * ItemData::getItemData(id)->coinSaleValue;
        if (worth > bestWorth)
            std::tie(best, bestWorth) = std::tuple(id, worth);
    }
    return best;
}

// People

std::vector<Visitor> visitors()
{
    std::vector<Visitor> all{{player()->getWorkerInfo(player()->busStopWorkerId()), "busStop"}};
    for (const Ref<IsometricTileInfo>& tile : player()->homeIsometricGridInfo()->tileList())
        if (const auto place = as<JobChainCharacterTileInfo>(tile))
            all.push_back({player()->getWorkerInfo(place->workerId()), place->staticDataKey()});
    std::erase_if(all, [](const Visitor& visitor) { return !visitor.worker; });
    return all;
}

bool canMakeAllFor(const WorkerInfo& visitor)
{
    const Ref<QuestInfo> job = JobChainManager::instance()->getActiveJobChain(visitor.data()->key());
    return job && std::ranges::all_of(job->currentStepInfo()->completeConditions(), [](const auto& condition) {
        const auto goods = as<HasItemCondition>(condition);
        return !goods || canMake(goods->itemObject()->id);
    });
}

// Upgrades

Ref<IUpgradeIdentifier> nextUpgrade()
{
    return player()->upgradeInfo()->hasCurrentUpgrade() ? nullptr : bestUpgrade();
}

Ref<IUpgradeIdentifier> bestUpgrade()
{
    const Ref<UpgradeInfo> upgrades = player()->upgradeInfo();
    std::string wanted;
    for (const Goal& goal : openGoals())
        if (goal.is("EquipmentLevelCondition") && wanted.empty())
            wanted = goal.arg("equipmentId");

    std::vector<std::string> order = productionBuildings();
    order.insert(order.end(),
        {"busStop", "plot", "generator", "stash", "dispensary", "vehicle", "storage", "growLight", "waterPump",
            "decorationStorage", "workerStorage"});
    Ref<IUpgradeIdentifier> dream, best;
    std::size_t dreamRank = order.size(), bestRank = order.size();
    for (const Ref<IUpgradeIdentifier>& upgrade : upgrades->getAllPerformableUpgrades()) {
        const UpgradeCosts costs(*upgrade->nextLevelData());
        if (costs.materialsPrice() > 0 || upgrade->nextLevelData()->unlockLevel > player()->level()
            || upgrades->isCurrentlyUpgrading(*upgrade))
            continue;
        const std::size_t rank = upgrade->subType() == wanted
            ? 0
            : 1 + static_cast<std::size_t>(std::ranges::find(order, upgrade->subType()) - order.begin());
        const bool isCheap = costs.coins() * 8 <= player()->coins();
        if (!dream || rank < dreamRank)
            std::tie(dream, dreamRank) = std::tuple(upgrade, rank);
        if (isCheap && (!best || rank < bestRank))
            std::tie(best, bestRank) = std::tuple(upgrade, rank);
    }
    return dream && UpgradeCosts(*dream->nextLevelData()).buyOutPrice() == 0 ? dream : best;
}

bool canBegin(const IUpgradeIdentifier& upgrade)
{
    if (upgrade.subType() == "vehicle")
        return !player()->jobList()->currentlyDoingJob() && !player()->jobList()->getCollectJob();
    const Ref<ContraptionInfo> building = player()->getContraption(upgrade.subType());
    return !building || building->level() == 0 || building->isIdle();
}

bool mustRest(std::string_view building, const Ref<IUpgradeIdentifier>& next)
{
    return next && next->subType() == building;
}

} // namespace zezuvuro
