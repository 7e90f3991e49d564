#include "corvex/ui/widget/ThreeSliceSprite.h"
#include "tests/zezuvuro/ui/widget/WidgetTable.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"
#include "zezuvuro/ui/widget/buttons/TooltipAnimatedButton.h"

using namespace zezuvuro;

TEST(GameButtons, answerInTheFrameOfTheTouchAndShrinkAboutTheirMiddle)
{
    WidgetTable table;
    const auto button = table.lay<ZeZuvuroButton>("kitButtonGreen", 100, 500, R"("locId": "YES")");
    const Rectangle atRest = button->bounds();
    int taps = 0;
    button->listen(ButtonBase::triggered, unowned([&] { ++taps; }));

    table.hand().press(atRest.center());
    EXPECT_TRUE(button->downSlice()->visible());
    table.pass(0.3);
    EXPECT_LT(button->width(), atRest.width);
    EXPECT_NEAR(button->bounds().center().distanceTo(atRest.center()), 0, 0.01);

    table.hand().release();
    EXPECT_EQ(taps, 1);
    table.pass(0.3);
    EXPECT_EQ(button->bounds(), atRest);

    table.hand().press(atRest.center());
    table.pass(0.3);
    button->setEnabled(false);
    table.pass(0.3);
    EXPECT_EQ(button->bounds(), atRest) << "Disabled under the finger, it must not stay small.";
}

TEST(GameButtons, stripsWithoutAWidthFitTheirLabels)
{
    WidgetTable table;
    const auto button =
        table.lay<ZeZuvuroButton>(R"("classType": "ZeZuvuroButton", "x": 400, "pivotXPercent": 0.5, "padding": 30,
        "items": [{"id": "upSlice", "layout": "kitButtonSlice",
                   "items": [{"id": "label", "layout": "labelText", "autoScale": false, "autoSize": "horizontal"}]}])");

    for (const char* text : {"A rather long label", "Short"}) {
        button->setTextId(text);
        const Rectangle label = button->getLayoutItem("upSlice.label")->getBounds(table.paper);
        EXPECT_NEAR(button->width(), label.width + 60, 1) << text;
        EXPECT_NEAR(label.center().x, 400, 1) << text;
        EXPECT_EQ(button->getText(), text);
    }
}

TEST(GameButtons, aPriceFollowsTheWords)
{
    WidgetTable table;
    const auto button =
        table.lay<PriceButton>("kitButtonPurple", 100, 500, R"("classType": "PriceButton", "locId": "YES")");

    for (const auto& [price, currency, shown] : {std::tuple{1250., "coins", "Yes 1,250"}, {3, "guano", "Yes 3"},
             {4.99, "USD", "Yes $4.99"}, {0, "zizazuvi", "Yes Free"}}) {
        button->setPrice(price, currency);
        EXPECT_EQ(table.text("widget2"), shown);
    }
}

TEST(GameButtons, onlyADisabledOneExplainsItself)
{
    WidgetTable table;
    const auto button =
        table.lay<TooltipAnimatedButton>("kitButtonTrash", 300, 500, R"("classType": "TooltipAnimatedButton",
        "items": [{"id": "tooltipOrigin", "layout": "tooltipOrigin", "titleLocId": "NO", "bodyLocId": "CANCEL"}])");
    const auto explains = [&](bool isEnabled) {
        button->setEnabled(isEnabled);
        table.tap(button);
        return table.isShown("tooltipBubble");
    };

    EXPECT_FALSE(explains(true));
    EXPECT_TRUE(explains(false));
    button->setShouldEnableTooltipCallback([] { return false; });
    EXPECT_FALSE(explains(false));
}
