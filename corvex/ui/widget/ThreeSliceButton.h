#pragma once

#include "corvex/ui/widget/TextButtonBase.h"

namespace corvex {

class ThreeSliceSprite;

/// A text button of any length. Its looks are strips among its children: "upSlice", which it needs, and "downSlice",
/// "hoverSlice", "selectedSlice", "disabledSlice". A state without one changes nothing but the colour of the text.
/// The key "width" gives all strips their length, and the text what "textXOffset" leaves of it on both sides.
class ThreeSliceButton : public TextButtonBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    void setUpState() override;
    void setSelectedState() override;
    void setHoverState() override;
    void setDownState() override;
    void setDisabledState() override;

protected:
    Ref<ThreeSliceSprite> _upSlice;
    Ref<ThreeSliceSprite> _downSlice;
    Ref<ThreeSliceSprite> _hoverSlice;
    Ref<ThreeSliceSprite> _selectedSlice;
    Ref<ThreeSliceSprite> _disabledSlice;
    Ref<ThreeSliceSprite> _activeSlice;

private:
    Ref<ThreeSliceSprite> takeSlice(std::string_view id, double width, double height) const;
    void showSlice(const Ref<ThreeSliceSprite>& slice, State state);

    double _sliceWidth = notANumber;
};

} // namespace corvex
