#include "zezuvuro/ui/flow/offerMoreRoom.h"

#include "tests/support/ScreenWorld.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedBuyDialog.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HelpRewardDialog.h"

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

TEST(OfferMoreRoom, whereverItIsAskedForALockedLevelSaysWhenItOpens)
{
    struct Case {
        const char* name;
        void (*fill)();
        const char* button;
    };
    const Case cases[] = {
        {"offer", [] { offerMoreRoom("stash"); }, ""},
        {"giftBox", [] { DialogUtil::instance()->showGiftBoxOverflowDialog("stash"); }, "btnYes"},
        {"help",
            [] {
                HelpRewardDialog::openNoRoom(
                    make<PendingSpiderMiteRewardData>("loaf", make<AwardData>("bread", 1), false), {});
            },
            "upgradeButton"},
    };
    for (const bool isLocked : {true, false})
        for (const Case& each : cases) {
            SCOPED_TRACE(concat({each.name, isLocked ? ", locked" : ""}));
            ScreenWorld world(concat({"level ", isLocked ? 6 : 7, "\nbuild stash\nbuild stash"}));
            each.fill();
            world.pass(1);
            if (*each.button)
                world.tap(each.button);
            world.picture(concat({"more_room_later_", each.name, isLocked ? "_locked" : ""}));
            EXPECT_EQ(world.showsText("at level 7"), isLocked);
            if (*each.button)
                EXPECT_EQ(world.shown<UpgradeDialog>() != nullptr, !isLocked);
        }
}
