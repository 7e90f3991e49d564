#pragma once

#include "base/Callback.h"
#include "corvex/core/Runtime.h"

#include <string>
#include <vector>

namespace device {
struct FailedFile;
}
namespace stage {
class DisplayObject;
}

namespace corvex {

class LayoutData;
class ScreenBase;

/// The callbacks of a preload.
struct PreloadCallbacks {
    Callback<> onLoaded = {};               ///< All layouts can be built. Called at once when nothing had to be loaded.
    Callback<void(double)> onProgress = {}; ///< From 0 to 1. Only the latest preload reports it.
    /// The preload is over and holds nothing any more. Without it the failure is an uncaught one.
    Callback<void(const std::vector<device::FailedFile>&)> onError = {};
};

/// The way into the layouts: loads what they need, and builds screens and other trees from them.
///
///     screens->pushScreen(ScreenManager::SCREEN_LAYER_DIALOG, layouts->createScreen("levelUpDialog"), …);
///
/// Layouts count their holders. A preload holds each of its layouts until decrementLayoutReferences(); whatever is
/// built from one holds it until it is disposed. When the last built tree goes and the layout has no other holder, its
/// files are given back, and the next who opens it loads them again.
class LayoutManager : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<LayoutManager> instance() { return Runtime::current().service<LayoutManager>(); }

    void preload(const std::vector<std::string>& names, PreloadCallbacks callbacks);
    /// With all layouts that are parts of it.
    bool isLayoutPreloaded(std::string_view name) const;
    /// Releases what a preload of this name holds. Unloads nothing.
    void decrementLayoutReferences(std::string_view name);

    /// A screen that is complete, or a ProxyScreen that loads the layout and then puts the real one in its place. None
    /// when the layout describes no screen.
    Ref<ScreenBase> createScreen(const std::string& name);
    /// Its files must be loaded. None when the root item cannot be made.
    Ref<stage::DisplayObject> createLayout(std::string_view name);

    /// Makes the next opening load the layout again. A name that was preloaded several times needs as many calls.
    void unloadLayout(std::string_view name);
    /// Whatever was preloaded, and how often: called when the layout has no holder any more.
    void forgetLayout(std::string_view name);

protected:
    void onDispose() override;

private:
    struct Request : Object {
        std::vector<Ref<LayoutData>> layouts; // Each as often as it is held.
        PreloadCallbacks callbacks;
    };

    bool hasFilesOf(const LayoutData& layout) const;
    void loadFilesOf(const Ref<LayoutData>& layout, const Ref<Request>& request);
    void onLayoutLoaded(const std::string& name);
    void onLoadFailed(const Ref<Request>& request, const std::vector<device::FailedFile>& failed);
    void reportProgress(double progress);

    std::vector<Ref<Request>> _loadingLayouts;
    std::vector<std::string> _loadedLayouts;
    // Of the latest request.
    Callback<void(double)> _layoutsLoadProgressCallback;
    int _totalLayouts = 0;
    int _preLoadLoadedLayoutCount = 0;
};

} // namespace corvex
