#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"
#include "base/Json.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct MysteryBoxInfoTest : testing::Test {
    std::string failureOf(std::string_view boxId)
    {
        try {
            boxes->getMysteryBoxReward(boxId);
        } catch (const Error& error) {
            return error.message();
        }
        return "";
    }

    SmallWorld world;
    Ref<MysteryBoxInfo> boxes = world.player->mysteryBox();
};

} // namespace

TEST_F(MysteryBoxInfoTest, aDrawIsCountedAndGrantsNothing)
{
    world.player->setLevel(5);
    world.pass(7.5);
    Ref<AwardData> award = boxes->openMysteryBox("surprise", "purchase");
    EXPECT_EQ(award->item, "coins");
    EXPECT_EQ(award->quantity(), 10) << "2 for each level.";
    EXPECT_TRUE(award->isJackpot);
    EXPECT_EQ(world.player->coins(), 0);
    EXPECT_EQ(world.sent("crateReward").at(0)["crateName"], Value("surprise"));

    boxes->getMysteryBoxReward("surprise");
    EXPECT_EQ(boxes->rewards.find("coins")->count, 2);
    EXPECT_EQ(boxes->rewards.find("coins")->time, CoreEngine::currentTime().seconds());

    const Value saved = boxes->serialize();
    auto loaded = make<MysteryBoxInfo>();
    loaded->deserialize(saved);
    EXPECT_EQ(toJson(loaded->serialize()), toJson(saved));
}

TEST_F(MysteryBoxInfoTest, saysWhenABoxHasNothingToGive)
{
    world.define(R"({
        "MysteryBoxPool": {"empty": {"title": "", "style": "", "entries": []},
            "lost": {"title": "", "style": "", "entries": [{"id": "nowhere"}]},
            "heldBack": {"title": "", "style": "", "entries": [{"id": "heldBack"}]}},
        "MysteryBoxRewardPool": {"heldBack": {"entries": [{"id": "coins", "weight": 0}]}}})");
    EXPECT_EQ(failureOf("none"), "MysteryBoxPoolData data for type: none does not exist");
    for (const char* box : {"empty", "lost", "heldBack"})
        EXPECT_EQ(failureOf(box), "No MysteryBoxPool entries available") << box;
    EXPECT_TRUE(boxes->rewards.isEmpty());
}

TEST_F(MysteryBoxInfoTest, leavesOutWhatWasWithdrawn)
{
    world.define(R"({
        "MysteryBoxPool": {"mixed": {"title": "", "style": "", "entries":
            [{"id": "nowhere", "weight": 99}, {"id": "hats", "weight": 99}, {"id": "mixed"}]}},
        "MysteryBoxRewardPool": {"hats": {"entries": [{"id": "hat"}]},
            "mixed": {"entries": [{"id": "unicorn", "weight": 99}, {"id": "hat", "weight": 99}, {"id": "coins"}]}},
        "MysteryBoxReward": {"hat": {"type": "decoration", "item": "hat", "minQuantity": 1, "maxQuantity": 1}}})");
    for (int box = 0; box < 20; ++box)
        EXPECT_EQ(boxes->getMysteryBoxReward("mixed")->item, "coins");
}

TEST_F(MysteryBoxInfoTest, anAwardedBoxIsOpenedAtOnce)
{
    make<ItemObject>("surprise", 2)->award("collectGizmo", "");
    EXPECT_EQ(world.player->coins(), 4);
    EXPECT_TRUE(world.player->giftItems().empty());
}
