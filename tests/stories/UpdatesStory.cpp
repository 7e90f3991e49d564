// No update of the content ever takes anything from a player.
#include "base/Json.h"
#include "tests/support/RoomWorld.h"
#include "tests/support/ServedContent.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/GameDefinitions.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/LandSegmentData.h"
#include "zezuvuro/ui/dialog/cardCollection/CardInfoDialog.h"
#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestBaseInfoDialog.h"
#include "zezuvuro/ui/dialog/news/NewsDialog.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardDialog.h"
#include "zezuvuro/ui/dialog/settings/SettingsDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyDialogs.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/screen/achievementScreen/AchievementScreen.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CardCollectionScreen.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeScreen.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/giftBox/GiftBoxScreen.h"
#include "zezuvuro/ui/screen/homeScreen/dialog/LandUnlockDialog.h"
#include "zezuvuro/ui/screen/jobsScreen/JobsScreen.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaScreen.h"
#include "zezuvuro/ui/screen/questScreen/QuestDialog.h"
#include "zezuvuro/ui/screen/questScreen/QuestSelectScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/LocalUserProfileScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/RedOrovScreen.h"
#include "zezuvuro/ui/screen/stashScreen/StashScreen.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"
#include "zezuvuro/ui/screen/store/OfferScreen.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleRentalScreen.h"
#include "zezuvuro/ui/screen/workers/population/PopulationSignScreen.h"
#include "zezuvuro/ui/screen/workshopScreen/WorkshopScreen.h"

#include <gtest/gtest.h>

namespace zezuvuro {

namespace {

constexpr double hourSeconds = 3600, daySeconds = 24 * hourSeconds;

// What an update changes

using Files = ServedContent::Files;

struct Update {
    std::string name;
    std::function<void(const Files& files)> apply;
    /// Without its product, a building gives back what was put in: that is told by WithdrawnContent.
    bool hasIdleBuildings = false;

    friend void PrintTo(const Update& update, std::ostream* out) { *out << update.name; }
};

/// Calls change(record, key) for every member below the value.
void forEachMember(const Value& value, const std::function<void(Value record, std::string_view key)>& change)
{
    if (value.isRecord())
        for (const auto& [key, member] : value.entries()) {
            change(value, key.text());
            forEachMember(value[key.text()], change);
        }
    for (const Value& item : value.items())
        forEachMember(item, change);
}

void lowerPrices(const Files& files)
{
    static const std::set<std::string_view> prices{
        "sellPrice", "potbuckPurchaseValue", "cost", "unlockCost1", "unlockCost2", "sellValue", "xp"};
    const auto lower = [](Value record, std::string_view key) {
        if (record[key].isNumber())
            record.set(key, std::max(1.0, std::floor(record[key].number() * 0.8)));
    };
    forEachMember(files.settings["staticData"], [&](Value record, std::string_view key) {
        if (prices.contains(key))
            lower(record, key);
        if (key == "requirements" || key == "maintRequirements")
            for (const auto& [item, amount] : record[key].entries())
                lower(record[key], item.text());
    });
}

void raiseLevels(const Files& files)
{
    static const std::set<std::string_view> levels{"unlockLevel", "playerLevel", "minLevel"};
    forEachMember(files.settings["staticData"], [&](Value record, std::string_view key) {
        if (levels.contains(key) && record[key].isNumber())
            record.set(key, record[key].number() + 3);
    });
}

void extendCalendars(const Files& files)
{
    const auto addToFront = [](Value calendar, const char* name, Value added) {
        Value list = Value::list();
        list.push(added);
        for (const Value& each : calendar[name].items())
            list.push(each);
        calendar.set(name, list);
    };
    Value chain = files.questChains["chains"][2].copy();
    chain.set("key", "newest");
    addToFront(files.questChains, "chains", chain);
    addToFront(files.contests, "contests", files.contests["contests"][2].copy());
}

/// Replaces one record of each kind by a text.
void breakRecords(const Files& files, std::size_t place)
{
    for (const auto& [kind, records] : files.settings["staticData"].entries()) {
        std::vector<Name> keys;
        for (const auto& [key, record] : records.entries())
            keys.push_back(key);
        if (!keys.empty())
            Value(records).set(keys[place % keys.size()], "?");
    }
}

enum class Part { odd, even };

void withdraw(const Files& files, std::string_view kind, Part part)
{
    static const std::set<std::string> namedByTheGame{
        "LandSegment 0", "MapItem growOp", "Vehicle 1", "Worker 30", "Worker 31"};
    Value left = Value::record();
    bool isOdd = false;
    for (const auto& [key, record] : files.settings["staticData"][kind].entries()) {
        isOdd = !isOdd;
        if (isOdd == (part == Part::even) || namedByTheGame.contains(concat({kind, " ", key.text()})))
            left.set(key, record);
    }
    files.settings["staticData"].set(kind, left);
}

std::vector<Update> frequentUpdates()
{
    return {{"lower prices", lowerPrices}, {"higher levels", raiseLevels}, {"longer calendars", extendCalendars},
        {"broken records", [](const Files& files) { breakRecords(files, 5); }}};
}

/// Each kind in turn, one half of it after the other.
std::vector<Update> withdrawals()
{
    std::vector<Update> updates;
    for (const auto& [kind, type] : GameDefinitions::sections())
        for (const auto& [name, part] : {std::pair("Odd", Part::odd), {"Even", Part::even}})
            if (kind != "fonts") // There is no text without a font.
                updates.push_back({concat({"without", name, kind}),
                    [=](const Files& files) { withdraw(files, kind, part); }, kind == "Item"});
    return updates;
}

// Farms

struct Farm {
    const char* name;
    ScreenWorld::Options options;
    void (*prepare)(RoomWorld& world);
};

/// Everything is under way: an order on the road, an upgrade, work in buildings and pots, a chain of quests, a contest;
/// gifts and chests wait.
void beginEverything(RoomWorld& world)
{
    PlayerInfo& player = *world.player();
    player.vehicles()->rentVehicle(4);
    player.vehicles()->incrementStock(3);
    for (const auto& [item, quantity] : player.jobList()->list().at(0)->requirements)
        player.addBudToStash(item, quantity);
    player.jobList()->deliver(player.jobList()->list().at(0), {});
    const auto stash = make<UpgradeBuildingIdentifier>("stash");
    player.upgradeInfo()->upgrade(*stash->nextLevelData(), stash);
    for (const char* building : {"mill", "bakery", "dairy"})
        player.getContraption(building)->startProduction(SlotId{0});
    player.plant(*PlantData::getPlantDataById("bragflower"), player.getPlotInfo(FloorIndex{0}, 0));
    player.plant(*PlantData::getPlantDataById("giggle_mint"), player.getPlotInfo(FloorIndex{0}, 1));
    Trade::putOnSale(0, {.item = ItemData::getItemData("milk"), .quantity = 3, .price = 90});
    Trade::putOnSale(1, {.item = ItemData::getItemData("plank"), .quantity = 2, .price = 150});
    player.addDecorationToStorage("bench", 2);
    const Ref<WorkerInfo> stored = player.addWorkerInfoByKey("13");
    player.addWorkerToStorage(numberToText(stored->id()), 1, "");
    player.setBusStopWorker(WorkerData::getWorkerById("10"));
    player.getWorkerInfo(player.busStopWorkerId())->setState(WorkerInfo::WS_PENDING_ASSIGNMENT);
    for (const auto& [type, item] :
        {std::pair("decoration", "gnome"), {"gizmo", "idea_lamp"}, {"slacker", "5"}, {"vehicle", "2"},
            {"mysteryBox", "raccoon_sack"}, {"storage", "brick"}, {"card", "nail_printer"}, {"gachaChest", "shoebox"}})
        player.addGiftItem(type, item, 1, {.source = "purchase"});
    for (int bud = 0; bud < 5; ++bud)
        globalEvents()->dispatch(
            Events::BUD_HARVESTED, Value::record({{"plantData", PlantData::getPlantDataById("giggle_mint")}}));
    globalEvents()->dispatch(Events::PLANT_WATERED, Value::record({{"type", "giggle_mint"}, {"amount", 7}}));
    world.pass(5);
}

constexpr const char* busyFarm = R"(
    level 20
    give currency coins 50000
    give currency zizazuvi 90
    build stash
    build stash
    build storage
    build busStop
    build mill
    build bakery
    build dairy
    build dispensary
    hire 1 mill 0
    hire 2 bakery 0
    hire 3 dairy 0
    gizmo nail_printer 1
    gizmo compost_o_matic 1
    gizmo brochizmo 1
    place nail_printer -30 44
    place compost_o_matic -27 46
    place brochizmo -27 39
    build pasture
    hire 4 pasture 0
    wear pasture
    place gnome -24 40
    slacker 14 -12 40
    slacker 21 -12 42
    give card compost_o_matic 7
    give stash wheatever 40
    give stash flour 20
    give stash milk 20
    give stash clumsy_clover 20
    give storage plank 20
    generator
    plot
    plot)";

void collectProducts(RoomWorld& world)
{
    std::vector<Ref<ContraptionInfo>> all;
    for (const auto& [key, buildings] : world.player()->contraptions().entries())
        all.insert(all.end(), buildings.begin(), buildings.end());
    for (const Ref<ContraptionInfo>& building : all)
        if (building->isRunning())
            building->stateTime()->fastForward();
    world.pass(1);
    for (const Ref<ContraptionInfo>& building : all)
        if (building->isCompleted())
            building->collect();
}

Farm farm(std::string_view name)
{
    if (name == "level20")
        return {"level20", {.playedFarm = "level20"}, [](RoomWorld&) {}};
    return {"busy", {.farm = busyFarm}, beginEverything};
}

// What its player does

void openEveryScreen(RoomWorld& world)
{
    const auto open = [&](const std::function<void()>& openOne) {
        openOne();
        world.pass(1);
        for (const std::string_view layer : {SCREEN_LAYER_CONFIRMATION, ScreenManager::SCREEN_LAYER_DIALOG,
                 SCREEN_LAYER_SCREENS_OVERLAY, SCREEN_LAYER_SCREENS, ScreenManager::SCREEN_LAYER_TUTORIAL})
            ScreenManager::instance()->popAllScreens(layer);
        world.pass(ScreenWorld::settleSeconds);
    };
    PlayerInfo& player = *world.player();
    for (const std::function<void()>& screen :
        std::initializer_list<std::function<void()>>{StashScreen::open, StorageScreen::open, GiftBoxScreen::open,
            CardCollectionScreen::open, JobsScreen::open, VehicleRentalScreen::open, WorkshopScreen::open,
            AchievementScreen::open, PopulationSignScreen::open, QuestSelectScreen::open, OfferScreen::open,
            RedOrovScreen::open, LocalUserProfileScreen::open, SettingsDialog::open})
        open(screen);
    open([] { DispensaryScreen::open(); });
    open([] { NewsDialog::open(); });
    open([] { DeruvaDazeScreen::open(); });
    open([] { DailyRewardDialog::open({}); });
    open([&] { KarmaScreen::open(world.player()); });
    for (const char* shelf : {"BUNDLES", "ZIZAZUVI", "GACHA_CHESTS", "DECORATIONS", "LIMITED_TIME", "COINS"})
        open([&] { CornerStore::openStore(concat({"STORE_ELEMENT_", shelf})); });
    for (const char* kind : {"stash", "storage", "decorationStorage", "workerStorage", "dispensary", "vehicle",
             "busStop", "mill", "bakery", "dairy", "pasture"})
        open([&] { UpgradeDialog::showDialog(kind); });
    for (const char* building : {"mill", "bakery", "dairy", "pasture"})
        if (const Ref<ContraptionInfo> contraption = player.getContraption(building);
            contraption && contraption->level() > 0) {
            open([&] { ContraptionDialog::open({contraption}); });
            open([&] { ContraptionSupplyDialog::open(contraption); });
        }
    for (const Ref<GizmoData>& gizmo : allDefinitions<GizmoData>())
        open([&] { CardInfoDialog::open(gizmo); });
    for (const Ref<QuestInfo>& quest : QuestManager::instance()->getActiveQuests())
        open([&] { QuestDialog::open(quest); });
    for (const Ref<QuestChainInfo>& chain : LimitedTimeQuestManager::instance()->activeQuestChainList())
        if (chain->activeQuest())
            open([&] { QuestChainDialog::open(chain); });
    for (const char* building : {"busStop", "sleepingBag", "karmaTrailer", "garage", "offerTile"})
        if (const Ref<ZeIsometricTile> tile = world.grid()->getTileByKey(building))
            open([&] { world.tapTile(tile); });
    for (const Ref<LandSegmentData>& land : allDefinitions<LandSegmentData>())
        open([&] { LandUnlockDialog::open(land); });
    open([&] { GachaChestBaseInfoDialog::open("shoebox"); });
    world.enter();
    for (int panel = 0; panel < 4; ++panel)
        open([&] { world.goTo(panel); });
    world.pressBack();
    world.pass(3);
}

/// A line for each thing.
using Belongings = std::multiset<std::string>;

/// Adds a line for each value, or for each item of a list that holds nothing else: their order is free.
void listAll(const Value& value, const std::string& path, Belongings& lines)
{
    bool isPlainList = value.isList() && value.size() > 0;
    for (const Value& item : value.items())
        for (const auto& [key, member] : item.entries())
            isPlainList &= member.size() == 0;
    if (isPlainList) {
        for (const Value& item : value.items())
            lines.insert(concat({path, " ", toJson(item), "\n"}));
    } else if (value.size() > 0) {
        for (const auto& [key, member] : value.entries())
            listAll(member, concat({path, "/", key.text()}), lines);
        for (std::size_t place = 0; value.isList() && place < value.size(); ++place)
            listAll(value[place], concat({path, "/", place}), lines);
    } else {
        lines.insert(concat({path, " ", toJson(value), "\n"}));
    }
}

/// Runs differ in what they showed, and so by minutes: the first time that was found stands for those around it. In
/// seconds.
double settledTime(double secondsOrMillis)
{
    constexpr double tolerance = 600;
    static std::set<double> found;
    const double seconds = secondsOrMillis > 1e11 ? secondsOrMillis / 1000 : secondsOrMillis;
    const auto near = found.lower_bound(seconds - tolerance);
    return near != found.end() && *near < seconds + tolerance ? *near : *found.insert(seconds).first;
}

/// What the player has: the saved record without what others offer, which is drawn anew.
Belongings belongings(Value record)
{
    const Value guest = record["busStop"]["workerId"];
    for (const char* key : {"randomSeed", "zeziriDispensary", "limitedTimeStoreInfo", "deruvaDazeInfo",
             "dailyRewardChain", "busStop", "lastWorkerId", "workerStorage"}) // The last is a list of workers' ids.
        record.remove(key);
    Value(record["mysteryBox"]).remove("rewards"); // How often each was drawn.
    const auto removeFrom = [](Value list, const std::function<bool(const Value& item)>& isOffer) {
        for (std::size_t i = list.size(); i-- > 0;)
            if (isOffer(list[i]))
                list.removeAt(i);
    };
    removeFrom(record["workers"], [&](const Value& worker) {
        return worker["id"] == guest && worker["state"] == Value(WorkerInfo::WS_IN_PROGRESS);
    });
    // A guest who belongs to the player goes into storage if they were missing meanwhile.
    for (const Value& worker : record["workers"].items())
        if (worker["state"] == Value(WorkerInfo::WS_PENDING_ASSIGNMENT))
            Value(worker).set("state", WorkerInfo::WS_IN_STORAGE);
    const auto isOpen = [](const Value& job) { return toInt(job["jobStatus"]) == JobInfo::JOB_STATUS_OPEN; };
    removeFrom(record["jobList"]["list"], isOpen);
    if (const Value job = record["jobList"]["eventJob"]; job.isRecord() && isOpen(job))
        Value(record["jobList"]).remove("eventJob");
    Value jobs = record["jobChainInfo"]["activeChains"];
    for (const auto& [key, job] : jobs.copy().entries())
        if (flagOr(job, "generated", false))
            jobs.remove(key.text());
    // What a building makes next is drawn anew when an item of it is missing.
    for (const auto& [key, buildings] : record["contraptions"].entries())
        for (const Value& building : buildings.items())
            for (std::size_t slot = 0; slot < building["productSlots"].size(); ++slot)
                if (Value(slot) != building["activeSlot"])
                    for (const char* recipe : {"inputs", "output"})
                        Value(building["productSlots"][slot]).remove(recipe);
    // While a quest is missing, the next one begins.
    Value quests = record["questInfo"]["activeChains"];
    for (const auto& [key, quest] : quests.copy().entries())
        if (toInt(quest["currentStepNum"]) == 0
            && toJson(quest["currentStepInfo"]["conditions"]).find_first_of("123456789") == std::string::npos)
            quests.remove(key.text());
    // Runs differ in what the player has looked at, and in their signatures.
    forEachMember(record, [](Value member, std::string_view key) {
        if (key == "hash" || key == "viewed" || key == "isNew" || key == "conditionsSatisfied"
            || key == "plotDataKey") // Of the level that serves.
            member.set(key, "any");
        if (member[key].isNumber() && member[key].number() > 1e9)
            member.set(key, settledTime(member[key].number()));
    });
    Belongings lines;
    listAll(record, "", lines);
    return lines;
}

std::string differences(const Belongings& before, const Belongings& after)
{
    std::string lines;
    const auto addMissing = [&](const char* sign, const Belongings& all, const Belongings& among) {
        std::vector<std::string> missing;
        std::ranges::set_difference(all, among, std::back_inserter(missing));
        for (const std::string& line : missing)
            lines += sign + line;
    };
    addMissing("- ", before, after);
    addMissing("+ ", after, before);
    return lines;
}

/// What the player has after a minute of play, two days away and a look at everything, all of it with the changed
/// content, and then a start with today's.
Belongings belongingsAfter(const Update& update, const Farm& farm)
{
    static const ServedContent content;
    const FixedRandom<SeededRandom> draws{0.5}; // Or the same rolls would give something else after any other one.
    const FixedRandom<PlainRandom> luck{0.5};
    content.restore();
    ScreenWorld::Options options = farm.options;
    options.backend = make<InProcessBackend>(content.folder());
    if (options.playedFarm.empty()) // Thirty hours into a contest, a day into a chain of quests.
        options.backend->nowMillis = 1770184800000;
    options.beforeStart = [](ScreenWorld& starting) { starting.device.frameMillis = 50; };
    RoomWorld world(options);
    farm.prepare(world);
    if (update.hasIdleBuildings)
        collectProducts(world);

    content.change(update.apply);
    world.restart();
    world.pass(60);
    world.restart(2 * daySeconds);
    openEveryScreen(world);
    content.restore();
    world.restart();
    world.restart();
    return belongings(parseJson(toText(world.backend->requests("service/saveUserData").back()["userData"])));
}

} // namespace

struct Updates : testing::TestWithParam<std::tuple<const char*, std::vector<Update>>> {};

TEST_P(Updates, takeNothingFromAPlayer)
{
    static std::map<std::pair<std::string, bool>, Belongings> expected; // Without an update.
    const auto& [name, updates] = GetParam();
    const Farm played = farm(name);
    for (const Update& update : updates) {
        SCOPED_TRACE(update.name);
        try {
            Belongings& before = expected[{name, update.hasIdleBuildings}];
            if (before.empty())
                before = belongingsAfter({"none", [](const Files&) {}, update.hasIdleBuildings}, played);
            EXPECT_EQ(differences(before, belongingsAfter(update, played)), "");
        } catch (const Error& error) {
            ADD_FAILURE() << error.message();
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Frequent, Updates,
    testing::Combine(testing::Values("level20", "busy"), testing::Values(frequentUpdates())),
    [](const auto& test) { return std::string(std::get<0>(test.param)); });

std::vector<std::vector<Update>> oneByOne(const std::vector<Update>& updates)
{
    std::vector<std::vector<Update>> all;
    for (const Update& update : updates)
        all.push_back({update});
    return all;
}

/// They take a minute on eight cores, so only ./test --all runs them.
INSTANTIATE_TEST_SUITE_P(DISABLED_Each, Updates,
    testing::Combine(testing::Values("level20", "busy"), testing::ValuesIn(oneByOne(withdrawals()))),
    [](const auto& test) {
        return concat({std::get<0>(test.param), "_", std::get<1>(test.param).front().name});
    });

} // namespace zezuvuro
