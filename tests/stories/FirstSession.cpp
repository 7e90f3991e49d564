#include "tests/support/farmer/Farmer.h"
#include "tests/support/luck.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/jobsScreen/JobsScreen.h"
#include "zezuvuro/ui/screen/questScreen/QuestSelectScreen.h"

#include <gtest/gtest.h>

#include <iostream>
#include <limits>

using namespace zezuvuro;

namespace {

bool isComplete(std::string_view tutorial)
{
    return TutorialManager::instance()->isTutorialComplete(tutorial);
}

/// A new player, with the tutorials as they are shipped.
struct NewFarm : RoomWorld {
    NewFarm() : RoomWorld(Options{.hasTutorials = true}) {}

    double secondsPlayed() const { return (backend->nowMillis - _startMillis) / 1000; }
    Ref<PlotInfo> plot(int index) const { return player()->getPlotInfo(FloorIndex{0}, index); }

    /// Runs `play` up to a moment of the session, which must come in time.
    void reach(const char* goal, double maxSeconds, const std::function<void()>& play)
    {
        play();
        std::cout << goal << " after " << int(secondsPlayed()) << " s\n";
        EXPECT_LE(secondsPlayed(), maxSeconds) << goal;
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
    const auto areaOf = [&](const char* item) { return shownBounds(farm.find(item), CountedParts::shown); };
    bool hasSeenOrders = false;
    beginner.beforeGesture = [&](const TutorialHint::Picture& picture) {
        if (picture.text != Localization::translate("TUTORIAL_jobs_board"))
            return;
        hasSeenOrders = true;
        const Rectangle orders = areaOf("jobBoard/jobCountContainer");
        EXPECT_FALSE(areaOf("tutorialHint/arrow").intersects(orders)) << "their number can be read";
        farm.tap(orders.center());
        EXPECT_TRUE(farm.shown<JobsScreen>()) << "and tapped";
    };
    const auto expectStillText = [&, last = std::pair<std::string, double>()]() mutable {
        const Ref<TutorialHint> hint = farm.shown<TutorialHint>();
        if (!hint)
            return;
        const std::pair now{hint->picture().text, hint->requireLayoutItem<SpriteBase>("bubble")->y()};
        EXPECT_TRUE(now == last || now.first != last.first) << "moves: " << now.first;
        last = now;
        if (farm.isShown("countPill"))
            EXPECT_FALSE(areaOf("tutorialHint/background").intersects(areaOf("countPill")))
                << "hidden by: " << now.first;
    };
    farm.device.frame.listen({farm.player(), expectStillText});
    const auto until = [&](const std::function<bool()>& isReached) {
        return [&beginner, isReached] { beginner.playUntil(isReached); };
    };
    farm.reach("first plant", 30, until([&] { return farm.plot(0)->hasPlant(); }));
    farm.reach("first harvest", 90, until([&] { return !farm.plot(0)->hasPlant(); }));
    farm.reach("level 2", 180, until([&] { return farm.player()->level() == 2; }));
    farm.reach("free", 300, until([] { return isComplete("startTutorial"); }));
    EXPECT_TRUE(hasSeenOrders);
    EXPECT_TRUE(farm.waitFor<QuestSelectScreen>());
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

TEST(FirstSession, letsTheMintDrinkBeforeThePlayerGoesOut)
{
    NewFarm farm;
    Beginner beginner(farm);
    const auto reads = [&](std::string_view textId) {
        const Ref<TutorialHint> hint = farm.shown<TutorialHint>();
        return hint && hint->picture().text == Localization::translate(textId);
    };
    beginner.playUntil([&] { return reads("TUTORIAL_way_out"); });
    farm.pass(10); // The player is slow, and the mint gets thirsty.
    EXPECT_TRUE(reads("TUTORIAL_growOp_water"));
    farm.tap(farm.panel()->pot()->tendingTool());
    EXPECT_FALSE(farm.showsText(Localization::translate("TENDING_TOOL_DRAG"))) << "the hint says it already";
    beginner.playUntil([] { return ZeScreenManager::isHomeScreenOpen(); });
    EXPECT_EQ(farm.plot(0)->currentYield(), 1);
    EXPECT_EQ(farm.player()->guano(), 2);
}

TEST(FirstSession, goesOnWithoutAPauseToTheMillAndTheRaccoon)
{
    constexpr double secondsToThink = 3, longestPause = 45;
    std::mt19937 seed;
    const auto luck = fixLuck(seed, std::make_index_sequence<997>()); // Orders can ask for more, or for less.
    NewFarm farm;
    Farmer player(farm);
    bool isMillRunning = false;
    globalEvents()->listen(Events::CONTRAPTION_STARTED, {farm.player(), [&] { isMillRunning = true; }});
    double busyUntil = std::numeric_limits<double>::infinity(); // Until the first lessons are over.
    int steps = 0;
    player.afterStep = [&](std::string_view done) {
        if (done.empty())
            return;
        EXPECT_LE(farm.secondsPlayed() - busyUntil, longestPause) << "before: " << done;
        farm.pass(secondsToThink);
        farm.picture(concat({"play_", 100 + ++steps}));
        busyUntil = farm.secondsPlayed();
    };
    farm.reach("the mill", 600, [&] { player.playUntil([&] { return isMillRunning; }); });
    farm.reach("level 4", 1200, [&] { player.playUntil([&] { return farm.player()->level() == 4; }); });

    Beginner beginner(farm, "raccoon"); // The lesson moves the strip of pots, which a Farmer does not expect.
    beginner.playUntil([&] {
        if (ZeScreenManager::isHomeMapBare())
            farm.enter();
        if (farm.room() && farm.room() == topScreen())
            farm.closeShelf(); // The lesson waits for the end of the round through the greenhouse.
        return isComplete("raccoonTeaser");
    });
    EXPECT_TRUE(std::ranges::count(beginner.steps, "Knock. Keep a hand on your pockets.", &Beginner::Step::text));
}
