#include "zezuvuro/ui/flow/offerMoreRoom.h"

#include "tests/support/ScreenWorld.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

TEST(OfferMoreRoom, saysHowLongTheWorkTakesThatGoesOnAlready)
{
    ScreenWorld world("level 8");
    const auto stash = make<UpgradeBuildingIdentifier>("stash");
    world.player()->upgradeInfo()->upgrade(*stash->nextLevelData(), stash);
    offerMoreRoom("stash");
    world.pass(1);
    EXPECT_TRUE(world.showsText("He needs another"));
    world.picture("more_room_soon");
    world.tap("btnYes");
    EXPECT_TRUE(world.shown<SpeedBuyDialog>());
}
