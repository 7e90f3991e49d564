// Players go on playing while the content has faults, and lose nothing by it.
#include "base/Json.h"
#include "tests/support/ContentUpdate.h"
#include "tests/support/Holdings.h"
#include "tests/support/luck.h"
#include "tests/support/StartedFarm.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/quests/AchievementManager.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/contraption/ContraptionWorkerSource.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/rules/CardTask.h"
#include "zezuvuro/rules/farmSales.h"
#include "zezuvuro/rules/GiftClaim.h"
#include "zezuvuro/rules/harvest.h"
#include "zezuvuro/rules/populationGrowth.h"
#include "zezuvuro/rules/RentalOffer.h"
#include "zezuvuro/rules/RewardDelivery.h"
#include "zezuvuro/rules/sowing.h"
#include "zezuvuro/rules/Staffing.h"
#include "zezuvuro/rules/storePurchases.h"
#include "zezuvuro/rules/UpgradeOrder.h"
#include "zezuvuro/rules/WorkerPlacement.h"
#include "zezuvuro/ui/screen/giftBox/gifts.h"

#include <gtest/gtest.h>

namespace zezuvuro {

namespace {

/// Does everything that brings or moves something, wherever the game allows it, and keeps accounts.
class BusyPlayer {
public:
    BusyPlayer(RoomWorld& world, const std::mt19937& random) : _world(world), _random(random), _held(Holdings::now())
    {
        world.backend->amend("service/openGachaChest", [this](Value& reply) {
            for (const Value& reward : reply["rewards"].items())
                _earned[Holdings::nameOf(*make<AwardData>(reward))] += toNumber(reward["quantity"]);
        });
    }
    ~BusyPlayer() { _world.backend->amend("service/openGachaChest", {}); }

    void playEverything();
    /// Compares what the player has with the last time, and reports what is missing.
    void checkAccounts(std::string_view deed);

    /// What was possible: "sow", "claimQuest".
    const std::set<std::string>& deeds() const { return _deeds; }

private:
    using Deed = std::function<void()>;

    PlayerInfo& player() const { return *_world.player(); }
    /// The deed fills _spent and _earned. What it throws would be the fatal dialog.
    void act(const std::string& name, const Deed& deed);
    void closeAll();
    void confirmPlace();
    template <class T> const T& oneOf(const std::vector<T>& all) { return all[_random() % all.size()]; }

    void spend(const InputResourceData& cost);
    void spend(const Price& price);
    void earn(const Ref<AwardData>& award);

    void harvestAndSow();
    void endWork(const Ref<ContraptionInfo>& building);
    void staffBuildings();
    void welcomeGuest();
    void runBuildings();
    void claimGifts();
    void claimQuest(const Ref<QuestInfo>& quest);
    void claimRewards();
    void deliver();
    void trade();
    void shop();
    void upgrade();

    RoomWorld& _world;
    std::mt19937 _random;
    std::set<std::string> _deeds;
    Amounts _spent, _earned;
    std::size_t _chestsOpened = 0;
    Holdings _held;
};

void BusyPlayer::checkAccounts(std::string_view deed)
{
    const std::vector<Value> openings = _world.backend->requests("service/openGachaChest");
    for (; _chestsOpened < openings.size(); ++_chestsOpened)
        _spent[concat({"gachaChest ", toText(openings[_chestsOpened]["gachaChestId"])})] += 1;
    const Holdings now = Holdings::now();
    EXPECT_EQ(now.lossesSince(_held, std::exchange(_spent, {}), std::exchange(_earned, {})), "") << deed;
    _held = now;
}

void BusyPlayer::act(const std::string& name, const Deed& deed)
{
    _deeds.insert(name.substr(0, name.find(' ')));
    checkAccounts("before: " + name);
    try {
        deed();
    } catch (const Error& error) {
        ADD_FAILURE() << name << ": " << error.message();
    }
    _world.pass(0.3);
    confirmPlace();
    closeAll();
    checkAccounts(name);
}

void BusyPlayer::confirmPlace()
{
    if (!_world.moveMode()->isActive())
        return;
    const auto isShown = [&](const char* button) { return _world.isShown(button); };
    _world.waitUntil([&] { return isShown("moveHud/confirmButton") || isShown("moveHud/cancelButton"); });
    _world.tap(isShown("moveHud/confirmButton") ? "moveHud/confirmButton" : "moveHud/cancelButton");
    if (_world.moveMode()->isActive())
        _world.moveMode()->cancelMove();
}

void BusyPlayer::closeAll()
{
    for (const std::string_view layer : {SCREEN_LAYER_CONFIRMATION, ScreenManager::SCREEN_LAYER_DIALOG,
             SCREEN_LAYER_SCREENS_OVERLAY, SCREEN_LAYER_SCREENS, ScreenManager::SCREEN_LAYER_TUTORIAL})
        ScreenManager::instance()->popAllScreens(layer);
    _world.pass(0.3);
}

void BusyPlayer::spend(const InputResourceData& cost)
{
    _spent[Holdings::nameOf(*make<AwardData>(cost.type().empty() ? RewardType("stash") : cost.type(), cost.item, 1))] +=
        cost.quantity;
}

void BusyPlayer::spend(const Price& price)
{
    _spent[std::string(price.currency)] += price.amount;
}

void BusyPlayer::earn(const Ref<AwardData>& award)
{
    if (award && award->type() != "worker")
        _earned[Holdings::nameOf(*award)] += award->quantity();
}

// The grow room

void BusyPlayer::harvestAndSow()
{
    std::vector<Ref<PlotInfo>> plots;
    for (const Ref<GrowOpFloorInfo>& floor : player().growOpFloors())
        plots.insert(plots.end(), floor->plotList().begin(), floor->plotList().end());
    for (const Ref<PlotInfo>& plot : plots) {
        if (plot->canHarvestPlant() && _random() % 2 == 0)
            act("harvest " + plot->plantId(), [&] {
                const Ref<PlantData> plant = plot->plantData();
                const int left = plot->finalYield() - plot->harvestedAmount();
                EXPECT_GT(left, 0);
                _spent["plant " + plant->key()] += 1;
                _earned[plant->yieldType == "buds" ? "item " + plant->key() : plant->yieldType] +=
                    left * plant->yieldQuantityPerType;
                for (int bud = 0; bud < left; ++bud)
                    player().harvestBud(plot);
                endHarvest(plot);
            });
        std::vector<Ref<PlantData>> seeds = PlantData::getPlantDataAvailableToPlayer();
        std::erase_if(
            seeds, [](const Ref<PlantData>& seed) { return seed->id() == PlotInfo::PLANT_TYPE_MYSTERY_SEED; });
        if (sowingObstacle(*plot) != SowingObstacle::none || seeds.empty())
            continue;
        const Ref<PlantData> seed = oneOf(seeds);
        const Price price = priceOfSeed(*seed);
        player().addCurrency(price.currency, toInt(price.amount), {});
        act("sow " + seed->key(), [&] {
            spend(price);
            _earned["plant " + seed->key()] += 1;
            EXPECT_TRUE(sow(*seed, plot));
        });
    }
}

// Workers and buildings

void BusyPlayer::endWork(const Ref<ContraptionInfo>& building)
{
    const auto passTime = [&] {
        building->stateTime()->fastForward();
        _world.pass(0.1);
    };
    if (building->isRunning())
        passTime();
    if (building->isCompleted())
        act("collect " + building->typedId(), [&] {
            _spent["product of " + building->data()->key()] += 1;
            earn(building->collect());
        });
    if (building->hasPendingMaintenance())
        building->startMaintenance();
    if (building->isInMaintenance())
        passTime();
}

void BusyPlayer::staffBuildings()
{
    for (const Ref<ContraptionData>& building : ContraptionData::getBuildings()) {
        const Ref<ContraptionInfo> contraption = player().getContraption(building->key());
        if (!contraption || contraption->level() < 1)
            continue;
        if (contraption->level() > 1 && contraption->isIdle() && contraption->getWorkerInProductSlot(SlotId{0}))
            act("move within " + building->key(), [&] {
                ContraptionWorkerSource from(contraption, SlotId{0}), to(contraption, SlotId{1});
                moveWorker(from, to);
            });
        const auto people = allDefinitions<WorkerData>(
            [&](const WorkerData& worker) { return worker.contraption == building->key() && worker.busStopOnly(); });
        if (people.empty() || !contraption->hasEmptyProductSlot())
            continue;
        endWork(contraption); // Nobody can come in before.
        const Ref<WorkerData> newcomer = oneOf(people);
        act("hire " + newcomer->key(), [&] {
            _earned["person " + newcomer->key()] += 1;
            const Ref<WorkerInfo> worker = player().addWorkerInfoByKey(newcomer->key());
            worker->setState(WorkerInfo::WS_PENDING_ASSIGNMENT);
            if (checkAssignment(*worker) == Assignment::possible)
                assignToContraption(worker);
            else
                storeWorker(worker);
        });
    }
}

void BusyPlayer::welcomeGuest()
{
    const Ref<WorkerInfo> guest = player().getWorkerInfo(player().busStopWorkerId());
    if (!guest)
        return;
    const std::string key = guest->data()->key();
    const Ref<QuestInfo> job = JobChainManager::instance()->getUnfinishedJobChain(key);
    if (job && guest->state() == WorkerInfo::WS_IN_PROGRESS) {
        for (int step = job->currentStepNum(); step < job->numSteps() - 1; ++step)
            claimQuest(job);
        act("welcome " + key, [&] {
            for (const InputResourceData& cost : CardTask::ofChain(job, key).costs())
                spend(cost);
            _earned["person " + key] += 1;
            job->currentStepInfo()->payCompletionCosts();
            joinPopulation(guest, *job);
        });
    }
    if (guest->state() == WorkerInfo::WS_PENDING_ASSIGNMENT && canBeStored(*guest))
        act("store " + key, [&] { storeWorker(guest); });
}

void BusyPlayer::runBuildings()
{
    for (const auto& [key, buildings] : player().contraptions().entries())
        for (const Ref<ContraptionInfo>& building : std::vector(buildings)) {
            if (_random() % 2 == 0)
                endWork(building);
            for (SlotId slot{0}; slot.value < building->level() && building->isIdle(); ++slot.value) {
                if (!building->getWorkerInProductSlot(slot) || !building->canMakeProduct(slot))
                    continue;
                if (!building->hasResourcesToRunProductSlot(slot))
                    continue;
                act("make " + building->typedId(), [&] {
                    for (const Ref<ContraptionItemInfo>& input : building->getSlotInputs(slot))
                        spend(InputResourceData(input->itemType(), input->itemId(), input->quantity()));
                    _earned["product of " + building->data()->key()] += 1;
                    building->startProduction(slot);
                });
            }
        }
}

// What is given

void BusyPlayer::claimGifts()
{
    for (const Ref<GiftItemInfo>& gift : std::vector(player().giftItems())) {
        const GiftClaim claim(gift);
        const std::string name = concat({gift->type().word(), " ", gift->item()});
        switch (claim.state()) {
        case GiftClaim::State::isChest: act("openChest " + name, [&] { claim.openChest(); }); break;
        case GiftClaim::State::isBox:
            act("openBox " + name, [&] {
                const Ref<AwardData> prize = claim.drawPrize();
                if (!prize)
                    return;
                _spent[name] += 1;
                earn(prize);
                player().award(prize, {.source = PlayerInfo::SOURCE_MYSTERY_BOX}, {.sendToGiftBox = true});
                claim.complete();
            });
            break;
        default: act("claim " + name, [&] { claimGift(gift, {}); });
        }
    }
}

void BusyPlayer::claimQuest(const Ref<QuestInfo>& quest)
{
    act("claimQuest " + quest->questData()->key(), [&] {
        for (const InputResourceData& cost : CardTask::ofChain(quest, "").costs())
            if (cost.type() != "currency") // They only have to be there.
                spend(cost);
        earn(quest->currentStepInfo()->getFirstAward());
        quest->currentStepInfo()->payCompletionCosts();
        EXPECT_TRUE(quest->finishCurrentStep());
    });
}

void BusyPlayer::claimRewards()
{
    for (const Ref<QuestInfo>& quest : QuestManager::instance()->getActiveQuests())
        claimQuest(quest);
    if (const Ref<QuestInfo> job = JobChainManager::instance()->getUnfinishedJobChain(WorkerData::raccoonId))
        claimQuest(job);
    for (const Ref<QuestChainInfo>& chain : LimitedTimeQuestManager::instance()->activeQuestChainList())
        if (const Ref<QuestInfo> quest = chain->activeQuest())
            claimQuest(quest);
    for (const Ref<AchievementInfo>& achievement : AchievementManager::instance()->activeAchievements())
        if (achievement->hasPendingReward())
            act("claimAchievement " + achievement->achievementData()->key(), [&] {
                earn(achievement->pendingReward());
                achievement->claimReward();
            });
    if (KarmaManager::instance()->hasContestResults())
        act("claimResult", [] { KarmaManager::instance()->claimResult(); });
}

// Trade

void BusyPlayer::deliver()
{
    const Ref<JobList> jobs = player().jobList();
    for (const Ref<JobInfo>& job : std::vector(jobs->list())) {
        if (job->jobStatus() != JobInfo::JOB_STATUS_OPEN || _random() % 3 > 0)
            continue;
        for (const auto& [item, quantity] : job->requirements)
            player().addBudToStash(item, quantity);
        act("deliver to " + job->character, [&] {
            for (const auto& [item, quantity] : job->requirements)
                _spent["item " + item] += quantity;
            _earned["coins"] += job->coinsReward();
            jobs->deliver(job, {});
        });
        if (_random() % 2 == 0)
            act("collectOrder", [&] {
                jobs->arrive();
                jobs->collectFinishedJob();
            });
        else if (!jobs->list().empty() && _random() % 2 == 0)
            act("trash", [&] { jobs->trash(jobs->list().back()); });
    }
}

void BusyPlayer::trade()
{
    const auto& slots = player().dispensary()->slots();
    for (std::size_t place = 0; place < slots.size(); ++place) {
        const Ref<DispensarySlotInfo> slot = slots[place];
        if (slot->sold())
            act("takeCoins " + slot->itemId(), [&] {
                _spent[Holdings::nameOfSale(slot->serialize())] += 1;
                _earned["coins"] += slot->price();
                Trade::collect(*slot);
            });
        for (const std::string& item : player().stash().ids())
            if (slot->itemId().empty() && ItemData::hasProductData(item) && player().getNumOfStashItem(item) > 0)
                act("sell " + item, [&] {
                    _spent["item " + item] += 1;
                    Trade::putOnSale(toInt(place), {.item = ItemData::getItemData(item)});
                    _earned[Holdings::nameOfSale(slot->serialize())] += 1;
                });
    }
    for (const Ref<DecorationData>& decoration : allDefinitions<DecorationData>())
        if (player().decorationStorage().count(decoration->key()) > 0 && _random() % 2 == 0)
            act("sellDecoration " + decoration->key(), [&] {
                _spent["decoration " + decoration->key()] += 1;
                sellStoredDecorations(*decoration, 1);
            });
    for (const RentalOffer& offer : RentalOffer::all())
        if (offer.way() == RentalOffer::Way::fromStock)
            act("rent " + offer.vehicle->assetName,
                [&] { _spent[concat({"vehicle ", offer.vehicle->id})] += offer.rent(); });
}

void BusyPlayer::shop()
{
    std::vector<Ref<PurchasableItemData>> items;
    for (const Ref<PurchasableSoftCurrencyData>& product : allDefinitions<PurchasableSoftCurrencyData>())
        if (const auto item = PurchasableItemManager::instance()->getItemByProductKey(product->key());
            item && product->isUnlockLevelMet())
            items.push_back(item);
    for (int purchase = 0; purchase < 3 && !items.empty(); ++purchase) {
        const Ref<PurchasableItemData> item = oneOf(items);
        player().addCurrency(item->currency(), toInt(item->price()), {});
        act("buy " + item->getKey(), [&] {
            spend(Price{item->currency(), item->price()});
            if (const auto chest = item->chestId())
                _earned["gachaChest " + *chest] += 1;
            else
                for (const Ref<AwardData>& award : item->goods())
                    earn(award);
            const StorePurchase purchase = buyForGameCurrency(item, {});
            EXPECT_TRUE(purchase.isPaid);
        });
    }
}

void BusyPlayer::upgrade()
{
    const Ref<UpgradeInfo> upgrades = player().upgradeInfo();
    if (upgrades->hasCurrentUpgrade() && _random() % 2 == 0)
        act("finishUpgrade", [&] { upgrades->completeUpgrade(); });
    const auto open = upgrades->getAllPerformableUpgrades();
    if (upgrades->hasCurrentUpgrade() || open.empty())
        return;
    const UpgradeOrder order{oneOf(open)};
    const UpgradeCosts costs = order.costs();
    for (const UpgradeCosts::Material& material : costs.materials())
        player().addItemToStorage(material.item->key(), material.required, {});
    player().addCurrency("coins", costs.coins(), {});
    act(concat({"upgrade ", order.identifier->subType()}), [&] {
        for (const UpgradeCosts::Material& material : costs.materials())
            _spent["item " + material.item->key()] += material.required;
        _spent["coins"] += costs.coins();
        _earned["levels"] += 1;
        order.start();
    });
}

void BusyPlayer::playEverything()
{
    std::vector<void (BusyPlayer::*)()> all{&BusyPlayer::harvestAndSow, &BusyPlayer::staffBuildings,
        &BusyPlayer::welcomeGuest, &BusyPlayer::runBuildings, &BusyPlayer::claimGifts, &BusyPlayer::claimRewards,
        &BusyPlayer::deliver, &BusyPlayer::trade, &BusyPlayer::shop, &BusyPlayer::upgrade};
    std::ranges::shuffle(all, _random);
    closeAll();
    for (const auto play : all)
        (this->*play)();
}

/// Two starts with the changed content, and then two with today's. Chance varies with the update. Returns what the
/// player could do.
std::set<std::string> play(const ContentUpdate& update, const std::string& farmName)
{
    static const ServedContent content;
    const StartedFarm farm = StartedFarm::named(farmName);
    std::seed_seq seed(update.name.begin(), update.name.end());
    std::mt19937 random(seed);
    const auto luck = fixLuck(random, std::make_index_sequence<97>());
    content.restore();
    RoomWorld world(farm.optionsOn(content));
    farm.prepare(world);
    for (const char* handled : {"has no steps", "No MysteryBoxPool entries", "cannot be loaded"})
        world.log.allow(handled);

    BusyPlayer player(world, random);
    content.change(update.apply);
    for (int start = 0; start < 2; ++start) {
        world.restart(600);
        player.checkAccounts("start");
        player.playEverything();
    }
    content.restore();
    for (int start = 0; start < 2; ++start) {
        world.restart();
        player.checkAccounts("start with all content");
    }
    return player.deeds();
}

const ContentUpdate noUpdate{"none", [](const ServedContent::Files&) {}};

} // namespace

struct PlayedUpdates : testing::TestWithParam<std::tuple<const char*, ContentUpdate>> {};

TEST_P(PlayedUpdates, takeNothingFromAPlayerWhoGoesOn)
{
    const auto& [farm, update] = GetParam();
    try {
        play(update, farm);
    } catch (const Error& error) {
        ADD_FAILURE() << error.message();
    }
}

/// Or the accounts would be those of an idle player.
TEST(BusyPlayer, findsEnoughToDo)
{
    std::set<std::string> deeds = play(noUpdate, "busy");
    deeds.merge(play(noUpdate, "level20"));
    for (const char* deed : {"buy", "claim", "claimAchievement", "claimQuest", "claimResult", "collect", "deliver",
             "harvest", "make", "move", "openBox", "openChest", "rent", "sell", "sellDecoration", "sow", "store",
             "takeCoins", "upgrade", "welcome"})
        EXPECT_TRUE(deeds.contains(deed)) << deed;
}

std::vector<ContentUpdate> allUpdates()
{
    std::vector<ContentUpdate> all = ContentUpdate::withdrawals();
    for (const ContentUpdate& update : ContentUpdate::calendars())
        all.push_back(update);
    for (unsigned seed = 1; seed <= 20; ++seed)
        all.push_back(ContentUpdate::slips(seed));
    return all;
}

std::string nameOfCase(const testing::TestParamInfo<std::tuple<const char*, ContentUpdate>>& test)
{
    return concat({std::get<0>(test.param), "_", std::get<1>(test.param).name});
}

INSTANTIATE_TEST_SUITE_P(Some, PlayedUpdates,
    testing::Combine(testing::Values("busy"), testing::Values(ContentUpdate::slips(0), ContentUpdate::slips(1))),
    nameOfCase);

/// They take some minutes, so only ./test --all runs them.
INSTANTIATE_TEST_SUITE_P(DISABLED_Each, PlayedUpdates,
    testing::Combine(testing::Values("level20", "busy"), testing::ValuesIn(allUpdates())), nameOfCase);

} // namespace zezuvuro
