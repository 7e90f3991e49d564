#pragma once

#include "corvex/Engine.h"
#include "stage/Image.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/start/LoggedFailures.h"
#include "zezuvuro/start/StartupRoad.h"
#include "zezuvuro/start/WindowMargins.h"

namespace zezuvuro {

/// The game on the stage. It starts the game, moves its clock on, pauses it in the background, and starts it again when
/// somebody has asked for that: see CoreEngine::requestRestart().
class GameEngine : public Engine {
public:
    void init(const Ref<Texture>& background) override;
    void update(double millis) override;
    /// The player turned to another window: the game goes on, but may be forgotten there and killed.
    void onFocusLost();

protected:
    void onDispose() override;
    void onResize() override;
    void onAppActivate() override;
    void onAppDeactivate() override;

private:
    void onPlayerInfoUpdated(Event& event);
    void onKey(Event& event);
    void onBackKey();

    void start(StartupRoad::From from);
    // A restart has two halves: between them the screens leave.
    void beginRestart(CoreEngine::Restart kind);
    void finishRestart();
    void endServices(CoreEngine::Restart kind);
    bool areScreensGone() const;

    void moveClock(double millis);
    /// Returns whether the backend has all that the player did. Call it in each tick until then.
    bool saveChanges();
    /// Between the device's two clocks. It changes when the device was asleep, or the player has set the clock.
    double clockDifference() const;

    Ref<stage::Image> _background; // None when the properties name no picture.
    Ref<WindowMargins> _margins;
    Ref<StartupRoad> _road;
    CoreEngine::Restart _restart = CoreEngine::Restart::none; // The one that is being made.
    double _restartMillis = 0;
    std::unique_ptr<LoggedFailures> _loggedFailures; // During the restart.
    double _clockDifference = 0;
    bool _needsServerTime = false; // The game clock has missed some: only a full start sets it right.
    bool _isSessionInterrupted = false;
    Ref<device::Timer> _endInBackground;
};

} // namespace zezuvuro
