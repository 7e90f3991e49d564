#include "corvex/ui/screen/ProxyScreen.h"

#include "corvex/core/GameLoop.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/data/LayoutData.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/events/Events.h"
#include "device/FileLoader.h"

namespace corvex {

void ProxyScreen::onConstruct()
{
    LayoutManager::instance()->preload({_layoutName},
        {.onLoaded = method<&ProxyScreen::onLayoutPreloaded>(this),
            .onError = method<&ProxyScreen::onLoadFailed>(this)});
}

void ProxyScreen::onPushed()
{
    _isOnLayer = true;
    // Events from before this screen was shown are dispatched in the next tick.
    if (_hasFailed)
        GameLoop::instance()->queueForNextRunLoop(method<&ProxyScreen::leave>(this));
    else if (!_heldLayouts.empty())
        GameLoop::instance()->queueForNextRunLoop(method<&ProxyScreen::addScreen>(this));
}

void ProxyScreen::onPopped()
{
    _isOnLayer = false;
    ScreenCallbacks callbacks = std::exchange(_callbacks, {});
    if (ScreenManager::instance()->getLayer(layerName())) // Else the game ends, and nobody needs to hear of it.
        callbacks.onUnavailable.callOnce();
}

void ProxyScreen::onDispose()
{
    onPopped();
    releaseLayout();
    ScreenBase::onDispose();
}

void ProxyScreen::onLayoutPreloaded()
{
    _heldLayouts = StaticDataManager::instance()->getStaticData<LayoutData>(_layoutName)->withSubLayouts();
    if (isDisposed())
        releaseLayout();
    else if (_isOnLayer)
        addScreen();
}

void ProxyScreen::onLoadFailed(const std::vector<device::FailedFile>& failed)
{
    giveUp(Error("Layout \"", _layoutName, "\": failed to load item: ", failed.empty() ? "" : failed.front().id));
}

void ProxyScreen::addScreen()
{
    if (!_isOnLayer || _heldLayouts.empty())
        return;
    Ref<ScreenBase> screen;
    try {
        screen = LayoutManager::instance()->createScreen(_layoutName);
        if (!screen)
            throw Error("The layout \"", _layoutName, "\" gives no screen.");
    } catch (const Error& error) {
        releaseLayout();
        return giveUp(error);
    }
    releaseLayout(); // The real screen holds it by itself.
    dispatch(Events::PROXY_SCREEN_LOADED, screen);
    guard([&] { std::exchange(_callbacks, {}).onAvailable.callOnce(screen); });
    if (!_isOnLayer || !ScreenManager::instance()->swapWithScreen(layerName(), this, screen))
        screen->dispose(); // The callback has popped this proxy.
}

void ProxyScreen::giveUp(const Error& error)
{
    _hasFailed = true;
    leave();
    guard([&] { throw error; });
}

void ProxyScreen::leave()
{
    if (_isOnLayer)
        ScreenManager::instance()->popScreen(layerName(), this);
}

void ProxyScreen::releaseLayout()
{
    for (const Ref<LayoutData>& layout : std::exchange(_heldLayouts, {}))
        layout->decrementReference();
}

} // namespace corvex
