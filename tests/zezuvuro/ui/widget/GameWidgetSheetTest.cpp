#include "tests/zezuvuro/ui/widget/WidgetTable.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"
#include "zezuvuro/ui/widget/costs/InputResourceDisplay.h"
#include "zezuvuro/ui/widget/costs/PriceDisplayField.h"
#include "zezuvuro/ui/widget/costs/RequirementItem.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"
#include "zezuvuro/ui/widget/timers/PieTimer.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"
#include "zezuvuro/ui/widget/timers/WaitingOverlay.h"
#include "zezuvuro/ui/widget/ValueSelector.h"

using namespace zezuvuro;

namespace {

void layButtons(WidgetTable& table)
{
    const auto priced = [&](const char* layout, double x, double y, double price, const char* currency,
                            const char* words = "") {
        const auto button = table.lay<PriceButton>(layout, x, y, R"("classType": "PriceButton")");
        button->setWidth(248);
        button->setTextId(words);
        button->setPrice(price, currency);
        return button;
    };
    table.lay<ZeZuvuroButton>("kitButtonGreen", 16, 12, R"("width": 248, "locId": "YES")");
    table.lay<ZeZuvuroButton>("kitButtonBlue", 276, 12, R"("width": 248, "locId": "Pressed")");
    table.lay<ZeZuvuroButton>("kitButtonOrange", 536, 12, R"("width": 248, "locId": "-5m", "mark": "mark_video")");
    priced("kitButtonGreen", 16, 108, 999999, "coins");
    priced("kitButtonPurple", 276, 108, 3, "zizazuvi", "Now");
    priced("kitButtonGreen", 536, 108, 250, "coins")->setEnabled(false);

    table.lay<ZeZuvuroButton>("kitTab", 44, 204, R"("locId": "Materials", "mark": "mark_plank")")->setSelected(true);
    table.lay<ZeZuvuroButton>("kitTab", 283, 204, R"("locId": "Workers", "mark": "mark_friends")");
    table.lay<ZeZuvuroButton>("kitTab", 522, 204, R"("locId": "Locked", "mark": "mark_lock")")->setEnabled(false);

    const auto selector = table.lay<ValueSelector>("valueSelector", 100, 316);
    selector->setMinValue(999999);
}

void layTimers(WidgetTable& table)
{
    table.lay<ProgressTimer>("progressTimer", 16, 420)->setSecondsRemaining(252, 600);
    table.lay<ProgressTimer>("progressTimer", 276, 420)->complete();
    table.lay<CountdownTimer>("countdownTimer", 560, 420)->setSecondsRemaining(190000);
    table.lay<ProgressTimer>("progressTimer", 16, 492, R"("width": 380)")->setSecondsRemaining(86000, 99000);
    table.lay<NineSliceProgressTimer>("nineSliceProgressTimer", 424, 494)->setSecondsRemaining(3909, 9000);
    for (int i = 0; i < 4; ++i)
        table.lay<PieTimer>("pieTimer", 64 + 104 * i, 616)->setProgress(i * i / 9.);
    table.lay<MarkedText>(
        "bodyText", 440, 592, R"("classType": "MarkedText", "width": 340, "mark": "mark_time", "locId": "1h 30m")");
}

void layCosts(WidgetTable& table)
{
    table.lay<InputResourceDisplay>("inputResourceCell", 16, 690)->setupWithItem("stash", "giggle_mint", 2);
    table.lay<InputResourceDisplay>("inputResourceCell", 172, 690)->setupWithItem("storage", "nail", 120);
    table.lay<RequirementItem>("requirementItem", 328, 690)->setup(make<ItemObject>("giggle_mint", 1));
    table.lay<RequirementItem>("requirementItem", 484, 690)->setup(make<ItemObject>("cheese", 10));
    table.lay<RequirementItem>("requirementItem", 640, 690)->setupCurrencyRequirement("zizazuvi", 250);
    table.lay<InputResourceDisplay>("inputResourceAmount", 16, 850)->setupWithItem("currency", "coins", 5);
    table.lay<InputResourceDisplay>("inputResourceAmount", 180, 850)->setupWithItem("currency", "coins", 999999);
    table.lay<PriceDisplayField>("priceDisplay", 440, 866)->setPrice(3, "guano");
    table.lay<PriceDisplayField>("priceDisplay", 560, 866, R"("isDynamicColor": true)")->setPrice(12000, "zizazuvi");
    table.lay<PriceDisplayField>("priceDisplay", 16, 940)->setPrice(4.99, "USD");
    table.lay<PriceDisplayField>("priceDisplay", 240, 940)->setPrice(0, "coins");
}

void layBubbles(WidgetTable& table)
{
    const auto saying = [](double x, double y) {
        return Value::record({{"x", x}, {"y", y}, {"locId", "Come back when you have reached level 12!"}});
    };
    table.lay<SpeechBubble>("speechBubbleTile", 0, 0)->show({}, saying(110, 1180));
    table.lay<SpeechBubble>("speechBubbleTileUpsideDown", 0, 0)->show({}, saying(690, 1000));
}

} // namespace

/// ScreenWorld checks texts and touch areas meanwhile. To look at it: PICTURES=folder ./test GameWidgetSheet
TEST(GameWidgetSheet, showsEveryWidgetInEveryStateOnEveryStage)
{
    for (const auto& [name, width, height] :
        {std::tuple{"usual", 800, 1280}, {"tallest", 800, 1800}, {"widest", 854, 1280}}) {
        WidgetTable table({.farm = "give stash giggle_mint 3", .width = width, .height = height});
        layButtons(table);
        layTimers(table);
        layCosts(table);
        layBubbles(table);
        table.hand().press({400, 50});
        table.pass(0.5);
        table.checkScreen(table.paper);
        table.picture(concat({"widgets_", name}));

        table.hand().release();
        table.tap({240, 750});
        table.lay<WaitingOverlay>(R"("layout": "waitingOverlay")")->show();
        table.picture(concat({"widgets_", name, "_waiting"}));
        EXPECT_TRUE(table.isShown("tooltipBubble"));
    }
}
