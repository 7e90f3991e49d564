#include "base/Json.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/data/serialization/gizmos/GizmoInfoList.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct GizmoInfoTest : testing::Test {
    GizmoInfoTest() { CoreEngine::setCurrentTime({1'800'000'000'000}); }

    Ref<GizmoInfo> add(std::string_view key, int level = 1)
    {
        Ref<GizmoInfo> gizmo = player.addGizmoInfoByKey(key);
        gizmo->setGizmoLevel(level);
        return gizmo;
    }
    Ref<GizmoInfo> load(const Value& saved)
    {
        auto gizmo = make<GizmoInfo>();
        gizmo->deserialize(saved, context);
        return gizmo;
    }

    SmallWorld world;
    PlayerInfo& player = *world.player;
    RestoreContext context;
};

} // namespace

TEST_F(GizmoInfoTest, aRepeaterWorksUntilItNeedsMaterials)
{
    Ref<GizmoInfo> sprinkler = add("sprinkler");
    sprinkler->startOnMap();
    for (int use = 1; use <= 2; ++use) {
        EXPECT_TRUE(sprinkler->isWorking());
        world.pass(600);
        EXPECT_TRUE(sprinkler->isGizmoCollectReady());
        sprinkler->collectGizmoItem();
        EXPECT_EQ(player.coins(), use * 10);
    }
    EXPECT_TRUE(sprinkler->needsMaintenance());
    EXPECT_FALSE(sprinkler->isInMaintenance());

    world.count(Events::RESUPPLY);
    sprinkler->startMaintenance();
    EXPECT_TRUE(sprinkler->isInMaintenance());
    EXPECT_EQ(world.count(Events::RESUPPLY), 1);
    world.pass(60);
    EXPECT_EQ(sprinkler->useCount(), 0);
    EXPECT_TRUE(sprinkler->isWorking());
}

TEST_F(GizmoInfoTest, aContraptionRunsWhenItIsFed)
{
    Ref<GizmoInfo> press = add("press");
    EXPECT_FALSE(press->hasInputItems());
    player.addBudToStash("mint", 2);
    EXPECT_TRUE(press->hasInputItems());
    press->startContraption();
    EXPECT_EQ(world.sent("contraption").at(0)["hashId"], Value("mint_2:"));
    press->reduceAnyGizmoTime(0.5, 10);
    world.pass(50);
    EXPECT_EQ(press->collectGizmoItem()->item, "wood");
    EXPECT_EQ(player.getNumOfStorageItem("wood"), 1);
    EXPECT_FALSE(press->isWorking());
}

TEST_F(GizmoInfoTest, cardsAndCoinsLiftItsLevelAndEndItsRun)
{
    player.setLevel(2);
    Ref<GizmoInfo> sprinkler = add("sprinkler", 0);
    EXPECT_FALSE(sprinkler->canUpgrade());
    player.addCards("sprinkler", 4);
    player.addCurrency("coins", 60, {});
    EXPECT_TRUE(sprinkler->canUpgrade());
    sprinkler->upgradeGizmo();
    sprinkler->startOnMap();
    sprinkler->upgradeGizmo();
    EXPECT_EQ(sprinkler->gizmoLevel(), 2);
    EXPECT_EQ(player.coins(), 10);
    EXPECT_FALSE(player.hasCards("sprinkler", 1));
    world.tick();
    EXPECT_TRUE(sprinkler->isGizmoCollectReady());
    EXPECT_EQ(world.sent("gizmo_upgrade").size(), 2U);
}

TEST_F(GizmoInfoTest, anUpgradeToMoreRunsEndsTheResupplyOrTheWaitForIt)
{
    Ref<GizmoInfo> sprinkler = add("sprinkler");
    as<GizmoTileInfo>(player.homeIsometricGridInfo()->addMapItem("sprinkler", 1, 1))
        ->setInstanceId(sprinkler->instanceId());
    player.addCards("sprinkler", 6);
    player.addCurrency("coins", 100, {});
    sprinkler->startOnMap();
    for (int run = 0; run < 2; ++run) {
        world.pass(600);
        sprinkler->collectGizmoItem();
    }
    ASSERT_TRUE(sprinkler->needsMaintenance());
    sprinkler->upgradeGizmo();
    EXPECT_TRUE(sprinkler->isWorking());

    sprinkler->setGizmoLevel(1);
    sprinkler->startMaintenance();
    sprinkler->upgradeGizmo();
    world.tick();
    EXPECT_FALSE(sprinkler->isGizmoCollectReady());
    EXPECT_EQ(sprinkler->useCount(), 0);
    EXPECT_TRUE(sprinkler->isWorking());
}

TEST_F(GizmoInfoTest, offTheMapItsTimeStandsStill)
{
    Ref<GizmoInfo> sprinkler = add("sprinkler");
    auto map = player.homeIsometricGridInfo();
    as<GizmoTileInfo>(map->addMapItem("sprinkler", 1, 1))->setInstanceId(sprinkler->instanceId());
    EXPECT_TRUE(sprinkler->getIsPlaced());
    sprinkler->startOnMap();
    world.pass(100);
    map->removeGizmo(sprinkler);
    EXPECT_FALSE(sprinkler->getIsPlaced());

    const Value saved = sprinkler->serialize();
    world.pass(10000);
    EXPECT_EQ(load(saved)->gizmoTime()->timeLeftInSeconds(), 500);
    world.pass(1000);
    EXPECT_FALSE(sprinkler->isGizmoCollectReady());
    sprinkler->startOnMap();
    world.pass(500);
    EXPECT_TRUE(sprinkler->isGizmoCollectReady());
}

TEST_F(GizmoInfoTest, aForgedGizmoBecomesAPoorOne)
{
    Value forged = add("press")->serialize();
    forged.set("dataId", "sprinkler");
    Ref<GizmoInfo> loaded = load(forged);
    EXPECT_EQ(loaded->data()->key(), "brochizmo");
    EXPECT_EQ(world.sent("error").size(), 1U);
    EXPECT_EQ(loaded->hash(), loaded->createSignature());

    forged.remove("hash");
    EXPECT_EQ(load(forged)->data()->key(), "brochizmo");
    context.areUnsignedAllowed = true;
    EXPECT_EQ(load(forged)->data()->key(), "sprinkler");
    context = {.isOwn = false};
    forged.set("hash", "a friend's");
    EXPECT_EQ(load(forged)->data()->key(), "sprinkler");
}

TEST_F(GizmoInfoTest, thereIsOneOfAKindAndUnknownKindsAreSavedBack)
{
    add("sprinkler");
    player.addGizmoInfoByKey("sprinkler");
    EXPECT_EQ(player.gizmos()->length(), 1);
    EXPECT_EQ(world.sent("error").at(0)["reason"], Value("Attempted to add duplicate Gizmo sprinkler"));

    Value saved = player.gizmos()->serialize();
    saved["list"].push(parseJson(R"({"dataId": "teleporter", "instanceId": 5, "level": 4})"));
    auto loaded = make<GizmoInfoList>();
    loaded->deserialize(saved, context);
    EXPECT_EQ(loaded->length(), 1);
    EXPECT_EQ(toJson(loaded->serialize()), toJson(saved));

    EXPECT_EQ(loaded->nextInstanceId(), 2);
    loaded->removeItem(loaded->getItem(0));
    EXPECT_EQ(loaded->nextInstanceId(), 1);
    loaded->dispose();
}

TEST_F(GizmoInfoTest, cardsOfMergedGizmosAreOfferedUntilTheyArrive)
{
    Value old = add("sprinkler")->serialize();
    old.set("gizmoDataTransform", Value::list({3}));
    Ref<GizmoInfo> loaded = load(old);
    ASSERT_EQ(world.messages->queued.size(), 1U);
    const Value reward = world.messages->queued[0]["rewards"];
    EXPECT_EQ(reward["quantity"], Value(1 + 3 + 5));
    EXPECT_TRUE(loaded->serialize().has("gizmoDataTransform"));

    player.award(make<AwardData>(reward), {.source = "gizmoDataTransform"});
    EXPECT_FALSE(loaded->serialize().has("gizmoDataTransform"));
}

TEST_F(GizmoInfoTest, twoThatShareAnInstanceIdBothGoOn)
{
    context.areUnsignedAllowed = true;
    auto list = make<GizmoInfoList>();
    list->deserialize(parseJson(R"({"list": [{"dataId": "sprinkler", "instanceId": 1, "level": 1},
        {"dataId": "press", "instanceId": 1, "level": 1}]})"),
        context);
    ASSERT_EQ(list->length(), 2);
    EXPECT_FALSE(list->getItem(1)->isDisposed());
    list->dispose();
}
