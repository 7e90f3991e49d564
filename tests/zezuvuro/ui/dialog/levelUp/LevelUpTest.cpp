#include "corvex/data/StaticDataManager.h"
#include "tests/support/inLanguage.h"
#include "tests/support/ScreenWorld.h"
#include "tests/support/ScriptedSocialPlatform.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpUnlocksDialog.h"
#include "zezuvuro/ui/dialog/levelUp/PlantUnlockDialog.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::HasSubstr;

namespace {

void gainLevels(ScreenWorld& world, int count)
{
    double experience = 0;
    for (int i = 1; i <= count; ++i)
        experience += PlayerLevelData::getLevelDataForLevel(world.player()->level() + i)->xp;
    world.player()->addExperience(experience, "test");
}

void setRewardsOfLevel2(std::string_view rewards)
{
    StaticDataManager::instance()->addParsedStaticData(
        make<PlayerLevelData>("2", Value::record({{"xp", 30}, {"rewards", parseJson(rewards)}})));
}

} // namespace

TEST(LevelUp, showsTheRewardsAndGrantsThemOnce)
{
    ScreenWorld world;
    setRewardsOfLevel2(R"([{"item": "coins", "quantity": 1500}, {"item": "zizazuvi", "quantity": 3},
        {"item": "plank", "quantity": 2}])");
    const double coins = world.player()->coins();
    gainLevels(world, 1);
    world.waitFor<LevelUpRewardsDialog>();
    world.pass(0.5);
    world.picture("level_up");
    EXPECT_EQ(world.text("levelUpRewardsDialog/levelText"), "2");
    EXPECT_EQ(world.text("rewardsList"), "+1,500 Coins +3 Zizazuvi +2 Planks");
    EXPECT_EQ(world.player()->coins(), coins);

    const Ref<ButtonBase> button = world.find<ButtonBase>("confirmButton");
    button->simulateTap();
    button->simulateTap();
    world.pressBack();
    EXPECT_EQ(world.player()->coins(), coins + 1500);
    EXPECT_FALSE(SaveManager::instance()->areSavesBlocked());
}

TEST(LevelUp, comesWhenTheRewardsThatLedToItHaveLanded)
{
    ScreenWorld world;
    bool hasLanded = false;
    flyReward({.from = stageCenter(), .type = "currency", .item = "coins", .amount = 30, .onLanded = unowned([&] {
                   hasLanded = true;
               })});
    gainLevels(world, 1);
    world.pass(0.5);
    EXPECT_FALSE(world.shown<LevelUpRewardsDialog>());
    world.waitFor<LevelUpRewardsDialog>();
    EXPECT_TRUE(hasLanded);
}

TEST(LevelUp, waitsBehindAQuestionAndShowsEachLevelsUnlocksBeforeTheNextLevel)
{
    ScreenWorld world;
    DialogUtil::instance()->oneButtonConfirmation({.message = "It was there first."});
    gainLevels(world, 2);
    world.pass(1);
    EXPECT_FALSE(world.shown<LevelUpRewardsDialog>());
    world.pressBack();

    for (const auto& [level, unlock] : {std::pair{"2", "Wheatever"}, {"3", "Flour"}}) {
        world.waitFor<LevelUpRewardsDialog>();
        EXPECT_EQ(world.text("levelUpRewardsDialog/levelText"), level);
        EXPECT_TRUE(SaveManager::instance()->areSavesBlocked());
        world.tap("confirmButton");
        EXPECT_FALSE(world.shown<Dialog>()) << "First the rewards fly home.";
        world.waitFor<LevelUpUnlocksDialog>();
        world.pass(0.8);
        world.picture(concat({"level_unlocks_", level}));
        EXPECT_THAT(world.text("rewardsList"), HasSubstr(unlock));
        world.pressBack();
    }
    EXPECT_FALSE(world.shown<Dialog>());
    EXPECT_FALSE(SaveManager::instance()->areSavesBlocked());
}

TEST(LevelUp, comesAgainAtTheNextStartIfItsRewardsWereNotTaken)
{
    ScreenWorld world;
    gainLevels(world, 1);
    SaveManager::instance()->saveThen([] { CoreEngine::requestRestart(CoreEngine::Restart::partial); });
    world.waitUntil([] { return CoreEngine::isRestarting(); });
    world.waitUntil([] { return !CoreEngine::startupInProgress(); });
    world.waitFor<LevelUpRewardsDialog>();
    world.tap("confirmButton");
    EXPECT_EQ(world.player()->level(), 2);
    EXPECT_FALSE(SaveManager::instance()->areSavesBlocked());
}

TEST(LevelUp, doesNotComeDuringARestartThatBeganWhileRewardsWereFlying)
{
    ScreenWorld world;
    flyReward({.from = stageCenter(), .type = "currency", .item = "coins", .amount = 30});
    gainLevels(world, 1);
    world.pass(0.3);
    CoreEngine::requestRestart();
    world.waitUntil([&] {
        EXPECT_FALSE(world.shown<LevelUpRewardsDialog>());
        return !CoreEngine::playerInfo();
    });
}

TEST(LevelUp, manyRewardsScrollAndThoseWithoutAPlaceGoToTheGiftBox)
{
    ScreenWorld world;
    setRewardsOfLevel2(R"([{"item": "xp", "quantity": 5}, {"item": "guano", "quantity": 2},
        {"item": "mysterySeed", "quantity": 1}, {"item": "nail", "quantity": 999999}, {"item": "bread", "quantity": 1},
        {"type": "decoration", "item": "gnome", "quantity": 1}, {"item": "coins", "quantity": 7}])");
    gainLevels(world, 1);
    world.waitFor<LevelUpRewardsDialog>();
    world.pass(0.8);
    world.picture("level_up_many");
    EXPECT_LT(world.pointOf("confirmButton").y, 1280 - 56);
    world.tap("confirmButton");

    std::vector<std::string> gifts;
    for (const Ref<GiftItemInfo>& gift : world.player()->giftItems())
        gifts.push_back(gift->item());
    EXPECT_THAT(gifts, testing::UnorderedElementsAre("nail", "gnome"));
    world.waitFor<LevelUpUnlocksDialog>();
    EXPECT_FALSE(world.isShown("twoButtonDialog"));
    world.pass(1);
    world.tap("confirmButton");
    world.waitUntil([&] { return world.isShown("twoButtonDialog"); });
    EXPECT_TRUE(world.showsText("The Barn Is Full"));
}

struct Unlocks : testing::TestWithParam<const char*> {};

TEST_P(Unlocks, ofEveryLevelHaveNamesAndPictures)
{
    ScreenWorld world(inLanguage(GetParam()));
    world.open<LevelUpUnlocksDialog>(10); // Loads the pictures.
    world.picture("level_unlocks_10");
    for (int level = 2; level <= PlayerLevelData::getMaxLevel(); ++level) {
        for (const Ref<IUnlockData>& unlock : world.player()->getUnlocksForLevel(level)) {
            const Ref<RewardListItem> card = RewardListItem::create(*unlock);
            world.stage()->addChild(card);
            world.checkScreen(card);
            EXPECT_TRUE(card->requireLayoutItem<AwardIcon>("icon")->content()) << unlock->key();
            card->removeFromParent(Then::dispose);
        }
    }
}

INSTANTIATE_TEST_SUITE_P(In, Unlocks, testing::Values("en", "de"));

TEST(LevelUp, countsThePlacesOfTheJobBoardAsItsUpgradeDoes)
{
    ScreenWorld world;
    world.open<LevelUpUnlocksDialog>(11);
    world.picture("level_unlocks_11");
    EXPECT_TRUE(world.showsText("Job Board, 6 Orders"));
}

TEST(LevelUp, aNewPlantIsPresentedAndCanBeSharedWhereTheDeviceCan)
{
    ScreenWorld world;
    world.open<LevelUpUnlocksDialog>(18);
    world.hand().tap(world.pointOf("confirmButton"));
    world.pass(0.2);
    EXPECT_FALSE(world.shown<PlantUnlockDialog>()) << "One dialog after the other.";
    world.waitFor<PlantUnlockDialog>();
    EXPECT_TRUE(world.log.has("ProxyScreen for: plantUnlockDialog"));
    world.pass(1.5);
    world.picture("plant_unlock");
    EXPECT_EQ(world.text("plantName"), "Piggybank Sage");
    EXPECT_FALSE(world.isShown("plantUnlockDialog/confirmButton"));
    world.tap("okButton");
    EXPECT_FALSE(world.shown<Dialog>());

    const auto social = make<device::ScriptedSocialPlatform>();
    world.device.social = social;
    world.open<PlantUnlockDialog>(findDefinition<PlantData>("piggybank_sage"));
    world.tap("confirmButton");
    EXPECT_EQ(social->sharedLinks.size(), 1U);
    EXPECT_TRUE(world.shown<PlantUnlockDialog>());
}

TEST(LevelUp, presentsNoPlantWhenTheGameEnds)
{
    ScreenWorld world;
    world.open<LevelUpUnlocksDialog>(18);
    world.hand().tap(world.pointOf("confirmButton"));
    world.kill();
    EXPECT_FALSE(world.log.has("ProxyScreen for: plantUnlockDialog"));
}

TEST(LevelUp, theStarterPackIsOfferedAtLevel4IfTheTunableSaysSo)
{
    ScreenWorld world("level 4");
    for (const int isEnabled : {0, 1}) {
        const auto messages = make<RecordedMessages>();
        Runtime::current().provide<MessageManager>(messages);
        StaticDataManager::instance()->addParsedStaticData(make<TweakableData>("starterPackLevelUpEnabled", isEnabled));
        world.open<LevelUpUnlocksDialog>(4);
        world.tap("confirmButton");
        EXPECT_EQ(std::ssize(messages->queued), isEnabled);
    }
}
