#pragma once

#include "device/Signal.h"

#include <string>

namespace device {

/// In pixels of the window, from its top left corner.
struct PixelBox {
    double x = 0, y = 0, width = 0, height = 0;
};

/// A finger, or the mouse with its left button down.
struct PointerEvent {
    enum class Kind {
        down,
        move,
        up,
        cancel, ///< Taken away by the system: no tap, no drop.
        hover,  ///< The mouse moves without a button.
        leave,  ///< The mouse left the window.
    };
    Kind kind = Kind::down;
    int id = 0; ///< The same from down to up. The mouse is 0.
    double x = 0, y = 0;
};

struct WheelEvent {
    double x = 0, y = 0;
    double delta = 0; ///< In notches; positive moves the content down.
};

enum class Key { other, back, enter, tab, backspace, del, left, right, up, down, home, end, pageUp, pageDown };

struct KeyEvent {
    enum class Kind { down, up };
    Kind kind = Kind::down;
    Key key = Key::other;
    char character = 0; ///< The letter or digit on the key in lower case, else 0: for Ctrl+C and its like.
    bool shift = false;
    bool control = false; ///< Ctrl, or Cmd on a Mac.
    bool isRepeat = false;
    /// A listener sets it to keep the device from its own answer: the back key closes the app.
    bool isHandled = false;
};

/// The screen, what the player does on it, and the graphics context. Sizes and positions are in pixels.
class Window : public Object {
public:
    virtual int width() const = 0;
    virtual int height() const = 0;
    /// Pixels for each unit that the desktop counts in: 2 on a high-density screen.
    virtual double density() const { return 1; }
    /// Of the whole screen.
    virtual PixelBox screen() const { return {0, 0, double(width()), double(height())}; }
    /// How many pictures it shows in a second.
    virtual double refreshRate() const { return 60; }
    /// What no display cutout covers.
    virtual PixelBox safeArea() const { return {0, 0, double(width()), double(height())}; }
    /// In front, not in the background.
    bool isActive() const { return _isActive; }
    /// The player has closed the window.
    bool isClosing() const { return _isClosing; }

    /// With Ctrl held, the mouse is two fingers that mirror each other around the middle: for trying a pinch.
    virtual void setSecondFingerSimulated(bool) {}
    virtual void setTitle(const std::string&) {}
    enum class Cursor { arrow, hand };
    virtual void setCursor(Cursor) {}

    /// From now on `typed` reports what the player writes. `field` is where: a soft keyboard keeps it in view.
    virtual void startTextInput(PixelBox field) = 0;
    virtual void stopTextInput() = 0;

    /// False before there is a context, while it is lost, and always where nothing can be drawn: then draw nothing.
    virtual bool hasContext() const = 0;
    /// OpenGL ES 3.0 if true, OpenGL 3.3 core if not: their shaders differ in the first lines.
    virtual bool isEmbeddedGl() const { return true; }
    /// The address of "glClear" and its like, the same for every context. Framebuffer 0 is the window: where the system
    /// has another number for it, as iOS does, this gives a "glBindFramebuffer" that knows.
    virtual void* glFunction(const char* name) const = 0;
    /// Discards the context and makes a new one, as phones do at any time.
    virtual void renewContext() = 0;

    /// Sends what happened since the last time.
    virtual void poll() = 0;
    /// Shows what was drawn.
    virtual void present() = 0;

    // What happens comes in here, from the system and from tests alike.
    /// A move without a down before it is the mouse hovering, and no finger ends twice.
    void sendPointer(PointerEvent event);
    /// Ends all that is held, without a tap or a drop.
    void cancelPointers();
    /// An unhandled back key closes the window.
    void sendKey(KeyEvent event);
    /// Going to the background cancels what is touched, and saves. On a phone, call it before the system's own notice
    /// returns: after that the app may be stopped, and iOS ends one that still draws.
    void setActive(bool isActive);
    void close();

    Signal<const PointerEvent&> pointer;
    Signal<const WheelEvent&> wheel;
    Signal<KeyEvent&> key;
    Signal<const std::string&> typed;
    /// What an input method is still composing; it replaces the last one, and `typed` or an empty text ends it.
    Signal<const std::string&> composed;
    /// The soft keyboard comes (true) or goes. Machines without one send it too, so that callers need only one road.
    Signal<bool> softKeyboardChanged;
    Signal<> resized; ///< Also when only the safe area has changed.
    Signal<> activated;
    Signal<> deactivated;
    Signal<> contextLost;
    Signal<> contextCreated;
    Signal<> closing;

private:
    std::vector<PointerEvent> _down; // Where each was last.
    bool _isActive = true;
    bool _isClosing = false;
};

} // namespace device
