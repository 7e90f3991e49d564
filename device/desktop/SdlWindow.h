#pragma once

#include "device/Window.h"

#include <optional>

struct SDL_Cursor;
struct SDL_Window;
union SDL_Event;

namespace device {

/// A window of SDL's with OpenGL in it.
class SdlWindow : public Window {
public:
    /// On a screen, the size only gives the shape: the window fills most of the usable height. Without one it holds, in
    /// pixels. Throws when there is no display, or nothing to draw with.
    SdlWindow(const std::string& title, int width, int height);
    ~SdlWindow() override;

    int width() const override { return _width; }
    int height() const override { return _height; }
    double density() const override;
    PixelBox screen() const override;
    double refreshRate() const override;

    void setSecondFingerSimulated(bool isSimulated) override { _isSecondFingerSimulated = isSimulated; }
    void setTitle(const std::string& title) override;
    /// A picture file, as its bytes.
    void setIcon(const std::string& picture);
    void setCursor(Cursor cursor) override;
    void startTextInput(PixelBox field) override;
    void stopTextInput() override;

    bool hasContext() const override { return _context; }
    bool isEmbeddedGl() const override { return _isEmbedded; }
    void* glFunction(const char* name) const override;
    void renewContext() override;

    void poll() override;
    void present() override;

    Signal<> focusLost; ///< See Desktop.

private:
    bool open(const std::string& title, int width, int height, bool isEmbedded);
    void destroy();
    void take(const SDL_Event& event);
    void takeWindowEvent(const SDL_Event& event);
    void takeMouse(PointerEvent::Kind kind, int x, int y);
    void takeFinger(const SDL_Event& event);
    void readSize();

    SDL_Window* _window = nullptr;
    void* _context = nullptr;
    bool _isEmbedded = true;
    SDL_Cursor* _handCursor = nullptr;
    int _width = 0;
    int _height = 0;
    bool _isSecondFingerSimulated = false;
    std::vector<bool> _softKeyboardChanges;            // To be sent by the next poll().
    std::vector<std::optional<std::int64_t>> _fingers; // SDL's numbers for them; the place is ours, from 1 on.
};

} // namespace device
