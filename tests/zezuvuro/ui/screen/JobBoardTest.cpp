#include "tests/support/OrdersWorld.h"
#include "zezuvuro/core/jobs/JobBoardEffectorManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/MapSceneryData.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/JobBoardTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/VehicleOnRoad.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"

#include <gtest/gtest.h>

using namespace zezuvuro;
using Phase = Vehicle::Phase;

TEST(JobBoard, theVanDrivesOffWithAnOrderAndBringsItsReward)
{
    OrdersWorld world;
    EXPECT_EQ(world.allShown<JobBoardPostIt>().size(), 3U);
    EXPECT_FALSE(world.isShown("jobCountContainer"));
    const Ref<JobInfo> job = world.harvestFor(0);
    const double coins = world.player()->coins();
    world.lookAt(world.tile("jobBoard"));
    world.picture("board_1_map");

    world.tap("jobCountContainer");
    world.waitFor<JobsScreen>();
    world.picture("board_2_screen");
    world.tap("doJobButton");
    EXPECT_FALSE(world.shown<JobsScreen>());
    EXPECT_EQ(world.player()->getNumItemsInStash(), 0);
    const auto isInFrontOfBoard = [&] {
        return world.grid()->getChildIndex(*world.grid()->getTileByType<VehicleOnRoad>())
            > world.grid()->getChildIndex(*world.tile("jobBoard"));
    };
    for (const char* name : {"board_3_leaving", "board_4_leaving", "board_5_leaving"}) {
        world.pass(0.7);
        world.picture(name);
        EXPECT_TRUE(isInFrontOfBoard()) << name;
    }
    world.waitForVan(Phase::gone);
    EXPECT_NEAR(world.jobs()->currentJobTime()->timeLeftInSeconds(), 20, 0.2) << "Driving off does not count.";
    world.skip(20);
    world.pass(0.35);
    world.picture("board_6_returning");
    EXPECT_FALSE(isInFrontOfBoard()) << "It comes from behind.";
    world.waitForVan(Phase::ready);
    world.pass(0.5);
    world.picture("board_7_ready");

    world.tap(world.find("effects/rewardBubble"));
    world.picture("board_8_collected");
    EXPECT_EQ(world.player()->coins(), coins + job->coinsReward());
    EXPECT_EQ(world.van()->phase(), Phase::parked);
    EXPECT_FALSE(world.shown<JobsScreen>());
}

TEST(JobBoard, theUpgradesTimerLeavesTheVansRewardFree)
{
    OrdersWorld world("level 13");
    world.sendVan();
    world.bringVanBack();
    const auto vehicle = make<UpgradeBuildingIdentifier>("vehicle");
    world.player()->upgradeInfo()->upgrade(*vehicle->nextLevelData(), vehicle);
    world.lookAt(world.tile("jobBoard"));
    world.pass(1);
    world.picture("board_upgrade_and_reward");
    const Rectangle timer = world.shown<ProgressTimer>()->getBounds(world.stage());
    EXPECT_FALSE(timer.intersects(world.find("effects/rewardBubble")->getBounds(world.stage())));
}

TEST(JobBoard, aRentedVehicleDeliversWhileTheVanIsUpgraded)
{
    OrdersWorld world("level 13");
    world.vehicles()->rentVehicle(4);
    const auto vehicle = make<UpgradeBuildingIdentifier>("vehicle");
    world.player()->upgradeInfo()->upgrade(*vehicle->nextLevelData(), vehicle);
    world.pass(1);
    world.sendVan();
    world.bringVanBack();
    EXPECT_TRUE(world.jobs()->getCollectJob());
    EXPECT_TRUE(world.vehicles()->isUpgradingVan());
}

TEST(JobBoard, theVanRunsNobodyOver)
{
    OrdersWorld world;
    std::vector<Point> places;
    const auto listener = make<Object>();
    world.device.frame.listen({listener, [&](double) {
                                   if (world.van()->isDriving())
                                       places.push_back(
                                           world.grid()->getTileByType<VehicleOnRoad>()->isoBounds().center());
                               }});
    world.sendVan();
    world.bringVanBack();
    EXPECT_GT(places.size(), 200U);
    constexpr double room = 0.4; // For half a van and half a person, in cells.
    for (const Value& walk : MapSceneryData::get("walks").items())
        for (std::size_t i = 0; i < walk["points"].size(); ++i) {
            const auto corner = [&](std::size_t number) {
                const Value& point = walk["points"][number % walk["points"].size()];
                return Point{toNumber(point[0]), toNumber(point[1])};
            };
            const Point from = corner(i), way = corner(i + 1) - from;
            for (const Point& van : places) {
                const double along =
                    ((van.x - from.x) * way.x + (van.y - from.y) * way.y) / (way.x * way.x + way.y * way.y);
                const Point nearest = from + way * std::clamp(along, 0.0, 1.0);
                ASSERT_GT(van.distanceTo(nearest), room)
                    << toText(walk["who"]) << " at " << nearest.x << ", " << nearest.y;
            }
        }
}

TEST(JobBoard, theVanHidesABushBesideItsLane)
{
    OrdersWorld world;
    const Ref<ZeIsometricTile> bush = world.tile(-15, 49), van = world.grid()->getTileByType<VehicleOnRoad>();
    int framesBeside = 0;
    const auto listener = make<Object>();
    world.device.frame.listen({listener, [&](double) {
                                   const Point place = van->isoBounds().center();
                                   if (!world.van()->isDriving() || place.y < 50 || place.x < -15 || place.x > -13.4)
                                       return;
                                   ++framesBeside;
                                   EXPECT_GT(world.grid()->getChildIndex(*van), world.grid()->getChildIndex(*bush))
                                       << "at " << place.x << ", " << place.y;
                               }});
    world.sendVan();
    world.bringVanBack();
    EXPECT_GT(framesBeside, 10);
}

TEST(JobBoard, theVanComesBackFromBehindTheBarn)
{
    OrdersWorld world;
    const Ref<ZeIsometricTile> barn = world.tile("storage"), van = world.grid()->getTileByType<VehicleOnRoad>();
    int framesOnItsWay = 0;
    const auto listener = make<Object>();
    world.device.frame.listen({listener, [&](double) {
                                   if (world.van()->phase() != Phase::returning || framesOnItsWay++ > 0)
                                       return;
                                   EXPECT_LT(world.grid()->getChildIndex(*van), world.grid()->getChildIndex(*barn));
                                   const Rectangle hidden = world.van()->body()->getBounds(world.grid());
                                   EXPECT_TRUE(barn->getBounds(world.grid()).contains(hidden));
                               }});
    world.sendVan();
    world.bringVanBack();
    EXPECT_GT(framesOnItsWay, 100);
}

TEST(JobBoard, anOrderWaitsForTheVanWhoseRewardIsPaidWithTheNextStart)
{
    OrdersWorld world("level 9");
    const double coins = world.player()->coins();
    const Ref<JobInfo> first = world.sendVan();
    const Ref<JobInfo> second = world.harvestFor(0);
    world.openBoard();
    world.tap("doJobButton");
    EXPECT_TRUE(world.showsText("The van is delivering"));
    world.picture("board_van_away");
    world.tap("moreOrdersButton");
    EXPECT_TRUE(world.showsText("while it's moving"));
    world.tap("btnYes");

    world.bringVanBack();
    world.tap("doJobButton");
    EXPECT_EQ(world.player()->coins(), coins + first->coinsReward());
    EXPECT_EQ(world.jobs()->currentlyDoingJob(), second);
    EXPECT_TRUE(world.vehicles()->vehicleBusy());
}

TEST(JobBoard, theBiggestVanOffersNoMoreOrders)
{
    for (const bool isBiggest : {false, true}) {
        OrdersWorld world(concat({"level 20\nbuild vehicle\nbuild vehicle\nbuild vehicle\nbuild vehicle\n",
            isBiggest ? "build vehicle" : ""}));
        world.openBoard();
        EXPECT_EQ(world.isShown("moreOrdersButton"), !isBiggest);
        world.picture(isBiggest ? "board_biggest_van" : "board_big_van");
    }
}

TEST(JobBoard, aTripSurvivesAVisitAndARestart)
{
    OrdersWorld world("level 9");
    const double coins = world.player()->coins();
    const int reward = world.sendVan()->coinsReward();
    ASSERT_EQ(world.van()->phase(), Phase::leaving);
    world.visit();
    EXPECT_EQ(world.van()->phase(), Phase::parked);
    world.goHome();
    EXPECT_EQ(world.van()->phase(), Phase::gone);

    world.restart(60);
    EXPECT_EQ(world.van()->phase(), Phase::ready);
    world.tapVan();
    world.restart();
    EXPECT_EQ(world.van()->phase(), Phase::parked);
    EXPECT_EQ(world.player()->coins(), coins + reward);
}

TEST(JobBoard, theVanDrivesOnWhileThePlayerIsInTheGrowRoom)
{
    OrdersWorld world("level 9");
    world.sendVan();
    ASSERT_EQ(world.van()->phase(), Phase::leaving);
    ZeScreenManager::instance()->openGrowOpScreen();
    world.waitFor<GrowOpScreen>();
    world.skip(world.jobs()->currentJobTime()->timeLeftInSeconds());
    EXPECT_TRUE(world.jobs()->getCollectJob());
    ZeScreenManager::instance()->openHomeScreen();
    world.waitFor<HomeScreen>();
    EXPECT_EQ(world.van()->phase(), Phase::ready);
}

TEST(JobBoard, missingGoodsAreBoughtAndSent)
{
    OrdersWorld world;
    const auto [item, quantity] = world.jobs()->list().front()->requirements.front();
    world.player()->addBudToStash(item, quantity - 1);
    const double zizazuvi = world.player()->zizazuvi();
    world.openBoard();
    world.tap(world.postIt(0));
    world.picture("board_lacking");
    world.tap("instantCompleteButton");
    world.tap("speedBuyButton");
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi - std::ceil(ItemData::getItemData(item)->potbuckPurchaseValue));
    EXPECT_EQ(world.player()->getNumItemsInStash(), 0);
    EXPECT_EQ(world.van()->phase(), Phase::leaving);
    EXPECT_FALSE(world.shown<JobsScreen>());
}

TEST(JobBoard, aTrashedOrderIsReplacedByWaitingOrForZizazuvi)
{
    OrdersWorld world;
    const double zizazuvi = world.player()->zizazuvi();
    world.openBoard();
    for (int tap = 0; tap < 7; ++tap) { // They are meant for one order.
        world.hand().tap(world.pointOf("trashButton"));
        world.pass(0.3);
    }
    world.pass(ScreenWorld::settleSeconds);
    EXPECT_TRUE(world.postIt(1)->hasOpenOrder() && world.postIt(1)->selected());
    world.tap(world.postIt(0));
    world.pressBack();
    EXPECT_TRUE(world.postIt(1)->selected());
    world.tap(world.postIt(0));
    world.tap("speedBuyButton");
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi - 1);
    EXPECT_TRUE(world.postIt(0)->hasOpenOrder() && world.postIt(0)->selected());

    for (int order = 0; order < 3; ++order)
        world.tap("trashButton");
    EXPECT_FALSE(world.isShown("trashButton"));
    world.picture("board_empty");
    world.skip(600);
    EXPECT_TRUE(world.isShown("trashButton"));
}

TEST(JobBoard, theGameCanEndWhileItOffersToReplaceAnOrder)
{
    OrdersWorld world;
    world.openBoard();
    world.tap("trashButton");
    world.tap(world.postIt(0));
    ASSERT_TRUE(world.isShown("speedBuyButton"));
    world.kill();
    EXPECT_TRUE(HomeScreen::current());
}

TEST(JobBoard, aBetterVanHasMoreOrders)
{
    OrdersWorld world("level 4\ngive currency coins 500");
    world.openBoard();
    world.tap("moreOrdersButton");
    world.tap("confirmButton");
    EXPECT_FALSE(world.shown<JobsScreen>());
    world.picture("board_upgrading");
    world.tapVan();
    world.tap("speedBuyButton");
    world.tap("btnYes");
    world.pass(3.5);
    EXPECT_EQ(world.allShown<JobBoardPostIt>().size(), 4U);
    world.openBoard();
    EXPECT_EQ(world.allShown<JobListItem>().size(), 4U);
}

TEST(JobBoard, theDispensaryTakesTheBoardsPlace)
{
    OrdersWorld world("level 9\nbuild dispensary");
    EXPECT_FALSE(world.shown<JobBoardPostIt>());
    world.harvestFor(1);
    world.sendVan();
    world.bringVanBack();
    world.picture("board_dispensary");
    world.lookAt(world.tile("dispensary"));
    world.hand().doubleTap(world.pointOf("jobCountContainer"));
    world.pass(1);
    EXPECT_FALSE(world.jobs()->currentlyDoingJob());
    EXPECT_FALSE(world.shown<JobsScreen>());
    world.tap("jobCountContainer");
    EXPECT_TRUE(world.waitFor<JobsScreen>());
}

TEST(JobBoard, aTutorialControlsBoardAndVan)
{
    OrdersWorld world;
    const Ref<TutorialManager> tutorials = TutorialManager::instance();
    tutorials->setTutorialFlag(TUTORIAL_FLAG_UNBUILT_JOBS_BOARD, true);
    world.pass(0.1);
    world.tapTile(world.tile("jobBoard"));
    EXPECT_FALSE(world.shown<JobsScreen>() || world.shown<Vehicle>());
    world.picture("board_unbuilt");

    tutorials->setTutorialFlag(TUTORIAL_FLAG_UNBUILT_JOBS_BOARD, false);
    for (const auto flag : {TUTORIAL_FLAG_JOBS_OVERRIDE, TUTORIAL_FLAG_VAN_DELAY, TUTORIAL_FLAG_DISABLE_JOB_TRASH})
        tutorials->setTutorialFlag(flag, true);
    const Ref<JobInfo> job = world.harvestFor(0);
    world.pass(0.1);
    world.openBoard();
    world.tap("trashButton");
    world.tap("doJobButton");
    EXPECT_EQ(world.jobs()->currentlyDoingJob(), job);
    EXPECT_EQ(std::ranges::count(world.jobs()->list(), job), 0);
    world.waitUntil([&] { return world.van()->phase() == Phase::ready; }, 7);
}

TEST(JobBoard, duringTheLessonAnOrderIsSelectedThatCanBeDelivered)
{
    OrdersWorld world;
    TutorialManager::instance()->setTutorialFlag(TUTORIAL_FLAG_JOBS_OVERRIDE, true);
    const Ref<JobInfo> order = JobInfo::createJob(
        {.requirements = {{"giggle_mint", 1}}, .expReward = 1, .coinsReward = 1, .character = "granny_olga"});
    world.jobs()->addJob(order);
    world.player()->addBudToStash("giggle_mint", 1);
    world.openBoard();
    world.tap("doJobButton");
    EXPECT_EQ(world.jobs()->currentlyDoingJob(), order);
}

TEST(JobBoard, aFullBoardHasTheEventSlotLast)
{
    struct Contest : EventDispatcher, IJobBoardEffector {
        Items getJobBoardEffectorData() const override { return {{"bread", {.usesEventSlot = true}}}; }
    };
    OrdersWorld world({.farm = "level 20\nbuild vehicle\nbuild vehicle\nbuild vehicle\nbuild vehicle", .height = 1440});
    world.player()->profileName = "Fern";
    world.harvestFor(2);
    world.openBoard();
    ASSERT_EQ(world.allShown<JobListItem>().size(), 8U);
    world.tap(world.postIt(7));
    EXPECT_TRUE(world.isShown("noEventText"));
    world.picture("board_tall_no_event");
    world.tap("closeButton");

    world.player()->clearStash();
    const auto contest = make<Contest>();
    JobBoardEffectorManager::instance()->init(contest, make<Contest>());
    contest->dispatch(IJobBoardEffector::EVENT_UPDATE_WEIGHTS);
    world.vehicles()->rentVehicle(4);
    world.openBoard();
    world.tap(world.postIt(7));
    world.tap("instantCompleteButton");
    EXPECT_TRUE(world.showsText("Home-made only"));
    world.picture("board_tall_event_rental");
}
