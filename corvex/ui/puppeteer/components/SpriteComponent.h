#pragma once

#include "corvex/puppeteer/components/IComponent.h"
#include "stage/Image.h"

namespace corvex {

/// A picture. The game may change its texture and tint it.
class SpriteComponent : public Image, public IComponent {
public:
    /// Keyframes place the offset, a point of the texture in parts of its size: 0.5, 0.5 is its middle.
    explicit SpriteComponent(const Ref<Texture>& texture, Point offset = {}, std::string tag = "")
        : Image(texture), _tag(std::move(tag)), _origin{offset.x * texture->width(), offset.y * texture->height()}
    {
    }

    const std::string& tag() const { return _tag; }

    Matrix transformMatrix() const override { return transformationMatrix(); }
    void setTransformMatrix(const Matrix& matrix) override { setTransformationMatrix(matrix); }
    /// The game's tint. Keyframes have a colour of their own, which is multiplied with it.
    Color color() const override { return Image::color(); }
    void setColor(Color color) override { Image::setColor(color); }
    Color colorOffset() const override { return addColor(); }
    void setColorOffset(Color color) override { setAddColor(color); }

    void applyFrame(const AnimationFrame* frame) override;

private:
    std::string _tag;
    Point _origin;
};

} // namespace corvex
