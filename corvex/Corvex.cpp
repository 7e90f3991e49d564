#include "corvex/Corvex.h"

#include "base/Error.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/Engine.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"
#include "device/Image.h"
#include "stage/Display.h"
#include "stage/Texture.h"

#include <cmath>

namespace corvex {

using namespace stage;

namespace {

constexpr double smallestSide = 128;

/// What OpenGL has refused since the last call.
void logGpuErrors(const device::Window& window)
{
    constexpr int maxErrors = 8; // A lost context may report one at every call.
    const auto getError = reinterpret_cast<unsigned (*)()>(window.glFunction("glGetError"));
    for (int i = 0; i < maxErrors; ++i) {
        const unsigned error = getError();
        if (error == 0)
            return;
        Debugger::logError("Corvex", "OpenGL reports the error ", error, ".");
    }
}

} // namespace

class Corvex::Failures : public FailureReporter {
public:
    explicit Failures(Corvex& root) : _root(root) {}
    void onFailure(const Error& error) override { _root.onUncaughtError(error); }

private:
    Corvex& _root;
};

Corvex::Corvex() : _display(make<Display>(Runtime::current().device().window, Runtime::current().device().system)) {}

Corvex::~Corvex() = default;

const Ref<Stage>& Corvex::gpuStage() const
{
    return _display->stage();
}

void Corvex::start(const Ref<Engine>& engine)
{
    CorvexProperties& properties = Corvex::properties();
    Debugger::enabled = properties.debugMode || properties.logEnabled;
    Debugger::verbosity = properties.debugVerbosity;
    if (!properties.debugMode)
        _failures = std::make_unique<Failures>(*this);
    Debugger::log(this, "Initializing Qwel Corvex...");

    device::Device& device = Runtime::current().device();
    device::Window& window = *device.window;
    device.frame.listen(method<&Display::nextFrame>(_display));
    if (properties.gpuEnableErrorChecking)
        device.frame.listen({this, [this] {
                                 if (_display->isContextValid())
                                     logGpuErrors(*_display->window());
                             }});
    _display->listen(Display::resized, method<&Corvex::onPlatformStageResize>(this));
    gpuStage()->setMultitouch(properties.gpuMultitouchEnabled);
    window.setSecondFingerSimulated(properties.gpuSimulateMultiTouch);
    gpuStage()->setStageSize(properties.gameSize.width, properties.gameSize.height);
    Engine::setBgColor(properties.bgColor);

    properties.setStageSize(properties.gameSize.width, properties.gameSize.height, window.width(), window.height());
    properties.updateContentScale();
    Ref<Texture> background;
    if (const std::string& image = properties.backgroundImage; !image.empty())
        background = make<Texture>(device::decodeImage(device.resources->read(image), image),
            Texture::Options{.scale = properties.scaleFactor()});

    _engine = engine;
    gpuStage()->addChild(engine);
    engine->init(background);
    _display->start();
    onPlatformStageResize();
    own(device.timers->after(100, method<&Corvex::onPlatformStageResize>(this))); // Some windows grow late.
}

Corvex::StageFit Corvex::fitStage(const Rectangle& safeArea, const CorvexProperties& properties)
{
    const auto& size = properties.gameSize;
    const double ratio = safeArea.height / safeArea.width;
    if (ratio < properties.widestAspectRatio) {
        const int width = static_cast<int>(size.height / properties.widestAspectRatio);
        const double shownWidth = width * safeArea.height / size.height;
        const double bar = std::floor((safeArea.width - shownWidth) / 2);
        return {width, size.height, {safeArea.x + bar, safeArea.y, shownWidth, safeArea.height}};
    }
    if (ratio > properties.tallestAspectRatio) {
        const int height = static_cast<int>(size.width * properties.tallestAspectRatio);
        const double shownHeight = height * safeArea.width / size.width;
        const double bar = std::floor((safeArea.height - shownHeight) / 2);
        return {size.width, height, {safeArea.x, safeArea.y + bar, safeArea.width, shownHeight}};
    }
    return {size.width, static_cast<int>(size.width * ratio), safeArea};
}

void Corvex::onPlatformStageResize()
{
    const device::PixelBox safe = _display->window()->safeArea();
    if (safe.width <= smallestSide || safe.height <= smallestSide)
        return;
    CorvexProperties& properties = Corvex::properties();
    const StageFit fit = fitStage({safe.x, safe.y, safe.width, safe.height}, properties);
    gpuStage()->setStageSize(fit.width, fit.height);
    _display->setViewport(fit.viewport);
    properties.setStageSize(fit.width, fit.height, fit.viewport.width, fit.viewport.height);
    properties.updateContentScale();
    globalEvents()->dispatch("resize");
}

void Corvex::reloadApplication()
{
    if (const Callback<>& reload = properties().reloadApplicationFunction)
        reload();
    else
        Runtime::current().device().quit();
}

void Corvex::onUncaughtError(const Error& error)
{
    Debugger::logError(this, error.kind(), ": ", error.message(), "\n", error.trace());
}

void Corvex::onDispose()
{
    if (_engine)
        _engine->dispose();
    _display->dispose();
    _failures.reset();
    Debugger::enabled = true; // For the next game in this process.
    Object::onDispose();
}

} // namespace corvex
