#include "app/Options.h"

#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "device/desktop/Desktop.h"
#include "device/Image.h"
#include "stage/Display.h"
#include "zezuvuro/core/backend/LocalBackend.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/start/Environment.h"
#include "zezuvuro/start/GameEngine.h"
#include "zezuvuro/start/LaunchOptions.h"

#include <cstdlib>
#include <cstring>
#include <fstream>
#include <iostream>
#include <optional>

using namespace zezuvuro;

namespace {

constexpr const char* version = "0.1";

void savePicture(const std::string& name)
{
    std::ofstream file(name, std::ios::binary);
    file << device::encodePng(Corvex::current()->display()->takePicture());
    if (!file.flush())
        throw Error("Cannot write the picture ", name, ".");
}

/// The last seconds of play. Without an answer the game ends all the same.
void saveBeforeEnd(device::Device& device)
{
    constexpr double mostMillis = 3000;
    bool isSaved = false;
    SaveManager::instance()->saveThen(unowned([&] { isSaved = true; }));
    const device::SteadyTime start = device.clock->steadyTime();
    while (!isSaved && device.clock->steadyTime() - start < mostMillis)
        device.round();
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

void play(const Options& options)
{
    const Environment& environment = Environment::find(options.environment);
    device::DesktopSettings settings{.app = {"com.zezuvuro.game", "Zezuvuro", version}, .resources = "content"};
    if (options.isCheck || !options.picture.empty()) {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        settings.width = 800;
        settings.height = 1280;
    }
    // It starts while the window opens.
    std::optional<LocalBackend> backend;
    if (options.backend.empty())
        backend.emplace("", "build/content");

    device::Desktop device(settings);
    Runtime runtime(&device);
    (backend ? backend->access() : BackendAccess::read(device::readFile(options.backend))).use();
    const Ref<LaunchOptions> launch = LaunchOptions::instance();
    launch->ownBackend = backend ? &*backend : nullptr;
    launch->asksBeforeDownload = !backend && !options.isCheck;
    launch->showsIntro = options.picture.empty() && !options.isCheck;
    if (options.isCheck)
        launch->logoSeconds = 0;
    Corvex::properties().logEnabled = Debugger::enabled = options.isLogged;
    environment.apply(version);
    Corvex::current()->start(make<GameEngine>());

    if (options.isCheck) {
        checkStart(device);
        if (!options.picture.empty())
            savePicture(options.picture);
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
        std::cout << Options::help;
        return EXIT_SUCCESS;
    }
    try {
        play(Options(count, arguments));
        return EXIT_SUCCESS;
    } catch (const Error& error) {
        std::cerr << error.message() << "\n";
        return EXIT_FAILURE;
    }
}
