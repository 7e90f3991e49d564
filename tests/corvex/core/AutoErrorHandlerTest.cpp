#include "corvex/core/AutoErrorHandler.h"

#include "base/Error.h"
#include "corvex/data/StaticDataManager.h"
#include "tests/support/TestDevice.h"

#include <gtest/gtest.h>

using namespace corvex;

namespace {

struct LayoutData : StaticData {
    using StaticData::StaticData;
};
struct VehicleData : StaticData {
    using StaticData::StaticData;
};

constexpr double hour = 3600000;

struct AutoErrorHandlerTest : testing::Test {
    /// A new run of the app: what it finds is what the last one stored.
    Ref<AutoErrorHandler> start()
    {
        Ref<AutoErrorHandler> handler = make<AutoErrorHandler>();
        runtime.provide(handler);
        handler->settings = settings;
        handler->initialize();
        return handler;
    }

    AutoErrorHandler::Settings settings{.enabled = true,
        .autoClearEnabled = true,
        .playerRequestClearEnabled = true,
        .clearCacheCooldown = 24 * hour,
        .consecutiveErrorsUntilClear = 3};
    device::TestDevice device;
    Runtime runtime{&device};
};

} // namespace

TEST_F(AutoErrorHandlerTest, advisesAClearAfterManyErrorsOrALongTime)
{
    start()->recordError();
    Ref<AutoErrorHandler> handler = start();
    EXPECT_TRUE(handler->shouldClearCache()); // It never was cleared.
    handler->recordCacheCleared();

    handler->recordError();
    handler->recordError();
    handler = start();
    EXPECT_FALSE(handler->shouldClearCache());
    handler->recordCacheNotCleared();
    EXPECT_FALSE(start()->shouldClearCache());

    start()->recordError(); // The third since the clear.
    handler = start();
    EXPECT_TRUE(handler->shouldClearCache());
    handler->recordCacheCleared();
    EXPECT_EQ(start()->getActionSources(),
        (std::vector<std::string>{"Auto Clear - Error Last Session", "Auto Clear - Consecutive Errors"}));

    start()->recordError();
    device.manualClock->advance(24 * hour);
    EXPECT_TRUE(start()->shouldClearCache());
}

TEST_F(AutoErrorHandlerTest, doesWhatThePlayerAskedForOnce)
{
    settings.autoClearEnabled = false;
    start()->requestClear("Player Request - Settings Dialog");
    settings.playerRequestClearEnabled = false;
    EXPECT_FALSE(start()->shouldClearCache());
    settings.playerRequestClearEnabled = true;
    Ref<AutoErrorHandler> handler = start();
    EXPECT_TRUE(handler->shouldClearCache());
    handler->recordCacheCleared();
    EXPECT_EQ(handler->getActionSources(), std::vector<std::string>{"Player Request - Settings Dialog"});
    handler->clearActionSources();

    handler = start();
    EXPECT_FALSE(handler->shouldClearCache());
    EXPECT_TRUE(handler->getActionSources().empty());
}

TEST_F(AutoErrorHandlerTest, turnsItselfOffWithoutAStore)
{
    device::Folder(device.folder + "/records").write("AUTO_ERROR_HANDLER.json", "{damaged");
    Ref<AutoErrorHandler> handler = start();
    handler->recordError();
    EXPECT_FALSE(handler->settings.enabled);
    EXPECT_FALSE(handler->shouldClearCache());
    ASSERT_EQ(handler->getErrorEvents().size(), 1u);
    const Value event = handler->getErrorEvents()[0]->eventData();
    EXPECT_EQ(event["reason"], "Failed to access KeyValueStore[AUTO_ERROR_HANDLER]");
    EXPECT_EQ(event["function"], "load");
}

TEST_F(AutoErrorHandlerTest, hearsOfMissingRecordsThatDownloadsBring)
{
    Ref<AutoErrorHandler> handler = start();
    Ref<StaticDataManager> store = StaticDataManager::instance();
    EXPECT_THROW(store->getStaticData<VehicleData>("van"), Error);
    EXPECT_FALSE(handler->shouldClearCache());
    EXPECT_THROW(store->getStaticData<LayoutData>("van"), Error);
    EXPECT_TRUE(handler->shouldClearCache());
}

TEST(AutoErrorHandler, doesNotMindMissingPicturesFromTheWeb)
{
    for (auto [name, counts] : {std::pair("ui/icons.png", true), {"http", true},
             {"https://pics.example.com/a.png", false}, {"x:ftp://a-b.c/d", false}, {"http://localhost/a.png", true}})
        EXPECT_EQ(AutoErrorHandler::isValidAssetManagerError(name), counts) << name;
}
