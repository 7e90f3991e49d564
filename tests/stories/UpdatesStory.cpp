// No update of the content ever takes anything from a player.
#include "base/Json.h"
#include "tests/support/ContentUpdate.h"
#include "tests/support/StartedFarm.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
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

constexpr double daySeconds = 24 * 3600;

// What its player does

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
    // A rented vehicle that was missing meanwhile waits in the stock.
    Value vehicles = record["vehicles"];
    if (const Value rented = vehicles["currentVehicle"]; rented != Value(VehicleInfo::vanId)) {
        for (const Value& counts : vehicles["vehicleHistory"].items())
            if (counts["id"] == rented)
                Value(counts).set("stock", toInt(counts["stock"]) + 1);
        vehicles.set("currentVehicle", VehicleInfo::vanId);
        vehicles.set("queuedVehicle", -1);
    }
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
Belongings belongingsAfter(const ContentUpdate& update, const StartedFarm& farm)
{
    static const ServedContent content;
    const FixedRandom<SeededRandom> draws{0.5}; // Or the same rolls would give something else after any other one.
    const FixedRandom<PlainRandom> luck{0.5};
    content.restore();
    RoomWorld world(farm.optionsOn(content));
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

struct Updates : testing::TestWithParam<std::tuple<const char*, std::vector<ContentUpdate>>> {};

TEST_P(Updates, takeNothingFromAPlayer)
{
    static std::map<std::pair<std::string, bool>, Belongings> expected; // Without an update.
    const auto& [name, updates] = GetParam();
    const StartedFarm played = StartedFarm::named(name);
    for (const ContentUpdate& update : updates) {
        SCOPED_TRACE(update.name);
        try {
            Belongings& before = expected[{name, update.hasIdleBuildings}];
            if (before.empty())
                before = belongingsAfter({"none", [](const ServedContent::Files&) {}, update.hasIdleBuildings}, played);
            EXPECT_EQ(differences(before, belongingsAfter(update, played)), "");
        } catch (const Error& error) {
            ADD_FAILURE() << error.message();
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Frequent, Updates,
    testing::Combine(testing::Values("level20", "busy"), testing::Values(ContentUpdate::frequent())),
    [](const auto& test) { return std::string(std::get<0>(test.param)); });

std::vector<std::vector<ContentUpdate>> oneByOne(const std::vector<ContentUpdate>& updates)
{
    std::vector<std::vector<ContentUpdate>> all;
    for (const ContentUpdate& update : updates)
        all.push_back({update});
    return all;
}

/// They take a minute on eight cores, so only ./test --all runs them.
INSTANTIATE_TEST_SUITE_P(DISABLED_Each, Updates,
    testing::Combine(testing::Values("level20", "busy"), testing::ValuesIn(oneByOne(ContentUpdate::withdrawals()))),
    [](const auto& test) {
        return concat({std::get<0>(test.param), "_", std::get<1>(test.param).front().name});
    });

} // namespace zezuvuro
