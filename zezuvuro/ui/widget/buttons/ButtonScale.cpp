#include "zezuvuro/ui/widget/buttons/ButtonScale.h"

#include "corvex/ui/layout/LayoutUtil.h"

namespace zezuvuro {

void ButtonScale::read(const Value& itemDescriptor, double multiplier)
{
    _upScale = LayoutUtil::getNumberValue(itemDescriptor, "upScale", _upScale) * multiplier;
    _downScale = LayoutUtil::getNumberValue(itemDescriptor, "downScale", _downScale) * multiplier;
    _hoverScale = LayoutUtil::getNumberValue(itemDescriptor, "hoverScale", _hoverScale) * multiplier;
    _seconds = LayoutUtil::getNumberValue(itemDescriptor, "animateSpeedInSeconds", _seconds);
}

void ButtonScale::easeTo(ButtonBase::State state)
{
    stop();
    _isPressed = state == ButtonBase::STATE_DOWN;
    const double scale = _isPressed ? _downScale : state == ButtonBase::STATE_HOVER ? _hoverScale : _upScale;
    if (_button.scaleX() == scale && _button.scaleY() == scale)
        return;
    if (state != ButtonBase::STATE_UP && _button.pivotX() == 0 && _button.pivotY() == 0)
        _movesPivot = true;
    _tween = make<Tween>(&_button, _seconds, _isPressed ? "easeOut" : "easeOutBack");
    _tween->scaleTo(scale);
    _tween->setOnUpdate({&_button, [this] { keepMiddle(); }});
    _button.addAnimatable(_tween);
}

void ButtonScale::keepMiddle()
{
    if (!_movesPivot || _button.scaleX() == 0)
        return;
    const Point middle = _button.getBounds(&_button).center();
    const double shift = 1 - _upScale / _button.scaleX();
    _button.setPivotX(middle.x * shift);
    _button.setPivotY(middle.y * shift);
    _movesPivot = _isPressed || shift != 0;
}

void ButtonScale::endPress()
{
    if (_isPressed)
        easeTo(ButtonBase::STATE_UP);
}

void ButtonScale::stop()
{
    if (_tween)
        _button.removeAnimatable(std::exchange(_tween, nullptr));
}

} // namespace zezuvuro
