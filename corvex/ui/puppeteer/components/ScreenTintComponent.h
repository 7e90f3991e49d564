#pragma once

#include "corvex/puppeteer/components/IComponent.h"
#include "corvex/ui/SpriteBase.h"

namespace corvex {

/// Colours the whole screen, wherever the puppet stands: with the colour multiplier of its keyframes plus their offset.
class ScreenTintComponent : public SpriteBase, public IComponent {
public:
    ScreenTintComponent();

    /// It has no place of its own.
    Matrix transformMatrix() const override { return {}; }
    void setTransformMatrix(const Matrix&) override {}
    Color color() const override { return _multiplier; }
    void setColor(Color color) override;
    Color colorOffset() const override { return _offset; }
    void setColorOffset(Color color) override;

    void applyFrame(const AnimationFrame* frame) override;

private:
    void recolor();

    Ref<Quad> _tint;
    Color _multiplier = 0;
    Color _offset = 0;
};

} // namespace corvex
