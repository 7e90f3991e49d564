#include "tests/support/FarmScript.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/rules/Resupply.h"
#include "zezuvuro/rules/Shortfall.h"
#include "zezuvuro/rules/SpeedUp.h"
#include "zezuvuro/rules/UpgradeOrder.h"
#include "zezuvuro/ui/dialog/speedBuy/MissingItemsOffer.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

InputResourceData cost(const char* item, int quantity)
{
    return {"", item, static_cast<double>(quantity)};
}

struct ShortfallTest : testing::Test {
    SmallWorld world;
    Ref<PlayerInfo> player = world.player;
};

struct SpeedUpTest : ShortfallTest {};

} // namespace

TEST_F(ShortfallTest, grantsExactlyWhatIsMissing)
{
    FarmScript::run(world, "give currency zizazuvi 20\ngive stash mint 9\ngive storage wood 1");
    const std::vector<InputResourceData> costs{
        cost("coins", 250), cost("mint", 2), cost("wood", 2), cost("wood", 1), {"currency", "guano", 1}};
    const Shortfall shortfall(costs);
    EXPECT_EQ(shortfall.price(), 3 + 2 * 2 + 3);

    shortfall.buy({.source = "feedInputBuyout"}, "feedInputBuyout");
    EXPECT_TRUE(player->hasInputResources(costs));
    EXPECT_EQ(player->coins(), 250);
    EXPECT_EQ(player->getNumOfStashItem("mint"), 9);
    EXPECT_EQ(player->getNumOfStorageItem("wood"), 3);
    EXPECT_EQ(player->zizazuvi(), 10);
}

TEST_F(ShortfallTest, zizazuviAreNeverBoughtWithZizazuvi)
{
    int started = 0;
    const MissingItemsOffer offer{
        .costs = {cost("zizazuvi", 100), cost("wood", 5)}, .onBought = unowned([&] { ++started; })};
    const Deal deal = offer.deal(StarterPack::skip);
    for (const char* gift :
        {"give currency zizazuvi 60", "give currency zizazuvi 49"}) { // 109: the wood would eat into it.
        FarmScript::run(world, gift);
        deal.close();
        EXPECT_EQ(world.dialogs->dialogs.back().text, "NOT_ENOUGH_ZIZAZUVI_TO_EARN");
        EXPECT_EQ(toText(world.dialogs->dialogs.back().inserts["amount"]), "110");
    }
    EXPECT_EQ(started, 0);
    EXPECT_EQ(player->zizazuvi(), 109);

    FarmScript::run(world, "give currency zizazuvi 1");
    deal.close();
    EXPECT_EQ(started, 1);
    EXPECT_EQ(player->zizazuvi(), 100);
}

TEST_F(ShortfallTest, analyticsTellWhatWasPaidForFromWhatWasBought)
{
    FarmScript::run(world, "give currency zizazuvi 20");
    world.forget();
    InputResourceData coins = cost("coins", 50);
    coins.source = "bought";
    MissingItemsOffer{.costs = {coins, cost("wood", 1)}, .source = "feedInputBuyout", .itemSource = "bought"}
        .deal(StarterPack::skip)
        .close();
    EXPECT_EQ(world.sent("currency").at(0)["currencyIn"][0]["source"], Value("bought"));
    EXPECT_EQ(world.sent("materials").at(0)["currencyIn"][0]["source"], Value("bought"));
    EXPECT_EQ(world.sent("currency").at(1)["currencyOut"][0]["source"], Value("feedInputBuyout"));
}

TEST_F(SpeedUpTest, thePriceFallsWithTheWaitAndEndsWithIt)
{
    const auto countdown = make<Countdown>()->setCountdownInSeconds(90.5);
    const SpeedUp terms{.countdown = countdown, .pricePerSecond = 0.02, .minPrice = 1};
    EXPECT_EQ(terms.price(), 2);
    world.pass(80);
    EXPECT_EQ(terms.price(), 1);
    world.pass(11);
    EXPECT_EQ(terms.price(), 0);

    FarmScript::run(world, "give currency zizazuvi 5");
    terms.buy(1);
    EXPECT_EQ(player->zizazuvi(), 5);
}

TEST_F(SpeedUpTest, aVideoCutsAShareOfTheWholeWaitByTheTunablesOfItsKind)
{
    world.define(R"({"tweakables": {"timerReductionActiveMillSlot1": true, "timerReductionPercentageMillSlot1": 25,
        "timerReductionPercentageWorkshop": 10, "timerReductionMinimumWorkshop": 100}})");
    player->addNewContraption("mill")->upgrade();
    FarmScript::run(world, "give stash mint 3\nstart mill 0\nwait 20");
    const SpeedUp production = SpeedUp::ofContraption(*player->getContraption("mill"));
    EXPECT_TRUE(production.video.isOffered);
    EXPECT_EQ(production.video.placement, "millProductionSpeedUp");
    production.cutByVideo();
    EXPECT_NEAR(production.secondsLeft(), 120 - 20 - 30, 1);

    UpgradeOrder{.identifier = make<UpgradeBuildingIdentifier>("vehicle")}.start();
    const SpeedUp upgrade = SpeedUp::ofRunningUpgrade();
    EXPECT_FALSE(upgrade.video.isOffered);
    upgrade.cutByVideo();
    EXPECT_NEAR(upgrade.secondsLeft(), 600 - 100, 1);

    // The next upgrade runs on the same countdown.
    world.pass(600);
    UpgradeOrder{.identifier = make<UpgradeBuildingIdentifier>("dispensary")}.start();
    upgrade.cutByVideo();
    EXPECT_NEAR(SpeedUp::ofRunningUpgrade().secondsLeft(), 60, 1);
}

TEST(Resupply, theInstantPriceCountsTheWaitAndAllInputs)
{
    SmallWorld world;
    FarmScript::run(world, "give currency coins 100\ngive storage wood 2");
    const Resupply resupply{.inputs = {cost("coins", 100), cost("wood", 2)}, .seconds = 600};
    EXPECT_EQ(resupply.instantPrice(), 4 + 1 + 4);
}
