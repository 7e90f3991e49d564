// No update of the content ever takes anything from a player.
#include "base/Json.h"
#include "tests/support/ContentUpdate.h"
#include "tests/support/Holdings.h"
#include "tests/support/StartedFarm.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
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

/// What the player has after a minute of play, two days away and a look at everything, all of it with the changed
/// content, and then a start with today's.
Holdings holdingsAfter(const ContentUpdate& update, const StartedFarm& farm)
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
    return Holdings(parseJson(toText(world.backend->requests("service/saveUserData").back()["userData"])));
}

} // namespace

struct Updates : testing::TestWithParam<std::tuple<const char*, std::vector<ContentUpdate>>> {};

TEST_P(Updates, takeNothingFromAPlayer)
{
    static std::map<std::pair<std::string, bool>, std::optional<Holdings>> expected; // Without an update.
    const auto& [name, updates] = GetParam();
    const StartedFarm played = StartedFarm::named(name);
    for (const ContentUpdate& update : updates) {
        SCOPED_TRACE(update.name);
        try {
            std::optional<Holdings>& before = expected[{name, update.hasIdleBuildings}];
            if (!before)
                before = holdingsAfter({"none", [](const ServedContent::Files&) {}, update.hasIdleBuildings}, played);
            EXPECT_EQ(holdingsAfter(update, played).lossesSince(*before), "");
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
    [](const auto& test) { return concat({std::get<0>(test.param), "_", std::get<1>(test.param).front().name}); });

} // namespace zezuvuro
