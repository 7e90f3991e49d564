/*
 * Keeps one layout description per state and builds a fresh display object from it at each change.
 * setupFromLayout() fills the descriptions, and the state setters pass them to setLayoutState(),
 * which disposes of the old object first.
 */
#include "corvex/ui/widget/LayoutStateButton.h"

#include "corvex/data/LayoutData.h"
#include "corvex/ui/layout/Layout.h"
#include "corvex/ui/layout/LayoutUtil.h"

namespace corvex {

void LayoutStateButton::getRequiredProps(std::vector<std::string>& requiredProps) const
{
    ButtonBase::getRequiredProps(requiredProps);
    requiredProps.emplace_back("upStateLayout");
}

void LayoutStateButton::setupFromLayout(const Value& itemDescriptor)
{
    const Value up = LayoutUtil::getValue(itemDescriptor, "upStateLayout");
    auto layout = [&](const char* key) -> Ref<LayoutData> {
        Value own = LayoutUtil::getValue(itemDescriptor, key);
        // A state that is left out looks like the up state.
        if (own.isNothing())
            own = up;
        return own.isNothing() ? nullptr : make<LayoutData>(key, own);
    };
    _upLayout = layout("upStateLayout");
    _downLayout = layout("downStateLayout");
    _hoverLayout = layout("hoverStateLayout");
    _selectedLayout = layout("selectedStateLayout");
    _disabledLayout = layout("disabledStateLayout");
    ButtonBase::setupFromLayout(itemDescriptor);
}

void LayoutStateButton::setLayoutState(const Ref<LayoutData>& layoutData, State state)
{
    if (_curState)
        _curState->removeFromParent(Then::dispose);
    _curState = make<Layout>(layoutData)->create();
    // Taking over the hitbox's index puts the new look directly beneath it, so the hitbox stays in
    // front.
    if (_curState)
        addChildAt(_curState, _hitbox ? getChildIndex(*_hitbox) : numChildren());
    _state = state;
}

} // namespace corvex
