#include "tests/support/RoomWorld.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/data/static/VehicleData.h"
#include "zezuvuro/data/static/WorkerData.h"
#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CardCollectionScreen.h"
#include "zezuvuro/ui/screen/giftBox/GiftBoxScreen.h"
#include "zezuvuro/ui/screen/giftBox/gifts.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"
#include "zezuvuro/ui/screen/jobsScreen/JobsScreen.h"
#include "zezuvuro/ui/screen/stashScreen/StashScreen.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"
#include "zezuvuro/ui/screen/vehicleRentalScreen/VehicleRentalScreen.h"

#include <gtest/gtest.h>
#include <set>

using namespace zezuvuro;

namespace {

/// The van, Dezo and the raccoon: the game names them.
const std::set<std::string_view> known{"1", "30", "31"};

/// Without every second one, beginning with the first or the second.
Value withoutHalf(const Value& definitions, bool isFirst)
{
    Value left = Value::record();
    for (const auto& [key, definition] : definitions.entries()) {
        isFirst = !isFirst;
        if (isFirst || known.contains(key.text()))
            left.set(key, definition);
    }
    return left;
}

template <class Data> void giveOneOfEach(PlayerInfo& player, const char* type)
{
    for (const Ref<Data>& definition : allDefinitions<Data>())
        player.addGiftItem(type, definition->key(), 1, {.source = "credit"});
}

} // namespace

struct WithdrawnRewards : testing::TestWithParam<const char*> {};

TEST_P(WithdrawnRewards, costsThePlayerNothingElse)
{
    for (const bool isFirst : {false, true}) {
        bool isWithdrawn = false;
        const auto withdraw = [&](Value& reply) {
            if (isWithdrawn)
                reply["staticData"].set(GetParam(), withoutHalf(reply["staticData"][GetParam()], isFirst));
        };
        ScreenWorld world({.playedFarm = "level20", .beforeStart = [&](ScreenWorld& starting) {
                               starting.backend->amend("service/getGameSettings", withdraw);
                           }});
        giveOneOfEach<GizmoData>(*world.player(), "gizmo");
        giveOneOfEach<DecorationData>(*world.player(), "decoration");
        giveOneOfEach<WorkerData>(*world.player(), "slacker");
        giveOneOfEach<VehicleData>(*world.player(), "vehicle");
        giveOneOfEach<GachaChestData>(*world.player(), "gachaChest");
        giveOneOfEach<MysteryBoxPoolData>(*world.player(), "mysteryBox");
        isWithdrawn = true;
        world.log.allow("UnreadEntries"); // What cannot be read is kept, and saved back.
        world.restart();
        world.open<GiftBoxScreen>();
        world.pressBack();
        std::set<std::string> claimedTypes;
        for (const Ref<GiftItemInfo>& gift : std::vector(world.player()->giftItems()))
            if (!AwardableData::exists(gift->type(), gift->item())
                && claimedTypes.insert(std::string(gift->type())).second) {
                claimGift(gift, {});
                world.pass(1);
                world.pressBack();
                EXPECT_TRUE(gift->inGiftBox()) << gift->item();
            }
        world.open<StashScreen>();
        world.open<StorageScreen>();
        for (const char* tab : {"workersTabButton", "decorationsTabButton"})
            world.tap(tab);
        world.open<CardCollectionScreen>();
        world.open<JobsScreen>();
        world.open<CornerStore>();
        world.open<VehicleRentalScreen>();
        ZeScreenManager::instance()->openGrowOpScreen();
        world.pass(5);
    }
}

/// The host plays a newer game.
TEST_P(WithdrawnRewards, keepsNobodyFromVisitingThoseWhoHaveIt)
{
    const auto backend = make<InProcessBackend>();
    int host = 0;
    {
        ScreenWorld world({.playedFarm = "level20", .deviceId = "host", .backend = backend});
        host = world.player()->internalId();
        for (int newLevel = 0; newLevel < 5; ++newLevel) { // They have levels that only the host's game knows.
            world.player()->growOpFloors().front()->upgradeGenerator();
            world.player()->vehicles()->upgradeVehicle();
        }
        world.restart();
    }
    for (const bool isFirst : {false, true}) {
        ScreenWorld world({.farm = "level 20", .deviceId = "visitor", .backend = backend});
        backend->amend("service/getGameSettings", [&](Value& reply) {
            reply["staticData"].set(GetParam(), withoutHalf(reply["staticData"][GetParam()], isFirst));
        });
        world.log.allow("UnreadEntries");
        world.restart();
        for (const VisitOptions::Arrival arrival : {VisitOptions::homeMap, VisitOptions::growOp}) {
            loadAndVisitFriend({.platformId = concat({host}), .platform = "player", .arrival = arrival});
            world.waitUntil([] { return CoreEngine::isVisiting(); });
            world.pass(5);
            world.picture(concat({"visit_", GetParam(), arrival == VisitOptions::growOp}));
            EXPECT_EQ(ZeScreenManager::isHomeMapBare(), arrival == VisitOptions::homeMap);
            EXPECT_EQ(as<GrowOpScreen>(topScreen()) != nullptr, arrival == VisitOptions::growOp);
            returnHome();
            world.waitUntil([] { return !CoreEngine::isVisiting(); });
        }
        backend->amend("service/getGameSettings", [](Value&) {});
    }
}

INSTANTIATE_TEST_SUITE_P(, WithdrawnRewards,
    testing::Values("Decoration", "GachaChest", "Gizmo", "Item", "MysteryBoxPool", "Plant", "PurchasableSoftCurrency",
        "Quest", "Achievement", "Vehicle", "Worker", "Obstacle"),
    [](const auto& kind) { return std::string(kind.param); });

/// A typing error in the records of the very levels that the player has.
TEST(WithdrawnLevels, leaveTheirScreensUsable)
{
    std::vector<std::string> withdrawn;
    RoomWorld world({.playedFarm = "level20", .beforeStart = [&](ScreenWorld& starting) {
                         starting.backend->amend("service/getGameSettings", [&](Value& reply) {
                             for (const std::string& level : withdrawn)
                                 reply["staticData"]["Upgrade"].remove(level);
                             if (!withdrawn.empty()) // Nothing of this kind can be read.
                                 reply["staticData"].set("MysterySeedSettings", Value::record({{"settings", "?"}}));
                         });
                     }});
    for (const char* building : {"stash", "storage", "dispensary", "mill", "bakery", "dairy"})
        withdrawn.push_back(concat({building, UpgradeBuildingIdentifier::levelOn(*world.player(), building).value()}));
    for (const char* level : {"generator1", "growLight1", "waterPump2", "raccoon1"})
        withdrawn.push_back(level);
    world.restart();
    for (const char* building : {"stash", "storage", "dispensary", "mill", "bakery", "dairy"}) {
        UpgradeDialog::showDialog(building);
        world.pass(1);
        world.picture(concat({"withdrawn_level_", building}));
        world.pressBack();
    }
    for (const char* building : {"mill", "bakery", "dairy"}) {
        ContraptionDialog::open({world.player()->getContraption(building)});
        world.waitFor<ContraptionDialog>();
        world.picture(concat({"withdrawn_level_", building, "_inside"}));
        world.pressBack();
    }
    world.open<StashScreen>();
    world.picture("withdrawn_level_stash_inside");
    world.pressBack();
    world.enter();
    for (int panel = 0; panel < 4; ++panel)
        world.goTo(panel);
    world.picture("withdrawn_level_room");
}

TEST(WithdrawnLand, isNotForSaleWithoutItsInhabitant)
{
    MapWorld world({.farm = "level 8", .beforeStart = [](ScreenWorld& starting) {
                        starting.backend->amend("service/getGameSettings",
                            [](Value& reply) { reply["staticData"]["Worker"].remove("161"); });
                    }});
    world.tapTile(world.tile(-20, 36)); // The sign of the second land.
    EXPECT_TRUE(world.showsText("Nobody is selling this land at the moment"));
    world.picture("withdrawn_land");
}

TEST(WithdrawnLand, itsInhabitantComesBackWithTheirDefinition)
{
    bool isWithdrawn = false;
    MapWorld world(
        {.farm = "level 7\ngive currency coins 2000\ngive storage plank 3", .beforeStart = [&](ScreenWorld& starting) {
             starting.backend->amend("service/getGameSettings", [&](Value& reply) {
                 if (isWithdrawn)
                     reply["staticData"]["Worker"].remove("161");
             });
         }});
    world.map()->unlockLand(LandSegmentData::getLandSegment("1"));
    world.pass(1);
    ASSERT_TRUE(world.grid()->getTileByKey("161"));
    for (const bool isMissing : {true, false}) {
        isWithdrawn = isMissing;
        world.restart();
    }
    EXPECT_TRUE(world.grid()->getTileByKey("161")) << "Nobody can tap him any more.";
}
