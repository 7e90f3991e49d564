#include "corvex/core/assets/AssetReference.h"

#include "corvex/core/assets/AssetStore.h"
#include "stage/TextureAtlas.h"

namespace corvex {

void AssetReference::decrementReference(Unused unused)
{
    --_count;
    if (_count > 0 || unused == Unused::keep || !_asset)
        return;
    if (Ref<AssetStore> store = _store.lock())
        store->unload(this);
}

Ref<stage::Texture> AssetReference::getTexture(std::string_view name) const
{
    if (Ref<stage::TextureAtlas> atlas = as<stage::TextureAtlas>(_asset))
        return atlas->getTexture(name.substr(name.rfind(':') + 1)); // Without the atlas, if that is named as well.
    return as<stage::Texture>(_asset);
}

} // namespace corvex
