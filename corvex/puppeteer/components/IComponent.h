#pragma once

#include "corvex/puppeteer/Animation.h"

namespace corvex {

/// A part of a puppet: a display object that the keyframes of its track place, colour, show and hide.
///
/// What keyframes do not have belongs to the game and stays: the tint and the texture of a sprite, the alpha of all
/// kinds but pixels and inner puppets, and what was put into a container.
class IComponent {
public:
    /// Of its track in the current animation.
    int index() const { return _index; }
    void setIndex(int index) { _index = index; }
    /// Components on higher ones are drawn in front. Each visible keyframe sets it.
    int layer() const { return _layer; }
    void setLayer(int layer) { _layer = layer; }

    virtual Matrix transformMatrix() const = 0;
    virtual void setTransformMatrix(const Matrix& matrix) = 0;
    virtual Color color() const = 0;
    virtual void setColor(Color color) = 0;
    /// What is added to the colours, as the last keyframe has it.
    virtual Color colorOffset() const = 0;
    virtual void setColorOffset(Color color) = 0;

    /// Without a keyframe, or with one that hides the component, only that changes.
    virtual void applyFrame(const AnimationFrame* frame) = 0;

protected:
    ~IComponent() = default;

private:
    int _index = 0;
    int _layer = 0;
};

} // namespace corvex
