#include "zezuvuro/core/social/SocialManager.h"

#include "tests/support/OtherPlayer.h"
#include "tests/support/ScreenWorld.h"
#include "tests/support/ScriptedSocialPlatform.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"
#include "zezuvuro/data/serialization/social/ConversationInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"

#include <gtest/gtest.h>

using namespace zezuvuro;
using Trouble = InProcessBackend::Trouble;

namespace {

void saveNow(ScreenWorld& world)
{
    SaveManager::instance()->save(true);
    world.pass(0.1);
}

void visit(ScreenWorld& world, const std::string& id)
{
    loadAndVisitFriend({.platformId = id, .platform = "player"});
    world.pass(3);
}

TEST(Friends, zodavsPlantsCanBeHelpedAtEveryVisitButOnlyOnceADay)
{
    ScreenWorld world("level 5");
    world.skip(400 * 86400);
    visit(world, "zodav");
    ASSERT_TRUE(CoreEngine::isVisiting());
    EXPECT_EQ(world.text("friendNameText"), "Zodav");
    world.picture("social_zodav");
    const Ref<PlayerInfo> zodav = CoreEngine::visitingFriendInfo();
    for (const Ref<PlotInfo>& plot : zodav->growOpFloors().front()->plotList())
        EXPECT_TRUE(plot->hasPlant() && !plot->canHarvestPlant());

    const Ref<PlotInfo> first = zodav->getPlotInfo(FloorIndex(0), 0), second = zodav->getPlotInfo(FloorIndex(0), 1);
    first->offerHelp();
    HelpAnswer secondAnswer = HelpAnswer::accepted;
    second->offerHelp(unowned([&](HelpAnswer answer) { secondAnswer = answer; }));
    world.pass(0.1);
    EXPECT_TRUE(first->hasHelpOffer());
    EXPECT_EQ(secondAnswer, HelpAnswer::refused);

    const Ref<SocialActionInfo> actions = world.player()->socialActions();
    actions->countActionForFriend("zodav", true);
    EXPECT_FALSE(actions->hasActionForCurrentFarmUser());
    world.skip(actions->friendActionsResetTime() + 1);
    EXPECT_TRUE(actions->hasActionForCurrentFarmUser());
    EXPECT_GT(actions->friendActionsResetTime(), 86000);
}

TEST(Friends, aVisitCanFailOrBeCancelledAndTheVisitingPanelFollows)
{
    ScreenWorld world;
    OtherPlayer olga(world.backend, "olga");
    world.log.allow("Error loading friend data");
    visit(world, "99");
    EXPECT_TRUE(world.showsText("Nobody Home"));
    world.tap("btnYes");

    world.backend->setTrouble("service/getFriendData", Trouble::silence);
    visit(world, concat({olga.uid}));
    world.tap("btnYes");
    world.backend->setTrouble("service/getFriendData", Trouble::none);
    world.pass(1);
    EXPECT_FALSE(CoreEngine::isVisiting());

    visit(world, concat({olga.uid}));
    world.tap("followToggle");
    EXPECT_TRUE(SocialManager::instance()->isFollowing(olga.uid));
    EXPECT_EQ(olga.ask("getFollowers")["followers"].size(), 1U);
}

TEST(Friends, aFarmOfNonsenseIsShownOrRefusedButNeverFatal)
{
    ScreenWorld world;
    world.log.allow("Error loading friend data");
    const char* farms[] = {
        R"({"level": 1e9, "population": -5, "stashLevel": 99, "storageLevel": -1, "busStopLevel": 99})",
        R"({"growOpFloors": [7, {"plotList": [null, {"plantId": 3}]}], "plotList": "x", "workers": 1})",
        R"({"dispensary": {"upgradeLevel": 99, "slots": [1, {"itemId": "unicorn"}]}, "socialActions": {"helpRequests": [4]}})",
        R"({"vehicles": {"vehicleLevel": 99}, "workshop": {"level": -3}, "karmaTrophies": [1], "contraptions": {"mill": 1}})",
    };
    for (int number = 0; const char* farm : farms) {
        SCOPED_TRACE(farm);
        const OtherPlayer owner(world.backend, concat({"farm ", ++number}), farm);
        visit(world, concat({owner.uid}));
        if (CoreEngine::isVisiting())
            returnHome();
        else
            world.tap("btnYes");
        world.pass(2);
    }
}

TEST(Friends, aSaleIsAppliedOnceAndHelpIsAcceptedOnce)
{
    ScreenWorld world("level 6\nplant wheatever 0");
    const OtherPlayer olga(world.backend, "olga");
    const int me = world.player()->internalId();
    const auto slot = [&] { return world.player()->dispensary()->slots().front(); };
    const auto plot = [&] { return world.player()->getPlotInfo(FloorIndex(0), 0); };
    slot()->addSaleItem("bread", 2, 40, false);
    saveNow(world);
    Value sale = slot()->batch();
    sale.set("type", "sale");
    sale.set("slot", 0);
    olga.buy(me, sale);
    olga.ask("setPendingAction",
        {{"friendPlatform", "player"}, {"friendPlatformId", me},
            {"pendingAction",
                Value::record(
                    {{"type", "helpPlant"}, {"requestIdentifier", plot()->getPlotHelpRequestIdentifier()}})}});

    world.kill();
    ASSERT_TRUE(slot()->sold());
    EXPECT_EQ(slot()->soldTo()->name, "Olga");
    ASSERT_EQ(plot()->getHelpOffer()["helperName"], Value("Olga"));
    slot()->removeSaleItem();
    slot()->addSaleItem("bread", 2, 40, false);
    plot()->acceptHelp();
    world.player()->socialActions()->refreshPendingActions();
    world.pass(0.1);
    EXPECT_FALSE(slot()->sold() || plot()->hasHelpOffer()) << "The backend still lists both.";
    world.restart();
    EXPECT_FALSE(slot()->sold() || plot()->hasHelpOffer());
}

TEST(Friends, aMessageOnABadConnectionArrivesOnce)
{
    ScreenWorld world;
    const OtherPlayer olga(world.backend, "olga", R"({"messagingPermission": 1})");
    const int me = world.player()->internalId();
    Backend::instance()->request("service/addProfileName", Value::record({{"profileName", "myself"}}));
    const Ref<ConversationInfo> mail = world.player()->conversations();
    for (const Trouble trouble : {Trouble::noConnection, Trouble::replyLost}) {
        world.backend->setTrouble("service/updateConversations", trouble);
        mail->sendNewMessage(olga.uid, "hi");
        world.pass(0.1);
        EXPECT_TRUE(mail->hasUnsentMessages());
        world.backend->setTrouble("service/updateConversations", Trouble::none);
        world.skip(4);
    }
    EXPECT_EQ(olga.mailWith(me), "hi|hi");
    ASSERT_TRUE(mail->getConversationForUser(olga.uid));
    EXPECT_EQ(mail->getConversationForUser(olga.uid)->friendData->name(), "Olga");

    mail->addConversationToDelete(olga.uid);
    mail->retrieveConversations();
    world.pass(0.1);
    EXPECT_FALSE(mail->initialized());
}

struct SocialLogin : testing::Test {
    void logIn()
    {
        SocialManager::instance()->login(unowned([&] { answers += "yes"; }), unowned([&] { answers += "no"; }));
        for (int round = 0; round < 2; ++round) {
            platform->deliver();
            world.pass(0.6);
        }
    }

    const Ref<device::ScriptedSocialPlatform> platform = make<device::ScriptedSocialPlatform>();
    ScreenWorld world{{.beforeStart = [&](ScreenWorld& starting) { starting.device.social = platform; }}};
    std::string answers;
};

TEST_F(SocialLogin, linksTheFarmPaysOnceAndFindsFriends)
{
    const OtherPlayer olga(world.backend, "olga");
    olga.ask("checkAccount", {{"checkPlatform", "facebook"}, {"checkPlatformId", "42"}});
    platform->addFriend("42", "Olga", "Green");
    platform->addFriend("43", "Does Not", "Play");
    const double before = world.player()->zizazuvi();
    logIn();
    logIn();
    EXPECT_EQ(answers, "yesyes");
    EXPECT_EQ(world.player()->zizazuvi(), before + 5);

    const auto friendsAfterUpdate = [&](Trouble trouble) {
        world.backend->setTrouble("service/getFriendsData", trouble);
        SocialManager::instance()->updateFriends();
        platform->deliver();
        world.pass(0.1);
        return SocialManager::instance()->facebookFriends().size();
    };
    EXPECT_EQ(friendsAfterUpdate(Trouble::noConnection), 1U) << "Nobody knows yet who of them plays.";
    ASSERT_EQ(friendsAfterUpdate(Trouble::none), 2U);
    EXPECT_EQ(friendsAfterUpdate(Trouble::noConnection), 2U);
    EXPECT_TRUE(SocialManager::instance()->isFriend(olga.uid));

    platform->loginResult = device::SocialPlatform::LoginResult::cancel;
    logIn();
    platform->loginResult = device::SocialPlatform::LoginResult::success;
    platform->accountId = "another";
    logIn();
    EXPECT_EQ(answers, "yesyesnono");
    EXPECT_FALSE(SocialManager::instance()->checkAuth());
}

TEST_F(SocialLogin, aVisitorWalksFromOneFriendsDispensaryToTheNext)
{
    OtherPlayer olga(world.backend, "olga");
    olga.sell("giggle_mint", 1, 2);
    olga.ask("checkAccount", {{"checkPlatform", "facebook"}, {"checkPlatformId", "42"}});
    platform->addFriend("42", "Olga", "Green");
    logIn();
    world.tap("btnYes");
    SocialManager::instance()->updateFriends();
    platform->deliver();
    visit(world, "zodav");
    world.open<DispensaryScreen>();
    world.tap("previousButton");
    EXPECT_EQ(world.text("title"), "Olga's Shop");
    world.tap("slot0");
    EXPECT_EQ(olga.save()["pendingActions"].size(), 1U);
    world.tap("closeButton");
    world.pass(2);
    EXPECT_EQ(ZeScreenManager::instance()->visitingFriendFarmId(), "42");
}

TEST_F(SocialLogin, aStartDoesNotWaitForFriendsWhoNeverCome)
{
    logIn();
    world.backend->setTrouble("service/getFriendsData", Trouble::silence);
    world.restart();
    EXPECT_TRUE(world.player()->linkedToFacebook());
}

TEST_F(SocialLogin, choosingTheAccountsFarmLoadsItUnharmed)
{
    const OtherPlayer elsewhere(world.backend, "olga", R"({"level": 3, "isNew": false})");
    elsewhere.ask("checkAccount", {{"checkPlatform", "facebook"}, {"checkPlatformId", platform->accountId}});
    logIn();
    world.pressBack();
    EXPECT_TRUE(world.showsText("Your account: level\u00a03"));
    world.picture("social_chooseAccount");
    flagForSave();
    world.tap("btnNo");
    world.waitUntil([&] {
        platform->deliver();
        return world.showsText("Connected!");
    });
    EXPECT_EQ(world.player()->internalId(), elsewhere.uid);
    EXPECT_EQ(world.player()->level(), 3);
}

} // namespace

TEST(Friends, mayArriveDuringARestart)
{
    ScreenWorld world;
    CoreEngine::requestRestart();
    world.waitUntil([] { return CoreEngine::isRestarting(); });
    SocialManager::instance()->updateFriends({});
    world.waitUntil([] { return CoreEngine::playerInfo() && !CoreEngine::startupInProgress(); });
}
