#include "tests/support/ScriptedAds.h"
#include "tests/support/ScriptedServices.h"
#include "tests/support/ScriptedSocialPlatform.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>

namespace device {
namespace {

TEST(Services, whatTheMachineLacksAnswersSo)
{
    TestDevice device;
    EXPECT_FALSE(device.billing->setUp("key"));
    EXPECT_FALSE(device.billing->purchase("pot.1", 1));
    EXPECT_FALSE(device.keychain->isSupported());
    EXPECT_FALSE(device.ratingPrompt->isSupported());
    EXPECT_FALSE(device.ids->requestAdvertisingId(nullptr));
    device.firebase->startTrace("start");
    EXPECT_FALSE(device.firebase->isTraceRunning("start"));
    EXPECT_FALSE(device.alert->isSupported());
    EXPECT_FALSE(device.social->isLoginSupported());
    EXPECT_FALSE(device.social->logIn({"public_profile"}));
    EXPECT_FALSE(device.social->shareLink("https://example.com", nullptr));
    EXPECT_FALSE(device.rewardedVideo->isReady());
    EXPECT_FALSE(device.offerWall->show(nullptr));
    EXPECT_FALSE(device.surveys->isAvailable());
}

} // namespace
} // namespace device
