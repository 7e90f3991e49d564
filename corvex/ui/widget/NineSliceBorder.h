#pragma once

#include "corvex/ui/SpriteBase.h"

namespace corvex {

/// A frame or panel of any size whose corners keep theirs.
///
/// With the layout key "sliceAsset" it is one picture, of which "slices" is the part that stretches. Without it the
/// layout brings eight children for the corners and edges, "borderTopLeft" and so on, and the sprite's own picture, if
/// there is one, fills the middle.
class NineSliceBorder : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void setWidth(double width) override;
    void setHeight(double height) override;
    /// Tints the sliced picture; a border of pieces stays as it is.
    void setColor(Color color) override;
    void setImage(const std::string& imageName) override;

    /// Where the content goes. Of a sliced picture these are its "slices", in points of the texture, at any size.
    const Rectangle& innerBounds() const { return _innerBounds; }
    /// Null for a border of pieces.
    const Ref<Image>& scaleNineImage() const { return _scaleNineImage; }

protected:
    /// Puts the pieces to their places around the inner bounds.
    virtual void positionBorder();
    /// Fits the picture in the middle into the inner bounds.
    virtual void tileImage();

    Ref<Image> _scaleNineImage;
    Ref<SpriteBase> _borderTopLeft;
    Ref<SpriteBase> _borderTop;
    Ref<SpriteBase> _borderTopRight;
    Ref<SpriteBase> _borderLeft;
    Ref<SpriteBase> _borderRight;
    Ref<SpriteBase> _borderBottomLeft;
    Ref<SpriteBase> _borderBottom;
    Ref<SpriteBase> _borderBottomRight;
    double _maxWidth = 0; ///< What the pieces are laid out for.
    double _maxHeight = 0;
    Rectangle _innerBounds;
    Rectangle _overdraw; ///< Added to the inner bounds for the picture in the middle.

private:
    void findPieces();
    void makeSlicedImage(const Value& itemDescriptor, const std::string& asset);
};

} // namespace corvex
