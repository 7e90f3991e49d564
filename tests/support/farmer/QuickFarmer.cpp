#include "tests/support/farmer/QuickFarmer.h"

#include "corvex/utils/NumberUtils.h"
#include "tests/support/farmer/Choices.h"
#include "tests/support/GameContent.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/core/save/SavedParts.h"
#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/isometric/ObstacleTileInfo.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/serialization/worker/DezoInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/rules/populationGrowth.h"
#include "zezuvuro/rules/ProductCollection.h"
#include "zezuvuro/rules/Resupply.h"
#include "zezuvuro/rules/sowing.h"
#include "zezuvuro/rules/tending.h"
#include "zezuvuro/rules/UpgradeOrder.h"
#include "zezuvuro/rules/WorkerPlacement.h"

#include <numeric>

namespace zezuvuro {

namespace {

constexpr double maxSeconds = 60 * 24 * 60 * 60.0;

double secondsToTheNextLook(int level, QuickFarmer::Care care)
{
    if (care == QuickFarmer::Care::careless)
        return level < 5 ? 60 : 300;
    return level < 5 ? 5 : level < 10 ? 15 : 30;
}

/// Quests also ask for what only screens do: a name, a move, a visit.
bool needsScreens(const Goal& goal)
{
    static constexpr std::string_view kinds[] = {"MoveObjectCondition", "TrashCondition", "TrashJobCondition",
        "SetUsernameCondition", "BuyCondition", "VehicleRentalCondition", "DeruvadazePostCondition"};
    return std::ranges::count(kinds, goal.kind) > 0 || goal.arg("toolType") == "PLANT_HELP_OFFERED";
}

template <class List> auto& anyOf(List& list)
{
    return list[static_cast<std::size_t>(NumberUtils::randomRange(0, static_cast<double>(list.size()) - 1))];
}

} // namespace

// What comes first, and the seconds that it takes by touches.
const QuickFarmer::Skill QuickFarmer::skills[] = {
    {"finish a quest", &QuickFarmer::finishQuest, 6},
    {"collect a delivery", &QuickFarmer::collectDelivery, 3},
    {"deliver an order", &QuickFarmer::deliverOrder, 4},
    {"collect goods", &QuickFarmer::collectGoods, 3},
    {"employ a visitor", &QuickFarmer::employVisitor, 5},
    {"resupply", &QuickFarmer::resupply, 4},
    {"produce", &QuickFarmer::startProduction, 4},
    {"send the raccoon", &QuickFarmer::sendRaccoon, 4},
    {"serve a visitor", &QuickFarmer::serveVisitors, 6},
    {"trade", &QuickFarmer::trade, 5},
    {"make room", &QuickFarmer::makeRoom, 4},
    {"harvest", &QuickFarmer::harvest, 4},
    {"build", &QuickFarmer::build, 5},
    {"plant a mystery seed", &QuickFarmer::plantMysterySeed, 4},
    {"plant", &QuickFarmer::plant, 4},
    {"tend plants", &QuickFarmer::tend, 2},
    {"trash an order", &QuickFarmer::trashOrder, 4},
    {"unlock land", &QuickFarmer::unlockLand, 5},
    {"clear land", &QuickFarmer::clearLand, 4},
};

double QuickFarmer::Account::coinsEarned() const
{
    return std::accumulate(
        coinsFrom.begin(), coinsFrom.end(), 0.0, [](double sum, const auto& entry) { return sum + entry.second; });
}

double QuickFarmer::Account::shareOfOrders() const
{
    const auto orders = coinsFrom.find("job");
    return orders == coinsFrom.end() ? 0 : orders->second / coinsEarned();
}

QuickFarmer::QuickFarmer(SmallWorld& world, Care care) : _world(world), _care(care)
{
    begin(GameContent::read().newPlayer.copy());
}

QuickFarmer::QuickFarmer(SmallWorld& world, const Value& saved) : _world(world), _care(Care::keen)
{
    CoreEngine::setCurrentTime({toNumber(saved["savedMillis"])});
    begin(saved["record"].copy());
}

void QuickFarmer::begin(const Value& record)
{
    _world.define(R"({"tweakables": {"tutorialActive": false}})");
    _world.load(record);
    SavedParts::restore(record);
    _rewardedLevel = player()->level();
    while (std::ssize(player()->dispensary()->slots()) < TweakableData::getStartingDispensarySlots())
        player()->dispensary()->addSlot();
}

Value QuickFarmer::save() const
{
    Value record = player()->serialize();
    SavedParts::save(record);
    return Value::record({{"savedMillis", CoreEngine::currentTime().millis}, {"record", parseJson(toJson(record))}});
}

// Time

bool QuickFarmer::playTo(int level)
{
    const double end = CoreEngine::currentTime().seconds() + maxSeconds;
    while (player()->level() < level && CoreEngine::currentTime().seconds() < end)
        act();
    return player()->level() >= level;
}

void QuickFarmer::playFor(double seconds)
{
    const double end = CoreEngine::currentTime().seconds() + seconds;
    while (CoreEngine::currentTime().seconds() < end)
        act();
}

void QuickFarmer::act()
{
    if (!doSomething())
        rest(secondsToTheNextLook(player()->level(), _care));
}

bool QuickFarmer::doSomething()
{
    if (const Ref<UpgradeInfo> upgrades = player()->upgradeInfo(); _lastUpgrade && !upgrades->hasCurrentUpgrade())
        upgrades->removeRecentUpgrade(*std::exchange(_lastUpgrade, nullptr)); // As soon as somebody looks at it.
    player()->jobList()->updateBoard();
    _nextUpgrade = nextUpgrade();
    for (const auto& [name, use, seconds] : skills)
        if ((this->*use)()) {
            ++_account.deeds[name];
            rest(seconds);
            return true;
        }
    return false;
}

void QuickFarmer::rest(double seconds)
{
    _world.pass(seconds);
    _account.seconds += seconds;
    while (_rewardedLevel < player()->level())
        player()->giveLevelRewards(++_rewardedLevel);
    takeNotes();
}

void QuickFarmer::takeNotes()
{
    for (const Ref<PlayerInfoUpdateEventData>& update : _world.updates) {
        if (update->coinsChanged && update->coinsChangedAmount > 0)
            _account.coinsFrom[update->currencyChangeSource] += update->coinsChangedAmount;
        else if (update->coinsChanged)
            _account.coinsSpent -= update->coinsChangedAmount;
        if (update->experienceChanged && update->experienceChangedAmount > 0)
            _account.experienceFrom[update->experienceChangeSource] += update->experienceChangedAmount;
    }
    _world.forget();
}

QuickFarmer::Account QuickFarmer::takeAccount()
{
    return std::exchange(_account, {});
}

// Orders and production

bool QuickFarmer::collectDelivery()
{
    const Ref<JobList> jobs = player()->jobList();
    if (!jobs->currentlyDoingJob() || !jobs->currentJobTime()->finished())
        return false;
    jobs->arrive();
    return jobs->collectFinishedJob();
}

bool QuickFarmer::deliverOrder()
{
    const Ref<JobInfo> order = bestOrder(_nextUpgrade);
    if (!order)
        return false;
    player()->jobList()->deliver(order, {});
    player()->jobList()->drive(); // Nobody watches it leave.
    return true;
}

bool QuickFarmer::trashOrder()
{
    const Ref<JobInfo> order = hopelessOrder();
    if (!order)
        return false;
    player()->jobList()->trash(order);
    return true;
}

bool QuickFarmer::collectGoods()
{
    const Ref<ContraptionInfo> building = finishedBuilding();
    if (!building)
        return false;
    const auto collection = make<ProductCollection>(building);
    collection->collect(IProductRewardCollector::everything);
    collection->payExperience();
    return true;
}

bool QuickFarmer::resupply()
{
    const Ref<ContraptionInfo> building = buildingToResupply();
    if (building)
        Resupply::of(building).start();
    return building != nullptr;
}

bool QuickFarmer::startProduction()
{
    const auto canWork = [this](const std::string& key) {
        const Ref<ContraptionInfo> building = player()->getContraption(key);
        return building->isIdle() && building->numWorkers() > 0;
    };
    if (std::ranges::none_of(productionBuildings(), canWork))
        return false;
    const Goods lacking = lackingGoods();
    for (const std::string& key : productionBuildings()) {
        const Ref<ContraptionInfo> building = player()->getContraption(key);
        if (const std::optional<SlotId> product = bestProduct(*building, lacking, _nextUpgrade)) {
            building->startProduction(*product);
            return true;
        }
    }
    return false;
}

bool QuickFarmer::sendRaccoon()
{
    const Ref<ContraptionInfo> raccoon = player()->getContraption("raccoon");
    if (!raccoon || raccoon->numWorkers() == 0)
        return false;
    if (raccoon->isCompleted() && player()->hasRoomInStorage(3)) {
        const auto collection = make<ProductCollection>(raccoon);
        collection->collect(IProductRewardCollector::everything);
        collection->payExperience();
        return true;
    }
    if (!raccoon->isIdle() || !raccoon->hasResourcesToRunProductSlot(SlotId(0)))
        return false;
    raccoon->startProduction(SlotId(0));
    return true;
}

// People

bool QuickFarmer::serveVisitors()
{
    const Ref<JobChainManager> jobs = JobChainManager::instance();
    for (const Ref<QuestInfo>& job : jobs->getActiveQuests()) {
        if (job->isFinished() || !job->isCurrentStepMet())
            continue;
        const std::string& character = job->questData()->character;
        const bool isLast = job->onLastStep();
        job->finishCurrentStep();
        if (character == WorkerData::dezoId)
            player()->dezoInfo()->resetDezoCountdown();
        for (const auto& [worker, tile] : visitors())
            if (isLast && worker->data()->key() == character) {
                worker->setState(WorkerInfo::WS_PENDING_ASSIGNMENT);
                addToPopulation(*worker->data());
            }
        return true;
    }
    return false;
}

/// Into their building if it has a free place. Those for whom there is none go, as does who asks for too much.
bool QuickFarmer::employVisitor()
{
    for (const auto& [worker, tile] : visitors()) {
        const Ref<ContraptionInfo> building = targetContraption(*worker);
        const bool hasPlace = building && building->hasEmptyProductSlot();
        if (worker->state() == WorkerInfo::WS_PENDING_ASSIGNMENT) {
            if (hasPlace && checkAssignment(*worker) != Assignment::possible)
                continue; // Later, when the building rests.
            if (hasPlace)
                assignToContraption(worker);
            else
                player()->removeWorkerInfo(worker->id(), "boot");
            return true;
        }
        if (tile == "busStop" && worker->state() == WorkerInfo::WS_IN_PROGRESS
            && (!hasPlace || !canMakeAllFor(*worker))) {
            player()->removeWorkerInfo(worker->id(), "jobQuestInfoScreen");
            return true;
        }
    }
    return false;
}

// The shop and the stores

bool QuickFarmer::trade()
{
    const Ref<DispensaryInfo> shop = player()->dispensary();
    if (shop->upgradeLevel() < 1)
        return false;
    const std::vector<Ref<DispensarySlotInfo>>& slots = shop->slots();
    for (int index = 0; index < std::ssize(slots); ++index) {
        const Ref<DispensarySlotInfo>& slot = slots[static_cast<std::size_t>(index)];
        if (slot->sold()) {
            Trade::collect(*slot);
            return true;
        }
        const std::string id = slot->itemId().empty() ? surplus() : "";
        if (id.empty())
            continue;
        const Ref<ItemData> item = ItemData::getItemData(id);
        const int amount =
            item->isMaterial() ? std::max(1, player()->getNumOfStorageItem(id) / 3) : player()->getNumOfStashItem(id);
        Trade::putOnSale(index, {.item = item, .quantity = amount, .price = Trade::maxPrice(*item, amount)});
        return true;
    }
    return false;
}

/// Throws away half of what the stash has most of.
bool QuickFarmer::makeRoom()
{
    const std::string most = tooMuchInStash();
    if (most.empty())
        return false;
    player()->removeItemFromStash(most, (player()->getNumOfStashItem(most) + 1) / 2);
    return true;
}

void QuickFarmer::visitZodav()
{
    for (int slot = 0; slot < TweakableData::getZeziriDispensarySlots(); ++slot)
        globalEvents()->dispatch(Events::BOUGHT_ITEM,
            Value::record({{"sellerPlatformId", "zodav"}, {"itemId", "giggle_mint"}, {"amount", 1}}));
    globalEvents()->dispatch(Events::PLANT_HELP_OFFERED, Value::record({{"type", "giggle_mint"}}));
}

// The grow room

bool QuickFarmer::harvest()
{
    for (const Ref<PlotInfo>& plot : player()->growOpFloors().front()->plotList()) {
        if (!plot->canHarvestPlant() || !player()->hasRoomInStash(plot->finalYield()))
            continue;
        while (plot->harvestedAmount() < plot->finalYield())
            player()->harvestBud(plot);
        player()->harvestPlant(plot);
        return true;
    }
    return false;
}

Ref<PlotInfo> QuickFarmer::freePlot() const
{
    for (const Ref<PlotInfo>& plot : player()->growOpFloors().front()->plotList())
        if (!plot->hasPlant() && !plot->isEquipmentUpgrading())
            return plot;
    return nullptr;
}

bool QuickFarmer::plantMysterySeed()
{
    const Ref<PlotInfo> plot = freePlot();
    if (!plot || costOfMysterySeed() != 0)
        return false;
    sowMysterySeed(plot); // One from the stock takes the place of the price.
    return true;
}

bool QuickFarmer::plant()
{
    const Ref<PlotInfo> plot = freePlot();
    if (!plot)
        return false;
    Ref<PlantData> seed = bestPlant();
    if (_care == Care::careless) {
        std::vector<Ref<PlantData>> seeds = PlantData::getSortedPlantData();
        std::erase_if(seeds, [this](const Ref<PlantData>& each) {
            return each->isMysterySeed || each->unlockLevel > player()->level()
                || each->getCost(player()->getMasteryLevelForPlant(each->key())) > player()->coins();
        });
        seed = anyOf(seeds);
    }
    sow(*seed, plot);
    return true;
}

bool QuickFarmer::tend()
{
    if (_care == Care::careless)
        return false;
    for (const Ref<PlotInfo>& plot : player()->growOpFloors().front()->plotList()) {
        const ToolId tool = plot->hasPlant() ? chooseTool(*plot, false) : TOOL_NONE;
        if (tool != TOOL_WATER && tool != TOOL_SPIDER_MITE)
            continue;
        if (tool == TOOL_WATER)
            waterPlant(plot);
        else if (squashSpiderMite(plot) && plot->potentialSpiderMiteReward())
            takeMiteReward(plot);
        return true;
    }
    return false;
}

// Quests, upgrades and land

bool QuickFarmer::finishQuest()
{
    for (const ListedQuest& listed : listedQuests()) {
        const std::vector<Goal> goals = openGoals(*listed.quest);
        if (!goals.empty() && std::ranges::all_of(goals, needsScreens))
            listed.quest->currentStepInfo()->payCompletionCosts();
        if (listed.quest->isReadyToClaim() && listed.quest->finishCurrentStep())
            return true;
    }
    return false;
}

bool QuickFarmer::build()
{
    if (!_nextUpgrade || !canBegin(*_nextUpgrade))
        return false;
    UpgradeOrder{.identifier = _nextUpgrade}.start();
    _lastUpgrade = _nextUpgrade;
    return true;
}

bool QuickFarmer::clearLand()
{
    constexpr int coinsToSpare = 4;
    if (player()->upgradeInfo()->hasCurrentUpgrade())
        return false;
    const Ref<HomeScreenIsometricGridInfo> map = player()->homeIsometricGridInfo();
    for (const Ref<IsometricTileInfo>& tile : map->tileList()) {
        const auto obstacle = as<ObstacleTileInfo>(tile);
        if (!obstacle)
            continue;
        if (obstacle->state() == ObstacleTileInfo::STATE_DESTROYED) {
            if (!player()->hasRoomInStorage(obstacle->rewardQuantity()))
                continue;
            obstacle->collect();
            map->removeMapItemByInfo(tile);
            return true;
        }
        const auto removal = make<RemoveObstacleIdentifier>(tile->row(), tile->column(), tile->staticDataKey());
        const Ref<UpgradeData> level = removal->nextLevelData();
        if (!level || level->unlockLevel > player()->level()
            || player()->coins() < level->getUpgradeCost() * coinsToSpare)
            continue;
        UpgradeOrder{.identifier = removal}.start();
        return true;
    }
    return false;
}

bool QuickFarmer::unlockLand()
{
    const Ref<HomeScreenIsometricGridInfo> map = player()->homeIsometricGridInfo();
    for (const Ref<LandSegmentData>& segment : map->lockedLandSegments())
        if (map->canUnlockLand(*segment, true)) {
            map->unlockLand(segment);
            return true;
        }
    return false;
}

} // namespace zezuvuro
