#include "corvex/core/assets/AssetManager.h"
#include "corvex/Corvex.h"
#include "stage/TextureAtlas.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/RunningGame.h"
#include "tests/support/ScriptedServices.h"
#include "zezuvuro/core/backend/CachedGameSettings.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <set>

using namespace corvex;
using namespace stage;
using namespace zezuvuro;
namespace fs = std::filesystem;

namespace {

using Names = std::set<std::string>;

/// The folders of pictures that are on the device.
Names downloadedSets(const RunningGame& game)
{
    Names sets;
    for (const auto& file : fs::recursive_directory_iterator(game.device.folder + "/storage"))
        if (file.path().filename() == "ui.png")
            sets.insert(file.path().parent_path().filename());
    return sets;
}

/// Of 255, on average.
double difference(const device::Image& one, const device::Image& other)
{
    double sum = 0;
    for (std::size_t i = 0; i < one.pixels.size(); ++i)
        sum += std::abs(one.pixels[i] - other.pixels.at(i));
    return sum / static_cast<double>(one.pixels.size());
}

} // namespace

/// To look at both: PICTURES=folder ./test ContentScale
TEST(ContentScale, aSmallPhoneShowsTheSameFarmWithSmallPicturesUnlessLargeOnesWereChosen)
{
    DownloadingGame game(RunningGame::Graphics::real);
    game.device.system = make<device::ScriptedSystem>();
    game.device.openWindow(480, 768);
    const auto look = [&](const std::string& set) {
        game.start();
        game.waitForFarm();
        game.player->run(1000);
        EXPECT_EQ(Corvex::properties().assetPlatformPath(), set);
        if (const char* pictures = std::getenv("PICTURES"))
            game.player->savePicture(concat({pictures, "/farm_", set, ".png"}));
        return game.player->picture();
    };
    const device::Image small = look("mobileSD");
    EXPECT_EQ(downloadedSets(game), Names{"mobileSD"});

    Value kept = CachedGameSettings::read();
    kept.set("contentQuality", "hd");
    CachedGameSettings::write(kept);
    EXPECT_LT(difference(small, look("mobile")), 6); // Clouds and people are elsewhere.
}

TEST(ContentScale, aSmallWindowOnADesktopGetsTheSharpPictures)
{
    DownloadingGame game;
    game.device.openWindow(390, 624); // On a laptop of 768 lines.
    game.start();
    game.waitForFarm();
    EXPECT_EQ(downloadedSets(game), Names{"mobile"});
}

TEST(ContentScale, everySpriteMeasuresTheSameInBothSets)
{
    const auto open = [](fs::path file, double scale) {
        const std::string description = device::readFile(file);
        device::Image image = device::decodeImage(device::readFile(file.replace_extension(".png")), file.string());
        return make<TextureAtlas>(make<Texture>(std::move(image), Texture::Options{.scale = scale}), description);
    };
    const fs::path textures = packedContent() + "/assets/textures";
    int count = 0;
    for (const auto& file : fs::recursive_directory_iterator(textures / "mobile")) {
        if (file.path().extension() != ".xml" || !device::readFile(file.path()).starts_with("<TextureAtlas"))
            continue;
        const auto large = open(file.path(), 1);
        const auto small = open(textures / "mobileSD" / file.path().lexically_relative(textures / "mobile"), 0.5);
        for (const std::string& name : large->getNames()) {
            ++count;
            EXPECT_EQ(small->getTexture(name)->width(), large->getTexture(name)->width()) << name;
            EXPECT_EQ(small->getTexture(name)->height(), large->getTexture(name)->height()) << name;
        }
    }
    EXPECT_GT(count, 100);
}
