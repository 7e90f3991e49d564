#include "zezuvuro/ui/dialog/cheatDialog/CheatDialog.h"
#include "zezuvuro/core/CoreEngine.h"

#include "corvex/data/LayoutData.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/ui/widget/TextInput.h"
#include "tests/support/ScreenWorld.h"
#include "zezuvuro/core/CheatToggles.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/ui/dialog/cheatDialog/CheatSelectorDialog.h"
#include "zezuvuro/ui/dialog/cheatDialog/cheatSelectors.h"
#include "zezuvuro/ui/dialog/settings/SettingsDialog.h"

#include <gtest/gtest.h>

namespace zezuvuro {

namespace {

struct Cheats : testing::Test {
    Cheats()
    {
        world.open<SettingsDialog>();
        world.tap("cheatButton");
        world.waitFor<CheatDialog>();
    }

    void press(std::string_view label) { world.tap(world.withText(label)); }
    void type(std::string_view input, const std::string& text) { world.find<TextInput>(input)->setTextString(text); }

    ScreenWorld world{{.farm = "level 5\nplant giggle_mint 0\ngizmo nail_printer 1", .environment = "dev"}};
};

} // namespace

TEST(CheatDialog, doesNotExistForPlayers)
{
    ScreenWorld world;
    CheatDialog::open();
    world.pass(0.5);
    EXPECT_FALSE(world.shown<CheatDialog>());
    for (const Ref<LayoutData>& layout : StaticDataManager::instance()->getAll<LayoutData>())
        EXPECT_FALSE(layout->key().starts_with("cheat")) << layout->key();
}

TEST_F(Cheats, noCountFallsBelowZero)
{
    world.picture("cheats");
    world.tap("coinsButton");
    EXPECT_EQ(world.player()->coins(), 1020);
    type("currencyAmount/input", "-5000");
    world.tap("coinsButton");
    EXPECT_EQ(world.player()->coins(), 0);

    press("STORAGE");
    press("ADD ALL");
    world.picture("cheats_storage");
    EXPECT_EQ(world.player()->getNumOfStorageItem("plank"), 10);
    type("itemAmount/input", "-25");
    press("ADD ALL");
    EXPECT_EQ(world.player()->getNumOfStorageItem("plank"), 0);
}

TEST_F(Cheats, buttonsChangeTheFarmAndTogglesEndWithARestart)
{
    const Ref<PlotInfo> plot = world.player()->getPlotInfo(FloorIndex{0}, 0);
    press("POP WATER PUMPS");
    EXPECT_TRUE(plot->canWaterPlant());
    press("CLEAR GROW OP");
    EXPECT_FALSE(plot->hasPlant());
    for (const char* label : {"RESET QUESTS", "POP SLACKERS + GIZMOS", "FORCE MAINTENANCE", "ZODAV BUY OUT",
             "RESET ZODAV DISPENSARY", "RESET SPIDER MITES", "RESET HELPS", "RESET HELP REQUESTS", "RESET FREE CHESTS",
             "REWARDED VIDEO", "STATS DISPLAY"})
        press(label);

    press("FAST SPIDER MITES");
    EXPECT_TRUE(CheatToggles::instance()->fastSpiderMitesEnabled);
    world.picture("cheats_used");
    press("SOFT RESTART");
    world.waitUntil([] { return !CoreEngine::startupInProgress(); });
    EXPECT_FALSE(CheatToggles::instance()->fastSpiderMitesEnabled);

    world.open<CheatDialog>();
    press("LEVEL UP");
    EXPECT_EQ(world.player()->level(), 6);
}

TEST_F(Cheats, selectorsGrantWhatIsPickedAndCloseTheCheats)
{
    press("WORKERS");
    world.picture("cheats_workers");
    world.pressBack();
    press("GIZMOS");
    EXPECT_FALSE(world.showsText("Nail Printer")) << "The player has that one.";
    const auto firstRow = as<SpriteBase>(world.find<ScrollingGridContainer>("itemScroller")->getChildAt(1));
    world.tap(firstRow->getLayoutItem("toggle"));
    press("ADD SELECTED");
    EXPECT_EQ(world.player()->gizmos()->length(), 2);
    EXPECT_FALSE(world.shown<CheatDialog>());
}

TEST_F(Cheats, theMysterySeedSelectorDecidesThePlant)
{
    const Ref<PlotInfo> plot = world.player()->getPlotInfo(FloorIndex{0}, 0);
    openCheatMysterySeedSelector(plot);
    const std::string lastPlant = world.waitFor<CheatSelectorDialog>()->rows().back().item;
    world.tap("addButton");
    EXPECT_EQ(toText(plot->serialize()["mysterySeedOverride"]), lastPlant);
}

TEST_F(Cheats, aResetBeginsANewFarmOrSaysThatItFailed)
{
    world.backend->setTrouble("service/reset", InProcessBackend::Trouble::noConnection);
    press("RESET ACCOUNT");
    world.tap("btnYes");
    EXPECT_TRUE(world.showsText("RESET FAILED"));
    world.tap("btnYes");

    world.backend->setTrouble("service/reset", InProcessBackend::Trouble::none);
    press("RESET ACCOUNT");
    world.hand().tap(world.pointOf("btnYes"));
    world.waitUntil([] { return CoreEngine::startupInProgress(); });
    world.kill();
    EXPECT_EQ(world.player()->level(), 1);
}

} // namespace zezuvuro
