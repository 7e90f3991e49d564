/*
 * Puts screens on named layers and keeps the layers in agreement about which is on top, which
 * shows the modal and which dialog is visible. Pushing, queueing and swapping find the layer,
 * settle the callbacks in prepare(), change the layer and then call updateModal(). The layers
 * report back through onScreenOn() and onScreenOff(), which determine the top layer anew, tell
 * screens whether they are revealed and dispatch global events. init() must come first; it orders
 * _layers from the top down, and the searches for the top layer, the modal and the dialog rely on
 * that order.
 */
#include "corvex/core/ScreenManager.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaScreenEvent.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/Corvex.h"
#include "corvex/events/Events.h"
#include "corvex/ui/screen/ProxyScreen.h"
#include "corvex/ui/screen/ScreenLayer.h"
#include "corvex/ui/widget/ButtonGroup.h"
#include "corvex/utils/Debugger.h"
#include "device/Image.h"
#include "stage/Display.h"
#include "stage/Quad.h"

#include <algorithm>

namespace corvex {

namespace {

std::string describe(const Ref<ScreenBase>& screen)
{
    return screen ? LogCaller(screen).className() : "null";
}

// False for a null screen and for one whose class is not registered.
bool isA(const Ref<ScreenBase>& screen, const ClassInfo& type)
{
    const ClassInfo* info = screen ? ObjectConstructor::instance()->findOf(*screen) : nullptr;
    return info && info->isA(type);
}

device::Image cut(const device::Image& picture, const Rectangle& part)
{
    // Limits the part to the picture, so that no row reaches beyond its pixels.
    Rectangle area = part.intersection({0, 0, static_cast<double>(picture.width), static_cast<double>(picture.height)});
    device::Image cutOut{static_cast<int>(area.width), static_cast<int>(area.height), {}};
    for (int row = 0; row < cutOut.height; ++row) {
        // Each pixel takes four elements. In a picture 100 wide, a part at x = 10, y = 2 has its
        // first row start at (2 * 100 + 10) * 4 = 840.
        auto start = picture.pixels.begin()
            + ((static_cast<std::ptrdiff_t>(area.y) + row) * picture.width + static_cast<std::ptrdiff_t>(area.x)) * 4;
        cutOut.pixels.insert(cutOut.pixels.end(), start, start + cutOut.width * 4);
    }
    return cutOut;
}

/// A button that is held while a dialog opens over it would still trigger on release.
void letGoOfWhatIsCovered(const ScreenLayer& layer, const Ref<ScreenBase>& screen)
{
    // Only a modal screen that is now current on its layer covers anything; one that still waits
    // in the queue leaves the presses alone.
    if (const Ref<Stage> stage = layer.stage(); stage && screen->isModal() && layer.currentScreen() == screen)
        cancelButtonPresses(*stage);
}

} // namespace

void ScreenManager::init(const Ref<Container>& root, const std::vector<std::string>& layerNames,
    const std::vector<std::string>& excludedFromVisibilityChecks)
{
    Debugger::log(this, "Initializing ScreenManager...");
    globalEvents()->listen("resize", method<&ScreenManager::onResize>(this));
    _root = root;
    _topLayer = nullptr;
    _excludedLayers = excludedFromVisibilityChecks;
    _layers.clear();
    for (const std::string& name : layerNames) {
        auto layer =
            make<ScreenLayer>(method<&ScreenManager::onScreenOn>(this), method<&ScreenManager::onScreenOff>(this));
        layer->setName(name);
        root->addChild(layer);
        // Names are given from the bottom up, and each new layer goes to the front: "a", "b"
        // become b, a.
        _layers.insert(_layers.begin(), layer);
    }
}

void ScreenManager::onDispose()
{
    _topLayer = nullptr;
    for (const Ref<ScreenLayer>& layer : std::exchange(_layers, {})) { // So that none comes to the top when others go.
        layer->removeFromParent();
        layer->dispose();
    }
    _root = nullptr;
    Object::onDispose();
}

void ScreenManager::reset()
{
    popAllScreens();
}

Ref<ScreenLayer> ScreenManager::prepare(
    std::string_view layerName, const Ref<ScreenBase>& screen, ScreenCallbacks& callbacks)
{
    Ref<ScreenLayer> layer = getLayer(layerName);
    // Without such a layer the screen is refused: the caller's onUnavailable runs, and the null
    // result makes the callers leave out the rest.
    if (!layer) {
        callbacks.onUnavailable.callOnce();
        return nullptr;
    }
    screen->setLayerName(std::string(layerName));
    // A proxy takes the callbacks along, since its real screen exists only later. Any other screen
    // is available already, so onAvailable runs here, before the layer has received it.
    if (Ref<ProxyScreen> proxy = as<ProxyScreen>(screen))
        proxy->setCallbacks(std::move(callbacks));
    else
        callbacks.onAvailable.callOnce(screen);
    return layer;
}

void ScreenManager::pushScreen(std::string_view layerName, const Ref<ScreenBase>& screen, ScreenCallbacks callbacks)
{
    Debugger::log(this, "Pushing screen: ", describe(screen), " to layer: ", layerName);
    if (Ref<ScreenLayer> layer = prepare(layerName, screen, callbacks)) {
        layer->pushScreen(screen);
        updateModal();
        // Comes after the push, because it asks which screen is current by then.
        letGoOfWhatIsCovered(*layer, screen);
    }
}

void ScreenManager::queueScreen(std::string_view layerName, const Ref<ScreenBase>& screen, ScreenCallbacks callbacks)
{
    Debugger::log(this, "Queueing screen: ", describe(screen), "to layer: ", layerName);
    if (Ref<ScreenLayer> layer = prepare(layerName, screen, callbacks)) {
        layer->queueScreen(screen);
        updateModal();
        letGoOfWhatIsCovered(*layer, screen);
    }
}

void ScreenManager::popScreen(std::string_view layerName, const Ref<ScreenBase>& screen, Then then)
{
    Debugger::log(this, "Popping screen: ", describe(screen), " from layer: ", layerName);
    if (Ref<ScreenLayer> layer = getLayer(layerName)) {
        // Has to be read before the pop, which may make this very screen the current one again.
        const Ref<ScreenBase> staying = layer->stayingScreen();
        layer->popScreen(screen, then);
        if (staying && layer->currentScreen() == staying) // Its successor was on top, and has not loaded.
            setRevealed(staying, _topLayer == layer);
        updateModal();
    }
}

void ScreenManager::popAllScreens(std::string_view layerName, Then then)
{
    if (layerName.empty())
        Debugger::log(this, "Popping all screens");
    else
        Debugger::log(this, "Popping all screens from layer: ", layerName);
    // An empty name matches every layer. The copy keeps the loop valid whatever the listeners do
    // while screens close.
    for (const Ref<ScreenLayer>& layer : std::vector(_layers))
        if (layerName.empty() || layerName == layer->name())
            layer->popAllScreens(then);
    updateModal();
}

void ScreenManager::swapScreen(std::string_view layerName, const Ref<ScreenBase>& screen, ScreenCallbacks callbacks)
{
    Debugger::log(this, "Swapping screen: ", describe(screen), " on layer: ", layerName);
    if (Ref<ScreenLayer> layer = prepare(layerName, screen, callbacks)) {
        layer->swapScreen(screen);
        updateModal();
        letGoOfWhatIsCovered(*layer, screen);
    }
}

bool ScreenManager::swapWithScreen(std::string_view layerName, const Ref<ScreenBase>& fromScreen,
    const Ref<ScreenBase>& toScreen, ScreenCallbacks callbacks)
{
    Debugger::log(
        this, "Swapping screen: ", describe(fromScreen), " with ", describe(toScreen), " on layer: ", layerName);
    Ref<ScreenLayer> layer = getLayer(layerName);
    // Checked before prepare(), so that a caller whose fromScreen is not on the layer hears
    // onUnavailable and not onAvailable.
    if (!layer || !std::ranges::count(layer->screens(), fromScreen)) {
        if (layer)
            Debugger::logError(this, "Invalid screen index");
        callbacks.onUnavailable.callOnce();
        return false;
    }
    // The result can be ignored, as the layer is known to exist.
    prepare(layerName, toScreen, callbacks);
    // The callback may have closed it.
    const bool isSwapped = layer->swapScreenWith(fromScreen, toScreen);
    updateModal();
    return isSwapped;
}

void ScreenManager::enableTouchLock(bool isVisible)
{
    // Applies to whichever layer shows the modal next, not just to the blocker. Passing false
    // still locks, but asks for a modal that is not visible.
    _modalVisible = isVisible;
    // Requires that init() was given a layer of this name.
    getLayer(SCREEN_LAYER_BLOCKER)->setForceModal(true);
    updateModal();
}

void ScreenManager::disableTouchLock()
{
    _modalVisible = true;
    getLayer(SCREEN_LAYER_BLOCKER)->setForceModal(false);
    updateModal();
}

void ScreenManager::updateModal()
{
    bool hasModal = false;
    for (const Ref<ScreenLayer>& layer : std::vector(_layers)) {
        // The first layer from the top that wants a modal gets it, and the others lose theirs. If
        // the second and third of three layers want one, only the second shows it.
        if (!hasModal && layer->shouldHaveModal()) {
            hasModal = true;
            layer->showModal(_modalVisible);
        } else {
            layer->removeModal();
        }
    }
    showOneDialog();
}

void ScreenManager::showOneDialog()
{
    bool hasDialog = false;
    for (const Ref<ScreenLayer>& layer : std::vector(_layers)) {
        const Ref<ScreenBase> screen = layer->currentScreen();
        const bool isDialog = screen && screen->isDialog();
        // Hides a layer only if its current screen is a dialog and a higher layer has shown one
        // already. With dialogs on the first and third layers, the third is hidden, while a second
        // layer without a dialog stays visible.
        layer->show(!isDialog || !hasDialog);
        hasDialog |= isDialog;
    }
}

Ref<ScreenLayer> ScreenManager::getLayer(std::string_view name) const
{
    auto place = std::ranges::find_if(_layers, [name](const auto& layer) { return layer->name() == name; });
    return place == _layers.end() ? nullptr : *place;
}

Ref<ScreenBase> ScreenManager::getCurrentScreen(std::string_view layerName) const
{
    Ref<ScreenLayer> layer = getLayer(layerName);
    return layer ? layer->currentScreen() : nullptr;
}

std::string ScreenManager::getTopLayerName() const
{
    return _topLayer ? _topLayer->name() : "";
}

std::vector<Ref<ScreenBase>> ScreenManager::screensOf(std::string_view layerName) const
{
    std::vector<Ref<ScreenBase>> all;
    // Starts with the top layer and takes the screens of each layer from the back of its list to
    // the front.
    for (const Ref<ScreenLayer>& layer : _layers)
        if (layerName.empty() || layerName == layer->name())
            all.insert(all.end(), layer->screens().rbegin(), layer->screens().rend());
    return all;
}

std::vector<Ref<ScreenBase>> ScreenManager::currentScreens() const
{
    std::vector<Ref<ScreenBase>> all;
    for (const Ref<ScreenLayer>& layer : _layers)
        if (Ref<ScreenBase> screen = layer->currentScreen())
            all.push_back(screen);
    return all;
}

bool ScreenManager::screenClassIsEnqueued(const ClassInfo& type) const
{
    // Looks at all screens the layers hold, not just the current ones.
    return std::ranges::any_of(screensOf(), [&](const auto& screen) { return isA(screen, type); });
}

bool ScreenManager::isScreenClassVisible(const ClassInfo& type, Among among) const
{
    // Being current is enough for Among::current; otherwise the screen must be revealed as well.
    return std::ranges::any_of(currentScreens(),
        [&](const auto& screen) { return isA(screen, type) && (among == Among::current || screen->revealed()); });
}

void ScreenManager::update(double millis)
{
    // currentScreens() returns a list of its own, so a screen may close itself or others during
    // its update. Each is guarded separately, so that one failure does not cost the others their
    // update.
    for (const Ref<ScreenBase>& screen : currentScreens())
        guard([&] { screen->update(millis); });
    // A screen that stays while its successor loads is not the current one of its layer, so it
    // needs a pass of its own to keep moving.
    for (const Ref<ScreenLayer>& layer : std::vector(_layers))
        if (const Ref<ScreenBase> staying = layer->stayingScreen())
            guard([&] { staying->update(millis); });
}

void ScreenManager::onResize()
{
    for (const Ref<ScreenLayer>& layer : _layers)
        layer->resize();
}

// What is on top

void ScreenManager::refreshTopLayer()
{
    // The top layer is the first active one from above that is not excluded from the visibility
    // checks.
    auto place = std::ranges::find_if(_layers,
        [this](const auto& layer) { return layer->isActive() && !std::ranges::count(_excludedLayers, layer->name()); });
    Ref<ScreenLayer> top = place == _layers.end() ? nullptr : *place;
    if (top == _topLayer)
        return;
    // Set before anyone is told, because those who are told may get back into this method and must
    // find the new state.
    const Ref<ScreenLayer> previous = std::exchange(_topLayer, top);
    // With no layer on top there is nobody to reveal, and onScreenOff() tells the screen that has
    // gone.
    if (!top)
        return;
    // Who is told may open or close a screen, and that may bring another layer to the top.
    setRevealed(top->currentScreen(), true);
    if (_topLayer == top)
        announceLayer(Events::SCREEN_LAYER_REVEALED, top);
    // The previous layer is obscured only if it still has something active and has not come back
    // to the top in the meantime.
    if (!previous || !previous->isActive() || _topLayer == previous)
        return;
    setRevealed(previous->currentScreen(), false);
    // Asked once more, since onObscured() may itself have brought that layer back to the top.
    if (_topLayer != previous)
        announceLayer(Events::SCREEN_LAYER_OBSCURED, previous);
}

void ScreenManager::setRevealed(const Ref<ScreenBase>& screen, bool isRevealed)
{
    // Reports only a change, so callers may repeat a state without the screen hearing it twice. A
    // null screen is ignored.
    if (screen && screen->revealed() != isRevealed)
        isRevealed ? screen->onRevealed() : screen->onObscured();
}

void ScreenManager::announceLayer(std::string_view event, const Ref<ScreenLayer>& layer)
{
    Ref<ScreenBase> screen = layer->currentScreen();
    globalEvents()->dispatch(
        event, Value::record({{"layerName", layer->name()}, {"screen", screen ? Value(screen) : nullptr}}));
}

void ScreenManager::onScreenOn(ScreenLayer& layer, const Ref<ScreenBase>& screen)
{
    refreshTopLayer();
    // Needs the refreshed top layer. If this layer has just come to the top, its current screen
    // was told already and nothing happens; if it was on top before, this call is the one that
    // reveals the new screen.
    setRevealed(screen, _topLayer == &layer);
    globalEvents()->dispatch(Events::SCREEN_ADDED, Value::record({{"screen", screen}}));
    // A proxy only stands in for a screen that is still loading, so it is not reported as a screen
    // view; neither is a screen without a name.
    if (!as<ProxyScreen>(screen) && !screen->name().empty())
        AnalyticsManager::instance()->sendAnalytic(make<QuentaScreenEvent>(screen->name(), describe(screen)));
}

void ScreenManager::onScreenOff(ScreenLayer& /*layer*/, const Ref<ScreenBase>& screen)
{
    refreshTopLayer();
    // Also covers the case where the layer stays on top with another screen, in which
    // refreshTopLayer() returns early and tells nobody.
    setRevealed(screen, false);
    globalEvents()->dispatch(Events::SCREEN_REMOVED, Value::record({{"screen", screen}}));
}

// The stage

Rectangle ScreenManager::bounds() const
{
    const CorvexProperties& properties = Corvex::properties();
    return {0, 0, static_cast<double>(properties.stageWidth()), static_cast<double>(properties.stageHeight())};
}

Matrix ScreenManager::getTransformMatrixFromRoot(const DisplayObject& element) const
{
    return _root->getTransformationMatrix(&element);
}

device::Image ScreenManager::getScreenshotBitmapData(const Ref<DisplayObject>& object, std::optional<Rectangle> clip)
{
    const Ref<Display> display = Corvex::current()->display();
    const Ref<Stage> stage = display->stage();
    // Parent and index are noted now, because the object is about to be moved to the stage and has
    // to return to the same place.
    Ref<Container> parent = object ? object->parent() : nullptr;
    const int place = parent ? parent->getChildIndex(*object) : 0;
    auto ground = make<Quad>(stage->stageWidth(), stage->stageHeight(), 0);
    if (object) {
        // The ground covers the whole stage and goes in first, so that the picture shows the
        // object in front of it and nothing of the game behind. Without an object the stage is
        // taken as it is.
        stage->addChild(ground);
        stage->addChild(object);
    }
    device::Image picture = display->takePicture();
    if (object) {
        ground->removeFromParent(Then::dispose);
        // An object that had no parent before is taken off the stage again.
        if (parent)
            parent->addChildAt(object, place);
        else
            object->removeFromParent();
    }
    // The clip is measured in pixels of the finished picture, not in the coordinates of the
    // object.
    return clip ? cut(picture, *clip) : std::move(picture);
}

} // namespace corvex
