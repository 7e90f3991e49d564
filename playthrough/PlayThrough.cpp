// A bot plays the game from its start to the last level, by touches alone. See ./play-through --help.

#include "base/Json.h"
#include "tests/support/farmer/Farmer.h"
#include "tests/support/ProjectFiles.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/static/PlayerLevelData.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <iostream>

using namespace zezuvuro;

namespace {

std::string setting(const char* name, const char* otherwise = "")
{
    const char* given = std::getenv(name);
    return given ? given : otherwise;
}

/// What a level was like.
struct LevelRow {
    int level = 1;
    double startMillis = 0;
    double longestWaitSeconds = 0;
    double secondsWaited = 0; ///< Since something was done.
};

struct PlayThrough : testing::Test {
    /// A farm of an earlier run saves the way there.
    RoomWorld world{ScreenWorld::Options{.playedFarm = setting("FROM"), .hasTutorials = true}};
    Farmer farmer{world};
    LevelRow row{.level = world.player()->level(), .startMillis = world.backend->nowMillis};
    double lastMillis = world.backend->nowMillis;

    void saveFarm()
    {
        const std::string folder = setting("FARMS");
        if (folder.empty())
            return;
        const Value farm =
            Value::record({{"savedMillis", world.backend->nowMillis}, {"record", world.player()->serialize()}});
        device::writeFile(concat({folder, "/level", world.player()->level(), ".json"}), toJson(farm));
    }

    void afterStep(std::string_view done)
    {
        const double now = world.backend->nowMillis;
        row.secondsWaited = done.empty() ? row.secondsWaited + (now - lastMillis) / 1000 : 0;
        row.longestWaitSeconds = std::max(row.longestWaitSeconds, row.secondsWaited);
        lastMillis = now;
        if (!done.empty() && !setting("VERBOSE").empty())
            std::cout << int((now - row.startMillis) / 1000) << " s: " << done << ", " << world.player()->coins() << " coins, "
                      << world.player()->experience() << " xp" << std::endl;
        if (world.player()->level() == row.level)
            return;
        std::cout << "level " << row.level << ": " << (now - row.startMillis) / 60000 << " min, "
                  << world.player()->coins() << " coins, longest wait " << row.longestWaitSeconds << " s" << std::endl;
        row = {.level = world.player()->level(), .startMillis = now};
        saveFarm();
    }
};

} // namespace

TEST_F(PlayThrough, reachesTheLastLevel)
{
    const int last = std::atoi(setting("LEVEL", concat({PlayerLevelData::getMaxLevel()}).c_str()).c_str());
    farmer.afterStep = [this](std::string_view done) { afterStep(done); };
    farmer.playUntil([&] { return world.player()->level() >= last; });
}
