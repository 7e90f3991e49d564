#include "app/Options.h"
#include "embedded/gameHelp.h"

#include "base/Convert.h"
#include "base/Doubtful.h"
#include "base/Json.h"
#include "corvex/Corvex.h"
#include "corvex/ui/screen/ScreenLayer.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/Localization.h"
#include "device/desktop/Desktop.h"
#include "device/desktop/FolderLock.h"
#include "device/Image.h"
#include "stage/Display.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/backend/LocalBackend.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/start/Environment.h"
#include "zezuvuro/start/GameEngine.h"
#include "zezuvuro/start/LaunchOptions.h"
#include "zezuvuro/ui/dialog/system/ReconnectDialog.h"

#include <cstdlib>
#include <cstring>
#include <fstream>
#include <iostream>
#include <optional>
#include <unistd.h>

using namespace zezuvuro;

namespace {

constexpr const char* title = "Zezuvuro";
constexpr const char* version = "1.0";

void savePicture(const std::string& name)
{
    std::ofstream file(name, std::ios::binary);
    file << device::encodePng(Corvex::current()->display()->takePicture());
    if (!file.flush())
        throw Error("Cannot write the picture ", name, ".");
}

/// Without what greets the player in front of it: the terms, the daily reward, a tutorial.
void savePictureOfFarm(const std::string& name)
{
    for (const std::string& layer : gameScreenLayers())
        if (layer != ScreenManager::SCREEN_LAYER_GAME && layer != ScreenManager::SCREEN_LAYER_HUD)
            ScreenManager::instance()->getLayer(layer)->setVisible(false);
    savePicture(name);
}

/// A failure that the player has read in the game.
struct KnownFailure : Error {
    using Error::Error;
};

/// Saves the last seconds of play, and tries again for a few seconds. Throws if it is all in vain.
void saveBeforeEnd(device::Device& device)
{
    constexpr double maxMillis = 5000, millisUntilDialog = 300;
    const Ref<SaveManager> saves = SaveManager::instance();
    const bool isKnown = DialogUtil::instance()->isFatalDialogShowing(); // And the game stands still.
    const auto hasEnded = std::make_shared<bool>(false);
    saves->saveThen(unowned([hasEnded] { *hasEnded = true; }));
    const device::SteadyTime start = device.clock->steadyTime();
    const auto passed = [&] { return device.clock->steadyTime() - start; };
    const auto isDone = [&] { return *hasEnded && (isKnown || !saves->saveFailure()); };
    while (!isDone() && passed() < maxMillis) {
        if (!isKnown && passed() > millisUntilDialog && !saves->isReconnecting()) {
            saves->setFlagReconnectDialog(true); // From now on it tries every second.
            ReconnectDialog::openBeforeEnd();
        }
        device.round();
    }
    const std::optional<std::string> failure = *hasEnded ? saves->saveFailure() : DialogUtil::noAnswerText();
    if (!failure)
        return;
    const std::string text =
        concat({Localization::translateOrEmbedded("LATEST_WORK_LOST", Corvex::properties().language), " ",
            Localization::translate(*failure)});
    if (Backend::instance()->storageFailure().empty())
        throw KnownFailure(text);
    throw Error(text);
}

/// Throws when the start ends anywhere but on the farm.
void checkStart(device::Device& device)
{
    constexpr double mostMillis = 120000;
    const auto runUntil = [&](const auto& isSo) {
        while (!isSo()) {
            if (DialogUtil::instance()->isFatalDialogShowing() || device.clock->steadyTime().millis > mostMillis)
                throw Error("The game has not come to the farm. --log tells why.");
            device.round();
        }
    };
    const auto isReady = std::make_shared<bool>(false);
    globalEvents()->listen(Events::GAME_READY, unowned([isReady] { *isReady = true; }));
    runUntil([&] { return *isReady; });
    std::cout << "The farm is there after " << std::lround(device.clock->steadyTime().millis) << " ms." << std::endl;
    runUntil([] { return !CoreEngine::startupInProgress(); });
    std::cout << "The game takes " << std::lround(device.system->memory().usedBytes / 1e6) << " MB." << std::endl;
}

/// One of the texts that the app carries, before there is a game that could translate it.
std::string carriedText(std::string_view id)
{
    const Value translations = parseJson(device::readFile("content/embedded/texts.json"))[id];
    return textOr(translations, device::desktopLanguage(), toText(translations["en"]));
}

void play(const Options& options)
{
    const Environment& environment = Environment::find(options.environment);
    const device::DesktopSettings settings{
        .app = {"com.zezuvuro.game", title, version}, .resources = "content", .icon = "embedded/icon.png"};
    const bool hasWindow = !options.isCheck && options.picture.empty();
    if (!hasWindow) {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
    }
    // Two games would take each other's downloads, and at a first start each other's player.
    const device::FolderLock onlyGame(settings.dataFolder());
    if (!onlyGame.isHeld())
        throw Error(carriedText("GAME_RUNS_ALREADY"));

    LocalBackend backend("", "build/content", options.backend); // It starts while the window opens.

    device::Desktop device(settings);
    Runtime runtime(&device);
    backend.access().use();
    Backend::instance()->setOwnProcess(&backend);
    if (!options.backend.empty())
        Backend::instance()->setFriendsHost(BackendAccess::read(device::readFile(options.backend)).address);
    const Ref<LaunchOptions> launch = LaunchOptions::instance();
    launch->asksBeforeDownload = false;
    launch->showsIntro = hasWindow;
    if (options.isCheck)
        launch->logoSeconds = 0;
    Corvex::properties().logEnabled = true; // Whoever reports a failure can copy it from the terminal.
    Corvex::properties().debugVerbosity = Debugger::verbosity =
        options.isLogged || environment.debugMode ? Debugger::VERBOSITY_ALL : Debugger::VERBOSITY_ERROR;
    environment.apply(version);
    const auto engine = make<GameEngine>();
    Corvex::current()->start(engine);
    device.focusLost.listen(method<&GameEngine::onFocusLost>(engine));

    if (options.isCheck) {
        checkStart(device);
        if (!options.picture.empty())
            savePictureOfFarm(options.picture);
        return saveBeforeEnd(device);
    }
    const device::SteadyTime start = device.clock->steadyTime();
    while (!device.shouldQuit()) {
        device.round();
        if (!options.picture.empty() && device.clock->steadyTime() - start >= options.seconds * 1000)
            return savePicture(options.picture);
    }
    saveBeforeEnd(device);
}

} // namespace

int main(int count, char** arguments)
{
    if (count == 2 && std::strcmp(arguments[1], "--help") == 0) {
        std::cout.write(reinterpret_cast<const char*>(gameHelp), sizeof gameHelp);
        return EXIT_SUCCESS;
    }
    try {
        play(Options(count, arguments));
        return EXIT_SUCCESS;
    } catch (const Error& error) {
        std::cerr << withoutControls(error.message()) << "\n"; // Some of it may come from a friend's backend.
        const bool isKnown = dynamic_cast<const KnownFailure*>(&error);
        if (!isKnown && !::isatty(STDERR_FILENO)) // Started from a menu, nobody reads that.
            device::showFailureBox(title, error.message());
        return EXIT_FAILURE;
    }
}
