#include "tests/support/RunningGame.h"

#include "corvex/Corvex.h"
#include "corvex/ui/dialog/DialogBase.h"
#include "corvex/ui/screen/ScreenLayer.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/ScreenLayers.h"
#include "zezuvuro/start/Environment.h"
#include "zezuvuro/start/GameEngine.h"
#include "zezuvuro/start/LaunchOptions.h"
#include "zezuvuro/ui/screen/IntroAnimation.h"

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <thread>
#include <unistd.h>

namespace zezuvuro {

namespace {

Ref<DialogBase> currentDialog()
{
    for (std::string_view layer :
        {ScreenManager::SCREEN_LAYER_SYSTEM, SCREEN_LAYER_CONFIRMATION, ScreenManager::SCREEN_LAYER_DIALOG})
        if (const auto dialog = as<DialogBase>(ScreenManager::instance()->getCurrentScreen(layer)))
            return dialog;
    return nullptr;
}

} // namespace

const std::string& RunningGame::content()
{
    static const struct Packed {
        Packed() : folder(concat({testing::TempDir(), "zezuvuro-content-", getpid()}))
        {
            if (std::system(concat({PROJECT_FOLDER, "/tools/pack ", folder}).c_str()) != 0)
                throw Error("The content cannot be packed.");
        }
        ~Packed() { std::filesystem::remove_all(folder); }
        std::string folder;
    } packed;
    return packed.folder;
}

RunningGame::RunningGame(Graphics graphics) : device(graphics), backend(device.folder + "/players", content())
{
    device.resources = make<device::Folder>(PROJECT_FOLDER "/content");
    device.storage->write(IntroAnimation::MARKER_FILE_NAME, "");
}

void RunningGame::start(const std::optional<BackendAccess>& elsewhere)
{
    stop();
    _runtime = std::make_unique<Runtime>(&device);
    (elsewhere ? *elsewhere : ownBackend()).use();
    LaunchOptions::instance()->ownBackend = elsewhere ? nullptr : &backend;
    LaunchOptions::instance()->asksBeforeDownload = false;
    LaunchOptions::instance()->logoSeconds = 0;
    Environment::find(environment).apply("1.0");
    if (beforeStart)
        beforeStart();
    Corvex::current()->start(make<GameEngine>());
    player.emplace(device, Corvex::current()->display());
}

void RunningGame::stop()
{
    player.reset();
    _runtime.reset();
}

void RunningGame::waitUntil(const std::function<bool()>& isSo, double seconds)
{
    using Clock = std::chrono::steady_clock;
    const Clock::time_point start = Clock::now();
    for (Clock::time_point last = start; !isSo();) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        const Clock::time_point now = Clock::now();
        if (now - start > std::chrono::duration<double>(seconds))
            throw Error("What the test waits for has not happened. The log ends with:\n",
                std::string_view(log.text()).substr(std::max<std::size_t>(log.text().size(), 3000) - 3000));
        device.run(std::chrono::duration<double, std::milli>(now - std::exchange(last, now)).count());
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
