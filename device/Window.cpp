#include "device/Window.h"

namespace device {

void Window::sendPointer(PointerEvent event)
{
    using Kind = PointerEvent::Kind;
    const auto place = std::find_if(_down.begin(), _down.end(), [&](const auto& down) { return down.id == event.id; });
    const bool isDown = place != _down.end();
    switch (event.kind) {
    case Kind::down:
        if (isDown)
            return;
        _down.push_back(event);
        break;
    case Kind::move:
        if (isDown)
            *place = event;
        else if (event.id == 0)
            event.kind = Kind::hover;
        else
            return;
        break;
    case Kind::up:
    case Kind::cancel:
        if (!isDown)
            return;
        _down.erase(place);
        break;
    case Kind::hover:
    case Kind::leave:
        if (isDown)
            return;
        break;
    }
    pointer.send(event);
}

void Window::sendKey(KeyEvent event)
{
    key.send(event);
    if (event.key == Key::back && event.kind == KeyEvent::Kind::down && !event.isHandled)
        close();
}

void Window::setActive(bool isActive)
{
    if (isActive == std::exchange(_isActive, isActive))
        return;
    if (isActive) {
        activated.send();
        return;
    }
    cancelPointers();
    deactivated.send();
}

void Window::cancelPointers()
{
    while (!_down.empty()) {
        PointerEvent event = _down.back();
        event.kind = PointerEvent::Kind::cancel;
        sendPointer(event);
    }
}

void Window::close()
{
    _isClosing = true;
    closing.send();
}

} // namespace device
