#include "base/Json.h"
#include "base/Text.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/Corvex.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/TextInput.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/RunningGame.h"
#include "tests/support/ScriptedServices.h"
#include "zezuvuro/core/backend/CachedGameSettings.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/screen/start/LoadingScreen.h"
#include "zezuvuro/ui/screen/start/LoginScreen.h"
#include "zezuvuro/ui/screen/start/LogoScreen.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <set>

using namespace zezuvuro;
using testing::HasSubstr;

namespace {

const char* const pictures = std::getenv("PICTURES");

struct SwitchedNetwork : device::Network {
    bool isReachable() const override { return isOn; }
    bool isOn = false;
};

/// Without a network the game stays at the loading screen for five seconds.
/// To look at the screens: PICTURES=folder ./test StartScreens
struct StartScreens : testing::Test {
    StartScreens()
    {
        game.device.network = network;
        game.device.system = system;
    }

    static Ref<LoadingScreen> loading()
    {
        return ScreenManager::instance()->getScreenWithClass<LoadingScreen>(ScreenManager::SCREEN_LAYER_MENU);
    }
    static std::string text(std::string_view item) { return loading()->requireLayoutItem<TextField>(item)->text(); }
    template <class Screen> Ref<Screen> show(std::string_view layout)
    {
        const auto screen = as<Screen>(LayoutManager::instance()->createLayout(layout));
        ScreenManager::instance()->pushScreen(ScreenManager::SCREEN_LAYER_DIALOG, screen);
        game.player->run(100);
        return screen;
    }

    DownloadingGame game{pictures ? RunningGame::Graphics::real : RunningGame::Graphics::none};
    const Ref<SwitchedNetwork> network = make<SwitchedNetwork>();
    const Ref<device::ScriptedSystem> system = make<device::ScriptedSystem>();
};

} // namespace

TEST_F(StartScreens, speakTheLanguageOfTheDeviceOrEnglishAlsoAfterARestart)
{
    system->languageCode = "ru";
    game.start();
    EXPECT_EQ(text("status"), "Looking for the internet...");

    system->languageCode = "pt";
    network->isOn = true;
    game.start();
    EXPECT_THAT(text("version"), HasSubstr("Versão"));
    game.waitForFarm();
    network->isOn = false;
    CoreEngine::requestRestart();
    game.waitUntil([] { return loading() != nullptr; });
    EXPECT_EQ(text("status"), "Procurando a internet...");

    CachedGameSettings::change("chosenLanguage", "de"); // As in the settings.
    game.start();
    EXPECT_EQ(text("status"), "Wir suchen das Internet ...");
}

TEST_F(StartScreens, speakTheLanguageThatWasChosenInAnOlderGame)
{
    system->languageCode = "de";
    game.beforeStart = [] { CachedGameSettings::write(Value::record({{"language", "en"}})); };
    game.start();
    EXPECT_EQ(text("status"), "Looking for the internet...");
    network->isOn = true;
    game.waitForFarm();

    game.beforeStart = {};
    network->isOn = false;
    game.start();
    EXPECT_EQ(text("status"), "Looking for the internet...");
}

TEST(EmbeddedTexts, areThereInSixLanguagesWithAllTheirLetters)
{
    const Value texts = parseJson(device::readFile(projectFile("content/embedded/texts.json")));
    for (const std::string name : {"start_font", "start_plain"}) {
        const std::string font = device::readFile(projectFile("content/embedded/" + name + ".xml"));
        std::set<char32_t> letters;
        for (const auto& [id, languages] : texts.entries())
            for (const char* language : {"en", "de", "it", "es", "fr", "pt"}) {
                ASSERT_TRUE(languages[language].isText()) << id.text() << " " << language;
                for (const char32_t letter : toUtf32(toText(languages[language])))
                    letters.insert(letter);
            }
        letters.erase('\n');
        for (const char32_t letter : letters)
            EXPECT_TRUE(font.find(concat({"<char id=\"", int(letter), "\""})) != font.npos)
                << name << " " << int(letter);
    }
}

TEST(EmbeddedTexts, nameTheWordThatDeletesAFarm)
{
    const Value texts = parseJson(device::readFile(projectFile("content/embedded/texts.json")));
    for (const auto& [language, word] : texts["ACCT_DELETION_CONFIRM_INPUT_CHECK"].entries()) {
        const std::string request = toText(texts["ACCT_DELETION_CONFIRM_INPUT_TITLE"][language]);
        EXPECT_NE(request.find(toText(word)), request.npos) << request;
    }
}

TEST_F(StartScreens, theVersionLineNamesAnyEnvironmentButThatOfPlayers)
{
    game.device.app.version = "7.5";
    game.start();
    EXPECT_EQ(text("version"), "Version 1.0  · App 7.5");
    Corvex::platformProperties().environment = "dev";
    EXPECT_EQ(show<LoadingScreen>("loadingScreen")->requireLayoutItem<TextField>("version")->text(),
        "Version 1.0 dev · App 7.5");
}

TEST_F(StartScreens, theBarFollowsTheTilesAndNeverRunsBackwards)
{
    game.start();
    for (const auto& [tiles, percent] : {std::pair{0.5, 90}, {0.25, 90}, {1, 100}}) {
        globalEvents()->dispatch(zezuvuro::Events::ADD_TILES_PROGRESS, Value::record({{"progress", tiles}}));
        EXPECT_EQ(loading()->progress(), percent);
    }
}

TEST_F(StartScreens, aTouchCopiesTheIdOfTheLastPlayerOnceInThreeSeconds)
{
    game.start();
    EXPECT_FALSE(loading()->requireLayoutItem<TextField>("deviceId")->visible()) << "Nobody has played here yet.";
    CachedGameSettings::change("supportId", "17");
    game.start();
    game.player->run(100);
    const std::string id = "17";
    game.player->press("deviceId");
    game.player->run(50);
    EXPECT_EQ(std::exchange(system->clipboard, ""), id);
    game.player->release();
    game.player->run(2500);
    game.player->tap("deviceId");
    EXPECT_EQ(text("deviceId"), "Copied!");
    EXPECT_EQ(system->clipboard, "");
    game.player->run(600);
    EXPECT_EQ(text("deviceId"), "ID: " + id);
    game.player->tap("deviceId");
    EXPECT_EQ(system->clipboard, id);
}

TEST_F(StartScreens, theLogoGoesOnOnceAtATapOrAfterItsTime)
{
    game.start();
    for (const bool isTapped : {false, true}) {
        int calls = 0;
        show<LogoScreen>("logoScreen")->waitFor(1, unowned([&] { ++calls; }));
        if (isTapped)
            game.player->tap({20, 20});
        game.player->run(500);
        EXPECT_EQ(calls, isTapped);
        game.player->run(700);
        EXPECT_EQ(calls, 1);
    }
}

TEST_F(StartScreens, theLoginChoosesWhoPlaysAndWhichFilesAreForgotten)
{
    network->isOn = true;
    game.start();
    game.waitForFarm();
    const auto has = [](const std::string& file) {
        return !AssetManager::instance()->cacheManager()->getAssetPathByName(file).empty();
    };
    for (const auto& [button, hasLayouts, hasOthers] :
        {std::tuple{"login", true, true}, {"clearLayouts", false, true}, {"clearCache", false, false}}) {
        const auto screen = show<LoginScreen>("loginScreen");
        const auto input = screen->requireLayoutItem<TextInput>("form.userId");
        EXPECT_EQ(input->getText(), Corvex::platformProperties().platformUserId);
        input->setTextString(button);
        std::string user;
        screen->setOnLogin(unowned([&] { user = SaveManager::instance()->userId(); }));
        game.player->tap(screen->getLayoutItem(concat({"form.", button})));
        EXPECT_EQ(user, button);
        EXPECT_EQ(has("assets/layouts/common.layout"), hasLayouts) << button;
        EXPECT_EQ(has("assets/map/farm.json"), hasOthers) << button;
    }
}

TEST_F(StartScreens, fillEveryShapeOfTheWindow)
{
    for (const auto& [width, height] : {std::pair{800, 1200}, {800, 1800}, {900, 1280}}) {
        game.stop();
        game.device.openWindow(width, height);
        for (const std::string layout : {"logoScreen", "loadingScreen", "loginScreen"}) {
            game.start();
            const auto screen = show<ScreenBase>(layout);
            if (const auto bar = as<LoadingScreen>(screen)) {
                bar->setProgress(60);
                bar->setStatus("LOADING_LOADING");
            }
            game.player->run(1200);
            const Rectangle sky = screen->getLayoutItem("sky.air")->getBounds(game.player->stage);
            EXPECT_GE(sky.width, Corvex::properties().stageWidth()) << layout;
            EXPECT_GE(sky.height, Corvex::properties().stageHeight()) << layout;
            if (pictures)
                game.player->savePicture(concat({pictures, "/", layout, width, "x", height, ".png"}));
        }
    }
}
