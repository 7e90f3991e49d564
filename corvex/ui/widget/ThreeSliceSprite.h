#pragma once

#include "corvex/ui/SpriteBase.h"

namespace corvex {

/// A strip of any length whose two ends keep their size: bars, labels, ribbons.
///
/// With the layout key "sliceAsset" it is one picture that stretches from the pixel "sliceStart" to "sliceEnd". Without
/// it the layout brings the ends as children "borderLeft" and "borderRight" (top and bottom when "orientation" is
/// "vertical"), and the sprite's own picture, if there is one, fills the room between them.
class ThreeSliceSprite : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// Size in the parent. A sliced picture gets no shorter than its ends.
    void setWidth(double width) override;
    void setHeight(double height) override;
    /// Tints the sliced picture, or the one between the pieces.
    void setColor(Color color) override;
    Color color() const;

    /// The room between the ends. Empty for a sliced picture.
    const Rectangle& innerBounds() const { return _innerBounds; }

protected:
    /// Puts the pieces to their places.
    virtual void positionSections();
    bool isHorizontal() const;

    Ref<Image> _scaleThreeImage; ///< Null for a strip of pieces.
    Ref<SpriteBase> _borderLeft;
    Ref<SpriteBase> _borderRight;
    double _maxWidth = 0; ///< What the pieces are laid out for.
    double _maxHeight = 0;
    double _minWidth = 0; ///< Of the sliced picture.
    double _minHeight = 0;
    Rectangle _innerBounds;
    std::string _orientation;

private:
    void makeSlicedImage(const Value& itemDescriptor, const std::string& asset);
    void fitImage();
};

} // namespace corvex
