#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "base/Json.h"
#include "corvex/events/Events.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/store/ChestOpener.h"
#include "zezuvuro/core/store/CornerStoreManager.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;

namespace {

struct FullStore : CornerStoreManager {
    bool isItemInStore(std::string_view) const override { return true; }
};

struct GachaChestTest : testing::Test {
    Ref<PurchasableItemData> product(std::string_view key)
    {
        return PurchasableItemManager::instance()->getItemByProductKey(key);
    }
    Value rewards(std::string_view json) { return Value::record({{"rewards", parseJson(json)}}); }
    std::size_t pending() { return chests->serialize()["pendingChests"].size(); }
    /// A screen closed, and another is on top.
    void reveal() { globalEvents()->dispatch(corvex::Events::SCREEN_LAYER_REVEALED); }

    SmallWorld world;
    PlayerInfo& player = *world.player;
    Ref<GachaChestInfo> chests = player.gachaChest();
    Ref<ChestOpener> opener = ChestOpener::instance();
};

} // namespace

TEST_F(GachaChestTest, opensOneChestAfterTheOther)
{
    chests->addPendingGachaChestFromStore(product("trunks"));
    EXPECT_EQ(pending(), 3U);
    reveal();
    ASSERT_EQ(world.backend->requests.size(), 1U) << "The second waits for the first.";
    EXPECT_EQ(world.backend->requests[0].params["gachaChestId"], Value("trunk"));

    world.backend->requests[0].answer(rewards(R"([{"type": "card", "item": "sprinkler", "quantity": 2},
        {"item": "coins", "quantity": 100}, {"item": "coins", "quantity": 50}])"));
    EXPECT_EQ(pending(), 2U);
    EXPECT_EQ(player.coins(), 150);
    EXPECT_TRUE(player.hasCards("sprinkler", 2));

    ASSERT_EQ(world.popups->chests.size(), 1U);
    const RecordedPopups::Chest& shown = world.popups->chests[0];
    EXPECT_EQ(shown.opened.productKey, "trunks");
    std::vector<std::string> items;
    for (const Ref<AwardData>& award : shown.opened.awards->getAwards())
        items.push_back(award->item);
    EXPECT_THAT(items, ElementsAre("coins", "sprinkler"));

    reveal();
    EXPECT_EQ(world.backend->requests.size(), 1U);
    shown.onReady(true);
    reveal();
    EXPECT_EQ(world.backend->requests.size(), 2U);
}

TEST_F(GachaChestTest, levelUpsWaitUntilTheChestWasSeen)
{
    chests->addPendingGachaChests("trunk", 1);
    world.backend->requests[0].answer(rewards("[]"));
    player.addExperience(60, "job");
    EXPECT_EQ(player.level(), 1);
    world.popups->chests[0].onReady(false);
    EXPECT_EQ(player.level(), 2) << "Nobody else would lift the block when there is no dialog.";
}

TEST_F(GachaChestTest, aChestThatCannotBeOpenedStaysForLater)
{
    std::vector<bool> ends;
    auto listener = make<EventDispatcher>();
    opener->listen(
        ChestOpener::COMPLETE, {listener, [&](Event& event) { ends.push_back(event.data()["success"].flag()); }});
    chests->addPendingGachaChests("trunk", 1);
    world.backend->requests[0].answer(Value::record());
    EXPECT_EQ(world.dialogs->dialogs.at(0).text, "DIALOG_NO_GACHA_CHEST_CONTENT");
    EXPECT_THAT(ends, ElementsAre(false));
    EXPECT_EQ(pending(), 1U);

    reveal(); // The message was closed.
    EXPECT_EQ(world.backend->requests.size(), 1U);
    reveal();
    EXPECT_EQ(world.backend->requests.size(), 2U);
}

TEST_F(GachaChestTest, aNoticeThatRevealsItsOwnLayerComesOnce)
{
    chests->addPendingGachaChests("trunk", 1);
    world.backend->requests[0].fail();
    world.popups->canShowChests = false;
    reveal(); // The notice has come in.
    world.popups->canShowChests = true;
    reveal(); // The player has closed it.
    EXPECT_EQ(world.backend->requests.size(), 1U);
    reveal();
    world.backend->requests.at(1).fail();
    EXPECT_EQ(world.dialogs->dialogs.size(), 1U) << "They know.";
    chests->addPendingGachaChests("trunk", 1);
    world.backend->requests.at(2).fail();
    EXPECT_EQ(world.dialogs->dialogs.size(), 2U);
}

TEST_F(GachaChestTest, aBusyDiskOfTheBackendRefusesNothing)
{
    chests->addPendingGachaChests("trunk", 1);
    world.backend->requests[0].answer(parseJson(R"({"error": "The disk is full.", "storageFailure": true})"));
    reveal();
    reveal();
    EXPECT_EQ(world.backend->requests.size(), 2U);
}

TEST_F(GachaChestTest, aChestThatWasWithdrawnKeepsNoOtherShut)
{
    world.popups->canShowChests = false;
    world.define(R"({"GachaChest": {"refused": {"art": "trunk"}}})");
    for (const char* chest : {"withdrawn", "refused", "trunk"})
        chests->addPendingGachaChests(chest, 1);
    world.popups->canShowChests = true;
    reveal();
    ASSERT_EQ(world.backend->requests.size(), 1U);
    EXPECT_EQ(world.backend->requests[0].params["gachaChestId"], Value("refused"));
    world.backend->requests[0].answer(parseJson(R"({"error": "There is no such chest."})"));
    reveal();
    reveal();
    ASSERT_EQ(world.backend->requests.size(), 2U);
    EXPECT_EQ(world.backend->requests[1].params["gachaChestId"], Value("trunk"));
    world.backend->requests[1].fail();
    reveal();
    reveal();
    EXPECT_EQ(world.backend->requests[2].params["gachaChestId"], Value("trunk")) << "It waits for the connection.";
    EXPECT_EQ(pending(), 3U);

    world.backend->requests[2].answer(rewards("[]"));
    world.popups->chests[0].onReady(true);
    reveal();
    reveal();
    EXPECT_EQ(world.backend->requests.size(), 3U) << "The same notice after each dialog would help nobody.";
    EXPECT_EQ(pending(), 2U);
}

TEST_F(GachaChestTest, waitsForAScreenThatSuitsIt)
{
    world.popups->canShowChests = false;
    chests->addPendingGachaChests("trunk", 1);
    EXPECT_TRUE(world.backend->requests.empty());
    world.popups->canShowChests = true;
    reveal();
    EXPECT_EQ(world.backend->requests.size(), 1U);
}

TEST_F(GachaChestTest, whatDoesNotFitGoesToTheGiftBox)
{
    chests->addPendingGachaChests("trunk", 1);
    world.backend->requests[0].answer(
        rewards(R"([{"item": "mint", "quantity": 21}, {"item": "wood", "quantity": 11}])"));
    EXPECT_EQ(player.giftItems().size(), 2U);
    opener->showInventoryFullDialog();
    EXPECT_TRUE(world.dialogs->dialogs.empty()) << "The chest is still being shown.";
    world.popups->chests[0].onReady(true);
    opener->showInventoryFullDialog();
    opener->showInventoryFullDialog();
    ASSERT_EQ(world.dialogs->dialogs.size(), 1U);
    EXPECT_EQ(world.dialogs->dialogs[0].text, "storage");
}

TEST_F(GachaChestTest, freeChestsShareTheirWait)
{
    Runtime::current().provide<CornerStoreManager>(make<FullStore>());
    Ref<PurchasableItemData> free = product("freeTrunk"), other = product("otherFreeTrunk");
    EXPECT_FALSE(chests->isAnyFreeChestAvailable()) << "The level is too low.";
    player.setLevel(2);
    EXPECT_TRUE(chests->isAnyFreeChestAvailable());
    EXPECT_FALSE(chests->canClaimFreeGachaChest(product("trunks")));

    chests->claimFreeGachaChest(free);
    EXPECT_FALSE(chests->canClaimFreeGachaChest(other));
    EXPECT_FALSE(chests->isAnyFreeChestAvailable());
    chests->reduceGachaChestCountdownTime(other, 0.5, 60, 600);
    EXPECT_EQ(chests->getGachaChestCountdown(free)->timeLeftInSeconds(), 3000);
    world.pass(3000);
    EXPECT_TRUE(chests->canClaimFreeGachaChest(free));
}

TEST_F(GachaChestTest, chestsAreSavedAndForgedOnesAreNot)
{
    world.popups->canShowChests = false;
    chests->addPendingGachaChestFromStore(product("trunks"));
    chests->addPendingGachaChests("trunk", 1);
    chests->claimFreeGachaChest(product("freeTrunk"));
    const Value saved = chests->serialize();
    EXPECT_EQ(saved["pendingChests"][3]["productId"], Value(nullptr));

    auto loaded = make<GachaChestInfo>();
    loaded->deserialize(saved);
    EXPECT_EQ(toJson(loaded->serialize()), toJson(saved));

    saved["pendingChests"][0].set("chestId", "golden");
    auto checked = make<GachaChestInfo>();
    checked->deserialize(saved);
    EXPECT_EQ(checked->serialize()["pendingChests"].size(), 3U);

    saved["pendingChests"].push(saved["pendingChests"][1].copy());
    auto refused = make<GachaChestInfo>();
    refused->deserialize(saved);
    EXPECT_EQ(refused->serialize()["pendingChests"].size(), 0U) << "Their number is signed as well.";
    for (const auto& other : {loaded, checked, refused})
        other->dispose();
}
