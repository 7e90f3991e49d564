#include "device/desktop/SdlWindow.h"

#include <cstdlib>
#include <memory>

#include <SDL.h>
#include <SDL_image.h>

namespace device {

namespace {

// In units of the desktop. Texts can still be read then.
constexpr int smallestWidth = 320;
constexpr int smallestHeight = 480;

Key keyOf(SDL_Keycode code)
{
    switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: return Key::back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return Key::enter;
    case SDLK_TAB: return Key::tab;
    case SDLK_BACKSPACE: return Key::backspace;
    case SDLK_DELETE: return Key::del;
    case SDLK_LEFT: return Key::left;
    case SDLK_RIGHT: return Key::right;
    case SDLK_UP: return Key::up;
    case SDLK_DOWN: return Key::down;
    case SDLK_HOME: return Key::home;
    case SDLK_END: return Key::end;
    case SDLK_PAGEUP: return Key::pageUp;
    case SDLK_PAGEDOWN: return Key::pageDown;
    default: return Key::other;
    }
}

KeyEvent keyEventOf(const SDL_KeyboardEvent& event)
{
    const SDL_Keycode code = event.keysym.sym;
    const bool isPlain = (code >= 'a' && code <= 'z') || (code >= '0' && code <= '9');
    return {.kind = event.type == SDL_KEYDOWN ? KeyEvent::Kind::down : KeyEvent::Kind::up,
        .key = keyOf(code),
        .character = isPlain ? static_cast<char>(code) : '\0',
        .shift = (event.keysym.mod & KMOD_SHIFT) != 0,
        .control = (event.keysym.mod & (KMOD_CTRL | KMOD_GUI)) != 0,
        .isRepeat = event.repeat != 0};
}

bool isOffscreen()
{
    return std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
}

/// What makes a window of this shape fill most of the screen's usable height.
double scaleForScreen(int width, int height)
{
    SDL_Rect room;
    if (isOffscreen() || SDL_GetDisplayUsableBounds(0, &room) != 0 || room.w <= 0 || room.h <= 0)
        return 1;
    const double filledPart = 0.85; // The title bar needs some of the rest.
    return filledPart * std::min(double(room.w) / width, double(room.h) / height);
}

/// Of the screen that the window is on; zeros if unknown. SDL_GetWindowDisplayMode() gives another one: that of the
/// smallest resolution into which the window fits.
SDL_DisplayMode screenMode(SDL_Window* window)
{
    SDL_DisplayMode mode{};
    SDL_GetDesktopDisplayMode(std::max(SDL_GetWindowDisplayIndex(window), 0), &mode);
    return mode;
}

} // namespace

SdlWindow::SdlWindow(const std::string& title, int width, int height)
{
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // Each touch comes once, as what it is.
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // The click that brings the window to the front counts.
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"); // Other windows keep their shadows.
    // SDL 3 prefers Wayland, where the title bar may be missing and minimising sends no event. SDL 2 has an invisible
    // driver for when there is no display: the game would run unseen.
    setenv("SDL_VIDEODRIVER", "x11,wayland,kmsdrm", 0);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        throw Error("There is no display to open a window on (", SDL_GetError(),
            "). --help tells what the game can do without one.");
    if (!open(title, width, height, true) && !open(title, width, height, false)) {
        const std::string reason = SDL_GetError();
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw Error("The game needs OpenGL ES 3.0 or OpenGL 3.3 to draw: ", reason,
            ".\nWith SDL_VIDEO_X11_FORCE_EGL=1 LIBGL_ALWAYS_SOFTWARE=1 it needs no graphics card, but is slower.");
    }
    SDL_StopTextInput();
    readSize();
}

SdlWindow::~SdlWindow()
{
    if (_handCursor)
        SDL_FreeCursor(_handCursor);
    destroy();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool SdlWindow::open(const std::string& title, int width, int height, bool isEmbedded)
{
    _isEmbedded = isEmbedded;
    SDL_GL_SetAttribute(
        SDL_GL_CONTEXT_PROFILE_MASK, isEmbedded ? SDL_GL_CONTEXT_PROFILE_ES : SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, isEmbedded ? 0 : 3);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0); // Before the window: it fixes the format of its pixels.
    const double scale = scaleForScreen(width, height);
    _window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(width * scale),
            static_cast<int>(height * scale), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    _context = _window ? SDL_GL_CreateContext(_window) : nullptr;
    if (!_context) {
        destroy();
        return false;
    }
    SDL_SetWindowMinimumSize(_window, smallestWidth, smallestHeight);
    SDL_GL_SetSwapInterval(1);
    return true;
}

void SdlWindow::destroy()
{
    if (_context)
        SDL_GL_DeleteContext(std::exchange(_context, nullptr));
    if (_window)
        SDL_DestroyWindow(std::exchange(_window, nullptr));
}

void SdlWindow::readSize()
{
    SDL_GL_GetDrawableSize(_window, &_width, &_height);
}

double SdlWindow::density() const
{
    int width = 0;
    SDL_GetWindowSize(_window, &width, nullptr);
    return width > 0 ? static_cast<double>(_width) / width : 1;
}

PixelBox SdlWindow::screen() const
{
    const SDL_DisplayMode mode = screenMode(_window);
    return mode.w > 0 ? PixelBox{0, 0, double(mode.w), double(mode.h)} : Window::screen();
}

double SdlWindow::refreshRate() const
{
    const int rate = screenMode(_window).refresh_rate;
    return rate > 0 ? rate : Window::refreshRate();
}

void SdlWindow::setTitle(const std::string& title)
{
    SDL_SetWindowTitle(_window, title.c_str());
}

void SdlWindow::setIcon(const std::string& picture)
{
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> icon(
        IMG_Load_RW(SDL_RWFromConstMem(picture.data(), static_cast<int>(picture.size())), 1), SDL_FreeSurface);
    if (!icon)
        throw Error("The window's icon cannot be read: ", SDL_GetError(), ".");
    SDL_SetWindowIcon(_window, icon.get());
}

void SdlWindow::setCursor(Cursor cursor)
{
    if (!_handCursor)
        _handCursor = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_HAND);
    SDL_SetCursor(cursor == Cursor::hand ? _handCursor : SDL_GetDefaultCursor());
}

void SdlWindow::startTextInput(PixelBox field)
{
    const double scale = density();
    const SDL_Rect place{static_cast<int>(field.x / scale), static_cast<int>(field.y / scale),
        static_cast<int>(field.width / scale), static_cast<int>(field.height / scale)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
    _softKeyboardChanges.push_back(true);
}

void SdlWindow::stopTextInput()
{
    SDL_StopTextInput();
    _softKeyboardChanges.push_back(false);
}

void* SdlWindow::glFunction(const char* name) const
{
    return SDL_GL_GetProcAddress(name);
}

void SdlWindow::renewContext()
{
    SDL_GL_DeleteContext(std::exchange(_context, nullptr));
    contextLost.send();
    _context = SDL_GL_CreateContext(_window);
    if (!_context)
        throw Error("There is nothing left to draw with: ", SDL_GetError(), ".");
    SDL_GL_SetSwapInterval(1);
    contextCreated.send();
}

void SdlWindow::present()
{
    SDL_GL_SwapWindow(_window);
    // A hidden window neither swaps nor waits: its driver would keep the frames in memory.
    if (isOffscreen())
        reinterpret_cast<void (*)()>(glFunction("glFinish"))();
}

void SdlWindow::poll()
{
    for (const bool isShown : std::exchange(_softKeyboardChanges, {}))
        softKeyboardChanged.send(isShown);
    SDL_Event event;
    while (SDL_PollEvent(&event))
        take(event);
}

void SdlWindow::take(const SDL_Event& event)
{
    using Kind = PointerEvent::Kind;
    const double scale = density();
    switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT)
            takeMouse(event.type == SDL_MOUSEBUTTONDOWN ? Kind::down : Kind::up, event.button.x, event.button.y);
        break;
    case SDL_MOUSEMOTION: takeMouse(Kind::move, event.motion.x, event.motion.y); break;
    case SDL_MOUSEWHEEL: {
        int x = 0, y = 0;
        SDL_GetMouseState(&x, &y);
        wheel.send({x * scale, y * scale, static_cast<double>(event.wheel.preciseY)});
        break;
    }
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: takeFinger(event); break;
    case SDL_KEYDOWN:
    case SDL_KEYUP: sendKey(keyEventOf(event.key)); break;
    case SDL_TEXTINPUT: typed.send(event.text.text); break;
    case SDL_TEXTEDITING: composed.send(event.edit.text); break;
    case SDL_WINDOWEVENT: takeWindowEvent(event); break;
    case SDL_APP_WILLENTERBACKGROUND: setActive(false); break;
    case SDL_APP_DIDENTERFOREGROUND: setActive(true); break;
    case SDL_QUIT: close(); break;
    default: break;
    }
}

void SdlWindow::takeMouse(PointerEvent::Kind kind, int x, int y)
{
    constexpr int secondFinger = -1;
    const PointerEvent event{kind, 0, x * density(), y * density()};
    sendPointer(event);
    if (!_isSecondFingerSimulated || (kind == PointerEvent::Kind::down && !(SDL_GetModState() & KMOD_CTRL)))
        return;
    sendPointer({kind, secondFinger, _width - event.x, _height - event.y}); // Ignored unless it is down.
}

void SdlWindow::takeFinger(const SDL_Event& event)
{
    using Kind = PointerEvent::Kind;
    const SDL_TouchFingerEvent& finger = event.tfinger;
    auto place = std::find(_fingers.begin(), _fingers.end(), finger.fingerId);
    if (place == _fingers.end() && event.type != SDL_FINGERDOWN)
        return;
    if (place == _fingers.end())
        place = std::find(_fingers.begin(), _fingers.end(), std::nullopt);
    if (place == _fingers.end())
        place = _fingers.insert(place, std::nullopt);

    *place = finger.fingerId;
    const int id = static_cast<int>(place - _fingers.begin()) + 1;
    if (event.type == SDL_FINGERUP)
        *place = std::nullopt;
    const Kind kind = event.type == SDL_FINGERDOWN ? Kind::down : event.type == SDL_FINGERUP ? Kind::up : Kind::move;
    sendPointer({kind, id, static_cast<double>(finger.x) * _width, static_cast<double>(finger.y) * _height});
}

void SdlWindow::takeWindowEvent(const SDL_Event& event)
{
    switch (event.window.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        readSize();
        resized.send();
        break;
    case SDL_WINDOWEVENT_LEAVE: sendPointer({.kind = PointerEvent::Kind::leave}); break;
    case SDL_WINDOWEVENT_MINIMIZED: setActive(false); break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        cancelPointers(); // SDL may never tell when what is down now is lifted.
        focusLost.send();
        break;
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_FOCUS_GAINED: setActive(true); break; // Some desktops send only one of them.
    default: break;
    }
}

} // namespace device
