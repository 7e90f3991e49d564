#include "zezuvuro/core/karma/KarmaManager.h"

#include "base/Json.h"
#include "tests/support/KarmaWorld.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/karma/KarmaActionInfo.h"
#include "zezuvuro/data/serialization/secondsLeft.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

Ref<KarmaManager> karma()
{
    return KarmaManager::instance();
}

TEST(KarmaContest, paysForDeedsAndItsResultIsClaimedOnce)
{
    KarmaWorld world;
    ASSERT_EQ(karma()->contestId(), 0);
    EXPECT_EQ(world.text("karmaCount"), "New!");
    world.water(423);
    EXPECT_EQ(world.player()->karma(), 252);
    world.restart();
    EXPECT_EQ(karma()->actions()[1]->description(), "Water plants (3/5)");

    world.skip(secondsLeft(karma()->contestTimer()) + 1);
    world.waitUntil([] { return karma()->hasContestResults(); });
    EXPECT_EQ(world.player()->karma(), 0);
    EXPECT_EQ(world.text("karmaCount"), "Results");
    world.kill(5 * 3600);
    EXPECT_EQ(karma()->contestId(), 1);
    ASSERT_EQ(karma()->contestResults().size(), 1U);
    EXPECT_EQ(karma()->getJobBoardEffectorData().count("bread"), 1U);

    const double coins = world.player()->coins();
    karma()->claimResult();
    world.restart();
    EXPECT_FALSE(karma()->hasContestResults());
    EXPECT_EQ(world.player()->coins(), coins + 400);
    EXPECT_EQ(world.player()->karmaTrophies["bronze"], 1);

    world.restart(72 * 3600);
    EXPECT_EQ(karma()->actions().size(), 4U) << "The third contest can be built as well.";
}

TEST(KarmaContest, theLastSecondsCount)
{
    KarmaWorld world;
    world.skip(secondsLeft(karma()->contestTimer()) - 3);
    world.pass(1);
    const auto countSaves = [&] { return world.backend->requests("service/saveUserData").size(); };
    const std::size_t saves = countSaves();
    world.water(5);
    world.pass(0.1);
    EXPECT_EQ(countSaves(), saves + 1);
}

TEST(KarmaContest, aRepeatedContestKeepsTheKarmaAndPaysNoDouble)
{
    KarmaWorld world;
    world.water(5);
    const Value saved = karma()->serialize();
    karma()->updateContest(
        Value::record({{"resetContest", true}, {"contest", saved["contest"]}, {"actions", saved["karmaActions"]}}));
    world.water(5);
    EXPECT_EQ(world.player()->karma(), 6);
}

TEST(KarmaContest, theOwnLineMovesUpByUnsavedKarmaWhateverRankWasSent)
{
    KarmaWorld world;
    world.addRival("olga", 1500);
    world.addRival("piet", 3);
    world.backend->amend("service/retrieveLeaderboard", [](Value& reply) { reply["leaderboard"][2].set("rank", 40); });
    world.water(5);
    karma()->retrieveLeaderboard();
    world.pass(0.1);
    std::string lines;
    for (const LeaderboardEntryInfo& line : karma()->leaderboard())
        lines += concat({line.rank, " ", line.name, " ", line.karma, ", "});
    EXPECT_EQ(lines, "0 Olga 1500, 1 Myself 3, 2 Piet 3, ");
}

} // namespace
