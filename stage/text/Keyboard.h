#pragma once

#include "base/Events.h"

#include <string>

namespace device {
struct KeyEvent;
class System;
} // namespace device

namespace stage {

using namespace base;

class Display;
class InputField;

/// Brings what the player types to the one field that has the focus. A touch anywhere else takes the focus away.
class Keyboard final : public Object {
public:
    /// `system` has the clipboard.
    Keyboard(Display& display, Ref<device::System> system);

    const Ref<InputField>& focus() const { return _focus; }
    /// Null removes the focus.
    void setFocus(const Ref<InputField>& field);

    std::string copiedText() const;
    void copyText(const std::string& text);

protected:
    void onDispose() override;

private:
    void onTyped(const std::string& text);
    void onComposed(const std::string& text);
    void onKey(device::KeyEvent& key);
    void onSoftKeyboardChanged(bool isShown);
    void onTouch(Event& event);
    void onFrame(Event& event);

    Display& _display; // Owns us.
    Ref<device::System> _system;
    Ref<InputField> _focus;
    Ref<InputField> _softKeyboardField; // The field that received softKeyboardActivate.
};

} // namespace stage
