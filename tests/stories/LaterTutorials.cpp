#include "tests/support/Beginner.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/flow/karmaEntry.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaScreen.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

bool isComplete(std::string_view tutorial)
{
    return TutorialManager::instance()->isTutorialComplete(tutorial);
}

} // namespace

TEST(LaterTutorials, leadToTheFirstChestTheFirstGizmoAndTheFirstMysterySeed)
{
    ScreenWorld world({.farm = "level 9\nbuild mill", .hasTutorials = true});
    Beginner beginner(world, "later");
    beginner.playUntil([] { return isComplete("gizmoUpgradeTutorial"); });
    EXPECT_TRUE(std::ranges::count(beginner.steps, "That one rattles.", &Beginner::Step::text));
    const Ref<GizmoInfo> gizmo = world.player()->gizmos()->getByDataId("brochizmo");
    ASSERT_TRUE(gizmo);
    EXPECT_TRUE(gizmo->getIsPlaced());

    world.pass(2);
    ZeScreenManager::instance()->openGrowOpScreen();
    beginner.playUntil([] { return isComplete("mysterySeedTutorial"); });
    EXPECT_EQ(world.player()->getPlotInfo(FloorIndex{0}, 0)->plantId(), "mystery_seed");
    EXPECT_EQ(world.player()->getPlotInfo(FloorIndex{0}, 0)->serialize()["mysterySeedOverride"], Value("disco_fern"));
}

TEST(LaterTutorials, zodavExplainsKarmaBeforeItsScreenFirstOpens)
{
    ScreenWorld world("level 12");
    enterKarma("test");
    Beginner(world, "karma").playUntil([&] { return world.shown<KarmaScreen>() != nullptr; });
    world.pass(1);
    world.picture("karma_screen");
    EXPECT_FALSE(isTutorialFlagSet(KARMA_INTRO_FLAG));
}
