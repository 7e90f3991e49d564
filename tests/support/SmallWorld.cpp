#include "tests/support/SmallWorld.h"

#include "base/Json.h"
#include "corvex/core/GameLoop.h"
#include "corvex/Corvex.h"
#include "tests/support/ProjectFiles.h"
#include "zezuvuro/core/dialogs/PlayerNotices.h"
#include "zezuvuro/core/store/ChestOpener.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/data/serialization/worker/DezoInfo.h"
#include "zezuvuro/data/static/GameDefinitions.h"
#include "zezuvuro/start/CustomObjectConstructorCore.h"

#include <gtest/gtest.h>

namespace zezuvuro {

namespace {

struct FailingTest : FailureReporter {
    // ADD_FAILURE marks the test as failed but lets it run on, so later failures are reported too.
    void onFailure(const Error& error) override { ADD_FAILURE() << error.message() << "\n" << error.trace(); }
};

} // namespace

struct SmallWorld::Recorder : IAnalyticLogger {
    explicit Recorder(SmallWorld& w) : world(w) {}

    void logEvent(const Ref<QuentaEvent>& event) override { events.push_back(event->eventData()); }
    void onUpdate(Event& event) { world.updates.push_back(event.data().as<PlayerInfoUpdateEventData>()); }

    SmallWorld& world;
    const Ref<PlayerNotices> notices = make<PlayerNotices>();
    std::vector<Value> events;
    std::map<std::string, int, std::less<>> counts;
};

// The recorder is made before the backend, dialogs and other public members declared after it, so
// its constructor may keep the reference to the world but not use those.
SmallWorld::SmallWorld(const Value& settings)
    : _failures(std::make_unique<FailingTest>()), _recorder(make<Recorder>(*this))
{
    Corvex::platformProperties().environment = "prod";
    Corvex::platformProperties().giftBoxSecret = "0123456789abcdef0123456789ABCDEF";
    _runtime.provide<Backend>(backend);
    _runtime.provide<DialogUtil>(dialogs);
    _runtime.provide<PopupDialogs>(popups);
    _runtime.provide<MessageManager>(messages);
    _runtime.provide<SaveManager>(make<SaveManager>("player-1", "android"));
    _runtime.provide<ObjectConstructor>(make<CustomObjectConstructorCore>());
    ChestOpener::instance();
    // The default argument is no record, so it leads to the built-in definitions.
    if (settings.isRecord()) {
        GameDefinitions::addSettings(settings);
        _device.resources = make<device::Folder>(projectFile("content")); // The sounds.
    } else {
        define(content);
    }
    CoreEngine::setCurrentTime({_device.clock->wallTime().millis});
    CoreEngine::setStaticDataAvailable(true);
    CoreEngine::setStartupInProgress(false);
    CoreEngine::setCountdownsHeld(false);

    player = make<PlayerInfo>();
    CoreEngine::setPlayerInfo(player);
    player->setLevel(1);
    player->addGrowOpFloor();

    // Attached after the player is set up, so the record starts with what the test does.
    AnalyticsManager::instance()->addLogger(_recorder);
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&Recorder::onUpdate>(_recorder));
}

SmallWorld::~SmallWorld()
{
    // As the engine ends them: the record first, then what it points to.
    player->dispose();
    // Done here because the runtime and the device still exist: members are destroyed after this
    // body.
    CoreEngine::setPlayerInfo(nullptr);
}

void SmallWorld::load(const Value& record)
{
    // A Ref that a test took from player before this call still points to the old, disposed
    // player.
    player->dispose();
    player = make<PlayerInfo>();
    CoreEngine::setPlayerInfo(player);
    // Countdowns are held while the record is read, and activated below once the whole player is
    // there.
    CoreEngine::setCountdownsHeld(true);
    player->deserialize(record);
    CoreEngine::setCountdownsHeld(false);
    player->activateBusStopWorkerCountdown();
    player->dezoInfo()->activateDezoCountdown();
    player->renewLostSlackerQuests();
    player->upgradeInfo()->activateCountdown();
    player->vehicles()->activateCountdown();
    player->checkForLevelUp();
}

void SmallWorld::pass(double seconds)
{
    // The game's time is in milliseconds: pass(60) adds 60000. It moves before the tick, so that
    // the tick sees the new time.
    CoreEngine::setCurrentTime(CoreEngine::currentTime() + seconds * 1000);
    tick();
}

void SmallWorld::tick()
{
    GameLoop::instance(); // Its ticks begin when it is made.
    // Rounded up so that a full frame has passed: at 60 frames a second, 16.67 becomes 17, where
    // 16 would fall short.
    _device.manualClock->advance(std::ceil(1000.0 / Corvex::properties().frameRate));
    _device.timers->runDue();
}

void SmallWorld::define(std::string_view json)
{
    // Wrapped as in a settings reply, where the definitions stand under "staticData".
    GameDefinitions::addSettings(Value::record({{"staticData", parseJson(json)}}));
}

std::vector<Value> SmallWorld::sent(std::string_view eventName) const
{
    std::vector<Value> found;
    for (const Value& event : _recorder->events)
        if (event["event"] == Value(eventName))
            found.push_back(event);
    return found;
}

int SmallWorld::count(std::string_view globalEvent)
{
    // The first call for a name starts listening and returns 0, so ask once before the action to
    // be counted.
    auto [found, isNew] = _recorder->counts.emplace(globalEvent, 0);
    if (isNew)
        globalEvents()->listen(
            globalEvent, {_recorder, [recorder = _recorder.get(), name = found->first] { ++recorder->counts[name]; }});
    return found->second;
}

void SmallWorld::forget()
{
    _recorder->events.clear();
    updates.clear();
    // Set to zero, not erased: count() would take an erased name for a new one and listen again,
    // and each event would then count twice.
    for (auto& [name, count] : _recorder->counts)
        count = 0;
}

} // namespace zezuvuro
