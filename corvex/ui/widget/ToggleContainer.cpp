#include "corvex/ui/widget/ToggleContainer.h"

#include "corvex/ui/widget/ToggleButton.h"

namespace corvex {

namespace {

std::string nameOf(const std::string& id)
{
    return "widget_" + id;
}

} // namespace

void ToggleContainer::onDispose()
{
    _toggleButtons.clear();
    _callbacks.clear();
    SpriteBase::onDispose();
}

Ref<DisplayObject> ToggleContainer::addChildAt(const Ref<DisplayObject>& child, int index)
{
    if (Ref<ToggleButton> button = as<ToggleButton>(child)) {
        button->setRadioButtonBehaviour(true);
        button->setTriggerOnDownState(false);
        button->listen(ButtonBase::triggered, method<&ToggleContainer::onTriggered>(this));
        _toggleButtons[button->name()] = button;
    }
    return SpriteBase::addChildAt(child, index);
}

Ref<DisplayObject> ToggleContainer::removeChildAt(int index, Then then)
{
    if (Ref<ToggleButton> button = as<ToggleButton>(getChildAt(index))) {
        button->unlisten(ButtonBase::triggered, method<&ToggleContainer::onTriggered>(this));
        _toggleButtons.erase(button->name());
    }
    return SpriteBase::removeChildAt(index, then);
}

void ToggleContainer::selectButton(const std::string& buttonId)
{
    for (const auto& [name, button] : std::map(_toggleButtons))
        button->toggle(name == nameOf(buttonId));
}

void ToggleContainer::selectButtonByReference(const Ref<ToggleButton>& button)
{
    for (const auto& [name, each] : std::map(_toggleButtons))
        each->toggle(each == button);
    onToggle(button);
}

void ToggleContainer::addCallback(const std::string& buttonId, WeakCallback<> onSelectedCallback)
{
    if (const std::string name = nameOf(buttonId); _toggleButtons.contains(name))
        _callbacks[name] = std::move(onSelectedCallback);
}

void ToggleContainer::onTriggered(Event& event)
{
    onToggle(as<ToggleButton>(event.target()));
}

void ToggleContainer::onToggle(const Ref<ToggleButton>& selectedButton)
{
    if (!selectedButton)
        return;
    for (const auto& [name, button] : std::map(_toggleButtons))
        if (button != selectedButton)
            button->toggle(false);
    if (auto found = _callbacks.find(selectedButton->name()); found != _callbacks.end()) {
        WeakCallback<> callback = found->second;
        callback();
    }
}

} // namespace corvex
