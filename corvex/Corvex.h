#pragma once

#include "base/Error.h"
#include "corvex/CorvexProperties.h"
#include "corvex/PlatformProperties.h"
#include "stage/Geometry.h"

#include <memory>

namespace stage {
class Display;
class Stage;
} // namespace stage

namespace corvex {

class Engine;

/// The root of the framework. It shows the stage in the window, starts the game's engine on it, and handles
/// uncaught failures. The program fills the properties, provides its own subclass if it has one, and starts it:
///
///     Corvex::properties().addContentScale(1, 800, "mobile", "hd");
///     runtime.provide<Corvex>(make<CoreCorvex>());
///     Corvex::current()->start(make<CoreEngine>());
class Corvex : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<Corvex> current() { return Runtime::current().service<Corvex>(); }
    static CorvexProperties& properties() { return *Runtime::current().service<CorvexProperties>(); }
    static PlatformProperties& platformProperties() { return *Runtime::current().service<PlatformProperties>(); }

    Corvex();
    ~Corvex() override;

    void start(const Ref<Engine>& engine);
    const Ref<Engine>& engine() const { return _engine; }

    const Ref<stage::Display>& display() const { return _display; }
    /// Measured in points. The window is display()->window(), in pixels.
    const Ref<stage::Stage>& gpuStage() const;

    /// How the stage lies in the window: whole points for the stage, pixels for what shows it.
    struct StageFit {
        int width;
        int height;
        stage::Rectangle viewport;
    };
    /// The stage keeps one side of its size and takes the shape of the safe area, within two limits. Beyond these there
    /// are bars.
    static StageFit fitStage(const stage::Rectangle& safeArea, const CorvexProperties& properties);

    /// Starts the game anew where it can, else ends the program.
    static void reloadApplication();

protected:
    /// A failure that ended a call from outside: a tick, a touch, a finished transfer. The game goes on.
    virtual void onUncaughtError(const Error& error);
    void onDispose() override;

private:
    class Failures;

    /// Fits the stage into the window and dispatches "resize". Does nothing while the window is too small to
    /// show anything: it is being minimised.
    void onPlatformStageResize();

    Ref<stage::Display> _display;
    Ref<Engine> _engine;
    std::unique_ptr<Failures> _failures;
};

} // namespace corvex
