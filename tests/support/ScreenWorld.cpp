#include "tests/support/ScreenWorld.h"

#include "corvex/core/assets/cache/ICacher.h"
#include "corvex/Corvex.h"
#include "corvex/ui/widget/TextField.h"
#include "tests/support/CpuTime.h"
#include "tests/support/FarmMap.h"
#include "tests/support/FarmScript.h"
#include "tests/support/greetings.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/UndrawnWindow.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/start/Environment.h"
#include "zezuvuro/start/GameEngine.h"
#include "zezuvuro/start/LaunchOptions.h"

#include <cstdlib>

namespace zezuvuro {

namespace {

using Graphics = device::TestDevice::Graphics;

constexpr double frameSeconds = 1.0 / 60;
constexpr double secondsBetweenChecks = 0.3;

/// Downloads nothing: the listed files are read where they were packed.
class PackedFiles : public ICacher {
public:
    explicit PackedFiles(bool hasTutorials) : _hasTutorials(hasTutorials) {}

    void setCatalog(const Ref<CacheCatalog>& catalog) override { _catalog = catalog; }
    double cache(const std::vector<CacheItem>& items, CacheCallbacks callbacks) override
    {
        for (CacheItem item : items) {
            const bool isLeftOut = !_hasTutorials && item.path.ends_with(".tutorial");
            item.cachedPath = isLeftOut ? projectFile("tests/support/empty.json") : packedContent() + "/" + item.path;
            _catalog->updateCacheItem(item);
        }
        _catalog->setSaved();
        callbacks.onComplete();
        return 0;
    }
    double getNewCacheItemSize(const std::vector<CacheItem>&) const override { return 0; }
    void uncache(const std::vector<CacheItem>&) override {}
    void clear() override {}

private:
    const bool _hasTutorials;
    Ref<CacheCatalog> _catalog;
};

/// Whether the object is the path's last id, below the others in their order.
bool isAt(const DisplayObject& object, std::string_view path, bool isLast = true)
{
    const std::size_t slash = path.rfind('/');
    const std::string_view id = path.substr(slash + 1), name = object.name();
    const bool matches = name == id || (name.starts_with("widget_") && name.substr(7) == id);
    if (matches && slash == path.npos)
        return true;
    if (!object.parent() || (isLast && !matches))
        return false;
    return isAt(*object.parent(), matches ? path.substr(0, slash) : path, false);
}

std::string textsIn(const Ref<DisplayObject>& root, std::string_view separator)
{
    std::string all;
    forEachShown(root, [&](const Ref<DisplayObject>& object) {
        if (const auto field = as<TextField>(object); field && !field->text().empty())
            all += concat({all.empty() ? "" : separator, field->text()});
    });
    return all;
}

} // namespace

std::string playedFarmFile(std::string_view name)
{
    return projectFile(concat({"tests/support/farms/", name, ".json"}));
}

ScreenWorld::ScreenWorld(Options options)
    : device(options.canDraw || std::getenv("PICTURES") || Film::isWanted() ? Graphics::real : Graphics::none)
    , backend(options.backend ? options.backend : make<InProcessBackend>())
    , _options(std::move(options))
    , _frameListener(make<Object>())
{
    device.resources = make<device::Folder>(projectFile("content"));
    device.http = backend;
    device.waitsForWorkers = true;
    if (_options.window)
        device.window = _options.window;
    else if (_options.width != device.window->width() || _options.height != device.window->height())
        device.openWindow(_options.width, _options.height);
    device.frame.listen({_frameListener, [this](double seconds) { onFrame(seconds); }});
    backend->nowMillis =
        std::max(backend->nowMillis, device::ManualClock::start.millis + FarmScript::duration(_options.farm) * 1000);
    if (!_options.playedFarm.empty()) {
        const Value played = parseJson(device::readFile(playedFarmFile(_options.playedFarm)));
        backend->nowMillis = std::max(backend->nowMillis, toNumber(played["savedMillis"]));
        start(played["record"]);
    } else {
        start(_options.farm.empty() ? Value() : farmAfter(_options.farm));
    }
}

ScreenWorld::~ScreenWorld()
{
    stop();
    device.http = make<device::HttpClient>(); // The device disposes its services, and the backend may be shared.
}

void ScreenWorld::start(const Value& farm)
{
    device.manualClock->setWallTime({backend->nowMillis});
    _runtime = std::make_unique<Runtime>(&device);
    backend->access().use();
    LaunchOptions::instance()->asksBeforeDownload = false;
    LaunchOptions::instance()->logoSeconds = 0;
    LaunchOptions::instance()->showsIntro = false;
    Environment::find(_options.environment).apply("1.0");
    Corvex::platformProperties().platformUserId = _options.deviceId;
    Corvex::properties().assetCacher = make<PackedFiles>(_options.hasTutorials);
    Corvex::properties().gpuEnableErrorChecking = true;
    if (farm.isRecord())
        backend->amend("service/getUserData", [farm](Value& reply) {
            reply["user"].set("userData", farm);
            // The script's workers and gizmos were signed for somebody else. A developer's game signs them anew.
            Corvex::platformProperties().environment = "dev";
        });
    if (!_options.hasTutorials && !_options.hasGreetings)
        skipGreetings();
    if (_options.beforeStart)
        _options.beforeStart(*this);

    Corvex::current()->start(make<GameEngine>());
    Corvex::current()->display()->setDrawsEveryFrame(as<UndrawnWindow>(device.window) != nullptr); // For benchmarks.
    _hand.emplace(device, Corvex::current()->display());
    waitUntil([this] {
        Corvex::platformProperties().environment = _options.environment;
        return !CoreEngine::startupInProgress();
    });
    if (farm.isRecord()) {
        backend->amend("service/getUserData", {});
        SaveManager::instance()->save(true);
        pass(2 * frameSeconds);
    }
}

void ScreenWorld::stop()
{
    _hand.reset();
    _runtime.reset();
}

void ScreenWorld::restart(double secondsAway)
{
    bool isSaved = false;
    SaveManager::instance()->saveThen(unowned([&] { isSaved = true; }));
    waitUntil([&] { return isSaved; });
    kill(secondsAway);
}

void ScreenWorld::kill(double secondsAway)
{
    stop();
    backend->nowMillis += secondsAway * 1000;
    start();
}

Ref<PlayerInfo> ScreenWorld::player() const
{
    return CoreEngine::playerInfo();
}

// Items

Ref<DisplayObject> ScreenWorld::findShown(std::string_view path) const
{
    Ref<DisplayObject> topmost;
    forEachShown(stage(), [&](const Ref<DisplayObject>& object) {
        if (isAt(*object, path))
            topmost = object;
    });
    return topmost;
}

Ref<DisplayObject> ScreenWorld::requireShown(std::string_view path) const
{
    if (Ref<DisplayObject> found = findShown(path))
        return found;
    throw Error("No item \"", path, "\" is shown.\n", describe());
}

std::string ScreenWorld::text(std::string_view path) const
{
    return textsIn(requireShown(path), " ");
}

bool ScreenWorld::showsText(std::string_view part) const
{
    return textsIn(stage(), "\n").find(part) != std::string::npos;
}

Ref<DisplayObject> ScreenWorld::withText(std::string_view text) const
{
    const std::vector<Ref<TextField>> fields = allShown<TextField>();
    for (auto field = fields.rbegin(); field != fields.rend(); ++field)
        if ((*field)->text() == text)
            return *field;
    throw Error("No text \"", text, "\" is shown.\n", describe());
}

std::string ScreenWorld::describe() const
{
    std::string lines = "On screen:\n";
    for (const std::string& layer : gameScreenLayers())
        if (const Ref<ScreenBase> screen = ScreenManager::instance()->getCurrentScreen(layer))
            lines += concat({"    ", layer, ": ", className(*screen), " [", textsIn(screen, " | "), "]\n"});
    return lines;
}

// Touches

Point ScreenWorld::pointOf(const Spot& spot) const
{
    const Ref<DisplayObject> object = spot.name.empty() ? spot.object : requireShown(spot.name);
    return object ? object->getBounds(stage()).center() : spot.point;
}

void ScreenWorld::tap(const Spot& spot)
{
    _hand->tap(pointOf(spot));
    pass(settleSeconds);
}

void ScreenWorld::drag(const Spot& from, const Spot& to, double seconds)
{
    _hand->drag(pointOf(from), pointOf(to), seconds * 1000);
    pass(settleSeconds);
}

void ScreenWorld::pressBack()
{
    _hand->pressKey(device::Key::back);
    pass(settleSeconds);
}

// Time

void ScreenWorld::pass(double seconds)
{
    device.run(seconds * 1000);
}

void ScreenWorld::skip(double seconds)
{
    backend->nowMillis += seconds * 1000;
    CoreEngine::setCurrentTime(CoreEngine::currentTime() + seconds * 1000);
    if (!_options.hasTutorials && !_options.hasGreetings && player())
        player()->updateLastDailyRewardReceivedTime();
    pass(0.1);
}

void ScreenWorld::waitUntil(const std::function<bool()>& isSo, double maxSeconds)
{
    for (double waited = 0; !isSo(); waited += frameSeconds) {
        if (waited > maxSeconds)
            throw Error("What the test waits for has not happened in ", maxSeconds, " s.\n", describe(),
                "The log ends with:\n", log.tail());
        pass(frameSeconds);
    }
}

void ScreenWorld::onFrame(double seconds)
{
    backend->nowMillis += seconds * 1000;
    _secondsSinceCheck += seconds;
    // While the window is minimised, whatever was moving stands still.
    if (_hand && device.window->isActive() && (_secondsSinceCheck >= secondsBetweenChecks || _check.isInDoubt())) {
        const CpuTime::OwnWork ownWork;
        _secondsSinceCheck = 0;
        logFaults(stage());
    }
}

void ScreenWorld::checkScreen(const Ref<DisplayObject>& root)
{
    for (int looks = 0; looks < 3; ++looks) // The last one finds the buttons unchanged.
        logFaults(root);
}

void ScreenWorld::logFaults(const Ref<DisplayObject>& root)
{
    for (const std::string& fault : _check.findFaults(root))
        Debugger::logError("ScreenCheck", fault);
}

void ScreenWorld::picture(std::string_view name)
{
    if (const char* folder = std::getenv("PICTURES"))
        _hand->savePicture(concat({folder, "/", name, ".png"}));
}

} // namespace zezuvuro
