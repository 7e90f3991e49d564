#include "tests/support/Beginner.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/screen/questScreen/QuestSelectScreen.h"

#include <gtest/gtest.h>

#include <iostream>
#include <set>

using namespace zezuvuro;

namespace {

bool isComplete(std::string_view tutorial)
{
    return TutorialManager::instance()->isTutorialComplete(tutorial);
}

/// A new player, with the tutorials as they are shipped.
struct NewFarm : ScreenWorld {
    explicit NewFarm(int width = 800, int height = 1280)
        : ScreenWorld(Options{.width = width, .height = height, .hasTutorials = true})
    {
    }

    double secondsPlayed() const { return (backend->nowMillis - _startMillis) / 1000; }
    Ref<PlotInfo> plot(int index) const { return player()->getPlotInfo(FloorIndex{0}, index); }

    void playToTheQuestList(Beginner& beginner)
    {
        beginner.playUntil([] { return isComplete("startTutorial"); });
        EXPECT_TRUE(waitFor<QuestSelectScreen>());
        EXPECT_FALSE(TutorialManager::instance()->hasActiveTutorials());
    }

    /// What every player who has followed all hints ends with.
    void expectAllLessonsDone()
    {
        EXPECT_EQ(player()->level(), 2);
        EXPECT_EQ(player()->guano(), 2);
        EXPECT_EQ(plot(0)->plantId(), "giggle_mint");
        EXPECT_EQ(plot(1)->plantId(), "wheatever");
        EXPECT_EQ(player()->coins(), 53);
    }

private:
    const double _startMillis = backend->nowMillis;
};

} // namespace

TEST(FirstSession, leadsABeginnerFromTheTermsToTheQuestListInFiveMinutes)
{
    NewFarm farm;
    Beginner beginner(farm, "first");
    const auto reach = [&](const char* goal, double maxSeconds, const std::function<bool()>& isReached) {
        beginner.playUntil(isReached);
        std::cout << goal << " after " << int(farm.secondsPlayed()) << " s\n";
        EXPECT_LE(farm.secondsPlayed(), maxSeconds) << goal;
    };
    reach("first plant", 30, [&] { return farm.plot(0)->hasPlant(); });
    reach("first harvest", 90, [&] { return !farm.plot(0)->hasPlant(); });
    reach("level 2", 180, [&] { return farm.player()->level() == 2; });
    reach("free", 300, [] { return isComplete("startTutorial"); });
    farm.playToTheQuestList(beginner);
    farm.picture("first_quests");
    farm.expectAllLessonsDone();
    EXPECT_TRUE(farm.showsText("Room to Grow"));
    EXPECT_TRUE(std::ranges::search_n(beginner.steps, 3, true, {}, &Beginner::Step::isSpeech).empty());

    farm.tap("closeButton");
    farm.picture("first_free");
    farm.restart();
    farm.pass(5);
    EXPECT_EQ(ScreenManager::instance()->getTopLayerName(), ScreenManager::SCREEN_LAYER_GAME);
    farm.expectAllLessonsDone();
}

TEST(FirstSession, pointsAtTheRightPlacesOnTheTallestAndTheWidestStage)
{
    for (const auto& [name, width, height] : {std::tuple("tall", 540, 1260), std::tuple("wide", 960, 1280)}) {
        NewFarm farm(width, height);
        Beginner beginner(farm, name);
        farm.playToTheQuestList(beginner);
        farm.expectAllLessonsDone();
    }
}

TEST(FirstSession, ignoresWrongTapsMissedDropsTheBackKeyAndLongPauses)
{
    NewFarm farm;
    Beginner beginner(farm);
    std::set<std::string> spoiled;
    beginner.beforeGesture = [&](const TutorialHint::Picture& hint) {
        if (!hint.isShaded || !spoiled.insert(hint.text).second) // Only the steps that lock the screen.
            return;
        for (double y = 50; y < 1280; y += 148)
            for (double x = 60; x < 800; x += 170)
                if (!hint.area.contains(Point{x, y}))
                    farm.hand().tap(Point{x, y});
        farm.pressBack();
        if (hint.gesture != TutorialHint::Gesture::tap)
            farm.drag(hint.area.center(), Point{20, 20});
        farm.skip(300);
        farm.pass(2);
        EXPECT_EQ(farm.text("tutorialHint"), hint.text);
    };
    farm.playToTheQuestList(beginner);
    farm.expectAllLessonsDone();
}

TEST(FirstSession, goesOnAfterALostConnection)
{
    NewFarm farm;
    Beginner beginner(farm);
    beginner.playUntil([&] { return farm.plot(0)->hasPlant(); });
    farm.backend->setTrouble("", InProcessBackend::Trouble::noConnection);
    farm.log.allow("saveUserData");
    SaveManager::instance()->save(true);
    farm.waitUntil([&] { return farm.isShown("lostConnectionDialog"); }, 200);
    farm.backend->setTrouble("", InProcessBackend::Trouble::none);
    farm.playToTheQuestList(beginner);
    farm.expectAllLessonsDone();
}

TEST(FirstSession, endsForAPlayerWhoStopsFollowingOnceTheScreenIsFree)
{
    NewFarm farm;
    Beginner beginner(farm);
    beginner.beforeGesture = [&](const TutorialHint::Picture& hint) {
        if (!hint.isShaded)
            farm.pass(46);
    };
    farm.playToTheQuestList(beginner);
    EXPECT_FALSE(farm.plot(1));
}

struct KilledFirstSession : testing::TestWithParam<bool> {};
INSTANTIATE_TEST_SUITE_P(, KilledFirstSession, testing::Bool(), [](const auto& info) { return info.param ? "saved" : "unsaved"; });

TEST_P(KilledFirstSession, reachesTheQuestListAndGivesNothingTwice)
{
    NewFarm farm;
    Beginner beginner(farm);
    std::set<std::string> done;
    beginner.afterStep = [&](const Beginner::Step& step) {
        if (isComplete("startTutorial") || !done.insert(step.text).second)
            return;
        if (GetParam())
            SaveManager::instance()->save(true);
        farm.pass(0.1);
        farm.kill();
    };
    farm.playToTheQuestList(beginner);
    EXPECT_EQ(farm.player()->level(), 2);
    EXPECT_TRUE(farm.plot(1));
    EXPECT_LE(farm.player()->coins(), 55);
    EXPECT_EQ(farm.player()->zizazuvi(), 11);
}
