#include "corvex/ui/widget/TextField.h"
#include "tests/support/inLanguage.h"
#include "tests/support/MapWorld.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/MapPlaces.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;

namespace {

constexpr const char* twoDecorations = "level 5\nplace gnome -14 55\nplace bench -16 55";

/// Offers an item for placement, and keeps what its sender is told.
struct Sender {
    void offer(MapWorld& world, std::string_view key, std::string_view source = "test")
    {
        world.map()->placeMapItem(key, source, nullptr, unowned([this](bool isPlaced) { told.push_back(isPlaced); }));
        world.pass(1.5);
    }
    std::vector<bool> told;
};

bool canConfirm()
{
    return Hud::current()->moveModeConfirmButton()->enabled();
}

} // namespace

TEST(MoveMode, confirmsOnlyPlacesOnOwnFreeGround)
{
    MapWorld world(twoDecorations);
    const Ref<ZeIsometricTile> gnome = world.tile("gnome");
    world.holdTile(gnome);
    struct Case {
        const char* where;
        int row, column;
        bool fits;
    };
    for (const Case& each : {Case{"on a building", -13, 54, false}, {"on the road", -14, 58, false},
             {"on scenery", -16, 57, false}, {"on a lifted tile", -16, 55, false}, {"on grass", -11, 56, true},
             {"on locked land", -8, 55, false}, {"across two sections", -15, 56, true}}) {
        world.dragTile(gnome, each.row, each.column);
        ASSERT_EQ(gnome->isoBounds(), (Rectangle{double(each.row), double(each.column), 1, 1})) << each.where;
        EXPECT_EQ(canConfirm(), each.fits) << each.where;
        if (each.row == -16 && each.column == 57)
            world.picture("map_move_mode");
    }
    EXPECT_TRUE(touchesRoadOrWater({-30, 53, 1, 1})) << "The pond.";
}

TEST(MoveMode, theWordsBelowTheButtonsStandApart)
{
    constexpr double leastGap = 10;
    for (const char* language : {"en", "de"}) {
        MapWorld world(inLanguage(language, {.farm = twoDecorations}));
        world.holdTile(world.tile("gnome"));
        world.picture(concat({"map_move_bar_", language}));
        double end = 0;
        for (const char* button : {"sellButton", "storageButton", "flipButton", "cancelButton", "confirmButton"}) {
            const auto label = world.find<TextField>(concat({"moveHud/", button, "/label"}));
            const double width = label->textBounds().width, middle = label->getBounds(world.stage()).center().x;
            EXPECT_GT(middle - width / 2, end + leastGap) << label->text();
            end = middle + width / 2;
        }
    }
}

TEST(MoveMode, nothingOfTheLandStandsOnRoadsOrWater)
{
    MapWorld world;
    for (const Ref<ZeIsometricTile>& tile : world.grid()->tiles())
        if (const auto item = as<MapItemData>(tile->tileData()); item && (item->movable() || item->type == "obstacle"))
            EXPECT_FALSE(touchesRoadOrWater(tile->isoBounds())) << tile->key() << " at " << tile->isoBounds().x;
}

TEST(MoveMode, aConfirmKeepsAllPlacesAndACancelNone)
{
    MapWorld world(twoDecorations);
    std::vector<std::string> moved;
    globalEvents()->listen(Events::OBJECT_MOVED, unowned([&](Event& event) {
        if (truthy(event.data()["moved"]))
            moved.push_back(toText(event.data()["key"]));
    }));
    const auto rearrange = [&] {
        world.holdTile(world.tile("gnome"));
        world.dragTile(world.tile("gnome"), -11, 56);
        world.tap("moveHud/flipButton");
        world.dragTile(world.tile("bench"), -14, 55);
    };

    rearrange();
    world.tap("moveHud/cancelButton");
    EXPECT_EQ(world.tile(-14, 55)->key(), "gnome");
    EXPECT_EQ(world.tile("gnome")->isoBounds().x, -14);
    EXPECT_FALSE(world.tile("gnome")->isFlipped());
    EXPECT_THAT(moved, ElementsAre());

    rearrange();
    world.tap("moveHud/confirmButton");
    EXPECT_TRUE(world.map()->getMapItem("gnome", -11, 56)->flipped());
    EXPECT_TRUE(world.map()->getMapItem("bench", -14, 55));
    EXPECT_THAT(moved, testing::UnorderedElementsAre("gnome", "bench"));
    EXPECT_EQ(Hud::state(), HudState::homeScreen);
}

TEST(MoveMode, theMapStaysWhileOnlyAShadowOrAHiddenBubbleReachesBeyondTheView)
{
    MapWorld world("level 20\nplace ferris_wheel -18 52\nslacker 5 -14 55");
    const auto stays = [&](std::string_view key, Point way) {
        const Point start = world.lookAt(world.tile(key));
        world.hand().press(start);
        world.pass(1.4);
        const Rectangle before = world.scroller()->view();
        world.hand().moveTo(start + way);
        world.pass(0.5);
        const bool hasStayed = world.scroller()->view() == before;
        world.hand().release();
        return hasStayed;
    };
    EXPECT_TRUE(stays("slacker", {0, -400}));     // He begins at 85, his hidden bubbles at -140.
    EXPECT_TRUE(stays("ferris_wheel", {180, 0})); // Its place ends at 780, its shadow at 926.
}

TEST(MoveMode, theBackKeyInTheMiddleOfADragGivesTheMapBack)
{
    MapWorld world(twoDecorations);
    const Ref<ZeIsometricTile> gnome = world.tile("gnome");
    const Point start = world.lookAt(gnome);
    const double viewBefore = world.scroller()->view().x;
    world.hand().press(start);
    world.pass(1.4);
    world.hand().moveTo({795, start.y});
    world.pass(0.5);
    EXPECT_GT(world.scroller()->view().x, viewBefore + 30) << "The map follows a tile at its edge.";
    EXPECT_FALSE(world.scroller()->scrollingEnabled());

    world.pressBack();
    EXPECT_TRUE(world.scroller()->scrollingEnabled() && world.scroller()->zoomEnabled());
    world.hand().release();
    world.holdTile(world.tile("bench"));
    EXPECT_EQ(gnome->isoBounds(), (Rectangle{-14, 55, 1, 1}));
}

TEST(Placement, tellsItsSenderOnceWhateverBecomesOfTheItem)
{
    struct Case {
        const char* button;
        bool told;
        int onMap;
        int inStorage;
    };
    MapWorld world("level 5");
    for (const Case& each :
        {Case{"cancelButton", false, 0, 0}, {"storageButton", true, 0, 1}, {"confirmButton", true, 1, 1}}) {
        SCOPED_TRACE(each.button);
        Sender sender;
        sender.offer(world, "fountain");
        EXPECT_TRUE(canConfirm()) << "It was given a free place.";
        EXPECT_FALSE(world.isShown("moveHud/sellButton"));
        world.picture("map_placement");
        world.tap(concat({"moveHud/", each.button}).c_str());
        if (world.isShown("btnYes"))
            world.tap("btnYes");
        EXPECT_THAT(sender.told, ElementsAre(each.told));
        EXPECT_EQ(world.map()->getTileCountByKey("fountain"), each.onMap);
        EXPECT_EQ(world.grid()->getTileByKey("fountain") != nullptr, each.onMap > 0);
        EXPECT_EQ(world.player()->decorationStorage().count("fountain"), each.inStorage);
    }
}

TEST(Placement, itemsComeOneAtATimeAndNeverOnAVisitedFarm)
{
    MapWorld world("level 5");
    Sender first, second, third;
    first.offer(world, "gnome");
    second.offer(world, "bench");
    EXPECT_EQ(world.moveMode()->movingTile()->key(), "gnome");
    world.tap("moveHud/confirmButton");
    EXPECT_EQ(world.moveMode()->movingTile()->key(), "bench");

    world.visit();
    EXPECT_THAT(second.told, ElementsAre(false));
    third.offer(world, "fountain");
    EXPECT_THAT(third.told, ElementsAre(false));
    EXPECT_FALSE(world.moveMode()->isActive());
    EXPECT_EQ(world.map()->getTileCountByKey("bench") + world.map()->getTileCountByKey("fountain"), 0);
}

TEST(Placement, grantedWorkersAndGizmosComeOntoTheMapAndCannotBeSold)
{
    MapWorld world("level 20");
    for (const auto& [type, item, key] : {std::tuple("slacker", "5", "slacker"), {"gizmo", "idea_lamp", "idea_lamp"}}) {
        SCOPED_TRACE(type);
        world.player()->award(make<AwardData>(type, item, 1), {.source = "test"});
        world.pass(1.5);
        world.tap("moveHud/confirmButton");
        EXPECT_EQ(world.map()->getTileCountByKey(key), 1);
        world.holdTile(world.tile(key));
        EXPECT_FALSE(Hud::current()->moveModeSellButton()->enabled());
        world.pressBack();
    }
    world.picture("map_worker_and_gizmo");

    world.holdTile(world.tile("slacker"));
    world.tap("moveHud/storageButton");
    world.tap("btnYes");
    EXPECT_EQ(world.player()->getNumWorkersInStorage(), 1);
    EXPECT_FALSE(world.grid()->getTileByKey("slacker"));
}

TEST(Placement, whatWasBoughtSparklesWhereItIsPutDown)
{
    MapWorld world("level 9");
    for (const char* source : {"storeScreen", "credit"}) {
        const bool isBought = source == std::string("storeScreen");
        world.player()->award(make<AwardData>(RewardType("decoration"), "fountain", 1), {.source = source});
        world.pass(1.5);
        EXPECT_EQ(world.isShown("moveHud/purchaseButton"), isBought);
        EXPECT_EQ(world.isShown("moveHud/confirmButton"), !isBought);
        world.picture(concat({"map_placement_", source}));
        int purchases = 0;
        const auto listener = make<Object>();
        globalEvents()->listen(Events::TILE_PURCHASED, {listener, [&] { ++purchases; }});
        world.tap(isBought ? "moveHud/purchaseButton" : "moveHud/confirmButton");
        EXPECT_EQ(purchases, isBought);
    }
    EXPECT_EQ(world.map()->getTileCountByKey("fountain"), 2);
}

TEST(MoveMode, aFullStorageLeavesTheTileInHand)
{
    MapWorld world(twoDecorations);
    world.player()->addDecorationToStorage("flower_bed", world.player()->getDecorationStorageCapacity());
    world.holdTile(world.tile("gnome"));
    world.dragTile(world.tile("gnome"), -11, 56);
    world.tap("moveHud/storageButton");
    EXPECT_TRUE(world.showsText("More room comes at level")) << world.describe();
    world.pressBack();
    world.tap("moveHud/confirmButton");
    EXPECT_TRUE(world.map()->getMapItem("gnome", -11, 56));
    EXPECT_EQ(world.player()->decorationStorage().count("gnome"), 0);
}

TEST(MoveMode, offersNoNapWhileAllBedsAreTaken)
{
    MapWorld world("level 10");
    const Ref<PlayerInfo> player = world.player();
    while (player->hasRoomInWorkerStorage())
        player->addWorkerToStorage(std::to_string(player->addWorkerInfoByKey("5")->id()), 1, "test");
    player->award(make<AwardData>(RewardType("slacker"), "5", 1), {.source = "test"});
    world.pass(1.5);
    world.tap("moveHud/storageButton");
    EXPECT_TRUE(world.showsText("no bed for another")) << world.describe();
    world.picture("map_no_bed_for_newcomer");
    world.pressBack();
    world.tap("moveHud/confirmButton");
    ASSERT_EQ(world.map()->getTileCountByKey("slacker"), 1);

    world.holdTile(world.tile("slacker"));
    world.tap("moveHud/storageButton");
    world.tap("btnYes");
    EXPECT_TRUE(world.shown<UpgradeDialog>()) << world.describe();
    EXPECT_FALSE(world.moveMode()->isActive());
    EXPECT_EQ(world.map()->getTileCountByKey("slacker"), 1);
}

TEST(Placement, whatCameOutOfAFullStorageCanGoBack)
{
    MapWorld world("level 10");
    const Ref<PlayerInfo> player = world.player();
    player->addDecorationToStorage("gnome", player->getDecorationStorageCapacity());
    Sender sender;
    sender.offer(world, "gnome", "storage");
    world.tap("moveHud/storageButton");
    world.tap("btnYes");
    EXPECT_THAT(sender.told, ElementsAre(true)) << world.describe();

    Ref<WorkerInfo> sleeper;
    while (player->hasRoomInWorkerStorage()) {
        sleeper = player->addWorkerInfoByKey("5");
        player->addWorkerToStorage(std::to_string(sleeper->id()), 1, "test");
    }
    world.map()->placeSlacker(sleeper, "slacker", nullptr);
    world.pass(1.5);
    world.tap("moveHud/storageButton");
    world.tap("btnYes");
    EXPECT_FALSE(world.moveMode()->isActive() || world.isShown("btnYes")) << world.describe();
    EXPECT_EQ(sleeper->state(), WorkerInfo::WS_IN_STORAGE);
}

TEST(Placement, neitherLosesItsItemToAFinishedUpgradeNorBeginsDuringItsReveal)
{
    MapWorld world("level 6");
    const auto isRevealed = [&](const char* key) { return as<BuildingTile>(world.tile(key))->shownLevel() > 0; };
    const auto finish = [&](const char* key) {
        world.player()->upgradeInfo()->instantUpgrade(make<UpgradeBuildingIdentifier>(key));
        world.pass(world.settleSeconds);
    };
    Sender first, second;
    first.offer(world, "gnome");
    finish("mill");
    world.pass(4);
    EXPECT_EQ(world.moveMode()->movingTile()->key(), "gnome");
    EXPECT_FALSE(isRevealed("mill"));

    world.tap("moveHud/confirmButton");
    second.offer(world, "bench");
    EXPECT_FALSE(world.moveMode()->isActive());
    world.tap("btnYes");
    world.pass(4);
    EXPECT_TRUE(isRevealed("mill"));
    EXPECT_EQ(world.moveMode()->movingTile()->key(), "bench");
    EXPECT_THAT(first.told, ElementsAre(true));
    EXPECT_THAT(second.told, ElementsAre());
}
