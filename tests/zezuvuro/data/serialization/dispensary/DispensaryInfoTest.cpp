/*
 * Follows goods put up for sale in a dispensary slot until a player or the neighbour buys them and
 * the owner clears the slot. After 3600 seconds without a buyer, a tick asks the backend for
 * pending actions, and its answer decides whether the neighbour buys. The fake backend keeps its
 * requests, so each test chooses when and how they are answered.
 */
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "base/Json.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/SmallWorld.h"

using namespace zezuvuro;

namespace {

struct DispensaryInfoTest : testing::Test {
    DispensaryInfoTest()
    {
        dispensary->addSlot();
        dispensary->addSlot();
        // The slot can only be fetched here, after the calls above have made sure that a second
        // one exists.
        slot = dispensary->slots()[1];
    }

    SmallWorld world;
    Ref<DispensaryInfo> dispensary = world.player->dispensary();
    Ref<DispensarySlotInfo> slot;
};

} // namespace

TEST_F(DispensaryInfoTest, aSaleWaitsForABuyerAndThenForItsOwner)
{
    slot->addSaleItem("mint", 5, 20, false);
    EXPECT_TRUE(dispensary->hasSaleItem());
    EXPECT_TRUE(slot->isPlant());
    EXPECT_TRUE(world.updates.back()->dispensarySlotInfoChanged);

    slot->sellTo("friend-7", "Lotta", "lotta.png");
    EXPECT_FALSE(dispensary->hasSaleItem());
    EXPECT_TRUE(dispensary->hasSoldSlot());
    // One second past the hour, when an unsold item would have led to a request.
    world.pass(3601);
    world.tick();
    EXPECT_TRUE(world.backend->requests.empty()) << "It has a buyer.";

    slot->removeSaleItem();
    EXPECT_FALSE(dispensary->hasSoldSlot());
    EXPECT_EQ(slot->price(), 0);
    EXPECT_THROW(slot->addSaleItem("unicorn", 1, 1, false), Error);
}

TEST_F(DispensaryInfoTest, aNeighbourBuysWhatNobodyTook)
{
    slot->addSaleItem("mint", 5, 20, true);
    slot->setAdId(33);
    world.pass(3600);
    EXPECT_FALSE(slot->sold()) << "Another player may have bought it: the backend is asked first.";
    world.tick();
    ASSERT_EQ(world.backend->requests.size(), 1U);
    EXPECT_EQ(world.backend->requests[0].service, "service/getPendingActions");
    // An empty record reports no other buyer, so the neighbour zodav takes the goods, and a second
    // request carries the ad's id.
    world.backend->requests[0].answer(Value::record());
    ASSERT_TRUE(slot->sold());
    EXPECT_EQ(slot->soldTo()->id, "zodav");
    EXPECT_EQ(world.backend->requests.at(1).params["adId"], Value(33));
}

TEST_F(DispensaryInfoTest, aLateAnswerDoesNotSellWhatWasPutUpMeanwhile)
{
    slot->addSaleItem("mint", 5, 20, false);
    world.pass(3600);
    world.tick();
    slot->removeSaleItem();
    // Item and amount are the same as before and only the price differs, so the open request must
    // be tied to the sale it was made for, not to the slot or its goods.
    slot->addSaleItem("mint", 5, 99, false);
    LogRecorder log;
    world.backend->requests.at(0).fail();
    EXPECT_FALSE(slot->sold());
}

TEST_F(DispensaryInfoTest, isSavedWithItsSales)
{
    dispensary->upgrade();
    dispensary->unlockSlotByZizazuvi();
    dispensary->resetAdCooldown();
    for (const auto& each : dispensary->slots())
        each->addSaleItem("wood", 1, 7, false);
    // One slot is sold while the others still wait, so the comparison covers both kinds of sale.
    slot->sellTo("zodav", "Zodav", "");
    const Value saved = dispensary->serialize();
    auto loaded = make<DispensaryInfo>(*world.player);
    loaded->deserialize(saved);
    EXPECT_EQ(toJson(loaded->serialize()), toJson(saved));

    // An end time of -1 is replaced on loading by a full day, 86400 seconds, instead of counting
    // as a sale that has already run out.
    saved["slots"][0].set("saleEndTime", -1);
    auto repaired = make<DispensaryInfo>(*world.player);
    repaired->deserialize(saved);
    EXPECT_EQ(repaired->slots()[0]->npcSaleTime()->timeLeftInSeconds(), 86400);
    loaded->dispose();
    repaired->dispose();
}
