#include "zezuvuro/start/StartupRoad.h"

#include "base/Convert.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/AutoErrorHandler.h"
#include "corvex/core/GameLoop.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/Corvex.h"
#include "corvex/data/FontData.h"
#include "corvex/data/LayoutData.h"
#include "corvex/data/parser/StaticDataJSONParser.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/events/Events.h"
#include "corvex/NativeUtils.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/NumberUtils.h"
#include "device/Device.h"
#include "zezuvuro/core/backend/AccountDeletion.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/backend/CachedGameSettings.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/data/static/MapSceneryData.h"
#include "zezuvuro/data/static/SequenceData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/start/EmbeddedContent.h"
#include "zezuvuro/start/GameSettings.h"
#include "zezuvuro/start/LaunchOptions.h"
#include "zezuvuro/start/PlayerSession.h"
#include "zezuvuro/ui/dialog/account/AccountDeleteDoneDialog.h"
#include "zezuvuro/ui/dialog/account/AccountDeleteInProgressDialog.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/start/IntroAnimation.h"
#include "zezuvuro/ui/screen/start/LoadingScreen.h"
#include "zezuvuro/ui/screen/start/LoginScreen.h"
#include "zezuvuro/ui/screen/start/LogoScreen.h"
#include "zezuvuro/ui/widget/figures/WorkerSprite.h"

namespace zezuvuro {

namespace {

constexpr double secondsForConnection = 10; // After a sleep, the network needs some.
constexpr double secondsForSettings = 15;
constexpr double secondsWithoutProgress = 30; // Of a download.
constexpr double secondsForFiles = 15;
/// A longer tick comes after a time in the background.
constexpr double longestTickMillis = 1000;
constexpr int connectionsForFiles = 100;
constexpr const char* loadError = "GAME_DATA_LOAD_ERROR";
constexpr const char* layoutError = "LAYOUT_PRELOAD_ERROR";

/// Held for as long as the game runs, so that they open at once.
const std::vector<std::string> commonLayouts{"commonAssets", "oneButtonDialog", "twoButtonDialog", "decisionDialog",
    "verticalDecisionDialog", "spendingDialog", "coinSpendingDialog", "destroyingDialog", "refusingDialog",
    "lostConnectionDialog", "reconnectDialog", "effectsScreen", "hud", "homeScreen"};

/// The pictures that many screens share, loaded behind the farm's first seconds. Without it each screen would load them
/// when it opens, and let go of them when it closes.
void holdScreenAssets()
{
    constexpr const char* layout = "screenAssets";
    LayoutManager::instance()->preload({layout},
        {.onLoaded = unowned([] { LayoutManager::instance()->createLayout(layout)->dispose(); }),
            .onError = unowned([](const auto&) {
                Debugger::logWarning("StartupRoad", "Screens load their shared pictures themselves.");
            })});
}

/// One whose files are there.
template <class Screen>
Ref<Screen> push(const std::string& layout, std::string_view layer = ScreenManager::SCREEN_LAYER_MENU)
{
    Ref<Screen> screen = as<Screen>(LayoutManager::instance()->createLayout(layout));
    ScreenManager::instance()->pushScreen(layer, screen);
    return screen;
}

} // namespace

template <class Step> void StartupRoad::attempt(const char* error, Step&& step)
{
    try {
        step();
    } catch (const Error& failure) {
        sendAnalytic(make<QuentaErrorEvent>(failure, "CoreEngine"));
        fail(error, failure.message());
    }
}

template <class... Args, class Step> Callback<void(Args...)> StartupRoad::ifGoingOn(const char* error, Step step)
{
    return {this, [this, error, step](Args... args) {
                if (!isDisposed())
                    attempt(error, [&] { step(args...); });
            }};
}

void StartupRoad::fail(const char* error, std::string_view reason)
{
    if (isDisposed())
        return;
    Debugger::logWarning(this, "The start has failed with ", error, ": ", reason);
    dispose();
    if (const std::string& failure = Backend::instance()->storageFailure(); !failure.empty())
        DialogUtil::instance()->storageErrorDialog(failure);
    else
        DialogUtil::instance()->errorDialog(error);
}

void StartupRoad::failLoad(const char* error, const std::vector<device::FailedFile>& failed)
{
    if (const auto unwritten = std::ranges::find_if(failed, &device::FailedFile::isWriteFailure);
        unwritten != failed.end()) {
        dispose();
        return DialogUtil::instance()->storageErrorDialog(unwritten->error);
    }
    std::string files;
    for (const device::FailedFile& file : failed)
        files += concat({file.id, ": ", file.error, " "});
    fail(error, files);
}

void StartupRoad::onDispose()
{
    stopTimer();
    AssetManager::instance()->unRegisterLoad(this);
    // The manager lives on and may never call back.
    const Ref<SaveManager> saves = SaveManager::instance();
    saves->unlisten(SaveManager::GAME_DATA_LOADED, method<&StartupRoad::onPlayerLoaded>(this));
    saves->unlisten(SaveManager::GAME_DATA_LOAD_FAILED, method<&StartupRoad::onPlayerLoadFailed>(this));
    Object::onDispose();
}

void StartupRoad::update(double millis)
{
    if (!_limit.error)
        return;
    _limit.millisLeft -= std::min(millis, longestTickMillis);
    if (_limit.millisLeft <= 0)
        fail(_limit.error, "It took too long.");
}

void StartupRoad::show(const Stage& stage, double progress)
{
    if (stage.begin < _reachedPercent)
        return; // A load reports its progress once more after the next stage has begun.
    _reachedPercent = stage.begin;
    _screen->setStatus(stage.textId);
    _screen->setProgress(stage.begin + std::clamp(progress, 0.0, 1.0) * (stage.end - stage.begin));
}

void StartupRoad::start(From from)
{
    GameLoop::instance()->addUpdateable(this);
    CoreEngine::setStartupInProgress(true);
    CoreEngine::setRestarting(true);
    _heldSaves = SaveManager::instance()->blockSaving();
    if (from == From::player) {
        _screen = push<LoadingScreen>("loadingScreen");
        show(loading);
        return attempt(loadError, [this] { loadPlayer(); });
    }
    EmbeddedContent::install(); // Without it nothing can be shown, not even that it has failed.
    GameSettings::setUpRecovery(CachedGameSettings::read()["tweakables"]);
    attempt("CONTENT_LOAD_ERROR", [this] { showFirstScreen(); });
}

// Until the loading screen

void StartupRoad::showFirstScreen()
{
    const auto next = ifGoingOn("CONTENT_LOAD_ERROR", [this] {
        ScreenManager::instance()->popAllScreens(ScreenManager::SCREEN_LAYER_MENU);
        showLoadingScreen();
    });
    if (Corvex::properties().debugMode)
        push<LoginScreen>("loginScreen")->setOnLogin(next);
    else if (const double seconds = LaunchOptions::instance()->logoSeconds; seconds > 0)
        push<LogoScreen>("logoScreen")->waitFor(seconds, next);
    else
        showLoadingScreen();
}

void StartupRoad::showLoadingScreen()
{
    _screen = push<LoadingScreen>("loadingScreen");
    _screen->setStatus("CHECKING_CONNECTION");
    limitTime(secondsForConnection, "CONNECTION_ERROR");
    checkConnection();
}

void StartupRoad::checkConnection()
{
    if (NativeUtils::instance()->checkReachableNetwork())
        checkDeletion();
    else
        checkConnectionAgain();
}

void StartupRoad::checkConnectionAgain()
{
    own(Runtime::current().device().timers->after(1000, ifGoingOn("CONNECTION_ERROR", [this] { checkConnection(); })));
}

// The backend

void StartupRoad::checkDeletion()
{
    AccountDeletion::instance()->requestDeletionStatus(
        ifGoingOn<const Response&>("CONTENT_LOAD_ERROR", [this](const Response& reply) { onDeletionStatus(reply); }),
        ifGoingOn<const Response&>("CONTENT_LOAD_ERROR", [this](const Response& reply) {
            const bool isAnswered = !reply.params().isNothing();
            if (!isAnswered && Backend::instance()->storageFailure().empty())
                return checkConnectionAgain();
            fail("CONTENT_LOAD_ERROR", concat({"Error retrieving delete status: ", reply.error().value_or("")}));
        }));
}

void StartupRoad::onDeletionStatus(const Response& reply)
{
    stopTimer();
    const bool wasNoticeRead = AccountDeletion::instance()->takeNoticeWasRead();
    const std::string status = textOr(reply.params(), "status", "");
    const bool isDone = status == AccountDeletion::DELETION_STATUS_DONE;
    const auto goOn = ifGoingOn("GAME_SETTINGS_LOAD_ERROR", [this] { loadSettings(); });
    if (status == AccountDeletion::DELETION_STATUS_UNKNOWN || (isDone && wasNoticeRead))
        goOn();
    else if (isDone)
        AccountDeleteDoneDialog::open(goOn);
    else if (status == AccountDeletion::DELETION_STATUS_IN_PROGRESS)
        AccountDeleteInProgressDialog::open(goOn);
    else if (status == AccountDeletion::DELETION_STATUS_IDLE)
        fail("CONTENT_LOAD_ERROR", "delete status request returned STATUS_IDLE");
    else
        fail("CONTENT_LOAD_ERROR", concat({"Error retrieving delete status: ", status}));
}

void StartupRoad::loadSettings()
{
    constexpr const char* error = "GAME_SETTINGS_LOAD_ERROR";
    _screen->setStatus("RETRIEVING_SETTINGS");
    limitTime(secondsForSettings, error);
    Backend::instance()->request("service/getGameSettings", GameSettings::request(),
        ifGoingOn<const Response&>(error, [this](const Response& reply) { onSettings(reply); }),
        ifGoingOn<const Response&>(
            error, [this](const Response& reply) { fail(error, reply.error().value_or("no answer")); }));
}

void StartupRoad::onSettings(const Response& reply)
{
    stopTimer();
    _settings = reply.params();
    GameSettings::use(_settings);

    const Ref<AssetCacheManager> cache = AssetManager::instance()->cacheManager();
    const Ref<AutoErrorHandler> recovery = AutoErrorHandler::instance();
    if (recovery->shouldClearCache()) {
        cache->clearCache();
        recovery->recordCacheCleared();
    } else {
        recovery->recordCacheNotCleared();
    }
    const double bytes = cache->getNewCacheItemsSize(GameSettings::files(_settings));
    if (bytes > 0 && LaunchOptions::instance()->asksBeforeDownload)
        askToDownload(bytes);
    else
        download();
}

// Files

void StartupRoad::askToDownload(double bytes)
{
    const double megabytes = std::max(0.01, bytes / 1024 / 1024);
    const Ref<DialogBase> dialog = as<DialogBase>(LayoutManager::instance()->createLayout("embededDownloadDialog"));
    dialog->setup({.titleStringId = "DOWNLOAD_DIALOG_TITLE",
        .contentStringId = "DOWNLOAD_DIALOG_CONTENT",
        .contentData =
            Value::record({{"size", NumberUtils::formatNumber(megabytes, NumberUtils::decimalSeparator(), 2, true)}}),
        .btnYesStringId = "DOWNLOAD_DIALOG_ACCEPT",
        .yesCallback = ifGoingOn("CACHED_ASSETS_LOAD_ERROR", [this] { download(); }),
        .btnNoStringId = "DOWNLOAD_DIALOG_DECLINE",
        .noCallback = unowned([] { Runtime::current().device().quit(); })});
    ScreenManager::instance()->pushScreen(SCREEN_LAYER_CONFIRMATION, dialog);
}

void StartupRoad::download()
{
    constexpr const char* error = "CACHED_ASSETS_LOAD_ERROR";
    show(caching);
    limitTime(secondsWithoutProgress, error);
    AssetManager::instance()->cacheManager()->updateCacheItems(GameSettings::files(_settings),
        {.onComplete = ifGoingOn(error, [this] { registerFiles(); }),
            .onError = ifGoingOn<const std::vector<device::FailedFile>&>(
                error, [this](const auto& failed) { failLoad(error, failed); }),
            .onProgress = ifGoingOn<double>(error, [this](double progress) {
                show(caching, progress);
                limitTime(secondsWithoutProgress, error);
            })});
}

void StartupRoad::registerFiles()
{
    constexpr const char* error = "ASSET_REGISTRATION_ERROR";
    AssetBundle bundle;
    for (const CacheItem& file : GameSettings::files(_settings)) {
        const std::string_view path = file.path;
        const auto add = [&](const StaticDataClass& type) {
            bundle.push_back(StaticDataLocation{file.path, &StaticDataJSONParser::parse, {{"", type}}});
        };
        if (path.ends_with(".layout"))
            add(staticDataClass<LayoutData>);
        else if (path.ends_with(".tutorial"))
            add(staticDataClass<TutorialData>);
        else if (path.ends_with(".sequence"))
            add(staticDataClass<SequenceData>);
        else if (path.starts_with("assets/map/"))
            add(staticDataClass<MapSceneryData>);
    }
    for (const std::string& path :
        StaticDataManager::instance()->getStaticData<FontData>("fontData")->getAllFontAssetPaths())
        bundle.emplace_back(path);
    _settings = {};

    show(loading);
    limitTime(secondsForFiles, error);
    AssetManager::instance()->load(this, bundle,
        {.onLoaded = ifGoingOn(error, [this] { makePlayer(); }),
            .onError = ifGoingOn<const std::vector<device::FailedFile>&>(
                error, [this](const auto& failed) { failLoad(error, failed); }),
            .onProgress = ifGoingOn<double>(error, [this](double progress) { show(loading, progress); }),
            .maxConnections = connectionsForFiles});
}

// The player

void StartupRoad::makePlayer()
{
    stopTimer();
    PlayerSession::prepare();
    showIntro();
}

void StartupRoad::showIntro()
{
    const Callback<> next = ifGoingOn(loadError, [this] { loadPlayer(); });
    if (LaunchOptions::instance()->showsIntro)
        own(make<IntroAnimation>())->start(next);
    else
        next();
}

void StartupRoad::loadPlayer()
{
    CoreEngine::setRestarting(false);
    CoreEngine::setCountdownsHeld(true);
    const Ref<SaveManager> saves = SaveManager::instance();
    saves->listen(SaveManager::GAME_DATA_LOADED, method<&StartupRoad::onPlayerLoaded>(this));
    saves->listen(SaveManager::GAME_DATA_LOAD_FAILED, method<&StartupRoad::onPlayerLoadFailed>(this));
    saves->load();
}

void StartupRoad::onPlayerLoadFailed()
{
    fail(loadError, "The backend did not give the player's state.");
}

void StartupRoad::onPlayerLoaded(Event& event)
{
    attempt(loadError, [&] { PlayerSession::restore(event.data()); });
    if (!isDisposed())
        attempt(layoutError, [this] { preloadLayouts(); });
}

// The farm

void StartupRoad::preloadLayouts()
{
    show(generating);
    LayoutManager::instance()->preload(commonLayouts,
        {.onLoaded = ifGoingOn(layoutError, [this] { buildHud(); }),
            .onProgress = ifGoingOn<double>(layoutError, [this](double progress) { show(generating, progress); }),
            .onError = ifGoingOn<const std::vector<device::FailedFile>&>(
                layoutError, [this](const auto& failed) { failLoad(layoutError, failed); })});
}

void StartupRoad::buildHud()
{
    show(finishing);
    ZeScreenManager::instance()->holdCommonAssets();
    WorkerSprite::prePoolWorkerParts(Corvex::properties().workerPrePoolCount);
    globalEvents()->listen(Events::HUD_READY, {this, [this] { attempt(layoutError, [this] { openFarm(); }); }});
    push<Hud>("hud", ScreenManager::SCREEN_LAYER_HUD)->setVisible(false);
}

void StartupRoad::openFarm()
{
    push<ScreenBase>("effectsScreen", SCREEN_LAYER_EFFECTS);
    globalEvents()->listen(Events::HOME_SCREEN_READY, method<&StartupRoad::onFarmReady>(this));
    ZeScreenManager::instance()->openHomeScreen(ZeScreenManager::Transition::suppressed);
}

void StartupRoad::onFarmReady()
{
    globalEvents()->unlisten(Events::HOME_SCREEN_READY, method<&StartupRoad::onFarmReady>(this));
    _screen->setProgress(100);
    attempt(loadError, [this] {
        PlayerSession::begin();
        globalEvents()->dispatch(Events::GAME_READY);
        globalEvents()->listen(corvex::Events::SCREEN_REMOVED, method<&StartupRoad::onScreenRemoved>(this));
        ScreenManager::instance()->popScreen(ScreenManager::SCREEN_LAYER_MENU, _screen);
    });
}

/// The start is over when the loading screen has faded.
void StartupRoad::onScreenRemoved(Event& event)
{
    if (event.data()["screen"].as<ScreenBase>() != _screen)
        return;
    _heldSaves = nullptr;
    CoreEngine::setStartupInProgress(false);
    dispose();
    holdScreenAssets();
    PlayerSession::greet();
}

} // namespace zezuvuro
