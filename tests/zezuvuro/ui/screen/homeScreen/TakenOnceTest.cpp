#include "tests/support/WorkerWorld.h"
#include "zezuvuro/data/serialization/contraption/SlackerWorkerSource.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/rules/farmSales.h"
#include "zezuvuro/rules/Staffing.h"
#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/giftBox/GiftBoxScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

namespace {

/// What is sent to the map waits there until the player comes back from the grow room.
struct AwayFromTheMap : WorkerWorld {
    explicit AwayFromTheMap(std::string_view script = "")
        : WorkerWorld(concat({"level 12\nbuild busStop\nbuild mill\n", script}))
    {
    }

    void leave()
    {
        ZeScreenManager::instance()->openGrowOpScreen();
        waitFor<GrowOpScreen>();
    }

    /// Confirms every place, and closes all that opens. Returns what happened: "placed", "gone" or "no room".
    std::string comeBackAndPlaceAll()
    {
        ZeScreenManager::instance()->openHomeScreen();
        waitUntil(ZeScreenManager::isHomeScreenOpen);
        std::string seen;
        for (int i = 0; i < 10; ++i) {
            pass(1.5);
            if (moveMode()->isActive()) {
                tap("moveHud/confirmButton");
                seen += "placed ";
            } else if (isShown("btnYes")) {
                seen += showsText("can bear no more slackers") ? "no room "
                    : showsText("has found another place")     ? "gone "
                                                               : describe();
                picture(concat({"taken_once_", i}));
                tap("btnYes");
            } else if (!ZeScreenManager::isHomeMapBare()) {
                pressBack();
            }
        }
        EXPECT_TRUE(ZeScreenManager::isHomeMapBare()) << describe();
        return seen;
    }

    Ref<ContraptionInfo> mill() const { return player()->getContraption("mill"); }
    int sendMillerOut()
    {
        open<ContraptionDialog>(ContraptionDialog::Request{mill()});
        const int id = mill()->getWorkerInProductSlot(SlotId{0})->id();
        tap("workerSlot0/button");
        tap("slackerButton");
        return id;
    }
    void sendTo(const char* button, const Ref<WorkerInfo>& worker)
    {
        open<WorkerPlacementScreen>(WorkerPlacementScreen::Request{worker});
        tap(button);
    }
    void tapInAttic(const char* button)
    {
        open<StorageScreen>();
        tap("decorationsTabButton");
        tap(button);
    }
};

} // namespace

TEST(TakenOnce, aStoredDecorationIsPlacedOrSold)
{
    AwayFromTheMap world;
    const Ref<PlayerInfo> player = world.player();
    player->addDecorationToStorage("gnome", 1);
    world.leave();
    world.tapInAttic("placeButton");
    world.tapInAttic("placeButton");
    EXPECT_EQ(world.comeBackAndPlaceAll(), "placed gone ");
    EXPECT_EQ(world.map()->getTileCountByKey("gnome"), 1);
    EXPECT_EQ(player->decorationStorage().count("gnome"), 0);

    player->addDecorationToStorage("fountain", 1);
    world.leave();
    world.tapInAttic("placeButton");
    world.tapInAttic("trashButton");
    world.tap("sellButton");
    EXPECT_EQ(world.comeBackAndPlaceAll(), "gone ");
    EXPECT_EQ(world.map()->getTileCountByKey("fountain"), 0);
}

TEST(TakenOnce, aGiftIsPlacedOnceAndStaysInTheBoxUntilThen)
{
    AwayFromTheMap world;
    world.player()->addGiftItem(RewardType("decoration"), "gnome", 1, {.source = "credit"});
    world.leave();
    for (int times = 0; times < 2; ++times) {
        world.open<GiftBoxScreen>();
        world.tap("gnome/claimButton");
    }
    EXPECT_TRUE(world.showsText("choose a place")) << world.describe();
    world.picture("gift_on_its_way");
    world.tap("btnYes");
    world.pressBack();
    EXPECT_EQ(world.comeBackAndPlaceAll(), "placed ");
    EXPECT_EQ(world.map()->getTileCountByKey("gnome"), 1);
    EXPECT_TRUE(world.player()->giftItems().empty());
}

TEST(TakenOnce, theLastPlaceForASlackerGoesToOne)
{
    AwayFromTheMap world("slacker 5 -14 55");
    const Ref<PlayerInfo> player = world.player();
    const Ref<WorkerInfo> sleeper = player->addWorkerInfoByKey("6"), newcomer = world.arriveReady("13");
    player->addWorkerToStorage(numberToText(sleeper->id()), 1, "test");
    player->addGiftItem(RewardType("slacker"), "5", 1, {.source = "credit"});
    world.leave();
    world.sendTo("slackerButton", newcomer);
    world.sendTo("slackerButton", sleeper);
    world.open<GiftBoxScreen>();
    world.tap("claimButton");
    const int miller = world.sendMillerOut();

    EXPECT_EQ(world.comeBackAndPlaceAll(), "placed no room no room no room ");
    EXPECT_EQ(world.placeOf(newcomer->id()), "map");
    EXPECT_EQ(world.placeOf(sleeper->id()), "storage");
    EXPECT_EQ(world.placeOf(miller), "mill");
    EXPECT_EQ(player->giftItems().size(), 1U);
    EXPECT_EQ(player->getNumSlackers(), 2);
}

TEST(TakenOnce, aWorkerIsWhereTheyWereSentLast)
{
    struct Case {
        const char* name;
        std::function<int(AwayFromTheMap&)> send;
        const char* place;
    };
    const auto toMap = [](AwayFromTheMap& world, const char* then) {
        const Ref<WorkerInfo> newcomer = world.arriveReady("9");
        world.leave();
        world.sendTo("slackerButton", newcomer);
        world.sendTo(then, newcomer);
        if (world.isShown("btnYes"))
            world.tap("btnYes");
        return newcomer->id();
    };
    const Case cases[] = {
        {"out, and to work", [&](AwayFromTheMap& world) { return toMap(world, "contraptionButton"); }, "mill"},
        {"out, and to bed", [&](AwayFromTheMap& world) { return toMap(world, "storageButton"); }, "storage"},
        {"out, and out again", [&](AwayFromTheMap& world) { return toMap(world, "slackerButton"); }, "map"},
        {"out of the mill twice",
            [](AwayFromTheMap& world) {
                world.leave();
                world.sendMillerOut();
                return world.sendMillerOut();
            },
            "map"},
        {"out of the mill, and away",
            [](AwayFromTheMap& world) {
                world.leave();
                const int id = world.sendMillerOut();
                world.open<ContraptionDialog>(ContraptionDialog::Request{world.mill()});
                world.tap("workerSlot0/button");
                world.tap("bootButton");
                world.tap("confirmButton");
                return id;
            },
            "gone"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        AwayFromTheMap world("build mill");
        const int id = each.send(world);
        EXPECT_THAT(world.comeBackAndPlaceAll(), testing::EndsWith("gone "));
        EXPECT_EQ(world.placeOf(id), each.place);
        world.restart();
        EXPECT_EQ(world.placeOf(id), each.place);
    }
}

TEST(TakenOnce, whoTakesThePlaceOfAWorkerOnTheirWayOutKeepsIt)
{
    AwayFromTheMap world("slacker 9 -14 55");
    const int joined = world.player()->getSlackers()[0]->id();
    world.leave();
    const int left = world.sendMillerOut();
    world.open<ContraptionDialog>(ContraptionDialog::Request{world.mill()});
    world.tap("workerSlot0/button");
    world.tap("swapButton");
    world.drag("incomingWorkerSlot/button", "workerSlot0/button");
    world.pressBack();
    world.pressBack();
    EXPECT_EQ(world.comeBackAndPlaceAll(), "gone ");
    EXPECT_EQ(world.placeOf(joined), "mill");
    EXPECT_EQ(world.placeOf(left), "map");
}

TEST(TakenOnce, whatIsInHandIsAskedForAgainWhenItsPlaceIsConfirmed)
{
    AwayFromTheMap world("slacker 9 -14 55");
    const auto confirm = [&] {
        world.pass(1);
        world.tap("moveHud/confirmButton");
        EXPECT_TRUE(world.showsText("has found another place")) << world.describe();
        world.tap("btnYes");
        EXPECT_TRUE(ZeScreenManager::isHomeMapBare()) << world.describe();
    };
    world.player()->addDecorationToStorage("gnome", 1);
    world.tapInAttic("placeButton");
    world.waitUntil([&] { return world.moveMode()->isActive(); });
    sellStoredDecorations(*DecorationData::getData("gnome"), 1);
    confirm();
    EXPECT_EQ(world.map()->getTileCountByKey("gnome"), 0);

    const int left = world.sendMillerOut();
    world.waitUntil([&] { return world.moveMode()->isActive(); });
    const Ref<WorkerInfo> joined = world.player()->getSlackers()[0];
    const auto from = make<SlackerWorkerSource>(world.mill(), joined);
    const auto to = make<ContraptionWorkerSource>(world.mill(), SlotId{0});
    moveWorker(*from, *to);
    confirm();
    EXPECT_EQ(world.placeOf(joined->id()), "mill");
    EXPECT_EQ(world.placeOf(left), "map");
    EXPECT_EQ(world.player()->getNumSlackers(), 1);
}

TEST(TakenOnce, aBoughtSlackerWithoutRoomWaitsInTheGiftBox)
{
    AwayFromTheMap world("slacker 5 -14 55\nslacker 6 -15 55");
    world.leave();
    world.player()->award(make<AwardData>(RewardType("slacker"), "13", 1), {.source = "storeScreen"});
    EXPECT_EQ(world.comeBackAndPlaceAll(), "no room ");
    EXPECT_EQ(world.player()->getNumSlackers(), 2);
    EXPECT_EQ(world.player()->giftItems().size(), 1U);
}

TEST(TakenOnce, neitherMapNorHudTakeTapsWhileSomethingWaitsForTheRevealOfAnUpgrade)
{
    MapWorld world("level 6\nplace bench -16 55");
    world.player()->upgradeInfo()->instantUpgrade(make<UpgradeBuildingIdentifier>("mill"));
    world.pass(world.settleSeconds);
    world.map()->placeMapItem("gnome", "test", nullptr);
    world.tap("btnYes");
    const auto tapAll = [&] {
        world.tap("cornerStoreButton");
        world.tapTile(world.tile("storage"));
        world.holdTile(world.tile("bench"));
    };
    tapAll();
    EXPECT_TRUE(ZeScreenManager::isHomeMapBare()) << world.describe();
    world.waitUntil([&] { return world.moveMode()->isActive(); });
    world.pass(world.settleSeconds);
    EXPECT_EQ(world.moveMode()->movingTile()->key(), "gnome");
    world.tap("moveHud/confirmButton");
    world.tap("cornerStoreButton");
    EXPECT_FALSE(ZeScreenManager::isHomeMapBare());
}

TEST(TakenOnce, theSecondTapOnDoneOpensNoMenu)
{
    MapWorld world("level 6");
    world.map()->placeMapItem("gnome", "test", nullptr);
    world.waitUntil([&] { return world.moveMode()->isActive(); });
    world.pass(1);
    world.hand().doubleTap(world.pointOf("moveHud/confirmButton"));
    world.pass(1);
    EXPECT_FALSE(world.moveMode()->isActive());
    EXPECT_FALSE(world.isShown("smartPhonePopOut/settingsButton"));
}

TEST(TakenOnce, theSecondTapOnDonePlacesNoSecondItem)
{
    MapWorld world("level 6");
    for (const char* item : {"gnome", "bench"})
        world.map()->placeMapItem(item, "test", nullptr);
    world.waitUntil([&] { return world.moveMode()->isActive(); });
    world.pass(1);
    world.hand().doubleTap(world.pointOf("moveHud/confirmButton"));
    world.pass(1);
    ASSERT_TRUE(world.moveMode()->isActive());
    EXPECT_EQ(world.moveMode()->movingTile()->key(), "bench");
}
