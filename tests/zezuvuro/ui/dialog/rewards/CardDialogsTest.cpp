#include "tests/support/MapWorld.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/ui/dialog/cardCollection/CardInfoDialog.h"
#include "zezuvuro/ui/dialog/cardCollection/CardUpgradeDialog.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CardCollectionScreen.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CollectionGizmoCard.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(Cards, anUnlockThatIsNotSeenToItsEndGivesAndTakesNothing)
{
    ScreenWorld world("level 9\ngive card compost_o_matic 2");
    world.open<CardInfoDialog>(GizmoData::getGizmoById("compost_o_matic"));
    world.picture("card_info_unlock");
    world.tap("unlockButton");
    world.waitFor<CardUpgradeDialog>();
    world.pass(1);
    world.picture("card_unlock");
    world.restart();
    EXPECT_EQ(world.player()->gizmos()->length(), 0);
    EXPECT_EQ(world.player()->cardCollection()->getCardQuantityById("compost_o_matic"), 2);
}

TEST(Cards, anUpgradeBuysMissingCoinsAndIsTakenOnce)
{
    ScreenWorld world("level 9\ngizmo compost_o_matic 3\ngive card compost_o_matic 70\ngive currency zizazuvi 900");
    const Ref<PlayerInfo> player = world.player();
    world.open<CardInfoDialog>(GizmoData::getGizmoById("compost_o_matic"));
    world.picture("card_info_upgrade");
    world.tap("upgradeButton");
    world.tap("dynamicSpeedBuyDialog/btnYes");
    world.waitFor<CardUpgradeDialog>();
    EXPECT_EQ(player->coins(), 5000);

    world.pressBack();
    world.picture("card_upgrade");
    EXPECT_EQ(player->gizmos()->getItem(0)->gizmoLevel(), 3) << "The first press only hurries the show.";
    world.hand().doubleTap(Point{400, 640});
    world.pass(1);
    EXPECT_EQ(player->gizmos()->getItem(0)->gizmoLevel(), 4);
    EXPECT_EQ(player->coins(), 0);
    EXPECT_EQ(world.text("cardInfoDialog/cardProgressText"), "50/45");
}

TEST(Cards, aCardAboveThePlayersLevelTellsItAndTheLastLevelOffersNoUpgrade)
{
    ScreenWorld world("level 9\ngizmo brochizmo 5\ngive card idea_lamp 9");
    world.open<CardInfoDialog>(GizmoData::getGizmoById("idea_lamp"));
    world.tap("unlockButton");
    world.picture("card_info_locked");
    EXPECT_EQ(world.text("card/levelLockDisplay"), "Level 16");
    EXPECT_TRUE(world.showsText("Not Yet"));
    world.pressBack();

    world.open<CardInfoDialog>(GizmoData::getGizmoById("brochizmo"));
    world.picture("card_info_max");
    EXPECT_FALSE(world.isShown("upgradeButton") || world.isShown("upgradeBackground"));
}

TEST(CardCollection, turnsPagesAndComesBackAsItWasAfterACancelledPlacement)
{
    MapWorld world("level 16\ngizmo idea_lamp 2\ngive card idea_lamp 9");
    const Value record = GizmoData::getGizmoById("brochizmo")->data();
    for (char letter = 'a'; letter <= 'd'; ++letter)
        StaticDataManager::instance()->addParsedStaticData(
            make<GizmoData>(concat({"copy_", std::string(1, letter)}), record));
    const auto screen = world.open<CardCollectionScreen>();
    world.picture("card_collection");
    EXPECT_EQ(world.text("collectionProgressText"), "1 of 15 collected");
    EXPECT_EQ(world.allShown<CollectionGizmoCard>().front()->gizmo()->key(), "idea_lamp");
    EXPECT_FALSE(world.isShown("leftButton"));

    world.tap("raritySortButton");
    EXPECT_TRUE(world.isShown("rightButton/newMark") || world.isShown("rightButton/upgradeMark"));
    world.tap("rightButton");
    world.picture("card_collection_last");
    EXPECT_EQ(world.allShown<CollectionGizmoCard>().size(), 3U);
    world.tap("idea_lamp/infoButton");
    world.tap("placeButton");
    world.tap("moveHud/cancelButton");
    world.waitFor<CardInfoDialog>();
    world.pressBack();
    EXPECT_EQ(world.allShown<CollectionGizmoCard>().size(), 3U);

    EXPECT_FALSE(screen->focusOnGizmoCard("")) << "None can be unlocked.";
    EXPECT_EQ(screen->focusOnGizmoCard("brochizmo"), world.find("brochizmo"));
}
