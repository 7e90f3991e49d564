#include "zezuvuro/ui/widget/AwardDisplay.h"
#include "corvex/ui/widget/TextField.h"
#include "stage/Image.h"
#include "tests/zezuvuro/ui/widget/FigureSheet.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(AwardDisplay, showsAQuantityAboveOneInItsSquareAndExplainsItselfOnATap)
{
    const struct {
        const char *type, *item;
        int quantity;
        double size;
        const char* text;
    } cases[] = {
        {"slacker", "5", 1, 100, ""},
        {"gachaChest", "shoebox", 0, 100, ""},
        {"card", "idea_lamp", 4, 136, "*4"},
        {"currency", "coins", 1234, 100, "*1,234"},
        {"stash", "bread", 12, 88, "*12"},
    };
    FigureSheet sheet;
    Ref<AwardDisplay> display;
    double x = 40;
    for (const auto& each : cases) {
        display = sheet.build<AwardDisplay>("awardDisplay", std::exchange(x, x + 150), 400);
        display->setSize(each.size);
        display->setupWithItem(each.type, each.item, each.quantity);
        EXPECT_EQ(sheet.text("awardDisplay"), each.text);
        EXPECT_EQ(display->getBounds(display), (Rectangle{0, 0, each.size, each.size})) << each.item;
    }
    sheet.tap("awardDisplay");
    sheet.picture("award_displays");
    EXPECT_TRUE(sheet.showsText("Bread"));
}

TEST(AwardDisplay, buildsADeferredIconAsOftenAsItScrollsIntoViewAndKeepsItsCrate)
{
    FigureSheet sheet;
    const auto display = sheet.build<AwardDisplay>("awardDisplay");
    display->setupWithItem("mysteryBox", "raccoon_sack", 1, {.iconOverride = "noSuchImage", .deferIconLoading = true});
    EXPECT_FALSE(display->showingIcon());
    EXPECT_EQ(display->icon()->content(), nullptr);

    display->setupIcon();
    const Ref<SpriteBase> crate = display->icon()->content();
    display->clearIconImage();
    EXPECT_EQ(crate->parent(), nullptr);
    display->setupWithItem("mysteryBox", "letterReward");
    EXPECT_EQ(display->icon()->content(), crate);

    display->setupWithItem("mysteryBox", "letterReward", 1, {.iconOverride = "gift"});
    EXPECT_NE(display->icon()->content()->image(), nullptr);
    display->removeFromParent(Then::dispose);
    EXPECT_TRUE(crate->isDisposed());
}
