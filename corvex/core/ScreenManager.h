#pragma once

#include "base/ClassRegistry.h"
#include "corvex/core/GameLoop.h"
#include "corvex/core/Runtime.h"
#include "corvex/ui/screen/ScreenBase.h"
#include "corvex/ui/screen/ScreenCallbacks.h"

#include <algorithm>

namespace device {
struct Image;
}
namespace corvex {

class ScreenLayer;

/// Everything the player sees: layers from the bottom to the top of the stage, each with a stack of screens.
///
///     screens->pushScreen(ScreenManager::SCREEN_LAYER_DIALOG, layouts->createScreen("oneButtonDialog"),
///         {.onAvailable = {this, [this](const auto& screen) { as<GenericDialog>(screen)->setup(…); }}});
///
/// The highest layer with a screen is the top layer; its current screen is the revealed one. The highest layer that
/// asks for a backdrop has it. Only current screens get ticks.
class ScreenManager : public Object, public IUpdateable {
public:
    static constexpr std::string_view SCREEN_LAYER_GAME = "SCREEN_LAYER_GAME";
    static constexpr std::string_view SCREEN_LAYER_HUD = "SCREEN_LAYER_HUD";
    static constexpr std::string_view SCREEN_LAYER_MENU = "SCREEN_LAYER_MENU";
    static constexpr std::string_view SCREEN_LAYER_DIALOG = "SCREEN_LAYER_DIALOG";
    static constexpr std::string_view SCREEN_LAYER_TUTORIAL = "SCREEN_LAYER_TUTORIAL";
    static constexpr std::string_view SCREEN_LAYER_BLOCKER = "SCREEN_LAYER_BLOCKER";
    static constexpr std::string_view SCREEN_LAYER_SYSTEM = "SCREEN_LAYER_SYSTEM";

    static constexpr Life life = Life::process;
    static Ref<ScreenManager> instance() { return Runtime::current().service<ScreenManager>(); }

    /// Makes the layers, from the bottom up. The excluded ones never are the top layer.
    void init(const Ref<Container>& root, const std::vector<std::string>& layerNames,
        const std::vector<std::string>& excludedFromVisibilityChecks = {});
    /// Empties every layer: for a restart.
    void reset();

    // Screens belong to their layer until they are popped. A layer that does not exist takes none.

    void pushScreen(std::string_view layerName, const Ref<ScreenBase>& screen, ScreenCallbacks callbacks = {});
    /// Under all others of the layer: it shows once they are gone.
    void queueScreen(std::string_view layerName, const Ref<ScreenBase>& screen, ScreenCallbacks callbacks = {});
    /// The given screen, or the current one. With Then::keep it comes back intact and can be pushed again.
    void popScreen(std::string_view layerName, const Ref<ScreenBase>& screen = nullptr, Then then = Then::dispose);
    /// Of one layer, or of all.
    void popAllScreens(std::string_view layerName = "", Then then = Then::dispose);
    /// In place of the current screen, which is disposed.
    void swapScreen(std::string_view layerName, const Ref<ScreenBase>& screen, ScreenCallbacks callbacks = {});
    /// In place of any screen of the layer. False when `fromScreen` is not there: then nothing changes.
    bool swapWithScreen(std::string_view layerName, const Ref<ScreenBase>& fromScreen, const Ref<ScreenBase>& toScreen,
        ScreenCallbacks callbacks = {});

    /// Takes all touches of the layers below the blocker layer away, with a visible backdrop or without.
    void enableTouchLock(bool isVisible = true);
    void disableTouchLock();

    /// None for a name that is no layer.
    Ref<ScreenLayer> getLayer(std::string_view name) const;
    Ref<ScreenBase> getCurrentScreen(std::string_view layerName) const;
    /// Empty when no layer shows anything.
    std::string getTopLayerName() const;

    // Screens by their class, whatever derives from it included. Scripts name the class by its ClassInfo.

    /// The topmost one of the layer, or none.
    template <class T> Ref<T> getScreenWithClass(std::string_view layerName) const
    {
        std::vector<Ref<T>> all = getAllScreensWithClass<T>(layerName);
        return all.empty() ? nullptr : all.front();
    }
    /// The topmost first.
    template <class T> std::vector<Ref<T>> getAllScreensWithClass(std::string_view layerName) const
    {
        return only<T>(screensOf(layerName));
    }
    /// Also true while the screen is covered or queued.
    template <class T> bool screenClassIsEnqueued() const { return !only<T>(screensOf()).empty(); }
    bool screenClassIsEnqueued(const ClassInfo& type) const;
    enum class Among { current, revealed };
    template <class T> bool isScreenClassVisible(Among among = Among::current) const
    {
        return std::ranges::any_of(only<T>(currentScreens()),
            [among](const auto& screen) { return among == Among::current || screen->revealed(); });
    }
    bool isScreenClassVisible(const ClassInfo& type, Among among = Among::current) const;

    /// The stage, in points.
    Rectangle bounds() const;
    /// From the space of the root, under which all layers stand.
    Matrix getTransformMatrixFromRoot(const DisplayObject& element) const;
    /// The whole stage, or a part of it in pixels. With an object it shows only that one, on black.
    device::Image getScreenshotBitmapData(
        const Ref<DisplayObject>& object = nullptr, std::optional<Rectangle> clip = {});

    void update(double millis) override;

protected:
    void onDispose() override;

private:
    template <class T> static std::vector<Ref<T>> only(const std::vector<Ref<ScreenBase>>& screens)
    {
        std::vector<Ref<T>> all;
        for (const Ref<ScreenBase>& screen : screens)
            if (Ref<T> typed = as<T>(screen))
                all.push_back(typed);
        return all;
    }
    /// Sets the screen's layer and sees to the callbacks. None when there is no such layer.
    Ref<ScreenLayer> prepare(std::string_view layerName, const Ref<ScreenBase>& screen, ScreenCallbacks& callbacks);
    /// The topmost first; of all layers when no name is given.
    std::vector<Ref<ScreenBase>> screensOf(std::string_view layerName = "") const;
    std::vector<Ref<ScreenBase>> currentScreens() const;
    void onResize();
    void onScreenOn(ScreenLayer& layer, const Ref<ScreenBase>& screen);
    void onScreenOff(ScreenLayer& layer, const Ref<ScreenBase>& screen);
    void refreshTopLayer();
    static void setRevealed(const Ref<ScreenBase>& screen, bool isRevealed);
    void announceLayer(std::string_view event, const Ref<ScreenLayer>& layer);
    void updateModal();
    void showOneDialog();

    Ref<Container> _root;
    std::vector<Ref<ScreenLayer>> _layers; // The top one first.
    std::vector<std::string> _excludedLayers;
    Ref<ScreenLayer> _topLayer;
    bool _modalVisible = true;
};

} // namespace corvex
