#include "base/Json.h"
#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct SavedHistory : PlayerHistory {
    explicit SavedHistory(PlayerInfo& player) : PlayerHistory(player) {}
    using PlayerHistory::restore;
    using PlayerHistory::save;
};

} // namespace

TEST(PlayerHistory, countsPurchasesByProductAndCategory)
{
    SmallWorld world;
    SavedHistory history(*world.player);
    for (std::string_view product : {"plantpot.gold", "gold2", "gold2", "trunks"})
        history.addPurchaseSuccess(product);
    EXPECT_EQ(history.purchaseCount(), 4);
    EXPECT_EQ(history.getPurchaseCountForProductId("gold2"), 2);
    EXPECT_EQ(history.getPurchaseCountForProductId("silver"), 0);
    EXPECT_EQ(history.getPurchaseCountForCategory("goldenPot"), 3);

    Value saved = Value::record(), again = Value::record();
    history.save(saved);
    EXPECT_EQ(toJson(saved["purchaseCounts"]), R"({"_":0,"plantpot.gold":1,"gold2":2,"trunks":1})");
    SavedHistory loaded(*world.player);
    loaded.restore(saved, {});
    loaded.save(again);
    EXPECT_EQ(toJson(again), toJson(saved));
}

TEST(PlayerHistory, theBackendCanSwitchSplitFilesOffForAPlayer)
{
    SmallWorld world;
    SavedHistory history(*world.player);
    EXPECT_FALSE(history.canUseSplitWorkerFiles());
    world.define(R"({"tweakables": {"splitWorkerFilesEnabled": true, "splitDecorationFilesEnabled": true}})");
    EXPECT_TRUE(history.canUseSplitWorkerFiles());
    history.restore(Value::record({{"disableSplitWorkerFiles", true}}), {});
    EXPECT_FALSE(history.canUseSplitWorkerFiles());
    EXPECT_TRUE(history.canUseSplitDecorationFiles());
}
