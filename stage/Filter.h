#pragma once

#include "stage/Geometry.h"

#include "base/Object.h"

namespace stage {

using namespace base;

/// Changes how an object and all that is in it look. One filter may serve many objects.
class Filter : public Object {};

/// Takes away colour or light. Costs next to nothing.
class ColorFilter final : public Filter {
public:
    explicit ColorFilter(double saturation = 1, double brightness = 1)
        : _saturation(saturation), _brightness(brightness)
    {
    }

    /// 1 leaves the colours, 0 makes them grey.
    double saturation() const { return _saturation; }
    void setSaturation(double saturation) { _saturation = saturation; }
    /// 1 leaves the light, 0 is black.
    double brightness() const { return _brightness; }
    void setBrightness(double brightness) { _brightness = brightness; }

private:
    double _saturation;
    double _brightness;
};

/// Light around the object's outline.
class GlowFilter final : public Filter {
public:
    explicit GlowFilter(Color color = white, double alpha = 1, double blur = 5)
        : _color(color), _alpha(alpha), _blur(blur)
    {
    }

    Color color() const { return _color; }
    void setColor(Color color) { _color = color; }
    /// Strength: 0 shows no glow, above 1 the light stays dense farther out.
    double alpha() const { return _alpha; }
    void setAlpha(double alpha) { _alpha = alpha; }
    /// How many points it reaches out.
    double blur() const { return _blur; }
    void setBlur(double blur) { _blur = blur; }

private:
    Color _color;
    double _alpha;
    double _blur;
};

} // namespace stage
