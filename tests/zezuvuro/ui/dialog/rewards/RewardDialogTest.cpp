#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"
#include "tests/support/ScreenWorld.h"
#include "zezuvuro/core/messages/MessageManager.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/rules/RewardDelivery.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

TEST(RewardDialog, listsItsRewardsAndGrantsThemOnceWhicheverWayItIsClosed)
{
    ScreenWorld world;
    const double coins = world.player()->coins();
    int collected = 0;
    const auto dialog = world.open<RewardDialog>(RewardDialog::Request{.title = "PURCHASE_SUCCESS_TITLE",
        .message = "PURCHASE_ITEM_DELIVERED",
        .delivery = RewardDelivery::of({.rewards = {make<AwardData>("coins", 1200), make<AwardData>("plank", 1)},
            .source = "purchase",
            .onGranted = unowned([&] { ++collected; })})});
    world.picture("reward_dialog");
    EXPECT_EQ(world.text("rewardsList"), "+1,200 Coins +1 Plank");

    world.hand().pressKey(device::Key::back);
    dialog->simulateTap("btnYes");
    EXPECT_EQ(world.player()->coins(), coins + 1200);
    EXPECT_EQ(collected, 1);
}

TEST(RewardDialog, aCreditListsSevenRewardsAndPutsAllThatCanBeReadIntoTheGiftBox)
{
    ScreenWorld world;
    world.log.allow("RewardDelivery");
    const Value rewards = Value::list({Value::record({{"quantity", 1}})});
    for (int i = 1; i <= 9; ++i)
        Value(rewards).push(Value::record({{"item", "coins"}, {"quantity", 100 * i}}));
    const Value credit =
        Value::record({{"type", "credit"}, {"messageId", 7}, {"messageText", "Sorry!"}, {"rewards", rewards}});
    MessageManager::instance()->appendMessages(Value::record({{"7", credit}}), true);
    world.waitFor<RewardDialog>();
    world.pass(0.6);
    world.picture("reward_dialog_credit");
    EXPECT_THAT(world.text("rewardsList"), testing::EndsWith("+700 Coins ... and more besides!"));

    world.tap("btnYes");
    int coins = 0;
    for (const Ref<GiftItemInfo>& gift : world.player()->giftItems())
        coins += gift->quantity();
    EXPECT_EQ(coins, 4500);
    EXPECT_TRUE(MessageManager::instance()->isViewed(7));
}
