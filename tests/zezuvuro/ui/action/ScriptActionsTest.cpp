#include "base/Json.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/events/Events.h"
#include "corvex/ui/puppeteer/Puppet.h"
#include "corvex/ui/widget/AnimatedSprite.h"
#include "stage/DragDrop.h"
#include "tests/support/ScreenWorld.h"
#include "tests/support/ScriptedServices.h"
#include "tests/support/SmallWorld.h"
#include "tests/support/UiTest.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/SequenceData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/ui/action/GameStateActions.h"
#include "zezuvuro/ui/action/HintAction.h"
#include "zezuvuro/ui/action/TapFilterOverlay.h"
#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"
#include "zezuvuro/ui/dialog/story/CharacterOverlay.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/character/TutorialCharacterTile.h"
#include "zezuvuro/ui/screen/stashScreen/StashScreen.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"

#include <gtest/gtest.h>

#include <numbers>

using namespace zezuvuro;

namespace {

/// Notes the events about quests, such as "questBegin a:first 1/3".
struct QuestNotes : IAnalyticLogger {
    void logEvent(const Ref<QuentaEvent>& event) override
    {
        const Value data = event->eventData();
        if (data.has("chainStepNumber"))
            notes.push_back(concat({event->name(), " ", toText(data["chainName"]), ":", toText(data["name"]), " ",
                toText(data["chainStepNumber"]), "/", toText(data["chainTotalSteps"])}));
    }
    std::vector<std::string> notes;
};

/// Runs scripts on the farm. Their scope has a white "box" in the upper left.
struct ScriptActions : testing::Test, ScreenWorld {
    ScriptActions() : ScreenWorld("level 3\nplant giggle_mint 0")
    {
        box->setY(300);
        stage()->addChild(box);
        queue->setObjectInScope("box", box);
        queue->setObjectInScope("homeScreen", HomeScreen::current());
    }
    ~ScriptActions() override { queue->dispose(); }

    /// Steps in JSON, without the brackets around them.
    void run(std::string_view steps)
    {
        make<SequenceData>("script", parseJson(concat({R"({"actions": [)", steps, "]}"})))->enqueueToActionQueue(queue);
        queue->start();
        pass(settleSeconds);
    }
    bool isOver() const { return queue->numActions() == 0; }
    bool isScreenFree() const { return !as<TapFilterOverlay>(stage()->hitTest({400, 640})); }

    const Ref<ActionQueue> queue = make<ActionQueue>();
    const Ref<Quad> box = make<Quad>(100, 100);
};

} // namespace

TEST_F(ScriptActions, aBranchGoesOnWithTheFirstToCompleteAndTakesAnyNumber)
{
    std::string branches;
    for (int seconds = 40; seconds > 1; --seconds)
        branches += concat({R"({"ifAction": {"classType": "WaitAction", "args": [)", seconds, R"(]},
            "thenSequence": [{"classType": "TransformAction", "args": ["box", {"x": )",
            seconds, "}]}]},"});
    run(R"({"classType": "BranchAction", "args": [)" + branches + R"(
            {"ifAction": {"classType": "GetTutorialFlagAction", "args": ["UNSET", true]}}]},
        {"classType": "TransformAction", "args": ["box", {"x": 100}, true]})");
    pass(4);
    EXPECT_EQ(box->x(), 102);
}

TEST_F(ScriptActions, aPauseLiftsTheFiltersOfBranchesAndShowsNothingTwice)
{
    run(R"({"classType": "BranchAction", "args": [{"ifAction": {"classType": "WaitForTapAction", "args": ["box", true]}}]},
        {"classType": "CharacterOverlayAction", "args": ["tutorial/olgaBig", "OK", "regular_gesture"]},
        {"classType": "GrantItemAction", "args": ["", "coins", 7, "test", true, "OK", "OK"]})");
    EXPECT_FALSE(isScreenFree());
    queue->pause();
    EXPECT_TRUE(isScreenFree());
    queue->start();
    EXPECT_FALSE(isScreenFree());
    tap(box);

    queue->pause();
    pass(1);
    EXPECT_FALSE(shown<CharacterOverlay>());
    queue->start();
    waitFor<CharacterOverlay>();
    tap("continueButton");

    const double coins = player()->coins();
    queue->pause();
    queue->start();
    waitFor<RewardDialog>();
    pressBack();
    pass(3);
    EXPECT_FALSE(shown<RewardDialog>());
    EXPECT_EQ(player()->coins(), coins + 7);
    EXPECT_TRUE(isOver());
}

TEST_F(ScriptActions, aBlockEndsWithItsNameOrItsTime)
{
    run(R"({"classType": "BlockTapAction", "args": ["lock"]}, {"classType": "BlockTapAction", "args": ["lock"]})");
    EXPECT_FALSE(isScreenFree());
    run(R"({"classType": "RemoveObjectAction", "args": ["lock"]})");
    EXPECT_TRUE(isScreenFree());
    run(R"({"classType": "BlockTapAction", "args": ["", 3]})");
    EXPECT_FALSE(isScreenFree());
    pass(2.5);
    EXPECT_TRUE(isScreenFree());
}

TEST_F(ScriptActions, aMissedDropArmsTheDragWaitAgain)
{
    run(R"({"classType": "WaitForDragAction", "args": ["box", "box", true]})");
    for (const bool isDropped : {false, true}) {
        EXPECT_FALSE(isScreenFree());
        DragEvent end(DragEvent::dragComplete, Value::record(), isDropped);
        box->dispatch(end);
        EXPECT_EQ(isOver(), isDropped);
    }
    EXPECT_TRUE(isScreenFree());
}

TEST_F(ScriptActions, screensAreOpenedClosedAndWaitedFor)
{
    run(R"({"classType": "SwitchScreenAction", "args": ["stashScreen", "SCREEN_LAYER_SCREENS"]},
        {"classType": "WaitForScreenAction", "args": ["StashScreen", true, true]},
        {"classType": "WaitForScreenAction", "args": ["StashScreen", false]},
        {"classType": "SwitchScreenAction", "args": ["shackScreen"]},
        {"classType": "WaitForScreenAction", "args": ["GrowOpScreen"]})");
    waitFor<StashScreen>();
    EXPECT_EQ(queue->numActions(), 3);
    pressBack();
    waitUntil([&] { return isOver(); });
}

TEST_F(ScriptActions, aStepWhoseObjectIsMissingReportsItAndCompletes)
{
    for (const char* step :
        {R"("ScrollToTileAction", "args": ["missing"])", R"("HighlightAction", "args": ["missing"])",
            R"("PuppetAction", "args": ["", "", "missing"])", R"("SwitchScreenAction", "args": ["missing"])",
            R"("LoadAssetsAction", "args": ["missing.png"])", R"("WaitForScreenAction", "args": ["missing"])",
            R"("HintAction", "args": [{"locks": true, "show": [{"tap": "nothing", "text": "missing"}]}])"}) {
        log.allow("missing");
        run(concat({R"({"classType": )", step, "}"}));
        waitUntil([&] { return isOver(); }, HintAction::GIVE_UP_SECONDS + 1);
    }
    EXPECT_TRUE(isScreenFree());
}

TEST_F(ScriptActions, aHintDoesNotGiveUpWhileTheDeviceSleeps)
{
    run(R"({"classType": "HintAction", "args": [{"locks": true, "show": [{"tap": "later", "text": "OK"}]}]})");
    device.manualClock->advance(50'000);
    pass(settleSeconds);
    EXPECT_FALSE(isOver());
}

TEST_F(ScriptActions, aRewardThatCannotBeGrantedDoesNotStopTheScript)
{
    log.allow("Invalid awardable");
    for (const char* reward :
        {R"("", "unicorn")", R"("unicorn", "pink")", R"("slacker", "withdrawn")", R"("initialWorker", "1")"}) {
        run(concat({R"({"classType": "GrantItemAction", "args": [)", reward, ", 1]}"}));
        EXPECT_TRUE(isOver()) << reward;
    }
}

TEST_F(ScriptActions, aChainOfDailyRewardsGoesOnAfterTheLesson)
{
    const auto messages = make<RecordedMessages>();
    Runtime::current().provide<MessageManager>(messages);
    player()->resetDailyRewards();
    for (const int day : {1, 2}) {
        run(R"({"classType": "CharacterOverlayActionReward", "args": ["tutorial/zodavBig", "OK", "regular_gesture"]})");
        waitFor<CharacterOverlay>();
        tap("continueButton");
        EXPECT_EQ(player()->dailyRewardPosition(), day);
        EXPECT_EQ(messages->queued.size(), 1U) << "The second reward comes tomorrow.";
        player()->updateLastDailyRewardReceivedTime();
        player()->incrementDailyRewardPosition();
    }
}

TEST_F(ScriptActions, aHintBringsItsTileOutFromUnderAButton)
{
    const Ref<DisplayObject> greenhouse = HomeScreen::current()->grid()->getTileByKey("growOp")->button();
    drag(greenhouse, "stashButton", 1);
    ASSERT_LT(pointOf(greenhouse).distanceTo(pointOf("stashButton")), 50);
    run(R"({"classType": "HintAction", "args": [{"locks": true, "show": [{"tapTile": "growOp", "text": "OK"}],
        "until": [{"ifAction": {"classType": "WaitForScreenAction", "args": ["GrowOpScreen"]}}]}]})");
    pass(2);
    tap("tutorialHint/ring");
    waitUntil([&] { return isOver(); });
}

TEST_F(ScriptActions, whatStepsPutOnScreenEndsWithTheScript)
{
    run(R"({"classType": "FloatingArrowAction", "args": [{"hAlign": "right", "offsetX": -120, "y": 500}, 100, "arrow"]},
        {"classType": "OffscreenSpeechBubbleAction", "args": ["OK", "hint", {"hAlign": "center", "y": 260}]},
        {"classType": "HighlightAction", "args": ["box", true, false]},
        {"classType": "TouchHideAction", "args": ["box", "fade"]})");
    picture("script_arrow");
    const Ref<Puppet> arrow = queue->getObjectInScope("arrow").as<Puppet>();
    EXPECT_EQ(arrow->x(), 680);
    EXPECT_EQ(arrow->currentAnimation(), "left");
    EXPECT_NEAR(arrow->rotation(), std::numbers::pi / 18, 1e-9);
    EXPECT_TRUE(isShown("dialogSpeechBubbleMedium"));
    EXPECT_GT(box->addColorR(), 0);
    hand().press(Point{400, 640});
    pass(0.3);
    EXPECT_EQ(box->alpha(), 0);

    queue->dispose();
    hand().release();
    pass(0.3);
    EXPECT_FALSE(arrow->stage());
    EXPECT_FALSE(isShown("dialogSpeechBubbleMedium"));
    EXPECT_EQ(box->addColor(), 0u);
    EXPECT_EQ(box->scaleX(), 1);
    EXPECT_EQ(box->alpha(), 1);
    EXPECT_TRUE(box->touchable());
}

TEST_F(ScriptActions, shortStepsDoTheirWorkAndComplete)
{
    const auto firebase = make<device::ScriptedFirebase>();
    const auto messages = make<RecordedMessages>();
    device.firebase = firebase;
    Runtime::current().provide<MessageManager>(messages);
    StaticDataManager::instance()->addParsedStaticData(make<TweakableData>("starterPackRaccoonEnabled", 1));
    for (const char* frame : {"Smoke0001", "Smoke0002"})
        TestUi::addTexture(frame, 400, 400);
    int soundsEnded = 0;
    globalEvents()->listen(corvex::Events::SOUND_COMPLETE, {queue, [&] { ++soundsEnded; }});
    const Ref<PlotInfo> plot = player()->getPlotInfo(FloorIndex{0}, 0);
    const auto saves = [&] { return backend->requests("service/saveUserData").size(); };
    const std::size_t savesBefore = saves();

    const struct {
        const char* step;
        std::function<bool()> hasWorked;
    } cases[] = {
        {R"("VisibilityAction", "args": [["box"], false])", [&] { return !box->visible(); }},
        {R"("VisibilityAction", "args": ["box", true])", [&] { return box->visible(); }},
        {R"("SetPropertyAction", "args": ["box", "alpha", 0.5])", [&] { return box->alpha() == 0.5; }},
        {R"("SubsequenceAction", "args": [[{"classType": "TransformAction", "args": ["box", {"x": 7}]}]])",
            [&] { return box->x() == 7; }},
        {R"("HighlightAction", "args": ["box"])", [&] { return box->addColor() != 0; }},
        {R"("RemoveHighlightAction", "args": ["box"])", [&] { return box->addColor() == 0; }},
        {R"("HomeScreenScrollAction", "args": [false])", [] { return !HomeScreen::current()->scroller()->enabled; }},
        {R"("HomeScreenScrollAction", "args": [true])", [] { return HomeScreen::current()->scroller()->enabled; }},
        {R"("PlantAction", "args": [0, 0, "PAUSE_GROW"])", [&] { return plot->growCountdown()->paused(); }},
        {R"("PlantAction", "args": [0, 0, "UNPAUSE_GROW"])", [&] { return !plot->growCountdown()->paused(); }},
        {R"("PlaySoundAction", "args": ["GROUP_SFX", "embedded/sounds/sfx_harvest1.mp3"])",
            [&] { return soundsEnded == 1; }},
        {R"("AnimationAction", "args": ["Smoke0001", {"x": 50, "y": 60}, "SCREEN_LAYER_EFFECTS", "smoke"])",
            [&] { return shown<AnimatedSprite>() && shown<AnimatedSprite>()->x() == 50; }},
        {R"("RemoveObjectAction", "args": ["smoke"])", [&] { return !shown<AnimatedSprite>(); }},
        {R"("AnalyticsPingAction", "args": ["tutorial", "growOp", "harvest", "done"])",
            [&] { return firebase->events.back().name == "tutorial_growOp_harvest"; }},
        {R"("StarterPackPopupAction")", [&] { return messages->queued.back()["type"] == Value("starterPack"); }},
        {R"("SetTutorialFlagAction", "args": ["SAVE_OVERRIDE", true])", [&] { return saves() == savesBefore; }},
        {R"("SaveAction")", [&] { return saves() > savesBefore; }},
        {R"("SwitchScreenAction", "args": ["stashScreen", "SCREEN_LAYER_SCREENS"])",
            [&] { return shown<StashScreen>() != nullptr; }},
        {R"("ForceExitScreenAction", "args": ["SCREEN_LAYER_SCREENS"])", [&] { return !shown<StashScreen>(); }},
        {R"("ForceLevelUpAction", "args": [2])", [&] { return player()->level() == 2 && player()->experience() == 0; }},
    };
    for (const auto& [step, hasWorked] : cases) {
        run(concat({R"({"classType": )", step, "}"}));
        EXPECT_TRUE(isOver()) << step;
        EXPECT_TRUE(hasWorked()) << step;
    }
}

TEST_F(ScriptActions, theStepsOfEachChainAreNumberedInTheirReports)
{
    const auto quests = make<QuestNotes>();
    AnalyticsManager::instance()->addLogger(quests);
    run(R"({"classType": "QuentaQuestAction", "args": ["first", "a"]},
        {"classType": "QuentaQuestAction", "args": ["only", "b"]},
        {"classType": "QuentaQuestAction", "args": ["second", "a"]},
        {"classType": "QuentaQuestAction", "args": ["last", "a"]})");
    const std::vector<std::string> expected = {"questBegin a:first 1/3", "questBegin b:only 1/1", "questEnd b:only 1/1",
        "questEnd a:first 1/3", "questBegin a:second 2/3", "questEnd a:second 2/3", "questBegin a:last 3/3",
        "questEnd a:last 3/3"};
    EXPECT_EQ(quests->notes, expected);
}

TEST_F(ScriptActions, aSubsequenceRunsInOrderBeforeWhatWasWaiting)
{
    std::string order;
    for (const char* name : {"A", "B", "C", "D", "E"})
        globalEvents()->listen(name, {queue, [&order, name] { order += name; }});
    StaticDataManager::instance()->addParsedStaticData(make<SequenceData>("BC",
        parseJson(
            R"({"actions": [{"classType": "SendEventAction", "args": ["B"]}, {"classType": "SendEventAction", "args": ["C"]}]})")));
    run(R"({"classType": "SubsequenceAction", "args": [[
            {"classType": "SendEventAction", "args": ["A"]}, "BC", {"classType": "SendEventAction", "args": ["D"]}]]},
        {"classType": "SendEventAction", "args": ["E"]})");
    EXPECT_EQ(order, "ABCDE");
}

TEST_F(ScriptActions, aPuppetCanGoWithTheEndOfItsAnimation)
{
    run(R"({"classType": "PuppetAction", "args": ["assets/animations/shared/tutorial/tutorialArrows.pup", "tutorialArrows",
        "arrow", {"x": 100, "y": 200, "offsetX": 50}, "down", "SCREEN_LAYER_EFFECTS", true, true]})");
    const Ref<Puppet> arrow = queue->getObjectInScope("arrow").as<Puppet>();
    ASSERT_TRUE(arrow);
    EXPECT_EQ(arrow->x(), 100);
    waitUntil([&] { return arrow->isDisposed(); });
    EXPECT_TRUE(queue->getObjectInScope("arrow").isNothing());
}

TEST_F(ScriptActions, theStoreCanBeKeptFromScrolling)
{
    const Ref<CornerStore> store = open<CornerStore>();
    queue->setObjectInScope("cornerStore", store);
    for (const bool isEnabled : {false, true}) {
        run(concat({R"({"classType": "CornerStoreSetScrollableAction", "args": [)", isEnabled, "]}"}));
        EXPECT_EQ(store->scroller()->enabled, isEnabled);
    }
}

TEST_F(ScriptActions, someStepsWaitForThePlayerOrTheVan)
{
    for (const char* frame : {"Smoke0001", "Smoke0002"})
        TestUi::addTexture(frame, 400, 400);
    run(R"({"classType": "WaitForVehicleReturnedAction"})");
    EXPECT_TRUE(isOver()) << "it stands at the board";
    run(R"({"classType": "AnimationDialogAction", "args": ["Smoke0001"]})");
    EXPECT_FALSE(isOver());
    tap("continueButton");
    EXPECT_TRUE(isOver());

    run(R"({"classType": "CreateJobAction", "args": [[], 1, 1, "granny_olga"]})");
    player()->jobList()->startJob(player()->jobList()->list().back(), {});
    run(R"({"classType": "WaitForVehicleReturnedAction"})");
    EXPECT_FALSE(isOver());
    waitUntil([&] { return isOver(); }, 40);
}

TEST(GrantGizmoUpgradeCurrencyAction, givesThePriceOfAGizmoThatWaitsForIt)
{
    ScreenWorld world({.farm = "level 8\ngive card brochizmo 1", .beforeStart = [](ScreenWorld& starting) {
                           starting.backend->amend("service/getGameSettings", [](Value& reply) {
                               reply["staticData"]["GizmoRarity"]["0"]["steps"][0].set("coins", 40);
                           });
                       }});
    const double coins = world.player()->coins();
    const auto queue = make<ActionQueue>();
    queue->enqueueAction(make<GrantGizmoUpgradeCurrencyAction>("test"));
    queue->start();
    EXPECT_EQ(queue->numActions(), 0);
    EXPECT_EQ(world.player()->coins(), coins + 40);
}

TEST_F(ScriptActions, aGuideComesToTheMapMovesAndGoes)
{
    const auto direct = [&](std::string_view keys) {
        run(concat({R"({"classType": "CharacterTileAction", "args": [{"key": "builderGuide", )", keys, "}]}"}));
    };
    direct(R"("action": "create", "positions": [{"x": 1, "y": 2}])");
    const Ref<TutorialCharacterTile> guide = waitFor<TutorialCharacterTile>();
    direct(R"("action": "setVisibility", "visibility": false)");
    EXPECT_FALSE(guide->visible());
    direct(R"("action": "move", "positions": [{"x": 1, "y": 2}, {"x": 3, "y": 2}])");
    EXPECT_TRUE(guide->visible());
    EXPECT_EQ(guide->tileInfo()->row(), 3);
    direct(R"("action": "remove")");
    EXPECT_FALSE(guide->stage());
}

TEST_F(ScriptActions, aResetLeavesTheFarmOfABeginner)
{
    run(R"({"classType": "GrantItemAction", "args": ["stash", "giggle_mint", 3]},
        {"classType": "FakeJobAction", "args": [[{"item": "giggle_mint", "quantity": 2}], 1, 9, "granny_olga"]},
        {"classType": "ResetTutorialStateAction", "args": ["test", "giggle_mint"]})");
    EXPECT_EQ(player()->coins(), 100);
    EXPECT_EQ(player()->level(), 1);
    EXPECT_FALSE(player()->getPlotInfo(FloorIndex{0}, 0)->hasPlant());
}

TEST_F(ScriptActions, savedStepsComeBackAsTheyWere)
{
    const Value steps = parseJson(R"([
        {"classType": "BranchAction", "args": [{"ifAction": {"classType": "WaitAction", "args": [1]}, "thenSequence": "a"}]},
        {"classType": "WaitForDragAction", "args": ["a", "b", true, "c"]},
        {"classType": "BlockTapAction", "args": ["a", 2, ["b"]]},
        {"classType": "LoadAssetsAction", "args": ["a", "b"]},
        {"classType": "FloatingArrowAction", "args": [{"vAlign": "bottom", "offsetY": -80}, 30, "a"]},
        {"classType": "CharacterTileAction", "args": [{"action": "setVisibility", "key": "a", "visibility": false}]}])");
    for (const Value& step : steps.items())
        queue->enqueueAction(ObjectConstructor::instance()->create<Action>(step));
    const std::string saved = toJson(queue->serialize());
    for (const char* part : {R"("loadList":["a","b"])", R"("position":{"x":0,"y":1200})", R"("filterObjects":["b"])"})
        EXPECT_NE(saved.find(part), saved.npos) << part;

    const auto restored = make<ActionQueue>();
    restored->deserialize(parseJson(saved));
    EXPECT_EQ(toJson(restored->serialize()), saved);
    restored->dispose();
}
