#pragma once

#include "stage/gpu/DrawList.h"
#include "stage/Stage.h"

namespace device {
struct Image;
struct KeyEvent;
struct PointerEvent;
struct WheelEvent;
class System;
class Window;
} // namespace device

namespace stage {

class FrameClock;
class Gpu;

/// The player pressed a key. Without preventDefault() the device does what it always does: the back key closes the app.
class KeyEvent : public Event {
public:
    KeyEvent(Name type, device::KeyEvent& key) : Event(type), _key(key) {}
    const device::KeyEvent& key() const { return _key; }
    void preventDefault();

private:
    device::KeyEvent& _key;
};

/// Shows a stage in a window and brings it what the player does there.
///
/// The stage is drawn into the viewport, whatever its logical size; on top of it lies the overlay, a second stage whose
/// points are the window's pixels. The overlay works even while the display is stopped.
class Display final : public EventDispatcher {
public:
    // Announced here. The first three carry no data.
    static constexpr const char* resized = "resize";
    static constexpr const char* activated = "activate";
    static constexpr const char* deactivated = "deactivate";
    /// After every creation of a graphics context. stopImmediatePropagation() keeps it from later listeners.
    static constexpr const char* contextCreated = "contextCreated";
    static constexpr const char* keyDown = "keyDown"; ///< KeyEvent
    static constexpr const char* keyUp = "keyUp";     ///< KeyEvent

    /// Text fields need the system for its clipboard.
    explicit Display(Ref<device::Window> window, Ref<device::System> system = nullptr);
    ~Display() override;

    const Ref<device::Window>& window() const { return _window; }
    const Ref<Stage>& stage() const { return _stage; }
    const Ref<Stage>& overlay() const { return _overlay; }
    /// Moves on once for each frame, while the display runs.
    const Ref<FrameClock>& frameClock() const { return _frameClock; }

    /// Nothing moves, is touched or drawn before start().
    void start();
    void stop();
    bool isRunning() const { return _isRunning; }
    bool isContextValid() const;

    /// Where in the window the stage is shown, in pixels; at first everywhere. Around it lies the stage's colour.
    const Rectangle& viewport() const { return _viewport; }
    void setViewport(const Rectangle& viewport);
    /// Pixels for each point.
    double contentScaleFactor() const;
    /// Pixels of the window to points of the stage.
    Point toStage(double x, double y) const;

    /// Both of the below. For device::Device::frame.
    void nextFrame(double seconds);
    /// Delivers touches and lets the tree move on.
    void advanceTime(double seconds);
    void drawFrame();
    /// Off: nextFrame() leaves out the drawing. For a hidden window.
    void setDrawsEveryFrame(bool draws) { _drawsEveryFrame = draws; }
    struct Cost {
        std::size_t draws = 0;
        std::size_t quads = 0;
    };
    Cost lastFrame() const { return {_drawList.runs.size(), _drawList.quads}; }

    /// The quads that an object is drawn with, in the space of its parent. Nothing is drawn.
    DrawList listQuads(DisplayObject& object);

    /// What the stage shows now, without the overlay, in the pixels of the viewport.
    device::Image takePicture();
    /// Draws one object on a transparent ground of this size in points, as if the picture were its parent. To show it:
    /// make<Texture>(picture, Texture::Options{.scale = scale}).
    device::Image takePicture(DisplayObject& object, double width, double height, double scale = 1);

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    void onPointer(const device::PointerEvent& event);
    void onWheel(const device::WheelEvent& event);
    void onKey(device::KeyEvent& event);
    void onResized();
    void onDeactivated();
    void onContextLost();

    Gpu& gpu();
    void drawTrees();
    device::Image drawPicture(DisplayObject& object, DrawList::Pass pass);

    Ref<device::Window> _window;
    Ref<Stage> _stage;
    Ref<Stage> _overlay;
    Ref<FrameClock> _frameClock;
    std::unique_ptr<Gpu> _gpu; // For as long as the window's context lasts.
    DrawList _drawList;
    Rectangle _viewport;
    bool _hasOwnViewport = false;
    bool _isRunning = false;
    bool _wasStarted = false;
    double _millis = 0; // Of the frames so far, as taps count them.
    bool _drawsEveryFrame = true;
    std::vector<int> _overlayFingers;
    bool _showsHand = false;
};

} // namespace stage
