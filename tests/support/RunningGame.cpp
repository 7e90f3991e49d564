#include "tests/support/RunningGame.h"

#include "backend/Content.h"
#include "corvex/core/assets/cache/updater/VersionBasedCacher.h"
#include "corvex/Corvex.h"
#include "corvex/ui/dialog/DialogBase.h"
#include "corvex/ui/screen/ScreenLayer.h"
#include "corvex/ui/widget/TextField.h"
#include "tests/support/greetings.h"
#include "tests/support/ProjectFiles.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/start/Environment.h"
#include "zezuvuro/start/GameEngine.h"
#include "zezuvuro/start/LaunchOptions.h"
#include "zezuvuro/ui/screen/start/IntroAnimation.h"

#include <chrono>
#include <filesystem>
#include <thread>

namespace zezuvuro {

namespace {

constexpr double frameMillis = 1000.0 / 60;

Ref<DialogBase> currentDialog()
{
    for (std::string_view layer :
        {ScreenManager::SCREEN_LAYER_SYSTEM, SCREEN_LAYER_CONFIRMATION, ScreenManager::SCREEN_LAYER_DIALOG})
        if (const auto dialog = as<DialogBase>(ScreenManager::instance()->getCurrentScreen(layer)))
            return dialog;
    return nullptr;
}

/// Lays the assets where their downloads would. Copies, since a test may damage them.
void bringFiles(device::Folder& cache)
{
    namespace fs = std::filesystem;
    static const std::vector<CacheItem> items = [] {
        std::vector<CacheItem> found;
        for (const auto& file : fs::recursive_directory_iterator(
                 packedContent() + "/assets", fs::directory_options::follow_directory_symlink))
            if (const std::string path = file.path().lexically_relative(packedContent());
                file.is_regular_file() && !path.starts_with("assets/textures/mobileSD/"))
                found.push_back({.path = path, .version = backend::Content::versionOf(file)});
        return found;
    }();
    for (const CacheItem& item : items) {
        const fs::path copy = cache.address(VersionBasedCacher::tmpNameOf(item));
        fs::create_directories(copy.parent_path());
        fs::copy_file(fs::path(packedContent()) / item.path, copy);
    }
}

} // namespace

RunningGame::RunningGame(Graphics graphics)
    : device(Film::isWanted() ? Graphics::real : graphics), backend(device.folder + "/players", packedContent())
{
    device.resources = make<device::Folder>(projectFile("content"));
    device.storage->write(IntroAnimation::MARKER_FILE_NAME, "");
}

void RunningGame::start(const std::optional<BackendAccess>& elsewhere)
{
    stop();
    if (std::exchange(_bringsFiles, false))
        bringFiles(*device.cache);
    _runtime = std::make_unique<Runtime>(&device);
    (elsewhere ? *elsewhere : ownBackend()).use();
    Backend::instance()->setOwnProcess(elsewhere ? nullptr : &backend);
    LaunchOptions::instance()->asksBeforeDownload = false;
    LaunchOptions::instance()->logoSeconds = 0;
    Environment::find(environment).apply("1.0");
    skipGreetings();
    skipTutorials();
    if (beforeStart)
        beforeStart();
    Corvex::current()->start(make<GameEngine>());
    Corvex::current()->display()->setDrawsEveryFrame(drawsEveryFrame);
    player.emplace(device, Corvex::current()->display());
}

void RunningGame::stop()
{
    player.reset();
    _runtime.reset();
}

void RunningGame::waitUntil(const std::function<bool()>& isSo)
{
    using Clock = std::chrono::steady_clock;
    double millisLeft = 40'000; // Of the game's time, which a busy machine only slows down.
    for (Clock::time_point last = Clock::now(); !isSo();) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        const Clock::time_point now = Clock::now();
        const std::chrono::duration<double, std::milli> passed = now - std::exchange(last, now);
        const double step = std::min(passed.count(), frameMillis); // On a busy machine, too, no frame passes unasked.
        if ((millisLeft -= step) < 0)
            throw Error("What the test waits for has not happened. The log ends with:\n", log.tail());
        device.run(step);
    }
}

bool RunningGame::isFarmShown() const
{
    const Ref<ScreenManager> screens = ScreenManager::instance();
    return !CoreEngine::startupInProgress() && !currentDialog()
        && screens->getCurrentScreen(ScreenManager::SCREEN_LAYER_GAME)
        && !screens->getLayer(ScreenManager::SCREEN_LAYER_MENU)->isActive();
}

void RunningGame::waitForFarm()
{
    waitUntil([this] { return isFarmShown(); });
}

std::string RunningGame::waitForDialog()
{
    waitUntil([] { return currentDialog() != nullptr; });
    device.run(700); // It comes in.
    return currentDialog()->requireLayoutItem<TextField>("content")->text();
}

} // namespace zezuvuro
