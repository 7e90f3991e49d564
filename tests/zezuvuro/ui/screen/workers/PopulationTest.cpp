#include "corvex/data/LocalizationData.h"
#include "tests/support/WorkerWorld.h"
#include "zezuvuro/ui/dialog/slacker/SlackerCapacityIncreaseDialog.h"
#include "zezuvuro/ui/screen/workers/population/PopulationSignScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(Population, theSignTakesANewNameAndShowsThatOfAFriend)
{
    WorkerWorld world;
    world.lookAt(world.tile("busStop"));
    world.picture("population_sign");
    world.tap("sign/farmName");
    EXPECT_FALSE(world.isShown("speedBuyPopulationButton") || world.isShown("slackerIncreaseProgress"))
        << "Nobody has met a slacker yet.";
    world.tap("farmNameTouch");
    world.hand().type("Wölkchenwiese");
    world.picture("population_rename");
    world.hand().pressKey(device::Key::enter);
    world.pass(1);
    EXPECT_FALSE(world.shown<PopulationSignScreen>());
    EXPECT_EQ(world.player()->farmName(), "Wölkchenwiese");
    EXPECT_EQ(world.text("sign/farmName"), "Wölkch\nenwiese");

    Value friendsFarm = world.player()->serialize();
    friendsFarm.set("farmName", "Twelveletter");
    friendsFarm.set("population", 1234);
    world.visit(friendsFarm);
    world.lookAt(world.tile("busStop"));
    EXPECT_EQ(world.text("sign/farmName"), "Twelveletter");
    EXPECT_EQ(world.text("sign/population"), "Pop. 1,234");
    world.tap("sign/farmName");
    EXPECT_FALSE(world.shown<PopulationSignScreen>());
}

TEST(Population, theLastStepCostsExactlyItsPrice)
{
    WorkerWorld world("give currency zizazuvi 49");
    world.player()->setPopulation(45);
    world.player()->upgradeBusStop();
    world.open<PopulationSignScreen>();
    world.picture("population_screen");
    world.tap("speedBuyPopulationButton");
    world.tap("speedBuyButton");
    EXPECT_EQ(world.player()->population(), 45) << "One is missing.";
    world.pressBack();

    world.player()->addCurrency("zizazuvi", 1, {.source = "test"});
    world.tap("speedBuyPopulationButton");
    world.tap("speedBuyButton");
    EXPECT_EQ(world.player()->zizazuvi(), 0);
    EXPECT_FALSE(world.isShown("speedBuyPopulationButton"));
    world.pass(2);
    EXPECT_EQ(world.text("populationCountContainer"), "0 0 0 6 0");
    EXPECT_EQ(world.text("plusOne"), "MAX");
}

TEST(Population, aNewWorkerIsCountedBeforeThePlacement)
{
    WorkerWorld world("level 8\nbuild busStop");
    world.player()->setPopulation(9);
    world.arrive("1");
    world.giveGoodsFor("1");
    world.tapTile(world.tile("busStop"));
    world.tap("completeButton");
    EXPECT_EQ(world.text("populationCountContainer"), "0 0 0 0 9");
    world.waitUntil([&] { return world.showsText("Welcome!"); });
    EXPECT_EQ(world.text("populationCountContainer"), "0 0 0 1 0");
    world.tap("slackerIncreaseProgress/button");
    EXPECT_TRUE(world.showsText("At a population of 15"));
    world.picture("population_growth");
    world.tap("closeButton");
    EXPECT_TRUE(world.shown<WorkerPlacementScreen>()->isOnTop());
}

TEST(Population, aStepOfTwoPlacesIsShownAsSuch)
{
    ScreenWorld world("level 20\ngive currency zizazuvi 900");
    world.player()->setPopulation(29);
    world.player()->upgradeBusStop();
    world.open<PopulationSignScreen>();
    EXPECT_EQ(world.text("plusOne"), "+2");
    world.player()->setPopulation(30);
    SlackerCapacityIncreaseDialog::open({});
    world.waitUntil([&] { return world.isShown("slackerCapacityText"); });
    EXPECT_EQ(world.text("slackerCapacityText"), "4");
    world.pass(2);
    EXPECT_EQ(world.text("slackerCapacityText"), "6");
}

TEST(Population, aBannedWordIsNotShownAcrossTheBreakOfALongName)
{
    WorkerWorld world;
    const Value texts = Value::record({{"PROFANITY_FILTER_REPLACEMENT_CHARACTERS", "#"}});
    Localization::setDictionary(make<LocalizationData>(
        "localization", Value::record({{"dictionary", texts}, {"bannedWords", Value::list({"slug", "mildew,w"})}})));
    EXPECT_EQ(farmNameForSign("Greatslugacres"), "Great##\n##acres");
    EXPECT_EQ(farmNameForSign("Mildewmeadows"), "######\nmeadows");
}
