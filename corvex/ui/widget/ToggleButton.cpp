#include "corvex/ui/widget/ToggleButton.h"

#include "corvex/Corvex.h"

namespace corvex {

void ToggleButton::toggle(bool value)
{
    _value = value;
    if (value)
        setDownState();
    else
        setUpState();
}

void ToggleButton::showValue()
{
    if (_enabled && _state != (_value ? STATE_DOWN : STATE_UP))
        toggle(_value);
}

void ToggleButton::letGo()
{
    forgetPress();
    showValue();
}

void ToggleButton::onTouch(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*this);
    _currentTouch = touch;
    if (!touch || (_state == STATE_DOWN && !_triggerOnDownState))
        return showValue();

    switch (touch->phase()) {
    case TouchPhase::began:
        beginPress(*touch);
        _carriedFrom = carriedPoint();
        if (canTrigger(*touch)) {
            toggle(!_value);
            playPressButtonSound();
            dispatch(triggered);
        }
        break;
    case TouchPhase::hover:
        if (_state != STATE_HOVER && !Corvex::properties().isMobile && !_isMouseDown
            && !(_radioButtonBehaviour && _value))
            setHoverState();
        break;
    case TouchPhase::moved: noteMovement(_carriedFrom, carriedPoint()); break;
    case TouchPhase::ended: {
        noteMovement(_carriedFrom, carriedPoint()); // After a quick flick the list has moved since the last movement.
        const bool isTap = _isMouseDown && !touch->isCancelled() && isMouseOverButton(*touch);
        _isMouseDown = false;
        if (!isTap)
            return showValue();
        if (canTrigger(*touch)) {
            toggle(!_value);
            playReleaseButtonSound();
            dispatch(triggered);
        }
        break;
    }
    case TouchPhase::stationary: break;
    }
}

bool ToggleButton::canTrigger(const Touch& touch) const
{
    return !(_radioButtonBehaviour && _value) && TextButtonBase::canTrigger(touch);
}

} // namespace corvex
