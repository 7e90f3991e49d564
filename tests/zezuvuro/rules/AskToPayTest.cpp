#include "zezuvuro/rules/askToPay.h"
#include "tests/support/ScreenWorld.h"
#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct AskToPay : testing::Test {
    void ask(int shownPrice)
    {
        price = shownPrice;
        askToPay(deal, {.message = "STORE_SALE_REFRESH"});
    }
    const RecordedDialogs::Dialog& dialog() const { return world.dialogs->dialogs.back(); }

    SmallWorld world;
    bool isOpen = true;
    int price = 0;
    std::vector<int> sales; // Their prices.
    const Deal deal{.isOpen = [this] { return isOpen; },
        .price = [this] { return Price::zizazuvi(price); },
        .close = unowned([this] { sales.push_back(price); })};
};

} // namespace

TEST_F(AskToPay, costsWhatItCostsAtTheYesButNeverMoreThanWasShown)
{
    for (const int later : {5, 3, 0}) {
        ask(5);
        price = later;
        dialog().onDone();
    }
    EXPECT_EQ(sales, (std::vector{5, 3, 0}));

    ask(5);
    price = 8;
    dialog().onDone();
    EXPECT_EQ(sales.size(), 3U);
    EXPECT_EQ(toInt(dialog().inserts["amount"]), 8);
    dialog().onDone();
    EXPECT_EQ(sales.back(), 8);
}

TEST_F(AskToPay, saysWhenItIsOver)
{
    ask(5);
    isOpen = false;
    dialog().onDone();
    EXPECT_EQ(dialog().text, "DEAL_OVER");
    EXPECT_TRUE(sales.empty());
}

TEST_F(AskToPay, asksNobodyAboutWhatIsFree)
{
    ask(0);
    EXPECT_TRUE(world.dialogs->dialogs.empty());
    EXPECT_EQ(sales, std::vector{0});
}

TEST(AskingToPay, takesNoRowOfQuickTapsForAYes)
{
    ScreenWorld world;
    for (const char* currency : {"coins", "zizazuvi"}) {
        SCOPED_TRACE(currency);
        int sales = 0;
        const Deal deal{.isOpen = [] { return true; },
            .price = [=] { return Price{currency, 5}; },
            .close = unowned([&] { ++sales; })};
        const auto ask = [&] {
            askToPay(deal, {.message = "STORE_SALE_REFRESH"});
            world.waitUntil([&] { return world.isShown("btnYes"); });
        };
        ask();
        world.pass(ScreenWorld::settleSeconds);
        const Point button = world.pointOf("btnYes");
        world.pressBack();
        world.pass(ScreenWorld::settleSeconds);
        world.hand().tap(button);
        ask();
        for (int tap = 0; tap < 8; ++tap) {
            world.pass(0.2);
            world.hand().tap(button);
        }
        EXPECT_EQ(sales, 0);
        world.pass(0.6);
        world.hand().tap(button);
        EXPECT_EQ(sales, 1);
    }
}
