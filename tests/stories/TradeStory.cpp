#include "base/Json.h"
#include "tests/support/MapWorld.h"
#include "tests/support/OtherPlayer.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/social/Trade.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/social/DeruvaDazeInfo.h"
#include "zezuvuro/data/static/GameDefinitions.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeItem.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeScreen.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"

#include <gtest/gtest.h>

using namespace zezuvuro;
using Trouble = InProcessBackend::Trouble;

namespace {

struct TradeStory : testing::Test {
    int bread() const { return world.player()->getNumOfStashItem("bread"); }
    double coins() const { return world.player()->coins(); }
    double zizazuvi() const { return world.player()->zizazuvi(); }
    static double breadCost(int price) { return Trade::priceWithTax(*ItemData::getItemData("bread"), price); }

    /// Puts two loaves into the first slot by touches, and lets the game save. Returns the sale for a buyer.
    Value sellBread(bool isAdvertised = false)
    {
        world.tap("slot0");
        world.tap("bread/button");
        world.tap("amountSelector/plus");
        if (isAdvertised)
            world.tap("advertButton");
        world.picture("trade_createSale");
        world.tap("createButton");
        world.skip(6);
        Value sale = world.player()->dispensary()->slots().front()->batch();
        sale.set("type", "sale");
        sale.set("slot", 0);
        return sale;
    }
    void takeBack()
    {
        world.tap("slot0");
        world.tap("moveButton");
    }
    /// Our content asks nothing for a new list, nor for the next advert.
    static void makeSecondOnesCost()
    {
        GameDefinitions::addSettings(parseJson(R"({"staticData": {"tweakables": {
            "deruvaDazeRefreshCost": "0,50", "dispensaryAdCooldownInSeconds": 180}}})"));
    }
    /// Our content has none: what the seller takes back would be there twice.
    static void allowGuarantees()
    {
        GameDefinitions::addSettings(parseJson(R"({"staticData": {"tweakables": {"deruvaDazeGuaranteeLimit": 3}}})"));
    }
    /// Opens a fresh list and the newest advert of another player.
    void followAdvert()
    {
        world.open<DeruvaDazeScreen>();
        world.tap("refreshButton");
        world.picture("trade_list");
        world.tap(world.allShown<DeruvaDazeItem>().at(1));
        world.waitFor<DispensaryScreen>();
    }

    MapWorld world{"level 8\ngive currency coins 1000\nbuild dispensary\ngive stash bread 5\ngive stash flour 2\n"
                   "give stash giggle_mint 4\ngive storage plank 3\ngive storage nail 3"};
    OtherPlayer olga{world.backend, "olga", R"({"level": 8})"};
    const double startCoins = coins();
    const double startZizazuvi = zizazuvi();
};

TEST(CreateSaleDialog, beginsAtTheHighestPriceAndStaysThereForMorePieces)
{
    ScreenWorld world("level 15\nbuild dispensary\nbuild dispensary\nbuild dispensary\ngive stash bread 5");
    world.open<DispensaryScreen>();
    world.tap("slot0");
    const auto price = [&] { return toInt(Value(world.text("priceSelector/label"))); };
    const ItemData& bread = *ItemData::getItemData("bread");
    EXPECT_GT(price(), bread.coinSaleValue);
    EXPECT_EQ(price(), Trade::maxPrice(bread, 1));
    world.tap("amountSelector/maximum");
    EXPECT_EQ(price(), Trade::maxPrice(bread, 5));

    for (int taps = 0; taps < 3; ++taps)
        world.tap("priceSelector/minus");
    const int lower = price();
    world.tap("amountSelector/minus");
    EXPECT_EQ(price(), roundHalfUp(lower / 5.0 * 4));
}

TEST_F(TradeStory, aBuyerWhoHasDeletedTheirFarmSinceIsNotNameless)
{
    world.open<DispensaryScreen>();
    olga.buy(world.player()->internalId(), sellBread());
    olga.deleteFarm();
    takeBack();
    EXPECT_TRUE(world.showsText("Shy Farmer has just bought these goods."));
    world.tap("btnYes");
    EXPECT_EQ(world.text("slot0/buyerName"), "Shy Farmer");
}

TEST_F(TradeStory, anAdvertisedSaleIsBoughtAndPaidOnce)
{
    world.restart(); // A building takes no taps while its new level is being revealed.
    world.tapTile(world.tile("dispensary"));
    world.waitFor<DispensaryScreen>();
    const Value sale = sellBread(true);
    EXPECT_EQ(bread(), 3);
    const Value adverts = olga.ask("getDeruvaDaze")["list"];
    ASSERT_EQ(adverts.size(), 1U);
    EXPECT_EQ(toInt(adverts[0]["cost"]), 2 * ItemData::getItemData("bread")->coinSaleValue);

    olga.buy(world.player()->internalId(), sale);
    takeBack();
    EXPECT_TRUE(world.showsText("Olga has just bought these goods."));
    world.tap("btnYes");
    EXPECT_EQ(world.text("slot0/buyerName"), "Olga");
    world.player()->dispensary()->slots()[1]->addSaleItem("flour", 12, 12345, true);
    world.pass(0.1);
    world.picture("trade_own");
    world.tap("slot0");
    world.restart();
    EXPECT_EQ(coins(), startCoins + toInt(sale["price"]));
    EXPECT_EQ(zizazuvi(), startZizazuvi);
    EXPECT_EQ(bread(), 3);
}

TEST_F(TradeStory, goodsComeBackOnlyWhenTheBackendHasClosedTheSale)
{
    world.open<DispensaryScreen>();
    const Value sale = sellBread();
    world.backend->setTrouble("service/getPendingActions", Trouble::replyLost);
    takeBack();
    world.tap("btnYes");
    EXPECT_EQ(bread(), 3);

    world.backend->setTrouble("service/getPendingActions", Trouble::none);
    takeBack();
    EXPECT_TRUE(olga.buy(world.player()->internalId(), sale).has("notAvailable"));
    world.kill();
    EXPECT_EQ(bread(), 5);
    EXPECT_EQ(zizazuvi(), startZizazuvi - 1);
}

TEST_F(TradeStory, goodsThatWereWithdrawnStayOnSaleForTheirPrice)
{
    const Ref<DispensarySlotInfo> slot = world.player()->dispensary()->slots().front();
    slot->update(Value::record({{"itemId", "withdrawn"}, {"quantity", 2}, {"price", 30}}));
    world.open<DispensaryScreen>();
    world.tap("slot0");
    EXPECT_TRUE(world.showsText("Nobody makes this any more"));
    world.picture("trade_withdrawn");
    world.tap("btnYes");
    world.skip(86400);
    world.pass(1);
    world.tap("slot0");
    EXPECT_TRUE(slot->itemId().empty());
    EXPECT_EQ(coins(), startCoins + 30);
    EXPECT_EQ(zizazuvi(), startZizazuvi);
}

TEST_F(TradeStory, anAdvertWithoutAnAnswerIsAskedForAgainAtTheNextStart)
{
    world.open<DispensaryScreen>();
    world.backend->setTrouble("service/createAd", Trouble::silence);
    sellBread(true);
    EXPECT_EQ(olga.ask("getDeruvaDaze")["list"].size(), 0U);
    world.kill();
    world.backend->setTrouble("service/createAd", Trouble::none);
    world.pass(0.1);
    world.skip(6);
    world.pass(0.1);
    EXPECT_EQ(olga.ask("getDeruvaDaze")["list"].size(), 1U);
}

TEST_F(TradeStory, anOpenShopShowsWhatOthersBuyAndSell)
{
    world.open<DispensaryScreen>();
    const Value sale = sellBread();
    olga.buy(world.player()->internalId(), sale);
    world.pass(6);
    EXPECT_EQ(world.text("slot0/buyerName"), "Olga");
    world.pressBack();

    olga.sell("flour", 1, 5, true);
    followAdvert();
    EXPECT_EQ(world.text("slot0/amount"), "x1");
    world.backend->nowMillis += 1000;
    const Value later = olga.sell("bread", 3, 50);
    world.pass(6);
    EXPECT_EQ(world.text("slot0/amount"), "x3");
    OtherPlayer(world.backend, "rival").buy(olga.uid, later);
    world.pass(6);
    EXPECT_EQ(world.text("slot0/buyerName"), "Rival");
}

TEST_F(TradeStory, aFailedAdvertLeavesTheSaleAndSlotsAndAdvertsCanBeBought)
{
    world.open<DispensaryScreen>();
    world.backend->setTrouble("service/createAd", Trouble::noConnection);
    sellBread(true);
    EXPECT_TRUE(world.showsText("did not reach Zodav"));
    world.tap("btnYes");
    EXPECT_FALSE(world.isShown("slot0/advertisedIcon"));

    const double shelfY = world.pointOf("slot0").y;
    world.tap("slot2");
    world.tap("btnYes");
    EXPECT_EQ(world.pointOf("slot0").y, shelfY);
    EXPECT_EQ(zizazuvi(), startZizazuvi - 5);
    EXPECT_EQ(world.text("slot3/lockPrice"), "10");

    makeSecondOnesCost();
    world.player()->dispensary()->resetAdCooldown();
    world.tap("slot2");
    world.tap("advertButton");
    world.tap("btnYes");
    EXPECT_TRUE(world.isShown("advertButton/tick"));
    EXPECT_EQ(zizazuvi(), startZizazuvi - 6);
}

TEST_F(TradeStory, aSlotThatChangesUnderTheFingerIsNotBought)
{
    olga.sell("bread", 2, 10, true);
    followAdvert();
    world.hand().press(world.pointOf("slot0"));
    world.backend->nowMillis += 1000;
    olga.sell("bread", 3, 500);
    world.pass(6);
    ASSERT_EQ(world.text("slot0/amount"), "x3");
    world.hand().release();
    world.pass(1);
    EXPECT_EQ(coins(), startCoins);
    world.tap("slot0");
    EXPECT_LT(coins(), startCoins) << "This tap means the new goods.";
}

TEST_F(TradeStory, aLateRefusalTakesTheNoticeAboutTheMissingAnswerAlong)
{
    const Value sale = olga.sell("bread", 2, 100, true);
    followAdvert();
    OtherPlayer(world.backend, "rival").buy(olga.uid, sale);
    world.backend->setTrouble("service/setPendingAction", Trouble::silence);
    world.tap("slot0");
    world.pass(16);
    EXPECT_TRUE(world.showsText("No Answer"));
    world.backend->setTrouble("service/setPendingAction", Trouble::none);
    world.pass(1);
    EXPECT_TRUE(world.showsText("Too Late"));
    world.tap("btnYes");
    EXPECT_FALSE(world.showsText("No Answer"));
}

TEST_F(TradeStory, aLateAnswerAndASecondTapPayAndDeliverOnce)
{
    olga.sell("bread", 2, 100, true);
    followAdvert();
    world.picture("trade_visiting");
    world.backend->setTrouble("service/setPendingAction", Trouble::silence);
    world.tap("slot0");
    world.tap("slot0");
    EXPECT_EQ(world.backend->requests("service/setPendingAction").size(), 1U);
    world.pass(16);
    EXPECT_TRUE(world.showsText("is taking its time"));
    world.tap("btnYes");
    world.tap("slot0");
    ASSERT_EQ(world.backend->requests("service/setPendingAction").size(), 2U);
    world.tap("closeButton");
    world.pass(2);
    EXPECT_FALSE(CoreEngine::isVisiting());

    world.backend->setTrouble("service/setPendingAction", Trouble::none);
    world.pass(0.2);
    world.kill();
    EXPECT_EQ(bread(), 7);
    EXPECT_EQ(coins(), startCoins - breadCost(100));
    EXPECT_EQ(olga.save()["pendingActions"].size(), 1U);
}

TEST_F(TradeStory, theShopKeepsGoodsWhoseCoinsWereSpentBeforeTheAnswerCame)
{
    olga.sell("bread", 2, 100, true);
    followAdvert();
    world.backend->setTrouble("service/setPendingAction", Trouble::silence);
    world.tap("slot0");
    world.player()->removeCurrency(PlayerInfo::CURRENCY_COINS, coins() - 7, {.source = "test"});
    world.backend->setTrouble("service/setPendingAction", Trouble::none);
    world.pass(1);
    EXPECT_TRUE(world.showsText("until you have"));
    world.picture("trade_payLater");
    world.tap("btnYes");
    world.restart();
    EXPECT_EQ(coins(), 7);
    EXPECT_EQ(bread(), 5);

    world.player()->addCurrency(PlayerInfo::CURRENCY_COINS, 1000, {.source = "test"});
    world.restart();
    EXPECT_EQ(coins(), 1007 - breadCost(100));
    EXPECT_EQ(bread(), 7);
    world.restart();
    EXPECT_EQ(bread(), 7);
}

TEST_F(TradeStory, theSlowerBuyerPaysNothing)
{
    const Value sale = olga.sell("bread", 2, 100, true);
    followAdvert();
    OtherPlayer(world.backend, "a name of 20 letters").buy(olga.uid, sale);
    world.tap("slot0");
    world.tap("btnYes");
    EXPECT_EQ(world.text("slot0/buyerName"), "A Name Of 20 Letters");
    EXPECT_EQ(coins(), startCoins);

    world.tap("deruvaDazeButton");
    world.waitFor<DeruvaDazeScreen>();
    world.tap("closeButton");
    EXPECT_EQ(world.text("title"), "Olga's Shop") << "There is no map of her farm to go back to.";
}

TEST(TradeTax, theShelfUnderTheNoteIsFilledOnceTheNoteHasGone)
{
    ScreenWorld world({.farm = "level 8\ngive currency coins 1000", .height = 1360});
    OtherPlayer olga(world.backend, "olga", R"({"level": 8})");
    const auto filledRows = [&] {
        int count = 0;
        for (int row = 0; world.isShown(concat({"row", row})); ++row)
            count += world.isShown(concat({"row", row, "/props", row % 4}));
        return count;
    };
    olga.sell("plank", 1, 20, true);
    world.open<DeruvaDazeScreen>();
    world.tap("refreshButton");
    world.tap(world.allShown<DeruvaDazeItem>().at(1));
    world.waitFor<DispensaryScreen>();
    EXPECT_TRUE(world.isShown("taxNote"));
    const int before = filledRows();
    world.picture("trade_taxed");
    world.tap("slot0");
    EXPECT_FALSE(world.isShown("taxNote"));
    EXPECT_GT(filledRows(), before);
    world.picture("trade_untaxed");
}

TEST_F(TradeStory, aDoubleTapAsksForOneFreeListAndPaysForNoSecondOne)
{
    makeSecondOnesCost();
    world.open<DeruvaDazeScreen>();
    world.hand().doubleTap(world.pointOf("refreshButton"));
    world.pass(ScreenWorld::settleSeconds);
    EXPECT_EQ(coins(), startCoins);
    world.tap("refreshButton");
    EXPECT_LT(coins(), startCoins);
}

TEST_F(TradeStory, anAdvertWhoseGoodsWereTakenBackSaysSo)
{
    for (int adId = 1; adId <= 3; ++adId) // If there were guarantees, the third would have one.
        olga.sell("bread", 2, 100, true);
    world.open<DeruvaDazeScreen>();
    world.tap("refreshButton");
    olga.save(R"({"dispensary": {"upgradeLevel": 1, "slots": [{}, {}]}})");
    world.tap(world.allShown<DeruvaDazeItem>().at(1));
    world.waitFor<DispensaryScreen>();
    EXPECT_TRUE(world.showsText("not on the shelf any more"));
}

TEST_F(TradeStory, aGuaranteeHoldsWhenSomebodyWasFasterButNotForWhatComesNext)
{
    allowGuarantees();
    for (int adId = 1; adId < 3; ++adId)
        olga.sell("flour", 1, 5, true);
    const Value sale = olga.sell("bread", 2, 100, true); // The third advert has one of the guarantees.
    world.open<DeruvaDazeScreen>();
    world.tap("refreshButton");
    const OtherPlayer rival(world.backend, "rival");
    rival.buy(olga.uid, sale);

    world.tap(world.allShown<DeruvaDazeItem>().at(1));
    world.waitFor<DispensaryScreen>();
    world.tap("slot0");
    EXPECT_EQ(bread(), 7);
    EXPECT_EQ(coins(), startCoins - breadCost(100));
    EXPECT_EQ(world.player()->deruvaDazeInfo()->usedGuarantees(), std::vector{3});

    world.backend->nowMillis += 1000;
    const Value nextSale = olga.sell("flour", 3, 1);
    world.pass(6);
    ASSERT_EQ(world.text("slot0/amount"), "x3");
    world.tap("slot0");
    EXPECT_EQ(world.player()->getNumOfStashItem("flour"), 5);
    EXPECT_TRUE(rival.buy(olga.uid, nextSale)["pendingAction"]["actionId"].isNothing()) << "It was sold twice.";
}

TEST_F(TradeStory, aGuaranteeHoldsOnlyAtItsSellerAndOnlyOnce)
{
    olga.sell("flour", 1, 5, true);
    Value advert = parseJson(R"({"deruvaDazeAdId": 77, "item": "bread", "quantity": 2, "cost": 44, "slotId": 1})");
    followAdvert();
    const auto offersBread = [&](const Value& sellerId) {
        advert.set("platformId", toText(sellerId));
        world.player()->guaranteedItem = advert;
        Trade::keepGuarantee(*CoreEngine::visitingFriendInfo());
        return world.isShown("slot1/priceTag");
    };
    EXPECT_FALSE(offersBread("somebody else"));
    ASSERT_TRUE(offersBread(olga.uid));
    world.tap("slot1");
    EXPECT_EQ(bread(), 7);
    EXPECT_FALSE(offersBread(olga.uid));
}

TEST_F(TradeStory, aGuaranteeCopiesNeitherCheapNorManyGoods)
{
    allowGuarantees();
    world.backend->amend("service/getDeruvaDaze", [](Value& reply) {
        for (Value advert : reply["list"].items())
            advert.set("guaranteed", true);
    });
    const int value = ItemData::getItemData("flour")->coinSaleValue;
    const struct {
        int pieces, price;
        bool isHeld;
    } cases[] = {{10, 10 * value, true}, {10, 10 * value - 1, false}, {11, 11 * value, false}};
    for (const auto& each : cases) {
        olga.sell("flour", each.pieces, each.price, true);
        world.open<DeruvaDazeScreen>();
        world.tap("refreshButton");
        olga.save(R"({"dispensary": {"upgradeLevel": 1, "slots": [{}, {}]}})");
        world.tap(world.allShown<DeruvaDazeItem>().at(1));
        world.waitFor<DispensaryScreen>();
        EXPECT_EQ(world.isShown("slot0/priceTag"), each.isHeld) << each.pieces << " for " << each.price;
        for (int presses = 0; CoreEngine::isVisiting() && presses < 5; ++presses) {
            world.pressBack();
            world.pass(2);
        }
    }
}

TEST_F(TradeStory, aloneTheListLeadsToZodavAndIgnoresNonsense)
{
    world.backend->amend("service/getDeruvaDaze", [](Value& reply) {
        reply.set("list", parseJson(R"([7, {"item": "unicorn", "quantity": 1, "cost": 1},
            {"item": "bread", "quantity": 0, "cost": 1}, {"item": "bread", "quantity": 1, "cost": -9}])"));
    });
    world.open<DeruvaDazeScreen>();
    world.backend->setTrouble("service/getDeruvaDaze", Trouble::noConnection);
    world.tap("refreshButton");
    EXPECT_FALSE(world.find<ButtonBase>("refreshButton")->enabled());
    world.backend->setTrouble("service/getDeruvaDaze", Trouble::none);
    world.skip(4);
    EXPECT_TRUE(world.find<ButtonBase>("refreshButton")->enabled());
    ASSERT_EQ(world.allShown<DeruvaDazeItem>().size(), 1U);

    world.tap("deruvaDazeItem");
    world.waitFor<DispensaryScreen>();
    world.tap("slot0");
    EXPECT_EQ(world.text("slot0/buyerName"), "You");
    world.pass(1);
    world.picture("trade_zodav");
    world.tap("deruvaDazeButton");
    world.waitFor<DeruvaDazeScreen>();
    EXPECT_TRUE(world.isShown("hint"));
    world.picture("trade_listEmpty");
    world.kill();
    EXPECT_TRUE(PlayerInfo::zeziriDispensary()->slots().front()->sold());
}

TEST_F(TradeStory, aPaidRefreshOfTheListOutlivesTheGame)
{
    makeSecondOnesCost();
    olga.sell("flour", 1, 5, true);
    world.open<DeruvaDazeScreen>();
    world.tap("refreshButton");
    OtherPlayer(world.backend, "piet", R"({"level": 8})").sell("bread", 1, 5, true);
    world.backend->setTrouble("service/getDeruvaDaze", Trouble::noConnection);
    world.tap("refreshButton");
    SaveManager::instance()->save(true);
    world.pass(0.1);
    ASSERT_EQ(world.player()->deruvaDazeInfo()->list().size(), 1U);

    world.backend->setTrouble("service/getDeruvaDaze", Trouble::none);
    world.kill();
    EXPECT_LT(coins(), startCoins);
    EXPECT_EQ(world.player()->deruvaDazeInfo()->list().size(), 2U);
}

TEST(TradeAlone, withoutGoodsNothingCanBePutOnSale)
{
    ScreenWorld world("level 8\nbuild dispensary");
    world.open<DispensaryScreen>();
    world.tap("slot0");
    EXPECT_TRUE(world.isShown("hint"));
    EXPECT_FALSE(world.find<ButtonBase>("createButton")->enabled());
    world.picture("trade_nothingToSell");
}

} // namespace
