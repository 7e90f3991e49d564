#include "zezuvuro/data/static/GameDefinitions.h"
#include "tests/support/FailureRecorder.h"
#include "tests/zezuvuro/data/static/DefinitionsFixture.h"
#include "zezuvuro/data/static/PotData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/data/static/VehicleData.h"
#include "zezuvuro/data/static/WorkerData.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

TEST_F(DefinitionsTest, oneFaultyRecordDoesNotTakeItsNeighboursWithIt)
{
    FailureRecorder failures;
    GameDefinitions::addSettings(parseJson(R"({"staticData": {
        "Pot": {"clay": {}, "gold": "shiny", "silver": {"growTimeMultiplier": 0.7}},
        "Pots": {},
        "Gizmo": {"lamp": {"levels": []}},
        "tweakables": {"maxActiveQuests": 3}}})"));

    EXPECT_THAT(failures.messages,
        testing::ElementsAre("Pot: gold: A record is needed here, not text.", "Gizmo: lamp: A gizmo needs levels.",
            "Pots: The game knows no such section."));
    EXPECT_TRUE(PotData::getPotDataById("clay"));
    EXPECT_FALSE(PotData::getPotDataById("gold"));
    EXPECT_EQ(PotData::getPotDataById("silver")->growTimeMultiplier, 0.7);
    EXPECT_EQ(TweakableData::getTweakableAsInt("maxActiveQuests"), 3);
}

TEST_F(DefinitionsTest, aValueOfAWrongKindCountsAsMissing)
{
    FailureRecorder failures;
    GameDefinitions::addSettings(parseJson(R"({"staticData": {"Item": {"mint": {"type": "stash"}}, "Worker": {
        "5": {"rarity": 3, "unlockLevel": "ten", "slacker": {"type": "repeater", "runTime": 60}},
        "6": {"rarity": 3, "slacker": {"type": "repeater", "runTime": "long", "inputs": [{"id": "mint", "max": 2}]}},
        "7": {"slacker": {"inputs": [{"id": "mint", "quantity": true}]}}},
        "Vehicle": {"2": {"type": "rental", "assetName": "Truck", "jobTime": "short"}}}})"));
    EXPECT_THAT(failures.messages,
        testing::ElementsAre("Worker: 5: unlockLevel: A number is needed here, not text.",
            "Worker: 6: slacker: runTime: A number is needed here, not text.",
            "Worker: 7: slacker: inputs: 0: quantity: A number is needed here, not flag.",
            "Vehicle: 2: jobTime: A number is needed here, not text."));

    const Ref<WorkerData> worker = WorkerData::getWorkerById("6");
    EXPECT_EQ(worker->rarity, 3);
    EXPECT_EQ(worker->slackerData.runTime, 0);
    EXPECT_EQ(worker->slackerData.inputs.at(0).maxQuantity, 2);
    EXPECT_EQ(WorkerData::getWorkerById("5")->slackerData.runTime, 60);
    EXPECT_EQ(WorkerData::getWorkerById("7")->slackerData.inputs.at(0).maxQuantity, 0);
    EXPECT_FALSE(findDefinition<VehicleData>("2")) << "It cannot do without.";
}

TEST_F(DefinitionsTest, silencedPlayersCannotSendMessages)
{
    GameDefinitions::addSettings(
        parseJson(R"({"silenced": true, "staticData": {"tweakables": {"disableRedorovMessaging": false}}})"));
    EXPECT_TRUE(TweakableData::getRedorovMessagingDisabled());
}
