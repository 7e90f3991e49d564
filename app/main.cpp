#include "app/Options.h"

#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "device/desktop/Desktop.h"
#include "device/Image.h"
#include "stage/Display.h"
#include "zezuvuro/core/LocalBackend.h"
#include "zezuvuro/core/SaveManager.h"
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

void play(const Options& options)
{
    const Environment& environment = Environment::find(options.environment);
    device::DesktopSettings settings{.app = {"com.zezuvuro.game", "Zezuvuro", version}, .resources = "content"};
    if (!options.picture.empty()) {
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
    LaunchOptions::instance()->hasOwnBackend = backend.has_value();
    LaunchOptions::instance()->showsIntro = options.picture.empty();
    Corvex::properties().logEnabled = Debugger::enabled = options.isLogged;
    environment.apply(version);
    Corvex::current()->start(make<GameEngine>());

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
