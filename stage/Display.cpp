#include "stage/Display.h"

#include "device/Image.h"
#include "device/System.h"
#include "device/Window.h"
#include "stage/FrameClock.h"
#include "stage/gpu/Gpu.h"
#include "stage/Painter.h"
#include "stage/text/Keyboard.h"
#include "stage/WheelEvent.h"

#include "base/Error.h"

#include <algorithm>
#include <cmath>

namespace stage {

namespace {

constexpr Color opaque = 0xFF000000;
constexpr double linesPerNotch = 3; // As desktops scroll.
// Between taps, a longer frame counts as this one: nobody has seen yet what it brings under their finger.
constexpr double longestFrameForTaps = 0.1;

} // namespace

void KeyEvent::preventDefault()
{
    _key.isHandled = true;
}

Display::Display(Ref<device::Window> window, Ref<device::System> system)
    : _window(std::move(window))
    , _stage(make<Stage>())
    , _overlay(make<Stage>(std::max(1, _window->width()), std::max(1, _window->height())))
    , _frameClock(make<FrameClock>())
    , _viewport{0, 0, double(_window->width()), double(_window->height())}
{
    _stage->setKeyboard(own(make<Keyboard>(*this, system ? system : make<device::System>())));
}

Display::~Display() = default;

void Display::onConstruct()
{
    if (isContextValid())
        gpu(); // Missing graphics features throw here, not in every frame.
    _window->pointer.listen(method<&Display::onPointer>(this));
    _window->wheel.listen(method<&Display::onWheel>(this));
    _window->key.listen(method<&Display::onKey>(this));
    _window->resized.listen(method<&Display::onResized>(this));
    _window->activated.listen({this, [this] { dispatch(activated); }});
    _window->deactivated.listen(method<&Display::onDeactivated>(this));
    _window->contextLost.listen(method<&Display::onContextLost>(this));
    _window->contextCreated.listen({this, [this] { dispatch(contextCreated); }});
}

void Display::onDispose()
{
    _isRunning = false;
    _stage->dispose();
    _overlay->dispose();
    _frameClock->dispose();
    _gpu.reset();
    unlistenAll();
    EventDispatcher::onDispose();
}

bool Display::isContextValid() const
{
    return _window->hasContext();
}

void Display::start()
{
    _isRunning = _wasStarted = true;
}

void Display::stop()
{
    _isRunning = false;
    _stage->cancelTouches();
}

void Display::setViewport(const Rectangle& viewport)
{
    if (viewport.isEmpty())
        throw ArgumentError("The stage cannot be shown in ", viewport.width, " by ", viewport.height, " pixels.");
    _viewport = viewport;
    _hasOwnViewport = true;
}

double Display::contentScaleFactor() const
{
    return _viewport.width / _stage->stageWidth();
}

Point Display::toStage(double x, double y) const
{
    return {(x - _viewport.x) * _stage->stageWidth() / _viewport.width,
        (y - _viewport.y) * _stage->stageHeight() / _viewport.height};
}

void Display::onPointer(const device::PointerEvent& event)
{
    using Kind = device::PointerEvent::Kind;
    // A finger belongs to the overlay if it was put down on something there.
    const Point pixel{event.x, event.y};
    if (event.kind == Kind::down && _overlay->hitTest(pixel) != _overlay)
        _overlayFingers.push_back(event.id);
    const bool isOverlay = std::ranges::find(_overlayFingers, event.id) != _overlayFingers.end();
    if (isOverlay)
        _overlay->addInput({event.kind, event.id, pixel, _millis});
    else if (_isRunning)
        _stage->addInput({event.kind, event.id, toStage(event.x, event.y), _millis});
    if (event.kind == Kind::up || event.kind == Kind::cancel)
        std::erase(_overlayFingers, event.id);
}

void Display::onWheel(const device::WheelEvent& event)
{
    if (!_isRunning)
        return;
    const Point place = toStage(event.x, event.y);
    WheelEvent turned(event.delta * linesPerNotch, place);
    if (const Ref<DisplayObject> under = _stage->hitTest(place))
        under->dispatch(turned);
}

void Display::onKey(device::KeyEvent& event)
{
    KeyEvent key(event.kind == device::KeyEvent::Kind::down ? keyDown : keyUp, event);
    dispatch(key);
}

void Display::onResized()
{
    if (_window->width() <= 0 || _window->height() <= 0)
        return;
    _overlay->setStageSize(_window->width(), _window->height());
    if (!_hasOwnViewport)
        _viewport = {0, 0, double(_window->width()), double(_window->height())};
    dispatch(resized);
}

void Display::onDeactivated()
{
    _stage->cancelTouches();
    _overlay->cancelTouches();
    dispatch(deactivated);
}

void Display::onContextLost()
{
    if (_gpu)
        _gpu->abandon();
    _gpu.reset();
}

Gpu& Display::gpu()
{
    if (!isContextValid())
        throw Error("There is nothing to draw on now.");
    if (!_gpu)
        _gpu = std::make_unique<Gpu>(*_window);
    return *_gpu;
}

void Display::nextFrame(double seconds)
{
    advanceTime(seconds);
    if (_drawsEveryFrame)
        drawFrame();
}

void Display::drawFrame()
{
    if (_window->isActive() && isContextValid())
        guard([&] { drawTrees(); });
}

void Display::advanceTime(double seconds)
{
    _millis += std::min(seconds, longestFrameForTaps) * 1000;
    _overlay->deliverTouches();
    _overlay->announceFrame(seconds);
    if (_isRunning) {
        _stage->deliverTouches();
        _stage->announceFrame(seconds);
        _frameClock->advanceTime(seconds);
    }
    const bool isOverButton = _overlay->wantsHandCursor() || _stage->wantsHandCursor();
    if (isOverButton != std::exchange(_showsHand, isOverButton))
        _window->setCursor(isOverButton ? device::Window::Cursor::hand : device::Window::Cursor::arrow);
}

void Display::drawTrees()
{
    const int width = _window->width();
    const int height = _window->height();
    const Rectangle pixels{0, 0, double(width), double(height)};

    _drawList.clear();
    {
        Painter painter(gpu(), _drawList);
        painter.beginPass({.width = width,
            .height = height,
            .area = pixels,
            .isClearing = true,
            .clearColor = _stage->color() | opaque});
        if (_wasStarted) {
            // The GPU takes whole pixels; the area shown in them is adjusted to match.
            const int left = static_cast<int>(std::floor(_viewport.x));
            const int top = static_cast<int>(std::floor(_viewport.y));
            const int right = static_cast<int>(std::ceil(_viewport.right()));
            const int bottom = static_cast<int>(std::ceil(_viewport.bottom()));
            const Point from = toStage(left, top);
            const Point to = toStage(right, bottom);
            painter.beginPass({.x = left,
                .y = height - bottom,
                .width = right - left,
                .height = bottom - top,
                .area = {from.x, from.y, to.x - from.x, to.y - from.y}});
            painter.draw(*_stage);
        }
        if (_overlay->numChildren() > 0) {
            painter.beginPass({.width = width, .height = height, .area = pixels});
            painter.draw(*_overlay);
        }
    }
    _gpu->draw(_drawList);
    _gpu->endFrame();
}

DrawList Display::listQuads(DisplayObject& object)
{
    const Rectangle area{0, 0, double(_stage->stageWidth()), double(_stage->stageHeight())};
    DrawList list;
    {
        Painter painter(gpu(), list);
        painter.beginPass({.width = _stage->stageWidth(), .height = _stage->stageHeight(), .area = area});
        painter.draw(object);
    }
    return list;
}

device::Image Display::takePicture()
{
    return drawPicture(*_stage,
        {.width = static_cast<int>(std::lround(_viewport.width)),
            .height = static_cast<int>(std::lround(_viewport.height)),
            .area = {0, 0, double(_stage->stageWidth()), double(_stage->stageHeight())},
            .clearColor = _stage->color() | opaque});
}

device::Image Display::takePicture(DisplayObject& object, double width, double height, double scale)
{
    return drawPicture(object,
        {.width = static_cast<int>(std::ceil(width * scale)),
            .height = static_cast<int>(std::ceil(height * scale)),
            .area = {0, 0, std::ceil(width * scale) / scale, std::ceil(height * scale) / scale}});
}

device::Image Display::drawPicture(DisplayObject& object, DrawList::Pass pass)
{
    if (pass.width <= 0 || pass.height <= 0)
        throw ArgumentError("There is no picture of ", pass.width, " by ", pass.height, " pixels.");
    RenderTarget& target = gpu().borrowTarget(pass.width, pass.height);
    pass.framebuffer = target.framebuffer;
    pass.isClearing = true;
    DrawList list; // A separate list: the picture may be taken while a frame is being drawn.
    {
        Painter painter(*_gpu, list);
        painter.beginPass(pass);
        painter.draw(object);
    }
    _gpu->draw(list);
    device::Image image = _gpu->read(target, pass.width, pass.height);
    target.isInUse = false;
    return image;
}

} // namespace stage
