#include "base/Json.h"
#include "base/Random.h"
#include "corvex/core/action/ActionQueue.h"
#include "corvex/utils/Localization.h"
#include "tests/support/Beginner.h"
#include "tests/support/inLanguage.h"
#include "tests/support/RoomWorld.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/GachaChestInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/data/static/SequenceData.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"
#include "zezuvuro/ui/dialog/story/CharacterOverlay.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/flow/karmaEntry.h"
#include "zezuvuro/ui/flow/LevelUpQueue.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/growOpScreen/GeneratorPanel.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotContainer.h"
#include "zezuvuro/ui/screen/growOpScreen/raccoon/Raccoon.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaScreen.h"
#include "zezuvuro/ui/screen/workshopScreen/WorkshopScreen.h"

#include <gtest/gtest.h>

#include <set>

using namespace zezuvuro;

namespace {

bool isComplete(std::string_view tutorial)
{
    return TutorialManager::instance()->isTutorialComplete(tutorial);
}

void comeHome(MapWorld&)
{
    if (!ZeScreenManager::isHomeScreenOpen() || CoreEngine::isVisiting())
        returnHome();
}

/// A lesson says nothing during a visit.
void endVisit(MapWorld& world)
{
    if (CoreEngine::isVisiting() && world.isShown("homeButton"))
        world.tap("homeButton");
}

void enterGrowRoom(MapWorld& world)
{
    if (CoreEngine::isVisiting())
        comeHome(world);
    else if (ZeScreenManager::isHomeScreenOpen())
        ZeScreenManager::instance()->openGrowOpScreen();
}

void enterGrowRoomAfterTheChest(MapWorld& world)
{
    isComplete("gachaChestTutorial") ? enterGrowRoom(world) : comeHome(world);
}

void openWorkshop(MapWorld& world)
{
    comeHome(world);
    if (!Hud::isScreenTransitionInProgress())
        world.tapTile(world.tile("workshop"));
}

/// The order that Granny Olga's lesson hangs up is paid, and there is no second one.
bool isFirstOrderOver(const JobList& jobs)
{
    return !jobs.currentlyDoingJob() && std::ranges::none_of(jobs.list(), [](const Ref<JobInfo>& job) {
        return job->character == "granny_olga" && job->expReward() == 18 && job->coinsReward() == 30;
    });
}

struct Lesson {
    const char* name;
    const char* farm;
    const char* tutorial; ///< That is complete after the lesson. Empty if it goes on, or is a mere sequence.
    /// What the player does by themselves when nothing asks for an answer.
    void (*stroll)(MapWorld&);
    bool (*isLearned)(MapWorld&);
    /// Everything that the lesson gives is there, and nothing twice.
    bool (*hasGifts)(const PlayerInfo&) = [](const PlayerInfo&) { return true; };
};

const Lesson lessons[] = {
    {"firstSession", "", "startTutorial", endVisit, [](MapWorld&) { return isComplete("startTutorial"); },
        [](const PlayerInfo& player) {
            const bool hasBoughtPot = player.getPlotInfo(FloorIndex{0}, 1) != nullptr; // Unless the hint ran out.
            return player.level() == 2 && player.zizazuvi() == 11 && player.coins() <= (hasBoughtPot ? 55 : 70)
                && isFirstOrderOver(*player.jobList());
        }},
    {"mill", "level 3\ngive currency coins 100\ngive stash wheatever 4", "", comeHome,
        [](MapWorld& world) { return world.player()->getContraption("mill")->numWorkers() > 0; }},
    {"raccoon", "level 4\nbuild mill", "raccoonTeaser", enterGrowRoom,
        [](MapWorld&) { return isComplete("raccoonTeaser"); }},
    {"chest", "level 8\nbuild mill", "gachaChestTutorial", comeHome,
        [](MapWorld&) { return isComplete("gachaChestTutorial"); },
        [](const PlayerInfo& player) { // Of the three, the chest may have held two.
            return player.hasCards("brochizmo", 1) && !player.hasCards("brochizmo", 4);
        }},
    {"gizmo", "level 8\nbuild mill\ngive card brochizmo 1", "gizmoUpgradeTutorial", comeHome,
        [](MapWorld& world) {
            const Ref<GizmoInfo> gizmo = world.player()->gizmos()->getByDataId("brochizmo");
            return gizmo && gizmo->getIsPlaced();
        }},
    {"mysterySeed", "level 9\nbuild mill", "mysterySeedTutorial", enterGrowRoomAfterTheChest,
        [](MapWorld& world) { return world.player()->getPlotInfo(FloorIndex{0}, 0)->plantId() == "mystery_seed"; }},
    {"workshop", "level 5\nbuild mill", "", openWorkshop,
        [](MapWorld& world) { return world.shown<WorkshopScreen>() != nullptr; }},
    {"karma", "level 12\nbuild mill", "", [](MapWorld&) { enterKarma("test"); },
        [](MapWorld& world) { return world.shown<KarmaScreen>() != nullptr; }},
};

/// Something that goes wrong once at each step, or an odd screen.
struct Trouble {
    const char* name;
    void (*beforeGesture)(MapWorld&, const TutorialHint::Picture&) = nullptr;
    void (*afterStep)(MapWorld&) = nullptr;
    void (*anytime)(MapWorld&) = nullptr; ///< Before each gesture, and after all other steps.
    int width = 800;
    int height = 1280;
};

void touchWrongly(MapWorld& world, const TutorialHint::Picture& hint)
{
    for (double y = 50; y < 1280; y += 148)
        for (double x = 60; x < 800; x += 170)
            if (hint.area.center().distanceTo({x, y}) > 270) {
                world.hand().tap(Point{x, y});
                world.pass(0.3);
            }
    if (hint.gesture != TutorialHint::Gesture::tap)
        world.drag(hint.area.center(), Point{20, 20});
    world.pressBack();
    world.skip(300);
    world.pass(2);
}

void loseConnection(MapWorld& world)
{
    world.backend->setTrouble("", InProcessBackend::Trouble::noConnection);
    world.log.allow("SAVE_ERROR_DIALOG_CONTENT");
    for (int saves = 0; saves < 40 && !world.isShown("lostConnectionDialog"); ++saves) {
        SaveManager::instance()->save(true); // A lesson holds back all other saves.
        world.pass(2);
    }
    ASSERT_TRUE(world.isShown("lostConnectionDialog"));
    world.backend->setTrouble("", InProcessBackend::Trouble::none);
    world.pass(ScreenWorld::settleSeconds);
    world.tap("reconnectButton");
}

bool isFarmOnTop()
{
    return ScreenManager::instance()->getTopLayerName() == ScreenManager::SCREEN_LAYER_GAME;
}

/// From the grow room to the map, or the other way round.
void walkAway(MapWorld& world)
{
    if (!isFarmOnTop())
        return;
    if (ZeScreenManager::isHomeScreenOpen())
        ZeScreenManager::instance()->openGrowOpScreen();
    else
        ZeScreenManager::instance()->openHomeScreen();
    world.pass(2);
}

void lookElsewhere(MapWorld& world)
{
    if (!isFarmOnTop())
        return;
    if (const Ref<GrowOpScreen> room = GrowOpScreen::current())
        room->plotContainer()->jumpToIndex(GeneratorPanel::INDEX);
    else if (HomeScreen::current())
        world.scroller()->centerOnPoint({2000, 0}, world.tile("growOp"), false);
    world.pass(2);
}

void liftBuilding(MapWorld& world)
{
    if (isFarmOnTop() && HomeScreen::current() && !world.moveMode()->isActive())
        world.tile("growOp")->startMoving();
    world.pass(1);
}

void visitSomebody(MapWorld& world)
{
    if (isFarmOnTop() && !CoreEngine::isVisiting())
        world.visit();
}

/// The hint that it covers comes back.
void readMessage(MapWorld& world)
{
    const bool hasHint = TutorialHint::isAnyOnScreen();
    DialogUtil::instance()->oneButtonConfirmation(
        {.title = "DIALOG_VISIT_FAILED_TITLE", .message = "DIALOG_VISIT_FAILED_CONTENT"});
    world.pass(1);
    if (!hasHint)
        return;
    world.tap("btnYes");
    EXPECT_TRUE(TutorialHint::isAnyOnScreen()) << world.describe();
}

void endGame(MapWorld& world)
{
    world.pass(0.1);
    world.kill();
}

const Trouble troubles[] = {
    {.name = "wrongTouches", .beforeGesture = touchWrongly},
    {.name = "walkedAway", .anytime = walkAway},
    {.name = "lookedElsewhere", .anytime = lookElsewhere},
    {.name = "liftedABuilding", .anytime = liftBuilding},
    {.name = "visiting", .anytime = visitSomebody},
    {.name = "message", .anytime = readMessage},
    {.name = "lostConnection", .afterStep = loseConnection},
    {.name = "closed",
        .beforeGesture = [](MapWorld& world, const TutorialHint::Picture&) { world.restart(); },
        .afterStep = [](MapWorld& world) { world.restart(); }},
    {.name = "killed", .afterStep = endGame},
    {.name = "tallStage", .width = 540, .height = 1260},
    {.name = "wideStage", .width = 960, .height = 1280},
};

/// After a kill without a save, the later lessons just begin anew.
std::vector<std::tuple<Lesson, Trouble>> allTroubles()
{
    std::vector<std::tuple<Lesson, Trouble>> all;
    for (const Lesson& lesson : lessons)
        for (const Trouble& trouble : troubles)
            if (trouble.afterStep != endGame || &lesson == &lessons[0])
                all.emplace_back(lesson, trouble);
    return all;
}

std::vector<Lesson> lessonsThatEnd()
{
    std::vector<Lesson> ending;
    std::ranges::copy_if(lessons, std::back_inserter(ending), [](const Lesson& lesson) { return *lesson.tutorial; });
    return ending;
}

const Lesson& lessonNamed(std::string_view name)
{
    return *std::ranges::find(lessons, name, &Lesson::name);
}

bool isHinted(const MapWorld& world, const char* textId)
{
    const Ref<TutorialHint> hint = world.shown<TutorialHint>();
    return hint && hint->picture().text == Localization::translate(textId);
}

constexpr std::string_view waitForQuiet = R"({"classType": "WaitForQuietAction"})";

/// The actions are written as in a script, and find only the objects in `scope`.
Ref<ActionQueue> startLesson(
    std::string_view actions, std::initializer_list<std::pair<const char*, Ref<Object>>> scope = {})
{
    const auto lesson = make<ActionQueue>();
    for (const auto& [name, object] : scope)
        lesson->setObjectInScope(name, object);
    make<SequenceData>("lesson", parseJson(concat({R"({"actions": [)", actions, "]}"})))->enqueueToActionQueue(lesson);
    lesson->start();
    return lesson;
}

void play(const Lesson& lesson, MapWorld& world, Beginner& beginner, const std::function<bool()>& isDone)
{
    beginner.playUntil([&] {
        const Ref<ScreenBase> top = topScreen();
        const bool isFree = top && top->layerName() == ScreenManager::SCREEN_LAYER_GAME && !world.shown<TutorialHint>()
            && !Hud::isScreenTransitionInProgress();
        if (!isDone() && lesson.stroll && isFree)
            lesson.stroll(world);
        return isDone();
    });
}

} // namespace

struct TroubledLesson : testing::TestWithParam<std::tuple<Lesson, Trouble>> {};
INSTANTIATE_TEST_SUITE_P(, TroubledLesson, testing::ValuesIn(allTroubles()),
    [](const auto& info) { return concat({std::get<0>(info.param).name, "_", std::get<1>(info.param).name}); });

TEST_P(TroubledLesson, isLearnedAllTheSame)
{
    const auto& [lesson, trouble] = GetParam();
    MapWorld world({.farm = lesson.farm, .width = trouble.width, .height = trouble.height, .hasTutorials = true});
    Beginner beginner(world, trouble.width == 800 ? "" : concat({lesson.name, "_", trouble.name}));
    std::set<std::string> troubled;
    beginner.beforeGesture = [&](const TutorialHint::Picture& hint) {
        if (!troubled.insert(concat({"before ", hint.text})).second)
            return;
        if (trouble.beforeGesture)
            trouble.beforeGesture(world, hint);
        if (trouble.anytime)
            trouble.anytime(world);
    };
    beginner.afterStep = [&](const Beginner::Step& step) {
        if (lesson.isLearned(world) || !troubled.insert(step.text).second)
            return;
        if (trouble.afterStep)
            trouble.afterStep(world);
        if (trouble.anytime && !step.isHint)
            trouble.anytime(world);
    };
    play(lesson, world, beginner, [&] { return lesson.isLearned(world); });
    EXPECT_TRUE(lesson.hasGifts(*world.player()));
}

struct IgnoredLesson : testing::TestWithParam<Lesson> {};
INSTANTIATE_TEST_SUITE_P(, IgnoredLesson, testing::ValuesIn(lessonsThatEnd()),
    [](const auto& info) { return std::string(info.param.name); });

TEST_P(IgnoredLesson, endsAndLeavesThePlayerFree)
{
    const Lesson& lesson = GetParam();
    MapWorld world({.farm = lesson.farm, .hasTutorials = true});
    Beginner beginner(world);
    beginner.beforeGesture = [&](const TutorialHint::Picture& hint) {
        if (!hint.isShaded) // Only the first lessons insist.
            world.pass(61);
    };
    play(lesson, world, beginner, [&] { return isComplete(lesson.tutorial); });
    EXPECT_FALSE(TutorialManager::instance()->hasActiveTutorials());
}

/// What a player has done when they close the game.
struct DoneStep {
    const char* lesson;
    const char* name;
    bool (*isDone)(const PlayerInfo&);
    const char* textId; ///< The lesson asks for it, and must not ask again.
};

const DoneStep doneSteps[] = {
    {"firstSession", "firstOrderLeft",
        [](const PlayerInfo& player) { return player.jobList()->currentlyDoingJob() != nullptr; },
        "TUTORIAL_jobs_board"},
    {"firstSession", "firstOrderDelivered",
        [](const PlayerInfo& player) { return player.jobList()->getCollectJob() != nullptr; }, "TUTORIAL_jobs_board"},
    {"firstSession", "wheateverPlanted",
        [](const PlayerInfo& player) {
            const Ref<PlotInfo> pot = player.getPlotInfo(FloorIndex{0}, 1);
            return pot && pot->hasPlant();
        },
        "TUTORIAL_start_newSeed"},
    {"mill", "millPaid", [](const PlayerInfo& player) { return player.upgradeInfo()->hasCurrentUpgrade(); },
        "TUTORIAL_mill_build"},
    {"chest", "freeChestTaken",
        [](const PlayerInfo& player) { return !player.gachaChest()->isAnyFreeChestAvailable(); },
        "TUTORIAL_chest_store"},
};

struct ClosedAfter : testing::TestWithParam<DoneStep> {};
INSTANTIATE_TEST_SUITE_P(
    , ClosedAfter, testing::ValuesIn(doneSteps), [](const auto& info) { return std::string(info.param.name); });

TEST_P(ClosedAfter, goesOnFromThere)
{
    const DoneStep& step = GetParam();
    const Lesson& lesson = lessonNamed(step.lesson);
    MapWorld world({.farm = lesson.farm, .hasTutorials = true});
    Beginner beginner(world, step.name);
    play(lesson, world, beginner, [&] { return step.isDone(*world.player()); });
    beginner.steps.clear();
    const auto mints = [&] { return world.player()->getNumOfStashItem("giggle_mint"); };
    const int mintsBefore = mints();
    world.restart();
    play(lesson, world, beginner, [&] { return lesson.isLearned(world); });
    EXPECT_FALSE(std::ranges::count(beginner.steps, Localization::translate(step.textId), &Beginner::Step::text));
    EXPECT_LE(mints(), mintsBefore + 5) << "more than a harvest";
    EXPECT_TRUE(lesson.hasGifts(*world.player()));
}

TEST(MillLesson, waitsForTheBuilderWhenThePlayerHasATreeClearedFirst)
{
    const Lesson& lesson = lessonNamed("mill");
    MapWorld world({.farm = lesson.farm, .hasTutorials = true});
    Beginner beginner(world, "mill_after_tree");
    beginner.playUntil([&] { return isHinted(world, "TUTORIAL_mill_build"); });
    world.tapTile(world.tile("oak1"));
    world.waitFor<UpgradeDialog>();
    world.pass(1);
    world.picture("mill_lesson_tree");
    EXPECT_FALSE(world.shown<TutorialHint>()) << "It praises the price of the mill.";
    world.tap("confirmButton");
    world.skip(60);
    play(lesson, world, beginner, [&] { return lesson.isLearned(world); });
}

TEST(MillLesson, doesNotLeadToTheBuilderWhileHeIsBusy)
{
    const Lesson& lesson = lessonNamed("mill");
    MapWorld world({.farm = lesson.farm, .hasTutorials = true});
    Beginner beginner(world);
    beginner.playUntil([&] { return world.shown<CharacterOverlay>() != nullptr; });
    const auto stash = make<UpgradeBuildingIdentifier>("stash");
    world.player()->upgradeInfo()->upgrade(*stash->nextLevelData(), stash);
    world.tap("continueButton");
    world.pass(5);
    EXPECT_FALSE(world.shown<TutorialHint>());
    play(lesson, world, beginner, [&] { return lesson.isLearned(world); });
}

TEST(MintLesson, waitsForTheMintWhenThePlayerHarvestsTheOtherPotFirst)
{
    RoomWorld world({.farm = "level 2\ngive currency coins 60\nplant giggle_mint 0\nwait 10m", .hasTutorials = true});
    Beginner(world).playUntil([&] { return isHinted(world, "TUTORIAL_start_ripe"); });
    world.skip(300);
    world.goTo(3);
    world.harvest();
    EXPECT_EQ(world.player()->getNumOfStashItem("giggle_mint"), 0);
    EXPECT_GT(world.player()->getNumOfStashItem("wheatever"), 0);
    EXPECT_TRUE(isHinted(world, "TUTORIAL_start_ripe")) << world.describe();
}

TEST(MintLesson, findsThePotsThatItSpeaksOf)
{
    RoomWorld world({.farm = "level 2\ngive currency coins 100\nplant giggle_mint 0\nwait 10m", .hasTutorials = true});
    Beginner beginner(world, "pots");
    beginner.playUntil([&] { return isHinted(world, "TUTORIAL_start_nextDoor"); });
    world.harvest();
    for (const int pot : {3, 4}) {
        world.goTo(pot);
        world.tap(world.panel()->plotLock());
        world.waitFor<UpgradeDialog>();
        world.tap("confirmButton");
        world.pass(1);
    }
    world.goTo(3);
    world.sow("Giggle Mint");
    beginner.playUntil([&] { return isHinted(world, "TUTORIAL_start_wheat_pot"); });
    EXPECT_FALSE(world.plot()->hasPlant());
    beginner.playUntil([&] { return isHinted(world, "TUTORIAL_start_ripe"); });
    EXPECT_EQ(world.focus(), 3);
    const int mints = world.player()->getNumOfStashItem("giggle_mint");
    beginner.playUntil([] { return isComplete("startTutorial"); });
    EXPECT_GT(world.player()->getNumOfStashItem("giggle_mint"), mints);
}

TEST(SecondPotLesson, leadsBackAPlayerWhoHasSwipedPastThePot)
{
    RoomWorld world({.farm = "level 2\ngive currency coins 60\nplant giggle_mint 0", .hasTutorials = true});
    Beginner beginner(world);
    beginner.playUntil([&] { return isHinted(world, "TUTORIAL_start_lock"); });
    world.goTo(4);
    beginner.playUntil([&] { return world.player()->getPlotInfo(FloorIndex{0}, 1) != nullptr; });
}

TEST(GizmoLesson, findsItsCardWhenThePlayerSortsThemAnew)
{
    const Lesson& lesson = lessonNamed("gizmo");
    MapWorld world({.farm = lesson.farm, .hasTutorials = true});
    Beginner beginner(world, "sorted_cards");
    beginner.playUntil([&] { return isHinted(world, "TUTORIAL_gizmo_shiny"); });
    world.tap(world.withText("Output"));
    beginner.playUntil([&] { return lesson.isLearned(world); });
}

TEST(Hint, leavesPlayersWhereAnArrowHasLedThemUntilTheyRest)
{
    RoomWorld world("level 2\ngive currency coins 60");
    world.enter();
    const Ref<ActionQueue> lesson = startLesson(R"({"classType": "HintAction", "args": [{
        "show": [{"tap": "plotPanel2.pot.clayPot", "text": "OK"}],
        "until": [{"ifAction": {"classType": "WaitAction", "args": [60]}}]}]})",
        {{"plotPanel2", world.panel()}});
    world.pass(4);
    ASSERT_EQ(world.focus(), 2);
    world.tap("rightNotification");
    world.pass(2);
    EXPECT_EQ(world.focus(), 3);
    world.pass(4);
    EXPECT_EQ(world.focus(), 2);
}

/// What the player opens beside a lesson.
struct Opening {
    const char* name;
    const char* farm;
    const char* target; ///< Of the lesson.
    void (*open)(RoomWorld&);
    const char* item;
};

constexpr const char* wayHome = "hud.homeButton";
constexpr const char* nextPot = "growOpScreen.rightNotification";
const Opening openings[] = {
    {"tool", "level 3\nplant giggle_mint 0\nwait 1h", wayHome, [](RoomWorld& world) { world.passSummary(); },
        "tendingTool"},
    {"seedShelf", "level 9\nplot", nextPot, [](RoomWorld& world) { world.tapPot(); }, "plantingPanel/shelf"},
    {"lampBubble", "level 2", wayHome, [](RoomWorld& world) { world.tap("growLight"); }, "speechBubbleTileUpsideDown"},
};

/// Shows "OK" there for a minute.
Ref<ActionQueue> startHint(RoomWorld& world, const char* target)
{
    const std::string gesture = concat({R"({"tap": ")", target, R"(", "text": "OK"})"});
    const std::string end = R"({"ifAction": {"classType": "WaitAction", "args": [60]}})";
    const Ref<ActionQueue> lesson = startLesson(
        concat({R"({"classType": "HintAction", "args": [{"show": [)", gesture, R"(], "until": [)", end, "]}]}"}),
        {{"hud", Hud::current()}, {"growOpScreen", world.room()}});
    world.pass(2);
    return lesson;
}

struct HintBeside : testing::TestWithParam<Opening> {};
INSTANTIATE_TEST_SUITE_P(
    , HintBeside, testing::ValuesIn(openings), [](const auto& info) { return std::string(info.param.name); });

TEST_P(HintBeside, leavesItInSight)
{
    const Opening& opening = GetParam();
    RoomWorld world(opening.farm);
    world.keepMitesAway();
    world.enter();
    const Ref<ActionQueue> lesson = startHint(world, opening.target);
    opening.open(world);
    world.pass(2);
    world.picture(concat({"hint_beside_", opening.name}));
    const auto areaOf = [&](const char* item) { return shownBounds(world.find(item), CountedParts::shown); };
    ASSERT_TRUE(isHinted(world, "OK"));
    EXPECT_FALSE(areaOf("tutorialHint/bubble").intersects(areaOf(opening.item)));
}

TEST(Hint, goesWhileThePhonesMenuIsOpen)
{
    RoomWorld world("level 3");
    world.enter();
    const Ref<ActionQueue> lesson = startHint(world, wayHome);
    EXPECT_TRUE(isHinted(world, "OK"));
    for (const bool isOpen : {true, false}) {
        world.tap("smartPhoneIcon");
        world.pass(2);
        EXPECT_EQ(isHinted(world, "OK"), !isOpen);
    }
}

TEST(RaccoonLesson, waitsForTheNewsOfAFullBarn)
{
    RoomWorld world({.farm = "level 3\nbuild mill\ngive storage nail 30", .hasTutorials = true});
    world.waitUntil([&] { return world.showsText("I Agree"); });
    world.pass(2);
    world.tap(world.withText("I Agree"));
    world.keepMitesAway();
    world.enter();
    world.closeShelf();
    const Ref<PlayerInfo> player = world.player();
    player->addExperience(PlayerLevelData::getLevelDataForLevel(4)->xp - player->experience(), "questReward");
    Beginner beginner(world);
    beginner.playUntil([] { return isComplete("raccoonTeaser"); });
    const auto speech = std::ranges::find(beginner.steps, true, &Beginner::Step::isSpeech);
    ASSERT_GT(beginner.steps.end() - speech, 1);
    EXPECT_EQ(speech[1].text, Localization::translate("TUTORIAL_raccoon_knock"));
}

TEST(RaccoonLesson, hidesNeitherHisDoorNorHimBehindItsSpeeches)
{
    for (const auto& [language, height] : {std::pair{"en", 1280}, {"de", 1600}}) {
        MapWorld world(inLanguage(language,
            {.farm = "level 4\nbuild mill\ngive stash giggle_mint 30", .height = height, .hasTutorials = true}));
        Beginner beginner(world, concat({"raccoon_", language, height}));
        int speeches = 0;
        beginner.playUntil([&] {
            if (ZeScreenManager::isHomeMapBare())
                enterGrowRoom(world);
            if (world.isShown("raccoonJobQuestInfoScreen/completeButton"))
                world.tap("completeButton");
            if (const Ref<CharacterOverlay> speech = world.shown<CharacterOverlay>()) {
                ++speeches;
                const auto boundsOf = [&](const Ref<SpriteBase>& screen, const char* item) {
                    return screen->requireLayoutItem<DisplayObject>(item)->getBounds(world.stage());
                };
                const Rectangle door = boundsOf(world.shown<Raccoon>(), "tapArea");
                EXPECT_LT(boundsOf(speech, "speechBubble").intersection(door).height, door.height / 3)
                    << world.text("speechBubble/dialogLabel");
            }
            return isComplete("raccoonTeaser");
        });
        EXPECT_EQ(speeches, 2);
    }
}

TEST(InterruptedLesson, endsBeforeItsScreensGoAndStartsOver)
{
    MapWorld world({.hasTutorials = true});
    Beginner(world).playUntil([&] { return world.shown<TutorialHint>() != nullptr; });
    CoreEngine::requestRestart(CoreEngine::Restart::partial);
    world.waitUntil([] { return CoreEngine::isRestarting(); });
    EXPECT_FALSE(TutorialManager::instance()->hasRunningTutorials());
    world.waitUntil([] { return !CoreEngine::startupInProgress(); });
    EXPECT_TRUE(TutorialManager::instance()->hasRunningTutorials());
}

TEST(InterruptedLesson, leadsToTheSecondPotEvenAfterThePoorestHarvest)
{
    const FixedRandom<SeededRandom> badLuck{0.0};
    MapWorld world({.hasTutorials = true});
    Beginner beginner(world);
    beginner.playUntil([&] { return world.player()->getPlotInfo(FloorIndex{0}, 0)->hasPlant(); });
    world.restart(600); // The mint ripens without water.
    beginner.playUntil([] { return isComplete("startTutorial"); });
    EXPECT_EQ(world.player()->level(), 2);
    EXPECT_TRUE(world.player()->getPlotInfo(FloorIndex{0}, 1));
}

TEST(InterruptedLesson, waitsAtHomeForAPlayerWhoVisitsSomebody)
{
    MapWorld world("level 3");
    const Ref<ActionQueue> lesson = startLesson(R"(
        {"classType": "HintAction", "args": [{"show": [{"tapTile": "growOp", "text": "OK"}],
            "until": [{"ifAction": {"classType": "WaitAction", "args": [20]}}]}]},
        {"classType": "WaitForQuietAction"})");
    world.visit();
    world.pass(25);
    EXPECT_EQ(lesson->numActions(), 2);
    world.goHome();
    world.pass(15);
    EXPECT_EQ(lesson->numActions(), 2);
    world.pass(10);
    EXPECT_EQ(lesson->numActions(), 0);
}

TEST(InterruptedLesson, letsThePlayerCollectANewLevelFirst)
{
    MapWorld world("level 3");
    LevelUpQueue::instance()->add(4);
    const Ref<ActionQueue> lesson = startLesson(waitForQuiet); // The level's dialog is still loading.
    EXPECT_EQ(lesson->numActions(), 1);
    world.waitFor<LevelUpRewardsDialog>();
    world.pass(10);
    EXPECT_EQ(lesson->numActions(), 1);
    world.tap("confirmButton");
    world.pass(1);
    EXPECT_EQ(lesson->numActions(), 0);
}

TEST(InterruptedLesson, waitsForTheEndOfARoundThroughTheGreenhouse)
{
    RoomWorld world("level 5\nplot");
    world.keepMitesAway();
    world.enter();
    world.tapPot();
    const Ref<ActionQueue> lesson = startLesson(waitForQuiet);
    for (int pot = 0; pot < 2; ++pot) {
        world.pass(3);
        EXPECT_EQ(lesson->numActions(), 1);
        world.sow("Giggle Mint");
    }
    EXPECT_EQ(lesson->numActions(), 0);
}
