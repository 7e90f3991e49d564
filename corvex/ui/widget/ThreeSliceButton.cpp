#include "corvex/ui/widget/ThreeSliceButton.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ThreeSliceSprite.h"

#include <cmath>

namespace corvex {

void ThreeSliceButton::setupFromLayout(const Value& itemDescriptor)
{
    _sliceWidth = LayoutUtil::getNumberValue(itemDescriptor, "width", notANumber);
    TextButtonBase::setupFromLayout(itemDescriptor);
}

void ThreeSliceButton::init()
{
    _upSlice = takeSlice("upSlice", _upWidth, _upHeight);
    if (!_upSlice)
        throw Error("You must specify a ThreeSlice called upSlice. The rest are optional.");
    _downSlice = takeSlice("downSlice", _downWidth, _downHeight);
    _hoverSlice = takeSlice("hoverSlice", _hoverWidth, _hoverHeight);
    _selectedSlice = takeSlice("selectedSlice", _selectedWidth, _selectedHeight);
    _disabledSlice = takeSlice("disabledSlice", _disabledWidth, _disabledHeight);
    TextButtonBase::init();
}

Ref<ThreeSliceSprite> ThreeSliceButton::takeSlice(std::string_view id, double width, double height) const
{
    Ref<ThreeSliceSprite> slice = findLayoutItem<ThreeSliceSprite>(id);
    if (!slice)
        return nullptr;
    slice->setVisible(false);
    if (std::isnan(width))
        width = _sliceWidth;
    if (!std::isnan(width))
        slice->setWidth(width);
    if (!std::isnan(height))
        slice->setHeight(height);
    return slice;
}

void ThreeSliceButton::showSlice(const Ref<ThreeSliceSprite>& slice, State state)
{
    if (!slice)
        return;
    if (_activeSlice)
        _activeSlice->setVisible(false);
    _activeSlice = slice;
    _activeSlice->setVisible(true);
    _state = state;
}

void ThreeSliceButton::setUpState()
{
    colorText(_upColor);
    showSlice(_upSlice, STATE_UP);
}

void ThreeSliceButton::setSelectedState()
{
    colorText(_selectedColor);
    showSlice(_selectedSlice, STATE_SELECTED);
}

void ThreeSliceButton::setHoverState()
{
    colorText(_hoverColor);
    showSlice(_hoverSlice, STATE_HOVER);
}

void ThreeSliceButton::setDownState()
{
    colorText(_downColor);
    showSlice(_downSlice, STATE_DOWN);
}

void ThreeSliceButton::setDisabledState()
{
    colorText(_disabledColor);
    showSlice(_disabledSlice, STATE_DISABLED);
}

} // namespace corvex
