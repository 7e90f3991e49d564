#include "zezuvuro/start/GameEngine.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/AudioManager.h"
#include "corvex/core/GameLoop.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/Corvex.h"
#include "corvex/ui/screen/ScreenLayer.h"
#include "corvex/utils/Localization.h"
#include "device/Device.h"
#include "stage/Display.h"
#include "zezuvuro/core/Backend.h"
#include "zezuvuro/core/CoroutineScheduler.h"
#include "zezuvuro/core/DialogUtil.h"
#include "zezuvuro/core/Events.h"
#include "zezuvuro/core/OneTimeTriggerManager.h"
#include "zezuvuro/core/PlayerInfoUpdateEventData.h"
#include "zezuvuro/core/SaveManager.h"
#include "zezuvuro/core/ScreenLayers.h"
#include "zezuvuro/core/TutorialManager.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/ui/screen/LoadingScreen.h"

namespace zezuvuro {

namespace {

/// By then the screens have left, unless one is stuck.
constexpr double mostMillisForScreens = 1000;
/// A device that was asleep for longer asks the server for the time.
constexpr double mostMillisOff = 60000;

} // namespace

void GameEngine::init(const Ref<Texture>& background)
{
    Engine::init(background);
    Corvex::properties().reloadApplicationFunction = unowned([] { CoreEngine::requestRestart(); });
    Runtime::current().device().firebase->fetchRemoteTexts(
        method<&TweakableDataOverrides::setOverrides>(TweakableDataOverrides::instance()));
    const PlatformProperties& platform = Corvex::platformProperties();
    SaveManager::instance()->init(platform.platformUserId, platform.platformName);
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&GameEngine::onPlayerInfoUpdated>(this));
    ZeZuvuroSounds::accompanyPlayer(this);
    Corvex::current()->display()->listen(Display::keyDown, method<&GameEngine::onKey>(this));
    start(StartupRoad::From::beginning);
}

void GameEngine::onDispose()
{
    if (_road)
        _road->dispose();
    Engine::onDispose();
}

void GameEngine::start(StartupRoad::From from)
{
    _clockDifference = clockDifference();
    ZeZuvuroSounds::registerButtons(); // Dialogs may come long before the farm.
    _road = make<StartupRoad>();
    _road->start(from);
}

// Time

double GameEngine::clockDifference() const
{
    const Ref<device::Clock>& clock = Runtime::current().device().clock;
    return clock->wallTime().millis - clock->steadyTime().millis;
}

void GameEngine::update(double millis)
{
    if (_restart != CoreEngine::Restart::none) {
        _restartMillis += millis;
        if (areScreensGone() || _restartMillis > mostMillisForScreens)
            finishRestart();
        return;
    }
    if (const auto request = CoreEngine::takeRequestedRestart(); request != CoreEngine::Restart::none)
        return beginRestart(request);

    constexpr std::string_view timeout = "inactivityTimeoutSeconds";
    const double mostMillis =
        TweakableData::hasTweakable(timeout) ? TweakableData::getTweakableAsInt(timeout) * 1000.0 : 0;
    const bool isAsleepForLong = millis >= GameLoop::MAX_FRAME_TIME || (mostMillis > 0 && millis >= mostMillis);
    if (isAsleepForLong || std::abs(clockDifference() - _clockDifference) > mostMillisOff) {
        _clockDifference = clockDifference();
        CoreEngine::requestRestart();
    }
    CoreEngine::setCurrentTime(CoreEngine::currentTime() + millis);
}

void GameEngine::onAppDeactivate()
{
    const Ref<AnalyticsManager> analytics = AnalyticsManager::instance();
    if (analytics->sessionStarted()) {
        analytics->sendAnalytic(make<QuentaSessionEndEvent>());
        analytics->sessionStartTime = -1;
    }
    AudioManager::instance()->pauseAllSounds();
    Engine::onAppDeactivate();
}

void GameEngine::onAppActivate()
{
    Engine::onAppActivate();
    GameLoop::instance()->queueForNextRunLoop(unowned([] { AudioManager::instance()->resumeAllSounds(); }));
    DialogUtil::instance()->onGameResumed();
    if (!CoreEngine::startupInProgress() && !AnalyticsManager::instance()->sessionStarted())
        sendAnalytic(make<QuentaSessionBeginEvent>());
}

// Restarts

void GameEngine::beginRestart(CoreEngine::Restart kind)
{
    _restart = kind;
    _restartMillis = 0;
    CoreEngine::setRestarting(true);
    CoreEngine::setStartupInProgress(true);
    CoreEngine::setCountdownsHeld(true);
    if (_road)
        _road->dispose();
    Backend::instance()->reset();
    CoroutineScheduler::defaultScheduler()->clear();
    DialogUtil::instance()->forgetFatalDialog();
    ScreenManager::instance()->reset();
    ScreenManager::instance()->enableTouchLock(false);
}

bool GameEngine::areScreensGone() const
{
    const Ref<ScreenManager> screens = ScreenManager::instance();
    return std::ranges::none_of(
        gameScreenLayers(), [&](const std::string& name) { return screens->getLayer(name)->isActive(); });
}

void GameEngine::finishRestart()
{
    const bool isFull = std::exchange(_restart, CoreEngine::Restart::none) == CoreEngine::Restart::full;
    ScreenManager::instance()->disableTouchLock();
    // One thing that cannot end must not keep the others: a restart is the way out of errors.
    guard([] {
        if (const Ref<PlayerInfo> visited = CoreEngine::visitingFriendInfo()) {
            CoreEngine::setVisitingFriendInfo(nullptr);
            visited->dispose();
        }
    });
    guard([&] {
        const Ref<PlayerInfo> player = CoreEngine::playerInfo();
        if (!player)
            return;
        if (isFull) {
            player->dispose();
            CoreEngine::setPlayerInfo(nullptr);
        } else {
            player->reset();
        }
    });
    const Ref<SaveManager> saves = SaveManager::instance();
    saves->init(std::string(saves->userId()), std::string(saves->platform()));
    OneTimeTriggerManager::instance()->reset();
    if (isFull) {
        CoreEngine::setStaticDataAvailable(false);
        Localization::dispose();
        guard([] { Corvex::properties().assetCacher->clear(); });
        Corvex::properties().releaseContentScale();
        Runtime::current().end(Life::untilFullRestart);
        AssetManager::instance()->initialize(Corvex::properties().createMipMaps);
    } else {
        Runtime::current().end(Life::untilAnyRestart);
    }
    start(isFull ? StartupRoad::From::beginning : StartupRoad::From::player);
}

// What the player does

void GameEngine::onPlayerInfoUpdated(Event& event)
{
    const auto change = event.data().as<PlayerInfoUpdateEventData>();
    if (change && change->settingsChanged)
        ZeZuvuroSounds::updateMusic();
}

void GameEngine::onKey(Event& event)
{
    auto& key = static_cast<KeyEvent&>(event);
    const Ref<ScreenManager> screens = ScreenManager::instance();
    const bool isStarting = CoreEngine::startupInProgress() || DialogUtil::instance()->isFatalDialogShowing();
    if (key.key().key != device::Key::back || isStarting)
        return; // The device closes the app.
    key.preventDefault();
    if (screens->getTopLayerName() == ScreenManager::SCREEN_LAYER_GAME
        && !TutorialManager::instance()->hasRunningTutorials())
        askToQuit();
    else if (!isTutorialFlagSet("DISABLE_BACK_BUTTON"))
        globalEvents()->dispatch(Events::BACK_PRESSED);
}

void GameEngine::askToQuit()
{
    DialogUtil::instance()->decisionDialog("QUIT_GAME_TITLE", "QUIT_GAME_CONTENT", {}, "YES", "NO",
        unowned([] { Runtime::current().device().quit(); }), {},
        {.screenLayer = SCREEN_LAYER_CONFIRMATION, .dialog = {.picture = "dialog_sleepy"}});
}

} // namespace zezuvuro
