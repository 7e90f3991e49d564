#include "zezuvuro/ui/flow/ZeScreenManager.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/ui/layout/Layout.h"
#include "corvex/ui/screen/ScreenLayer.h"
#include "corvex/utils/Debugger.h"
#include "device/FileLoader.h"
#include "stage/Stage.h"
#include "zezuvuro/analytics/FirebaseTraces.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/social/NeighbourNews.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/dialog/story/CharacterOverlay.h"
#include "zezuvuro/ui/flow/ScreenBlock.h"
#include "zezuvuro/ui/flow/Visits.h"
#include "zezuvuro/ui/hud/FloatingRewardManager.h"
#include "zezuvuro/ui/hud/Hud.h"

namespace zezuvuro {

namespace {

constexpr std::string_view gameLayer = ScreenManager::SCREEN_LAYER_GAME;

bool isOnLayer(std::string_view layer, std::string_view name)
{
    return std::ranges::any_of(ScreenManager::instance()->getLayer(layer)->screens(),
        [&](const Ref<ScreenBase>& screen) { return ZeScreenManager::isScreen(screen, name); });
}

/// While the cover closes. What fails here is loaded again behind it, where a failure ends the opening.
void loadAhead(const std::string& layout)
{
    const Ref<LayoutManager> layouts = LayoutManager::instance();
    const auto release = [layout] { LayoutManager::instance()->decrementLayoutReferences(layout); };
    try {
        layouts->preload({layout}, {.onLoaded = {layouts, release}, .onError = {layouts, [](const auto&) {}}});
    } catch (const Error& error) {
        Debugger::log("ZeScreenManager", "Not loaded ahead: ", error.message());
    }
}

} // namespace

bool GameScreen::isAtRest(bool isFree, double millis)
{
    constexpr double millisToRest = 600; // Another dialog may follow the last one.
    const bool isCalm = isFree && stage()->numTouches() == 0 && !FloatingRewardManager::isAnyFlying();
    _restMillis = isCalm ? _restMillis + millis : 0;
    return _restMillis >= millisToRest;
}

void ZeScreenManager::onConstruct()
{
    globalEvents()->listen(Events::STE_OUT_COMPLETE, method<&ZeScreenManager::closeCover>(this));
}

void ZeScreenManager::onDispose()
{
    _waiting.reset();
    for (const auto& [layout, screen] : std::exchange(_cachedScreens, {}))
        screen->dispose();
    if (const Ref<DisplayObject> assets = std::exchange(_commonAssets, nullptr))
        assets->dispose();
    Object::onDispose();
}

void ZeScreenManager::holdCommonAssets()
{
    _commonAssets = LayoutManager::instance()->createLayout("commonAssets");
}

// Opening

void ZeScreenManager::openHomeScreen(Transition transition)
{
    if (transition == Transition::suppressed)
        open({HOME_SCREEN});
    else
        openUnderCover({.layout = HOME_SCREEN, .onShown = method<&ZeScreenManager::onHomeScreenShown>(this)});
}

void ZeScreenManager::onHomeScreenShown()
{
    const Ref<PlayerInfo> visited = CoreEngine::visitingFriendInfo();
    _visitingFriendFarmId = visited ? visited->platformId() : "";
    NeighbourNews::instance()->ask();
    globalEvents()->dispatch(Events::CURRENT_FARM_CHANGED);
}

void ZeScreenManager::openGrowOpScreenAfter(
    Preparation preparation, Callback<> onTransitionOutComplete, Callback<> onCachedScreenCreated)
{
    if (!CoreEngine::isVisiting())
        FirebaseTraces::instance()->add("growop_open_trace", FirebaseTraces::When::firstTimeOnly);
    const auto onShown = [onTransitionOutComplete]() mutable {
        NeighbourNews::instance()->ask();
        if (CoreEngine::isVisiting())
            globalEvents()->dispatch(Events::CURRENT_FARM_CHANGED);
        onTransitionOutComplete.callOnce();
    };
    openUnderCover({GROW_OP_SCREEN, std::move(onCachedScreenCreated), {this, onShown}, std::move(preparation)});
}

void ZeScreenManager::openUnderCover(Opening opening)
{
    _waiting = std::move(opening);
    closeCover();
    if (_waiting)
        loadAhead(_waiting->layout);
}

void ZeScreenManager::closeCover()
{
    if (_waiting && !Hud::isScreenTransitionInProgress())
        Hud::startScreenTransition(method<&ZeScreenManager::onCovered>(this));
}

void ZeScreenManager::onCovered()
{
    const std::optional<Opening> opening = std::exchange(_waiting, {});
    if (opening && opening->preparation)
        opening->preparation({this, [this, opening] { open(*opening); }});
    else if (opening)
        open(*opening);
}

void ZeScreenManager::open(const Opening& opening)
{
    const auto onLoaded = [this, opening = Opening(opening)]() mutable {
        if (isDisposed() || !CoreEngine::isPlaying())
            return;
        try {
            const Ref<GameScreen> screen = prepareScreen(opening.layout);
            LayoutManager::instance()->decrementLayoutReferences(opening.layout); // The screen holds it by itself.
            opening.onCreated.callOnce();
            show(screen);
        } catch (const Error& error) {
            return fail(error.message());
        }
        opening.onShown.callOnce();
    };
    const auto onError = [this](const std::vector<device::FailedFile>& files) {
        fail(concat({"Not loaded: ", files.empty() ? "" : files.front().id}));
    };
    try {
        LayoutManager::instance()->preload(
            {opening.layout}, {.onLoaded = {this, onLoaded}, .onError = {this, onError}});
    } catch (const Error& error) {
        fail(error.message());
    }
}

Ref<GameScreen> ZeScreenManager::prepareScreen(const std::string& layout)
{
    std::erase_if(_cachedScreens, [](const auto& cached) { return cached.second->isDisposed(); });
    if (const auto cached = _cachedScreens.find(layout); cached != _cachedScreens.end()) {
        const Ref<GameScreen> screen = cached->second;
        screen->rebuild();
        return screen;
    }
    const Ref<GameScreen> screen = as<GameScreen>(LayoutManager::instance()->createScreen(layout));
    if (!screen)
        throw Error("The layout \"", layout, "\" gives no GameScreen.");
    if (TweakableData::getEnablePlayerScreenCaching())
        _cachedScreens[layout] = screen;
    return screen;
}

void ZeScreenManager::show(const Ref<GameScreen>& screen)
{
    const Ref<ScreenManager> screens = ScreenManager::instance();
    const Ref<ScreenBase> shown = screens->getCurrentScreen(gameLayer);
    if (shown == screen)
        return screen->onInComplete();
    if (std::ranges::any_of(_cachedScreens, [&](const auto& cached) { return shown == cached.second; })) {
        screens->popScreen(gameLayer, shown, Then::keep);
        screens->pushScreen(gameLayer, screen);
    } else {
        screens->swapScreen(gameLayer, screen);
    }
}

void ZeScreenManager::fail(std::string_view reason)
{
    Debugger::logWarning(this, "A screen cannot be opened: ", reason);
    Hud::finishScreenTransition();
    if (CoreEngine::isVisiting()) // What another player has saved never ends this game.
        giveUpVisit();
    else
        DialogUtil::instance()->errorDialog("LAYOUT_PRELOAD_ERROR");
}

// What is on screen

bool ZeScreenManager::isScreen(const Ref<ScreenBase>& screen, std::string_view layout)
{
    return screen && screen->name() == concat({Layout::namePrefix, layout});
}

bool ZeScreenManager::isHomeScreenOpen()
{
    return isScreen(ScreenManager::instance()->getCurrentScreen(gameLayer), HOME_SCREEN);
}

bool ZeScreenManager::isHomeMapBareButForSpeech()
{
    const Ref<ScreenManager> screens = ScreenManager::instance();
    for (const std::string_view layer : {SCREEN_LAYER_SCREENS, SCREEN_LAYER_SCREENS_OVERLAY,
             ScreenManager::SCREEN_LAYER_MENU, ScreenManager::SCREEN_LAYER_DIALOG, SCREEN_LAYER_CONFIRMATION,
             ScreenManager::SCREEN_LAYER_BLOCKER, ScreenManager::SCREEN_LAYER_SYSTEM})
        if (const Ref<ScreenBase> screen = screens->getCurrentScreen(layer); screen && !as<CharacterOverlay>(screen))
            return false;
    return isHomeScreenOpen() && !isScreenBlocked() && !Hud::isScreenTransitionInProgress();
}

bool ZeScreenManager::isHomeMapBare()
{
    return isHomeMapBareButForSpeech() && !ScreenManager::instance()->getCurrentScreen(SCREEN_LAYER_CONFIRMATION);
}

std::string_view ZeScreenManager::getAnalyticsSourceForCurrentScreen()
{
    if (isOnLayer(SCREEN_LAYER_SCREENS, DISPENSARY_SCREEN))
        return "dispensary";
    if (isOnLayer(gameLayer, GROW_OP_SCREEN))
        return "growOp";
    return isOnLayer(gameLayer, HOME_SCREEN) ? "farm" : "other";
}

} // namespace zezuvuro
