#pragma once

#include "corvex/core/assets/AssetReference.h"

#include <functional>
#include <unordered_map>
#include <vector>

namespace stage {
class TextureAtlas;
}

namespace corvex {

/// What was made from asset files, by name. The name of an asset is its cleaned path; callers may give the path
/// as it stands in data. Loaded means: the finished object is here.
class AssetStore : public Object {
public:
    /// The number of the Error for an asset that is not loaded.
    static constexpr int ASSET_MANAGER_NULL_REFERENCE = 10000;

    /// The path with the folder of the chosen content scale in place of "<platform>", and with ".png" in place of
    /// ".atf" where compressed textures are off. A path that was asked for once keeps its answer.
    std::string getCleanedAssetPath(std::string_view path) const;

    /// Under exactly this name.
    bool isAssetLoaded(std::string_view name) const { return find(name) != nullptr; }
    /// The asset if it is one of that class: getAsset<PuppetData>(path).
    template <class T> Ref<T> getAsset(std::string_view path) const
    {
        const Ref<AssetReference> reference = find(getCleanedAssetPath(path));
        return reference ? as<T>(reference->asset()) : nullptr;
    }

    /// The reference of an asset, or of the first atlas that has a sprite of that name, with its count raised by one.
    /// Throws ASSET_MANAGER_NULL_REFERENCE when there is none.
    Ref<AssetReference> getAssetReference(std::string_view path);
    /// The references of all textures that getTextureNames() lists.
    std::vector<Ref<AssetReference>> getAssetReferences(std::string_view prefix = "");

    // A texture has a file of its own or is part of an atlas. Then it is found by its own name, "coin", or together
    // with the atlas, "assets/textures/ui.png:coin".
    bool hasTexture(std::string_view path) const;
    /// Logs an error and gives nothing when there is no such texture.
    Ref<stage::Texture> getTexture(std::string_view path) const;
    /// The textures with a file of their own whose names begin like this. With "atlas:prefix" the sprites of that
    /// atlas, or of all atlases when it is not loaded. In alphabetical order, so numbered frames need numbers of equal
    /// length.
    std::vector<std::string> getTextureNames(std::string_view prefix = "") const;
    std::vector<Ref<stage::Texture>> getTextures(std::string_view prefix = "") const;
    Ref<stage::Texture> getTextureFromUnknownAtlas(std::string_view path) const;

    bool hasAtlas(std::string_view name) const { return getAtlas(name) != nullptr; }
    Ref<stage::TextureAtlas> getAtlas(std::string_view name) const;
    int atlasCount() const { return static_cast<int>(_atlases.size()); }
    int puppetCount() const;

    /// Adds a finished asset; an existing one of the same name stays. Sprites of an atlas are then found by their own
    /// names. `description` is the asset that the atlas was made with, if it was loaded: it goes with the atlas.
    void addAsset(const std::string& name, const Ref<Object>& asset);
    void addTextureAtlas(const std::string& name, const Ref<stage::TextureAtlas>& atlas, std::string description = "");

    /// Unloads what is loaded of these, even while it is in use.
    void unloadAssets(const std::vector<std::string>& paths);

protected:
    Ref<AssetReference> find(std::string_view name) const;
    void unload(const Ref<AssetReference>& reference);
    /// Called for each asset that is unloaded.
    virtual void onUnloaded(const AssetReference&) {}
    void forgetCleanedPaths() { _cleanedPaths.clear(); }
    void onDispose() override;

private:
    friend class AssetReference;

    struct TextHash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    template <class T> using ByName = std::unordered_map<std::string, T, TextHash, std::equal_to<>>;

    struct Atlas {
        Ref<AssetReference> reference;
        Ref<stage::TextureAtlas> atlas;
        std::string description;
    };
    struct Sprite {
        Ref<stage::Texture> texture;
        Ref<stage::TextureAtlas> atlas;
    };

    [[noreturn]] void throwMissing(const std::string& name) const;
    Ref<stage::Texture> findTexture(std::string_view path) const;

    ByName<Ref<AssetReference>> _references;
    std::vector<Atlas> _atlases;
    ByName<Sprite> _sprites; // Of all atlases; for equal names, of the latest one.
    mutable ByName<std::string> _cleanedPaths;
};

} // namespace corvex
