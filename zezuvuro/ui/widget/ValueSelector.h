#pragma once

#include "corvex/ui/widget/ButtonBase.h"

namespace zezuvuro {

using namespace corvex;

/// Picks a whole number between two bounds. A tap on minus or plus takes a small step; holding repeats medium steps
/// faster and faster, and then big ones. Layout "valueSelector".
///
/// Children: "labelContainer" with its "label", and the buttons "minus", "plus", "minimum" and "maximum".
/// Layout key: "labelPrefix".
class ValueSelector : public SpriteBase {
public:
    /// Dispatched after each step of the player, even if a bound kept the value. The data is {"initial": the value
    /// before}.
    static constexpr const char* VALUE_CHANGED = "VALUE_CHANGED";

    // Milliseconds between repeated steps.
    static constexpr int UPDATE_INTERVAL_MAX = 300;
    static constexpr int UPDATE_INTERVAL_DECREMENT = 50;
    static constexpr int UPDATE_INTERVAL_MIN = 50;

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    int value() const { return _value; }
    /// Clamps the value to the bounds. Dispatches nothing.
    void setValue(int value);
    int minValue() const { return _minValue; }
    int maxValue() const { return _maxValue; }
    /// If the minimum exceeds the maximum, the maximum counts.
    void setMinValue(int minValue);
    void setMaxValue(int maxValue);
    /// The value 0, no bounds, and the steps 1, 1 and 2.
    void reset();
    /// A disabled selector takes no touches and shows no number.
    void setEnabled(bool isEnabled);

    int smallStep = 1;
    int mediumStep = 1;
    int bigStep = 2;

    void onUpdateBeforeChildren(double millis) override;

private:
    void onButtonTouched(Event& event);
    void act(int step);
    void playClick();
    void redraw();
    void release();

    Ref<SpriteBase> _labelContainer;
    Ref<ButtonBase> _minus, _plus, _min, _max;
    std::string _labelPrefix;
    int _value = 0;
    int _minValue = 0;
    int _maxValue = 0;
    bool _isEnabled = true;

    Ref<ButtonBase> _heldButton;
    Ref<Touch> _heldTouch;
    double _heldMillis = 0; // Since the last step.
    int _interval = UPDATE_INTERVAL_MAX;
    double _silentMillis = 0; // Until the next click may sound.
};

} // namespace zezuvuro
