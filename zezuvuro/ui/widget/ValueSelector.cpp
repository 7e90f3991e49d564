#include "zezuvuro/ui/widget/ValueSelector.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/NumberUtils.h"
#include "device/Sound.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"

#include <limits>

namespace zezuvuro {

void ValueSelector::setupFromLayout(const Value& itemDescriptor)
{
    _labelPrefix = LayoutUtil::getStringValue(itemDescriptor, "labelPrefix");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void ValueSelector::init()
{
    SpriteBase::init();
    _labelContainer = requireLayoutItem<SpriteBase>("labelContainer");
    _minus = requireLayoutItem<ButtonBase>("minus");
    _plus = requireLayoutItem<ButtonBase>("plus");
    _min = requireLayoutItem<ButtonBase>("minimum");
    _max = requireLayoutItem<ButtonBase>("maximum");
    for (const Ref<ButtonBase>& button : {_minus, _plus, _min, _max})
        button->listen(TouchEvent::touched, method<&ValueSelector::onButtonTouched>(this));
    reset();
}

void ValueSelector::reset()
{
    release();
    smallStep = mediumStep = 1;
    bigStep = 2;
    _minValue = std::numeric_limits<int>::min();
    _maxValue = std::numeric_limits<int>::max();
    setValue(0);
}

void ValueSelector::setValue(int value)
{
    _value = std::min(_maxValue, std::max(_minValue, value));
    redraw();
}

void ValueSelector::setMinValue(int minValue)
{
    _minValue = minValue;
    setValue(_value);
}

void ValueSelector::setMaxValue(int maxValue)
{
    _maxValue = maxValue;
    setValue(_value);
}

void ValueSelector::setEnabled(bool isEnabled)
{
    _isEnabled = isEnabled;
    if (!isEnabled)
        release();
    for (const Ref<ButtonBase>& button : {_minus, _plus, _min, _max})
        button->setTouchable(isEnabled);
    _labelContainer->setVisible(isEnabled);
    redraw();
}

void ValueSelector::redraw()
{
    _labelContainer->requireLayoutItem<TextField>("label")->setText(_labelPrefix + NumberUtils::formatNumber(_value));
    _labelContainer->setPivotXPercent(_labelContainer->pivotXPercent());
    _minus->setEnabled(_isEnabled && _value > _minValue);
    _plus->setEnabled(_isEnabled && _value < _maxValue);
    _min->setEnabled(_isEnabled && _value != _minValue);
    _max->setEnabled(_isEnabled && _value != _maxValue);
}

void ValueSelector::onButtonTouched(Event& event)
{
    const auto button = as<ButtonBase>(event.currentTarget());
    const auto& touches = static_cast<TouchEvent&>(event);
    if (button == _heldButton && touches.touch(*button, TouchPhase::ended))
        return release();
    const Ref<Touch> touch = touches.touch(*button, TouchPhase::began);
    if (!touch || _heldButton)
        return;
    _heldButton = button;
    _heldTouch = touch;
    _heldMillis = 0;
    _interval = UPDATE_INTERVAL_MAX;
    act(smallStep);
}

void ValueSelector::release()
{
    _heldButton = nullptr;
    _heldTouch = nullptr;
}

void ValueSelector::onUpdateBeforeChildren(double millis)
{
    SpriteBase::onUpdateBeforeChildren(millis);
    _silentMillis -= millis;
    // The end of a touch does not reach a selector that was off the stage at that moment.
    if (_heldTouch && (_heldTouch->phase() == TouchPhase::ended || !stage()))
        release();
    if (_heldButton != _minus && _heldButton != _plus)
        return;
    _heldMillis += millis;
    if (_heldMillis < _interval)
        return;
    const int step = _interval == UPDATE_INTERVAL_MIN ? bigStep : mediumStep;
    _heldMillis = 0;
    _interval = std::max(UPDATE_INTERVAL_MIN, _interval - UPDATE_INTERVAL_DECREMENT);
    act(step);
}

/// Does what the held button stands for.
void ValueSelector::act(int step)
{
    const int initial = _value;
    if (_heldButton == _min || _heldButton == _max) {
        setValue(_heldButton == _min ? _minValue : _maxValue);
    } else {
        const std::int64_t stepped = _value + (_heldButton == _plus ? 1 : -1) * std::int64_t{step};
        setValue(static_cast<int>(std::clamp<std::int64_t>(stepped, std::min(_minValue, _maxValue), _maxValue)));
        if (_value != initial)
            playClick();
    }
    dispatch(VALUE_CHANGED, Value::record({{"initial", initial}}));
}

void ValueSelector::playClick()
{
    if (_silentMillis > 0)
        return;
    if (const auto sound = playEffect(ZeZuvuroSounds::buttonSubClick))
        _silentMillis = 0.6 * sound->lengthMillis();
}

} // namespace zezuvuro
