#include "zezuvuro/ui/dialog/settings/SettingsDialog.h"
#include "zezuvuro/core/CoreEngine.h"

#include "corvex/Corvex.h"
#include "tests/support/ScreenWorld.h"
#include "tests/support/ScriptedServices.h"
#include "zezuvuro/core/backend/CachedGameSettings.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/messages/RatingsManager.h"
#include "zezuvuro/data/serialization/SettingsInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/ui/dialog/settings/FeedbackDialog.h"
#include "zezuvuro/ui/dialog/settings/PrivacyDialog.h"
#include "zezuvuro/ui/dialog/settings/RatingsDialog.h"

#include <gmock/gmock.h>

namespace zezuvuro {

namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;
using Trouble = InProcessBackend::Trouble;

/// Whoever has it can open the farm.
constexpr const char* deviceId = "player-1";

/// A game whose settings have all addresses, on a device whose browser and clipboard can be read.
struct LinkedSettings : testing::Test {
    static void addLinks(Value& reply)
    {
        Value tunables = reply["staticData"]["tweakables"];
        for (const char* page : {"help", "ratings", "twitter", "facebook", "instagram", "privacyPolicy",
                 "termsOfService", "mailList", "ratingsPromptLowRating"})
            tunables.set(concat({page, "Url"}), concat({"https://example.com/", page, "?from=game"}));
        tunables.set("mailListEnabled", true);
        tunables.set("ratingsPromptEnabled", true);
    }

    const Ref<device::ScriptedSystem> system = make<device::ScriptedSystem>();
    ScreenWorld world{{.beforeStart = [this](ScreenWorld& starting) {
        starting.device.system = system;
        starting.backend->amend("service/getGameSettings", addLinks);
    }}};
};

void waitForRestart(ScreenWorld& world)
{
    world.waitUntil([] { return CoreEngine::startupInProgress(); });
    world.waitUntil([] { return !CoreEngine::startupInProgress(); });
}

} // namespace

TEST(SettingsDialog, onADesktopShowsOnlyWhatWorksAndKeepsTheSwitches)
{
    ScreenWorld world;
    world.open<SettingsDialog>();
    for (const char* dead : {"facebookButton", "helpButton", "rateButton", "subscribeButton", "socialTwitterButton",
             "privacyPolicyButton", "cheatButton"})
        EXPECT_FALSE(world.isShown(dead)) << dead;
    world.tap("soundButton");
    EXPECT_EQ(world.text("soundButton"), "Sounds Off");
    world.picture("settings_desktop");

    world.restart();
    EXPECT_FALSE(world.player()->settings()->sound());
    EXPECT_TRUE(world.player()->settings()->music());
}

TEST(SettingsDialog, whatRestartsTheGameAsksFirstAndLosesNothing)
{
    const struct {
        std::vector<const char*> taps;
        std::function<bool()> isDone;
    } cases[] = {
        {{"graphicsToggle"}, [] { return Corvex::properties().contentQuality() == "sd"; }},
        {{"clearCacheButton"}, [] { return true; }},
        {{"languageButton", "languagePopup/de"}, [] { return Corvex::properties().language == "de"; }},
    };
    ScreenWorld world;
    for (const auto& [taps, isDone] : cases) {
        SCOPED_TRACE(taps.front());
        world.open<SettingsDialog>();
        for (const char* button : taps)
            world.tap(button);
        world.pressBack();
        EXPECT_FALSE(CoreEngine::startupInProgress()) << "The back key means no.";
        world.picture(concat({"settings_", taps.front()}));

        world.tap(taps.back());
        world.player()->addCurrency("coins", 7, {.source = "test"});
        const double coins = world.player()->coins();
        world.hand().tap(world.pointOf("btnYes"));
        waitForRestart(world);
        EXPECT_TRUE(isDone());
        EXPECT_EQ(world.player()->coins(), coins);
    }
    EXPECT_EQ(world.player()->farmName(), "Omas alte Farm") << "Nobody has given it another name.";
    world.open<SettingsDialog>();
    EXPECT_EQ(world.text("musicButton"), "Musik An");
    world.picture("settings_german");
}

TEST(SettingsDialog, aSilentBackendDelaysARestartOnlyForSeconds)
{
    ScreenWorld world;
    world.open<SettingsDialog>();
    world.tap("graphicsToggle");
    world.backend->setTrouble("service/saveUserData", Trouble::silence);
    world.tap("btnYes");
    EXPECT_FALSE(CoreEngine::startupInProgress());
    world.waitUntil([] { return CoreEngine::startupInProgress(); }, 5);
}

TEST(SettingsDialog, aDeletedFarmIsNeitherSavedNorSaidToBeOpenElsewhere)
{
    ScreenWorld world("level 5");
    world.open<SettingsDialog>();
    world.tap("deleteAccountButton");
    world.tap("deleteInput");
    world.hand().type("delete");
    world.pass(0.1);
    world.tap("deleteButton");
    const std::size_t saves = world.backend->requests("service/saveUserData").size();
    SaveManager::instance()->save(true);
    world.pass(0.1);
    EXPECT_EQ(world.backend->requests("service/deleteUser").size(), 1U);
    EXPECT_EQ(world.backend->requests("service/saveUserData").size(), saves);

    // As when goods on sale find their buyer meanwhile.
    const std::size_t questions = world.backend->requests("service/getPendingActions").size();
    world.player()->socialActions()->refreshPendingActions();
    world.pass(0.1);
    EXPECT_EQ(world.backend->requests("service/getPendingActions").size(), questions + 1);
    EXPECT_FALSE(DialogUtil::instance()->isFatalDialogShowing()) << "Nobody else has opened the farm.";
}

TEST(SettingsDialog, aStoreThatNeverAnswersARestoreCountsAsAFailure)
{
    ScreenWorld world;
    Corvex::platformProperties().platformName = PlatformProperties::PLATFORM_IOS;
    world.open<SettingsDialog>();
    world.tap("restorePurchasesButton");
    EXPECT_TRUE(world.isShown("waitingOverlay"));
    world.pass(10);
    EXPECT_FALSE(world.isShown("waitingOverlay"));
    EXPECT_TRUE(world.showsText("No Answer"));
}

TEST_F(LinkedSettings, eachPageOpensInTheBrowserAndClosesTheSettings)
{
    const std::pair<const char*, const char*> cases[] = {{"helpButton", "help?from=game&"},
        {"subscribeButton", "mailList?from=game&uh="}, {"socialTwitterButton", "twitter"},
        {"socialFacebookButton", "facebook"}, {"socialInstagramButton", "instagram"},
        {"privacyPolicyButton", "privacyPolicy"}, {"termsOfServiceButton", "termsOfService"}};
    for (const auto& [button, address] : cases) {
        world.open<SettingsDialog>();
        world.picture("settings_full");
        world.tap(button);
        EXPECT_THAT(std::exchange(system->openedLinks, {}),
            ElementsAre(AllOf(StartsWith(concat({"https://example.com/", address})), Not(HasSubstr(deviceId)))));
        EXPECT_FALSE(world.shown<SettingsDialog>()) << button;
    }
}

TEST_F(LinkedSettings, aTouchCopiesTheIdForSupport)
{
    const std::string id = numberToText(world.player()->internalId());
    world.open<SettingsDialog>();
    world.tap("deviceId");
    EXPECT_EQ(system->clipboard, id);
    EXPECT_EQ(world.text("deviceId"), "Copied!");
    world.pass(3);
    EXPECT_EQ(world.text("deviceId"), "ID: " + id);
    EXPECT_EQ(CachedGameSettings::read()["supportId"], Value(id)) << "The next loading screen shows it.";
}

TEST_F(LinkedSettings, aRatingLeadsToTheStoreOrToTheFeedbackPage)
{
    world.open<SettingsDialog>();
    for (const auto& [star, page] : {std::pair{"star4", "/ratings?"}, {"star3", "LowRating?from=game&"}}) {
        RatingsManager::instance()->reset();
        world.tap("rateButton");
        world.tap("btnYes");
        ASSERT_TRUE(world.shown<RatingsDialog>()) << "There is nothing to confirm before a star is tapped.";
        world.tap("star5");
        world.tap(star);
        world.picture("ratings");
        world.tap("btnYes");
        EXPECT_THAT(
            std::exchange(system->openedLinks, {}), ElementsAre(AllOf(HasSubstr(page), Not(HasSubstr(deviceId)))));
        EXPECT_EQ(RatingsManager::instance()->promptState(), RatingsManager::STATE_RATED);
    }
}

TEST_F(LinkedSettings, aRatingCanBePutOffOrDeclined)
{
    world.open<RatingsDialog>("RATINGS_DIALOG_CONTENT", Callback<>());
    world.pressBack();
    world.pressBack();
    EXPECT_EQ(RatingsManager::instance()->promptState(), RatingsManager::STATE_LATER);
    world.open<RatingsDialog>("RATINGS_DIALOG_CONTENT", Callback<>());
    world.tap("btnNo");
    world.tap("btnYes");
    EXPECT_EQ(RatingsManager::instance()->promptState(), RatingsManager::STATE_NEVER);
}

TEST_F(LinkedSettings, theTermsCanBeReadBeforeTheyAreAccepted)
{
    world.open<PrivacyDialog>(Callback<>());
    world.picture("privacy_links");
    world.tap("btnTermsOfService");
    EXPECT_THAT(system->openedLinks, ElementsAre(HasSubstr("termsOfService")));
    EXPECT_TRUE(world.shown<PrivacyDialog>());
}

TEST(PrivacyDialog, staysUntilItIsAcceptedAndNeverComesAgain)
{
    ScreenWorld world({.hasGreetings = true});
    world.restart();
    world.waitFor<PrivacyDialog>();
    world.picture("privacy");
    world.pressBack();
    world.tap("btnAccept");
    EXPECT_FALSE(world.shown<PrivacyDialog>());

    world.kill();
    world.pass(1);
    EXPECT_TRUE(world.player()->hasAcceptedTermsOfService);
    EXPECT_FALSE(world.shown<PrivacyDialog>());
}

TEST(FeedbackDialog, reportsOnlyAfterAYesAndWithdrawsAtOnce)
{
    ScreenWorld world;
    std::string calls;
    const auto tapWhile = [&](bool isBlocked) {
        const ScreenHandle popup =
            openScreen<FeedbackDialog>("feedbackDialog", SCREEN_LAYER_SCREENS_OVERLAY, [&](FeedbackDialog& dialog) {
                dialog.setReportState(isBlocked);
                dialog.setCallBacks(unowned([&] { calls += "report "; }), unowned([&] { calls += "withdraw "; }));
            });
        world.waitFor<FeedbackDialog>();
        world.tap("btnReport");
        return popup;
    };
    for (const char* answer : {"btnNo", "btnYes"}) {
        const ScreenHandle popup = tapWhile(false);
        world.tap(answer);
        popup.dismiss();
    }
    tapWhile(true);
    EXPECT_EQ(calls, "report withdraw ");
}

} // namespace zezuvuro
