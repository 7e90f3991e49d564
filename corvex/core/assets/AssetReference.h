#pragma once

#include "corvex/core/Runtime.h"

namespace stage {
class Texture;
}

namespace corvex {

class AssetStore;

/// The text of a description that other things are made from: of an atlas, a bitmap font, a particle system.
struct XmlFile final : Object {
    explicit XmlFile(std::string content) : text(std::move(content)) {}
    const std::string text;
};

/// A loaded asset and the number of its users.
///
/// Code that shows or plays an asset takes its reference with AssetManager::getAssetReference() and gives it back with
/// decrementReference(), at the latest when it is disposed. The last one to do so unloads the asset. That empties the
/// reference: it gives nothing any more, and cannot unload what is loaded under its name later. A texture lives on for
/// as long as something draws with it.
class AssetReference final : public Object {
public:
    /// What becomes of an asset without users.
    enum class Unused { unload, keep };

    AssetReference(std::string name, Ref<Object> asset, WeakRef<AssetStore> store)
        : _name(std::move(name)), _asset(asset), _store(store)
    {
    }

    /// The cleaned path of the asset. A sprite of an atlas is held through the atlas.
    const std::string& name() const { return _name; }
    /// A Texture, a TextureAtlas, a Sound, …
    const Ref<Object>& asset() const { return _asset; }
    int count() const { return _count; }

    void incrementReference() { ++_count; }
    /// With Unused::keep the asset stays loaded without users: for pictures that may be shown again soon.
    void decrementReference(Unused unused = Unused::unload);

    /// Takes the name that the reference was asked for with: that of a sprite where the asset is an atlas.
    /// Nothing when there is no such sprite, and for assets of other kinds.
    Ref<stage::Texture> getTexture(std::string_view name) const;
    Ref<XmlFile> getParticleSystem() const { return as<XmlFile>(_asset); }

private:
    friend class AssetStore;

    std::string _name;
    Ref<Object> _asset;
    WeakRef<AssetStore> _store;
    int _count = 0;
};

} // namespace corvex
