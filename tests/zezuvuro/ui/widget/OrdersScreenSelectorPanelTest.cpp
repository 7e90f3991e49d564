#include "zezuvuro/ui/widget/OrdersScreenSelectorPanel.h"

#include "tests/zezuvuro/ui/widget/WidgetTable.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"

using namespace zezuvuro;

TEST(OrdersTabs, aLockedTabNamesItsLevelUntilTheNextTouch)
{
    WidgetTable table("level 4");
    const auto tabs = table.lay<OrdersScreenSelectorPanel>(R"("layout": "screenSelectorBar")");
    const auto bubble = table.lay<SpeechBubble>(R"("layout": "speechBubbleTileUpsideDown", "visible": false)");
    table.tap("bonusesButton");
    EXPECT_FALSE(table.showsText("level 5")) << "No bubble was lent.";

    tabs->setBonusesSpeechBubbleRef(bubble);
    table.tap("bonusesButton");
    EXPECT_TRUE(table.showsText("level 5"));
    table.picture("orders_tabs_locked");
    table.tap("bonusesButton");
    EXPECT_FALSE(bubble->isShowing());
    EXPECT_FALSE(table.find("jobBoardButton")->touchable());
}

TEST(OrdersTabs, aTapOnAnotherLockedTabClosesTheHintAndNamesItsOwnLevel)
{
    WidgetTable table("level 4");
    const auto tabs = table.lay<OrdersScreenSelectorPanel>(R"("layout": "screenSelectorBar")");
    const auto bubble = table.lay<SpeechBubble>(R"("layout": "speechBubbleTileUpsideDown", "visible": false)");
    tabs->setDispensarySpeechBubbleRef(bubble);
    tabs->setBonusesSpeechBubbleRef(bubble);
    for (const auto& [tab, level] : {std::pair{"dispensaryButton", "level 6"}, {"bonusesButton", "level 5"}}) {
        table.tap(tab);
        EXPECT_TRUE(table.showsText(level)) << tab;
    }
    table.tap("bonusesButton");
    EXPECT_FALSE(bubble->isShowing());
}

TEST(OrdersTabs, openAsSoonAsTheFarmHasWhatTheyNeed)
{
    WidgetTable table("level 7");
    table.lay<OrdersScreenSelectorPanel>(R"("layout": "screenSelectorBar")");
    const auto dispensary = table.find<ButtonBase>("dispensaryButton");
    EXPECT_FALSE(dispensary->enabled());
    table.player()->upgradeInfo()->instantUpgrade(make<UpgradeBuildingIdentifier>("dispensary"));
    EXPECT_TRUE(dispensary->enabled());
}

TEST(OrdersTabs, theNewScreenTakesThePlaceOfTheOld)
{
    WidgetTable table("level 5");
    table.lay<OrdersScreenSelectorPanel>(R"("layout": "screenSelectorBar")");

    table.tap("bonusesButton");
    table.pass(0.5);
    EXPECT_TRUE(table.paper->isDisposed());
    EXPECT_TRUE(table.isShown("vehicleRentalScreen"));
}
