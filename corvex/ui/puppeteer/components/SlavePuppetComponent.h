#pragma once

#include "corvex/ui/puppeteer/Puppet.h"

namespace corvex {

/// A puppet in a puppet. The keyframes around it decide which frame of its first animation it shows.
class SlavePuppetComponent : public Puppet, public IComponent {
public:
    explicit SlavePuppetComponent(const Ref<PuppetData>& puppetData, std::vector<std::string> outerKeys = {})
        : Puppet(puppetData, std::move(outerKeys))
    {
    }

    Matrix transformMatrix() const override { return transformationMatrix(); }
    void setTransformMatrix(const Matrix& matrix) override { setTransformationMatrix(matrix); }
    // Kept so that they can be read back, but not drawn.
    Color color() const override { return _color; }
    void setColor(Color color) override { _color = color; }
    Color colorOffset() const override { return _colorOffset; }
    void setColorOffset(Color color) override { _colorOffset = color; }

    void applyFrame(const AnimationFrame* frame) override;

protected:
    void updateAnimationForTime(double millis) override;

private:
    int _keyframeFrame = 0;
    Color _color = white;
    Color _colorOffset = 0;
};

} // namespace corvex
