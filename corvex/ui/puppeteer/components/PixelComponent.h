#pragma once

#include "corvex/puppeteer/components/IComponent.h"
#include "stage/Quad.h"

namespace corvex {

/// A square of one colour around the point that keyframes place. Keyframes fade it, but do not change its colour.
class PixelComponent : public Quad, public IComponent {
public:
    /// A side is 1 / scale long. With a scale of 0 the square is invisible.
    PixelComponent(double scale, Color color) : Quad(sideOf(scale), sideOf(scale), color & white), _side(sideOf(scale))
    {
    }

    Matrix transformMatrix() const override { return transformationMatrix(); }
    void setTransformMatrix(const Matrix& matrix) override { setTransformationMatrix(matrix); }
    Color color() const override { return Quad::color(); }
    void setColor(Color color) override { Quad::setColor(color); }
    Color colorOffset() const override { return addColor(); }
    void setColorOffset(Color color) override { setAddColor(color); }

    void applyFrame(const AnimationFrame* frame) override;

private:
    static double sideOf(double scale) { return scale == 0 ? 0 : 1 / scale; }

    double _side;
};

} // namespace corvex
