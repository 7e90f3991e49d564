#include "stage/text/Keyboard.h"

#include "base/Convert.h"
#include "device/System.h"
#include "device/Window.h"
#include "stage/Display.h"
#include "stage/text/InputField.h"

namespace stage {

Keyboard::Keyboard(Display& display, Ref<device::System> system) : _display(display), _system(std::move(system))
{
    const Ref<device::Window>& window = display.window();
    window->typed.listen(method<&Keyboard::onTyped>(this));
    window->composed.listen(method<&Keyboard::onComposed>(this));
    window->key.listen(method<&Keyboard::onKey>(this));
    window->softKeyboardChanged.listen(method<&Keyboard::onSoftKeyboardChanged>(this));
    display.stage()->listen(TouchEvent::touched, method<&Keyboard::onTouch>(this));
    display.stage()->listen(DisplayObject::enterFrame, method<&Keyboard::onFrame>(this));
}

void Keyboard::setFocus(const Ref<InputField>& field)
{
    if (_focus == field)
        return;
    if (Ref<InputField> old = std::exchange(_focus, nullptr)) {
        old->onFocusLost();
        if (_focus) // A listener has given the focus to another field.
            return;
        _display.window()->stopTextInput();
    }
    if (_focus || !field || field->isDisposed())
        return;
    _focus = field;
    field->onFocusGained();
    if (_focus != field)
        return;
    Rectangle bounds = field->getBounds(_display.stage());
    double scale = _display.contentScaleFactor();
    _display.window()->startTextInput({_display.viewport().x + bounds.x * scale,
        _display.viewport().y + bounds.y * scale, bounds.width * scale, bounds.height * scale});
}

std::string Keyboard::copiedText() const
{
    return _system->copiedText();
}

void Keyboard::copyText(const std::string& text)
{
    _system->copyText(text);
}

void Keyboard::onTyped(const std::string& text)
{
    if (_focus && _display.isRunning())
        _focus->type(text);
}

void Keyboard::onComposed(const std::string& text)
{
    if (_focus && _display.isRunning())
        _focus->compose(text);
}

void Keyboard::onKey(device::KeyEvent& key)
{
    if (_focus && _display.isRunning() && key.kind == device::KeyEvent::Kind::down && !key.isHandled)
        _focus->press(key, *this);
}

void Keyboard::onSoftKeyboardChanged(bool isShown)
{
    if (Ref<InputField> field = std::exchange(_softKeyboardField, nullptr))
        field->dispatch(InputField::softKeyboardDeactivate);
    if (isShown && _focus) {
        _softKeyboardField = _focus;
        _focus->dispatch(InputField::softKeyboardActivate);
    }
}

void Keyboard::onTouch(Event& event)
{
    if (!_focus)
        return;
    for (const Ref<Touch>& touch : static_cast<TouchEvent&>(event).touches())
        if (touch->phase() == TouchPhase::began && !touch->isOn(*_focus)) {
            setFocus(nullptr);
            return;
        }
}

void Keyboard::onFrame(Event& event)
{
    if (!_focus)
        return;
    if (_focus->stage() == _display.stage())
        _focus->blink(toNumber(event.data()));
    else
        setFocus(nullptr);
}

void Keyboard::onDispose()
{
    setFocus(nullptr);
    _softKeyboardField = nullptr;
    Object::onDispose();
}

} // namespace stage
