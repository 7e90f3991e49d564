#include "base/Json.h"
#include "tests/support/RoomWorld.h"
#include "tests/support/WorkerWorld.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/data/serialization/worker/DezoInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/Shortfall.h"
#include "zezuvuro/ui/screen/growOpScreen/raccoon/RaccoonQuestCharacter.h"
#include "zezuvuro/ui/screen/workers/DezoInfoScreen.h"
#include "zezuvuro/ui/screen/workers/JobQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/RaccoonJobQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/SlackerContraptionInfoScreen.h"
#include "zezuvuro/ui/screen/workers/SlackerQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"
#include "zezuvuro/ui/widget/PuppetView.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

constexpr const char* farm = "level 16\ngive currency zizazuvi 490\nbuild busStop\nbuild mill\nbuild bakery";

Ref<QuestInfo> job(std::string_view key)
{
    return JobChainManager::instance()->getActiveJobChain(key);
}

int priceOf(std::string_view key)
{
    return Shortfall(CardTask{.conditions = job(key)->currentStepInfo()->completeConditions()}.costs()).price();
}

} // namespace

TEST(JobCard, aBoughtJobFreesTheWorkerAndAKillLosesNothingOfIt)
{
    WorkerWorld world(farm);
    const int id = world.arrive("17")->id();
    const int price = priceOf("17");
    const double experience = world.player()->experience();
    world.tapTile(world.tile("busStop"));
    world.picture("card_stranger");
    EXPECT_EQ(world.text("instantCompleteButton"), concat({"Do It Now ", price}));
    world.tap("starButton");
    world.picture("card_rarity");
    world.tap("instantCompleteButton");
    world.tap("speedBuyButton");

    // The board has not even dropped in yet.
    SaveManager::instance()->save(true);
    world.pass(0.1);
    world.kill();
    EXPECT_EQ(world.player()->zizazuvi(), 500 - price);
    EXPECT_EQ(world.player()->getNumItemsInStash(), 0);
    EXPECT_EQ(world.player()->population(), 2);
    EXPECT_GT(world.player()->experience(), experience);
    EXPECT_EQ(world.placeOf(id), "busStop");

    world.skip(24 * 3600); // One whose job is done does not leave.
    world.tapTile(world.tile("busStop"));
    EXPECT_TRUE(world.shown<WorkerPlacementScreen>());
}

TEST(JobCard, tellsWhereGoodsComeFromWhereverTheirRowIsTouched)
{
    WorkerWorld world(farm);
    world.arrive("17");
    world.tapTile(world.tile("busStop"));
    for (const char* part : {"questIcon/icon", "infoText", "statusText"}) {
        world.tap(part);
        EXPECT_TRUE(world.isShown("tooltipBubble")) << part;
        world.pass(3);
    }
}

TEST(JobCard, nothingIsChargedForAWorkerWhoHasLeft)
{
    WorkerWorld world(farm);
    const int id = world.arrive("28")->id();
    world.tapTile(world.tile("busStop"));
    world.picture("card_legendary");
    world.tap("instantCompleteButton");
    world.skip(4 * 3600);
    world.tap("speedBuyButton");
    EXPECT_FALSE(world.shown<JobQuestInfoScreen>());
    EXPECT_EQ(world.player()->zizazuvi(), 500);
    EXPECT_EQ(world.player()->population(), 1);
    EXPECT_EQ(world.placeOf(id), "gone");
}

TEST(JobCard, aStrangerCanBeTurnedDown)
{
    WorkerWorld world(farm);
    const int id = world.arrive("9")->id();
    world.giveGoodsFor("9");
    world.tapTile(world.tile("busStop"));
    EXPECT_FALSE(world.isShown("instantCompleteButton"));
    world.picture("card_ready");
    world.tap("trashButton");
    world.pressBack();
    EXPECT_EQ(world.placeOf(id), "busStop");
    world.tap("trashButton");
    world.tap("btnYes");
    EXPECT_EQ(world.placeOf(id), "gone");
    EXPECT_FALSE(world.shown<JobQuestInfoScreen>());
}

TEST(JobCard, followsTheStashWithoutReportingTheStepAgain)
{
    int reports = 0;
    WorkerWorld world(farm);
    world.arrive("9");
    world.giveGoodsFor("9");
    globalEvents()->listen(Events::QUEST_STEP_COMPLETE, unowned([&] { ++reports; }));
    world.tapTile(world.tile("busStop"));
    EXPECT_TRUE(world.isShown("completeButton"));
    EXPECT_EQ(reports, 0);

    world.player()->clearStash();
    world.pass(0.1);
    EXPECT_TRUE(world.isShown("instantCompleteButton"));
    EXPECT_FALSE(JobChainManager::instance()->hasJobChainPendingCompletion("9"));
}

TEST(JobCard, aSlackerRunsForItsInputs)
{
    WorkerWorld world(farm);
    const Ref<WorkerInfo> slacker = world.addSlacker("14", -14, 55);
    slacker->setUseCount(3);
    world.open<SlackerContraptionInfoScreen>(WorkerCard::Request{slacker});
    world.picture("card_feed");
    EXPECT_TRUE(world.text("supplyMeter").starts_with("7"));

    world.tap("placementButton");
    world.picture("placement_slacker");
    world.tap("closeButton");
    ASSERT_TRUE(world.shown<SlackerContraptionInfoScreen>());

    world.tap("instantCompleteButton");
    world.tap("speedBuyButton");
    EXPECT_FALSE(slacker->slackerTime()->finished());
    EXPECT_LT(world.player()->zizazuvi(), 500);
    EXPECT_EQ(world.player()->getNumOfStashItem("bread"), 0);
    EXPECT_FALSE(world.shown<SlackerContraptionInfoScreen>());
}

TEST(JobCard, aDreamerPaysAndRestsAgain)
{
    WorkerWorld world(farm);
    const Ref<WorkerInfo> slacker = world.addSlacker("20", -14, 55);
    world.open<WorkerPlacementScreen>(WorkerPlacementScreen::Request{slacker});
    world.skip(8 * 3600);
    world.waitFor<SlackerQuestInfoScreen>();
    EXPECT_FALSE(world.isShown("instantCompleteButton")); // It would cost more zizazuvi than she gives.
    world.giveGoodsFor(slacker->slackerQuestKey());
    world.picture("card_dreamer");
    world.tap("completeButton");
    world.tap("skipButton");
    EXPECT_EQ(world.player()->zizazuvi(), 501);
    EXPECT_FALSE(job(slacker->slackerQuestKey()));
    EXPECT_FALSE(slacker->slackerTime()->finished());
}

TEST(JobCard, saysBeforeThePaymentThatThereIsNoPlace)
{
    WorkerWorld world(farm);
    world.arrive("20"); // She has no trade.
    world.tapTile(world.tile("busStop"));
    EXPECT_TRUE(world.isShown("jobQuestInfoScreen") && !world.isShown("noPlaceNote"));
    world.pressBack();
    while (!world.player()->slackerCapacityReached())
        world.player()->addWorkerInfoByKey("5")->setAsSlacker();
    while (world.player()->hasRoomInWorkerStorage())
        world.player()->addWorkerToStorage(numberToText(world.player()->addWorkerInfoByKey("5")->id()), 1, "test");
    world.tapTile(world.tile("busStop"));
    EXPECT_TRUE(world.isShown("noPlaceNote"));
    world.picture("card_no_place");
}

TEST(JobCard, aDreamerIsNeverStored)
{
    WorkerWorld world(farm);
    const Ref<WorkerInfo> dreamer = world.addSlacker("20", -14, 55);
    world.pass(1);
    world.holdTile(world.tile("slacker"));
    world.tap("moveHud/storageButton");
    EXPECT_TRUE(world.showsText("Dreamers never nap"));
    EXPECT_FALSE(world.isShown("btnYes")) << "One explanation is enough.";
    world.tap("moveHud/cancelButton");
    EXPECT_EQ(world.placeOf(dreamer->id()), "map");
}

TEST(JobCard, whoCameWithTheLandJoinsTheFarmAfterTheLastJob)
{
    WorkerWorld world("level 7\ngive currency coins 2000\ngive storage plank 3");
    const char* somebody = "161";
    EXPECT_TRUE(world.tile(somebody)->landLocked());
    world.visit();
    EXPECT_FALSE(world.grid()->getTileByKey(somebody)) << "People with jobs are not shown to visitors.";
    world.goHome();
    EXPECT_FALSE(job(somebody));
    world.map()->unlockLand(LandSegmentData::getLandSegment("1"));
    world.lookAt(world.tile(somebody));
    EXPECT_TRUE(world.isShown("exclamationMark"));
    world.picture("map_resident");

    for (const bool isLast : {false, true}) {
        world.restart();
        world.giveGoodsFor(somebody);
        world.tapTile(world.tile(somebody));
        world.picture("card_resident");
        world.tap("completeButton");
        if (!isLast)
            world.tap("skipButton");
    }
    world.waitUntil([&] { return world.isShown("populationGrowthScreen/closeButton"); });
    world.tap("populationGrowthScreen/closeButton");
    world.tap("slackerButton");
    world.waitUntil([&] { return world.moveMode()->isActive(); });
    world.tap("moveHud/confirmButton");
    EXPECT_FALSE(world.grid()->getTileByKey(somebody));
    world.restart();
    EXPECT_EQ(world.placeOf(world.player()->getSlackers().front()->id()), "map");
    EXPECT_EQ(world.map()->getTileCountByKey(somebody), 0);
}

TEST(JobCard, dezoStaysUntilHisTradeIsDone)
{
    WorkerWorld world("level 10");
    world.player()->dezoInfo()->startNewDezoTasks();
    world.pass(1);
    world.giveGoodsFor(WorkerData::dezoId);
    world.open<DezoInfoScreen>(WorkerCard::Request{world.player()->dezoInfo()});
    world.tap("completeButton");
    world.skip(world.player()->dezoInfo()->data()->busStopActiveTime);
    const int materials = world.player()->getNumItemsInStorage();
    world.tap("skipButton");
    EXPECT_GT(world.player()->getNumItemsInStorage(), materials);
    EXPECT_EQ(world.player()->getNumItemsInStash(), 0);
    EXPECT_EQ(world.player()->dezoInfo()->state(), WorkerInfo::WS_COOLDOWN);
}

TEST(JobCard, theRaccoonsPurchaseGoesOnWithoutItsCard)
{
    WorkerWorld world(farm);
    const RaccoonJobQuestInfoScreen::Request request{.chain = job(WorkerData::raccoonId), .head = Point{560, 900}};
    world.open<RaccoonJobQuestInfoScreen>(request);
    world.picture("card_raccoon");
    world.tap(Point{400, 1100});
    EXPECT_FALSE(RaccoonJobQuestInfoScreen::isShowing());

    const int price = priceOf(WorkerData::raccoonId);
    world.open<RaccoonJobQuestInfoScreen>(request);
    world.tap("instantCompleteButton");
    EXPECT_FALSE(RaccoonJobQuestInfoScreen::isShowing());
    world.tap("speedBuyButton");
    EXPECT_TRUE(world.showsText("From the raccoon"));
    world.tap("skipButton");
    EXPECT_EQ(world.player()->zizazuvi(), 500 - price);
    EXPECT_EQ(request.chain->currentStepNum(), 1);
}

TEST(JobCard, whatMoneyCannotBuyIsNotOffered)
{
    WorkerWorld world(farm);
    world.arrive("1");
    const Value definition = parseJson(R"({"type": "job", "character": "1", "steps": [
        {"completeConditions": [{"classType": "HasItemCondition", "args": [{"itemIds": ["flour"], "count": 2}]},
                                {"classType": "HasCurrencyCondition", "args": [{"itemIds": ["zizazuvi"], "count": 501}]}],
         "awards": [{"type": "currency", "item": "coins", "quantity": 70}]},
        {"completeConditions": [{"classType": "HasItemCondition", "args": [{"itemIds": ["flour"], "count": 1}]}],
         "awards": [{"type": "worker", "item": "1", "quantity": 1}]}]})");
    JobChainManager::instance()->activateJobChain(make<QuestInfo>(make<QuestData>("twoSteps", definition), true));
    world.tapTile(world.tile("busStop"));
    EXPECT_EQ(world.text("stepCount"), "1/2");
    EXPECT_FALSE(world.isShown("instantCompleteButton"));
    EXPECT_FALSE(world.find<ButtonBase>("completeButton")->enabled());
    world.picture("card_two_steps");

    // A step that is not the last one pays its own award, and frees nobody.
    world.player()->addCurrency("zizazuvi", 1, {.source = "test"});
    world.giveGoodsFor("1");
    const double coins = world.player()->coins();
    world.tap("completeButton");
    world.tap("skipButton");
    EXPECT_EQ(world.player()->coins(), coins + 70);
    EXPECT_EQ(world.player()->population(), 1);
    EXPECT_EQ(job("1")->currentStepNum(), 1);
}

TEST(JobCard, theRaccoonSpeaksFromItsDoorUntilTheLastBribe)
{
    RoomWorld world(concat({farm, "\ngive stash giggle_mint 15\ngive stash wheatever 2\ngive stash flour 1"}));
    world.keepMitesAway();
    world.enter();
    world.goTo(0);
    world.tap(world.shown<RaccoonQuestCharacter>()->getLayoutItem("button"));
    EXPECT_EQ(world.text("questStateText"), "Bribe 1 of 5");
    world.picture("card_raccoon_in_the_room");
    world.pressBack();
    EXPECT_FALSE(RaccoonJobQuestInfoScreen::isShowing());
    EXPECT_TRUE(world.room());

    // The last bribe brings him out.
    const Ref<QuestInfo> bribes = job(WorkerData::raccoonId);
    const auto puppet = world.find<PuppetView>("puppetContainer");
    while (bribes->finishCurrentStep())
        world.pass(0.1);
    EXPECT_TRUE(bribes->isFinished());
    EXPECT_EQ(puppet->animation(), "RaccoonReady");
}
