#pragma once

#include "corvex/core/assets/AssetBundle.h"
#include "corvex/core/assets/AssetStore.h"

namespace corvex {

class AssetLoader;

/// Whom a load tells what. It ends exactly once: with onLoaded, or with onError and everything that failed.
struct LoadCallbacks {
    Callback<> onLoaded = {}; ///< Every asset is in the store. Called at once when they were there already.
    Callback<void(const std::vector<device::FailedFile>&)> onError = {};
    Callback<void(double)> onProgress = {}; ///< From 0 to 1.
    int maxConnections = 3;
};

/// Brings files into the game: textures, atlases, fonts, sounds, puppets, static data, archives of these.
///
///     own(AssetManager::instance()->load(this, {puppetPath}, {.onLoaded = method<&Plant::build>(this)}));
///
/// Loads overlap as they like: a file that is on its way for one of them is not fetched again for another.
class AssetManager final : public AssetStore {
public:
    static constexpr Life life = Life::untilFullRestart;
    static Ref<AssetManager> instance() { return Runtime::current().service<AssetManager>(); }

    /// Has to come before the first load.
    void initialize(bool createMipmaps = false);

    /// Disposing the load cancels it: then nobody is called.
    Ref<AssetLoader> load(const Ref<Object>& caller, const AssetBundle& assets, LoadCallbacks callbacks = {});
    /// Cancels every load of this caller.
    void unRegisterLoad(const Ref<Object>& caller);

    /// Pixels for each point of the textures that are loaded from now on.
    double scaleFactor() const { return _scaleFactor; }
    void setScaleFactor(double factor) { _scaleFactor = factor; }

private:
    double _scaleFactor = 1;
    bool _isInitialized = false;
    bool _hasMipmaps = false;
};

} // namespace corvex
