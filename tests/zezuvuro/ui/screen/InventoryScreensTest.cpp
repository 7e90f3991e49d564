#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "tests/support/ScreenWorld.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/ui/dialog/speedBuy/VodiSpeedUpDialog.h"
#include "zezuvuro/ui/dialog/supplyDialogs/SupplyDialogs.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/stashScreen/StashScreen.h"
#include "zezuvuro/ui/screen/stashScreen/StorageListItem.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"
#include "zezuvuro/ui/screen/workshopScreen/WorkshopScreen.h"
#include "zezuvuro/ui/screen/workshopScreen/WorkshopUpgradeListItem.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

Ref<WorkerInfo> storeWorker(PlayerInfo& player, const char* key)
{
    const Ref<WorkerInfo> worker = player.addWorkerInfoByKey(key);
    worker->putInStorage();
    player.addWorkerToStorage(numberToText(worker->id()), 1, "test");
    return worker;
}

void startUpgrade(PlayerInfo& player, const char* building)
{
    const auto identifier = make<UpgradeBuildingIdentifier>(building);
    player.upgradeInfo()->upgrade(*identifier->nextLevelData(), identifier);
}

} // namespace

TEST(StashScreen, leavesOutWhatIsNotDefined)
{
    ScreenWorld world;
    world.open<StashScreen>();
    EXPECT_EQ(world.text("progressContainer/amount"), "0/50");
    const std::string howToFillIt = world.text("hint");
    world.picture("stash_empty");

    world.player()->addBudToStash("bread", 2);
    world.player()->addBudToStash("withdrawn", 3);
    world.player()->addBudToStash("plank", 4);
    world.pass(0.1);
    EXPECT_EQ(world.text("progressContainer/amount"), "2/50");
    EXPECT_EQ(world.text("scroller"), "Bread *2");
    EXPECT_NE(world.text("hint"), howToFillIt);

    world.player()->addBudToStash("bread", 43);
    world.pass(0.1);
    EXPECT_TRUE(world.text("hint").starts_with("It's getting cosy"));
    world.player()->addBudToStash("bread", 5);
    world.pass(0.1);
    world.picture("stash_full");
    EXPECT_TRUE(world.text("hint").starts_with("Full to the roof!"));
}

TEST(StashScreen, aRowSaysWhatItIsForWhereverItIsTouched)
{
    ScreenWorld world("give stash bread 2");
    world.open<StashScreen>();
    for (const char* part : {"itemImage/icon", "itemName", "itemQuantity"}) {
        world.tap(part);
        EXPECT_TRUE(world.isShown("tooltipBubble")) << part;
        world.pass(3);
    }
}

TEST(StashScreen, aHostStandsInTheRoomBelowAShortList)
{
    ScreenWorld world("level 20");
    world.open<StashScreen>();
    world.player()->addBudToStash("bread", 1);
    world.pass(0.1);
    const Rectangle row = world.find("itemName")->getBounds(world.stage());
    const Rectangle host = world.find("hint")->getBounds(world.stage());
    EXPECT_GT(host.y, row.bottom());
    EXPECT_LT(host.bottom(), world.find("footerBar")->getBounds(world.stage()).y);

    for (const char* product : {"flour", "milk", "butter", "cheese", "egg", "honey"})
        world.player()->addBudToStash(product, 1);
    world.pass(0.1);
    EXPECT_FALSE(world.isShown("hint"));
}

TEST(StorageScreen, saysFromWhichLevelOnItGrows)
{
    ScreenWorld world("level 6");
    world.open<StorageScreen>();
    EXPECT_TRUE(world.find<ButtonBase>("upgradeButton")->enabled());
    world.tap("workersTabButton");
    world.picture("storage_locked");
    EXPECT_EQ(world.text("footerBar"), "Upgrade at level 8 Upgrade");
    EXPECT_FALSE(world.find<ButtonBase>("upgradeButton")->enabled());
    world.tap("upgradeButton");
    EXPECT_TRUE(world.isShown("noUpgradeAvailableDialog/lock"));
}

TEST(StorageScreen, arrowsLeadToTheStoresThatCanGrowUntilOneDoes)
{
    ScreenWorld world("level 8\ngive currency coins 900\ngive storage plank 4\ngive storage duct_tape 2");
    world.open<StorageScreen>();
    world.picture("storage_arrows");
    EXPECT_TRUE(world.isShown("materialsTabButton/upgradeIcon"));
    EXPECT_TRUE(world.isShown("workersTabButton/upgradeIcon"));
    EXPECT_FALSE(world.isShown("decorationsTabButton/upgradeIcon"));
    world.tap("upgradeButton");
    world.tap("upgradeDialog/confirmButton");
    EXPECT_FALSE(world.isShown("tabBar/upgradeIcon"));
}

TEST(StashScreen, aTutorialKeepsThePlayerFromItsUpgradeAndFromInstantOnes)
{
    ScreenWorld world("level 3");
    TutorialManager::instance()->setTutorialFlag(TUTORIAL_FLAG_DISABLE_UPGRADE_STASH, true);
    TutorialManager::instance()->setTutorialFlag(TUTORIAL_FLAG_UPGRADE_IMMEDIATELY, true);
    world.open<StashScreen>();
    EXPECT_EQ(world.text("footerBar"), "");

    UpgradeDialog::showDialog("stash");
    world.waitFor<UpgradeDialog>();
    EXPECT_FALSE(world.isShown("instantUpgradeButton"));
    world.picture("upgrade_in_tutorial");
}

TEST(StorageScreen, theFooterFollowsTheStoreOfItsTab)
{
    ScreenWorld world({.farm = "level 20\nbuild storage\nbuild storage\nbuild storage\nbuild storage\n"
                               "give storage plank 90\ngive storage nail 40\ngive storage brick 31",
        .width = 720,
        .height = 1560});
    world.open<StorageScreen>();
    EXPECT_EQ(world.text("progressContainer/amount"), "161/160");
    EXPECT_EQ(world.text("footerBar"), "It doesn't get any bigger");
    world.tap("brick/itemImage");
    world.picture("storage_full");

    world.tap("workersTabButton");
    EXPECT_EQ(world.text("footerBar"), "Make More Room Upgrade");
    startUpgrade(*world.player(), "decorationStorage");
    world.pass(0.1);
    EXPECT_EQ(world.text("footerBar"), "");
    world.tap("decorationsTabButton");
    EXPECT_TRUE(world.text("footerBar").starts_with("Making room... 4m"));
    world.picture("storage_upgrading");

    world.skip(300);
    world.pass(1);
    EXPECT_EQ(world.text("progressContainer/amount"), "0/20");
    world.pressBack();
    EXPECT_FALSE(world.shown<StorageScreen>());
}

TEST(UpgradeFooter, theScreenOfEachBuildingFollowsItsUpgradeAndSpeedsItUp)
{
    const std::pair<std::string, void (*)(ScreenWorld&)> screens[] = {
        {"stash", [](ScreenWorld& world) { world.open<StashScreen>(); }},
        {"storage", [](ScreenWorld& world) { world.open<StorageScreen>(); }},
        {"dispensary", [](ScreenWorld& world) { world.open<DispensaryScreen>(); }},
    };
    for (const auto& [building, open] : screens) {
        ScreenWorld world("level 20\nbuild dispensary\ngive currency coins 9000\ngive currency zizazuvi 90\n"
                          "give storage plank 9\ngive storage nail 9\ngive storage duct_tape 9");
        const auto level = [&] { return UpgradeBuildingIdentifier::levelOn(*world.player(), building); };
        const int before = level().value();
        open(world);
        world.tap("upgradeButton");
        world.tap("confirmButton");
        world.picture(concat({"upgrading_", building}));
        EXPECT_TRUE(world.isShown("footerBar/upgradeTimer")) << building;
        EXPECT_FALSE(world.isShown("upgradeButton")) << building;
        world.tap("speedUpButton");
        world.tap("speedBuyButton");
        EXPECT_EQ(level(), before + 1) << building;
        EXPECT_TRUE(world.isShown("upgradeButton")) << building;
    }
}

TEST(StorageScreen, workersAreSortedGetTheirPicturesOneByOneAndCanBeSentAway)
{
    ScreenWorld world("level 20");
    for (const char* key : {"13", "2", "9"})
        storeWorker(*world.player(), key);
    world.open<StorageScreen>();
    world.hand().tap(world.pointOf("workersTabButton"));
    world.waitUntil([&] { return world.isShown("useButton"); });
    const auto rows = world.allShown<StorageListItem>();
    ASSERT_EQ(rows.size(), 3U);
    EXPECT_EQ(rows[0]->name() + " " + rows[1]->name() + " " + rows[2]->name(), "2 9 13");
    world.waitUntil([&] { return rows[0]->hasImage(); });
    EXPECT_FALSE(rows[2]->hasImage());
    world.pass(1);
    EXPECT_TRUE(rows[2]->hasImage());
    world.picture("storage_workers");

    world.tap("9/trashButton");
    world.picture("storage_boot");
    world.pressBack();
    EXPECT_EQ(world.player()->getNumWorkersInStorage(), 3);
    world.tap("9/trashButton");
    world.tap("confirmButton");
    EXPECT_EQ(world.player()->getNumWorkersInStorage(), 2);
    EXPECT_EQ(world.player()->getNumWorkersByKey("9"), 0);
    EXPECT_FALSE(world.shown<StorageScreen>());
}

TEST(StorageScreen, whateverMovesTheListItsRowsHavePictures)
{
    ScreenWorld world("level 20");
    for (int i = 0; i < 30; ++i)
        storeWorker(*world.player(), "2");
    world.open<StorageScreen>();
    world.tap("workersTabButton");
    const Point inList{400, 800};
    const std::pair<const char*, std::function<void()>> moves[] = {
        {"wheel", [&] { world.device.window->wheel.send({inList.x, inList.y, -20}); }},
        {"a finger that slips the other way first",
            [&] {
                world.hand().press(inList);
                world.hand().moveTo(inList + Point{0, 30});
                for (int up = 0; up <= 600; up += 60)
                    world.hand().moveTo(inList - Point{0, static_cast<double>(up)});
                world.hand().release();
            }},
    };
    const auto list = world.find<ScrollingGridContainer>("scroller");
    for (const auto& [name, move] : moves) {
        const double before = list->panel()->y();
        move();
        world.pass(5);
        EXPECT_LT(list->panel()->y(), before - 300) << name;
        for (const Ref<StorageListItem>& row : world.allShown<StorageListItem>())
            if (row->getBounds(list->parent()).intersects(list->getBounds(list->parent())))
                EXPECT_TRUE(row->hasImage()) << name;
        list->scrollTo(ScrollingContainer::unchanged, 0, false);
    }
}

TEST(StorageScreen, sellsTheChosenNumberOfADecoration)
{
    ScreenWorld world("level 20");
    const Ref<PlayerInfo> player = world.player();
    player->addDecorationToStorage("gnome", 4);
    player->addDecorationToStorage("fountain", 1);
    const double coins = player->coins();
    world.open<StorageScreen>();
    world.tap("decorationsTabButton");
    world.picture("storage_decorations");
    world.tap("gnome/trashButton");
    const int each = std::stoi(world.text("sellValueText"));
    world.tap("plus");
    world.tap("plus");
    EXPECT_EQ(world.text("sellValueText"), numberToText(3 * each));
    world.picture("storage_sell");

    world.hand().doubleTap(world.pointOf("sellButton"));
    world.pass(1);
    EXPECT_EQ(player->coins(), coins + 3 * each);
    EXPECT_EQ(world.text("gnome/itemQuantity"), "*1");
}

TEST(WorkshopScreen, anUpgradeGoesToTheTopWhileItRunsAndComesBackWithItsNextLevel)
{
    ScreenWorld world("level 6\ngive currency coins 300\ngive storage plank 1");
    world.open<WorkshopScreen>();
    world.picture("workshop_list");
    EXPECT_EQ(world.text("workerStorage/lockedText"), "Upgrade at level 8");
    EXPECT_TRUE(world.isShown("storage/affordable"));
    EXPECT_TRUE(std::ranges::is_partitioned(world.allShown<WorkshopUpgradeListItem>(), [](const auto& row) {
        return row->getLayoutItem("upgradeButton")->visible();
    })) << "What is locked comes last.";
    world.drag(Point{400, 900}, Point{400, 800});
    world.tap("stash/upgradeButton");
    world.tap("confirmButton");
    EXPECT_EQ(world.allShown<WorkshopUpgradeListItem>().front()->name(), "stash");
    EXPECT_GT(world.find("stash")->getBounds(world.stage()).y, world.find("list")->getBounds(world.stage()).y)
        << "The list shows it.";
    EXPECT_TRUE(world.isShown("stash/speedUpButton"));
    EXPECT_FALSE(world.isShown("affordable")) << "The builder is busy.";
    world.picture("workshop_running");

    world.tap("storage/row");
    world.tap("confirmButton");
    EXPECT_TRUE(world.shown<VodiSpeedUpDialog>());
    world.skip(15);
    world.pass(1);
    EXPECT_FALSE(world.isShown("speedUpButton"));
    EXPECT_EQ(world.text("stash/levelText"), "3");
}

TEST(SupplyDialogs, aSlackerIsTreatedOrSentAway)
{
    ScreenWorld world("level 20\ngive currency coins 5000\ngive stash bread 20");
    const Ref<PlayerInfo> player = world.player();
    const Ref<WorkerInfo> worker = player->addWorkerInfoByKey("14");
    worker->setAsSlacker();
    worker->setUseCount(worker->data()->slackerData.maintenanceCount);
    for (const InputResourceData& input : worker->getMaintenanceInputResources())
        player->giveMissingInputResource(input);

    world.open<WorkerSupplyDialog>(worker);
    world.picture("supply_worker");
    world.tap("removeButton");
    world.pressBack();
    EXPECT_FALSE(world.shown<Dialog>());

    world.open<WorkerSupplyDialog>(worker);
    world.tap("maintenanceButton");
    EXPECT_FALSE(worker->isMaintenanceRequired());

    world.open<WorkerSupplyDialog>(worker);
    world.tap("removeButton");
    world.tap("confirmButton");
    EXPECT_EQ(player->getNumWorkersByKey("14"), 0);
}
