#include "corvex/ui/widget/TextField.h"
#include "tests/zezuvuro/ui/widget/WidgetTable.h"
#include "zezuvuro/ui/widget/costs/InputResourceDisplay.h"
#include "zezuvuro/ui/widget/costs/PriceDisplayField.h"
#include "zezuvuro/ui/widget/costs/RequirementItem.h"
#include "zezuvuro/ui/widget/costs/RequirementLayoutSprite.h"

using namespace zezuvuro;

TEST(CostDisplays, compareWhatIsNeededWithWhatThePlayerHas)
{
    WidgetTable table("give stash giggle_mint 3");
    const int owned = table.player()->getNumOfStashItem("giggle_mint");
    const auto cell =
        table.lay<InputResourceDisplay>("inputResourceCell", 100, 500, R"("numberFormat": "{capped} {missing}")");
    const auto requirement = table.lay<RequirementItem>("requirementItem", 300, 500);

    for (const int missing : {-2, 0, 2}) {
        cell->setupWithItem("stash", "giggle_mint", owned + missing);
        requirement->setup(make<ItemObject>("giggle_mint", owned + missing));
        EXPECT_EQ(table.text("quantity"), concat({owned + std::min(missing, 0), " ", missing}));
        EXPECT_EQ(table.text("amountText"), concat({owned, "/", owned + missing}));
        EXPECT_EQ(table.isShown("whenMissing"), missing > 0);
        for (const Ref<SpriteBase>& display : {Ref<SpriteBase>(cell), Ref<SpriteBase>(requirement)})
            EXPECT_EQ(display->getLayoutItem("checkmark")->visible(), missing <= 0);
    }
    table.tap(cell);
    EXPECT_TRUE(table.showsText("Grow it in your greenhouse."));

    cell->setupWithItem("stash", "removed", 1, "noSuchPicture");
    requirement->setup(make<ItemObject>("removed", 1));
    EXPECT_FALSE(cell->requireLayoutItem<SpriteBase>("icon")->image());
    EXPECT_EQ(table.text("amountText"), "0/1");
}

TEST(CostDisplays, aPriceTurnsRedWhileThePlayerCannotAffordIt)
{
    WidgetTable table;
    const auto price = table.lay<PriceDisplayField>("priceDisplay", 100, 500, R"("isDynamicColor": true)");
    const auto text = price->requireLayoutItem<TextField>("priceText");

    price->setPrice(table.player()->coins() + 1, "coins");
    EXPECT_NE(text->color(), white);
    table.player()->addCurrency("coins", 1, {.source = "test"});
    price->updatePriceColor();
    EXPECT_EQ(text->color(), white);

    price->setPrice(4.99, "USD");
    EXPECT_EQ(table.text("widget2"), "$4.99 USD");
    price->setPrice(0, "zizazuvi");
    EXPECT_EQ(table.text("widget2"), "Free");
    EXPECT_FALSE(table.isShown("widget2/currencyIcon"));
}

TEST(CostDisplays, onlyAnIncompleteLastRowOfSeveralIsCentred)
{
    for (const auto& [rows, children, lastX] :
        {std::tuple{1, 10, 900}, {2, 6, 200}, {2, 3, 200}, {2, 8, 300}, {2, 9, 300}}) {
        TestUi ui;
        const auto grid = make<RequirementLayoutSprite>();
        grid->setRows(rows);
        grid->setMaxItemsPerRow(4);
        for (int i = 0; i < children; ++i)
            grid->addChild(make<SpriteBase>());
        grid->invalidate();
        EXPECT_EQ(grid->getChildAt(children - 1)->x(), lastX) << children << " in " << rows;
    }
}
