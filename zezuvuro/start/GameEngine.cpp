#include "zezuvuro/start/GameEngine.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/AudioManager.h"
#include "corvex/core/GameLoop.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/Corvex.h"
#include "corvex/NativeUtils.h"
#include "corvex/ui/screen/ScreenLayer.h"
#include "corvex/utils/Localization.h"
#include "device/Device.h"
#include "stage/Display.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoroutineScheduler.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/PlayerNotices.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/start/PlayerSession.h"
#include "zezuvuro/ui/flow/askToQuit.h"
#include "zezuvuro/ui/flow/GamePopupDialogs.h"
#include "zezuvuro/ui/flow/LevelUpQueue.h"
#include "zezuvuro/ui/flow/ScreenBlock.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/hud/element/SmartPhoneButton.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/homeScreen/moveMode/MoveMode.h"
#include "zezuvuro/ui/screen/start/LoadingScreen.h"

namespace zezuvuro {

namespace {

/// By then the screens have left, unless one is stuck.
constexpr double maxMillisForScreens = 1000;
/// A device that was asleep for longer asks the server for the time.
constexpr double maxClockDriftMillis = 60000;
constexpr double maxMillisInBackground = 600000;

Ref<SmartPhonePopOut> phoneMenu()
{
    const Ref<Hud> hud = Hud::current();
    return hud ? hud->smartPhoneButton()->smartPhonePopOut() : nullptr;
}

} // namespace

void GameEngine::init(const Ref<Texture>& background)
{
    Engine::init(background);
    if (background) {
        _background = make<stage::Image>(background);
        addChildAt(_background, 0);
    }
    _margins = make<WindowMargins>();
    Corvex::current()->display()->overlay()->addChildAt(_margins, 0);
    NativeUtils::instance()->isRateAppSupported(); // The store counts this start.
    Runtime::current().provide<PopupDialogs>(make<GamePopupDialogs>());
    Corvex::properties().reloadApplicationFunction = unowned([] { CoreEngine::requestRestart(); });
    Runtime::current().device().firebase->fetchRemoteTexts(
        method<&TweakableDataOverrides::setOverrides>(TweakableDataOverrides::instance()));
    const PlatformProperties& platform = Corvex::platformProperties();
    SaveManager::instance()->init(platform.platformUserId, platform.platformName);
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&GameEngine::onPlayerInfoUpdated>(this));
    ZeZuvuroSounds::accompanyPlayer(this);
    own(make<PlayerNotices>());
    Corvex::current()->display()->listen(Display::keyDown, method<&GameEngine::onKey>(this));
    start(StartupRoad::From::beginning);
}

void GameEngine::onDispose()
{
    if (_road)
        _road->dispose();
    Engine::onDispose();
}

/// The background covers the whole stage and keeps its shape.
void GameEngine::onResize()
{
    _margins->fit();
    if (!_background)
        return;
    const CorvexProperties& properties = Corvex::properties();
    const int width = properties.stageWidth(), height = properties.stageHeight();
    const Ref<Texture>& texture = _background->texture();
    _background->setScale(std::max(width / texture->width(), height / texture->height()));
    _background->setX((width - _background->width()) / 2);
    _background->setY((height - _background->height()) / 2);
}

void GameEngine::start(StartupRoad::From from)
{
    _clockDifference = clockDifference();
    ZeZuvuroSounds::registerForLayouts(); // Dialogs may come long before the farm.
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
    moveClock(millis);
    if (_restart != CoreEngine::Restart::none) {
        _restartMillis += millis;
        if (areScreensGone() || _restartMillis > maxMillisForScreens)
            finishRestart();
    } else if (const auto request = CoreEngine::takeRequestedRestart(); request != CoreEngine::Restart::none) {
        beginRestart(request);
    }
}

void GameEngine::moveClock(double millis)
{
    CoreEngine::setCurrentTime(CoreEngine::currentTime() + millis);

    constexpr std::string_view timeout = "inactivityTimeoutSeconds";
    const double maxMillis = TweakableData::getTweakableAsInt(timeout) * 1000.0;
    const bool wasAwayForLong = millis >= GameLoop::MAX_FRAME_TIME || (maxMillis > 0 && millis >= maxMillis);
    const double shift = clockDifference() - _clockDifference;
    if (wasAwayForLong || std::abs(shift) > maxClockDriftMillis) {
        _clockDifference += shift;
        _needsServerTime |= CoreEngine::staticDataAvailable(); // Before that, the settings bring it anyway.
    }
    // The dialog about a lost connection is still about what has to be saved; all others lead to a restart anyway.
    const bool isLost = DialogUtil::instance()->isFatalDialogShowing() && !SaveManager::instance()->isReconnecting();
    if (_needsServerTime && (isLost || saveChanges()))
        CoreEngine::requestRestart(); // In each tick: a start that is running ignores it.
}

bool GameEngine::saveChanges()
{
    const Ref<SaveManager> saves = SaveManager::instance();
    if (saves->isFlaggedForSave() && !saves->isSaving())
        saves->save(true);
    return !saves->isSaving();
}

// The background

void GameEngine::onAppDeactivate()
{
    const Ref<AnalyticsManager> analytics = AnalyticsManager::instance();
    if (analytics->sessionStarted()) {
        analytics->sendAnalytic(make<QuentaSessionEndEvent>());
        analytics->sessionStartTime = -1;
        _isSessionInterrupted = true;
    }
    AudioManager::instance()->pauseAllSounds();
    Engine::onAppDeactivate();

    // On a desktop a small window is no app that was left.
    if (device::Device& device = Runtime::current().device(); device.system->isPhone())
        _endInBackground = own(device.timers->after(maxMillisInBackground, {this, [&device] { device.quit(); }}));
}

void GameEngine::onAppActivate()
{
    if (_endInBackground)
        std::exchange(_endInBackground, nullptr)->dispose();
    Engine::onAppActivate();
    GameLoop::instance()->queueForNextRunLoop(unowned([] { AudioManager::instance()->resumeAllSounds(); }));
    DialogUtil::instance()->onGameResumed();
    if (std::exchange(_isSessionInterrupted, false) && !AnalyticsManager::instance()->sessionStarted())
        sendAnalytic(make<QuentaSessionBeginEvent>());
}

void GameEngine::onFocusLost()
{
    if (const Ref<SaveManager> saves = SaveManager::instance(); saves->isFlaggedForSave())
        saves->save();
}

// Restarts

void GameEngine::beginRestart(CoreEngine::Restart kind)
{
    // A restart is the way out of errors: none may stop it half-way, also not one that comes again in each tick.
    _loggedFailures = std::make_unique<LoggedFailures>("GameEngine");
    _restart = CoreEngine::playerInfo() && !_needsServerTime ? kind : CoreEngine::Restart::full;
    _restartMillis = 0;
    CoreEngine::setRestarting(true);
    CoreEngine::setStartupInProgress(true);
    CoreEngine::setCountdownsHeld(true);
    if (_road)
        _road->dispose();
    Backend::instance()->reset();
    CoroutineScheduler::defaultScheduler()->clear();
    DialogUtil::instance()->forgetFatalDialog();
    guard([] { TutorialManager::instance()->endTutorials(); });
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
    const CoreEngine::Restart kind = std::exchange(_restart, CoreEngine::Restart::none);
    ScreenManager::instance()->disableTouchLock();
    endServices(kind);
    _loggedFailures.reset();
    start(kind == CoreEngine::Restart::full ? StartupRoad::From::beginning : StartupRoad::From::player);
}

void GameEngine::endServices(CoreEngine::Restart kind)
{
    // What has opened since the restart began would act on the farm that ends here.
    for (const std::string& name : gameScreenLayers())
        for (const Ref<ScreenBase>& screen : std::vector(ScreenManager::instance()->getLayer(name)->screens()))
            guard([&] { screen->dispose(); });
    PlayerSession::end(kind);
    if (kind == CoreEngine::Restart::partial)
        return Runtime::current().end(Life::untilAnyRestart);
    _needsServerTime = false;
    CoreEngine::setStaticDataAvailable(false);
    Localization::dispose();
    guard([] { Corvex::properties().assetCacher->clear(); });
    Corvex::properties().releaseContentScale();
    Runtime::current().end(Life::untilFullRestart);
    AssetManager::instance()->initialize(Corvex::properties().createMipMaps);
}

// What the player does

void GameEngine::onPlayerInfoUpdated(Event& event)
{
    const auto change = event.data().as<PlayerInfoUpdateEventData>();
    if (change && change->settingsChanged)
        ZeZuvuroSounds::updateMusic();
    if (change && change->levelChanged)
        LevelUpQueue::instance()->add(CoreEngine::playerInfo()->level());
}

void GameEngine::onKey(Event& event)
{
    auto& key = static_cast<KeyEvent&>(event);
    if (key.key().key != device::Key::back
        || ScreenManager::instance()->getScreenWithClass<LoadingScreen>(ScreenManager::SCREEN_LAYER_MENU))
        return; // The device closes the app.
    key.preventDefault();
    if (!key.key().isRepeat)
        onBackKey();
}

void GameEngine::onBackKey()
{
    const bool isMapBare = ZeScreenManager::isHomeMapBareButForSpeech();
    const bool isFarmOnTop = ScreenManager::instance()->getTopLayerName() == ScreenManager::SCREEN_LAYER_GAME;
    if (const auto menu = phoneMenu(); menu && menu->isOpen() && (isMapBare || isFarmOnTop)) {
        menu->close();
    } else if (!isMapBare) {
        if (!CoreEngine::playerInfo() || !isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_BACK_BUTTON))
            globalEvents()->dispatch(Events::BACK_PRESSED);
    } else if (const Ref<HomeScreen> home = HomeScreen::current(); home && home->moveMode()->isActive()) {
        home->moveMode()->cancelMove();
    } else if (CoreEngine::isVisiting()) {
        returnHome();
    } else if (!TutorialManager::instance()->hasRunningTutorials()) {
        askToQuit();
    }
}

} // namespace zezuvuro
