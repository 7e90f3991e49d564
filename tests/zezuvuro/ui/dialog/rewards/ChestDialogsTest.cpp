#include "backend/Chests.h"
#include "backend/Odds.h"
#include "tests/support/inLanguage.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/ScreenWorld.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/store/PurchasableItemManager.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/rewards/MysteryBoxInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestAwardDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestItemData.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestPurchaseInfoDialog.h"
#include "zezuvuro/ui/dialog/gachaChest/GachaChestSummaryDialog.h"
#include "zezuvuro/ui/dialog/rewards/OddsListDialog.h"
#include "zezuvuro/ui/screen/store/shopping.h"

#include <gtest/gtest.h>

using namespace zezuvuro;

namespace {

void openChest(ScreenWorld& world, std::string rewards, std::string_view productKey = "")
{
    world.backend->amend(
        "service/openGachaChest", [rewards](Value& reply) { reply.set("rewards", parseJson(rewards)); });
    world.player()->gachaChest()->addPendingGachaChests("pirate_chest", 1, productKey);
    world.waitUntil([&] { return world.shown<GachaChestAwardDialog>() != nullptr; });
}

void tapThroughToSummary(ScreenWorld& world)
{
    for (int i = 0; i < 30 && !world.shown<GachaChestSummaryDialog>(); ++i)
        world.tap(Point{400, 640});
    world.waitFor<GachaChestSummaryDialog>();
}

/// Each listed chance, in percent, against how often `draw` brings the item.
void expectOddsMatch(const Value& odds, const std::function<std::set<std::string>()>& draw)
{
    constexpr int draws = 4000;
    std::map<std::string, int> counts;
    for (int i = 0; i < draws; ++i)
        for (const std::string& item : draw())
            ++counts[item];
    EXPECT_EQ(counts.size(), odds.size());
    for (const Value& prize : odds.items()) {
        const double chance = toNumber(prize["odds"]) / 100;
        const double sixDeviations = 6 * std::sqrt(chance * (1 - chance) / draws);
        EXPECT_NEAR(counts[toText(prize["name"])] / double(draws), chance, sixDeviations) << toJson(prize);
    }
}

} // namespace

TEST(Odds, areThoseOfTheDrawsOfAChest)
{
    backend::Chests chests(parseJson(R"({"trunk": [
        [{"type": "storage", "item": "nail", "minQuantity": 1, "maxQuantity": 3, "weight": 3},
         {"type": "storage", "item": "brick", "minQuantity": 1, "maxQuantity": 1, "weight": 0},
         {"type": "storage", "item": "plank", "minQuantity": 1, "maxQuantity": 1}],
        [{"type": "storage", "item": "nail", "minQuantity": 1, "maxQuantity": 1},
         {"type": "storage", "item": "nail", "minQuantity": 5, "maxQuantity": 9},
         {"type": "card", "item": "brochizmo", "minQuantity": 1, "maxQuantity": 1, "weight": 6}]]})"));
    expectOddsMatch(backend::listOdds(backend::chestOdds(chests.slotsOf("trunk"))), [&] {
        std::set<std::string> items;
        for (const Value& reward : chests.open("trunk").items())
            items.insert(toText(reward["item"]));
        return items;
    });
}

TEST(Odds, areThoseOfTheDrawsOfABox)
{
    ScreenWorld world("level 9");
    const Value definitions = parseJson(device::readFile(packedContent() + "/settings-en.json"))["staticData"];
    expectOddsMatch(backend::listOdds(backend::boxOdds(definitions, "raccoon_sack", 9)), [&] {
        world.player()->mysteryBox()->rewards = {}; // Rare prizes have a pause after each win.
        return std::set{world.player()->mysteryBox()->getMysteryBoxReward("raccoon_sack")->item};
    });
}

TEST(Odds, areWrittenInThePlayersLanguage)
{
    for (const auto& [language, odds] : {std::pair("en", "11.67%"), {"de", "11,67 %"}}) {
        ScreenWorld world(inLanguage(language));
        world.backend->amend("service/getOddsCalculations", [](Value& reply) {
            reply.set("odds", parseJson(R"([{"type": "currency", "name": "coins", "odds": 11.67}])"));
        });
        world.open<OddsListDialog>(OddsListDialog::TYPE_GACHA_CHEST, "pirate_chest", SCREEN_LAYER_CONFIRMATION);
        world.waitUntil([&] { return world.isShown("oddsList/oddsText"); });
        EXPECT_EQ(world.text("oddsList/oddsText"), odds);
        world.picture(concat({"chest_odds_", language}));
    }
}

TEST(ChestInfo, takesTheWidestRangeOfASlotAndAddsUpTheSlots)
{
    ScreenWorld world;
    const auto items =
        GachaChestItemData::fromSummary(*GachaChestData::getGachaChestData("shoebox"), parseJson(R"({"slots": [null,
        [[{"item": "coins", "minQuantity": 100, "maxQuantity": 200}], [{"item": "coins", "minQuantity": 50, "maxQuantity": 300}]],
        [[{"type": "card", "item": "coins", "minQuantity": 30, "maxQuantity": 40},
          {"type": "card", "item": "nail_printer", "minQuantity": 1, "maxQuantity": 2},
          {"type": "card", "item": "unknown", "minQuantity": 9, "maxQuantity": 9}]]]})"));
    std::string listed;
    for (const auto& [type, item] : items)
        listed += concat({type, " ", item.minQuantity(), "-", item.maxQuantity(), " ", item.minQuantityAbsolute(), "-",
            item.maxQuantityAbsolute(), ", "});
    EXPECT_EQ(listed, "card 1-2 1-2, card_2 1-2 1-2, coins 80-340 30-300, ");
}

TEST(ChestInfo, promisesNoMoreThanEveryChestHolds)
{
    ScreenWorld world;
    backend::Chests chests(parseJson(device::readFile(projectFile("content/chests.json"))));
    const auto countIn = [&](const Ref<GachaChestData>& chest, const std::string& kind) {
        int count = 0;
        for (const Value& reward : chests.open(chest->key()).items()) {
            const Ref<GizmoData> gizmo =
                reward["type"] == Value("card") ? GizmoData::getGizmoById(toText(reward["item"])) : nullptr;
            if (kind == (gizmo ? concat({"card_", gizmo->rarity}) : toText(reward["item"])))
                count += toInt(reward["quantity"]);
        }
        return count;
    };
    int promises = 0;
    for (const Ref<GachaChestData>& chest : allDefinitions<GachaChestData>())
        for (const auto& [kind, item] : GachaChestItemData::fromSummary(*chest, chests.summary(chest->key()))) {
            if (item.headerLocId != "TEASER_HEADER_SURELY")
                continue;
            ++promises;
            const int promised = std::stoi(item.amountText());
            EXPECT_GT(promised, 0);
            for (int opened = 0; opened < 300; ++opened)
                ASSERT_GE(countIn(chest, kind), promised) << chest->key() << ": " << item.amountText();
        }
    EXPECT_GT(promises, 2);
}

TEST(ChestInfo, sellsOnceAndLeavesWhenTheChestOpens)
{
    ScreenWorld world("level 14");
    int purchases = 0;
    world.open<GachaChestPurchaseInfoDialog>(GachaChestPurchaseInfoDialog::Request{"pirate_chest",
        PurchasableItemManager::instance()->getItemByProductKey("chest_pirate"), unowned([&] { ++purchases; })});
    world.picture("chest_info");
    EXPECT_TRUE(world.showsText("2–4 rare cards"));
    world.tap("oddsButton");
    world.pass(0.5);
    world.picture("chest_odds");
    EXPECT_TRUE(world.showsText("Unicorn Mower Card"));
    world.pressBack();

    world.tap("premium");
    world.tap("premium");
    EXPECT_EQ(purchases, 1);
    openChest(world, "[]");
    world.waitFor<GachaChestSummaryDialog>();
    world.tap("collectButton");
    EXPECT_FALSE(world.shown<Dialog>());
}

TEST(ChestInfo, canBeBoughtOnceThereIsEnoughToPay)
{
    ScreenWorld world("level 14");
    const Ref<PlayerInfo> player = world.player();
    player->removeCurrency(PlayerInfo::CURRENCY_ZIZAZUVI, player->zizazuvi(), {.source = "test"});
    openProductInfo(PurchasableItemManager::instance()->getItemByProductKey("chest_pirate"));
    world.waitFor<GachaChestPurchaseInfoDialog>();
    world.tap("premium");
    world.pressBack();
    player->addCurrency(PlayerInfo::CURRENCY_ZIZAZUVI, 1000, {.source = "test"});
    world.tap("premium");
    EXPECT_LT(player->zizazuvi(), 1000);
}

TEST(ChestInfo, aFreeChestCanBeClaimedWhenItsWaitEnds)
{
    ScreenWorld world("level 8");
    const Ref<PurchasableItemData> product =
        PurchasableItemManager::instance()->getItemByProductKey("chest_shoebox_free");
    world.player()->gachaChest()->claimFreeGachaChest(product);
    world.open<GachaChestPurchaseInfoDialog>(GachaChestPurchaseInfoDialog::Request{"shoebox", product, {}});
    world.picture("chest_info_waiting");
    EXPECT_FALSE(world.isShown("claimButton"));
    world.skip(4 * 3600);
    EXPECT_TRUE(world.find<ButtonBase>("claimButton")->enabled());
    EXPECT_FALSE(world.isShown("timerText"));
}

TEST(ChestInfo, closesAfterItsNoticeIfTheSummaryFails)
{
    ScreenWorld world;
    world.backend->amend(
        "service/getGachaChestSummaries", [](Value& reply) { reply.set("gachaChestSummaries", Value::record()); });
    GachaChestBaseInfoDialog::open("shoebox");
    world.pass(1.5);
    EXPECT_TRUE(world.showsText("Nobody knows what is in this chest"));
    world.tap("btnYes");
    world.pass(1);
    EXPECT_FALSE(world.shown<GachaChestBaseInfoDialog>());
}

TEST(ChestOpening, aTapHurriesAnAwardAndTheNextOneBringsAnother)
{
    ScreenWorld world("level 14\ngive storage nail 4");
    openChest(world, R"([{"item": "nail", "quantity": 3}, {"type": "card", "item": "nail_printer", "quantity": 4},
        {"item": "coins", "quantity": 1500}, {"type": "decoration", "item": "gnome", "quantity": 1}])",
        "chest_pirate");
    world.pass(3.5);
    world.picture("chest_card");
    EXPECT_EQ(world.text("descriptionContainer"), "Nail Printer Cards Rare Card Ready to unlock!");
    EXPECT_EQ(world.text("remainingRewardText"), "3");

    const auto tap = [&] { world.hand().tap(Point{400, 640}); };
    tap();
    tap();
    tap(); // Too soon after the one that hurried.
    EXPECT_EQ(world.text("remainingRewardText"), "2");
    EXPECT_FALSE(world.isShown("countText"));
    world.pass(0.4);
    tap();
    world.pass(2.5);
    world.picture("chest_coins");
    tap();
    world.pass(1.2);
    EXPECT_EQ(world.text("countText"), "4");
    world.pass(1.2);
    EXPECT_EQ(world.text("countText"), "7");

    tapThroughToSummary(world);
    world.picture("chest_summary");
    EXPECT_EQ(world.text("buyAgainButton"), "Again 40");
    world.tap("gachaChestSummaryDialog/gizmoCard");
    EXPECT_TRUE(world.isShown("cardInfoDialog"));
    EXPECT_FALSE(world.isShown("unlockButton"));
    world.pressBack();
    EXPECT_TRUE(world.shown<GachaChestSummaryDialog>());
}

TEST(ChestOpening, whatIsInTheChestIsSavedBeforeItIsSeen)
{
    ScreenWorld world("level 14");
    const double coins = world.player()->coins();
    openChest(world, R"([{"item": "coins", "quantity": 1500}])");
    world.kill();
    EXPECT_EQ(world.player()->coins(), coins + 1500);
    EXPECT_FALSE(world.player()->gachaChest()->hasPendingChests());
}

TEST(ChestOpening, levelUpsWaitUntilTheShowEndsInAnyWay)
{
    ScreenWorld world("level 14");
    openChest(world, concat({R"([{"item": "xp", "quantity": )", PlayerLevelData::getLevelDataForLevel(15)->xp, "}]"}));
    world.pass(2);
    EXPECT_EQ(world.player()->level(), 14);
    ScreenManager::instance()->popAllScreens(ScreenManager::SCREEN_LAYER_DIALOG);
    world.pass(1);
    EXPECT_EQ(world.player()->level(), 15);
}

TEST(ChestOpening, theNewsOfAFinishedUpgradeWaitsUntilAllRewardsWereSeen)
{
    ScreenWorld world("level 6");
    const auto stash = make<UpgradeBuildingIdentifier>("stash");
    world.player()->upgradeInfo()->upgrade(*stash->nextLevelData(), stash);
    openChest(world, R"([{"item": "nail", "quantity": 3}, {"item": "plank", "quantity": 2}])");
    world.player()->upgradeInfo()->completeUpgrade();
    world.pass(2);
    world.picture("chest_while_an_upgrade_ends");
    EXPECT_TRUE(world.shown<GachaChestAwardDialog>()->isOnTop());
    tapThroughToSummary(world);
    EXPECT_FALSE(world.showsText("All Done!"));
    world.tap("collectButton");
    EXPECT_TRUE(world.showsText("All Done!"));
}

TEST(ChestOpening, buyingAgainOpensTheNextChestInPlaceOfTheSummary)
{
    ScreenWorld world("level 14\ngive currency zizazuvi 40");
    const double zizazuvi = world.player()->zizazuvi();
    openChest(world, R"([{"item": "guano", "quantity": 1}])", "chest_pirate");
    tapThroughToSummary(world);
    world.tap("premium");
    world.waitFor<GachaChestAwardDialog>();
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi - 40);
    tapThroughToSummary(world);
    world.tap("collectButton");
    EXPECT_FALSE(world.shown<Dialog>());
}

TEST(ChestOpening, bringsGizmosVehiclesAndNewWorkers)
{
    ScreenWorld world("level 9");
    openChest(world, R"([{"type": "gizmo", "item": "idea_lamp", "quantity": 1},
        {"type": "vehicle", "item": "4", "quantity": 1}, {"type": "worker", "item": "5", "quantity": 1}])");
    EXPECT_TRUE(world.player()->gizmos()->getByDataId("idea_lamp"));
    EXPECT_EQ(world.player()->vehicles()->getStockCount(4), 1);
    ASSERT_EQ(world.player()->giftItems().size(), 1U);
    EXPECT_TRUE(world.player()->giftItems()[0]->type() == "slacker");
    tapThroughToSummary(world);
    world.pass(0.5);
    world.picture("chest_summary_things");
}
