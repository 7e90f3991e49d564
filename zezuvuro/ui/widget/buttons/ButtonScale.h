#pragma once

#include "corvex/ui/widget/ButtonBase.h"
#include "stage/Tween.h"

namespace zezuvuro {

using namespace corvex;

/// Eases a button to the scale of its state. A button without a pivot keeps its middle in place meanwhile, so that
/// layouts and code can go on placing it by its corner.
///
/// Layout keys of the button: "upScale" (1), "downScale" (0.9), "hoverScale" (1.1), "animateSpeedInSeconds" (0.2).
class ButtonScale {
public:
    explicit ButtonScale(ButtonBase& button) : _button(button) {}

    void read(const Value& itemDescriptor, double multiplier = 1);
    /// For the up, hover and down states. Starts from the present scale.
    void easeTo(ButtonBase::State state);
    /// For a button that is disabled or selected under the finger, and would otherwise stay small.
    void endPress();
    void stop();

private:
    void keepMiddle();

    ButtonBase& _button;
    double _upScale = 1;
    double _downScale = 0.9;
    double _hoverScale = 1.1;
    double _seconds = 0.2;
    Ref<Tween> _tween;
    bool _isPressed = false;
    bool _movesPivot = false;
};

} // namespace zezuvuro
