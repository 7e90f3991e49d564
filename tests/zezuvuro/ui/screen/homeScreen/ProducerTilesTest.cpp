#include "base/Json.h"
#include "tests/support/Ear.h"
#include "tests/support/MapWorld.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/dialog/gizmoDialogs/GizmoDialogs.h"
#include "zezuvuro/ui/dialog/slacker/SlackerCapacityIncreaseDialog.h"
#include "zezuvuro/ui/dialog/slacker/SlackerInfoDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyDialogs.h"
#include "zezuvuro/ui/flow/sendWorkerAway.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/character/SlackerTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/producer/ProducerDisplay.h"
#include "zezuvuro/ui/screen/homeScreen/letter/LetterScreen.h"
#include "zezuvuro/ui/screen/workers/SlackerContraptionInfoScreen.h"
#include "zezuvuro/ui/screen/workers/SlackerQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct Farm : MapWorld {
    using MapWorld::MapWorld;

    Ref<ZeIsometricTile> confirmPlace()
    {
        waitUntil([&] { return moveMode()->isActive(); });
        pass(1);
        const Ref<ZeIsometricTile> placed = moveMode()->movingTile();
        tap(Hud::current()->moveModeConfirmButton());
        return placed;
    }
    Ref<ZeIsometricTile> place(const Ref<WorkerInfo>& worker)
    {
        map()->placeSlacker(worker, "test", nullptr);
        return confirmPlace();
    }
    Ref<ZeIsometricTile> place(const Ref<GizmoInfo>& gizmo)
    {
        map()->placeGizmo(gizmo, "test", nullptr);
        return confirmPlace();
    }
    Ref<GizmoInfo> gizmo(std::string_view key) const { return player()->gizmos()->getByDataId(key); }

    /// A worker whom the content does not have.
    static void define(const std::string& key, const std::string& slacker)
    {
        StaticDataManager::instance()->addParsedStaticData(make<WorkerData>(
            key, parseJson(R"({"art": {"artSystem": 0, "icon": "TinkeringTim"}, "slacker": )" + slacker + "}")));
    }

    /// Counts the grants of one source.
    void watchRewards(std::string source)
    {
        globalEvents()->listen(zezuvuro::Events::RECEIVED_REWARD,
            unowned([this, source](Event& event) { rewards += toText(event.data()["source"]) == source; }));
    }
    int rewards = 0;
};

} // namespace

TEST(SlackerTile, takesTapsOnItsBubbleAlsoWhereARoofLiesInFront)
{
    Farm world("level 10\nslacker 5 -14 42");
    world.skip(900);
    const Ref<ZeIsometricTile> slacker = world.tile(-14, 42);
    world.lookAt(slacker);
    world.pass(0.5);
    world.picture("slacker_behind_barn");
    const auto isPartOf = [](Ref<DisplayObject> object, const DisplayObject& whole) {
        while (object && object != &whole)
            object = object->parent();
        return object != nullptr;
    };
    const auto bubble = world.find<SpriteBase>("readyBubble");
    const auto isInBubble = [&](Point p) { return bubble->hitTest(bubble->globalToLocal(p)) != nullptr; };
    const Rectangle area = bubble->getBounds(nullptr);
    std::optional<Point> onRoof;
    for (double y = area.y; y < area.bottom(); y += 2)
        for (double x = area.x; x < area.right(); x += 2) {
            const Ref<DisplayObject> onMap = world.grid()->hitTest(world.grid()->globalToLocal({x, y}));
            constexpr double bob = 8;
            if (onMap && !isPartOf(onMap, *slacker) && isInBubble({x, y - bob}) && isInBubble({x, y + bob}))
                onRoof = Point{x, y};
        }
    ASSERT_TRUE(onRoof);
    const double coins = world.player()->coins();
    world.tap(*onRoof);
    EXPECT_EQ(world.player()->coins(), coins + 25);
}

TEST(SlackerTile, aRepeaterPaysOncePerCooldownAndResumesAfterStorage)
{
    Farm world("level 10");
    const Ref<WorkerInfo> norbert = world.player()->addWorkerInfoByKey("5");
    const Ref<ZeIsometricTile> tile = world.place(norbert);
    EXPECT_EQ(world.player()->getNumSlackers(), 1);
    world.skip(900);
    world.lookAt(tile);
    world.pass(0.5);
    world.picture("slacker_ready");
    const double coins = world.player()->coins();
    world.tap("readyBubble");
    EXPECT_EQ(world.player()->coins(), coins + 25);
    EXPECT_FALSE(world.isShown("readyBubble"));

    world.skip(600);
    world.map()->removeSlackerWorkerMapItem(*norbert);
    world.player()->addWorkerToStorage(std::to_string(norbert->id()), 1, "test");
    world.skip(5000);
    world.place(norbert);
    EXPECT_EQ(world.player()->getNumWorkersInStorage(), 0);
    EXPECT_NEAR(norbert->slackerTime()->timeLeftInSeconds(), 300, 5);
}

TEST(SlackerTile, hidesItsTimerUnderTheBubbleOfANeighbour)
{
    Farm world("level 10");
    const Ref<WorkerInfo> norbert = world.player()->addWorkerInfoByKey("5");
    const Ref<WorkerInfo> tim = world.player()->addWorkerInfoByKey("14");
    world.place(norbert);
    const auto tile = as<SlackerTile>(world.place(tim));
    const auto timerAlpha = [&] {
        world.pass(0.5);
        return tile->display()->getLayoutItem("productTimer")->alpha();
    };
    tim->startContraption({});
    EXPECT_EQ(timerAlpha(), 1);
    world.skip(900);
    EXPECT_TRUE(norbert->isSlackerCollectReady());
    EXPECT_EQ(timerAlpha(), 0);
    world.map()->removeSlackerWorkerMapItem(*norbert);
    EXPECT_EQ(timerAlpha(), 1);
}

TEST(SlackerTile, aFedOneGoesThroughItsStatesAndKeepsAProductThatDoesNotFit)
{
    Farm world("level 10");
    const Ref<WorkerInfo> tim = world.player()->addWorkerInfoByKey("14");
    tim->setUseCount(9);
    const Ref<ZeIsometricTile> tile = world.place(tim);
    EXPECT_TRUE(world.isShown("display/exclamationMark"));
    world.player()->addBudToStash("bread", 1);
    EXPECT_TRUE(world.isShown("display/checkMark"));
    world.picture("slacker_hungry");

    world.tapTile(tile);
    world.waitFor<SlackerContraptionInfoScreen>();
    world.pressBack();

    tim->startContraption({});
    world.tapTile(tile);
    world.waitFor<SpeedBuyDialog>();
    world.pressBack();
    world.picture("slacker_working");
    world.skip(1800);

    const auto isFull = [&] { return !world.player()->hasRoomInStorage(2); };
    while (!isFull())
        world.player()->addItemToStorage("plank", 1, {.source = "test"});
    world.tapTile(tile);
    EXPECT_TRUE(tim->isSlackerCollectReady());
    world.pressBack();

    world.player()->removeInputResource({"storage", "plank", 2});
    world.tapTile(tile);
    EXPECT_TRUE(world.player()->hasInputResource({"storage", "duct_tape", 2}));
    EXPECT_TRUE(world.isShown("display/wrench"));
    world.tapTile(tile);
    world.waitFor<WorkerSupplyDialog>();
}

TEST(SlackerTile, aDreamerOpensTheirQuestOnlyWhileTheyHaveOne)
{
    Farm world("level 13");
    const Ref<ZeIsometricTile> tile = world.place(world.player()->addWorkerInfoByKey("20"));
    world.tapTile(tile);
    world.waitFor<WorkerPlacementScreen>();
    world.pressBack();
    world.skip(28800);
    world.tapTile(tile);
    world.waitFor<SlackerQuestInfoScreen>();
}

TEST(SlackerTile, aCratePaysOnceEvenIfTheMapGoesAndAMissingPoolKeepsTheProduct)
{
    Farm world("level 10");
    world.log.allow("nothing does not exist");
    world.watchRewards("slackerCollect");
    for (const std::string pool : {"nothing", "letterReward"}) {
        Farm::define(pool,
            R"({"type": "repeater", "itemType": "mysteryBox", "itemAmount": 1, "cooldown": 60, "itemId": ")" + pool
                + "\"}");
        const Ref<WorkerInfo> worker = world.player()->addWorkerInfoByKey(pool);
        const Ref<ZeIsometricTile> tile = world.place(worker);
        world.skip(60);
        world.tapTile(tile);
        EXPECT_EQ(worker->isSlackerCollectReady(), pool == "nothing");
    }
    EXPECT_TRUE(world.isShown("crateContainer"));
    world.pass(0.5);
    world.picture("slacker_crate");
    world.visit();
    world.goHome();
    EXPECT_EQ(world.rewards, 1);
}

TEST(GizmoTile, aFedOneRunsIsCollectedAndResupplied)
{
    Farm world("level 12\ngizmo nail_printer 1\ngive stash flower_oil 1\ngive currency coins 300");
    const Ref<GizmoInfo> printer = world.gizmo("nail_printer");
    printer->forceMaintenceState();
    const Ref<ZeIsometricTile> tile = world.place(printer);
    const double coins = world.player()->coins();
    world.tapTile(tile);
    world.waitFor<GizmoContraptionDialog>();
    EXPECT_EQ(world.text("supplyMeter"), "1/6 until tidy-up");
    world.picture("gizmo_dialog");
    world.tap("runButton");
    EXPECT_EQ(world.player()->coins(), coins - 50);
    EXPECT_TRUE(world.isShown("display/productTimer"));
    world.picture("gizmo_working");

    Ear ear({"goods_ready"});
    world.skip(3600);
    world.pass(1);
    EXPECT_EQ(ear.heard(), "goods_ready ");
    world.tapTile(tile);
    EXPECT_TRUE(world.player()->hasInputResource({"storage", "nail", 5}));
    world.tapTile(tile);
    world.waitFor<GizmoSupplyDialog>();
    world.tap("maintenanceButton");
    world.restart();
    world.lookAt(world.tile("nail_printer"));
    EXPECT_TRUE(world.isShown("display/resupplyTimer"));
    world.skip(900);
    EXPECT_TRUE(world.isShown("display/exclamationMark"));
}

TEST(GizmoTile, aRepeaterStartsWhenPlacedAndStandsStillInTheCollection)
{
    Farm world("level 12\ngizmo brochizmo 1\ngive card brochizmo 50");
    const Ref<ZeIsometricTile> tile = world.place(world.gizmo("brochizmo"));
    world.skip(1000);
    world.tapTile(tile);
    world.waitFor<GizmoRepeaterDialog>();
    EXPECT_TRUE(world.isShown("upgradeButton"));
    world.picture("gizmo_repeater_dialog");
    world.tap("gizmoRepeaterDialog/returnButton");
    world.tap("btnYes");
    EXPECT_FALSE(world.gizmo("brochizmo")->getIsPlaced());

    world.restart(9000);
    world.place(world.gizmo("brochizmo"));
    EXPECT_NEAR(world.gizmo("brochizmo")->gizmoTime()->timeLeftInSeconds(), 800, 15);
    world.skip(810);
    EXPECT_TRUE(world.isShown("readyBubble"));
}

TEST(ProducerDialogs, describeWhatABeginnerDoesNotOwn)
{
    Farm world;
    world.open<GizmoInfoDialog>("nail_printer");
    world.picture("gizmo_info");
    world.pressBack();
    for (const char* worker : {"1", "20", "21", "28"}) {
        world.open<SlackerInfoDialog>(worker);
        world.picture(concat({"slacker_info_", worker}));
        EXPECT_EQ(world.isShown("inputsLabel"), worker == std::string("21"));
        world.pressBack();
    }

    // None of the inputs is unlocked, so none could be drawn.
    Farm::define("picky", R"({"type": "contraption", "itemType": "guano", "itemId": "guano", "itemAmount": 1,
        "inputs": [{"id": ["cheese", "honey"], "quantity": 2}]})");
    world.place(world.player()->addWorkerInfoByKey("picky"));
    EXPECT_TRUE(world.isShown("display/exclamationMark"));
}

TEST(SlackerCapacityIncreaseDialog, ticksUpToTheNewCapacityAndGoesWithTheBackKey)
{
    Farm world;
    world.player()->setPopulation(5);
    world.open<SlackerCapacityIncreaseDialog>();
    world.pass(1.5);
    EXPECT_EQ(world.text("slackerCapacityText"), "3");
    world.picture("slacker_capacity_increase");
    world.pressBack();
    EXPECT_FALSE(world.shown<SlackerCapacityIncreaseDialog>());
}

TEST(LetterScreen, paysOnceAndFreesTheMapHoweverItEnds)
{
    Farm world("level 10");
    world.watchRewards("letter");
    const auto sendOneAway = [&] {
        const Ref<WorkerInfo> worker = world.player()->addWorkerInfoByKey("5");
        world.place(worker);
        sendWorkerAway(worker, "test");
        world.pass(2);
        world.picture("letter_bus");
        world.waitUntil([&] { return world.isShown("envelope"); });
    };
    const auto expectFreeMap = [&] {
        world.waitUntil([&] { return !world.shown<LetterScreen>(); });
        world.pass(1);
        EXPECT_TRUE(world.scroller()->scrollingEnabled());
        EXPECT_FALSE(world.isShown("overlayQuad"));
        EXPECT_EQ(Hud::state(), HudState::homeScreen);
    };

    sendOneAway();
    world.pass(0.7);
    world.picture("letter_envelope");
    world.tap("touchQuad"); // Skips.
    world.picture("letter");
    world.tap("touchQuad"); // Too early.
    EXPECT_EQ(world.rewards, 0);
    world.tap("touchQuad");
    expectFreeMap();
    EXPECT_EQ(world.rewards, 1);

    sendOneAway();
    ScreenManager::instance()->popAllScreens(ScreenManager::SCREEN_LAYER_DIALOG);
    expectFreeMap();
    EXPECT_EQ(world.rewards, 2);
}

TEST(LetterScreen, aKillBeforeTheRewardLeavesItInTheGiftBox)
{
    Farm world("level 10");
    world.place(world.player()->addWorkerInfoByKey("5"));
    world.restart();
    sendWorkerAway(world.player()->getSlackers().front(), "test");
    const std::size_t gifts = world.player()->giftItems().size();
    world.pass(15);
    world.kill();
    EXPECT_EQ(world.player()->getNumSlackers(), 0);
    EXPECT_EQ(world.player()->giftItems().size(), gifts + 1);
}
