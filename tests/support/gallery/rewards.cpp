#include "tests/support/gallery/tours.h"

#include "base/Json.h"
#include "tests/support/gallery/Shot.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/rules/PendingReward.h"
#include "zezuvuro/rules/RewardDelivery.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestAwardDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestBaseInfoDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestClaimInfoDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestPurchaseInfoDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestSummaryDialog.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpUnlocksDialog.h"
#include "zezuvuro/ui/dialog/levelUp/PlantUnlockDialog.h"
#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxInfoDialog.h"
#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxRewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardSplash.h"
#include "zezuvuro/ui/dialog/rewards/OddsListDialog.h"
#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/SingleAwardDialog.h"
#include "zezuvuro/ui/dialog/rewards/SuitcaseDialog.h"
#include "zezuvuro/ui/screen/giftBox/GiftBoxScreen.h"

namespace zezuvuro::tours {

namespace {

void openChest(ScreenWorld& world)
{
    world.backend->amend("service/openGachaChest", [](Value& reply) {
        reply.set("rewards", parseJson(R"([{"type": "card", "item": "nail_printer", "quantity": 4},
            {"item": "coins", "quantity": 1500}, {"item": "nail", "quantity": 3},
            {"type": "decoration", "item": "gnome", "quantity": 1}])"));
    });
    world.player()->gachaChest()->addPendingGachaChests("pirate_chest", 1, "chest_pirate");
    world.waitFor<GachaChestAwardDialog>();
    world.pass(3);
}

} // namespace

Tour rewards()
{
    return tour<MapWorld>("rewards", startsWith("level 14"),
        {
            {"level_up", opens<LevelUpRewardsDialog>(LevelUpRewardsDialog::Request{.level = 15})},
            {"level_unlocks", opens<LevelUpUnlocksDialog>(10)},
            {"plant_unlock",
                [](auto& world) {
                    world.template open<PlantUnlockDialog>(findDefinition<PlantData>("piggybank_sage"));
                    world.pass(1.5);
                }},
            {"single_award",
                [](auto& world) {
                    world.template open<SingleAwardDialog>(
                        SingleAwardDialog::Request{.award = make<AwardData>("copper_pipe", 12)});
                    world.pass(1);
                }},
            {"reward",
                [](auto& world) {
                    world.template open<RewardDialog>(RewardDialog::Request{.title = "PURCHASE_SUCCESS_TITLE",
                        .message = "PURCHASE_ITEM_DELIVERED",
                        .delivery = RewardDelivery::of(
                            {.rewards = {make<AwardData>("coins", 1200), make<AwardData>("lavender_ice", 2)}})});
                }},
            {"suitcase",
                [](auto& world) {
                    world.template open<SuitcaseDialog>(PopupDialogs::Gift{.message = "MAIL_LIST_REWARD_CONTENT",
                        .rewards = parseJson(R"([{"type": "currency", "item": "zizazuvi", "quantity": 105}])")});
                    world.pass(2);
                }},
            {"daily_rewards", opens<DailyRewardDialog>(Callback<>())},
            {"daily_reward",
                [](auto& world) {
                    world.template open<DailyRewardSplash>(
                        make<PendingReward>(make<AwardData>("coins", 500), RewardRoad::dailySplash, "", ""),
                        Callback<>());
                }},
            {"chest",
                [](auto& world) {
                    world.template open<GachaChestPurchaseInfoDialog>(GachaChestPurchaseInfoDialog::Request{
                        "pirate_chest", PurchasableItemManager::instance()->getItemByProductKey("chest_pirate"), {}});
                }},
            {"chest_claim", opens<GachaChestClaimInfoDialog>("grandmas_trunk", Callback<>())},
            {"chest_odds",
                [](auto& world) {
                    GachaChestBaseInfoDialog::open("grandmas_trunk");
                    world.template waitFor<GachaChestBaseInfoDialog>();
                    world.tap("oddsButton");
                    world.template waitFor<OddsListDialog>();
                }},
            {"chest_free",
                [](auto& world) {
                    const Ref<PurchasableItemData> product =
                        PurchasableItemManager::instance()->getItemByProductKey("chest_shoebox_free");
                    world.player()->gachaChest()->claimFreeGachaChest(product);
                    world.template open<GachaChestPurchaseInfoDialog>(
                        GachaChestPurchaseInfoDialog::Request{"shoebox", product, {}});
                }},
            {"chest_award", openChest},
            {"chest_summary",
                [](auto& world) {
                    openChest(world);
                    for (int i = 0; i < 30 && !world.template shown<GachaChestSummaryDialog>(); ++i)
                        world.tap(Point{400, 640});
                    world.pass(1);
                }},
            {"box", opens<MysteryBoxInfoDialog>("dailyReward_7")},
            {"box_reward",
                [](auto& world) {
                    world.template open<MysteryBoxRewardDialog>(MysteryBoxRewardDialog::Request{
                        .boxId = "raccoon_sack", .award = make<AwardData>("good_idea", 3)});
                    world.pass(3);
                }},
            {"gift_box",
                [](auto& world) {
                    world.player()->addGiftItem("slacker", "5", 1, {.source = "credit"});
                    world.player()->addGiftItem("decoration", "fountain", 1, {.source = "purchase"});
                    world.player()->addGiftItem("storage", "duct_tape", 12, {.source = "dailyRewards"});
                    world.player()->addGiftItem("gizmo", "nail_printer", 1, {.source = "gachaChest"});
                    world.template open<GiftBoxScreen>();
                }},
        });
}

} // namespace zezuvuro::tours
