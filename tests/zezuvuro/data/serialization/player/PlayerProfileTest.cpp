#include "base/Json.h"
#include "corvex/Corvex.h"
#include "tests/support/SmallWorld.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;

namespace {

struct SavedProfile : PlayerProfile {
    explicit SavedProfile(PlayerInfo& player) : PlayerProfile(player) {}
    using PlayerProfile::restore;
    using PlayerProfile::save;
};

struct PlayerProfileTest : testing::Test {
    SmallWorld world;
    PlayerInfo& player = *world.player;
};

} // namespace

TEST_F(PlayerProfileTest, theIdentityTellsOfALinkedAccount)
{
    player.loadIdentityInfo(parseJson(
        R"({"uid": "17", "firstName": "Lotta", "platformId": "p1", "platforms": {"facebook": ["fb1", "fb2"]}})"));
    EXPECT_EQ(player.internalId(), 17);
    EXPECT_EQ(player.lastName(), "");
    EXPECT_TRUE(player.linkedToFacebook());
    EXPECT_EQ(Corvex::platformProperties().socialPlatformUserId, "fb1");

    player.loadIdentityInfo(parseJson(R"({"uid": 17, "platforms": []})"));
    EXPECT_FALSE(player.linkedToFacebook());
    EXPECT_EQ(Corvex::platformProperties().socialPlatformUserId, "");
}

TEST_F(PlayerProfileTest, blockingTwiceKeepsOneEntryButIsToldTwice)
{
    for (bool isBlocked : {true, true, false, false}) {
        player.setBlockedUser(5, isBlocked);
        EXPECT_EQ(player.userIsBlocked(5), isBlocked);
    }
    EXPECT_EQ(world.updates.size(), 4U);
    EXPECT_EQ(world.updates[0]->blockedUserId, 5);
    EXPECT_EQ(world.sent("block").size(), 2U);
}

TEST_F(PlayerProfileTest, isSavedAndReadWithItsDefaults)
{
    SavedProfile profile(player);
    profile.restore(Value::record({{"messagingPermission", nullptr}, {"blockedUsers", Value::list({"3", 4})}}), {});
    EXPECT_EQ(profile.messagingPermission(), PlayerInfo::MESSAGING_PERMISSION_DEFAULT);
    EXPECT_THAT(profile.blockedUsers(), ElementsAre(3, 4));
    EXPECT_EQ(profile.farmName(), "DEFAULT_FARM_NAME");
    EXPECT_EQ(profile.population(), 1);

    profile.setFarmName("Fern Gully");
    profile.following = {7, 8};
    profile.karmaTrophies = {{"gold", 2}};
    profile.lastContestEntryInfo = parseJson(R"({"name": "Lotta", "karma": 3})");
    Value saved = Value::record(), again = Value::record();
    profile.save(saved);
    SavedProfile loaded(player);
    loaded.restore(saved, {});
    loaded.save(again);
    EXPECT_EQ(toJson(again), toJson(saved));

    SavedProfile visited(player);
    RestoreContext visit;
    visit.isOwn = false;
    visited.restore(saved, visit);
    EXPECT_EQ(visited.followingCount(), 0) << "Whom others follow is their own affair.";
    EXPECT_EQ(visited.farmName(), "Fern Gully");
}
