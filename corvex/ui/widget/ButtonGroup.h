#pragma once

#include "corvex/core/Runtime.h"

#include <string>
#include <vector>

namespace stage {
class Stage;
}

namespace corvex {

class ButtonBase;

/// Buttons of which only one reacts at a time: while one is held, for three frames after it was let go, and while
/// anyone holds a lock. That keeps a second tap from doing something while the first one still opens a screen.
class ButtonGroup : public Object {
public:
    static constexpr int NUM_FRAMES_TO_BLOCK = 3;

    /// Once; a button leaves by itself when it is disposed.
    void addButton(const Ref<ButtonBase>& button);
    void removeButton(const Ref<ButtonBase>& button);
    /// Locks stay.
    void removeAllButtons();

    /// No button reacts before the lock of this name is gone. It is not counted: one removal is enough.
    void addLock(const std::string& lockId = "");
    void removeLock(const std::string& lockId = "");

    // For the buttons, and for what behaves like one.

    /// A finger comes down on a button while another one holds the active button: that one lets go.
    void letGoOfOthers(const Ref<ButtonBase>& button);
    bool isBlockingInput(const Ref<ButtonBase>& sourceButton);
    /// Does nothing while another one is held.
    void setActiveButton(const Ref<ButtonBase>& button);
    void removeActiveButton();

protected:
    void onDispose() override;

private:
    void onEnterFrame();
    Ref<stage::Stage> findStage() const;

    std::vector<WeakRef<ButtonBase>> _buttons;
    WeakRef<ButtonBase> _activeButton;
    std::vector<std::string> _manualLocks;
    int _blockCount = 0; // Frames for which all buttons ignore touches.
    WeakRef<stage::Stage> _countingStage;
};

/// Ends the press of every button on the stage without a tap: for gestures of two fingers, and when a dialog opens.
void cancelButtonPresses(stage::Stage& stage);
/// Dispatched on the stage by cancelButtonPresses(), for whatever else can be held.
constexpr const char* buttonPressesCancelled = "buttonPressesCancelled";

} // namespace corvex
