/*
 * Decides for a set of buttons which of them may react. A button asks isBlockingInput() on a
 * touch, becomes active when pressed and is removed when released, which starts a countdown on the
 * stage's frames. The active button, the countdown and the named locks block independently of each
 * other. Buttons are held weakly, so the group does not keep them alive.
 */
#include "corvex/ui/widget/ButtonGroup.h"

#include "corvex/ui/widget/ButtonBase.h"
#include "stage/Stage.h"

#include <algorithm>

namespace corvex {

void ButtonGroup::addButton(const Ref<ButtonBase>& button)
{
    std::erase_if(_buttons, [](const WeakRef<ButtonBase>& each) { return !each; });
    if (std::ranges::count(_buttons, WeakRef<ButtonBase>(button)))
        return;
    button->setButtonGroup(this);
    _buttons.emplace_back(button);
}

void ButtonGroup::removeButton(const Ref<ButtonBase>& button)
{
    if (!std::ranges::count(_buttons, WeakRef<ButtonBase>(button)))
        return;
    // Must happen while the button is still in the list, because the stage for the countdown is
    // found through it.
    if (_activeButton.lock() == button)
        removeActiveButton();
    button->setButtonGroup(nullptr);
    std::erase(_buttons, WeakRef<ButtonBase>(button));
}

void ButtonGroup::removeAllButtons()
{
    for (const WeakRef<ButtonBase>& each : std::exchange(_buttons, {}))
        if (Ref<ButtonBase> button = each.lock())
            button->setButtonGroup(nullptr);
    _blockCount = 0;
    _activeButton = nullptr;
}

void ButtonGroup::onDispose()
{
    removeAllButtons();
    Object::onDispose();
}

void ButtonGroup::addLock(const std::string& lockId)
{
    if (!std::ranges::count(_manualLocks, lockId))
        _manualLocks.push_back(lockId);
}

void ButtonGroup::removeLock(const std::string& lockId)
{
    std::erase(_manualLocks, lockId);
}

bool ButtonGroup::isBlockingInput(const Ref<ButtonBase>& sourceButton)
{
    Ref<ButtonBase> active = _activeButton.lock();
    // Frees the group, but if another button is on a stage the countdown starts at once and the
    // answer below is still true.
    if (active && !active->stage()) // It was taken away under the finger.
        removeActiveButton();
    else if (active && active != sourceButton)
        return true;
    return !_manualLocks.empty() || _blockCount > 0;
}

void ButtonGroup::letGoOfOthers(const Ref<ButtonBase>& button)
{
    const Ref<ButtonBase> active = _activeButton.lock();
    if (!active || active == button || !_manualLocks.empty())
        return;
    active->letGo();
    _activeButton = nullptr;
    // letGo() has just started a countdown through removeActiveButton(). Without this reset the
    // new press would be blocked by it.
    _blockCount = 0; // Nothing was triggered.
}

void ButtonGroup::setActiveButton(const Ref<ButtonBase>& button)
{
    if (!_activeButton)
        _activeButton = button;
}

void ButtonGroup::removeActiveButton()
{
    Ref<stage::Stage> stage = findStage();
    _activeButton = nullptr;
    if (!stage || isDisposed()) // Without a stage no frames are counted.
        return;
    _blockCount = NUM_FRAMES_TO_BLOCK;
    _countingStage = stage;
    stage->listen(DisplayObject::enterFrame, method<&ButtonGroup::onEnterFrame>(this));
}

void ButtonGroup::onEnterFrame()
{
    // From 3 the count goes to 2, 1 and 0, so the third frame ends the block. It may already be 0,
    // since letGoOfOthers() and removeAllButtons() clear it without unlistening; the -1 is then
    // put right below.
    if (--_blockCount > 0)
        return;
    _blockCount = 0;
    _countingStage->unlisten(DisplayObject::enterFrame, method<&ButtonGroup::onEnterFrame>(this));
}

Ref<stage::Stage> ButtonGroup::findStage() const
{
    // The first living button on a stage will do, even if it is not the one that was released.
    for (const WeakRef<ButtonBase>& each : _buttons)
        if (Ref<ButtonBase> button = each.lock())
            if (Ref<stage::Stage> stage = button->stage())
                return stage;
    return nullptr;
}

} // namespace corvex
