#include "corvex/ui/widget/TextField.h"
#include "device/Folder.h"
#include "stage/Image.h"
#include "tests/support/inLanguage.h"
#include "tests/support/MapWorld.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/SlowWorkers.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpUnlocksDialog.h"
#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxInfoDialog.h"
#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxRewardDialog.h"
#include "zezuvuro/ui/dialog/rewards/DailyRewardItem.h"
#include "zezuvuro/ui/dialog/rewards/SingleAwardDialog.h"
#include "zezuvuro/ui/dialog/rewards/SuitcaseDialog.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/giftBox/GiftBoxScreen.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;

TEST(SingleAward, leavesTheGrantToItsCallerAndClosesAfterTheLevelUpThatItBrings)
{
    ScreenWorld world("level 19");
    std::string notes;
    globalEvents()->listen(Events::EVENT_SINLGE_AWARD_DIALOG_CLOSED, {world.player(), [&] { notes += "closed "; }});
    const auto give = [&] {
        notes += "given ";
        world.player()->addExperience(PlayerLevelData::getLevelDataForLevel(20)->xp, "test");
    };
    const double coins = world.player()->coins();
    world.open<SingleAwardDialog>(
        SingleAwardDialog::Request{.award = make<AwardData>("coins", 100), .onAwardGiven = unowned(give)});
    EXPECT_EQ(Hud::state(), HudState::rewards);
    world.tap("skipButton");
    EXPECT_FALSE(world.shown<SingleAwardDialog>()) << "The prize flies by itself.";
    EXPECT_EQ(Hud::state(), HudState::homeScreen);
    world.waitFor<LevelUpRewardsDialog>();
    world.pass(3);
    EXPECT_EQ(notes, "given ");
    EXPECT_EQ(world.player()->coins(), coins);

    world.tap("confirmButton");
    world.waitFor<LevelUpUnlocksDialog>();
    world.pressBack();
    world.waitUntil([&] { return notes == "given closed "; }, 3);
}

TEST(Suitcase, splitsAnyQuantityIntoFlights)
{
    EXPECT_EQ(SuitcaseDialog::splitIntoFlights(100), std::vector(10, 10));
    EXPECT_EQ(SuitcaseDialog::splitIntoFlights(105).back(), 5);
    EXPECT_THAT(SuitcaseDialog::splitIntoFlights(3), ElementsAre(1, 1, 1));
    EXPECT_THAT(SuitcaseDialog::splitIntoFlights(0), ElementsAre());
}

TEST(Suitcase, tellsOfTheGrantAtOnceAndOfItsClosingAfterTheFlights)
{
    ScreenWorld world;
    const double zizazuvi = world.player()->zizazuvi();
    int granted = 0, closed = 0;
    world.open<SuitcaseDialog>(PopupDialogs::Gift{.message = "MAIL_LIST_REWARD_CONTENT",
        .rewards = parseJson(R"([{"type": "currency", "item": "zizazuvi", "quantity": 105}])"),
        .onGranted = unowned([&] { ++granted; }),
        .onClose = unowned([&] { ++closed; })});
    world.tap("suitcaseDialog/confirmButton");
    world.pass(1.5);
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi) << "It was still dropping in.";

    world.tap("suitcaseDialog/confirmButton");
    world.pass(0.3);
    world.picture("suitcase_open");
    EXPECT_EQ(world.player()->zizazuvi(), zizazuvi + 105);
    EXPECT_EQ(granted, 1);
    EXPECT_EQ(closed, 0);
    world.waitUntil([&] { return closed == 1; });
    EXPECT_EQ(granted, 1);
}

TEST(DailyRewards, longAmountsAreWrittenInThousands)
{
    ScreenWorld world;
    EXPECT_EQ(dailyRewardCountText(9999), "*9,999");
    EXPECT_EQ(dailyRewardCountText(10000), "*10k");
}

TEST(MysteryBox, previewsTheFirstPoolInReachWithItsJackpot)
{
    ScreenWorld world("level 3");
    const Ref<StaticDataManager> data = StaticDataManager::instance();
    data->addParsedStaticData(make<MysteryBoxRewardData>(
        "norbert", parseJson(R"({"type": "slacker", "item": "13", "minQuantity": 1, "maxQuantity": 1})")));
    data->addParsedStaticData(
        make<MysteryBoxRewardPoolData>("nap", parseJson(R"({"jackpot": "norbert", "entries": []})")));
    data->addParsedStaticData(
        make<MysteryBoxPoolData>("late", parseJson(R"({"title": "raccoon_sack", "style": "77748C", "entries": [
        {"id": "shiny_things", "weight": 900, "conditions": [{"classType": "LevelRangeCondition", "args": [{"minLevel": 8}]}]},
        {"id": "nap", "conditions": [{"classType": "LevelRangeCondition", "args": [{"minLevel": 5}]}]}]})")));
    world.open<MysteryBoxInfoDialog>("late");
    world.picture("box_info_slacker");
    EXPECT_TRUE(world.isShown("slackerIcon"));
    EXPECT_FALSE(world.isShown("prizeList"));
    world.tap("closeButton");
    EXPECT_FALSE(world.shown<MysteryBoxInfoDialog>());

    world.open<MysteryBoxInfoDialog>("dailyReward_7");
    world.picture("box_info");
    EXPECT_EQ(world.text("rewardIcon"), "*10");
    world.tap("oddsButton");
    world.pass(0.5);
    EXPECT_EQ(world.text("oddsList"), "Zizazuvi 70% Mystery Seed 30%");
    world.pressBack();
    world.pressBack();

    MysteryBoxInfoDialog::open("unknown");
    world.pass(1);
    EXPECT_TRUE(world.showsText("is stuck"));
}

TEST(MysteryBox, previewsTheCoinsOfThePlayersLevel)
{
    ScreenWorld world("level 20");
    StaticDataManager::instance()->addParsedStaticData(make<MysteryBoxPoolData>(
        "shiny", parseJson(R"({"title": "raccoon_sack", "style": "77748C", "entries": [{"id": "shiny_things"}]})")));
    world.open<MysteryBoxInfoDialog>("shiny");
    world.picture("box_info_coins");
    EXPECT_TRUE(world.showsText("*1,000")) << world.describe();
}

TEST(MysteryBox, aPrizeThatCannotBeGrantedLeavesTheBoxWithThePlayer)
{
    ScreenWorld world;
    world.log.allow("Invalid awardable");
    bool isTaken = false;
    MysteryBoxRewardDialog::open({.boxId = "raccoon_sack",
        .award = make<AwardData>(RewardType("initialWorker"), "157", 1), // Only buildings bring those.
        .afterAward = unowned([&] { isTaken = true; })});
    world.pass(1.5);
    EXPECT_TRUE(world.showsText("is stuck"));
    world.pressBack();
    EXPECT_FALSE(isTaken);
    EXPECT_FALSE(world.shown<MysteryBoxRewardDialog>());
}

TEST(GiftBox, aSlackerStaysOneGiftUntilHeHasAPlace)
{
    MapWorld world("level 9");
    world.player()->addGiftItem("slacker", "5", 1, {.source = "credit"});
    const auto claim = [&] {
        world.open<GiftBoxScreen>();
        world.tap("claimButton");
        world.waitUntil([&] { return world.moveMode()->isActive(); });
    };
    const auto expect = [&](std::size_t gifts, int workers) {
        EXPECT_EQ(world.player()->giftItems().size(), gifts);
        EXPECT_EQ(world.player()->getNumWorkersByKey("5"), workers);
    };
    claim();
    SaveManager::instance()->save(true);
    world.pass(0.1);
    world.kill();
    expect(1, 0);
    claim();
    world.tap("moveHud/cancelButton");
    expect(1, 0);
    claim();
    world.tap("moveHud/confirmButton");
    world.restart();
    expect(0, 1);
}

TEST(GiftBox, aGizmoThatThePlayerOwnsIsWorthACard)
{
    ScreenWorld world("level 9\ngizmo brochizmo 1");
    const Ref<PlayerInfo> player = world.player();
    player->addGiftItem("gizmo", "brochizmo", 1, {.source = "purchase"});
    world.open<GiftBoxScreen>();
    EXPECT_FALSE(world.isShown("timeLeft"));
    world.tap("claimButton");
    EXPECT_EQ(player->cardCollection()->getCardQuantityById("brochizmo"), 1);
    EXPECT_FALSE(world.shown<GiftBoxScreen>());
}

TEST(GiftBox, aFullBoxIsFilledOverSeveralFrames)
{
    ScreenWorld world("level 9");
    for (int i = 0; i < 20; ++i)
        world.player()->addGiftItem("storage", "plank", 1, {.source = "credit"});
    world.skip(1);
    world.player()->addGiftItem("storage", "brick", 1, {.source = "credit"});
    world.open<GiftBoxScreen>();
    world.tap("brick/claimButton");
    world.pass(3); // Its icon flies to the storage.
    EXPECT_EQ(world.allShown<AwardIcon>().size(), 20U);
}

TEST(GiftBox, aDoubleTapClaimsOneGiftAndARowOfTapsAllOfThem)
{
    ScreenWorld world("level 9");
    for (const char* item : {"plank", "brick", "nail"}) {
        world.player()->addGiftItem("storage", item, 1, {.source = "credit"});
        world.skip(1);
    }
    world.open<GiftBoxScreen>();
    const Point first = world.pointOf("nail/claimButton");
    world.hand().doubleTap(first);
    EXPECT_EQ(world.player()->giftItems().size(), 2U);
    for (int tap = 0; tap < 6; ++tap) {
        world.pass(0.3);
        world.hand().tap(first);
    }
    EXPECT_TRUE(world.player()->giftItems().empty());
}

TEST(GiftBox, aRowOfTapsOnABinThrowsNothingAway)
{
    ScreenWorld world("level 9");
    world.player()->addGiftItem("storage", "plank", 1, {.source = "credit"});
    world.open<GiftBoxScreen>();
    const Point bin = world.pointOf("trashButton");
    world.hand().tap(bin);
    const double usual = std::exchange(world.device.frameMillis, 600); // The question opens on a slow phone.
    world.pass(0.6);
    world.device.frameMillis = usual;
    for (int tap = 0; tap < 8; ++tap) {
        world.hand().tap(bin);
        world.pass(0.2);
    }
    world.picture("gift_box_trash");
    EXPECT_TRUE(world.isShown("btnYes"));
    EXPECT_EQ(world.player()->giftItems().size(), 1U);
}

TEST(GiftBox, shrinksFromBelowWithEachGiftThatLeaves)
{
    ScreenWorld world("level 9");
    for (const char* item : {"plank", "brick", "nail"}) {
        world.player()->addGiftItem("storage", item, 1, {.source = "credit"});
        world.skip(1);
    }
    world.open<GiftBoxScreen>();
    const auto areaOf = [&](const char* item) { return world.find(item)->getBounds(world.stage()); };
    const Rectangle panel = areaOf("background"), firstRow = areaOf("nail/row"), lastRow = areaOf("plank/row");
    world.drag(lastRow.center(), firstRow.center()); // All of them are in sight, so nothing scrolls.
    world.tap("brick/trashButton");
    world.tap("btnYes");
    world.picture("gift_box_after_trash");
    EXPECT_EQ(areaOf("background").y, panel.y);
    EXPECT_EQ(areaOf("nail/row").y, firstRow.y);
    EXPECT_EQ(areaOf("background").bottom() - areaOf("plank/row").bottom(), panel.bottom() - lastRow.bottom());

    for (int i = 0; i < 9; ++i)
        world.player()->addGiftItem("storage", "duct_tape", 1, {.source = "credit"});
    world.pass(0.1);
    EXPECT_GT(areaOf("background").height, panel.height);
    EXPECT_LT(areaOf("background").bottom(), world.stage()->stageHeight());
    world.picture("gift_box_after_overflow");
}

TEST(GiftBox, keepsThePicturesOfTheGiftsThatStay)
{
    ScreenWorld world("level 9");
    world.player()->addGiftItem("gachaChest", "shoebox", 1, {.source = "credit"});
    world.open<GiftBoxScreen>();
    const auto pictures = [&] {
        int count = 0;
        forEachShown(world.find("shoebox/icon"),
            [&](const Ref<DisplayObject>& object) { count += as<Image>(object) != nullptr; });
        return count;
    };
    const int before = pictures();
    EXPECT_GT(before, 0);
    world.device.workers = make<device::SlowWorkers>(1); // What has to be loaded anew comes some frames later.
    world.player()->addGiftItem("storage", "plank", 1, {.source = "credit"});
    world.pass(0.05);
    EXPECT_EQ(pictures(), before);
}

struct GiftSources : testing::TestWithParam<const char*> {};
INSTANTIATE_TEST_SUITE_P(
    , GiftSources, testing::Values("en", "de"), [](const auto& info) { return std::string(info.param); });

TEST_P(GiftSources, fitBesideTheButtonsInLettersThatCanBeRead)
{
    constexpr double minFontSize = 20;
    ScreenWorld world(inLanguage(GetParam()));
    world.player()->addGiftItem("storage", "plank", 1, {.source = "collectContraption"});
    world.open<GiftBoxScreen>();
    world.picture(concat({"gift_box_", GetParam()}));
    const auto label = world.find<TextField>("list/source");
    const std::string file = projectFile(concat({"content/texts/", GetParam(), "/giftBox.json"}));
    for (const auto& [id, text] : parseJson(device::readFile(file)).entries())
        if (id.text().starts_with("GIFT_SOURCE_")) {
            label->setText(toText(text));
            EXPECT_GE(label->textLayout().size, minFontSize) << toText(text);
        }
}
