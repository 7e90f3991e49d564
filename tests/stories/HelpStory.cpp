#include "tests/support/OtherPlayer.h"
#include "tests/support/RoomWorld.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HelpRewardDialog.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

/// A farm on this backend whose plants can be helped. Returns its player's id.
int beginThirstyFarm(const Ref<InProcessBackend>& backend, const std::string& plants)
{
    RoomWorld owner({.farm = "level 18\n" + plants, .deviceId = "owner", .backend = backend});
    return owner.player()->internalId();
}

/// To the grow room of the farm. No mite is in the way there.
void visitRoom(RoomWorld& visitor, int owner)
{
    loadAndVisitFriend({.platformId = concat({owner}), .platform = "player", .arrival = VisitOptions::growOp});
    visitor.waitFor<GrowOpScreen>();
    visitor.pass(2);
    for (const Ref<PlotInfo>& plot : CoreEngine::visitingFriendInfo()->growOpFloors().front()->plotList())
        plot->spiderMiteSpawned = false;
    visitor.pass(1);
}

void helpWithFirstPlant(const OtherPlayer& helper, int owner)
{
    const Value plant = Value::record({{"floorIndex", 0}, {"plotIndex", 0}});
    helper.ask("setPendingAction",
        {{"friendPlatform", "player"}, {"friendPlatformId", owner},
            {"pendingAction", Value::record({{"type", "helpPlant"}, {"requestIdentifier", plant}})}});
}

TEST(HelpStory, aVisitorWatersAPlantAndItsOwnerAcceptsTheHelp)
{
    const auto backend = make<InProcessBackend>();
    const int ownerUid = beginThirstyFarm(backend, "plant piggybank_sage 0");
    {
        RoomWorld visitor({.farm = "level 5", .deviceId = "visitor", .backend = backend});
        visitRoom(visitor, ownerUid);
        visitor.picture("help_visiting");
        visitor.useTool();
        visitor.waitFor<HelpRewardDialog>();
        visitor.picture("help_reward");
        EXPECT_EQ(visitor.player()->socialActions()->friendHelpActions(), 1);
    }
    RoomWorld owner({.deviceId = "owner", .backend = backend});
    owner.keepMitesAway();
    owner.enter();
    owner.picture("help_offered");
    const int yield = owner.plot()->currentYield();
    owner.useTool();
    owner.restart();
    const Ref<PlotInfo> plot = owner.player()->getPlotInfo(FloorIndex(0), 0);
    EXPECT_EQ(plot->currentYield(), yield + 1);
    EXPECT_FALSE(plot->hasHelpOffer());
}

TEST(HelpStory, aHelperWhoHasDeletedTheirFarmSinceIsNotNameless)
{
    const auto backend = make<InProcessBackend>();
    const int ownerUid = beginThirstyFarm(backend, "plant piggybank_sage 0");
    const OtherPlayer cora(backend, "cora");
    helpWithFirstPlant(cora, ownerUid);
    cora.deleteFarm();
    RoomWorld owner({.deviceId = "owner", .backend = backend});
    owner.keepMitesAway();
    owner.enter();
    EXPECT_EQ(owner.text("helpBubble/content"), "Shy Farmer");
    owner.picture("help_of_nobody");
}

TEST(HelpStory, aPlantThatSomebodyElseHasHelpedAsksForNoMoreHelp)
{
    const auto backend = make<InProcessBackend>();
    const int ownerUid = beginThirstyFarm(backend, "plant piggybank_sage 0");
    RoomWorld visitor({.farm = "level 5", .deviceId = "visitor", .backend = backend});
    visitRoom(visitor, ownerUid);
    helpWithFirstPlant(OtherPlayer(backend, "cora"), ownerUid);
    visitor.log.allow("Error offering help");
    ASSERT_EQ(visitor.tool(), TOOL_HELP);
    visitor.useTool();
    visitor.waitFor<HelpRewardDialog>();
    visitor.picture("help_too_late");
    visitor.pressBack();
    EXPECT_NE(visitor.tool(), TOOL_HELP);
    EXPECT_EQ(visitor.player()->socialActions()->friendHelpActions(), 0);
}

TEST(HelpStory, countsWhenTheBackendHasAcceptedItAndNotBefore)
{
    using Trouble = InProcessBackend::Trouble;
    const auto backend = make<InProcessBackend>();
    const int ownerUid = beginThirstyFarm(backend, "plot\nplant piggybank_sage 0\nplant piggybank_sage 1");
    RoomWorld visitor({.farm = "level 5", .deviceId = "visitor", .backend = backend});
    const Ref<SocialActionInfo> actions = visitor.player()->socialActions();
    const auto contest = make<Object>();
    int counted = 0;
    globalEvents()->listen(Events::PLANT_HELP_OFFERED, {contest, [&] { ++counted; }});
    visitRoom(visitor, ownerUid);

    // An offer that waits for its answer uses up the day's only one for this farm.
    backend->setTrouble("service/setPendingAction", Trouble::silence);
    visitor.log.allow("Error offering help");
    visitor.goTo(2);
    visitor.pass(1);
    visitor.useTool();
    visitor.goTo(3);
    EXPECT_EQ(visitor.tool(), TOOL_HELP_DISABLED);
    EXPECT_EQ(actions->friendHelpActions(), 1);

    backend->setTrouble("service/setPendingAction", Trouble::noConnection);
    visitor.pass(2);
    EXPECT_TRUE(visitor.showsText("does not count"));
    visitor.picture("help_unanswered");
    visitor.pressBack();
    EXPECT_EQ(actions->friendHelpActions(), 0);
    EXPECT_EQ(counted, 0);

    // The yes finds the player at home.
    backend->setTrouble("service/setPendingAction", Trouble::silence);
    visitor.goTo(2);
    visitor.useTool();
    visitor.goHome();
    backend->setTrouble("service/setPendingAction", Trouble::none);
    visitor.waitFor<HelpRewardDialog>();
    EXPECT_EQ(actions->friendHelpActions(), 1);
    EXPECT_EQ(counted, 1);
}

TEST(HelpStory, whoeverMissesTheThanksGetsThemForTheSameHelp)
{
    const auto backend = make<InProcessBackend>();
    const int ownerUid = beginThirstyFarm(backend, "plant piggybank_sage 0");
    RoomWorld visitor({.farm = "level 5", .deviceId = "visitor", .backend = backend});
    visitRoom(visitor, ownerUid);
    backend->setTrouble("service/saveUserData", InProcessBackend::Trouble::noConnection);
    visitor.useTool();
    visitor.kill();
    backend->setTrouble("service/saveUserData", InProcessBackend::Trouble::none);
    EXPECT_EQ(visitor.player()->socialActions()->friendHelpActions(), 0);

    visitRoom(visitor, ownerUid);
    ASSERT_EQ(visitor.tool(), TOOL_HELP);
    visitor.useTool();
    visitor.waitFor<HelpRewardDialog>();
    EXPECT_EQ(visitor.player()->socialActions()->friendHelpActions(), 1);
    visitor.restart();
    visitRoom(visitor, ownerUid);
    EXPECT_NE(visitor.tool(), TOOL_HELP);

    const OtherPlayer stranger(backend, "olga");
    EXPECT_EQ(
        stranger.ask("getFriendData", {{"friendPlatform", "player"}, {"friendPlatformId", ownerUid}})["pendingActions"]
            .size(),
        1u)
        << "The owner finds one drop of help.";
}

TEST(HelpStory, aVisitorFindsWhatTheOwnerHasSownMeanwhile)
{
    RoomWorld visitor("level 5\nplant wheatever 0");
    visitor.keepMitesAway();
    const Value farm = visitor.player()->serialize();
    OtherPlayer olga(visitor.backend, "olga");
    olga.record.set("plotList", farm["plotList"]);
    olga.save();
    loadAndVisitFriend({.platformId = concat({olga.uid}), .platform = "player"});
    visitor.pass(3);
    olga.record.set("growOpFloors", farm["growOpFloors"]);
    olga.save();
    visitor.skip(20);
    visitor.enter();
    ASSERT_TRUE(CoreEngine::isVisiting());
    EXPECT_EQ(visitor.plot()->plantId(), "wheatever");

    visitor.tap("returnButton");
    visitor.pass(3);
    visitor.skip(20);
    visitor.backend->setTrouble("service/getFriendData", InProcessBackend::Trouble::silence);
    visitor.tapTile(visitor.tile("growOp"));
    EXPECT_TRUE(Hud::isScreenTransitionInProgress()) << "The tap is answered at once.";
    visitor.waitUntil([&] { return visitor.room() && !Hud::isScreenTransitionInProgress(); });
    EXPECT_TRUE(CoreEngine::isVisiting());
}

TEST(HelpStory, anOwnerWhoIsThereReadsWhoHelps)
{
    RoomWorld owner("level 18\nplant piggybank_sage 0");
    owner.keepMitesAway();
    const OtherPlayer olga(owner.backend, "olga");
    owner.enter();
    owner.goTo(2);
    olga.ask("setPendingAction",
        {{"friendPlatform", "player"}, {"friendPlatformId", owner.player()->internalId()},
            {"pendingAction",
                Value::record(
                    {{"type", "helpPlant"}, {"requestIdentifier", owner.plot()->getPlotHelpRequestIdentifier()}})}});
    owner.player()->socialActions()->refreshPendingActions();
    owner.waitUntil([&] { return owner.showsText("Olga"); });
    owner.pass(1);
    owner.picture("help_arrives");
    EXPECT_EQ(owner.tool(), TOOL_ACCEPT_HELP);

    const auto quest = make<Object>();
    int counted = 0;
    globalEvents()->listen(Events::PLANT_HELP_ACCEPTED, {quest, [&] { ++counted; }});
    owner.tapPot();
    EXPECT_EQ(owner.plot()->currentYield(), 1);
    EXPECT_EQ(counted, 1) << "A tap accepts it as the tool does.";
}

} // namespace
