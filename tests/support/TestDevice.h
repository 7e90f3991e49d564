#pragma once

#include "device/Device.h"

#include "tests/support/ManualClock.h"

namespace device {

/// A window that nobody sees. What a player would do comes in through sendPointer() and its like.
class TestWindow : public Window {
public:
    int width() const override { return _width; }
    int height() const override { return _height; }
    void resize(int width, int height);

    void startTextInput(PixelBox) override { softKeyboardChanged.send(true); }
    void stopTextInput() override { softKeyboardChanged.send(false); }

    // It cannot draw.
    bool hasContext() const override { return false; }
    void* glFunction(const char*) const override { return nullptr; }
    void renewContext() override {}
    void poll() override {}
    void present() override {}

private:
    int _width = 800;
    int _height = 1280;
};

/// A machine for tests, as real as possible: files lie in a folder of its own that goes with it, requests go through
/// the real client. Only time stands still until someone moves it, and the services of stores and makers are missing;
/// put scripted ones (ScriptedServices.h) in their places.
class TestDevice : public Device {
public:
    enum class Graphics {
        none, ///< Quick, and enough for all that is not about pixels.
        real, ///< The same OpenGL as on a desktop, without a display.
    };
    explicit TestDevice(Graphics graphics = Graphics::none);
    ~TestDevice() override;

    /// Another window of the same kind, in place of that of 800 by 1280. Only while no game runs.
    void openWindow(int width, int height);

    /// Lets time pass, one frame at a time.
    void run(double millis);
    /// Between two frames: more for a slower machine, whose days are sooner played.
    double frameMillis = 1000.0 / 60;
    /// Goes on until something real (a transfer, a picture being decoded) is done. Time of the game passes, too. Throws
    /// when it takes more than a minute.
    void runUntil(const std::function<bool()>& isDone);

    /// Work of other threads ends before each frame, so that it takes no time on the manual clock.
    bool waitsForWorkers = false;

    const Ref<ManualClock> manualClock;
    /// Where its files lie.
    const std::string folder;
    /// An empty one among the temporary files, which the caller removes.
    static std::string newFolder();

private:
    TestDevice(Graphics graphics, Ref<ManualClock> ownClock);
};

} // namespace device
