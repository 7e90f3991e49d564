#include "corvex/Corvex.h"
#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct PlayerRolloversTest : testing::Test {
    void setRollover(std::string_view setting, double secondsFromNow)
    {
        Corvex::properties().gameSettings.set(setting, CoreEngine::currentTime().millis + secondsFromNow * 1000);
    }

    SmallWorld world;
    PlayerInfo& player = *world.player;
};

struct SavedRollovers : PlayerRollovers {
    explicit SavedRollovers(PlayerInfo& player) : PlayerRollovers(player) { setUp(); }
    ~SavedRollovers() { release(); }
    using PlayerRollovers::restore;
    using PlayerRollovers::save;
};

} // namespace

TEST_F(PlayerRolloversTest, aRolloverComesAtTheSameTimeEachDay)
{
    for (auto [secondsFromNow, wait] : {std::pair(60, 60), {0, 86400}, {-100, 86300}, {-3 * 86400 - 100, 86300}}) {
        setRollover("zodavRolloverTime", secondsFromNow);
        EXPECT_EQ(PlayerRollovers::secondsToRollover("zodavRolloverTime"), wait) << secondsFromNow;
    }
    EXPECT_EQ(PlayerRollovers::secondsToRollover("nobodySaid"), 86400);
}

TEST_F(PlayerRolloversTest, whatCountsByTheDayStartsAnew)
{
    setRollover("zodavRolloverTime", 60);
    world.define(R"({"tweakables": {"starterPackDailyEnabled": 1}})");
    SavedRollovers rollovers(player);
    rollovers.restore(Value::record({{"videoAdViews", 3}, {"dailyMysterySeedsPurchased", 2},
                          {"mysterySeedsRefresh", -1}, {"mailListRefresh", -1}}),
        {});
    EXPECT_EQ(rollovers.videoAdViews, 3);
    world.tick();
    EXPECT_EQ(rollovers.videoAdViews, 0);
    EXPECT_EQ(rollovers.dailyMysterySeedsPurchased, 0);
    EXPECT_TRUE(rollovers.canShowDailyStarterPack());

    Value saved = Value::record();
    rollovers.save(saved);
    EXPECT_EQ(saved["mysterySeedsRefresh"], Value(CoreEngine::currentTime().seconds() + 60));
    EXPECT_EQ(saved["mailListRefresh"], Value(-1));
}

TEST_F(PlayerRolloversTest, theNewsletterIsOfferedFromALevelOnAndAgainAfterDays)
{
    SavedRollovers rollovers(player);
    rollovers.restore(Value::record(), {});
    world.tick();
    EXPECT_EQ(rollovers.mailListStatus(), "") << "The level is too low.";
    player.setLevel(3);
    world.pass(7 * 86400);
    EXPECT_EQ(rollovers.mailListStatus(), PlayerInfo::MAIL_STATUS_SHOW);
}
