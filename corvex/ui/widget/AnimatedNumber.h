#pragma once

#include "corvex/ui/widget/TextField.h"

namespace stage {
class Tween;
}

namespace corvex {

/// A number that counts to its new value instead of jumping there, with the sprite's ticks. Without a layout it
/// jumps all the same.
class AnimatedNumber : public TextField {
public:
    /// Announced on the field when a count has reached its end. Not after a jump or a count that was stopped.
    static constexpr const char* complete = "complete";

    void setupFromLayout(const Value& itemDescriptor) override;

    /// The target of the present or the last count.
    double value() const { return _value; }
    virtual void setValue(double value);
    /// Shows a number at once. value() stays: a later stop() comes back to it.
    virtual void setInitialValue(double value);
    /// Ends the count and shows the value.
    virtual void stop();
    /// {"decimalSeparator": ".", "fractionalDigits": 2} writes numbers as the player's language does. Anything that
    /// lacks one of these writes them plainly.
    virtual void setFormatting(const Value& formatting);

protected:
    void onDispose() override;

    double _secondsPerChange = notANumber;
    double _value = 0;
    double _unformattedValue = 0; ///< What shows now.
    double _visibleValue = 0;     ///< Where the count began.
    Ref<Tween> _valueTween;
    Value _formatting;

private:
    double countedPart() const { return _countedPart; }
    void setCountedPart(double part);
    void onCounted();
    void cancelCount();
    void show(double number);

    double _countedPart = 0; // Of the way, 0 to 1.
};

} // namespace corvex
