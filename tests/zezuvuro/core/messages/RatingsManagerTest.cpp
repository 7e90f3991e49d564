#include "zezuvuro/core/messages/RatingsManager.h"
#include "corvex/Corvex.h"
#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct Ratings : testing::Test {
    Ratings()
    {
        world.define(R"({"tweakables": {"ratingsPromptEnabled": true, "ratingsPromptMinimumLevel": 3,
            "ratingsPromptLaterDelay": 100, "ratingsPromptNewVersionDelay": 500}})");
        start("1.0");
    }
    /// The next start of the game, with this version.
    void start(const std::string& version)
    {
        Corvex::platformProperties().clientVersion = version;
        const Value saved = ratings->serialize();
        ratings->reset();
        ratings->deserialize(saved);
    }
    std::string check(bool forceOpen = false)
    {
        ratings->checkForRatingsPrompt(forceOpen);
        const auto popups = std::exchange(world.popups->popups, {});
        const auto dialogs = std::exchange(world.dialogs->dialogs, {});
        return !popups.empty() ? popups[0].gift.message : !dialogs.empty() ? dialogs[0].text : "";
    }

    SmallWorld world;
    const Ref<RatingsManager> ratings = RatingsManager::instance();
};

TEST_F(Ratings, askFromALevelOnAndAgainLater)
{
    EXPECT_EQ(check(), "");
    world.player->setLevel(3);
    SaveManager::instance()->save(true);
    EXPECT_EQ(check(), "RATINGS_DIALOG_CONTENT");
    EXPECT_TRUE(SaveManager::instance()->isFlaggedForSave()) << "The game may end under it.";
    ratings->setPromptState(RatingsManager::STATE_LATER);
    world.pass(99);
    EXPECT_EQ(check(), "");
    world.pass(1);
    EXPECT_EQ(check(), "RATINGS_DIALOG_CONTENT_NEW_VERSION");
}

TEST_F(Ratings, neverMeansOnlyWhenThePlayerAsks)
{
    world.player->setLevel(3);
    ratings->setPromptState(RatingsManager::STATE_NEVER);
    EXPECT_EQ(check(), "");
    EXPECT_EQ(check(true), "RATINGS_DIALOG_CONTENT");
}

TEST_F(Ratings, eachNewVersionIsRatedAnew)
{
    world.player->setLevel(3);
    check();
    ratings->setRating(5);
    world.pass(1000);
    EXPECT_EQ(check(), "");
    EXPECT_EQ(check(true), "RATINGS_DIALOG_THANKS_CONTENT");
    start("1.1");
    EXPECT_EQ(check(), "") << "They have only begun to play it.";
    world.pass(500);
    EXPECT_EQ(check(), "RATINGS_DIALOG_CONTENT_NEW_VERSION");
}

} // namespace
