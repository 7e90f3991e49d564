#pragma once

#include "corvex/core/Runtime.h"
#include "tests/support/GameLog.h"
#include "tests/support/HeadlessGame.h"
#include "zezuvuro/core/backend/LocalBackend.h"

#include <optional>

namespace zezuvuro {

/// The whole game as players have it, on a device that nobody sees: the same start, engine and backend. What it writes
/// on the device is there at the next start.
///
///     RunningGame game;
///     game.start();
///     game.waitForFarm();
///     game.player->tap("bakery");
class RunningGame {
public:
    using Graphics = device::TestDevice::Graphics;

    explicit RunningGame(Graphics graphics = Graphics::none);
    ~RunningGame() { stop(); }

    /// Without the logo; the intro has been seen, and the files have just been downloaded. Plays at its own backend, or
    /// at another one.
    void start(const std::optional<BackendAccess>& elsewhere = {});
    void stop();

    /// Time passes, at most as fast as it does for players, until this is so. Throws when it takes too long; then the
    /// error tells what was on screen.
    void waitUntil(const std::function<bool()>& isSo);
    void waitForFarm();
    /// Any dialog with a button. Gives its message.
    std::string waitForDialog();
    /// And nothing in front of it.
    bool isFarmShown() const;

    const BackendAccess& ownBackend() { return backend.access(); }

    GameLog log;
    device::TestDevice device;
    std::optional<Player> player; ///< While it runs.
    LocalBackend backend;

    // For the next start.
    std::string environment = "prod";
    bool drawsEveryFrame = false;      ///< Else only pictures and the last frame of Player::run() are drawn.
    std::function<void()> beforeStart; ///< May change the LaunchOptions and the properties.

protected:
    bool _bringsFiles = true; ///< To the first start.

private:
    std::unique_ptr<corvex::Runtime> _runtime;
};

/// Fetches its files from the backend, as on a player's first day. That doubles the cost of a start: it is for tests of
/// the start itself.
class DownloadingGame : public RunningGame {
public:
    explicit DownloadingGame(Graphics graphics = Graphics::none) : RunningGame(graphics) { _bringsFiles = false; }
};

} // namespace zezuvuro
