#pragma once

#include "corvex/puppeteer/components/IComponent.h"
#include "corvex/ui/SpriteBase.h"

namespace corvex {

/// An empty sprite that moves with the puppet: a place to put something, or to measure where something belongs.
/// What the game puts into it stays there whatever the puppet plays.
class ContainerComponent : public SpriteBase, public IComponent {
public:
    Matrix transformMatrix() const override { return transformationMatrix(); }
    void setTransformMatrix(const Matrix& matrix) override { setTransformationMatrix(matrix); }
    /// What the last keyframe multiplies the colours of its content by.
    Color color() const override { return colorMultiplier() & white; }
    /// Tints its own picture, if it was given one. The colours of a container are those of its keyframes.
    void setColor(Color color) override { SpriteBase::setColor(color); }
    Color colorOffset() const override { return addColor(); }
    void setColorOffset(Color color) override { setAddColor(color); }

    void applyFrame(const AnimationFrame* frame) override;
};

} // namespace corvex
