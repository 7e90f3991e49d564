// A bot plays the game from its start to the last level, by touches alone. ./play-through --help tells how to run it.

#include "base/Json.h"
#include "playthrough/Screens.h"
#include "tests/support/farmer/Farmer.h"
#include "tests/support/luck.h"
#include "tests/support/ProjectFiles.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/core/save/SavedParts.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/static/PlayerLevelData.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <iomanip>
#include <iostream>
#include <sstream>

using namespace zezuvuro;

namespace {

std::string setting(const char* name)
{
    const char* given = std::getenv(name);
    return given ? given : "";
}

struct PlayThrough : testing::Test {
    std::mt19937 seed;
    const std::unique_ptr<FixedRandom<PlainRandom>> luck = fixLuck(seed, std::make_index_sequence<997>());
    RoomWorld world{ScreenWorld::Options{.playedFarm = setting("FROM"), .hasTutorials = true}};
    Farmer farmer{world};

    int level = world.player()->level();
    double levelStart = world.backend->nowMillis;
    double lastStep = levelStart;
    double secondsWaited = 0; ///< Since something was done.
    double longestWait = 0;
    bool isLevelNew = false;
    std::set<std::string> screens;
    std::ostringstream table;

    void playTo(int lastLevel)
    {
        table << "level   minutes    coins   longest wait in minutes\n";
        farmer.afterStep = [this](std::string_view done) { afterStep(done); };
        if (!setting("VERBOSE").empty())
            farmer.onInterruption = [](std::string_view wanted, const Error& error) {
                std::cout << "could not " << wanted << ": " << error.message().substr(0, 500) << std::endl;
            };
        farmer.playUntil([&] { return world.player()->level() >= lastLevel && !isLevelNew; });
    }

    void afterStep(std::string_view done)
    {
        const double now = world.backend->nowMillis;
        secondsWaited = done.empty() ? secondsWaited + (now - lastStep) / 1000 : 0;
        longestWait = std::max(longestWait, secondsWaited);
        lastStep = now;
        if (!done.empty() && !setting("VERBOSE").empty())
            std::cout << toInt32((now - levelStart) / 1000) << " s: " << done << ", " << world.player()->coins()
                      << " coins, " << world.player()->experience() << " xp" << std::endl;
        if (world.player()->level() != level)
            endLevel();
        noteScreens();
        if (isLevelNew && !SaveManager::instance()->areSavesBlocked()) // Else the level's rewards are still to come.
            beginLevel();
    }

    void endLevel()
    {
        std::ostringstream row;
        row << std::fixed << std::setprecision(1) << std::setw(5) << level << std::setw(10)
            << (lastStep - levelStart) / 60000 << std::setw(9) << toInt32(world.player()->coins()) << std::setw(26)
            << longestWait / 60 << "\n";
        std::cout << row.str() << std::flush;
        table << row.str();
        level = world.player()->level();
        levelStart = lastStep;
        longestWait = 0;
        isLevelNew = true;
    }

    void beginLevel()
    {
        isLevelNew = false;
        if (!setting("FARMS").empty()) {
            Value record = world.player()->serialize();
            SavedParts::save(record);
            device::writeFile(concat({setting("FARMS"), "/level", level, ".json"}),
                toJson(Value::record({{"savedMillis", world.backend->nowMillis}, {"record", record}})));
        }
        world.restart(60);
    }

    void noteScreens()
    {
        for (const std::string& screen : screensIn(world.log.text()))
            if (screens.insert(screen).second && !setting("VERBOSE").empty())
                std::cout << "opened " << screen << std::endl;
        world.log.clear(); // It would fill the memory.
    }

    void expectAllScreensSeen()
    {
        for (const std::string& screen : registeredScreens())
            EXPECT_TRUE(screens.contains(screen) || screensOfOtherTests.contains(screen))
                << screen << " was not opened, and no other test is named for it in playthrough/Screens.cpp.";
    }
};

} // namespace

TEST_F(PlayThrough, reachesTheLastLevel)
{
    const int last = PlayerLevelData::getMaxLevel();
    const int goal = setting("LEVEL").empty() ? last : std::atoi(setting("LEVEL").c_str());
    playTo(goal);
    for (const Ref<QuestInfo>& quest : QuestManager::instance()->getActiveQuests())
        std::cout << "still open: the quest " << quest->questData()->id << "\n";
    if (goal < last || !setting("FROM").empty())
        return;
    expectAllScreensSeen();
    if (!HasFailure())
        device::writeFile(projectFile("content/levels.txt"), table.str());
}
