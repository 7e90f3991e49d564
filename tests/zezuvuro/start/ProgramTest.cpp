#include "base/Json.h"
#include "device/desktop/FolderLock.h"
#include "device/Folder.h"
#include "device/Image.h"
#include "tests/support/GameProgram.h"
#include "tests/support/ProjectFiles.h"
#include "zezuvuro/core/backend/LocalBackend.h"

#include <gmock/gmock.h>

#include <csignal>
#include <filesystem>
#include <future>
#include <set>

using namespace zezuvuro;
using testing::HasSubstr;

namespace {

/// Without a window and without the intro; it plays until it is told to end.
constexpr const char* playsOn = "--log --picture unused.png --after 100";

using Times = std::map<std::string, std::filesystem::file_time_type>;

Times timesOfFiles(const std::string& folder)
{
    Times times;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
        if (file.is_regular_file())
            times[file.path()] = file.last_write_time();
    return times;
}

/// A meadow with many things on it, from top to bottom: no loading screen, no cover and no dialog looks like that.
void expectFarmOn(const std::string& file)
{
    const device::Image picture = device::decodeImage(device::readFile(file), file);
    constexpr std::size_t bands = 4;
    const std::size_t bytesPerBand = picture.pixels.size() / bands;
    for (std::size_t band = 0; band < bands; ++band) {
        std::set<int> colors;
        std::size_t greenBytes = 0;
        for (std::size_t i = band * bytesPerBand; i < (band + 1) * bytesPerBand; i += 4) {
            const int red = picture.pixels[i], green = picture.pixels[i + 1], blue = picture.pixels[i + 2];
            colors.insert(red / 16 * 256 + green / 16 * 16 + blue / 16);
            greenBytes += green > 150 && green > red && green > blue ? 4 : 0;
        }
        EXPECT_GT(colors.size(), 150) << "band " << band;
        EXPECT_GT(greenBytes, bytesPerBand / 10) << "band " << band;
    }
}

} // namespace

TEST(Program, theFirstStartFetchesEverythingAndShowsTheFarm)
{
    GameProgram game;
    game.start("--check --log --picture farm.png");
    ASSERT_EQ(game.waitForEnd(), 0) << game.output;
    EXPECT_THAT(game.output, testing::Not(HasSubstr("[ERROR]")));
    EXPECT_THAT(timesOfFiles(game.downloads), testing::Contains(testing::Key(testing::EndsWith("homeScreen.layout"))));
    expectFarmOn(game.folder + "/farm.png");
}

TEST(Program, theSecondStartFetchesNothing)
{
    GameProgram game;
    game.start("--check");
    ASSERT_EQ(game.waitForEnd(), 0) << game.output;
    EXPECT_THAT(game.output, testing::Not(HasSubstr("[INFO]"))) << "Nobody has asked for the log.";
    const Times fetched = timesOfFiles(game.downloads);

    game.start("--check --picture farm.png");
    ASSERT_EQ(game.waitForEnd(), 0) << game.output;
    EXPECT_EQ(timesOfFiles(game.downloads), fetched);
    expectFarmOn(game.folder + "/farm.png");
}

TEST(Program, aCheckFailsWhenTheBackendIsNotThere)
{
    GameProgram game;
    device::writeFile(game.folder + "/access.json",
        R"({"address": "http://127.0.0.1:1/", "backendSecret": "a", "giftBoxSecret": "b"})");
    game.start("--check --backend access.json");
    EXPECT_EQ(game.waitForEnd(), 1);
    EXPECT_THAT(game.output, HasSubstr("has not come to the farm"));
    EXPECT_THAT(game.output, HasSubstr("http://127.0.0.1:1/")) << "Why a friend's backend cannot be reached.";
}

TEST(Program, aSecondGameOnTheSameFolderEnds)
{
    GameProgram own, friends;
    const device::FolderLock ownFirst(own.data), friendsFirst(friends.data);
    own.start("--check");
    friends.start("--check --backend access.json");
    for (GameProgram* game : {&own, &friends}) {
        EXPECT_EQ(game->waitForEnd(), 1);
        EXPECT_EQ(game->output, "The game is already running.\n");
        EXPECT_THAT(timesOfFiles(game->data), testing::SizeIs(1)) << "Nothing but the lock.";
    }
}

TEST(Program, aGameWaitsForTheLastOneToEnd)
{
    GameProgram game;
    std::optional<device::FolderLock> lastGame(std::in_place, game.data);
    auto nextGame = std::async(std::launch::async, [&] { return device::FolderLock(game.data).isHeld(); });
    EXPECT_EQ(nextGame.wait_for(std::chrono::milliseconds(50)), std::future_status::timeout);
    lastGame.reset();
    EXPECT_TRUE(nextGame.get());
}

TEST(Program, aClosedTerminalStillGetsTheLastSave)
{
    std::signal(SIGHUP, SIG_DFL); // The tests may have been started with nohup, which the game respects.
    GameProgram game;
    game.start(playsOn);
    game.waitForLine("Game saved");
    game.signalBoth(SIGHUP);
    game.waitForLine("Game saved");
    EXPECT_EQ(game.waitForEnd(), 0) << game.output;
}

TEST(Program, aLastSaveThatFailsIsAFailure)
{
    GameProgram game;
    std::optional<LocalBackend> backend(std::in_place, game.folder + "/players", packedContent());
    const BackendAccess& access = backend->access();
    device::writeFile(game.folder + "/access.json",
        toJson(base::Value::record({{"address", access.address}, {"backendSecret", access.backendSecret},
            {"giftBoxSecret", access.giftBoxSecret}})));
    game.start(std::string(playsOn) + " --backend access.json");
    game.waitForLine("Game saved");
    backend.reset();
    game.signalBoth(SIGTERM);
    EXPECT_EQ(game.waitForEnd(), 1);
    EXPECT_THAT(game.output, HasSubstr("Your latest work could not be saved."));
}

TEST(Program, aDamagedDatabaseIsNamed)
{
    GameProgram game;
    const std::string database = game.data + "/backend/players.db";
    device::writeFile(database, std::string(5000, 'x'));
    game.start("--check");
    EXPECT_EQ(game.waitForEnd(), 1);
    EXPECT_THAT(game.output, HasSubstr(database + "\": the file is damaged."));
}
