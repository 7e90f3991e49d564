#pragma once

#include "corvex/ui/SpriteBase.h"

#include <map>

namespace corvex {

class ToggleButton;

/// Makes the toggles among its children one group, of which only one is on.
class ToggleContainer : public SpriteBase {
public:
    /// Turns on this toggle alone; an unknown id turns all off. Calls no callback.
    virtual void selectButton(const std::string& buttonId);
    /// As if the player had chosen it.
    virtual void selectButtonByReference(const Ref<ToggleButton>& button);
    /// Called each time this toggle is chosen. An id that no toggle has is ignored.
    virtual void addCallback(const std::string& buttonId, WeakCallback<> onSelectedCallback);

    using SpriteBase::addChildAt;
    Ref<DisplayObject> addChildAt(const Ref<DisplayObject>& child, int index) override;
    Ref<DisplayObject> removeChildAt(int index, Then then = Then::keep) override;

protected:
    void onDispose() override;
    virtual void onToggle(const Ref<ToggleButton>& selectedButton);

private:
    void onTriggered(Event& event);

    /// By the names that the layout gives its items.
    std::map<std::string, Ref<ToggleButton>> _toggleButtons;
    std::map<std::string, WeakCallback<>> _callbacks;
};

} // namespace corvex
