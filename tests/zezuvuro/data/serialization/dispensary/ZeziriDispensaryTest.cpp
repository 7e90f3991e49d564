#include "zezuvuro/data/serialization/dispensary/ZeziriDispensary.h"
#include "corvex/Corvex.h"
#include "tests/support/SmallWorld.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct ZeziriDispensaryTest : testing::Test {
    ZeziriDispensaryTest() { settings.set("zodavRolloverTime", CoreEngine::currentTime().millis + 3600000); }
    ~ZeziriDispensaryTest() override { shop->dispose(); }

    /// All that is for sale, each once.
    std::set<std::string> items()
    {
        std::set<std::string> ids;
        for (const auto& slot : shop->dispensary()->slots())
            ids.insert(slot->itemId());
        return ids;
    }

    SmallWorld world;
    Value settings = Corvex::properties().gameSettings;
    Ref<ZeziriDispensary> shop = make<ZeziriDispensary>(*world.player);
};

} // namespace

TEST_F(ZeziriDispensaryTest, aNewShopFillsItsShelvesAtOnce)
{
    shop->deserialize({});
    EXPECT_EQ(shop->dispensary()->upgradeLevel(), 2);
    EXPECT_EQ(items(), std::set<std::string>{""});
    shop->isVisited = true;
    world.tick();
    EXPECT_EQ(shop->dispensary()->slots().size(), 6U);
    EXPECT_FALSE(items().contains(""));
    EXPECT_FALSE(items().contains("lotus")) << "The player's level is too low.";
    EXPECT_FALSE(shop->isVisited);
    EXPECT_EQ(shop->dispensary()->slots()[0]->quantity(), 1);
    EXPECT_EQ(shop->refresh()->timeLeftInSeconds(), 3600);

    shop->dispensary()->slots()[1]->sellTo("7", "Anna", "");
    world.pass(3600);
    EXPECT_EQ(shop->refresh()->timeLeftInSeconds(), 86400);
    EXPECT_FALSE(shop->dispensary()->slots()[0]->sold()) << "Neighbours do not buy here.";
    EXPECT_FALSE(shop->dispensary()->slots()[1]->sold()) << "There is something new.";
}

TEST_F(ZeziriDispensaryTest, sellsMaterialsAsOftenAsTheSettingsSay)
{
    world.define(R"({"tweakables": {"zodavDispensaryMaterialChance": 100}})");
    shop->deserialize({});
    world.tick();
    for (const auto& slot : shop->dispensary()->slots())
        EXPECT_TRUE(slot->isMaterial());
}

TEST_F(ZeziriDispensaryTest, aShelfStaysEmptyWhenThereIsNothingToSell)
{
    world.define(R"({"Item": {"mint": {"type": "stash"}, "flour": {"type": "stash"}}})");
    shop->deserialize({});
    world.tick();
    EXPECT_EQ(items(), std::set<std::string>{""});
    EXPECT_FALSE(shop->refresh()->finished());
}

TEST_F(ZeziriDispensaryTest, aSavedShopKeepsItsStockUntilTheNextRefill)
{
    shop->deserialize({});
    world.tick();
    const std::string first = shop->dispensary()->slots()[0]->itemId();
    Value saved = shop->serialize();
    shop->dispose();

    world.define(R"({"tweakables": {"zodavDispensarySlots": 4}})");
    shop = make<ZeziriDispensary>(*world.player);
    shop->deserialize(saved);
    world.tick();
    EXPECT_EQ(shop->dispensary()->slots().size(), 4U);
    EXPECT_EQ(shop->dispensary()->slots()[0]->itemId(), first);
    EXPECT_EQ(shop->refresh()->timeLeftInSeconds(), 3600);

    for (double end : {-1.0, CoreEngine::currentTime().seconds() + 2 * 86400}) {
        saved.set("refresh", end);
        shop->dispose();
        shop = make<ZeziriDispensary>(*world.player);
        shop->deserialize(saved);
        world.tick();
        EXPECT_EQ(shop->refresh()->timeLeftInSeconds(), 3600) << end;
    }
    EXPECT_EQ(world.sent("error").size(), 1U);
}
