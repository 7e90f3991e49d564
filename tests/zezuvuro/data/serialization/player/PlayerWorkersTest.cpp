#include "tests/support/SmallWorld.h"

#include <gmock/gmock.h>

using namespace zezuvuro;

namespace {

struct PlayerWorkersTest : testing::Test {
    SmallWorld world;
    PlayerInfo& player = *world.player;
};

struct SavedWorkers : PlayerWorkers {
    explicit SavedWorkers(PlayerInfo& player) : PlayerWorkers(player) {}
    using PlayerWorkers::restore;
    using PlayerWorkers::save;
};

} // namespace

TEST_F(PlayerWorkersTest, aStoredWorkerStaysInTheListUntilRemoved)
{
    Ref<WorkerInfo> worker = player.addWorkerInfoByKey("1");
    worker->setAsSlacker();
    EXPECT_TRUE(player.slackerCapacityReached());
    const std::string id = numberToText(worker->id());
    player.addWorkerToStorage(id, 1, "map");
    EXPECT_EQ(player.getNumWorkersInStorage(), 1);
    EXPECT_EQ(player.getNumSlackers(), 0);
    EXPECT_TRUE(player.hasRoomInWorkerStorage());
    EXPECT_FALSE(player.hasRoomInWorkerStorage(2));
    EXPECT_EQ(player.getWorkerInfo(worker->id()), worker);

    EXPECT_EQ(player.removeWorkerInfo(worker->id(), "mill"), worker);
    EXPECT_EQ(player.getNumWorkersInStorage(), 0);
    EXPECT_EQ(world.sent("workerStorage").back()["destination"], Value("mill"));
    EXPECT_FALSE(player.getWorkerInfo(worker->id()));
    EXPECT_FALSE(player.removeWorkerInfo(worker->id()));
    EXPECT_THROW(player.addWorkerToStorage(id, 1, "map"), Error);

    player.addWorkerInfo(worker); // Back from the mill.
    EXPECT_EQ(player.removeWorkerFromStorage(id, 1, "map"), -1) << "the time from the earlier stay counts again";
}

TEST_F(PlayerWorkersTest, theWeakestSlackersComeFirst)
{
    player.setLevel(10);
    std::vector<int> bonuses;
    for (int i = 0; i < 4; ++i)
        player.addWorkerInfoByKey(i % 2 ? "1" : "2")->setAsSlacker();
    player.addWorkerInfoByKey("3")->setAsSlacker();
    for (const Ref<WorkerInfo>& slacker : player.getAvailableSlackersForContraption("mill"))
        bonuses.push_back(slacker->bonusValue());
    EXPECT_EQ(bonuses.size(), 4U);
    EXPECT_TRUE(std::ranges::is_sorted(bonuses));
    EXPECT_EQ(player.getNumSlackers(), 5);
}

TEST_F(PlayerWorkersTest, theStoredStayInTheirOrder)
{
    SavedWorkers workers(player), loaded(player);
    for (const char* key : {"1", "2", "3"})
        workers.addWorkerInfoByKey(key);
    for (const char* id : {"2", "0"})
        workers.addWorkerToStorage(id, 1, "map");
    Value saved = Value::record();
    workers.save(saved);
    RestoreContext context;
    loaded.restore(saved, context);
    EXPECT_EQ(loaded.workerStorage().ids(), (std::vector<std::string>{"2", "0"}));
}

TEST_F(PlayerWorkersTest, aSavedListIsCleanedUp)
{
    SavedWorkers workers(player), loaded(player);
    for (const char* key : {"1", "2", "3"})
        workers.addWorkerInfoByKey(key);
    Value saved = Value::record();
    workers.save(saved);
    saved = saved.copy();
    saved.remove("lastWorkerId");
    saved["workers"].push(saved["workers"][2].copy()); // The same id twice
    saved["workers"][1].set("dataId", "withdrawn");
    saved["workers"][2].set("state", WorkerInfo::WS_IN_STORAGE);
    saved.set("workerStorage", Value::list({Value::record({{"id", 1}, {"quantity", 1}})})); // Without the last one.

    RestoreContext context;
    loaded.restore(saved, context);
    EXPECT_TRUE(loaded.getWorkerInfo(0));
    EXPECT_FALSE(loaded.getWorkerInfo(1));
    EXPECT_EQ(loaded.getNumWorkersByKey("3"), 1);
    EXPECT_EQ(loaded.getNumWorkersInStorage(), 1);
    EXPECT_EQ(loaded.workerStorage().count("2"), 1);
    EXPECT_EQ(loaded.nextWorkerId(), 3);
}
