#pragma once

#include "corvex/ui/widget/ButtonBase.h"

namespace corvex {

class LayoutData;

/// A button whose looks are layouts, written into its own: "upStateLayout", which it needs, and "downStateLayout",
/// "hoverStateLayout", "selectedStateLayout", "disabledStateLayout". Each change of the state builds the new one.
class LayoutStateButton : public ButtonBase {
public:
    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;

    void setUpState() override { setLayoutState(_upLayout, STATE_UP); }
    void setSelectedState() override { setLayoutState(_selectedLayout, STATE_SELECTED); }
    void setHoverState() override { setLayoutState(_hoverLayout, STATE_HOVER); }
    void setDownState() override { setLayoutState(_downLayout, STATE_DOWN); }
    void setDisabledState() override { setLayoutState(_disabledLayout, STATE_DISABLED); }
    void setLayoutState(const Ref<LayoutData>& layoutData, State state);

protected:
    Ref<LayoutData> _upLayout;
    Ref<LayoutData> _downLayout;
    Ref<LayoutData> _hoverLayout;
    Ref<LayoutData> _selectedLayout;
    Ref<LayoutData> _disabledLayout;
    Ref<DisplayObject> _curState; ///< What shows now.
};

} // namespace corvex
