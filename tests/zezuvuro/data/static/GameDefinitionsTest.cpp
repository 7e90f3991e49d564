#include "zezuvuro/data/static/GameDefinitions.h"
#include "tests/support/FailureRecorder.h"
#include "tests/zezuvuro/data/static/DefinitionsFixture.h"
#include "zezuvuro/data/static/PotData.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

TEST_F(DefinitionsTest, oneFaultyRecordDoesNotTakeItsNeighboursWithIt)
{
    FailureRecorder failures;
    GameDefinitions::addSettings(parseJson(R"({"staticData": {
        "Pot": {"clay": {}, "gold": {"growTimeMultiplier": "half"}, "silver": {"growTimeMultiplier": 0.7}},
        "Pots": {},
        "tweakables": {"maxActiveQuests": 3}}})"));

    EXPECT_THAT(failures.messages,
        testing::ElementsAre("Pot: gold: growTimeMultiplier: A number is needed here, not text.",
            "Pots: The game knows no such section."));
    EXPECT_TRUE(PotData::getPotDataById("clay"));
    EXPECT_FALSE(PotData::getPotDataById("gold"));
    EXPECT_EQ(PotData::getPotDataById("silver")->growTimeMultiplier, 0.7);
    EXPECT_EQ(TweakableData::getTweakableAsInt("maxActiveQuests"), 3);
}

TEST_F(DefinitionsTest, silencedPlayersCannotSendMessages)
{
    GameDefinitions::addSettings(
        parseJson(R"({"silenced": true, "staticData": {"tweakables": {"disableRedorovMessaging": false}}})"));
    EXPECT_TRUE(TweakableData::getRedorovMessagingDisabled());
}
