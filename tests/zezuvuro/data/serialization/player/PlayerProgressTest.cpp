#include "tests/support/SmallWorld.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;

namespace {

struct PlayerProgressTest : testing::Test {
    /// "level" and changes of experience, in the order in which the game hears of them.
    std::vector<std::string> announcements()
    {
        std::vector<std::string> all;
        for (const auto& update : world.updates) {
            if (update->levelChanged)
                all.emplace_back("level");
            if (update->experienceChanged)
                all.push_back(concat({update->experienceChangedAmount, " ", update->experienceChangeSource}));
        }
        return all;
    }

    SmallWorld world;
    PlayerInfo& player = *world.player;
};

/// A level record beside the player's own, whose saved keys a test can read.
struct SavedProgress : PlayerProgress {
    explicit SavedProgress(PlayerInfo& player) : PlayerProgress(player) {}
    using PlayerProgress::restore;
    using PlayerProgress::save;
};

} // namespace

TEST_F(PlayerProgressTest, oneGainMayCompleteSeveralLevels)
{
    player.setLevel(3);
    world.forget();
    player.addExperience(260, "job");
    EXPECT_EQ(player.level(), 5);
    EXPECT_EQ(player.experience(), 10);
    EXPECT_THAT(announcements(), ElementsAre("level", "level", "-150 levelUp", "-100 levelUp", "260 job"));

    // There is no sixth level: experience just grows.
    player.addExperience(1000, "job");
    EXPECT_EQ(player.level(), 5);
    EXPECT_EQ(player.experience(), 1010);

    player.giveLevelRewards(4);
    EXPECT_TRUE(SaveManager::instance()->areSavesBlocked()) << "One block for each level.";
    player.giveLevelRewards(5);
    EXPECT_FALSE(SaveManager::instance()->areSavesBlocked());
}

TEST_F(PlayerProgressTest, levelUpsWaitWhileTheyAreBlocked)
{
    Ref<Hold> block = player.blockLevelUps();
    player.addExperience(60, "job");
    EXPECT_EQ(player.level(), 1);
    block = nullptr;
    EXPECT_EQ(player.level(), 2);
}

TEST_F(PlayerProgressTest, settingTheSameLevelIsNoChange)
{
    SaveManager::instance()->init("", "");
    player.setLevel(1);
    EXPECT_TRUE(world.updates.empty());
    EXPECT_FALSE(SaveManager::instance()->isFlaggedForSave());

    player.setLevel(3);
    EXPECT_EQ(player.mailListStatus(), PlayerInfo::MAIL_STATUS_SHOW);
    EXPECT_EQ(world.sent("level_up").size(), 1U);
}

TEST_F(PlayerProgressTest, aLevelWhoseRewardsWereNotTakenIsSavedAsNotReached)
{
    SavedProgress progress(player);
    progress.restore(Value::record({{"level", 3}, {"experience", 0}}));
    progress.addExperience(260, "job");
    EXPECT_EQ(progress.level(), 5);

    Value saved = Value::record();
    progress.save(saved);
    EXPECT_EQ(saved["level"], Value(3));
    EXPECT_EQ(saved["experience"], Value(260));

    SavedProgress loaded(player);
    loaded.restore(saved);
    loaded.checkForLevelUp();
    EXPECT_EQ(loaded.level(), 5) << "After a crash both levels come again, with their rewards.";

    progress.giveLevelRewards(4);
    progress.save(saved);
    EXPECT_EQ(saved["level"], Value(4));
    EXPECT_EQ(saved["experience"], Value(160));
}

TEST_F(PlayerProgressTest, whatAnUnrewardedLevelAllowedIsKeptAfterARestart)
{
    player.addExperience(50, "job");
    player.growOpFloors().front()->upgradeGenerator();
    const Value saved = player.serialize();
    EXPECT_EQ(saved["level"], Value(1)) << "the rewards of level 2 were not taken yet";

    world.load(parseJson(toJson(saved)));
    EXPECT_EQ(world.player->level(), 2);
    EXPECT_EQ(world.player->experience(), 0);
    EXPECT_EQ(world.player->growOpFloors().front()->generatorLevel(), 2);
}

TEST_F(PlayerProgressTest, aLevelTellsWhatItUnlocks)
{
    world.define(R"({"Upgrade": {
        "stash3": {"type": "stash", "level": 3, "unlockLevel": 2}, "raccoon2": {"type": "raccoon", "level": 2, "unlockLevel": 2}}})");
    auto keys = [&](int level, bool highestOnly) {
        std::vector<std::string> all;
        for (const Ref<IUnlockData>& unlock : player.getUnlocksForLevel(level, highestOnly))
            all.push_back(unlock->key());
        return all;
    };
    EXPECT_THAT(keys(2, true), ElementsAre("generator2", "stash3", "1", "sprinkler"));
    EXPECT_THAT(keys(2, false), ElementsAre("stash2", "generator2", "stash3", "1", "sprinkler"));
    EXPECT_THAT(keys(3, true), ElementsAre("lotus", "mill2")) << "The plant and its product have one key.";
    EXPECT_TRUE(player.hasUnlocksForLevel(3));
    EXPECT_FALSE(player.hasUnlocksForLevel(5));
}
