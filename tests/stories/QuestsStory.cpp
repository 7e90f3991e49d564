#include "tests/support/QuestWorld.h"
#include "zezuvuro/core/quests/AchievementManager.h"
#include "zezuvuro/ui/dialog/rewards/SingleAwardDialog.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/achievementScreen/AchievementScreen.h"
#include "zezuvuro/ui/screen/questScreen/QuestDialog.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

void takeAward(ScreenWorld& world)
{
    world.waitFor<SingleAwardDialog>();
    world.pass(ScreenWorld::settleSeconds);
    EXPECT_EQ(Hud::current()->alpha(), 0) << "No counter hides the prize.";
    world.tap("skipButton");
    EXPECT_FALSE(world.shown<SingleAwardDialog>());
    world.pass(2.5); // The row leaves, and the list closes the gap.
}

void finishStep(QuestWorld& world, std::string_view row)
{
    world.tapRow(row);
    world.waitFor<QuestDialog>();
    world.tap("buttonFinish");
    takeAward(world);
}

} // namespace

TEST(QuestsStory, aQuestOfTwoStepsAndAnAchievementPayOnce)
{
    QuestWorld world("level 2");
    const double coins = world.player()->coins();
    const double zizazuvi = world.player()->zizazuvi();
    QuestWorld::harvest("giggle_mint", 100);

    // A reward that is shown but not taken is still there after the game has been ended.
    world.open<AchievementScreen>();
    world.tap("claimButton");
    world.waitFor<SingleAwardDialog>();
    world.restart();
    world.open<AchievementScreen>();
    world.tap("claimButton");
    takeAward(world);
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi + 2);
    EXPECT_FALSE(world.isShown("claimButton"));
    world.pressBack();

    world.openQuestList();
    finishStep(world, "A Good Giggle");
    EXPECT_EQ(world.player()->coins(), coins + 30);
    EXPECT_TRUE(world.showsText("Step 2/2"));
    QuestWorld::deliver("giggle_mint", 4);
    world.restart();
    QuestWorld::deliver("giggle_mint", 6);
    world.openQuestList();
    finishStep(world, "A Good Giggle");
    EXPECT_FALSE(world.showsText("A Good Giggle"));
    EXPECT_TRUE(QuestManager::instance()->isComplete("first_giggle"));
    EXPECT_EQ(world.player()->coins(), coins + 30);
    EXPECT_FALSE(AchievementManager::instance()->hasPendingRewards());
}

TEST(QuestsStory, aChainIsPlayedToItsPrize)
{
    QuestWorld world("level 6", QuestWorld::Week::teaParty);
    const int planks = world.player()->getNumOfStorageItem("plank");
    world.openQuestList();
    for (int step = 0; step < 5; ++step) {
        LimitedTimeQuestManager::instance()->completeActiveQuests();
        finishStep(world, "Olga's Tea Party");
        if (step == 2)
            world.picture("quest_chain_under_way");
    }
    EXPECT_FALSE(world.showsText("Olga's Tea Party"));
    world.restart();
    EXPECT_FALSE(LimitedTimeQuestManager::instance()->hasCurrentlyRunningQuestChain());
    EXPECT_EQ(world.player()->getNumOfStorageItem("plank"), planks + 3) << "There is room for them.";
    EXPECT_EQ(world.player()->giftItems().size(), 1) << "The apple tree.";
}

TEST(QuestsStory, theLastRewardOfAnEndedChainWaitsForWeeks)
{
    QuestWorld world("level 6", QuestWorld::Week::teaParty);
    QuestWorld::harvest("giggle_mint", 30);
    world.openQuestList();
    world.skip(QuestWorld::chainSeconds);
    world.picture("quest_chain_expired");
    EXPECT_TRUE(world.isShown("expiredCallToAction"));

    world.restart(9 * QuestWorld::daySeconds);
    const double coins = world.player()->coins();
    world.openQuestList(); // Another chain has begun, so the list hands it out by itself.
    world.waitFor<SingleAwardDialog>();
    world.picture("quest_chain_last_reward");
    takeAward(world);
    EXPECT_EQ(world.player()->coins(), coins + 150);
    EXPECT_FALSE(world.showsText("Olga's Tea Party"));
    EXPECT_TRUE(world.showsText("The Spa Retreat"));
}
