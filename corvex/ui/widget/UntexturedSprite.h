#pragma once

#include "corvex/ui/SpriteBase.h"

namespace corvex {

/// The base of sprites that show a rectangle of plain colours. Their size is the rectangle's. What needs a picture
/// throws.
class UntexturedSprite : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

    const Ref<Quad>& quad() const { return _quad; }
    void setWidth(double width) override;
    void setHeight(double height) override;

    void setImage(const std::string& imageName) override;
    void setHFlip(bool isFlipped) override;
    void setVFlip(bool isFlipped) override;
    void tileUV(double u, double v) override;
    void setTextureCoords(const Rectangle& coords) override;

protected:
    UntexturedSprite(double width, double height);

    Ref<Quad> _quad;

private:
    [[noreturn]] void throwInvalid(std::string_view function) const;
};

} // namespace corvex
