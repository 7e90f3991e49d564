#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "corvex/core/assets/AssetManager.h"
#include "tests/support/ScreenWorld.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/data/serialization/upgrade/RemoveObstacleIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/ui/dialog/speedBuy/VodiSpeedUpDialog.h"
#include "zezuvuro/ui/dialog/upgrade/LevelLook.h"
#include "zezuvuro/ui/dialog/upgrade/NoUpgradeAvailableDialog.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

Ref<IUpgradeIdentifier> nextOf(std::string_view kind)
{
    if (kind == "growLight" || kind == "waterPump")
        return make<UpgradeEquipmentIdentifier>(kind, 0, 0);
    if (kind == "generator")
        return make<UpgradeEquipmentIdentifier>(kind, 1);
    return make<UpgradeBuildingIdentifier>(kind);
}

struct UpgradeDialogTest : testing::Test {
    void show(const Ref<IUpgradeIdentifier>& identifier)
    {
        UpgradeDialog::showDialog({.identifier = identifier});
        world.waitFor<Dialog>();
    }
    Ref<UpgradeInfo> upgrades() const { return world.player()->upgradeInfo(); }
    void start(std::string_view kind) { upgrades()->upgrade(*nextOf(kind)->nextLevelData(), nextOf(kind)); }

    ScreenWorld world{"level 40\ngive currency coins 3000\ngive storage plank 3"};
};

} // namespace

TEST_F(UpgradeDialogTest, everyKindShowsItsFirstAndItsLastLevel)
{
    struct Kind {
        const char* subType;
        const char* name;
        // The texts of the two panels at the first upgrade, and of the next-level one at the last.
        const char* current;
        const char* next;
        const char* last;
    };
    const Kind kinds[] = {
        {"stash", "Stash", "1 Room for 50", "2 Room for 75", "8 Room for 420"},
        {"storage", "Barn", "1 Room for 30", "2 Room for 50", "5 Room for 160"},
        {"workerStorage", "Bunk Beds", "1 Beds 3", "2 Beds 5", "4 Beds 12"},
        {"decorationStorage", "Attic", "1 Decorations 10", "2 Decorations 20", "4 Decorations 70"},
        {"dispensary", "Farm Shop", "0 A pile of planks with big plans", "1 Coins from sales 1*",
            "3 Coins from sales 1.4*"},
        {"vehicle", "Job Board", "3 Orders at a time 3", "4 Orders at a time 4", "8 Orders at a time 8"},
        {"mill", "Mill", "0 Plenty of wind, and nothing to turn", "1 Makes Flour",
            "4 Also makes Drama Sauce, with 4 workers"},
        {"bakery", "Bakery", "0 A pile of planks with big plans", "1 Makes Bread",
            "4 Also makes Sorry Cake, with 4 workers"},
        {"dairy", "Dairy", "0 A pile of planks with big plans", "1 Makes Butter",
            "3 Also makes Yawn Cream, with 3 workers"},
        {"pasture", "Pasture", "0 A pile of planks with big plans", "1 Gives Milk",
            "3 Also gives Honey, with 3 workers"},
        {"busStop", "Bus Stop", "The bus just drives past", "New workers get off here", "New workers get off here"},
        {"generator", "Generator", "1 Pots with power 3", "2 Pots with power 5", "6 Pots with power 15"},
        {"growLight", "Grow Light", "1 Each harvest +1", "2 Each harvest +2", "6 Each harvest +6"},
        {"waterPump", "Water Pump", "1 Each harvest +1", "2 Each harvest +2", "5 Each harvest +5"},
    };
    for (const Kind& kind : kinds) {
        SCOPED_TRACE(kind.subType);
        show(nextOf(kind.subType));
        EXPECT_EQ(world.text("nameText"), kind.name);
        EXPECT_EQ(world.text("currentLevelPanel"), kind.current);
        EXPECT_EQ(world.text("nextLevelPanel"), kind.next);
        world.picture(concat({"upgrade_first_", kind.subType}));

        Ref<IUpgradeIdentifier> last;
        for (Ref<IUpgradeIdentifier> level; (level = nextOf(kind.subType))->nextLevelData(); level->doUpgrade()) {
            const LevelLook look = LevelLook::of(*level, LevelLook::next);
            EXPECT_TRUE(AssetManager::instance()->hasTexture(look.icon)) << look.icon;
            EXPECT_EQ(look.description.find("UPGRADE_"), std::string::npos);
            last = level;
        }
        world.pressBack();
        show(last);
        EXPECT_EQ(world.text("nextLevelPanel"), kind.last);
        world.picture(concat({"upgrade_last_", kind.subType}));
        world.pressBack();
    }
}

TEST_F(UpgradeDialogTest, plotsAndObstaclesHaveOnePanel)
{
    show(make<UpgradeEquipmentIdentifier>("plot", 1, 1, UpgradeData::getData("plot", 2)));
    EXPECT_FALSE(
        world.isShown("currentLevelPanel") || world.isShown("greenArrow") || world.isShown("levels/levelStar"));
    EXPECT_EQ(world.text("confirmButton"), "Build");
    world.picture("upgrade_plot");
    world.pressBack();

    show(make<RemoveObstacleIdentifier>(-20, 54, "oak1"));
    EXPECT_FALSE(world.isShown("currentLevelPanel"));
    EXPECT_EQ(world.text("confirmButton"), "Clear");
    EXPECT_EQ(world.text("facts"), "40 1m");
    world.picture("upgrade_obstacle");
}

TEST(NoUpgradeAvailableDialog, explainsALevelThatIsLockedOrTheLast)
{
    ScreenWorld world("level 8\nbuild dairy\nbuild dairy\nbuild dairy");
    const auto show = [&](const char* building) {
        UpgradeDialog::showDialog(building);
        world.waitFor<Dialog>();
    };
    show("decorationStorage");
    EXPECT_EQ(world.text("unlockText"), "Upgrade at level 9");
    world.picture("upgrade_locked");
    world.tap("confirmButton");

    show("dairy");
    EXPECT_TRUE(world.isShown("maxLevelText") && !world.isShown("noUpgradeAvailableDialog/lock"));
    world.picture("upgrade_max");
    world.tap("confirmButton");

    show("workerStorage"); // Opens at level 8.
    EXPECT_TRUE(world.shown<UpgradeDialog>());
}

TEST(LevelLook, theStoragesAreOneBuildingThatLooksLikeTheHighest)
{
    SmallWorld world;
    world.define(R"({"Upgrade": {
        "storage1": {"type": "storage", "level": 1, "icon": "shed"},
        "storage2": {"type": "storage", "level": 2, "icon": "barn"},
        "storage3": {"type": "storage", "level": 3, "icon": "hall"},
        "workerStorage1": {"type": "workerStorage", "level": 1, "icon": "bed"},
        "workerStorage2": {"type": "workerStorage", "level": 2, "icon": "twoBeds"}}})");
    const auto picture = [](std::string_view storage, LevelLook::Which which) {
        return LevelLook::of(UpgradeBuildingIdentifier(storage), which).icon;
    };
    EXPECT_EQ(picture("workerStorage", LevelLook::next), "barn");
    world.player->setStorageLevel(2);
    EXPECT_EQ(picture("storage", LevelLook::current), "barn");
    EXPECT_EQ(picture("storage", LevelLook::next), "hall");
    EXPECT_EQ(picture("workerStorage", LevelLook::current), "barn");
    EXPECT_EQ(picture("workerStorage", LevelLook::next), "barn");
}

TEST_F(UpgradeDialogTest, aFinishedUpgradeClosesItsOwnOfferAndNoOtherDialog)
{
    start("vehicle");
    UpgradeDialog::showDialog("vehicle");
    world.waitFor<SpeedBuyDialog>();
    world.skip(60);
    world.pass(1);
    EXPECT_FALSE(world.shown<SpeedBuyDialog>());
    world.tap("btnYes");

    start("vehicle");
    show(nextOf("storage"));
    world.tap("confirmButton");
    ASSERT_TRUE(world.shown<VodiSpeedUpDialog>());
    world.skip(600);
    world.pass(1);
    EXPECT_FALSE(world.shown<VodiSpeedUpDialog>());
    EXPECT_FALSE(world.isShown("btnYes")) << "The news waits until this dialog is gone, too.";
    world.tap("confirmButton");
    EXPECT_TRUE(upgrades()->isCurrentlyUpgrading(*nextOf("storage")));
    world.tap("btnYes");
}

TEST_F(UpgradeDialogTest, anInstantUpgradeLeavesCoinsAndMaterials)
{
    world.player()->addCurrency("zizazuvi", 50, {.source = "test"});
    const double coins = world.player()->coins();
    show(nextOf("stash"));
    world.tap("instantUpgradeButton");
    world.picture("upgrade_instant");
    EXPECT_TRUE(world.showsText("You keep your coins and materials"));
    world.tap("btnYes");
    EXPECT_EQ(world.player()->stashLevel(), 2);
    EXPECT_EQ(world.player()->coins(), coins);
    EXPECT_EQ(world.player()->getNumOfStorageItem("plank"), 3);
}

TEST_F(UpgradeDialogTest, saysThatThePlantInThePotRipens)
{
    const Ref<PlotInfo> plot = world.player()->getPlotInfo(FloorIndex(0), 0);
    UpgradeDialog::showDialog({.identifier = nextOf("growLight"), .plot = plot});
    world.waitFor<UpgradeDialog>();
    EXPECT_FALSE(world.isShown("plantNote"));
    world.pressBack();

    plot->setPlant("night_lavender");
    UpgradeDialog::showDialog({.identifier = nextOf("growLight"), .plot = plot});
    world.waitFor<UpgradeDialog>();
    world.pass(1);
    EXPECT_TRUE(world.isShown("plantNote"));
    world.picture("upgrade_ripens_plant");
    world.tap("confirmButton");
    EXPECT_TRUE(plot->canHarvestPlant());
}
