#pragma once

#include "corvex/ui/widget/ToggleButton.h"

namespace corvex {

/// A toggle whose looks are sprites of any kind among its children: "upSlice", which it needs, "downSlice" (on),
/// "hoverSlice", "selectedSlice". An item "btnIcon" in any of them shows the picture "downAsset" while the toggle is on
/// and "upAsset" while it is off.
class CompositeToggleButton : public ToggleButton {
public:
    void init() override;

    void setUpState() override;
    void setSelectedState() override;
    void setHoverState() override;
    void setDownState() override;

protected:
    Ref<SpriteBase> _upSlice;
    Ref<SpriteBase> _downSlice;
    Ref<SpriteBase> _hoverSlice;
    Ref<SpriteBase> _selectedSlice;
    Ref<SpriteBase> _disabledSlice; ///< Never shows.
    Ref<SpriteBase> _activeSlice;

private:
    Ref<SpriteBase> takeSlice(std::string_view id);
    void showSlice(const Ref<SpriteBase>& slice, State state);
};

} // namespace corvex
