#pragma once

#include "tests/support/UndrawnWindow.h"

#include <set>

namespace zezuvuro {

using namespace base;

/// The window of a ScreenWorld that is measured. It notes what each frame costs the game, and each opening of a screen.
/// All is handed to the GPU, but nothing is drawn.
///
///     const auto log = make<FrameLog>();
///     ScreenWorld world({.window = log});
class FrameLog : public UndrawnWindow {
public:
    struct Opening {
        std::string screen;
        bool isFirst;
        double millis; ///< CPU time from the player's action to the end of the screen's first frame, without waiting.
    };
    const std::vector<Opening>& openings() const { return _openings; }

    /// The CPU time that this part of the frames stays under. Those that open a screen for the first time are left out.
    double percentile(double part) const;

    /// The player does something. Touches say so by themselves.
    void beginAction() { _actionStart = _frames.size(); }

    void poll() override;
    void present() override;

protected:
    void onConstruct() override;

private:
    struct Frame {
        double millis;        ///< Of the game's thread.
        double processMillis; ///< Of all threads, since the end of the last frame.
        bool opensNewScreen = false;
    };

    std::set<std::string> currentScreens() const;
    void noteOpening(const std::string& screen);
    double usualMillis() const;

    std::vector<Frame> _frames;
    std::vector<Opening> _openings;
    std::set<std::string> _current;
    std::set<std::string> _known; ///< Screens that have been open.
    std::size_t _actionStart = 0;
    double _frameStart = 0;
    double _lastEnd = 0;
};

} // namespace zezuvuro
