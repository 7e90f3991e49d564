#include "base/Json.h"
#include "corvex/purchases/ProductData.h"
#include "tests/support/PhoneStore.h"
#include "tests/support/RoomWorld.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/growOp/GrowOpFloorInfo.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/serialization/growOp/SpiderMiteInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/GameDefinitions.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/data/static/PurchasableData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/rules/GoldenPotOffer.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/hud/element/SmartPhoneButton.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HarvestPlantDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PurchasePotUpgradeDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/equipment/WaterPump.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/PlantingPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/PlantPot.h"
#include "zezuvuro/ui/screen/workshopScreen/WorkshopScreen.h"
#include "zezuvuro/ui/widget/PuppetView.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

/// He returns at the end.
void sendTheRaccoon(RoomWorld& world)
{
    world.keepMitesAway();
    world.enter();
    world.goTo(0);
    world.tap({400, 780});
    world.tap("startButton");
    world.pass(3);
    world.skip(300);
}

} // namespace

TEST(GrowOpScreen, opensAtThePlotThatNeedsCareAndPointsToTheOthers)
{
    RoomWorld world("level 12\nplot\nplot\nplant giggle_mint 1\nwait 1h\nplant bragflower 2");
    world.keepMitesAway();
    world.enter();
    EXPECT_EQ(world.focus(), 3);
    EXPECT_TRUE(world.isShown("leftNotification"));
    EXPECT_FALSE(world.isShown("rightNotification"));

    world.goTo(5);
    world.picture("room_no_power");
    world.tap(world.panel()->plotLock());
    world.tap("btnYes");
    EXPECT_EQ(world.focus(), 1) << "a plot without power leads to the generator";
    world.goTo(0);
    world.picture("room_raccoon_locked");
}

TEST(PlotLock, showsTheLevelThatOpensThePlotUntilThePlayerHasIt)
{
    RoomWorld world("level 5\ngenerator\nplot\nplot\nplot");
    world.keepMitesAway();
    world.enter();
    world.goTo(6);
    world.picture("room_plot_locked");
    EXPECT_TRUE(world.showsText("Level 6"));
    world.tap(world.panel()->plotLock());
    EXPECT_EQ(world.text("unlockText"), "Opens at level 6");
    world.pressBack();

    world.player()->setLevel(6);
    EXPECT_FALSE(world.showsText("Level 6"));
    EXPECT_TRUE(world.showsText("600"));
}

TEST(GrowOpScreen, theArrowOfALessonLeadsToItsPotAlsoWithoutTheCoins)
{
    RoomWorld world("level 2");
    world.player()->removeCurrency("coins", world.player()->coins(), {.source = "test"});
    TutorialManager::instance()->setTutorialFlag(TUTORIAL_FLAG_PLOT_ALERT, 3);
    world.enter();
    world.tap("rightNotification");
    world.pass(1);
    EXPECT_EQ(world.focus(), 3);
}

TEST(GrowOpScreen, pointsToTheRaccoonUntilThePlayerHasLookedAtHim)
{
    RoomWorld world("level 12\ngive raccoonContraption 31 1\ngive stash giggle_mint 5");
    world.keepMitesAway();
    world.enter();
    EXPECT_TRUE(world.isShown("leftNotification"));
    world.tap("leftNotification");
    world.pass(2);
    EXPECT_EQ(world.focus(), 0);
    world.goTo(2);
    EXPECT_FALSE(world.isShown("leftNotification"));

    const Ref<ContraptionInfo> raccoon = world.player()->getContraption("raccoon");
    raccoon->startProduction(SlotId(0));
    world.pressBack();
    world.pass(2);
    world.visit();
    world.skip(86400); // He comes back while nobody is there.
    world.goHome();
    world.enter();
    world.goTo(2);
    EXPECT_TRUE(world.isShown("leftNotification"));
}

TEST(GrowOpScreen, aTapOnWhatStandsBesideBringsItIntoFocus)
{
    RoomWorld world("level 12\nplot\nplant giggle_mint 0\nplant bragflower 1");
    world.keepMitesAway();
    world.enter();
    world.goTo(2);
    for (const auto& [place, panel] : {std::pair(Point{720, 820}, 3), {{80, 820}, 2}, {{80, 860}, 1}, {{60, 860}, 0}}) {
        world.tap(place);
        world.pass(1);
        EXPECT_EQ(world.focus(), panel);
        EXPECT_EQ(topScreen(), world.room());
    }
}

TEST(GrowOpScreen, aPotThatIsBoughtBesideTheOthersIsInFocus)
{
    RoomWorld world("level 12\ngive currency coins 5000");
    world.keepMitesAway();
    world.enter();
    world.goTo(2);
    world.tap({720, 820});
    world.tap("confirmButton");
    world.pass(1);
    EXPECT_EQ(world.focus(), 3);
    EXPECT_TRUE(world.plot());
}

TEST(GrowOpScreen, aVisitorStaysWhereTheyAreWhenTheirOwnGeneratorIsReady)
{
    RoomWorld world("level 12\nplot\nplant giggle_mint 0\nplant bragflower 1");
    world.keepMitesAway();
    world.visit();
    world.enter();
    world.goTo(3);
    world.player()->getGrowOpFloor(FloorNumber(1))->upgradeGenerator();
    world.pass(1);
    EXPECT_EQ(world.focus(), 3);
}

TEST(GrowOpScreen, theStripKeepsItsPlaceWhenTheGeneratorIsReady)
{
    RoomWorld world("level 12\nplot\nplot\nplant giggle_mint 0\nplant bragflower 1");
    world.keepMitesAway();
    world.enter();
    world.goTo(4);
    world.tapPot();
    world.pass(1);
    const Ref<PlotPanel> panel = world.panel();
    const int panels = world.room()->plotContainer()->panelCount();
    world.player()->getGrowOpFloor(FloorNumber(1))->upgradeGenerator();
    world.pass(1);
    EXPECT_EQ(world.panel(), panel);
    EXPECT_GT(world.room()->plotContainer()->panelCount(), panels);
    EXPECT_TRUE(world.shown<PlantingPanel>()->isOpen());
    world.sow("Giggle Mint");
    EXPECT_EQ(panel->plotInfo()->plantId(), "giggle_mint");
}

TEST(GrowOpScreen, theBackKeyClosesThePhonesMenuFirst)
{
    RoomWorld world("level 12");
    world.enter();
    world.tap("smartPhoneIcon");
    const Ref<SmartPhonePopOut> menu = Hud::current()->smartPhoneButton()->smartPhonePopOut();
    ASSERT_TRUE(menu->isOpen());
    world.pressBack();
    EXPECT_FALSE(menu->isOpen());
    EXPECT_TRUE(world.room());
    world.pressBack();
    world.waitUntil([&] { return !world.room(); });
}

TEST(GrowOpScreen, theRaccoonsBubbleAndSackAnswerLikeHimself)
{
    RoomWorld world("level 8\ngive raccoonContraption 31 1\ngive stash giggle_mint 5");
    sendTheRaccoon(world);
    const auto raccoon = world.find<PuppetView>("puppetContainer");
    EXPECT_EQ(raccoon->puppet()->currentAnimation(), "RaccoonReturn");
    world.pass(2);
    EXPECT_EQ(raccoon->puppet()->currentAnimation(), "RaccoonRewardReady");
    const int materials = world.player()->getNumItemsInStorage();
    world.tap({400, 800});
    EXPECT_GT(world.player()->getNumItemsInStorage(), materials);
}

TEST(GrowOpScreen, theRaccoonKeepsHisSackAndSaysWhenAFullBarnCanGrow)
{
    RoomWorld world("level 10\nbuild storage\nbuild storage\ngive storage nail 75\ngive raccoonContraption 31 1\n"
                    "give stash giggle_mint 5");
    sendTheRaccoon(world);
    world.pass(2);
    world.tap({400, 800});
    world.pass(1);
    world.picture("raccoon_no_room");
    EXPECT_TRUE(world.showsText("at level 13"));
    EXPECT_TRUE(world.player()->getContraption("raccoon")->isCompleted());
}

TEST(GrowOpScreen, everyLevelOfEquipmentHasItsLookOnAWideAndATallStage)
{
    std::string farm = "level 20\ngenerator\ngenerator\ngenerator\ngenerator\ngenerator\n";
    const char* plants[] = {
        "wheatever", "bossy_basil", "diva_chilli", "night_lavender", "clumsy_clover", "piggybank_sage"};
    for (int plot = 0; plot < 6; ++plot) {
        farm += plot > 0 ? "plot\n" : "";
        for (int level = 1; level <= plot; ++level)
            farm += concat({"equip growLight ", plot, "\n", level < 5 ? concat({"equip waterPump ", plot, "\n"}) : ""});
        farm += concat({"plant ", plants[plot], " ", plot, "\n"});
    }
    for (const auto& [width, height] : {std::pair(853, 1280), std::pair(720, 1560)}) {
        RoomWorld world({.farm = farm + "wait 2m", .width = width, .height = height});
        world.keepMitesAway();
        world.enter();
        for (const int panel : {1, 3, 6, 16}) {
            world.room()->settleOnPanel(panel);
            world.pass(2.5);
            EXPECT_NEAR(world.room()->plotContainer()->getPanelAtIndex(panel)->localToGlobal({400, 0}).x,
                world.stage()->stageWidth() / 2, 1);
            world.picture(concat({"room_", width, "_panel", panel}));
        }
    }
}

TEST(GrowOpScreen, theRoundGoesOnThoughTheMouseMovesAfterAHurriedTap)
{
    RoomWorld world("level 12\nplot\nbuild stash\nplant giggle_mint 0\nplant giggle_mint 1\nwait 1d");
    world.keepMitesAway();
    world.enter();
    const int first = world.focus();
    world.takeShears();
    world.sweep();
    world.hand().release();
    world.pass(0.2);
    const Point pot = world.potPoint();
    world.hand().press(pot, 0);
    world.hand().release(0);
    for (int i = 1; i <= 10; ++i) {
        world.device.window->sendPointer({device::PointerEvent::Kind::move, 0, pot.x, pot.y - 10 * i});
        world.pass(0.02);
    }
    world.pass(2);
    EXPECT_NE(world.focus(), first) << "The next pot is ripe.";
}

TEST(GrowOpScreen, tutorialsPinTheStrip)
{
    RoomWorld world("level 5\nplot");
    world.enter();
    const Ref<PlotContainer> strip = world.room()->plotContainer();
    strip->setScrollIndexMin(2);
    strip->setScrollIndexMax(2);
    for (const double to : {50.0, 750.0}) {
        world.drag({400, 1110}, {to, 1110}, 0.08);
        world.pass(1);
        EXPECT_EQ(world.focus(), 2);
    }
    strip->setScrollIndexMax(-1);
    world.goTo(3);
}

TEST(GrowOpScreen, aFriendsRoomOnlyShowsAndTheOwnOneComesBack)
{
    RoomWorld world("level 12\nplot\nplant giggle_mint 0\nwait 1h\nplant bragflower 1");
    world.keepMitesAway();
    world.enter();
    world.pressBack();
    world.pass(2);
    world.visit();
    world.enter();
    EXPECT_EQ(world.room()->plotContainer()->panelCount(), 4);
    world.tapPot();
    world.tap({400, 270});
    EXPECT_EQ(topScreen(), world.room());
    world.goTo(3);
    world.picture("room_of_a_friend");

    world.goHome();
    world.enter();
    EXPECT_EQ(world.plot(), world.player()->getPlotInfo(FloorIndex(0), 0));
    world.harvest();
    EXPECT_FALSE(world.plot()->hasPlant());
}

TEST(PlantingPanel, theBackKeyDuringItsOpeningLeavesItUsable)
{
    RoomWorld world("level 3");
    world.enter();
    world.hand().tap(world.potPoint());
    world.pressBack();
    world.pass(2);
    EXPECT_TRUE(Hud::current()->smartPhoneButton()->touchable());
    world.enter();
    world.sow("Giggle Mint");
    EXPECT_TRUE(world.plot()->hasPlant());
}

TEST(PlantingPanel, closesWithATapBehindItAlsoWhileAFingerRests)
{
    RoomWorld world("level 7");
    world.enter();
    for (const bool isFingerResting : {false, true}) {
        world.tapPot();
        world.pass(1);
        ASSERT_TRUE(world.shown<PlantingPanel>()->isOpen());
        if (isFingerResting)
            world.hand().press(Point{790, 640}, 2);
        world.tap(Point{400, 300});
        world.pass(1);
        EXPECT_FALSE(world.shown<PlantingPanel>()->isOpen()) << isFingerResting;
    }
}

TEST(PlantingPanel, onlyAnUpwardPullOfAnUnlockedSeedPlants)
{
    RoomWorld world("level 7");
    world.enter();
    world.tapPot();
    world.pass(1);
    const auto pull = [&](std::string_view seed, Point way, std::string_view picture) {
        while (world.pointOf(world.withText(seed)).x > 740) { // However many there are before it.
            world.drag({700, 1150}, {400, 1150});
            world.pass(1);
        }
        const Point card = world.pointOf(world.withText(seed));
        world.hand().press(card);
        world.hand().moveTo(card + way);
        world.pass(0.4);
        world.picture(picture);
        world.hand().moveTo(card + way * 30);
        world.hand().moveTo(world.potPoint());
        world.hand().release();
        world.pass(1);
    };
    pull("Wheatever", {1, -0.3}, "shelf_pressed");
    EXPECT_FALSE(world.plot()->hasPlant());
    world.player()->addCurrency("coins", 100, {.source = "test"});
    pull("Bragflower", {0, -1}, "shelf_locked");
    EXPECT_FALSE(world.plot()->hasPlant());
    pull("Bossy Basil", {0, -400}, "shelf_dragging");
    EXPECT_EQ(world.plot()->plantId(), "bossy_basil");
    EXPECT_FALSE(world.shown<PlantingPanel>()->isOpen());
}

TEST(PlantingPanel, missingCoinsAreBoughtOnlyWhileThePotIsFree)
{
    for (const bool isTaken : {false, true}) {
        RoomWorld world("level 3");
        GameDefinitions::addSettings(
            parseJson(R"({"staticData": {"tweakables": {"coinsForRealMoneyActive": false}}})"));
        world.player()->removeCurrency("coins", world.player()->coins(), {.source = "test"});
        const double zizazuvi = world.player()->zizazuvi();
        world.enter();
        world.sow("Wheatever");
        if (isTaken)
            world.player()->plant(*PlantData::getPlantDataById("giggle_mint"), world.plot());
        world.tap("speedBuyButton");
        EXPECT_EQ(world.plot()->plantId(), isTaken ? "giggle_mint" : "wheatever");
        EXPECT_EQ(world.player()->zizazuvi(), zizazuvi - (isTaken ? 0 : 1));
        EXPECT_EQ(world.player()->coins(), isTaken ? 0 : coinsPerZizazuvi() - 2);
    }
}

TEST(Tending, aSaplingIsASmallPlantOfItsKindThatEnjoysTheCan)
{
    RoomWorld world("level 12\nplant bossy_basil 0");
    world.keepMitesAway();
    const Ref<PlotInfo> plot = world.player()->getPlotInfo(FloorIndex(0), 0);
    const auto isShown = [&](std::string_view animation) {
        return std::ranges::any_of(
            world.allShown<PuppetView>(), [&](const auto& view) { return view->animation() == animation; });
    };
    world.enter();
    world.goTo(PLOT_PANEL_START_INDEX);
    EXPECT_TRUE(isShown("Seed"));
    EXPECT_FALSE(isShown("Young"));

    plot->setCurrentYield(plot->targetYield() / 2);
    world.pass(2);
    EXPECT_TRUE(isShown("Sprout"));
    EXPECT_FALSE(isShown("Young"));

    plot->setCurrentYield(plot->targetYield() - 2);
    world.waitUntil([&] { return isShown("Sapling"); });
    EXPECT_TRUE(isShown("Young")) << "from the first frame on";
    world.picture("sapling_1_waits");
    plot->setNextWaterTime(0);
    world.waitUntil([&] { return world.tool() == TOOL_WATER; });
    world.grabTool();
    world.hand().moveTo(world.potPoint());
    world.hand().release();
    world.waitUntil([&] { return isShown("YoungWatered"); }, 1);
    world.pass(0.3);
    world.picture("sapling_2_watered");
    world.waitUntil([&] { return isShown("Young"); });
}

TEST(Tending, guanoIsSpentOnlyByADropOnThePlantAndNeverOnCredit)
{
    RoomWorld world("level 12\nplant bragflower 0");
    world.keepMitesAway();
    world.enter();
    world.goTo(2);
    world.player()->removeCurrency("guano", world.player()->guano() - 1, {.source = "test"});
    world.pass(0.1);
    ASSERT_EQ(world.tool(), TOOL_GUANO);
    EXPECT_EQ(world.text("tendingTool/notificationIcon"), concat({"1/", world.plot()->getGuanoRequiredToFinish()}));
    world.tap(world.panel()->pot()->tendingTool());
    world.pass(0.5);
    EXPECT_EQ(topScreen(), world.room());

    world.grabTool();
    world.hand().moveTo(world.potPoint() - Point{0, 120});
    world.pass(0.3);
    world.picture("tending_too_little_guano");
    world.hand().release();
    world.pass(1);
    EXPECT_NE(topScreen(), world.room());
    EXPECT_EQ(world.player()->guano(), 1);
    EXPECT_EQ(world.plot()->currentYield(), 0);

    world.pressBack();
    world.tapPot();
    EXPECT_TRUE(world.isShown("plantInfoDialog"));
    world.picture("plant_info");
}

TEST(Tending, aToolThatIsOnlyTappedSaysWhatToDo)
{
    RoomWorld world("level 12\nplant bragflower 0");
    world.keepMitesAway();
    world.visit();
    world.enter();
    const auto isTold = [&] {
        return std::ranges::any_of(
            world.allShown<SpeechBubble>(), [](const auto& bubble) { return bubble->isShowing(); });
    };
    for (const ToolId tool : {TOOL_HELP, TOOL_SPIDER_MITE}) {
        world.plot()->spiderMiteSpawned = tool == TOOL_SPIDER_MITE;
        world.pass(1);
        ASSERT_EQ(world.tool(), tool);
        EXPECT_FALSE(isTold());
        world.tap(world.panel()->pot()->tendingTool());
        EXPECT_TRUE(isTold());
        EXPECT_TRUE(world.showsText(Localization::translate("TENDING_TOOL_DRAG")));
        world.picture(concat({"tool_tapped", static_cast<int>(tool)}));
        world.tap({400, 1110});
    }
}

TEST(Tending, aThirstyPlantsCanAnswersATapOnItsPumpOrLight)
{
    RoomWorld world("level 12\nplant bragflower 0");
    world.keepMitesAway();
    world.enter();
    world.goTo(2);
    world.plot()->forceReadyToWater();
    world.pass(1);
    for (const char* equipment : {"waterPump", "growLight"}) {
        world.tap(world.panel()->requireLayoutItem<DisplayObject>(equipment));
        world.pass(1);
        world.picture(concat({"thirsty_", equipment}));
        EXPECT_TRUE(world.showsText(Localization::translate("TENDING_TOOL_DRAG")));
        EXPECT_FALSE(world.shown<UpgradeDialog>());
        world.tap({400, 1110});
    }
    world.useTool();
    world.tap(world.panel()->requireLayoutItem<DisplayObject>("waterPump"));
    EXPECT_TRUE(world.waitFor<UpgradeDialog>());
}

TEST(Tending, aToolCanBeDraggedRightAfterATap)
{
    RoomWorld world("level 12\nplant bossy_basil 0\nwait 1m");
    world.keepMitesAway();
    world.enter();
    world.goTo(2);
    const Point tool = world.pointOf(world.panel()->pot()->tendingTool());
    for (const double seconds : {0.05, 0.1, 0.2, 0.4}) {
        world.plot()->setNextWaterTime(0);
        world.waitUntil([&] { return world.tool() == TOOL_WATER; });
        world.pass(0.5);
        const int yield = world.plot()->currentYield();
        world.hand().tap(tool);
        world.pass(seconds);
        world.hand().drag(tool, world.potPoint());
        EXPECT_EQ(world.plot()->currentYield(), yield + 1) << seconds;
    }
}

TEST(Tending, aMysterySeedThatIsOnlyTappedPointsToItsPot)
{
    RoomWorld world("level 9");
    world.enter();
    ASSERT_EQ(world.tool(), TOOL_MYSTERY_SEED);
    world.tap(world.panel()->pot()->tendingTool());
    world.picture("tool_tapped_seed");
    EXPECT_TRUE(world.showsText(Localization::translate("MYSTERY_SEED_DRAG")));
    EXPECT_FALSE(world.plot()->hasPlant());
}

TEST(Tending, aSecondPullOfAToolSpendsNoGuano)
{
    RoomWorld world("level 12\ngive currency guano 20\nplant bossy_basil 0\nwait 1m");
    world.keepMitesAway();
    world.enter();
    world.goTo(2);
    std::string deeds; // As quests count them.
    for (const std::string_view deed : {Events::PLANT_WATERED, Events::SPIDER_MITE_SQUASHED, Events::PLANT_GUANOED})
        globalEvents()->listen(deed, unowned([&, deed] { deeds += concat({deed, " "}); }));
    const int guano = world.player()->guano();
    const Point tool = world.pointOf(world.panel()->pot()->tendingTool()), pot = world.potPoint();
    const auto pull = [&] { world.hand().drag(tool, pot, 100); };
    ASSERT_EQ(world.tool(), TOOL_WATER);
    for (int i = 0; i < 7; ++i) {
        pull();
        world.pass(0.1);
    }
    world.plot()->spiderMiteSpawned = true;
    world.waitUntil([&] { return world.tool() == TOOL_SPIDER_MITE; });
    world.pass(0.5); // It pops up.
    pull();
    EXPECT_FALSE(world.plot()->spiderMiteSpawned);
    world.pass(0.3);
    pull();
    EXPECT_EQ(world.plot()->currentYield(), 1);
    EXPECT_GE(world.player()->guano(), guano); // The mite may leave some.
    EXPECT_EQ(deeds, "PLANT_WATERED SPIDER_MITE_SQUASHED ");
    world.waitUntil([&] { return world.tool() == TOOL_GUANO; }, 3);
}

TEST(Tending, theFirstMysterySeedOfADayIsFreeAndHidesUntilItIsTapped)
{
    RoomWorld world("level 9\nplot");
    world.enter();
    const double zizazuvi = world.player()->zizazuvi();
    ASSERT_EQ(world.tool(), TOOL_MYSTERY_SEED);
    world.picture("mystery_1_offer");
    world.useTool();
    EXPECT_EQ(world.player()->getPlotInfo(FloorIndex(0), 0)->plantId(), "mystery_seed");
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi);
    world.goTo(2);
    world.tapPot();
    world.picture("mystery_2_info");
    world.pressBack();

    world.goTo(3);
    world.useTool();
    world.picture("mystery_3_purchase");
    world.tap("confirmButton");
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi - 2);

    world.plot()->forceGrow();
    world.pass(2);
    world.picture("mystery_4_ripe");
    EXPECT_FALSE(world.plot()->mysterySeedRevealed());
    world.tapPot();
    world.harvest();
    EXPECT_FALSE(world.plot()->hasPlant());
}

TEST(Tending, aMysterySeedThatBecomesFreeDuringTheQuestionCostsNothing)
{
    RoomWorld world("level 9");
    world.player()->dailyMysterySeedsPurchased = 1;
    world.enter();
    const double zizazuvi = world.player()->zizazuvi();
    world.useTool();
    ASSERT_TRUE(world.isShown("purchaseMysterySeedDialog"));
    world.skip(86400);
    world.tap("purchaseMysterySeedDialog/confirmButton");
    EXPECT_TRUE(world.plot()->hasPlant());
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi);
}

TEST(Tending, aMitesRewardWaitsForRoomInItsOwnStore)
{
    RoomWorld world("level 12\nplant bragflower 0\ngive stash giggle_mint 50");
    world.keepMitesAway();
    world.enter();
    world.goTo(2);
    const int mitesSoFar = world.player()->homeSpiderMites()->intervalCount;
    world.plot()->setPotentialSpiderMiteReward(
        make<PendingSpiderMiteRewardData>("crumbs", make<AwardData>("wheatever", 2), false));
    world.pass(1);
    EXPECT_EQ(world.tool(), TOOL_NONE);
    world.picture("mite_reward_waits");
    world.tapPot();
    world.picture("mite_reward_no_room");
    world.tap("closeButton");
    EXPECT_EQ(world.player()->homeSpiderMites()->intervalCount, mitesSoFar);

    world.player()->removeItemFromStash("giggle_mint", 2);
    world.tapPot();
    EXPECT_EQ(world.plot()->potentialSpiderMiteReward(), nullptr);
    EXPECT_EQ(world.player()->getNumItemsInStash(), 50);
}

TEST(GoldenPotOffer, potsAreSoldInOrderAndAGoldenOneFinishesItsPlant)
{
    PhoneStore phone;
    RoomWorld world(phone.options("level 3\nplot\nplot\nplant wheatever 0"));
    world.keepMitesAway();
    const auto offer = [&](int plot) {
        return GoldenPotOffer::forPlot(*world.player()->getPlotInfo(FloorIndex(0), plot));
    };
    EXPECT_EQ(offer(0).obstacle, "");
    EXPECT_EQ(offer(1).obstacle, "GOLDEN_POT_BUTTON_DISABLED_REQUIRES_POT_CONTENT");
    EXPECT_EQ(offer(2).product, nullptr);

    world.enter();
    world.tap({400, 1210});
    EXPECT_TRUE(world.showsText("Get a golden pot for pot 1 first."));
    world.picture("golden_pot_blocked");
    world.goTo(2);
    world.tap({400, 1210});
    world.waitFor<PurchasePotUpgradeDialog>();
    world.picture("golden_pot_tapped");
    world.pressBack();
    world.pass(1);

    world.player()->award(make<AwardData>(RewardType("potUpgrade"), "plantpot.gold", 1), {.source = "test"});
    EXPECT_TRUE(world.plot()->canHarvestPlant());
    EXPECT_EQ(offer(0).product, nullptr);
    EXPECT_EQ(offer(1).obstacle, "");
    EXPECT_NE(offer(2).product, nullptr);
}

TEST(GoldenPotOffer, isNotMadeWhereNobodyCanPay)
{
    RoomWorld desktop("level 3");
    EXPECT_EQ(GoldenPotOffer::forPlot(*desktop.player()->getPlotInfo(FloorIndex(0), 0)).product, nullptr);
}

TEST(PlantPot, emeraldPotsShowWhileTheirTimeRunsAndShortenTheWaitForWater)
{
    RoomWorld world("level 12");
    TweakableDataOverrides::instance()->setOverrides(Value::record({{"emeraldPotsEnabled", "true"}}));
    world.keepMitesAway();
    world.enter();
    const auto pot = world.panel()->plantPot()->requireLayoutItem<PuppetView>("potContainer");
    world.player()->increaseEmeraldPotCountdown();
    world.sow("Giggle Mint");
    EXPECT_EQ(pot->animation(), "Pot_emerald");
    world.waitUntil([&] { return world.tool() == TOOL_WATER; });
    world.pass(1);
    world.picture("emerald_pot");
    world.useTool();
    EXPECT_NEAR(world.plot()->waterTimeRemainingInSeconds(), 15 / 2.0 - 2, 1);

    world.skip(TweakableData::getEmeraldPotAdTimeIncrease());
    EXPECT_EQ(pot->animation(), "Pot_");
}

TEST(PurchasePotUpgradeDialog, showsTheStoresPriceAndTellsOfItsClosing)
{
    RoomWorld world("level 3");
    world.enter();
    const auto product = make<PurchasableItemData>(PurchasableItemManager::instance()->getGoldenPot(0)->clientData,
        make<ProductData>(Value::record({{"id", "plantpot.gold"}, {"price", 4.99}, {"currencyCode", "USD"}})));
    int endings = 0;
    world.open<PurchasePotUpgradeDialog>(product, WeakCallback<>(product, [&] { ++endings; }));
    world.picture("golden_pot_offer");
    EXPECT_TRUE(world.showsText("4.99")) << world.describe();
    world.pressBack();
    EXPECT_EQ(endings, 1);
}

TEST(Equipment, theWorkshopLeadsToTheUpgradeThatFinishesAThirstyPlant)
{
    RoomWorld world("level 5\ngive currency coins 500\nplant clumsy_clover 0");
    world.keepMitesAway();
    world.player()->getPlotInfo(FloorIndex{0}, 0)->forceReadyToWater();
    world.open<WorkshopScreen>();
    while (world.pointOf("waterPump").y > 1000)
        world.drag(Point{400, 1000}, Point{400, 700});
    world.tap("waterPump/upgradeButton");
    world.waitFor<UpgradeDialog>();
    world.picture("workshop_to_thirsty_plant");
    ASSERT_EQ(world.focus(), 2);
    world.tap("confirmButton");
    if (world.isShown("btnYes"))
        world.tap("btnYes");
    world.waitFor<HarvestPlantDialog>();
    EXPECT_EQ(world.plot()->currentYield(), world.plot()->targetYield());
}

TEST(Equipment, isAnnouncedAtTheNextCalmMomentAndThenRevealed)
{
    RoomWorld world("level 12\nplant giggle_mint 0\nwait 1h");
    world.keepMitesAway();
    world.enter();
    const auto light = make<UpgradeEquipmentIdentifier>("growLight", 0, 0);
    const auto isRevealed = [&] { return !world.player()->upgradeInfo()->hasRecentUpgrade(*light); };
    world.passSummary();
    world.grabTool();
    world.sweep([&] { return world.plot()->harvestedAmount() > 0; });
    world.hand().release();
    world.player()->upgradeInfo()->instantUpgrade(light);
    world.pass(5);
    world.picture("equipment_waits");
    EXPECT_FALSE(world.showsText("All Done!") || isRevealed()) << "between two strokes of the shears";
    world.grabTool();
    world.sweep();
    world.hand().release();
    world.pass(4);
    EXPECT_FALSE(world.showsText("All Done!") || isRevealed()) << "over the seed shelf, which has opened by itself";
    world.closeShelf();
    world.pass(1);
    EXPECT_TRUE(world.showsText("All Done!") && !isRevealed());
    world.picture("equipment_ready");
    world.tap("btnYes");
    world.pass(1);
    EXPECT_TRUE(isRevealed());
}

TEST(Equipment, aLevelThatIsNotReachedIsToldUntilTheNextTouch)
{
    RoomWorld world("level 2");
    world.enter();
    for (const Point machine : {Point{400, 270}, Point{565, 850}}) {
        world.tap(machine);
        EXPECT_TRUE(std::ranges::any_of(
            world.allShown<SpeechBubble>(), [](const auto& bubble) { return bubble->isShowing(); }));
        world.picture(concat({"equipment_locked", machine.x}));
        world.hand().press(machine);
        world.pass(0.5);
        world.hand().release();
        world.pass(0.5);
        for (const Ref<SpeechBubble>& bubble : world.allShown<SpeechBubble>())
            EXPECT_FALSE(bubble->isShowing());
    }
}

TEST(WaterPump, fillsInTenths)
{
    for (const auto& [secondsLeft, level] : {std::pair(100, 10), {90, 10}, {50, 50}, {49, 60}, {9, 100}, {0, 100}})
        EXPECT_EQ(WaterPump::fillLevel(secondsLeft, 100), level) << secondsLeft;
    EXPECT_EQ(WaterPump::fillLevel(5, 0), 100);
}
