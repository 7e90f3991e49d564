#include "tests/support/FarmScript.h"
#include "tests/support/GameContent.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/transform/transforms.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

namespace {

const GameContent& content()
{
    return GameContent::read();
}

constexpr const char* richFarm = R"(
    level 20
    give currency coins 100000
    give currency zizazuvi 500
    give storage wood 20
    give stash giggle_mint 10
    land 1
    build mill
    build mill
    build bakery
    build stash
    plot
    plant giggle_mint 0
    plant wheatever 1
    wait 2h
)";

/// All keys whose values differ, with both.
std::string difference(const Value& before, const Value& after)
{
    std::string text;
    for (const auto& [key, value] : before.entries())
        if (toJson(value) != toJson(after[key]))
            text += concat({key.text(), ": ", toJson(value), "\n  became ", toJson(after[key]), "\n"});
    return text;
}

TEST(PlayerRecord, comesBackAsItWasSaved)
{
    SmallWorld world(content().settings);
    world.load(content().newPlayer.copy());
    FarmScript::run(world, richFarm);
    const Value before = world.player->serialize();
    world.restart();
    EXPECT_EQ(difference(before, world.player->serialize()), "");
}

TEST(PlayerRecord, ofANewPlayerIsAFarmToPlayOn)
{
    SmallWorld world(content().settings);
    world.load(content().newPlayer.copy());
    const PlayerInfo& player = *world.player;
    EXPECT_TRUE(player.isNew);
    EXPECT_GT(player.coins(), 0);
    EXPECT_EQ(player.getPlotInfo(FloorIndex{0}, 0)->hasPlant(), false);
    EXPECT_GT(player.homeIsometricGridInfo()->getTileCountByKey("growOp"), 0);
    EXPECT_EQ(player.getContraption("raccoon")->level(), 1);
    EXPECT_EQ(player.dailyRewardChain().size(), 7);
}

} // namespace
