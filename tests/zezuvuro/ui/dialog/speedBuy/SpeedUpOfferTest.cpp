#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "tests/support/ScreenWorld.h"
#include "tests/support/ScriptedAds.h"
#include "zezuvuro/core/ads/VideoAdManager.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/ui/dialog/speedBuy/EmeraldPotDialog.h"
#include "zezuvuro/ui/dialog/speedBuy/VodiSpeedUpDialog.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

struct SpeedUpOfferTest : testing::Test {
    SpeedUpOfferTest()
    {
        VideoAdManager::instance()->addProvider(videos);
        TweakableDataOverrides::instance()->setOverrides(
            Value::record({{"timerReductionActiveWorkshop", "true"}, {"timerReductionPercentageWorkshop", "25"}}));
    }

    /// It takes an hour, which is 20 zizazuvi.
    void startUpgrade()
    {
        const auto stash = make<UpgradeBuildingIdentifier>("stash");
        upgrades->upgrade(*stash->nextLevelData(), stash);
    }
    void offerUpgrade()
    {
        startUpgrade();
        SpeedUpOffer::open(SpeedUp::ofRunningUpgrade());
        world.waitFor<SpeedBuyDialog>();
    }

    ScreenWorld world{"level 20\ngive currency zizazuvi 90\nbuild stash\nbuild stash\nbuild stash\nbuild stash"};
    Ref<device::ScriptedRewardedVideo> videos = make<device::ScriptedRewardedVideo>();
    Ref<UpgradeInfo> upgrades = world.player()->upgradeInfo();
    const double zizazuvi = world.player()->zizazuvi();
};

} // namespace

TEST_F(SpeedUpOfferTest, followsTheWaitAndClosesWithIt)
{
    offerUpgrade();
    EXPECT_EQ(world.text("speedBuyButton"), "Now 20");
    world.picture("speedUp_video");
    world.skip(3000);
    EXPECT_EQ(world.text("speedBuyButton"), "Now 4");
    EXPECT_TRUE(world.text("timerText").starts_with("9m 5"));

    world.skip(600);
    world.pass(1);
    EXPECT_FALSE(world.shown<SpeedBuyDialog>());
    EXPECT_TRUE(world.showsText(": ready"));
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi);
}

TEST_F(SpeedUpOfferTest, doesNotOpenWhenTheWaitEndsWhileItLoads)
{
    startUpgrade();
    int closings = 0;
    SpeedUpOffer::openBuilder({.onClosed = unowned([&] { ++closings; })});
    upgrades->timeRemaining()->fastForward();
    world.pass(1);
    EXPECT_FALSE(world.shown<VodiSpeedUpDialog>());
    EXPECT_EQ(closings, 1);
}

TEST_F(SpeedUpOfferTest, nothingIsBoughtDuringAVideoOrItsSparkles)
{
    offerUpgrade();
    world.tap("adWatchButton");
    EXPECT_EQ(videos->shownPlacements, std::vector<std::string>{"workshopSpeedUp"});
    world.tap("speedBuyButton");
    videos->watchToEnd();
    EXPECT_NEAR(upgrades->getUpgradeTimeRemaining(), 2700, 5);
    EXPECT_EQ(world.text("speedBuyButton"), "Now 15");

    const auto dialog = world.shown<SpeedBuyDialog>();
    world.waitUntil([&] { return dialog->isEffectPlaying(); }, 2);
    world.hand().tap(world.pointOf("speedBuyButton"));
    world.pass(0.5);
    world.picture("speedUp_sparkles");
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi);

    world.waitUntil([&] { return !dialog->isEffectPlaying(); }, 2);
    EXPECT_TRUE(world.text("timerText").starts_with("44m 5"));
    world.tap("speedBuyButton");
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi - 15);
}

TEST_F(SpeedUpOfferTest, aVideoCountsAlsoWhenTheDialogHasGone)
{
    startUpgrade();
    int closings = 0;
    SpeedUpOffer::openBuilder({.onClosed = unowned([&] { ++closings; })});
    world.waitFor<VodiSpeedUpDialog>();
    world.picture("speedUp_builder_video");
    world.tap("adWatchButton");
    videos->close();
    EXPECT_NEAR(upgrades->getUpgradeTimeRemaining(), 3600, 5);

    world.tap("adWatchButton");
    world.pressBack();
    EXPECT_FALSE(world.shown<SpeedBuyDialog>());
    videos->watchToEnd();
    EXPECT_NEAR(upgrades->getUpgradeTimeRemaining(), 2700, 5);
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi);
    EXPECT_EQ(closings, 1);
}

TEST_F(SpeedUpOfferTest, aLateVideoDoesNotCutTheNextWaitOnTheSameCountdown)
{
    const auto countdown = make<Countdown>()->setCountdownInSeconds(60);
    SpeedUpOffer::open({.countdown = countdown, .minPrice = 1, .video = {"test", true, 0, 30}});
    world.waitFor<SpeedBuyDialog>();
    world.tap("adWatchButton");
    world.skip(60);
    countdown->setCountdownInSeconds(60);
    videos->watchToEnd();
    EXPECT_NEAR(countdown->timeLeftInSeconds(), 60, 1);
    countdown->dispose();
}

TEST_F(SpeedUpOfferTest, theEmeraldPotsVideoIsRewardedAfterItsDialog)
{
    videos->setReady(false);
    world.open<EmeraldPotDialog>(
        EmeraldPotDialog::Request{.onWatched = unowned([&] { world.player()->increaseEmeraldPotCountdown(); })});
    EXPECT_EQ(world.text("confirmButton"), "+10m");
    world.tap("confirmButton");
    EXPECT_TRUE(videos->shownPlacements.empty());

    videos->setReady(true);
    world.tap("confirmButton");
    EXPECT_FALSE(world.shown<EmeraldPotDialog>());
    videos->watchToEnd();
    world.open<EmeraldPotDialog>(EmeraldPotDialog::Request{});
    EXPECT_TRUE(world.text("progressTimer").starts_with("9m 5"));
    world.picture("emeraldPot");
}

TEST_F(SpeedUpOfferTest, theEmeraldPotsOfferNoVideoWhoseTimeWouldBeLost)
{
    for (int video = 0; video < 12; ++video)
        world.player()->increaseEmeraldPotCountdown();
    videos->setReady(true);
    world.open<EmeraldPotDialog>(EmeraldPotDialog::Request{});
    world.tap("confirmButton");
    EXPECT_TRUE(videos->shownPlacements.empty());
    world.picture("emeraldPotFull");

    world.skip(600);
    world.tap("confirmButton");
    EXPECT_EQ(videos->shownPlacements.size(), 1);
}

TEST_F(SpeedUpOfferTest, everyLayoutThatAsksForMoneyHasAWayToDecline)
{
    for (const char* layout : {"speedBuyDialog", "speedBuyAdDialog", "speedBuyTextDialog", "populationPurchaseDialog",
             "vehicleRentalPriceDialog", "vodiSpeedUpDialog", "vodiSpeedUpAdDialog"}) {
        const ScreenHandle handle = openScreen<SpeedBuyDialog>(layout, SCREEN_LAYER_CONFIRMATION);
        world.waitUntil([&] { return handle.get() != nullptr; });
        EXPECT_TRUE(handle.get()->getLayoutItem("btnNo")) << layout;
        handle.dismiss();
    }
}
