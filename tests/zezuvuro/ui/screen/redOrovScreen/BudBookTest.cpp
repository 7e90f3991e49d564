#include "tests/support/OtherPlayer.h"
#include "tests/support/ScreenWorld.h"
#include "tests/support/ScriptedSocialPlatform.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/social/ConversationInfo.h"
#include "zezuvuro/data/serialization/social/UnsentMessages.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/BlockReasonPopup.h"
#include "zezuvuro/ui/screen/redOrovScreen/LocalUserProfileScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/NameEntryScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/ProfilePopups.h"
#include "zezuvuro/ui/screen/redOrovScreen/RedOrovScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/SocialConnectDialog.h"

#include <gtest/gtest.h>

using namespace zezuvuro;
using Trouble = InProcessBackend::Trouble;

namespace {

constexpr std::string_view openToAll = R"({"messagingPermission": 1})";

void enter(ScreenWorld& world, const std::string& text)
{
    world.hand().type(text);
    world.hand().pressKey(device::Key::enter);
    world.pass(ScreenWorld::settleSeconds);
}

/// The second tap must not take back or confirm what the first one did.
void tapTwice(ScreenWorld& world, const char* button)
{
    world.hand().doubleTap(world.pointOf(button));
    world.pass(ScreenWorld::settleSeconds);
}

void checkName(ScreenWorld& world, const std::string& name)
{
    world.find<TextInput>("nameInput")->setTextString("");
    world.tap("nameInput");
    enter(world, name);
}

void openFromPhone(ScreenWorld& world)
{
    world.tap("smartPhoneIcon");
    world.tap("redOrovButton");
    world.waitFor<RedOrovScreen>();
}

/// From the farm to the search, by way of the name that it needs.
void takeNameAndSearch(ScreenWorld& world, const std::string& name)
{
    openFromPhone(world);
    world.tap("followingToggle");
    world.tap("searchButton");
    world.tap("btnYes");
    checkName(world, name);
    world.tap("confirmButton"); // The search opens by itself.
}

void save(ScreenWorld& world)
{
    SaveManager::instance()->save(true);
    world.pass(0.1);
}

TEST(BudBook, aNameIsCheckedAndSurvivesALostReply)
{
    ScreenWorld world;
    const OtherPlayer olga(world.backend, "olga");
    world.open<LocalUserProfileScreen>();
    world.tap("editUsernameButton");
    world.picture("budbook_name");
    const std::pair<std::string, std::string> refusals[] = {{"OLGA", "taken"}, {"zodav", "taken"},
        {"bullshit farm", "not allowed"}, {"a!b?c", "4 to 20"}, {std::string(21, 'a'), "4 to 20"}};
    for (const auto& [name, warning] : refusals) {
        checkName(world, name);
        EXPECT_NE(world.text("warningText").find(warning), std::string::npos) << name;
        EXPECT_FALSE(world.isShown("confirmButton")) << name;
    }
    world.picture("budbook_name_refused");

    world.backend->setTrouble("service/getUserByName", Trouble::silence);
    checkName(world, "quick");
    EXPECT_TRUE(world.isShown("waitingOverlay"));
    world.backend->setTrouble("service/getUserByName", Trouble::none);
    world.pass(0.1);
    EXPECT_FALSE(world.isShown("waitingOverlay"));
    const OtherPlayer quicker(world.backend, "quick");
    world.tap("confirmButton");
    EXPECT_TRUE(world.showsText("beat you"));
    EXPECT_FALSE(world.isShown("confirmButton"));

    world.find<TextInput>("nameInput")->setTextString("");
    world.tap("nameInput");
    world.hand().type(" Nazim  Smith "); // Begins like a word that is not allowed.
    tapTwice(world, "sendButton");
    EXPECT_TRUE(world.isShown("confirmButton"));
    world.picture("budbook_name_accepted");
    world.backend->setTrouble("service/addProfileName", Trouble::replyLost);
    world.tap("confirmButton");
    EXPECT_EQ(world.player()->profileName, "");
    world.backend->setTrouble("service/addProfileName", Trouble::none);
    checkName(world, "nazim smith");
    world.tap("confirmButton");
    EXPECT_EQ(world.text("usernameText"), "Nazim Smith");
    EXPECT_FALSE(world.isShown("editUsernameButton"));
}

TEST(BudBook, theOwnProfileKeepsWhatWasTypedAlsoWhenItIsClosed)
{
    ScreenWorld world;
    openFromPhone(world);
    world.picture("budbook_alone");
    world.tap("friendCard/portrait");
    world.picture("budbook_zodav");
    EXPECT_FALSE(world.isShown("blockButton"));
    world.pressBack();

    world.tap("player/portrait");
    world.tap("editFarmNameButton");
    enter(world, "Mint Hill");
    world.tap("editFarmNameButton");
    enter(world, " ");
    EXPECT_EQ(world.text("farmNameText"), "Mint Hill");
    const auto editStatus = [&] {
        world.tap("editStatusButton");
        world.find<TextInput>("statusInput")->setTextString("");
    };
    editStatus();
    enter(world, "bullshit!");
    EXPECT_EQ(world.text("statusText"), "********!");
    world.tap("editStatusButton");
    EXPECT_EQ(world.find<TextInput>("statusInput")->getText(), "********!");
    editStatus();
    enter(world, "");
    EXPECT_EQ(world.text("statusText"), "What's new on your farm?");
    world.tap("editStatusButton");
    world.hand().type("Selling planks tonight!");
    world.picture("budbook_own_profile");
    world.pressBack();
    world.restart();
    EXPECT_EQ(world.player()->farmName(), "Mint Hill");
    EXPECT_EQ(world.player()->redOrovStatus(), "Selling planks tonight!");
}

TEST(BudBook, twoPlayersFindFollowWriteVisitAndBlock)
{
    const auto backend = make<InProcessBackend>();
    const auto play = [&](const std::string& device) {
        return std::make_unique<ScreenWorld>(ScreenWorld::Options{.deviceId = device, .backend = backend});
    };
    {
        const auto anna = play("phone-1");
        takeNameAndSearch(*anna, "anna");
        enter(*anna, "Anna");
        EXPECT_TRUE(anna->showsText("found yourself"));
        enter(*anna, "bert");
        EXPECT_TRUE(anna->showsText("Nobody here"));
        anna->picture("budbook_search");
        anna->player()->setMessagingPermission(PlayerInfo::MESSAGING_PERMISSION_ALL);
        anna->player()->setRedOrovStatus("My basil is shouting again, and the neighbours are starting to complain");
        save(*anna);
    }
    {
        const auto bert = play("phone-2");
        takeNameAndSearch(*bert, "bert");
        enter(*bert, "anna");
        bert->picture("budbook_found");
        bert->tap("friendCard/portrait");
        tapTwice(*bert, "actions/followToggle");
        EXPECT_TRUE(bert->showsText("You now follow Anna"));
        bert->picture("budbook_profile");
        bert->tap("usernameText");
        bert->tap("actions/messageButton");
        bert->tap("typeMessageBox");
        bert->hand().type("Hello Anna! Do you have any planks to spare? My mill is falling apart.");
        bert->picture("budbook_composer");
        bert->tap("sendButton");
        EXPECT_EQ(bert->allShown<MessageItem>().size(), 1U);
        bert->tap("player/portrait");
        bert->tap("footer/visitButton");
        bert->pass(3);
        EXPECT_TRUE(CoreEngine::isVisiting());
        EXPECT_FALSE(RedOrovScreen::current());
        bert->tap("messageButton");
        EXPECT_TRUE(bert->showsText("Hello Anna!"));
    }
    const auto anna = play("phone-1");
    openFromPhone(*anna);
    EXPECT_EQ(anna->text("friendCard/nameField"), "Bert"); // The followers come first.
    EXPECT_EQ(anna->text("listToggle/info"), "1");
    anna->tap("messagesToggle");
    anna->picture("budbook_messages");
    anna->tap("messageUserCard/nameField");
    anna->tap("typeMessageBox");
    enter(*anna, "No.");
    EXPECT_EQ(anna->allShown<MessageItem>().size(), 2U);
    anna->picture("budbook_chat");
    anna->tap("blockButton");
    anna->tap("btnYes");
    EXPECT_TRUE(backend->requests("service/blockReason").empty());
    anna->tap("reason2");
    anna->tap("reason1");
    anna->picture("budbook_block");
    anna->tap("btnYes");
    ASSERT_EQ(backend->requests("service/blockReason").size(), 1U);
    EXPECT_EQ(toText(backend->requests("service/blockReason")[0]["reason"]), "Too many letters");
    EXPECT_FALSE(anna->isShown("messageUserCard"));
    EXPECT_FALSE(anna->isShown("listToggle/info"));

    anna->tap("followersToggle");
    anna->tap("friendCard/portrait");
    EXPECT_EQ(anna->text("statusText"), "You have blocked this farmer.");
    tapTwice(*anna, "blockButton");
    EXPECT_EQ(anna->text("blockButton"), "Block");
    EXPECT_FALSE(anna->shown<BlockReasonPopup>());
}

TEST(BudBook, whoNeedsANameForTheContestIsThereOnceTheyHaveOne)
{
    ScreenWorld world("level 12");
    KarmaManager::instance()->isFTUE = false;
    world.tap("karmaButton");
    world.tap("btnYes");
    checkName(world, "bert");
    world.tap("confirmButton");
    world.pass(1);
    EXPECT_TRUE(world.shown<KarmaScreen>());
    EXPECT_NE(KarmaManager::instance()->contestId(), -1);
}

TEST(BudBook, aLetterThatNoBackendHasTakenOutlastsTheGame)
{
    ScreenWorld world;
    OtherPlayer olga(world.backend, "olga", openToAll);
    const int me = world.player()->internalId();
    world.open<NameEntryScreen>();
    checkName(world, "bert");
    world.tap("confirmButton");
    save(world);
    for (const Trouble trouble : {Trouble::noConnection, Trouble::replyLost}) {
        world.backend->setTrouble("service/updateConversations", trouble);
        world.player()->conversations()->sendNewMessage(olga.uid, trouble == Trouble::replyLost ? "Second" : "First");
        world.pass(0.1);
        world.kill();
    }
    const std::string secret = std::exchange(Corvex::platformProperties().backendSecret, "another backend's");
    EXPECT_TRUE(UnsentMessages::read(me).empty()) << "Somebody else has Olga's uid there.";
    Corvex::platformProperties().backendSecret = secret;
    world.backend->setTrouble("service/updateConversations", Trouble::none);
    world.restart();
    EXPECT_EQ(olga.mailWith(me), "First|Second");
    world.restart();
    EXPECT_EQ(olga.mailWith(me), "First|Second") << "Each letter comes once.";
}

TEST(BudBook, aChatOutlastsABadConnectionAndCanBeThrownAway)
{
    ScreenWorld world;
    OtherPlayer olga(world.backend, "olga", openToAll);
    const int me = world.player()->internalId();
    world.player()->setMessagingPermission(PlayerInfo::MESSAGING_PERMISSION_ALL);
    world.open<NameEntryScreen>();
    checkName(world, "bert");
    world.tap("confirmButton");
    save(world);
    olga.write(me, std::string(1000, 'w'));

    world.backend->setTrouble("service/updateConversations", Trouble::noConnection);
    world.open<RedOrovScreen>();
    world.tap("messagesToggle");
    EXPECT_FALSE(world.isShown("waitingOverlay"));
    EXPECT_FALSE(world.showsText("No letters yet"));
    EXPECT_TRUE(world.showsText("The list did not arrive"));
    world.backend->setTrouble("service/updateConversations", Trouble::none);
    world.tap("friendsToggle");
    world.tap("messagesToggle");
    world.tap("messageUserCard/nameField");

    world.backend->setTrouble("service/updateConversations", Trouble::noConnection);
    world.tap("typeMessageBox");
    enter(world, "What?");
    EXPECT_TRUE(world.isShown("unsentText"));
    world.picture("budbook_chat_long");
    world.backend->setTrouble("service/updateConversations", Trouble::none);
    olga.write(me, "Sorry, the cat", 2);
    world.skip(6);
    world.pass(0.1);
    EXPECT_TRUE(world.showsText("Sorry, the cat"));
    EXPECT_TRUE(olga.mailWith(me).ends_with("What?"));

    const Ref<MessageItem> newest = world.shown<MessageItem>();
    world.skip(6);
    EXPECT_EQ(world.shown<MessageItem>(), newest); // A poll without news draws nothing.

    olga.save(R"({"messagingPermission": 2})");
    world.skip(6);
    world.pass(0.1);
    EXPECT_FALSE(world.isShown("typeMessageBox"));
    EXPECT_TRUE(world.showsText("has to follow you first"));
    world.picture("budbook_chat_closed");

    world.tap("trashButton");
    world.tap("btnYes");
    world.pass(0.5);
    EXPECT_TRUE(world.showsText("No letters yet"));
}

TEST(BudBook, whoHasDeletedTheirFarmLeavesNoLettersBehind)
{
    ScreenWorld world;
    const OtherPlayer olga(world.backend, "olga", openToAll);
    world.player()->setMessagingPermission(PlayerInfo::MESSAGING_PERMISSION_ALL);
    save(world);
    olga.write(world.player()->internalId(), "Goodbye!");
    world.open<RedOrovScreen>();
    world.tap("messagesToggle");
    world.tap("messageUserCard/nameField");
    olga.deleteFarm();
    world.pass(6);
    EXPECT_TRUE(world.showsText("Goodbye!"));
    EXPECT_TRUE(world.showsText("gone for good"));
    EXPECT_FALSE(world.isShown("typeMessageBox"));
    world.picture("budbook_chat_gone");

    world.tap("player/portrait");
    world.log.allow("Error loading friend data");
    world.tap("footer/visitButton");
    world.pass(1);
    EXPECT_TRUE(world.showsText("gone for good"));
    EXPECT_FALSE(world.showsText("try again"));
    world.picture("budbook_visit_gone");
    world.tap("btnYes");
    world.pressBack();

    world.tap("trashButton");
    world.tap("btnYes");
    world.pass(0.5);
    EXPECT_FALSE(world.isShown("messageUserCard"));
    EXPECT_TRUE(world.showsText("No letters yet"));
    world.picture("budbook_no_letters");
}

TEST(BudBook, aLetterThatIsRefusedComesBackWithTheReason)
{
    ScreenWorld world;
    OtherPlayer olga(world.backend, "olga", openToAll);
    Backend::instance()->request("service/addProfileName", Value::record({{"profileName", "myself"}}));
    world.restart();
    world.open<RedOrovScreen>();
    world.tap("followingToggle");
    world.tap("searchButton");
    enter(world, "olga");
    world.tap("friendCard/portrait");
    world.tap("actions/messageButton");
    world.tap("typeMessageBox");
    world.hand().type("May I have your cow?");
    olga.save(R"({"messagingPermission": 0})");
    world.tap("sendButton");
    EXPECT_TRUE(world.showsText("May I have your cow?"));
    EXPECT_TRUE(world.showsText("takes no letters"));
    world.picture("budbook_refused");
    world.tap("btnYes");
    EXPECT_FALSE(world.isShown("typeMessageBox"));

    olga.save(openToAll);
    world.skip(6);
    world.pass(0.1);
    EXPECT_TRUE(world.isShown("typeMessageBox"));

    world.tap("typeMessageBox");
    world.hand().type("Then lend me your goat!");
    olga.deleteFarm();
    world.tap("sendButton");
    EXPECT_TRUE(world.showsText("Then lend me your goat!\u201d\nThis farm is gone for good."));
}

TEST(BudBook, onlyLettersThatWereShownAreRead)
{
    ScreenWorld world;
    OtherPlayer olga(world.backend, "olga", openToAll);
    const int me = world.player()->internalId();
    world.player()->setMessagingPermission(PlayerInfo::MESSAGING_PERMISSION_ALL);
    save(world);
    EXPECT_FALSE(world.isShown("smartPhoneIcon/notification"));
    olga.write(me, "one");
    world.skip(61);
    world.pass(0.1);
    EXPECT_TRUE(world.isShown("smartPhoneIcon/notification"));
    world.picture("budbook_phone");

    openFromPhone(world);
    world.tap("messagesToggle");
    world.tap("messageUserCard/nameField");
    EXPECT_TRUE(world.showsText("Somebody is waiting for your answer"));
    olga.write(me, "two", 2);
    world.tap("closeButton");
    EXPECT_EQ(world.text("listToggle/info"), "1");
    olga.write(me, "three", 3);
    world.skip(6);
    world.pass(0.1);
    EXPECT_TRUE(world.showsText("three"));
    EXPECT_EQ(world.text("listToggle/info"), "2");

    world.tap("messageUserCard/nameField");
    olga.write(me, "four", 4);
    world.tap("trashButton");
    world.tap("btnYes");
    EXPECT_TRUE(world.showsText("four")) << "Nor is it thrown away.";
    EXPECT_EQ(world.text("listToggle/info"), "1");

    world.pressBack();
    EXPECT_TRUE(world.isShown("smartPhoneIcon/notification"));
    world.player()->setMessagingPermission(PlayerInfo::MESSAGING_PERMISSION_NONE);
    world.skip(61);
    world.pass(0.1);
    EXPECT_FALSE(world.isShown("smartPhoneIcon/notification")) << "Nobody could read them.";
}

TEST(BudBook, aLongChatOpensAtItsNewestLetter)
{
    ScreenWorld world;
    const OtherPlayer olga(world.backend, "olga", openToAll);
    world.player()->setMessagingPermission(PlayerInfo::MESSAGING_PERMISSION_ALL);
    save(world);
    for (int letter = 1; letter <= 12; ++letter)
        olga.write(world.player()->internalId(), concat({"Letter ", letter}), letter);
    world.skip(61);
    world.pass(0.1);
    openFromPhone(world);
    world.tap("messagesToggle");
    world.tap("messageUserCard/nameField");
    const Rectangle newest = world.allShown<MessageItem>().back()->getBounds(world.stage());
    EXPECT_LE(newest.bottom(), world.find("scroller")->getBounds(world.stage()).bottom());
}

TEST(BudBook, aNewFollowerCanBeWrittenToAtOnce)
{
    ScreenWorld world;
    const OtherPlayer olga(world.backend, "olga");
    world.player()->profileName = "myself";
    world.open<RedOrovScreen>();
    world.tap("followingToggle");
    world.tap("searchButton");
    enter(world, "olga");
    world.tap("friendCard/portrait");
    EXPECT_FALSE(world.find<ButtonBase>("actions/messageButton")->enabled());
    olga.ask("addFollower", {{"followingId", world.player()->internalId()}});
    world.pass(6); // While the profile is open.
    EXPECT_TRUE(world.find<ButtonBase>("actions/messageButton")->enabled());
    EXPECT_TRUE(world.find<ButtonBase>("actions/flagButton")->enabled());
    EXPECT_EQ(world.text("followers/count"), "0");
    world.tap("actions/followToggle");
    EXPECT_EQ(world.text("followers/count"), "1");
}

TEST(BudBook, whoHasDeletedTheirFarmIsNotCountedAtTheNextFollow)
{
    ScreenWorld world;
    const OtherPlayer olga(world.backend, "olga"), otto(world.backend, "otto"), cora(world.backend, "cora");
    const auto follow = [&](const OtherPlayer& other) {
        SocialManager::instance()->followUser(other.uid, {});
        world.pass(0.1);
    };
    follow(olga);
    olga.deleteFarm();
    follow(otto);
    EXPECT_EQ(world.player()->following, std::vector{otto.uid});

    world.backend->amend("service/addFollower", [](Value& reply) { reply.remove("followedUids"); });
    follow(cora);
    EXPECT_EQ(world.player()->following, (std::vector{otto.uid, cora.uid})) << "Older backends name only the new one.";
}

TEST(BudBook, aVisitorSeesWhenTheOwnerBeginsToFollowThem)
{
    ScreenWorld world("level 5");
    const OtherPlayer olga(world.backend, "olga");
    loadAndVisitFriend({.platformId = concat({olga.uid}), .platform = "player"});
    world.waitUntil([&] { return world.isShown("socialButtons/flagButton"); });
    EXPECT_FALSE(world.find<ButtonBase>("socialButtons/flagButton")->enabled());
    olga.ask("addFollower", {{"followingId", world.player()->internalId()}});
    world.pass(6);
    EXPECT_TRUE(world.find<ButtonBase>("socialButtons/flagButton")->enabled());
}

TEST(BudBook, anOpenListTellsOfNewFollowersAndWhatTheyWant)
{
    ScreenWorld world("level 5");
    OtherPlayer olga(world.backend, "olga");
    world.open<RedOrovScreen>();
    world.tap("followersToggle");
    EXPECT_TRUE(world.showsText("Nobody follows you yet"));
    olga.ask("addFollower", {{"followingId", world.player()->internalId()}});
    world.pass(6);
    EXPECT_EQ(world.text("friendCard/nameField"), "Olga");
    olga.save(R"({"status": "Need planks!"})");
    world.pass(6);
    EXPECT_TRUE(world.showsText("Need planks!"));
    const Ref<FriendCard> card = world.shown<FriendCard>();
    world.pass(6);
    EXPECT_EQ(world.shown<FriendCard>(), card);
}

TEST(BudBook, aLongListIsBuiltOverSeveralFramesAndKeepsItsOrder)
{
    ScreenWorld world;
    world.backend->amend("service/getFriendsData", [](Value& reply) {
        Value followers = Value::list();
        for (int level = 1; level <= 45; ++level)
            followers.push(Value::record({{"uid", level}, {"platform_id", numberToText(level)}, {"level", level}}));
        reply.set("followers", followers);
    });
    world.open<RedOrovScreen>();
    world.tap("followingToggle");
    world.tap("followersToggle");
    world.pass(0.5);
    const Ref<SpriteBase> list = world.find<SpriteBase>("scroller");
    std::vector<int> levels;
    for (int i = 0; i < list->numChildren(); ++i)
        if (const auto card = as<FriendCard>(list->getChildAt(i)))
            levels.push_back(card->user()->level());
    EXPECT_EQ(levels.size(), 45U);
    EXPECT_TRUE(std::ranges::is_sorted(levels, std::greater()));
}

TEST(BudBook, anEmptyTabShowsNoHintForTheRowsOfTheLastOne)
{
    ScreenWorld world;
    world.open<RedOrovScreen>();
    world.hand().tap(world.pointOf("messagesToggle")); // Ends with the first frame of the new tab.
    EXPECT_FALSE(world.showsText(Localization::translate("REDOROV_SHORT_MESSAGES")));
}

TEST(BudBook, waterLeadsToTheGrowRoomWithoutASecondVisit)
{
    ScreenWorld world("level 5\nplant wheatever 0");
    OtherPlayer olga(world.backend, "olga");
    olga.ask("addFollower", {{"followingId", world.player()->internalId()}});
    const Value floors = world.player()->serialize()["growOpFloors"];
    Value(floors[0]["plotList"][0]).set("growCountdown", CoreEngine::currentTime().seconds() - 60);
    olga.record.set("growOpFloors", floors);
    olga.save(R"({"socialActions": {"helpRequests": [{"floorIndex": 0, "plotIndex": 0}]}})");
    world.open<RedOrovScreen>();
    EXPECT_TRUE(world.isShown("friendCard/visitButton")) << "It has ripened while she was away.";
    world.tap("closeButton");

    world.backend->amend("service/getFriendsData", [](Value& reply) {
        for (Value follower : reply["followers"].items())
            follower.set("helpUntil", nullptr);
    });
    for (int round = 0; round < 2; ++round) {
        world.open<RedOrovScreen>();
        world.picture("budbook_water");
        world.tap("friendCard/waterButton");
        world.pass(3);
        EXPECT_TRUE(CoreEngine::isVisiting() && GrowOpScreen::current());
        EXPECT_FALSE(RedOrovScreen::current());
        EXPECT_EQ(world.backend->requests("service/getFriendData").size(), 1U);
    }
}

TEST(BudBook, connectingBringsFriendsAndAChoiceOfPictures)
{
    const auto platform = make<device::ScriptedSocialPlatform>();
    ScreenWorld world({.beforeStart = [&](ScreenWorld& starting) { starting.device.social = platform; }});
    const OtherPlayer olga(world.backend, "olga");
    olga.ask("checkAccount", {{"checkPlatform", "facebook"}, {"checkPlatformId", "42"}});
    platform->addFriend("42", "Olga", "Green");

    bool isAccepted = false;
    openScreen<SocialConnectDialog>("socialConnectDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [&](SocialConnectDialog& dialog) { dialog.setCallbacks(unowned([&] { isAccepted = true; }), {}); });
    world.waitFor<SocialConnectDialog>();
    EXPECT_EQ(world.text("rewardAmountText"), "+5");
    world.picture("budbook_connect_dialog");
    world.tap("btnYes");
    EXPECT_TRUE(isAccepted);

    world.open<RedOrovScreen>();
    world.picture("budbook_connect");
    world.tap("connectButton");
    for (int round = 0; round < 4; ++round) {
        platform->deliver();
        world.pass(0.3);
    }
    world.tap("btnYes");
    EXPECT_EQ(world.allShown<FriendCard>().size(), 2U);
    EXPECT_FALSE(world.isShown("connectButton"));

    world.tap("player/portrait");
    world.tap("player/portrait");
    world.picture("budbook_portraits");
    world.tap("defaultPortrait");
    EXPECT_TRUE(world.player()->hideRedorovAvatar);

    world.open<UpdateStatusScreen>();
    world.hand().type("Connected at last");
    world.picture("budbook_status");
    world.tap("postButton");
    EXPECT_EQ(world.player()->redOrovStatus(), "Connected at last");
}

} // namespace
