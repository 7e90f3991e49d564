#include "corvex/Engine.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/Corvex.h"
#include "corvex/data/puppet/PuppetData.h"
#include "corvex/events/Events.h"
#include "corvex/ui/nativeDisplay/BasicDialog.h"
#include "corvex/ui/nativeDisplay/StatsPanel.h"
#include "stage/Display.h"

namespace corvex {

void Engine::setBgColor(Color color)
{
    Corvex::current()->gpuStage()->setColor(color);
}

void Engine::init(const Ref<Texture>&)
{
    const CorvexProperties& properties = Corvex::properties();
    ObjectConstructor::instance();
    const Ref<ScreenManager> screens = ScreenManager::instance();
    screens->init(this, properties.screenLayers, properties.excludedScreenLayersForVisibilityChecks);
    PuppetData::registerFiles();
    AssetManager::instance()->initialize(properties.createMipMaps);
    GameLoop::instance()->addUpdateable(this);
    GameLoop::instance()->addUpdateable(screens);

    const Ref<Display>& display = Corvex::current()->display();
    if (!properties.gpuHandleLostContext && !properties.reloadTexturesAfterContextLost)
        display->listen(Display::contextCreated, method<&Engine::onContextCreated>(this));
    display->listen(Display::activated, method<&Engine::onAppActivate>(this));
    display->listen(Display::deactivated, method<&Engine::onAppDeactivate>(this));
    globalEvents()->listen("resize", method<&Engine::onResize>(this));
    if (properties.showStats)
        display->overlay()->addChild(make<StatsPanel>(display));
    globalEvents()->listen(Events::CONTEXT_RELOADING_STARTED, method<&Engine::onContextReloadingStarted>(this));
    globalEvents()->listen(Events::CONTEXT_RELOADING_FINISHED, method<&Engine::onContextReloadingFinished>(this));
}

void Engine::onContextCreated(Event& event)
{
    event.stopImmediatePropagation();
    Corvex::reloadApplication();
}

void Engine::onContextReloadingStarted()
{
    Corvex::current()->display()->stop();
    GameLoop::instance()->deactivate();
}

void Engine::onContextReloadingFinished()
{
    Corvex::current()->display()->start();
    GameLoop::instance()->activate();
}

void Engine::onAppDeactivate()
{
    if (!Corvex::properties().pauseWhenSentToBackground)
        return;
    Corvex::current()->display()->stop();
    GameLoop::instance()->deactivate();
}

void Engine::onAppActivate()
{
    if (!Corvex::properties().pauseWhenSentToBackground)
        return;
    GameLoop::instance()->queueForNextRunLoop(method<&Display::start>(Corvex::current()->display()));
    GameLoop::instance()->activate();
}

Ref<BasicDialog> Engine::showMessage(std::string_view message, bool blockInput)
{
    hideMessage();
    const Ref<Display>& display = Corvex::current()->display();
    _message = make<BasicDialog>(message, blockInput, !blockInput);
    // The overlay is measured in pixels, the message in points like the stage below it.
    const double scale = display->contentScaleFactor();
    const Ref<Stage>& stage = display->stage();
    _message->setScale(scale);
    _message->setX(display->viewport().x + (stage->stageWidth() * scale - _message->width()) / 2);
    _message->setY(display->viewport().y + (stage->stageHeight() * scale - _message->height()) / 2);
    display->overlay()->addChild(_message);
    return _message;
}

void Engine::hideMessage()
{
    if (Ref<BasicDialog> message = std::exchange(_message, nullptr); message && message->parent())
        message->close();
}

} // namespace corvex
