/*
 * Gives a toggle its looks from sprites in the layout. init() collects and hides them; after that
 * each state setter colours the text and passes its sprite to showSlice(), which swaps it for the
 * active one.
 */
#include "corvex/ui/widget/CompositeToggleButton.h"

#include "stage/text/Label.h"

namespace corvex {

void CompositeToggleButton::init()
{
    _upSlice = takeSlice("upSlice");
    if (!_upSlice)
        throw Error("You must specify a sprite called upSlice. The rest are optional.");
    _downSlice = takeSlice("downSlice");
    _hoverSlice = takeSlice("hoverSlice");
    _selectedSlice = takeSlice("selectedSlice");
    _disabledSlice = takeSlice("disabledSlice");
    ToggleButton::init();
}

Ref<SpriteBase> CompositeToggleButton::takeSlice(std::string_view id)
{
    Ref<SpriteBase> slice = findLayoutItem<SpriteBase>(id);
    if (!slice)
        return nullptr;
    slice->setVisible(false);
    // Index 0 puts the sprite behind the children already there.
    addChildAt(slice, 0);
    return slice;
}

void CompositeToggleButton::showSlice(const Ref<SpriteBase>& slice, State state)
{
    // A state without a sprite keeps the former look, and _state stays as it was; only the text
    // colour has changed.
    if (slice) {
        if (_activeSlice)
            _activeSlice->setVisible(false);
        _activeSlice = slice;
        _activeSlice->setVisible(true);
        _state = state;
    }
    // Runs even when the sprite stays the same, so the icon still follows _value.
    if (Ref<SpriteBase> icon = _activeSlice->findLayoutItem<SpriteBase>("btnIcon")) {
        icon->setX(0);
        icon->setImage(_value ? _downTextureName : _upTextureName);
        icon->refreshLayout();
    }
}

void CompositeToggleButton::setUpState()
{
    colorText(_upColor);
    showSlice(_upSlice, STATE_UP);
}

void CompositeToggleButton::setSelectedState()
{
    colorText(_selectedColor);
    showSlice(_selectedSlice, STATE_SELECTED);
}

void CompositeToggleButton::setHoverState()
{
    colorText(_hoverColor);
    showSlice(_hoverSlice, STATE_HOVER);
}

void CompositeToggleButton::setDownState()
{
    colorText(_downColor);
    showSlice(_downSlice, STATE_DOWN);
}

} // namespace corvex
