#include "corvex/NativeUtils.h"

#include "corvex/Corvex.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/ScriptedServices.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

using namespace corvex;

namespace {

struct NativeUtilsTest : testing::Test {
    NativeUtilsTest()
    {
        device.app = {"com.example.farm", "Farm", "1.2"};
        device.keychain = keychain;
        device.ids = ids;
        device.network = network;
        ids->vendor = "new id";
    }
    std::string deviceId() { return NativeUtils::instance()->getDeviceId(); }

    Ref<device::ScriptedKeychain> keychain = make<device::ScriptedKeychain>();
    Ref<device::ScriptedIds> ids = make<device::ScriptedIds>();
    Ref<device::ScriptedNetwork> network = make<device::ScriptedNetwork>();
    device::TestDevice device;
    Runtime runtime{&device};
};

struct LockedKeychain : device::ScriptedKeychain {
    std::optional<std::string> read(const std::string&) const override { throw Error("It is locked."); }
};

} // namespace

TEST_F(NativeUtilsTest, keepsTheDeviceIdInTheKeychain)
{
    keychain->entries = {{"Farm", "old id"}};
    EXPECT_EQ(deviceId(), "old id");
    EXPECT_EQ(keychain->entries["com.example.farm"], "old id");

    keychain->entries.clear();
    EXPECT_EQ(deviceId(), "new id");
    ids->vendor = "another id";
    EXPECT_EQ(deviceId(), "new id");

    keychain->entries.clear();
    ids->vendor = "";
    EXPECT_EQ(deviceId(), "");
    EXPECT_TRUE(keychain->entries.empty());
}

TEST_F(NativeUtilsTest, neverReplacesAnIdThatItCannotRead)
{
    auto locked = make<LockedKeychain>();
    locked->entries = {{"com.example.farm", "old id"}};
    device.keychain = locked;
    LogRecorder log;
    EXPECT_EQ(deviceId(), "");
    EXPECT_EQ(locked->entries["com.example.farm"], "old id");
    EXPECT_TRUE(log.has("The keychain cannot be read: It is locked."));
}

TEST_F(NativeUtilsTest, prefersAPublicAddress)
{
    const Ref<NativeUtils> utils = NativeUtils::instance();
    EXPECT_EQ(utils->getIpAddress(), "127.0.0.1");
    network->ipv4Addresses = {"127.0.0.1", "192.168.1.4", "10.0.0.5"};
    EXPECT_EQ(utils->getIpAddress(), "192.168.1.4");
    network->ipv4Addresses = {"10.0.0.5", "82.1.2.3"};
    EXPECT_EQ(utils->getIpAddress(), "82.1.2.3");
}

TEST_F(NativeUtilsTest, tellsTheAdvertisingIdOnceItHasArrived)
{
    const Ref<NativeUtils> utils = NativeUtils::instance();
    LogRecorder log;
    EXPECT_EQ(utils->getAdvertisingId(), "");
    EXPECT_TRUE(log.has("Requested Device ID before ready!"));
    ids->onAdvertisingId({"ad id", false});
    EXPECT_EQ(utils->getAdvertisingId(), "ad id");
}

TEST_F(NativeUtilsTest, preparesTheRatingPromptOnce)
{
    const Ref<NativeUtils> utils = NativeUtils::instance();
    EXPECT_FALSE(utils->isRateAppSupported());
    auto prompt = make<device::ScriptedRatingPrompt>();
    device.ratingPrompt = prompt;
    Corvex::platformProperties().platformName = PlatformProperties::PLATFORM_ANDROID;
    Corvex::platformProperties().platformAppId = "com.example.farm";
    EXPECT_TRUE(utils->isRateAppSupported());
    EXPECT_EQ(prompt->prepared, "com.example.farm Android");
    utils->requestRateApp();
    EXPECT_EQ(prompt->openedCount, 1);
}

TEST_F(NativeUtilsTest, readsOnlyAnInstallIdThatIsOne)
{
    EXPECT_EQ(LocalUUID::savedUuid(), "");
    const std::string id = LocalUUID::newUuid();
    EXPECT_EQ(id.size(), 36u);
    EXPECT_EQ(LocalUUID::savedUuid(), id);

    using namespace std::string_literals;
    device.storage->write("install.dat", "\0\x0c{\"id\":\"abc\"}"s);
    EXPECT_EQ(LocalUUID::savedUuid(), "abc");
    for (const std::string& damaged :
        {""s, "\0"s, "\0\x09{\"id\":\"\"}"s, "\0\x02{}"s, "\0\x0c{\"id\""s, "\0\x08{\"id\":5}"s}) {
        device.storage->write("install.dat", damaged);
        EXPECT_EQ(LocalUUID::savedUuid(), "") << damaged;
    }
}
