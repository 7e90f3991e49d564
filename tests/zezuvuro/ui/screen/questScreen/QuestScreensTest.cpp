#include "base/Json.h"
#include "tests/support/inLanguage.h"
#include "tests/support/QuestWorld.h"
#include "zezuvuro/core/quests/AchievementManager.h"
#include "zezuvuro/ui/screen/achievementScreen/AchievementListItem.h"
#include "zezuvuro/ui/screen/achievementScreen/AchievementScreen.h"
#include "zezuvuro/ui/screen/questScreen/QuestChainProgress.h"
#include "zezuvuro/ui/screen/questScreen/QuestDialog.h"
#include "zezuvuro/ui/screen/questScreen/QuestSelectListItem.h"

#include <gmock/gmock.h>

using namespace zezuvuro;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using State = QuestChainProgressIcon::State;

std::vector<std::string> titles(const ScreenWorld& world)
{
    std::vector<std::string> all;
    for (const auto& row : world.allShown<QuestSelectListItem>())
        all.push_back(row->requireLayoutItem<TextField>("questDetails.questTitle")->text());
    return all;
}

std::vector<State> iconStates(const ScreenWorld& world)
{
    std::vector<State> all;
    for (const auto& icon : world.allShown<QuestChainProgressIcon>())
        all.push_back(icon->state().value());
    return all;
}

bool isEnabled(const ScreenWorld& world, std::string_view button)
{
    return world.find<ButtonBase>(button)->enabled();
}

} // namespace

TEST(QuestScreensTest, theListShowsChainsThenIntroductionsThenOtherQuests)
{
    QuestWorld world("level 6", QuestWorld::Week::teaParty);
    QuestWorld::harvest("giggle_mint", 18);
    QuestWorld::harvest("wheatever", 3);
    world.openQuestList();
    world.pass(1.5);
    world.picture("quest_list");
    EXPECT_THAT(titles(world),
        ElementsAre("Olga's Tea Party", "Room to Grow", "Flour Power", "More Power", "A Good Giggle", "Tidy, Tidy"));
    EXPECT_THAT(iconStates(world),
        ElementsAre(State::active, State::avalible, State::avalible, State::avalible, State::avalible));
    EXPECT_THAT(world.text("limitedTimeQuestTimer"), HasSubstr("6d 22h"));
    EXPECT_FALSE(QuestManager::instance()->hasUnviewedQuests);
}

TEST(QuestScreensTest, anEmptyListTellsWhenTheNextQuestComes)
{
    QuestWorld world("level 2");
    const Ref<Hold> sameLevel = world.player()->blockLevelUps();
    world.openQuestList();
    const Ref<QuestManager> quests = QuestManager::instance();
    for (int steps = 0; quests->hasActiveQuests() && steps < 50; ++steps) {
        quests->completeActiveQuests();
        for (const Ref<QuestInfo>& quest : quests->getActiveQuests())
            quest->finishCurrentStep();
    }
    world.pass(3);
    world.picture("quest_list_empty");
    EXPECT_TRUE(world.showsText("Come back at level 3.")) << world.describe();
}

TEST(QuestScreensTest, theDialogBrowsesStepsAndGivesHints)
{
    QuestWorld world("level 3");
    world.openQuestList();
    world.tapRow("Flour Power");
    world.waitFor<QuestDialog>();
    world.picture("quest_dialog");
    EXPECT_TRUE(QuestManager::instance()->getActiveQuest("flour_power")->viewed());
    EXPECT_FALSE(isEnabled(world, "buttonPrevious"));
    EXPECT_FALSE(isEnabled(world, "buttonFinish"));

    const std::string description = world.text("questText");
    world.tap("questConditionPanelSimple");
    world.picture("quest_hint");
    EXPECT_EQ(world.text("questText"), Localization::translate("QUEST_HINT_RUN"));
    world.tap("hintButton");
    EXPECT_EQ(world.text("questText"), description);
    world.tap("questConditionPanelSimple");

    QuestManager::instance()->completeActiveQuests();
    world.tap("buttonNext");
    world.picture("quest_future_step");
    EXPECT_EQ(world.text("questNumber"), "Step 2/3");
    EXPECT_EQ(world.text("questText"), Localization::translate("QUEST_SELECT_LOCKED_QUEST_PROGRESS"));
    EXPECT_FALSE(world.isShown("hintButton"));
    EXPECT_FALSE(isEnabled(world, "buttonFinish"));
    world.tap("buttonNext");
    EXPECT_FALSE(isEnabled(world, "buttonNext"));
    world.tap("buttonPrevious");
    world.tap("buttonPrevious");
    world.picture("quest_ready");
    EXPECT_TRUE(isEnabled(world, "buttonFinish"));

    world.pressBack();
    EXPECT_FALSE(world.shown<QuestDialog>());
    EXPECT_TRUE(world.shown<QuestSelectScreen>());
}

TEST(QuestScreensTest, aLockedChainCanBeBrowsedUntilItsTimeIsUp)
{
    QuestWorld world("level 2", QuestWorld::Week::teaParty);
    world.openQuestList();
    world.picture("quest_list_locked");
    EXPECT_THAT(iconStates(world), testing::Each(State::locked));
    world.tapRow("Olga's Tea Party");
    world.waitFor<QuestChainDialog>();
    EXPECT_THAT(world.text("questText"), HasSubstr("level 6"));
    for (int step = 0; step < 4; ++step)
        world.tap("buttonNext");
    world.picture("quest_chain_locked");
    EXPECT_EQ(world.text("questChainDialog/title"), "Take Some Home");
    EXPECT_FALSE(isEnabled(world, "buttonNext"));
    world.tap("buttonPrevious");
    EXPECT_EQ(world.text("questNumber"), "Step 2/2");

    world.skip(QuestWorld::chainSeconds);
    world.pass(1);
    EXPECT_FALSE(world.shown<QuestChainDialog>());
    EXPECT_THAT(titles(world), ElementsAre("Room to Grow", "A Good Giggle"));
}

struct QuestTexts : testing::TestWithParam<const char*> {};

/// ScreenCheck finds a text that is missing or does not fit.
TEST_P(QuestTexts, fitForEveryStepOfTheContent)
{
    ScreenWorld world(inLanguage(GetParam(), {.farm = "level 20"}));
    for (const Ref<QuestData>& definition : allDefinitions<QuestData>()) {
        if (definition->isJobQuest())
            continue;
        for (int step = 0; step < definition->numSteps(); ++step) {
            const auto quest = make<QuestInfo>(definition);
            quest->deserialize(Value::record({{"currentStepNum", step}, {"currentStepInfo", Value::record()}}));
            const ScreenHandle handle = QuestDialog::open(quest);
            world.waitUntil([&] { return handle.get() != nullptr; });
            handle.get()->setScale(1);
            world.checkScreen(handle.get());
            for (const Ref<ZeZuvuroCondition>& condition : quest->currentStepInfo()->completeConditions()) {
                EXPECT_NE(condition->actionText(), "") << definition->key();
                EXPECT_NE(Localization::translate(condition->hintTextId()), condition->hintTextId())
                    << definition->key() << ", step " << step;
                world.find<TextField>("questText")->setTextId(condition->hintTextId());
                world.checkScreen(handle.get());
            }
            handle.dismiss();
            quest->dispose();
        }
    }
    EXPECT_FALSE(world.log.has("is not loaded")) << world.log.tail();
}

INSTANTIATE_TEST_SUITE_P(In, QuestTexts, testing::Values("en", "de"));

TEST(QuestScreensTest, achievementsWithARewardComeFirstAndCompletedOnesLast)
{
    QuestWorld world("level 8");
    AchievementManager::instance()->deserialize(parseJson(R"({"completed": {"2": 1}, "activeAchievements": {
        "1": {"tierNumber": 1, "rewardIndex": 1, "condition": {"count": 640}},
        "7": {"tierNumber": 4, "rewardIndex": 3}}})"));
    world.tap("smartPhoneIcon");
    world.tap("smartPhonePopOut/achievementButton");
    AchievementScreen::open();
    world.waitFor<AchievementScreen>();
    world.picture("achievements");

    const auto rows = world.allShown<AchievementListItem>();
    ASSERT_EQ(rows.size(), allDefinitions<AchievementData>().size()) << "One screen with one row for each.";
    EXPECT_EQ(rows[0]->requireLayoutItem<TextField>("reached.progress")->text(), "500,000 / 500,000");
    EXPECT_EQ(rows[1]->requireLayoutItem<TextField>("underWay.progress")->text(), "640 / 1,000");
    EXPECT_TRUE(rows.back()->getLayoutItem("complete")->visible());
    EXPECT_THAT(world.text("subTitle"), testing::StartsWith("1 of "));
    for (int swipe = 0; swipe < 4; ++swipe)
        world.drag(Point{400, 1150}, Point{400, 350});
    world.picture("achievements_end");
}
