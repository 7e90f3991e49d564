#include "corvex/purchases/CorvexPurchaseManager.h"

#include "base/Convert.h"
#include "base/Json.h"
#include "corvex/purchases/PurchaseEvents.h"
#include "corvex/purchases/StoredOrders.h"
#include "corvex/remote/http/Request.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/ScriptedServices.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

using namespace corvex;
using device::BillingFailure;
using device::BillingPurchase;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Grants the goods of each order once, and then answers. Each is a step, as the store's are.
struct GrantingBackend {
    bool isReachable = true;
    /// In place of the ids that it has dealt with.
    std::optional<std::string> reply;
    std::vector<std::string> grantedIds;
    std::vector<std::string> requests;
    std::deque<std::function<void()>> steps;

    void verify(const Value& params, Request::Handler onSuccess, Request::Handler onFailure)
    {
        requests.push_back(toText(params["userId"]) + ":");
        const Value orders = parseJson(params["orders"].text());
        for (const auto& [id, order] : orders.entries())
            requests.back() += " " + std::string(id);
        steps.push_back([=, this] {
            Ref<JSONResponse> response = make<JSONResponse>();
            if (!isReachable) {
                response->setError("streamError: no connection");
                steps.push_back([=] { onFailure(*response); });
                return;
            }
            Value dealtWith = Value::list();
            for (const auto& [id, order] : orders.entries()) {
                if (std::ranges::find(grantedIds, std::string(id)) == grantedIds.end())
                    grantedIds.emplace_back(id);
                dealtWith.push(id);
            }
            response->setParams(reply.value_or(toJson(dealtWith)));
            steps.push_back([=] { onSuccess(*response); });
        });
    }
};

/// The program from its start to its end, which may come at any moment. It is a game that saves at once.
struct Program : EventDispatcher {
    Program(device::Device& device, GrantingBackend& backend, std::set<std::string>& savedRecord, std::string userId)
        : runtime(&device), loadedRecord(savedRecord)
    {
        for (const std::string_view type : {CorvexPurchaseEvent::PURCHASE_FAILED, CorvexPurchaseEvent::VERIFY_FINISHED})
            store->listen(type, {this, [&, this](Event& event) {
                                     const auto& purchase = dynamic_cast<const CorvexPurchaseEvent&>(event);
                                     events.push_back(concat({event.type().text(), " ",
                                         purchase.productData()->productId(), " ", purchase.statusCode()}));
                                     if (event.type() == CorvexPurchaseEvent::VERIFY_FINISHED)
                                         savedRecord.insert(purchase.transactionId());
                                     forgetOrders();
                                 }});
        store->setMakeVerifyRequestFunction(
            {this, [&](const Value& params, Request::Handler onSuccess, Request::Handler onFailure) {
                 backend.verify(params, onSuccess, onFailure);
             }});
        store->init("Test", std::move(userId), Value::record({{"publicKey", "the store's key"}}));
        store->start();
    }
    ~Program() override { dispose(); }

    void forgetOrders()
    {
        for (const auto& order : store->openOrders())
            if (order.isAnswered && loadedRecord.contains(order.transactionId))
                store->forgetOrder(order.transactionId);
    }

    Runtime runtime;
    const Ref<IPurchaseManager> store = CorvexPurchaseManager::instance();
    const std::set<std::string> loadedRecord;
    std::vector<std::string> events;
};

struct World {
    World()
    {
        device.billing = store;
        store->products = {{"pot", "A pot", "Holds a plant.", 1.99, "1.99 $", "USD", "$"},
            {"van", "A van", "Drives.", 4.99, "4.99 $", "USD", "$"}};
        start();
        program->store->loadProductInfo({"pot", "van"});
        deliver();
    }
    /// Ends the program, with all that was on its way, and starts it again.
    void start(const std::string& userId = "7")
    {
        program.reset();
        store->hangUp();
        backend.steps.clear();
        program = std::make_unique<Program>(device, backend, record, userId);
        deliver();
    }
    bool deliverNext()
    {
        if (store->deliverNext())
            return true;
        if (backend.steps.empty())
            return false;
        const auto step = backend.steps.front();
        backend.steps.pop_front();
        step();
        return true;
    }
    void deliver()
    {
        while (deliverNext()) {
        }
    }
    void play(int minutes)
    {
        for (int minute = 0; minute < minutes; ++minute) {
            program->store->verifyInterruptedPurchases();
            deliver();
            device.manualClock->advance(60'000);
        }
    }

    device::TestDevice device;
    const Ref<device::ScriptedBilling> store = make<device::ScriptedBilling>();
    GrantingBackend backend;
    std::set<std::string> record;
    std::unique_ptr<Program> program;
};

TEST(CorvexPurchaseManager, whatIsPaidForArrivesOnceWhereverTheProgramEnds)
{
    LogRecorder log;
    for (const bool isBackendThere : {true, false}) {
        bool isComplete = false;
        int steps = 0;
        for (; !isComplete; ++steps) {
            SCOPED_TRACE(concat({"ended after ", steps, " steps, backend there: ", isBackendThere}));
            World world;
            world.backend.isReachable = isBackendThere;
            world.program->store->purchase("pot");
            for (int step = 0; step < steps && !isComplete; ++step)
                isComplete = !world.deliverNext();

            world.start();
            world.play(2);
            world.backend.isReachable = true;
            world.start();
            world.play(2);
            world.start();
            world.play(2);
            const std::vector<std::string> paid(steps > 0 ? 1 : 0, "t1");
            EXPECT_EQ(world.backend.grantedIds, paid);
            EXPECT_EQ(world.record, std::set(paid.begin(), paid.end()));
            EXPECT_THAT(world.store->owned, IsEmpty());
            EXPECT_THAT(world.program->store->openOrders(), IsEmpty());
        }
        EXPECT_GE(steps, 9);
    }
    for (const char* secret : {"receipt", "signature", "key", "t1"})
        EXPECT_FALSE(log.has(secret)) << log.text();
}

struct OutcomeCase {
    std::string name;
    std::function<void(World&)> prepare;
    std::vector<std::string> events;
    bool isInProgress = false;
};
class PurchaseOutcome : public testing::TestWithParam<OutcomeCase> {};

/// In place of a sale the store tells this state.
auto endIn(BillingPurchase::State state)
{
    return [state](World& world) {
        world.store->hangUp();
        world.store->purchasesUpdated.send({{"pot", "t9", state}});
    };
}
auto fail(const std::string& call, const std::string& code)
{
    return [=](World& world) { world.store->failures[call] = {code, "No."}; };
}
auto reply(const std::string& json)
{
    return [=](World& world) { world.backend.reply = json; };
}

TEST_P(PurchaseOutcome, isToldOnce)
{
    World world;
    world.program->store->purchase("pot");
    GetParam().prepare(world);
    world.deliver();
    EXPECT_EQ(world.program->events, GetParam().events);
    EXPECT_EQ(world.program->store->isPurchaseInProgress(), GetParam().isInProgress);
}

INSTANTIATE_TEST_SUITE_P(Answers, PurchaseOutcome,
    testing::Values(OutcomeCase{"sold", [](World&) {}, {"VERIFY_FINISHED pot 0"}},
        OutcomeCase{"noBackend", [](World& world) { world.backend.isReachable = false; }, {"VERIFY_FINISHED pot 0"}},
        OutcomeCase{"idsAsText", reply(R"("t0,t1")"), {"VERIFY_FINISHED pot 0"}},
        OutcomeCase{"namesNothing", reply("[]"), {"PURCHASE_FAILED pot 8050"}},
        OutcomeCase{"namesAnother", reply(R"(["t2"])"), {"PURCHASE_FAILED pot 8050"}},
        OutcomeCase{"noList", reply("null"), {"PURCHASE_FAILED pot 8050"}},
        OutcomeCase{"refused", fail("purchase pot x1", "1"), {"PURCHASE_FAILED pot 8060"}},
        OutcomeCase{"ownedButNotFound", fail("purchase pot x1", "7"), {"PURCHASE_FAILED pot 7"}},
        OutcomeCase{"owned",
            [](World& world) {
                fail("purchase pot x1", "7")(world);
                world.store->owned = {
                    {"van", "t7", BillingPurchase::State::purchased}, {"pot", "t8", BillingPurchase::State::purchased}};
            },
            {"VERIFY_FINISHED pot 0"}},
        OutcomeCase{"notFinished", fail("finish t1", BillingFailure::finishFailed), {"PURCHASE_FAILED pot 8060"}},
        OutcomeCase{"notConsumed", fail("consume t1", BillingFailure::consumeFailed), {"PURCHASE_FAILED pot 8050"}},
        OutcomeCase{"cancelled", endIn(BillingPurchase::State::cancelled), {"PURCHASE_FAILED pot 8030"}},
        OutcomeCase{"refunded", endIn(BillingPurchase::State::refunded), {"PURCHASE_FAILED pot 8060"}},
        OutcomeCase{"paidLater", endIn(BillingPurchase::State::deferred), {}, true}),
    [](const auto& test) { return test.param.name; });

TEST(CorvexPurchaseManager, purchasesDoNotMixUp)
{
    World world;
    world.store->purchasesUpdated.send(
        {{"pot", "t8", BillingPurchase::State::purchased}, {"van", "t9", BillingPurchase::State::purchased}});
    world.deliver();
    EXPECT_THAT(world.program->events, ElementsAre("VERIFY_FINISHED pot 0", "VERIFY_FINISHED van 0"));

    world.store->calls.clear();
    world.program->store->purchase("van");
    endIn(BillingPurchase::State::cancelled)(world);
    world.store->consumeSucceeded.send({"van", "t9"});
    world.deliver();
    EXPECT_THAT(world.store->calls, ElementsAre("purchase van x1", "finish t9")) << "What was consumed stays so.";
    EXPECT_THAT(world.backend.requests, ElementsAre("7: t8", "7: t9"));
    EXPECT_EQ(world.program->events.size(), 2U) << "Nothing has happened to the new purchase.";
}

TEST(CorvexPurchaseManager, aPurchaseThatAlwaysFailsKeepsNoOtherWaiting)
{
    World world;
    world.store->owned = {
        {"pot", "t8", BillingPurchase::State::purchased}, {"van", "t9", BillingPurchase::State::purchased}};
    world.store->failures["finish t8"] = {BillingFailure::finishFailed, "No."};
    world.play(2);
    EXPECT_THAT(world.program->events, ElementsAre("VERIFY_FINISHED van 0"));
    world.store->failures.clear();
    world.play(1);
    EXPECT_THAT(world.store->owned, IsEmpty());
}

TEST(CorvexPurchaseManager, ordersAreSentAgainForWhoeverBoughtThem)
{
    World world;
    world.backend.isReachable = false;
    for (const std::string product : {"pot", "van"}) {
        world.program->store->purchase(product);
        world.deliver();
    }
    world.backend.requests.clear();
    world.backend.isReachable = true;
    world.start("8");
    world.play(2);
    EXPECT_THAT(world.backend.requests, IsEmpty());

    world.start("7");
    double paid = 0;
    world.program->store->listen(CorvexPurchaseEvent::VERIFY_FINISHED,
        unowned([&](Event& event) { paid = static_cast<CorvexPurchaseEvent&>(event).productData()->price(); }));
    world.backend.reply = R"(["t2"])";
    world.program->store->sendOpenOrders();
    world.program->store->sendOpenOrders();
    world.deliver();
    world.program->store->sendOpenOrders();
    EXPECT_THAT(world.backend.requests, ElementsAre("7: t1 t2")) << "One request a minute is enough.";
    EXPECT_THAT(world.program->events, ElementsAre("VERIFY_FINISHED van 0"));
    EXPECT_EQ(paid, 4.99) << "The store has not told its prices in this run.";
    world.device.manualClock->advance(60'000);
    world.program->store->sendOpenOrders();
    EXPECT_EQ(world.backend.requests.back(), "7: t1");
}

TEST(CorvexPurchaseManager, whatOnePlayerPaidForIsNotGrantedToTheNextOnTheSameDevice)
{
    World world;
    world.program->store->purchase("pot");
    while (world.store->calls.back() != "consume t1")
        world.deliverNext();

    world.start("8");
    world.store->failures["purchase pot x1"] = {"7", "Owned."};
    world.program->store->purchase("pot");
    world.deliver();
    EXPECT_THAT(world.program->events, ElementsAre("PURCHASE_FAILED pot 8060")) << "Now it can be bought again.";
    EXPECT_THAT(world.store->owned, IsEmpty());
    EXPECT_THAT(world.backend.grantedIds, IsEmpty());

    world.start("7");
    world.play(1);
    EXPECT_THAT(world.backend.requests, ElementsAre("7: t1"));
    EXPECT_THAT(world.backend.grantedIds, ElementsAre("t1"));
}

TEST(CorvexPurchaseManager, withoutRoomForItsOrderAPurchaseStaysInTheStore)
{
    struct FullFolder : device::Folder {
        using Folder::Folder;
        void write(std::string_view, std::string_view) override { throw device::DiskFullError("No room."); }
    };
    World world;
    const Ref<device::Folder> documents = world.device.documents;
    world.device.documents = make<FullFolder>(documents->path());
    world.start();
    world.program->store->purchase("pot");
    world.deliver();
    EXPECT_THAT(world.program->events, ElementsAre("PURCHASE_FAILED pot 8050"));
    EXPECT_EQ(world.store->owned.size(), 1U);

    world.device.documents = documents;
    world.start();
    world.play(1);
    EXPECT_THAT(world.backend.grantedIds, ElementsAre("t1"));
}

TEST(CorvexPurchaseManager, productsAreAskedForOnceAndAgainAfterSilence)
{
    World world;
    std::string told;
    for (const std::string_view type :
        {CorvexPurchaseEvent::PRODUCT_INFO_LOADED, CorvexPurchaseEvent::PRODUCT_INFO_LOAD_FAILED})
        world.program->store->listen(type, unowned([&](Event& event) {
            told = event.type().text();
            for (const Value& product : event.data().items())
                told += " " + product.as<ProductData>()->productId();
        }));
    const Ref<IPurchaseManager> store = world.program->store;
    world.store->calls.clear();

    store->loadProductInfo({"van", "pot"});
    EXPECT_EQ(told, "PRODUCT_INFO_LOADED van pot");
    EXPECT_THAT(world.store->calls, IsEmpty());

    store->loadProductInfo({"van"}, true);
    store->loadProductInfo({"pot"}, true);
    EXPECT_THAT(world.store->calls, ElementsAre("requestProducts")) << "One request at a time.";
    world.store->hangUp();
    world.device.manualClock->advance(60'000);
    store->loadProductInfo({"pot"}, true);
    world.deliver();
    EXPECT_EQ(told, "PRODUCT_INFO_LOADED pot");

    world.store->isWorking = false;
    store->loadProductInfo({"van"});
    EXPECT_EQ(told, "PRODUCT_INFO_LOAD_FAILED");
    store->purchase("van");
    EXPECT_THAT(world.program->events, ElementsAre("PURCHASE_FAILED van 8060"));
    world.store->isWorking = true;
    store->loadProductInfo({"van"});
    world.deliver();
    EXPECT_EQ(told, "PRODUCT_INFO_LOADED van");
}

TEST(CorvexPurchaseManager, aSecondSetUpReportsNothingTwice)
{
    World world;
    int restored = 0;
    world.program->store->listen(CorvexPurchaseEvent::PURCHASES_RESTORED_SUCCESS, unowned([&] { ++restored; }));
    world.program->store->start();
    world.deliver();
    world.store->restoreSucceeded.send();
    EXPECT_EQ(restored, 1);
}

TEST(StoredOrders, ofACutFileTheWholeOnesAreKept)
{
    device::TestDevice device;
    EXPECT_EQ(readStoredOrders(*device.documents).size(), 0U);
    const Value orders = Value::record({{"a \"quoted\" id", Value::record({{"sku", "pot"}, {"cost", 1.99}})},
        {"t2", Value::record({{"sku", "van"}})}});
    writeStoredOrders(*device.documents, orders);
    EXPECT_EQ(toJson(readStoredOrders(*device.documents)), toJson(orders));

    const std::string file = device.documents->read("purchases");
    device.documents->write("purchases", file.substr(0, file.size() - 1));
    EXPECT_EQ(toJson(readStoredOrders(*device.documents)), R"({"a \"quoted\" id":{"sku":"pot","cost":1.99}})");
}

TEST(ProductData, knowsWhatAnIdConsistsOf)
{
    for (const auto& [id, base] : {std::pair("potbuckpipe.1", "potbuckpipe"), {"potbuckpipe", "potbuckpipe"},
             {"ios.potbuckpipe.1", "ios.potbuckpipe"}, {"mossvaneios.pot", "mossvaneios.pot"}})
        EXPECT_EQ(make<ProductData>(Value::record({{"id", id}}))->productIdBase(), base);
}

} // namespace
