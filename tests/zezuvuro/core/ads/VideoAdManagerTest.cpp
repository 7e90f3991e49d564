#include "zezuvuro/core/ads/VideoAdManager.h"
#include "corvex/core/AudioManager.h"
#include "corvex/Corvex.h"
#include "tests/support/ScriptedAds.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/ads/AltRevUtils.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/event/Events.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct VideoAds : testing::Test {
    VideoAds() { world.machine().rewardedVideo = videos; }

    static Ref<VideoAdManager> ads() { return VideoAdManager::instance(); }
    void play(std::string_view placement = "emeraldPot")
    {
        ads()->playAd(unowned([this] { story.push_back("complete"); }), unowned([this] { story.push_back("closed"); }),
            placement);
    }
    void recordEvents()
    {
        ads()->listen(VideoAdManager::AD_AVAILABLE, unowned([this] { story.push_back("AD_AVAILABLE"); }));
        globalEvents()->listen(Events::VIDEO_AD_WATCHED, unowned([this] { story.push_back("VIDEO_AD_WATCHED"); }));
    }

    std::vector<std::string> story;
    SmallWorld world;
    const Ref<device::ScriptedRewardedVideo> videos = make<device::ScriptedRewardedVideo>();
};

TEST_F(VideoAds, aWatchedVideoCountsOnceAlsoWhenItsClosingIsReported)
{
    recordEvents();
    play("workshopSpeedUp");
    videos->watchToEnd();
    videos->close();
    EXPECT_THAT(story, ElementsAre("complete", "VIDEO_AD_WATCHED", "AD_AVAILABLE"));
    EXPECT_EQ(world.player->videoAdViews, 1);
    EXPECT_TRUE(SaveManager::instance()->isFlaggedForSave());
    ASSERT_EQ(world.sent("altrev_video").size(), 1);
    EXPECT_EQ(world.sent("altrev_video")[0]["placement"], Value("workshopSpeedUp"));
}

TEST_F(VideoAds, aVideoClosedEarlyCountsForNothing)
{
    recordEvents();
    play();
    videos->close();
    videos->watchToEnd();
    EXPECT_THAT(story, ElementsAre("closed", "AD_AVAILABLE"));
    EXPECT_EQ(world.player->videoAdViews, 0);
}

TEST_F(VideoAds, aVideoThatCannotBePlayedIsClosedInTheNextTick)
{
    videos->setReady(false);
    recordEvents();
    play();
    EXPECT_THAT(story, IsEmpty());
    world.machine().run(50);
    videos->setReady(true);
    play("first");
    play("while the first runs");
    world.machine().run(50);
    EXPECT_THAT(story, ElementsAre("closed", "AD_AVAILABLE", "closed"));
    EXPECT_THAT(videos->shownPlacements, ElementsAre("first"));
}

TEST_F(VideoAds, theFirstReadyProviderPlays)
{
    const auto second = make<device::ScriptedRewardedVideo>();
    ads()->addProvider(second);
    play("a");
    videos->close();
    videos->setReady(false);
    play("b");
    EXPECT_THAT(videos->shownPlacements, ElementsAre("a"));
    EXPECT_THAT(second->shownPlacements, ElementsAre("b"));
}

TEST_F(VideoAds, theGameIsMutedMeanwhileAndWhatWasOffStaysOff)
{
    const Ref<AudioManager> audio = AudioManager::instance();
    audio->setMute(true, AudioManager::GROUP_SFX);
    audio->setMute(false, AudioManager::GROUP_MUSIC);
    play();
    EXPECT_TRUE(audio->getMuteState(AudioManager::GROUP_MUSIC));
    videos->watchToEnd();
    EXPECT_FALSE(audio->getMuteState(AudioManager::GROUP_MUSIC));
    EXPECT_TRUE(audio->getMuteState(AudioManager::GROUP_SFX));
}

TEST_F(VideoAds, onlyTheOfferScreenIsCapped)
{
    world.player->videoAdViews = 4;
    EXPECT_TRUE(ads()->isAdAvailable("offerScreen"));
    play();
    videos->watchToEnd();
    EXPECT_FALSE(ads()->isAdAvailable("offerScreen"));
    EXPECT_TRUE(ads()->isAdAvailable("emeraldPot"));
    world.define(R"({"tweakables": {"offerScreenAdCap": 6}})");
    EXPECT_TRUE(ads()->isAdAvailable("offerScreen"));
}

TEST_F(VideoAds, aRestartDropsTheRunningVideo)
{
    play();
    ads()->dispose();
    videos->watchToEnd();
    EXPECT_THAT(story, IsEmpty());
}

TEST_F(VideoAds, developersGetNoneFromTheDevice)
{
    for (const std::string environment : {"debug", "dev", "stage", "prod"}) {
        Corvex::platformProperties().environment = environment;
        EXPECT_EQ(ads()->isAdAvailable("emeraldPot"), environment == "stage" || environment == "prod") << environment;
        ads()->dispose();
    }
}

TEST(AltRevUtils, anUpgradesKindChoosesPlacementDialogAndTunables)
{
    SmallWorld world;
    world.define(R"({"tweakables": {"timerReductionActiveWorkshop": true, "timerReductionActiveStorage": false,
        "timerReductionPercentageWorkshop": 25, "timerReductionMinimumWorkshop": 60,
        "timerReductionPercentageStorage": 10}})");
    const auto describe = [](const Ref<IUpgradeIdentifier>& upgrade) {
        return concat({AltRevUtils::getPlacementName(upgrade), " ", AltRevUtils::getSpeedBuyDialogId(upgrade), " ",
            AltRevUtils::getSpeedBuyDialogId(upgrade, false), " ", AltRevUtils::getTimeReductionPercentage(upgrade),
            " ", AltRevUtils::getTimeReductionMinimum(upgrade)});
    };
    const std::pair<const char*, const char*> cases[] = {
        {"stash", "workshopSpeedUp vodiSpeedUpAdDialog speedBuyAdDialog 25 60"},
        {"storage", "storageScreenSpeedUp vodiSpeedUpDialog speedBuyDialog 10 0"},
        {"dispensary", "dispensarySpeedUp vodiSpeedUpDialog speedBuyDialog 0 0"},
        {"", " vodiSpeedUpDialog speedBuyDialog 0 0"},
    };
    for (const auto& [subType, expected] : cases)
        EXPECT_EQ(describe(make<UpgradeBuildingIdentifier>(subType)), expected) << subType;
    EXPECT_EQ(describe(nullptr), " vodiSpeedUpDialog speedBuyDialog 0 0");
}

} // namespace
