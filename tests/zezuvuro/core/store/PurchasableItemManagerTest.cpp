#include "zezuvuro/core/store/PurchasableItemManager.h"

#include "corvex/Corvex.h"
#include "tests/support/ScriptedServices.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/event/Events.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

const std::string verificationUrl = "https://game.test/purchases/verify?";

struct StoreTest : testing::Test {
    StoreTest()
    {
        world.machine().billing = store;
        world.machine().network = network;
        for (const char* id : {"plantpot.gold", "gold2"})
            store->products.push_back({id, "A pot", "It shines.", 4.99, "4.99 $", "USD", "$"});
        Corvex::properties().purchasesSetupData = Value::record({{"verificationUrl", verificationUrl}});
        SaveManager::instance()->completeLoad();
    }
    /// The game starts with what the backend has saved last.
    void load(const Value& saved = nullptr)
    {
        world.backend->requests.clear();
        items->corvexPurchaser()->dispose();
        items->deserialize(saved);
        store->deliver();
    }
    void buy(const std::string& productId)
    {
        items->corvexPurchaser()->purchase(productId);
        store->deliver();
    }
    bool isAsked(const std::string& service) const
    {
        return std::ranges::count(world.backend->requests, service, &RecordedBackend::Call::service);
    }
    /// Takes the oldest request for a service off the list.
    RecordedBackend::Call take(const std::string& service)
    {
        std::vector<RecordedBackend::Call>& requests = world.backend->requests;
        const auto place = std::ranges::find(requests, service, &RecordedBackend::Call::service);
        if (place == requests.end())
            throw Error("Nobody asked for ", service);
        const RecordedBackend::Call call = *place;
        requests.erase(place);
        return call;
    }

    SmallWorld world;
    const Ref<device::ScriptedBilling> store = make<device::ScriptedBilling>();
    const Ref<device::ScriptedNetwork> network = make<device::ScriptedNetwork>();
    const Ref<PurchasableItemManager> items = PurchasableItemManager::instance();
};

TEST_F(StoreTest, aPaidPurchaseIsCountedOnceAndItsOrderKeptUntilTheSavedRecordHasIt)
{
    load();
    buy("gold2");
    take(verificationUrl).fail();
    EXPECT_EQ(world.player->getPurchaseCountForProductId("gold2"), 1);
    EXPECT_EQ(world.sent("purchase").size(), 1);
    ASSERT_TRUE(isAsked("service/saveUserData"));
    EXPECT_TRUE(isAsked("purchases/claim"));
    const Value saved = items->serialize();

    load(saved);
    take(verificationUrl).answer(Value::list({"t1"}));
    EXPECT_EQ(world.player->getPurchaseCountForProductId("gold2"), 1);
    EXPECT_THAT(items->corvexPurchaser()->openOrders(), IsEmpty());
    load(saved);
    EXPECT_FALSE(isAsked(verificationUrl));
}

TEST_F(StoreTest, aSaveThatNeverArrivedIsMadeGood)
{
    load();
    buy("gold2");
    take(verificationUrl).answer(Value::list({"t1"}));
    take("service/saveUserData").fail();

    load(); // The backend has the player as they were before.
    take(verificationUrl).answer(Value::list({"t1"}));
    EXPECT_EQ(toJson(items->serialize()["transactions"]), R"(["t1"])");
    EXPECT_TRUE(isAsked("service/saveUserData"));
    EXPECT_EQ(items->corvexPurchaser()->openOrders().size(), 1);
}

TEST_F(StoreTest, goodsComeAsMessagesOneClaimAfterTheOther)
{
    load();
    globalEvents()->dispatch(Events::GAME_READY);
    world.machine().window->activated.send();
    const auto claim = take("purchases/claim");
    EXPECT_FALSE(isAsked("purchases/claim"));
    claim.answer(parseJson(R"({"messages": {"5": {"type": "purchase", "messageId": 5}, "6": {"type": "global"}}})"));
    ASSERT_EQ(world.messages->queued.size(), 2);
    EXPECT_TRUE(world.messages->queued[0].has("initialClaim"));
    EXPECT_FALSE(world.messages->queued[1].has("initialClaim"));

    take("purchases/claim").fail();
    EXPECT_FALSE(isAsked("purchases/claim"));
    network->reachable = false;
    items->claimTransactions();
    EXPECT_FALSE(isAsked("purchases/claim"));
}

TEST_F(StoreTest, testPurchasesCountNowhere)
{
    Corvex::properties().purchasesSetupData.set("transactionCheck", "^GPA");
    load();
    buy("gold2");
    take(verificationUrl).answer(Value::list({"t1"}));
    EXPECT_EQ(world.player->purchaseCount(), 0);
    EXPECT_TRUE(isAsked("purchases/claim"));
}

TEST_F(StoreTest, thePipeIsPaidOutForATestPurchaseTooAndTheBackendHearsOfItAfterAFailedSave)
{
    world.define(R"({"PurchasableHardCurrency": {"pipe": {"category": "potbuckPipe"}}})");
    store->products.push_back({"pipe", "A pipe", "It is full.", 1.99, "1.99 $", "USD", "$"});
    Corvex::properties().purchasesSetupData.set("transactionCheck", "^GPA");
    load();
    CoreEngine::instance()->updatePotbuckPipeData(nullptr, Value::record({{"potbuckBalance", 12}}));
    const double before = world.player->zizazuvi();
    buy("pipe");
    take(verificationUrl).answer(Value::list({"t1"}));
    EXPECT_EQ(world.player->zizazuvi(), before + 12);
    EXPECT_EQ(world.player->getPotbuckPipeBalance(), 0);

    take("service/saveUserData").fail();
    SaveManager::instance()->save(true);
    EXPECT_EQ(toJson(take("service/saveUserData").params["potbuckPipeActions"]), R"(["purchase"])");
}

TEST_F(StoreTest, whoLacksZizazuviIsOfferedTheStarterPackUntilTheyHaveIt)
{
    world.define(R"({"PurchasableHardCurrency": {"starter": {"category": "starterPack"}}})");
    store->products.push_back({"starter", "A start", "A good one.", 0.99, "0.99 $", "USD", "$"});
    const auto accept = [&] {
        world.popups->popups.clear();
        world.dialogs->notEnoughZizazuvi(5);
        world.dialogs->dialogs.back().onDone();
        store->deliver();
        return world.popups->popups.at(0);
    };
    store->isWorking = false;
    load();
    EXPECT_EQ(accept().layout, "STORE_ELEMENT_ZIZAZUVI") << "Without a price there is no offer.";
    const auto messages = make<MessageManager>();
    messages->activate();
    messages->appendMessages(
        parseJson(R"({"starterPack": {"type": "starterPack", "messageId": "starterPack"}})"), true);
    EXPECT_EQ(world.popups->popups.size(), 1);

    store->isWorking = true;
    int answers = 0;
    world.dialogs->showStarterPackPopup(unowned([&](bool) { ++answers; }));
    const RecordedPopups::Popup offer = accept();
    EXPECT_EQ(answers, 1) << "Another offer took its place.";
    EXPECT_EQ(offer.layout, "starterPackPopup");
    items->loadItems();
    offer.gift.onClose();
    ASSERT_EQ(world.popups->popups.size(), 2);
    EXPECT_EQ(world.popups->popups[1].layout, "STORE_ELEMENT_ZIZAZUVI");

    world.player->addPurchaseSuccess("starter");
    EXPECT_EQ(accept().layout, "STORE_ELEMENT_ZIZAZUVI");
}

TEST_F(StoreTest, messagesWaitWhileTheStarterPacksPriceIsAwaited)
{
    world.define(R"({"PurchasableHardCurrency": {"starter": {"category": "starterPack"}}})");
    store->products.push_back({"starter", "A start", "A good one.", 0.99, "0.99 $", "USD", "$"});
    items->deserialize(nullptr); // Asks for the prices.
    const auto messages = make<MessageManager>();
    messages->activate();
    const auto append = [&](const char* json) { messages->appendMessages(parseJson(json), true); };
    append(R"({"starterPack": {"type": "starterPack", "messageId": "starterPack"}})");
    append(R"({"7": {"type": "global", "messageId": 7, "messageText": "Good morning"}})");
    EXPECT_TRUE(world.dialogs->dialogs.empty());

    store->deliver();
    ASSERT_EQ(world.popups->popups.size(), 1U);
    EXPECT_TRUE(world.dialogs->dialogs.empty());
    world.popups->popups[0].gift.onClose();
    ASSERT_EQ(world.dialogs->dialogs.size(), 1U);
    world.dialogs->dialogs[0].onDone();
    EXPECT_TRUE(messages->isViewed(7));
}

TEST_F(StoreTest, aProductThatThePlatformLacksCostsNoOtherItsPrice)
{
    world.define(R"({"PurchasableHardCurrency": {"lacking": {"category": "starterPack"}}})");
    load();
    items->loadItems(); // The player opens the store.
    buy("gold2");
    EXPECT_THAT(toText(take(verificationUrl).params["orders"]), testing::HasSubstr(R"("cost":4.99)"));
}

TEST_F(StoreTest, pricesComeFromTheStoreWhereThereIsOne)
{
    std::vector<std::string> ends;
    items->listen(PurchasableItemManager::storeInitComplete,
        unowned([&](Event& event) { ends.push_back(dynamic_cast<const StorePurchasableEvent&>(event).error()); }));
    load();
    items->loadItems();
    EXPECT_THAT(ends, ElementsAre("", ""));
    EXPECT_EQ(items->getItemByProductID("gold2")->vendorData->price(), 4.99);
    EXPECT_EQ(std::ranges::count(store->calls, "requestProducts"), 1);

    ends.clear();
    store->isWorking = false;
    load();
    EXPECT_THAT(ends, ElementsAre("The platform's store cannot be used."));
    EXPECT_TRUE(items->isLoadComplete());
    EXPECT_FALSE(items->getItemByProductID("gold2")->vendorData);

    store->isWorking = true;
    items->loadItems();
    items->loadItems();
    store->hangUp();
    world.machine().run(10'100);
    EXPECT_THAT(ends, ElementsAre(testing::_, "The platform's store does not answer."));
}

} // namespace
