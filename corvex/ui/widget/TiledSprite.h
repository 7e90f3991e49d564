#pragma once

#include "corvex/ui/SpriteBase.h"

namespace corvex {

/// Covers a rectangle with one texture, over and over, on a ground of "bgColor" ("#AARRGGBB"). The size is "fillWidth"
/// by "fillHeight" in points, or "percentWidth" and "percentHeight" of the parent or the screen, or "repeatX" by
/// "repeatY" textures. "color" tints the texture.
class TiledSprite : public SpriteBase {
public:
    TiledSprite() { _readsAsset = false; }

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    const Ref<Image>& tiledImage() const { return _tiledImage; }
    int fillWidth() const { return _fillWidth; }
    int fillHeight() const { return _fillHeight; }
    void setFillWidth(int fillWidth);
    void setFillHeight(int fillHeight);
    /// How many textures are needed; the last one may be cut.
    int repeatX() const { return _repeatX; }
    int repeatY() const { return _repeatY; }
    void setRepeatX(double repeatX);
    void setRepeatY(double repeatY);

protected:
    void onDispose() override;

    Ref<Image> _tiledImage;
    Ref<Quad> _bgQuad;
    int _fillWidth = 0;
    int _fillHeight = 0;
    int _repeatX = 1;
    int _repeatY = 1;

private:
    void readFill(const Value& itemDescriptor);
    void fill();
};

} // namespace corvex
