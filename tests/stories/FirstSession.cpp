#include "tests/support/Beginner.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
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
    NewFarm() : ScreenWorld(Options{.hasTutorials = true}) {}

    double secondsPlayed() const { return (backend->nowMillis - _startMillis) / 1000; }
    Ref<PlotInfo> plot(int index) const { return player()->getPlotInfo(FloorIndex{0}, index); }

    void gainExperience(int amount) { player()->award(make<AwardData>("", "xp", amount), {.source = "test"}); }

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
    EXPECT_FALSE(TutorialManager::instance()->hasActiveTutorials());
    farm.expectAllLessonsDone();
}

TEST(FirstSession, goesOnToTheRunningMillTheRaccoonAndTheDailyReward)
{
    NewFarm farm;
    Beginner first(farm);
    farm.playToTheQuestList(first);
    farm.pressBack();

    Beginner beginner(farm, "mill");
    bool isMillRunning = false;
    globalEvents()->listen(Events::CONTRAPTION_STARTED, {farm.player(), [&] { isMillRunning = true; }});
    farm.gainExperience(70); // The first quest and the work for it.
    const double start = farm.secondsPlayed();
    beginner.playUntil([&] { return isMillRunning; });
    std::cout << "the mill runs " << int(farm.secondsPlayed() - start) << " s after level 3\n";
    EXPECT_LE(farm.secondsPlayed() - start, 120);
    farm.pass(2);
    farm.picture("mill_running");

    farm.gainExperience(180);
    ZeScreenManager::instance()->openGrowOpScreen();
    beginner.playUntil([] { return isComplete("raccoonTeaser"); });
    farm.pass(3);
    farm.picture("mill_end");
    EXPECT_EQ(farm.player()->level(), 4);
    EXPECT_TRUE(std::ranges::count(beginner.steps, "Knock. Keep a hand on your pockets.", &Beginner::Step::text));
}
