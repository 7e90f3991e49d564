#include "tests/support/ScreenWorld.h"
#include "tests/support/SmallWorld.h"
#include "zezuvuro/data/serialization/rewards/GiftItemInfo.h"
#include "zezuvuro/data/serialization/transform/transforms.h"

#include <gmock/gmock.h>

#include <algorithm>

using namespace zezuvuro;

namespace {

// One migration each: what a record was, and what it becomes.

struct TransformCase {
    std::string name;
    std::string uid;
    std::string before;
    std::string after;

    friend void PrintTo(const TransformCase& one, std::ostream* out) { *out << one.before; }
};
struct SaveTransforms : testing::TestWithParam<TransformCase> {};

/// Full names make the cases long: "@" stands for the game's package.
std::string spelledOut(std::string json)
{
    for (std::size_t at; (at = json.find('@')) != json.npos;)
        json.replace(at, 1, "com.zezuzudedodoruvazu.zezuvuro.");
    return json;
}

TEST_P(SaveTransforms, changesTheRecordInPlace)
{
    SmallWorld world;
    const Value record = parseJson(spelledOut(GetParam().before));
    const auto all = allTransforms();
    const auto chosen = std::ranges::find(all, GetParam().uid, &SaveTransform::uid);
    ASSERT_NE(chosen, all.end());
    chosen->transform(record);
    EXPECT_EQ(toJson(record), toJson(parseJson(spelledOut(GetParam().after))));
}

constexpr const char* legacyWorkers = R"({"workers": [
    {"id": 1, "dataId": "baker02", "state": "WS_IN_PROGRESS"},
    {"id": 2, "dataId": "baker05", "state": "WS_IN_STORAGE", "hash": "x", "bonusValue": 3, "remainingTime": 9}],
"contraptions": {"pasture": [{"productSlots": [{}, {"worker": {"id": 3, "dataId": "cowLand06"}},
    {"worker": null}, {"worker": {"id": 4, "dataId": "who"}}]}]},
"dezoInfo": {"dataId": "dezo"}, "questInfo": {"activeChains": {"dezo": 1, "raccoon": 2, "zodav": 3}},
"busStop": {"countdown": 99, "workerId": 1},
"plotList": {"tileList": [{"classType": "@data.serialization.isometric.JobChainCharacterTileInfo"}, {"row": 1}]}})";
constexpr const char* numberedWorkers = R"({"workers": [
    {"dataId": 3, "id": 2, "state": "WS_IN_STORAGE", "bonusValue": 3}],
"contraptions": {"pasture": [{"productSlots": [{}, {"worker": {"dataId": 26, "id": 3}},
    {"worker": null}, {"worker": {"dataId": 18, "id": 4}}]}]},
"dezoInfo": {"dataId": 30}, "questInfo": {"activeChains": {"zodav": 3, "31": 2}},
"busStop": {"countdown": 1, "workerId": -1}, "plotList": {"tileList": [{"row": 1}]}})";

INSTANTIATE_TEST_SUITE_P(Map, SaveTransforms,
    testing::Values(
        TransformCase{"questCharacter", "RemoveQuestCharacterTileTransform",
            R"({"plotList": {"tileList": [{"staticDataKey": "questCharacter"}, {"staticDataKey": "questCharacter", "row": 1}]}})",
            R"({"plotList": {"tileList": [{"staticDataKey": "questCharacter", "row": 1}]}})"},
        TransformCase{"reset", "PlotListResetTransform", R"({"plotList": {"tileList": [{}], "unlockedLand": ["0"]}})",
            R"({"plotList": {"tileList": [], "unlockedLand": []}})"},
        TransformCase{"busStop", "MoveBusStopTransform",
            R"({"plotList": {"tileList": [{"staticDataKey": "busStop", "column": 1}, {"staticDataKey": "busStop", "column": 2}]}})",
            R"({"plotList": {"tileList": [{"staticDataKey": "busStop", "column": 59}, {"staticDataKey": "busStop", "column": 2}]}})"},
        TransformCase{"bush", "RemoveMillBushTransform",
            R"({"plotList": {"tileList": [{"staticDataKey": "bush1", "row": -3, "column": 64}, {"staticDataKey": "bush1", "row": -3, "column": 63}]}})",
            R"({"plotList": {"tileList": [{"staticDataKey": "bush1", "row": -3, "column": 64}]}})"},
        TransformCase{"garage", "GarageTransform", R"({"vehicleLevel": 3, "plotList": {"tileList": []}})",
            R"({"plotList": {"tileList": [{"staticDataKey": "garage", "row": -28, "column": 62}]}, "vehicles": {"vehicleLevel": 3}})"},
        TransformCase{"garageIsThere", "GarageTransform",
            R"({"vehicles": {"vehicleLevel": 2}, "plotList": {"tileList": [{"staticDataKey": "garage", "row": 1, "column": 1}]}})",
            R"({"vehicles": {"vehicleLevel": 2}, "plotList": {"tileList": [{"staticDataKey": "garage", "row": 1, "column": 1}]}})"},
        TransformCase{"obstacles", "ObstacleAchievementTransform",
            R"({"plotList": {"unlockedLand": ["0", 3, "9"], "tileList": [
                {"classType": "@data.serialization.isometric.ObstacleTileInfo", "state": "initial"},
                {"classType": "@data.serialization.isometric.ObstacleTileInfo", "state": "destroyed"},
                {"classType": "@data.serialization.isometric.ObstacleTileInfo"}]}, "achievementInfo": []})",
            R"({"plotList": {"unlockedLand": ["0", 3, "9"], "tileList": [
                {"classType": "@data.serialization.isometric.ObstacleTileInfo", "state": "initial"},
                {"classType": "@data.serialization.isometric.ObstacleTileInfo", "state": "destroyed"},
                {"classType": "@data.serialization.isometric.ObstacleTileInfo"}]},
                "achievementInfo": {"activeAchievements": {"44": {"achievementComplete": false, "rewardIndex": 0,
                    "condition": {"count": 15}, "key": 44, "tierNumber": 0}}}})"}),
    [](const auto& test) { return test.param.name; });

INSTANTIATE_TEST_SUITE_P(Tutorials, SaveTransforms,
    testing::Values(
        TransformCase{"finished", "TutorialFixAndEndlessWaterBugfixReset",
            R"({"level": 1, "tutorialInfo": {"completedTutorialKeys": [], "tutorialFlags": [1], "activeTutorials": [
                {"key": "startTutorial", "value": {"sequenceQueue": {"actions": [], "currentAction": null}}}]}})",
            R"({"level": 1, "tutorialInfo": {"completedTutorialKeys": ["startTutorial"], "tutorialFlags": [], "activeTutorials": []}})"},
        TransformCase{"farAhead", "TutorialFixAndEndlessWaterBugfixReset",
            R"({"level": 3, "coins": 5, "tutorialInfo": {"activeTutorials": [{"key": "startTutorial"}]}})",
            R"({"level": 3, "coins": 5, "tutorialInfo": {"activeTutorials": [{"key": "startTutorial"}]}})"},
        TransformCase{"dragWait", "TutorialWaitForDragAndTapFix",
            R"({"tutorialInfo": {"tutorialFlags": [], "activeTutorials": [{"key": "other", "value": {"sequenceQueue": {
                "currentAction": {"cls": "@core.action::WaitForDragAction", "data": {"itemName": "seed", "targetName": "seedDropTarget"}}}}}]}})",
            R"({"tutorialInfo": {"tutorialFlags": [], "activeTutorials": [{"key": "other", "value": {"sequenceQueue": {
                "currentAction": {"cls": "@core.action::WaitForDragAction", "data": {"itemName": "seed", "targetName": "seedDropTarget",
                    "triggerId": "seed", "sourceId": "seedDragSource", "targetId": "seedDropTarget"}}}}}]}})"},
        TransformCase{"stashButton", "TutorialWaitForDragAndTapFix",
            R"({"tutorialInfo": {"tutorialFlags": [], "activeTutorials": [{"key": "startTutorial", "value": {"sequenceQueue": {"actions": [
                {"cls": "x"}, {"cls": "@core.action::SetTutorialFlagAction", "data": {"key": "DISABLE_UPGRADE_STASH", "value": false}}]}}}]}})",
            R"({"tutorialInfo": {"tutorialFlags": [{"key": "DISABLE_STASH_BUTTON", "value": true}], "activeTutorials": [{"key": "startTutorial", "value": {"sequenceQueue": {"actions": [
                {"cls": "x"}, {"cls": "@core.action::SetTutorialFlagAction", "data": {"key": "DISABLE_STASH_BUTTON", "value": false}},
                {"cls": "@core.action::SetTutorialFlagAction", "data": {"key": "DISABLE_UPGRADE_STASH", "value": false}}]}}}]}})"},
        TransformCase{"tiles", "TutorialWaitForTilesTransform",
            R"({"tutorialInfo": {"activeTutorials": [{"key": "startTutorial", "value": {"sequenceQueue": {"actions": [
                {"cls": "@core.action::WaitForScreenAction", "data": {"screenClassName": "@ui.screen.homeScreen.HomeScreen"}}]}}}]}})",
            R"({"tutorialInfo": {"activeTutorials": [{"key": "startTutorial", "value": {"sequenceQueue": {"actions": [
                {"cls": "com.zezuzudedodoruvazu.corvex.core.action.WaitForEventAction", "data": {"eventId": "ADD_TILES_COMPLETE"}}]}}}]}})"}),
    [](const auto& test) { return test.param.name; });

INSTANTIATE_TEST_SUITE_P(Jobs, SaveTransforms,
    testing::Values(
        TransformCase{"bareList", "JobListEncapsulationTransform",
            R"({"jobList": [1, 2], "canDoNextJobTime": 5, "currentlyDoingJob": null})",
            R"({"jobList": {"list": [1, 2], "canDoNextJobTime": 5, "currentlyDoingJob": null}, "canDoNextJobTime": 5, "currentlyDoingJob": null})"},
        TransformCase{"stashUpgrade", "UpgradeIdentifierTransform", R"({"upgradeInfo": {"type": "stash"}})",
            R"({"upgradeInfo": {"type": "stash", "currentUpgrade": {"type": "building", "subType": "stash"}}})"},
        TransformCase{"plotUpgrade", "UpgradeIdentifierTransform",
            R"({"upgradeInfo": {"type": "plot", "plotIndex": "2"}})",
            R"({"upgradeInfo": {"type": "plot", "plotIndex": "2", "currentUpgrade": {"type": "equipment", "subType": "plot", "floorIndex": 0, "plotIndex": 2}}})"},
        TransformCase{"quests", "ConvertQuestIdToStringTransform",
            R"({"questInfo": {"completed": [1, null, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18],
                "activeChains": {"a": {"dataKey": "4"}, "b": {"dataKey": "17"}, "c": {"dataKey": 10}, "d": {"dataKey": "x"}}}})",
            R"({"questInfo": {"completed": {"1": 1, "3": 3, "4": 4, "5": 5, "6": 6, "7": 7, "8": 8, "9": 9, "10": 10, "12": 11, "13": 12, "14": 13, "15": 14, "16": 15, "17": 16, "18": 17},
                "activeChains": {"a": {"dataKey": "5"}, "b": {"dataKey": "17"}, "c": {"dataKey": "12"}, "d": {"dataKey": "x"}}}})"},
        TransformCase{"raccoon", "ContraptionUpgradeLevelTransform",
            R"({"contraptions": {"raccoon": [{"level": 0, "productSlots": [{"a": 1}], "activeSlot": 0}]}})",
            R"({"contraptions": {"raccoon": [{"level": 1, "productSlots": [{}, {"a": 1}], "activeSlot": 1}]}})"},
        TransformCase{"requirements", "JobListPlantToItemTransform",
            R"({"jobList": {"list": [{"requirements": [{"plant": "a", "plantId": "b"}, {"plant": "c"}, {"item": "d"}]}]}})",
            R"({"jobList": {"list": [{"requirements": [{"plant": "a", "plantId": "b", "item": "a", "itemId": "b"}, {"plant": "c", "item": "c", "itemId": "c"}, {"item": "d"}]}]}})"},
        TransformCase{"plotKeys", "RecentUpgradesPlotDataKeyTransform",
            R"({"upgradeInfo": {"recentUpgrades": [{"plotDataKey": "floor_1_plot_3"}, {"plotDataKey": "plot3"}, {}]}})",
            R"({"upgradeInfo": {"recentUpgrades": [{"plotDataKey": "plot3"}, {"plotDataKey": "plot3"}, {}]}})"}),
    [](const auto& test) { return test.param.name; });

INSTANTIATE_TEST_SUITE_P(Workers, SaveTransforms,
    testing::Values(TransformCase{"numbers", "LegacyWorkerTransform", legacyWorkers, numberedWorkers},
        TransformCase{"initialWorker", "InitialWorkerTransform",
            R"({"lastWorkerId": 4, "contraptions": {"bakery": [{"level": 2, "productSlots": [{}, {}]}], "mill": [{"level": 0, "productSlots": [{}, {}]}],
                "dairy": [{"level": 3, "productSlots": [{}, {"worker": 1}, {"worker": 1}, {"worker": null}]}]}})",
            R"({"lastWorkerId": 6, "contraptions": {"bakery": [{"level": 2, "productSlots": [{}, {"worker": {"isSlackerCollectReady": false,
                    "slackerCollectionTime": -1, "hash": null, "bonusValue": 21, "id": 5, "useCount": 0, "dataId": 158, "state": "WS_IN_PROGRESS"}}]}],
                "mill": [{"level": 0, "productSlots": [{}, {}]}],
                "dairy": [{"level": 3, "productSlots": [{}, {"worker": 1}, {"worker": 1}, {"worker": {"isSlackerCollectReady": false,
                    "slackerCollectionTime": -1, "hash": null, "bonusValue": 21, "id": 6, "useCount": 0, "dataId": 159, "state": "WS_IN_PROGRESS"}}]}]},
                "oneTimeTriggers": ["bakery_FIRST_VISIT_POPUP", "INITIAL_WORKERS_POPUP", "INITIAL_WORKERS_POPUP"]})"},
        TransformCase{"gizmos", "gizmoUpgradeTransform",
            R"({"plotList": {"tileList": [{"classType": "a.GizmoTileInfo", "staticDataKey": "fan", "instanceId": 1}, {"classType": "a.GizmoTileInfo", "staticDataKey": "fan", "instanceId": 3}]},
                "gizmos": {"list": [{"dataId": "fan", "level": 2, "useCount": 1, "gizmoCollectionTime": {"endTime": 5}}, {"dataId": "fan", "level": 3, "useCount": 4, "gizmoCollectionTime": 77}, {"dataId": "fan", "useCount": 2, "instanceId": 7, "hash": "of7"}]}})",
            R"({"plotList": {"tileList": [{"classType": "a.GizmoTileInfo", "staticDataKey": "fan", "instanceId": 3}]},
                "gizmos": {"list": [{"dataId": "fan", "useCount": 1, "instanceId": 3, "level": 1, "gizmoDataTransform": [3, 2], "gizmoCollectionTime": 0, "isGizmoCollectionReady": true}]}})"}),
    [](const auto& test) { return test.param.name; });

TEST(LegacyWorkerTransform, aWaitingSlackerStaysAGenuineGift)
{
    SmallWorld world;
    const Value record = parseJson(R"({"giftItems": [{"type": "slacker", "item": "cow05", "quantity": 1,
        "source": "job", "created": 5, "expiry": -1, "hash": "old"}]})");
    std::ranges::find(allTransforms(), "LegacyWorkerTransform", &SaveTransform::uid)->transform(record);
    GiftItemInfo gift;
    gift.deserialize(record["giftItems"][0]);
    EXPECT_EQ(gift.item(), "28");
    EXPECT_TRUE(gift.verifyGift());
}

TEST(RestartedStartTutorial, givesThePlayerAFreshStart)
{
    SmallWorld world;
    world.define(R"({"tweakables": {"startingCoins": 100, "startingZizazuvi": 5, "startingGuano": 2}})");
    const Value record = parseJson(R"({"level": 2, "coins": 7, "growOpFloors": [1], "farmName": "Home",
        "jobList": {"list": [1]}, "tutorialInfo": {"activeTutorials": [{"key": "startTutorial", "value": {}}]}})");
    std::ranges::find(allTransforms(), "TutorialFixAndEndlessWaterBugfixReset", &SaveTransform::uid)->transform(record);
    EXPECT_EQ(record["coins"], Value(100));
    EXPECT_EQ(record["zizazuvi"], Value(5));
    EXPECT_EQ(record["level"], Value(1));
    EXPECT_TRUE(record["growOpFloors"].isNull());
    EXPECT_EQ(record["jobList"]["list"].size(), 0);
    EXPECT_EQ(record["farmName"], Value("Home"));
}

// Which migrations run.

struct RunnerCase {
    std::string name;
    std::string saved;
    std::string ran;
    std::string savedBack;

    friend void PrintTo(const RunnerCase& one, std::ostream* out) { *out << one.saved; }
};
struct TransformRunner : testing::TestWithParam<RunnerCase> {};

TEST_P(TransformRunner, runsWhatTheRecordHasNotHad)
{
    static constexpr SaveTransform transforms[] = {
        {"a", [](Value record) { record.set("ran", toText(record["ran"]) + "a"); }, 33},
        {"b", [](Value record) { record.set("ran", toText(record["ran"]) + "b"); }, 33}};
    SmallWorld world;
    SaveManager::instance()->init("player-1", "android");
    TransformManager runner(transforms);
    const Value record = Value::record();
    runner.deserialize(parseJson(GetParam().saved));
    runner.checkAndApplyTransform(record);
    EXPECT_EQ(toText(record["ran"]), GetParam().ran);
    EXPECT_EQ(toJson(runner.serialize()), GetParam().savedBack);
    EXPECT_EQ(SaveManager::instance()->isFlaggedForSave(), !GetParam().ran.empty());
    EXPECT_EQ(runner.isRecordNewer(), GetParam().name == "newer");
}

INSTANTIATE_TEST_SUITE_P(Versions, TransformRunner,
    testing::Values(RunnerCase{"none", "null", "ab", R"({"performed":["a","b"],"version":"33"})"},
        RunnerCase{
            "dotted", R"({"version": "9.1", "performed": ["a"]})", "b", R"({"performed":["a","b"],"version":"33"})"},
        RunnerCase{"number", R"({"version": 31, "performed": ["b", "lost"]})", "a",
            R"({"performed":["b","lost","a"],"version":"33"})"},
        RunnerCase{"allPerformed", R"({"version": "12", "performed": ["a", "b"]})", "",
            R"({"performed":["a","b"],"version":"33"})"},
        RunnerCase{"current", R"({"version": "33", "performed": []})", "", R"({"performed":[],"version":"33"})"},
        RunnerCase{"newer", R"({"version": "34", "performed": []})", "", R"({"performed":[],"version":"34"})"}),
    [](const auto& test) { return test.param.name; });

/// They began with the version 33 and an empty list, so none of its migrations is for them.
TEST(NextTransforms, runAloneOnTheFarmsOfToday)
{
    SmallWorld world;
    std::vector<SaveTransform> transforms(allTransforms().begin(), allTransforms().end());
    const int nextVersion = transforms.back().version + 1;
    transforms.push_back({"next", [](Value record) { record.set("isNext", true); }, nextVersion});
    for (const char* farm : {"level5", "level10", "level15", "level20"}) {
        SCOPED_TRACE(farm);
        const Value record = parseJson(device::readFile(playedFarmFile(farm)))["record"];
        Value expected = record.copy(), performed = Value::list();
        for (const SaveTransform& transform : transforms)
            if (transform.version > 33) {
                transform.transform(expected);
                performed.push(transform.uid);
            }
        TransformManager manager(transforms);
        manager.deserialize(record["dataTransform"]);
        manager.checkAndApplyTransform(record);
        EXPECT_TRUE(toJson(record) == toJson(expected));
        EXPECT_EQ(toJson(manager.serialize()["performed"]), toJson(performed));
    }
}

/// Nothing that a record may hold, or lack, stops a migration.
TEST(AllTransforms, surviveWhatTheyDoNotExpect)
{
    SmallWorld world;
    const char* keys[] = {"workers", "contraptions", "dezoInfo", "questInfo", "busStop", "plotList", "jobList",
        "upgradeInfo", "tutorialInfo", "achievementInfo", "giftItems", "gizmos", "plantMasteries", "oneTimeTriggers"};
    const char* kinds[] = {"null", "[]", "{}", "[null]", R"({"list": [null, 3], "activeTutorials": [4], "tileList": [5],
        "activeChains": [6], "completed": {}, "bakery": [7], "recentUpgrades": ["x"]})",
        "8", R"("text")"};
    for (const char* kind : kinds) {
        Value record = Value::record({{"level", 5}});
        for (const char* key : keys)
            record.set(key, parseJson(kind));
        for (const SaveTransform& transform : allTransforms())
            EXPECT_NO_THROW(transform.transform(record)) << transform.uid << " with " << kind;
    }
    for (const SaveTransform& transform : allTransforms())
        EXPECT_NO_THROW(transform.transform(Value::record())) << transform.uid;
}

} // namespace
