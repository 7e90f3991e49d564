#include "zezuvuro/ui/widget/cards/GizmoCard.h"
#include "corvex/ui/widget/TextField.h"
#include "tests/zezuvuro/ui/widget/FigureSheet.h"
#include "zezuvuro/ui/widget/cards/GizmoCardLevelDisplay.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

/// To look at them: PICTURES=folder ./test GizmoCard
TEST(GizmoCard, showsEachStateOfProgress)
{
    const struct {
        const char* gizmo;
        CardProgress progress;
        const char* texts;
        bool showsArrow;
    } cases[] = {
        {"brochizmo", {0, 5, 0, 1}, "Common 0/1", false},
        {"compost_o_matic", {2, 5, 7, 10}, "Uncommon 7/10 2", false},
        {"nail_printer", {1, 5, 12, 10}, "Rare 12/10 1", true},
        {"idea_lamp", {4, 4, 14, 0}, "Epic MAX +14 4", false},
        {"unicorn_mower", {3, 3, 1500, 0}, "Legendary MAX +1K 3", false},
    };
    FigureSheet sheet;
    int place = 0;
    const auto build = [&](const char* layout, const char* gizmo) {
        const auto card = sheet.build<GizmoCard>(layout, 16 + place % 4 * 196, 16 + place / 4 * 256);
        card->setupWithId(gizmo);
        ++place;
        return card;
    };
    for (const auto& each : cases) {
        const Ref<GizmoCard> card = build("gizmoCard", each.gizmo);
        card->levelDisplay()->setup(each.progress);
        EXPECT_EQ(sheet.text("gizmoCard"), each.texts);
        EXPECT_EQ(card->levelDisplay()->getLayoutItem("upgradeArrow")->alpha() > 0, each.showsArrow) << each.gizmo;
        EXPECT_NEAR(card->levelDisplay()->scaleY(), 1, 0.02) << "Its numbers are squashed.";
    }
    build("gizmoCard", "brochizmo")->setLockedState(true, 1);
    EXPECT_EQ(sheet.text("gizmoCard"), "Common 0/1");
    build("gizmoCard", "idea_lamp")->setLockedState(true, 16);
    EXPECT_EQ(sheet.text("gizmoCard"), "Epic Level 16");
    build("gizmoCard", "idea_lamp")->setRevealed(false);
    EXPECT_EQ(sheet.text("gizmoCard"), "");
    EXPECT_FALSE(build("gizmoCard", "removed")->gizmoIcon()->visible());
    build("gizmoCardSimple", "nail_printer");
    build("gizmoCardIcon", "unicorn_mower");

    const auto large = sheet.build<GizmoCard>("gizmoCard", 224, 790);
    large->setupWithId("unicorn_mower");
    large->setWidth(400);
    large->setHeight(480);
    EXPECT_EQ(large->getLayoutItem("container.background")->getBounds(large), (Rectangle{24, 0, 352, 480}));
    sheet.pass(0.2);
    sheet.picture("gizmo_cards");
}

TEST(GizmoCard, endsFaceUpAtItsFullWidthHoweverAFlipIsInterrupted)
{
    FigureSheet sheet;
    const auto card = sheet.build<GizmoCard>("gizmoCard");
    const Ref<DisplayObject> container = card->getLayoutItem("container");
    card->setupWithId("brochizmo");
    const std::function<void()> interruptions[] = {[] {}, [&] { card->revealCard(); },
        [&] { card->skipRevealAnimation(); }, [&] { card->setupWithId("idea_lamp"); }};
    for (const std::function<void()>& interrupt : interruptions) {
        card->setRevealed(false);
        card->revealCard();
        sheet.pass(0.4);
        EXPECT_LT(container->scaleX(), 0.8);
        EXPECT_FALSE(card->gizmoIcon()->visible());
        interrupt();
        sheet.pass(0.8);
        EXPECT_EQ(container->scaleX(), 1);
        EXPECT_TRUE(card->gizmoIcon()->visible());
    }
}

TEST(GizmoCard, countsUpToNewCardsUnlessTheCountIsSkipped)
{
    FigureSheet sheet;
    const auto display = sheet.build<GizmoCardLevelDisplay>("gizmoCardLevelDisplay");
    display->setup({.level = 1, .maxLevel = 5, .cards = 3, .requiredCards = 10});
    display->setCurrentCards(7);
    EXPECT_EQ(sheet.text("cardProgressText"), "3/10");
    sheet.pass(0.6);
    EXPECT_EQ(sheet.text("cardProgressText"), "7/10");

    display->setCurrentCards(9);
    sheet.pass(0.1);
    display->setCurrentCardsImmediate(12);
    sheet.pass(0.6);
    EXPECT_EQ(sheet.text("cardProgressText"), "12/10");
    EXPECT_EQ(display->state(), GizmoCardLevelDisplay::STATE_UPGRADE);
}
