#pragma once

#include "corvex/core/assets/AssetBundle.h"
#include "corvex/core/assets/AssetStore.h"
#include "corvex/core/assets/cache/AssetCacheManager.h"

namespace corvex {

class AssetLoader;
class TextureReloader;

/// The callbacks of a load. It ends exactly once: with onLoaded, or with onError and all that failed.
struct LoadCallbacks {
    Callback<> onLoaded = {}; ///< Every asset is in the store. Called at once when they were there already.
    Callback<void(const std::vector<device::FailedFile>&)> onError = {};
    Callback<void(double)> onProgress = {}; ///< From 0 to 1.
    int maxConnections = 3;
};

/// The content of a file that has arrived, as it was decoded.
struct AssetContent {
    std::string_view bytes;
    device::Image* image = nullptr;
    Ref<device::Sound> sound = nullptr;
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

    static constexpr int ASSETS_TO_PROCESS_PER_PASS = 25;

    /// Has to come before the first load.
    void initialize(bool createMipmaps = false);

    /// Disposing the load cancels it, and its callbacks with it.
    Ref<AssetLoader> load(const Ref<Object>& caller, const AssetBundle& assets, LoadCallbacks callbacks = {});
    /// Cancels every load of this caller.
    void unRegisterLoad(const Ref<Object>& caller);

    /// The files on the device, and their downloads.
    const Ref<AssetCacheManager>& cacheManager() const { return _cacheManager; }

    /// Pixels for each point of the textures that are loaded now: what the chosen content scale says.
    static double scaleFactor();

protected:
    void onUnloaded(const AssetReference& reference) override;
    void onDispose() override;

private:
    friend class AssetLoader;

    /// An atlas or a font that waits for its picture.
    struct Description {
        std::string asset;
        Ref<XmlFile> xml;
        std::string font = {};                  ///< Its name; empty for an atlas.
        std::vector<std::string> textures = {}; ///< Any of these will do.
    };

    Asset makeAsset(const AssetBundleItem& item) const;

    // For the loads.
    Ref<AssetLoader> olderLoadOf(std::string_view name, const AssetLoader& than) const;
    void end(const Ref<AssetLoader>& load);
    void cancel(const Ref<AssetLoader>& load);
    void handOn(const AssetLoader& ended);

    /// Makes of a file what the game needs. Throws when it is damaged or of no use.
    void handleLoadedAsset(const Asset& asset, const AssetContent& content);
    Ref<stage::Texture> makeTexture(device::Image image) const;
    void addStaticData(const Asset& asset, std::string_view bytes);
    void addArchive(const Asset& asset, std::string_view bytes);
    void addDescription(const Asset& asset, std::string text);
    /// Makes the atlases and fonts whose pictures are there. Gives those that turned out to be damaged.
    std::vector<device::FailedFile> processDescriptions();
    void process(const Description& description, const std::string& textureName);

    Ref<AssetCacheManager> _cacheManager = make<AssetCacheManager>();
    Ref<TextureReloader> _textureReloader; // Only where the display does not bring textures back by itself.
    std::vector<Ref<AssetLoader>> _loads;  // In the order in which they began.
    bool _isLoading = false;
    std::vector<Description> _descriptions; // In the order in which they came.

    bool _isInitialized = false;
    bool _hasMipmaps = false;
};

} // namespace corvex
