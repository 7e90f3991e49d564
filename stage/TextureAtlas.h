#pragma once

#include "stage/Texture.h"

#include "base/OrderedMap.h"

#include <vector>

namespace stage {

/// Many small pictures in one texture, by name. Disposing it disposes the texture.
class TextureAtlas : public Object {
public:
    /// `description` is XML: a "TextureAtlas" with a "SubTexture" for each picture. Sizes in it are in pixels.
    /// With outlined="true" on the first, each picture gets its Outline.
    TextureAtlas(const Ref<Texture>& texture, std::string_view description);

    const Ref<Texture>& texture() const { return _texture; }
    /// None when there is no picture of that name.
    Ref<Texture> getTexture(std::string_view name) const;
    /// Those whose names begin with the prefix, in the order of their names.
    std::vector<Ref<Texture>> getTextures(std::string_view prefix = "") const;
    std::vector<std::string> getNames(std::string_view prefix = "") const;

protected:
    void onDispose() override;

private:
    Ref<Texture> _texture;
    OrderedMap<Ref<Texture>> _parts;
};

} // namespace stage
