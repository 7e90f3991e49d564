#include "corvex/Corvex.h"
#include "device/Folder.h"
#include "tests/support/differences.h"
#include "tests/support/FailureRecorder.h"
#include "tests/support/FarmScript.h"
#include "tests/support/GameContent.h"
#include "tests/support/LogRecorder.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/ScreenWorld.h"
#include "zezuvuro/core/save/SavedParts.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/transform/transforms.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"

#include <fstream>
#include <gmock/gmock.h>
#include <sstream>

using namespace zezuvuro;

namespace {

const GameContent& content()
{
    return GameContent::read();
}

/// One of everything.
std::string richFarm()
{
    std::stringstream script;
    script << std::ifstream(projectFile("tools/farms/everything.farm")).rdbuf();
    return script.str();
}

/// Changes each number, flag and text that is still a new farm's, since no farm script can set them all.
Value withOtherValues(Value record, const Value& ofNewFarm)
{
    for (const auto& [key, value] : ofNewFarm.entries()) {
        if (record[key] != value)
            continue;
        if (value.isFlag())
            record.set(key, !value.flag());
        else if (value.isNumber())
            record.set(key, value.number() + 1);
        else if (value.isText() || value.isNull())
            record.set(key, "changed");
    }
    return record;
}

TEST(PlayerRecord, comesBackAsItWasSaved)
{
    SmallWorld world(content().settings);
    world.load(content().newPlayer.copy());
    const Value ofNewFarm = world.player->serialize();
    FarmScript::run(world, richFarm());
    Value atFirst = withOtherValues(world.player->serialize(), ofNewFarm);
    atFirst.set("busStopLevel", ofNewFarm["busStopLevel"]); // A better bus stop would bring somebody at once.
    world.load(atFirst.copy());
    const Value before = world.player->serialize();
    // Empty places in the shop begin to wait for buyers, and the day on which friends may be helped begins. There is no
    // gift to be alerted to.
    EXPECT_EQ(differences(atFirst, before, {"saleEndTime", "friendActionsReset", "giftAlert"}), "");
    world.restart();
    EXPECT_EQ(differences(before, world.player->serialize()), "");
}

/// A key that saves forget is missing from all that this game writes, but not from farms that were played before.
TEST(PlayerRecord, ofAPlayedFarmLosesNothing)
{
    for (const char* farm : {"level5", "level10", "level15", "level20"}) {
        const Value played = parseJson(device::readFile(playedFarmFile(farm)))["record"];
        SmallWorld world(content().settings);
        Corvex::platformProperties().environment = "dev"; // The workers were signed for somebody else.
        world.load(played.copy());
        SavedParts::restore(played.copy());
        Value saved = world.player->serialize();
        SavedParts::save(saved);
        std::istringstream changes(differences(played, saved));
        for (std::string change; std::getline(changes, change);)
            EXPECT_FALSE(change.ends_with(" became null")) << farm << ": " << change;
    }
}

/// After a change of accounts, the record of the new farm is read into the same object. It may lack any key.
TEST(PlayerRecord, keepsNothingOfTheFarmBefore)
{
    SmallWorld world(content().settings);
    const GameTime now = CoreEngine::currentTime();
    const auto loadNewFarm = [&] {
        CoreEngine::setCurrentTime(now);
        Value record = content().newPlayer.copy();
        record.set("randomSeed", 5);
        world.player->deserialize(record);
        return world.player->serialize();
    };
    world.player->reset();
    const Value expected = loadNewFarm();

    FarmScript::run(world, richFarm());
    PlayerInfo& before = *world.player;
    before.setFarmName("Before");
    before.setPopulation(9);
    before.following = {7};
    before.addGiftItem("card", "press", 1, {});
    before.reset();
    EXPECT_EQ(differences(expected, loadNewFarm()), "");
}

// Old records

/// As the first versions wrote it. What it has must still be there after all migrations.
constexpr const char* oldestRecord = R"({
"level": 12, "experience": 30, "coins": 4000, "zizazuvi": 30, "guano": 5, "karma": 2, "mysterySeedCount": 1,
"stashLevel": 2, "storageLevel": 1, "busStopLevel": 1, "vehicleLevel": 2, "generatorLevel": 1, "lastWorkerId": 3,
"stash": [{"id": "giggle_mint", "quantity": 12}], "storage": [{"id": "nail", "quantity": 3}],
"growOpFloors": [{"generatorLevel": 2, "plotList": [
    {"plantId": null}, {"plantId": "giggle_mint", "currentYield": 1, "growCountdown": 1767614500}]}],
"jobList": [{"requirements": [{"plant": "giggle_mint", "quantity": 2}]}], "canDoNextJobTime": 0, "currentlyDoingJob": null,
"upgradeInfo": {"type": "stash", "endTime": 1767614500},
"questInfo": {"completed": [1, 1, null], "activeChains": {"dezo": {"dataKey": "3"}, "raccoon": {"dataKey": "4"}}},
"contraptions": {
    "raccoon": [{"id": 0, "dataKey": "raccoon", "level": 0, "productSlots": [{}], "activeSlot": 0}],
    "mill": [{"id": 0, "dataKey": "mill", "level": 2, "activeSlot": -1, "productSlots": [{},
        {"worker": {"id": 1, "dataId": "miller02", "state": "WS_IN_PROGRESS", "bonusValue": 3}}, {"worker": null}]}]},
"workers": [{"id": 1, "dataId": "miller02", "state": "WS_IN_PROGRESS"},
    {"id": 2, "dataId": "baker05", "state": "WS_IN_STORAGE", "bonusValue": 4}],
"workerStorage": [{"id": "2", "quantity": 1}],
"plantMasteries": [{"id": "giggle_mint", "mastery": {"masteryLevel": 1, "thresholdReached": 3}}],
"plotList": {"unlockedLand": ["0"], "tileList": [{"staticDataKey": "growOp", "row": -10, "column": 45},
    {"staticDataKey": "busStop", "row": -35, "column": 50}, {"staticDataKey": "mill", "row": -21, "column": 45}]},
"gizmos": {"lastInstanceId": 2, "list": [{"dataId": "nail_printer", "instanceId": 1, "level": 2, "useCount": 0},
    {"dataId": "nail_printer", "instanceId": 2, "level": 1, "useCount": 0}]},
"tutorialInfo": {"completedTutorialKeys": ["startTutorial"], "activeTutorials": [], "tutorialFlags": []},
"giftItems": []})";

struct OldRecord : testing::TestWithParam<std::size_t> {};

TEST_P(OldRecord, loadsPlaysAndIsSaved)
{
    SmallWorld world(content().settings);
    const std::size_t age = GetParam();
    Value record = parseJson(oldestRecord), performed = Value::list();
    for (const SaveTransform& transform : allTransforms().first(age)) {
        transform.transform(record);
        performed.push(transform.uid);
    }
    record.set("dataTransform", Value::record({{"performed", performed}, {"version", age}}));
    if (age > 28) // Those games signed what they saved; ours may do it for them.
        Corvex::platformProperties().environment = "dev";
    world.load(record);

    const PlayerInfo& player = *world.player;
    EXPECT_EQ(player.level(), 12);
    EXPECT_EQ(player.coins(), 4000);
    EXPECT_EQ(player.getNumOfStashItem("giggle_mint"), 12);
    EXPECT_EQ(player.getNumOfStorageItem("nail"), 3);
    EXPECT_EQ(player.growOpFloors().size(), 1);
    EXPECT_EQ(player.getMasteryLevelForPlant("giggle_mint"), 1);
    EXPECT_EQ(player.vehicles()->vehicleLevel(), 2);
    EXPECT_EQ(player.getContraption("mill")->level(), 2);
    EXPECT_EQ(player.getContraption("raccoon")->level(), 1);
    EXPECT_EQ(player.getContraption("mill")->getWorkerInProductSlot(SlotId{0})->data()->workerId(), "16");
    EXPECT_EQ(player.getWorkerInfo(2)->data()->workerId(), "3");
    EXPECT_EQ(player.getNumWorkersInStorage(), 1);
    EXPECT_TRUE(player.gizmos()->getByDataId("nail_printer"));
    for (const char* building : {"growOp", "busStop", "mill", "garage", "karmaTrailer", "sleepingBag", "offerTile"})
        EXPECT_EQ(player.homeIsometricGridInfo()->getTileCountByKey(building), 1) << building;

    FarmScript::run(world, "wait 1h\n harvest 1\n plant giggle_mint 0\n wait 1h\n harvest 0\n restart");
    const Value saved = world.player->serialize();
    EXPECT_EQ(saved["dataTransform"]["version"], Value(concat({allTransforms().back().version})));
    EXPECT_EQ(saved["dataTransform"]["performed"].size(), allTransforms().size());
    world.restart();
    EXPECT_EQ(differences(saved, world.player->serialize()), "");
}

INSTANTIATE_TEST_SUITE_P(Versions, OldRecord, testing::Range<std::size_t>(0, allTransforms().size() + 1));

// Broken records

/// Calls visit(parent, key or place, path) for every value inside, and puts back what it has replaced.
void replaceEach(
    Value in, const std::string& path, const Value& by, const std::function<void(const std::string&)>& visit)
{
    if (in.isRecord())
        for (const auto& [key, value] : in.entries()) {
            const std::string here = concat({path, "/", key.text()});
            in.set(key, by.copy());
            visit(here);
            in.set(key, value);
            replaceEach(value, here, by, visit);
        }
    if (in.isList() && in.size() > 0) { // The other items are alike.
        const Value value = in[0];
        in.replace(0, by.copy());
        visit(path + "/0");
        in.replace(0, value);
        replaceEach(value, path + "/0", by, visit);
    }
}

struct BrokenRecord : testing::TestWithParam<const char*> {};

/// Whatever one entry holds, the player gets in, and keeps all else.
TEST_P(BrokenRecord, costsNothingButTheBrokenEntry)
{
    SmallWorld world(content().settings);
    const LogRecorder log;
    const FailureRecorder failures;
    world.load(content().newPlayer.copy());
    FarmScript::run(world, R"(
        level 20
        give storage plank 2
        give stash giggle_mint 3
        build mill
        hire 1 mill 0
        gizmo nail_printer 1
        give card nail_printer 2
        plant giggle_mint 0)");
    world.restart();
    const Value record = world.player->serialize();
    std::map<std::string, std::string> kept;
    for (const char* key : {"coins", "stash", "plotList"})
        kept[key] = toJson(record[key]);
    replaceEach(record, "", parseJson(GetParam()), [&](const std::string& path) {
        if (path == "/level" || path.starts_with("/dataTransform"))
            return; // They say how to read all the rest.
        try {
            world.load(record.copy());
            const Value saved = world.player->serialize();
            for (const auto& [key, before] : kept)
                if (!path.starts_with(concat({"/", key}))) {
                    EXPECT_EQ(toJson(saved[key]), before) << path;
                }
        } catch (const Error& error) {
            ADD_FAILURE() << path << ": " << error.message();
        }
    });
}

INSTANTIATE_TEST_SUITE_P(Values, BrokenRecord, testing::Values("null", "\"x\"", "[]"));

TEST(PlayerRecord, whoWasAwayForAMonthFindsAllOfItDone)
{
    SmallWorld world(content().settings);
    world.load(content().newPlayer.copy());
    FarmScript::run(world, R"(level 12
give currency coins 50000
give stash wheatever 20
build mill
hire 1 mill 0
generator
plot
plant giggle_mint 0
plant wheatever 1
start mill 0)");
    auto away = [&]() -> PlayerInfo& { return *world.player; };
    const auto stash = make<UpgradeBuildingIdentifier>("stash");
    const int stashLevel = away().stashLevel();
    constexpr int rentedId = 2;
    away().upgradeInfo()->upgrade(*stash->nextLevelData(), stash);
    away().vehicles()->rentVehicle(rentedId);
    ASSERT_EQ(away().vehicles()->currentVehicleId(), rentedId);

    const Value saved = parseJson(toJson(away().serialize()));
    CoreEngine::setCurrentTime({CoreEngine::currentTime().millis + 30 * 86'400'000.0});
    world.load(saved);
    world.tick();

    for (int plot : {0, 1})
        EXPECT_TRUE(away().getPlotInfo(FloorIndex(0), plot)->canHarvestPlant()) << plot;
    EXPECT_TRUE(away().getContraption("mill")->isCompleted());
    EXPECT_EQ(away().stashLevel(), stashLevel + 1);
    EXPECT_EQ(away().vehicles()->currentVehicleId(), VehicleInfo::vanId);

    world.tick(); // Dezo has left with the first tick, and is back with this one.
    const std::string settled = toJson(away().serialize());
    world.tick();
    EXPECT_EQ(toJson(away().serialize()), settled) << "something ended only with a later tick";
}

TEST(PlayerRecord, ofANewPlayerIsAFarmToPlayOn)
{
    SmallWorld world(content().settings);
    world.load(content().newPlayer.copy());
    const PlayerInfo& player = *world.player;
    EXPECT_TRUE(player.isNew);
    EXPECT_GT(player.coins(), 0);
    EXPECT_EQ(player.getPlotInfo(FloorIndex{0}, 0)->hasPlant(), false);
    EXPECT_GT(player.homeIsometricGridInfo()->getTileCountByKey("growOp"), 0);
    EXPECT_EQ(player.getContraption("raccoon")->level(), 1);
    EXPECT_EQ(player.dailyRewardChain().size(), 7);
}

} // namespace
