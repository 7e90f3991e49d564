#include "device/Folder.h"
#include "device/Image.h"
#include "tests/support/GameProgram.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <set>

using namespace zezuvuro;
using testing::HasSubstr;

namespace {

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
}
