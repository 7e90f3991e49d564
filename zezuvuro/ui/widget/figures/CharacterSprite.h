#pragma once

#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

/// The picture of one character: a puppet, or a still image that stands on the sprite's origin.
///
/// Optional child: "sprite", which then holds the picture.
class CharacterSprite : public SpriteBase {
public:
    struct Pose {
        std::string animation;
        double scale = 1;
        bool isMirrored = false; ///< The picture covers the same place, but faces the other way.
    };

    void init() override;

    void setSpriteWithPuppet(std::string_view puppetFile, const Pose& pose);
    /// In place of the one that is shown, which is disposed.
    void setPuppet(const Ref<Puppet>& puppet) { _view->setPuppet(puppet); }
    /// Null until it is loaded.
    Ref<Puppet> puppet() const { return _view->puppet(); }
    const Ref<PuppetView>& view() const { return _view; }

    const std::string& textureName() const { return _spriteTextureName; }
    /// Loads the image first if it is a file that is not loaded.
    void setTextureName(const std::string& name);

protected:
    void onConstruct() override;

    Ref<PuppetView> _view;

private:
    void showTexture();

    Ref<SpriteBase> _sprite;
    std::string _spriteTextureName;
};

} // namespace zezuvuro
