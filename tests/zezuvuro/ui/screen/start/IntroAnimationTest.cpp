#include "zezuvuro/ui/screen/start/IntroAnimation.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/screen/ScreenBase.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "tests/support/RunningGame.h"
#include "zezuvuro/core/CoreEngine.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

using namespace zezuvuro;

namespace {

constexpr int pageCount = 4;
const char* const pictures = std::getenv("PICTURES");

/// To look at the pages: PICTURES=folder ./test IntroAnimation
struct Intro : testing::Test {
    Intro() { game.device.storage->remove(IntroAnimation::MARKER_FILE_NAME); }

    static bool showsPage(int number)
    {
        const auto screen = ScreenManager::instance()->getCurrentScreen(ScreenManager::SCREEN_LAYER_DIALOG);
        const auto caption = screen ? screen->findLayoutItem<TextField>("caption.text") : nullptr;
        const std::string id = concat({"INTRO_PAGE_", number});
        return caption && caption->text() != id && caption->text() == Localization::translate(id);
    }
    void waitForPage(int number)
    {
        game.waitUntil([&] { return showsPage(number); });
        game.player->run(500);
    }
    void readToTheEnd()
    {
        for (int page = 1; page <= pageCount; ++page) {
            waitForPage(page);
            game.player->tap({400, 640});
        }
        game.waitForFarm();
    }

    DownloadingGame game{pictures ? RunningGame::Graphics::real : RunningGame::Graphics::none};
};

} // namespace

TEST_F(Intro, fillsTheTallestPhoneAndWaitsForATapOnEachPageAndComesOnlyOnce)
{
    game.device.openWindow(800, 1800);
    game.start();
    const Point spots[pageCount] = {{5, 5}, {400, 1080}, {795, 1275}, {400, 1230}};
    for (int page = 1; page <= pageCount; ++page) {
        waitForPage(page);
        game.player->run(4000);
        EXPECT_TRUE(showsPage(page));
        const auto screen = ScreenManager::instance()->getCurrentScreen(ScreenManager::SCREEN_LAYER_DIALOG);
        const Rectangle picture = screen->getLayoutItem("page")->getBounds(game.player->stage);
        EXPECT_EQ(picture.united({0, 0, 800, 1800}), picture);
        if (pictures)
            game.player->savePicture(concat({pictures, "/introPage", page, ".png"}));
        game.player->doubleTap(spots[page - 1]);
    }
    game.waitForFarm();
    const Ref<AssetManager> assets = AssetManager::instance();
    for (int page = 1; page <= pageCount; ++page) {
        EXPECT_FALSE(assets->isAssetLoaded(concat({"assets/animations/shared/intro/introPage", page, ".pup"})));
        EXPECT_FALSE(assets->hasAtlas(concat({"assets/textures/mobile/puppets/introPage", page, "_parts.png"})));
    }

    game.start();
    game.waitForFarm();
}

TEST_F(Intro, outlastsTheBackgroundAndBeginsAnewWhenTheGameWasClosedHalfWay)
{
    game.start();
    waitForPage(1);
    game.player->press({400, 640});
    game.device.window->setActive(false);
    game.device.run(60000);
    game.device.window->setActive(true);
    game.player->release();
    game.player->run(1000);
    EXPECT_TRUE(showsPage(1));
    game.player->tap({400, 640});
    waitForPage(2);

    game.start();
    readToTheEnd();
}

TEST_F(Intro, asksBeforeTheBackKeyEndsTheGame)
{
    game.start();
    waitForPage(1);
    for (int press = 0; press < 2; ++press) {
        game.player->pressKey(device::Key::back);
        EXPECT_EQ(game.waitForDialog(), Localization::translate("QUIT_INTRO_CONTENT")) << "nobody works there yet";
        game.player->pressKey(device::Key::back);
        game.device.run(700);
        EXPECT_TRUE(showsPage(1));
    }
    EXPECT_FALSE(game.device.shouldQuit());
    readToTheEnd();
}

TEST_F(Intro, beginsAnewAfterARestart)
{
    game.start();
    waitForPage(1);
    game.player->tap({400, 640});
    waitForPage(2);
    CoreEngine::setRestarting(false); // As the dialog of an error does.
    CoreEngine::requestRestart();
    readToTheEnd();
}

TEST_F(Intro, comesAgainWhenItsMarkerCannotBeWritten)
{
    game.start();
    waitForPage(1);
    const std::string marker = game.device.folder + "/storage/" + IntroAnimation::MARKER_FILE_NAME;
    std::filesystem::create_directories(marker + "/inTheWay");
    readToTheEnd();
    std::filesystem::remove_all(marker);
    game.start();
    waitForPage(1);
}

TEST_F(Intro, isLeftOutUntilItsDamagedFilesAreFetchedAgain)
{
    game.log.allow("introPage3");
    game.start();
    waitForPage(1);
    for (const std::string name : {"introPage2.pup", "introPage3_parts.png"}) {
        game.stop();
        for (const auto& file : std::filesystem::recursive_directory_iterator(game.device.folder + "/storage"))
            if (file.path().filename() == name)
                std::filesystem::resize_file(file.path(), 20);
        game.start();
        game.waitForFarm();
        game.start();
        waitForPage(1);
    }
}
