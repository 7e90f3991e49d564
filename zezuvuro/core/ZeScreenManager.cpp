#include "zezuvuro/core/ZeScreenManager.h"

#include "corvex/core/LayoutManager.h"
#include "zezuvuro/core/Events.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

void ZeScreenManager::openHomeScreen(bool isQuiet)
{
    const Ref<ScreenManager> screens = ScreenManager::instance();
    Ref<GameScreen> screen = _homeScreen;
    if (screen && !screen->isDisposed()) {
        screen->rebuild();
    } else {
        screen = as<GameScreen>(LayoutManager::instance()->createScreen("homeScreen"));
        if (!screen)
            throw Error("The layout \"homeScreen\" is not loaded, or no GameScreen.");
        _homeScreen = TweakableData::getEnablePlayerScreenCaching() ? screen : nullptr;
    }
    const Ref<ScreenBase> shown = screens->getCurrentScreen(ScreenManager::SCREEN_LAYER_GAME);
    if (shown == screen)
        screen->onInComplete();
    else if (shown)
        screens->swapScreen(ScreenManager::SCREEN_LAYER_GAME, screen);
    else
        screens->pushScreen(ScreenManager::SCREEN_LAYER_GAME, screen);
    if (!isQuiet)
        globalEvents()->dispatch(Events::CURRENT_FARM_CHANGED);
}

void ZeScreenManager::holdCommonAssets()
{
    _commonAssets = LayoutManager::instance()->createLayout("commonAssets");
}

void ZeScreenManager::onDispose()
{
    if (const Ref<GameScreen> screen = std::exchange(_homeScreen, nullptr))
        screen->dispose();
    if (const Ref<DisplayObject> assets = std::exchange(_commonAssets, nullptr))
        assets->dispose();
    Object::onDispose();
}

} // namespace zezuvuro
