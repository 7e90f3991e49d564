/*
 * Shows a number as text and lets it run to a new value over a fixed time. setValue() starts a
 * tween from 0 to 1 whose steps pass through setCountedPart() to show(), and onCounted() closes
 * the count. show() also notes the number on display, so a count that is cut short goes on from
 * there.
 */
#include "corvex/ui/widget/AnimatedNumber.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/NumberUtils.h"
#include "stage/Tween.h"

#include <cmath>

namespace corvex {

void AnimatedNumber::setupFromLayout(const Value& itemDescriptor)
{
    _secondsPerChange = LayoutUtil::getNumberValue(itemDescriptor, "secondsPerChange", 1);
    TextField::setupFromLayout(itemDescriptor);
}

void AnimatedNumber::onDispose()
{
    cancelCount();
    TextField::onDispose();
}

void AnimatedNumber::setValue(double value)
{
    cancelCount();
    _visibleValue = _unformattedValue;
    _value = value;
    // Written this way round so that not-a-number, the value before a layout is read, jumps too.
    if (!(_secondsPerChange > 0))
        return stop();
    _countedPart = 0;
    _valueTween = make<Tween>(this, _secondsPerChange);
    _valueTween->animate<&AnimatedNumber::countedPart, &AnimatedNumber::setCountedPart>(1);
    _valueTween->setOnComplete(method<&AnimatedNumber::onCounted>(this));
    addAnimatable(_valueTween);
}

void AnimatedNumber::setInitialValue(double value)
{
    cancelCount();
    show(value);
}

void AnimatedNumber::stop()
{
    cancelCount();
    show(_value);
}

void AnimatedNumber::cancelCount()
{
    if (Ref<Tween> tween = std::exchange(_valueTween, nullptr)) {
        removeAnimatable(tween);
        tween->dispose();
    }
}

void AnimatedNumber::setCountedPart(double part)
{
    _countedPart = part;
    // Rounding up makes whole steps: from 10 to 15 at part 0.3 the way is 1.5, so 12 shows.
    show(_visibleValue + std::ceil((_value - _visibleValue) * part));
}

void AnimatedNumber::onCounted()
{
    // Cleared before the announcement, as a listener may call setValue() and start another tween.
    // The exact value is shown once more because rounding can overshoot: a count from 0 to 2.5
    // arrives at 3.
    _valueTween = nullptr;
    show(_value);
    dispatch(complete);
}

void AnimatedNumber::setFormatting(const Value& formatting)
{
    const bool isWhole =
        formatting.isRecord() && formatting.has("decimalSeparator") && formatting.has("fractionalDigits");
    _formatting = isWhole ? formatting : Value();
}

void AnimatedNumber::show(double number)
{
    _unformattedValue = number;
    if (_formatting.isNothing())
        setText(numberToText(number));
    else
        setText(NumberUtils::formatNumber(
            number, toText(_formatting["decimalSeparator"]), toInt(_formatting["fractionalDigits"])));
}

} // namespace corvex
