#include "tests/support/RoomWorld.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HelpRewardDialog.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

TEST(HelpStory, aVisitorWatersAPlantAndItsOwnerAcceptsTheHelp)
{
    const auto backend = make<InProcessBackend>();
    int ownerUid = 0;
    {
        RoomWorld owner({.farm = "level 18\nplant piggybank_sage 0", .deviceId = "owner", .backend = backend});
        ownerUid = owner.player()->internalId();
    }
    {
        RoomWorld visitor({.farm = "level 5", .deviceId = "visitor", .backend = backend});
        loadAndVisitFriend({.platformId = concat({ownerUid}), .platform = "player", .arrival = VisitOptions::growOp});
        visitor.waitFor<GrowOpScreen>();
        visitor.pass(2);
        visitor.plot()->spiderMiteSpawned = false;
        visitor.pass(1);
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

} // namespace
